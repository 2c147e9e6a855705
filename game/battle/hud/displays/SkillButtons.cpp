/*
 * Maps touches to unit and artifact faces, queues the matching action in BikeState, and keeps the
 * faces' effects in step with the skills in force. The constructor fills faces and areas in
 * parallel, so one index serves both lists, and for units also the party list. press finds the
 * area and hands over to a handler, which checks the skill's state before it queues anything.
 * update works out the skills in force anew each time, so no record of started or ended skills is
 * kept here.
 */
#include "game/battle/hud/displays/SkillButtons.h"

#include "game/base/callIfSet.h"
#include "game/base/entryOf.h"
#include "game/battle/hud/BikeFaceNode.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/effects/playByItself.h"
#include "game/battle/hud/faces/skillStates.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/net/telemetry/battle/BikeLoggerManager.h"
#include "game/platform/sound/MenuSound.h"
#include "game/userdata/settings/UserSettings.h"
#include "game/userdata/units/Artifact.h"

#include <bitset>

namespace korvan {

using namespace engine;

namespace {

constexpr int SELECTION_Z = 10;

// The units and artifacts, by index, whose skills are in force.
struct SkillsInForce {
    std::bitset<32> units, afs;

    void add(int unitIndex, int afIndex)
    {
        // A negative index turns into a huge one in the cast, so -1 means "none" and fails the
        // size check just as 32 does. Without the check, set would throw for such an index.
        for (auto [set, index] : { std::pair(&units, unitIndex), std::pair(&afs, afIndex) }) {
            if (static_cast<size_t>(index) < set->size())
                set->set(index);
        }
    }

    void add(const BikeBuff& buff)
    {
        // Buffs that carry a player number of 0 or more are passed over. One flagged as generating
        // an artifact marks its unit alone, as its artifact index is replaced by -1.
        if (!buff.isExpired() && buff.getPlayerNr() < 0)
            add(buff.getUnitIndex(), buff.getIsGenerateAfBuff() ? -1 : buff.getAfIndex());
    }
};

// Gathers from the state's own buffs, the current enemy's buffs flagged as self buffs, and the
// subject of the sphere skill. The same skill found twice is harmless, since a bit is merely set
// again.
SkillsInForce findSkillsInForce(const BikeState& state)
{
    SkillsInForce inForce;
    for (const auto& buff : state.getBuffs())
        inForce.add(*buff);
    if (const auto enemy = state.getCurrentEnemy()) {
        for (const auto& buff : enemy->getBuffs()) {
            if (buff->getIsSelfBuff())
                inForce.add(*buff);
        }
    }
    if (state.getSphereSkillSubjectPlayerNr() < 0)
        inForce.add(state.getSphereSkillSubjectIndex(), state.getSphereSkillSubjectAfIndex());
    return inForce;
}

std::optional<size_t> findArea(const std::vector<Rect>& areas, Point point)
{
    // Where areas overlap, the first in the list wins.
    const auto area = std::ranges::find_if(areas, [point](const Rect& each) { return each.contains(point); });
    return area == areas.end() ? std::nullopt : std::optional(area - areas.begin());
}

}

SkillButtons::SkillButtons(CentrePanel& panel)
    : panel(panel)
{
    for (const auto& [face, area] : panel.addUnitFaces()) {
        // Compared before the push, when the list's size is still this face's index: the third
        // face sees 2. A negative transformed index matches no face.
        if (std::ssize(faceNodes) == BikeState::getInstance()->getTransformedUnitIndex())
            face->playTransformationKeep();
        faceNodes.push_back(face);
        faceAreas.push_back(area);
    }
    for (const auto& [face, area] : panel.addAfFaces()) {
        if (face->getAf() && face->getAf()->getIsGenerateAf()) {
            face->playGeneratingAf();
            face->setIsGenerateAfNode(true);
        }
        afNodes.push_back(face);
        afAreas.push_back(area);
    }
}

void SkillButtons::update(float seconds, bool blinkPhase)
{
    for (BikeFaceNode* face : faceNodes)
        face->updateFaceNode(seconds, blinkPhase);
    for (BikeFaceNode* face : afNodes)
        face->updateAfNode(seconds);
    updateFaceRotateEffect();
    updateGenerateAfNode();
}

void SkillButtons::updateFaceRotateEffect()
{
    const SkillsInForce inForce = findSkillsInForce(*BikeState::getInstance());
    for (BikeFaceNode* face : faceNodes) {
        // The bitset's operator[] doesn't check its range, so indices here must lie between 0 and
        // 31.
        if (face->getUnit() && inForce.units[face->getUnit()->getIndex()])
            face->playRotate();
        else
            face->cleanupRotate();
    }
    for (BikeFaceNode* face : afNodes) {
        if (face->getAf() && inForce.afs[face->getAf()->getIndex()])
            face->playRotateAf();
        else
            face->cleanupRotate();
    }
}

void SkillButtons::updateGenerateAfNode()
{
    const BikeState& state = *BikeState::getInstance();
    // Fewer artifacts than nodes means that the last node has none to show: with 3 artifacts and 4
    // nodes it is hidden unless one is being generated. The size comparison also guarantees that
    // back() exists, and the visibility test keeps the clearing from repeating each frame.
    if (state.getAfs().size() < afNodes.size() && afNodes.back()->isVisible() && !state.isGeneratingAf()) {
        afNodes.back()->setVisible(false);
        afNodes.back()->clearBlinkAf();
    }
}

BikeFaceNode* SkillButtons::findFace(int index) const
{
    // LAST_FACE is a marker, not a position, so it is resolved before the ordinary lookup.
    if (index == BikeHudLayer::LAST_FACE && !faceNodes.empty())
        return faceNodes.back();
    return entryOf(faceNodes, index);
}

BikeFaceNode* SkillButtons::findAf(int index) const
{
    return entryOf(afNodes, index);
}

void SkillButtons::setAfVisible(bool visible)
{
    for (BikeFaceNode* face : afNodes) {
        // Nodes without an artifact keep their visibility. A node flagged for generation is shown
        // only while generation is going on, even when all are asked to appear.
        if (face->getAf())
            face->setVisible(visible && (!face->getIsGenerateAfNode() || BikeState::getInstance()->isGeneratingAf()));
    }
}

bool SkillButtons::press(Point point)
{
    const BikeUnits& units = BikeState::getInstance()->getUnits();
    // There may be more faces than units, so the index is checked against the party before use.
    // When this test fails, the point is still tried against the artifacts' areas.
    if (const auto index = findArea(faceAreas, point); index && skillButtonEnabled && *index < units.size()) {
        onFaceNodePressed(units[*index], *faceNodes[*index]);
        return true;
    }
    const auto index = findArea(afAreas, point);
    if (index)
        onAfNodePressed(*afNodes[*index]);
    return index.has_value();
}

// The state is worked out afresh, so that two taps within one frame queue one skill.
void SkillButtons::onFaceNodePressed(const std::shared_ptr<BikeUnit>& unit, const BikeFaceNode& face)
{
    BikeState& state = *BikeState::getInstance();
    const SkillState skillState = workOutSkillState(unit);
    if (skillState == SkillState::TRANSFORMATION_READY) {
        state.getActionQueue().pushTransformationAction(unit);
        // Runs after the push, so the callback finds the transformation already in the queue.
        callIfSet(pushTransformationQueueCallback);
    } else if (skillState == SkillState::READY) {
        state.getActionQueue().pushSpSkillAction(unit);
    } else {
        return;
    }
    // Lightweight mode leaves out the visual effect for units; the sound plays either way.
    playSelection(face, !UserSettings::isBattleLightweightMode());
    BikeLoggerManager::getInstance()->pushBikeLogData(BikeLogTag::TOUCH_UNIT, unit->getUnit()->getID());
    // Emptied before it runs, so the callback may install a successor without having it wiped
    // afterwards.
    callIfSet(std::exchange(skillTutorialCallback, nullptr));
}

void SkillButtons::onAfNodePressed(const BikeFaceNode& face)
{
    const std::shared_ptr<BikeAf>& af = face.getAf();
    // The order matters: af is tested for null before it is used. A refused tap makes no sound and
    // isn't logged.
    if (!face.isVisible() || !af || !af->getSkill() || af->getRemainingSkillCount() < 1 || !canUseSkillNow(af))
        return;
    BikeState::getInstance()->getActionQueue().pushSpSkillActionAf(af);
    playSelection(face, true);
    BikeLoggerManager::getInstance()->pushBikeLogData(BikeLogTag::TOUCH_ARTIFACT, af->getAf()->getID());
}

void SkillButtons::playSelection(const BikeFaceNode& face, bool showsEffect)
{
    if (showsEffect) {
        playByItself(*panel.root, panel.token, Resources::getPath(Resources::QAV::SkillSelected), face.getPosition(),
            SELECTION_Z);
    }
    MenuSound::play(MenuSound::OLD_DECIDE01);
}

}
