/*
 * Builds the displays of a run's HUD and passes the calls of the scene and the renderers on to
 * them. Nearly every method reaches its display through HudDisplays, which init creates, so
 * nothing else may be called before init has succeeded. updateHudLayer drives the displays and the
 * actions started here, such as the fade-in and the shake. Touches come in through onTouchBegan,
 * which decides whether the HUD keeps them. Effects and damage labels are added to the root of the
 * centre panel and so share its coordinates.
 */
#include "game/battle/hud/BikeHudLayer.h"

#include "engine/actions/Actions.h"
#include "game/assets/BikeAssetFeature.h"
#include "game/assets/assetPath.h"
#include "game/base/Random.h"
#include "game/base/callIfSet.h"
#include "game/battle/hud/BikeBattleAnimation.h"
#include "game/battle/hud/BikeFaceNode.h"
#include "game/battle/hud/BikeHudEffectDamageLabel.h"
#include "game/battle/hud/SoulGaugeNode.h"
#include "game/battle/hud/displays/HudDisplays.h"
#include "game/battle/hud/effects/playByItself.h"
#include "game/battle/hud/room/RemotePlayers.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BattleScript.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/platform/sound/playEffect.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;

namespace {

// Both are orders within the panel's root: effects at 10 lie over damage labels at 5.
constexpr int EFFECT_Z = 10;
constexpr int DAMAGE_LABEL_Z = 5;
constexpr float FACE_WIDTH = 120;

// A run that others wait for can't be paused.
bool offersMenu(const BikeQuest& quest)
{
    // A multiplayer quest counts as alone while no remote player is there, except for the tutorial
    // quest, which never does. PhotonManager is asked only for multiplayer quests. Being alone
    // isn't enough: the run's script must allow the pause too.
    const bool isAlone = !quest.isMultiplay()
        || (PhotonManager::getInstance()->getRemotePlayers().empty()
            && quest.getQuestId() != UserData::MULTIPLAY_TUTORIAL_QUEST_ID);
    return isAlone && BattleScript::ofRun().canBePaused();
}

}

void BikeHudLayer::getRequiredAssets(AssetNames& names)
{
    using enum Resources::QAV;
    BikeBuffNode::getRequiredAssets(names);
    BikeFieldBuffNode::getRequiredAssets(names);
    BikeFaceNode::getRequiredAssets(names);
    BikeKanban::getRequiredAssets(names);
    SoulGaugeNode::getRequiredAssets(names);
    addAssets(names, Resources::Font::Num01, Resources::Layout::QuestBattleCenter, Resources::Layout::QuestBattleRight,
        Resources::Image::BattlePause, Resources::Image::ScoreFrame, Resources::Sound::SkillCanceled, HpDamage,
        HpDamageWhite, SkillSelected, SkillCanceled, Vanish);
}

// Adds only what the features of this run call for. What a run needs regardless of them is listed
// in getRequiredAssets.
void BikeHudLayer::getRequiredContentAssets(AssetNames& names, const BikeAssetFeature& features)
{
    using enum Resources::QAV;
    BikeFaceNode::getRequiredContentAssets(names, features);
    if (features.getFeatureAvailable(BikeAssetFeature::COMBO))
        addAssets(names, BikeComboNode::KIND.file);
    if (features.getFeatureAvailable(BikeAssetFeature::BARRAGE))
        addAssets(names, BikeBarrageCountNode::KIND.file);
    if (features.getFeatureAvailable(BikeAssetFeature::RAID))
        addAssets(names, Resources::Sound::RaidBattleJoin);
    if (features.getFeatureAvailable(BikeAssetFeature::MULTIPLAYER)) {
        BikeMultiDamageLabel::getRequiredAssets(names);
        RemotePlayers::getRequiredAssets(names);
        addAssets(names, MultiSkill, TransformationMulti, TransformationMultiEffect);
    }
}

Ref<BikeHudLayer> BikeHudLayer::create(const AssetToken& token, const std::string& riderKey)
{
    return engine::create<BikeHudLayer>(token, riderKey);
}

// HudDisplays is only forward declared in the header, so the constructor and destructor have to be
// defined where its full type is known.
BikeHudLayer::BikeHudLayer() = default;
BikeHudLayer::~BikeHudLayer() = default;

bool BikeHudLayer::init(const AssetToken& token, const std::string& riderKey)
{
    // The quest must be in BikeState before the HUD is created. Without one, init fails before any
    // display exists.
    const auto& quest = BikeState::getInstance()->getQuest();
    if (!quest)
        return false;

    // Passes this node's opacity down to its children, which runFadeIn relies on to fade the whole
    // HUD.
    setCascadeOpacityEnabled(true);
    displays = std::make_unique<HudDisplays>(token, riderKey, *this);
    displays->menu.setAvailable(offersMenu(*quest));
    // Added after the displays, since onTouchBegan reads them. With swallows set, a touch for
    // which it returns true goes no further.
    addListener({ .swallows = true, .onBegan = [this](const Touch& touch) { return onTouchBegan(touch); } });
    return true;
}

// What the HUD doesn't claim goes on to the ride, and makes the bike jump.
bool BikeHudLayer::onTouchBegan(const Touch& touch)
{
    if (!isVisible())
        return false;

    // Faces and remote players' buttons are placed within the panel's root, so they are tested in
    // its coordinates. With the root at (100, 0), a touch at (340, 60) becomes (240, 60). The menu
    // is tested with the unchanged location.
    const Point inPanel = touch.location - displays->panel.root->getPosition();
    RemotePlayers* others = displays->others.get();
    // Comes before the HP test, so that a player whose HP is gone can still press a stamp.
    if (others && others->pressStamp(inPanel))
        return true;
    // At 0 HP the faces, the menu and the other buttons are not asked any more, and the touch
    // passes through.
    if (BikeState::getInstance()->getHp() <= 0)
        return false;
    // The order counts: once a face has taken the press, neither the menu nor the others' buttons
    // are asked.
    return displays->faces.press(inPanel) || displays->menu.claims(touch.location)
        || (others && others->isOnButton(inPanel));
}

void BikeHudLayer::updateHudLayer(float seconds)
{
    displays->update(seconds);
}

void BikeHudLayer::runFadeIn()
{
    // onTouchBegan looks at visibility and not at opacity, so the HUD takes touches from here on,
    // while it is still fading in.
    setVisible(true);
    setOpacity(0);
    displays->updater.registerAction(this, actions::fadeIn(BikeBattleAnimation::HUD_FADE_IN_DURATION));
}

void BikeHudLayer::shake(float strength)
{
    constexpr int JOLTS = 3;
    constexpr float JOLT_SECONDS = 0.05f;
    Random& random = *Random::getInstance();
    std::vector<Ref<Action>> moves;
    for (int jolt = 0; jolt < JOLTS; ++jolt) {
        // Strength multiplies the random offset: with 5, as in shakeBig, (10, -15) becomes (50,
        // -75).
        const Point offset = Point(random.getRandomInt(-15, 14), random.getRandomInt(-15, 14)) * strength;
        // Each move is followed by its opposite, so the layer ends where it started. Three jolts
        // of two moves at 0.05 seconds each take 0.3 seconds.
        moves.insert(moves.end(), { actions::moveBy(JOLT_SECONDS, offset), actions::moveBy(JOLT_SECONDS, -offset) });
    }
    displays->updater.registerAction(this, actions::sequence(std::move(moves)));
}

// The faces

void BikeHudLayer::setFaceVisible(bool visible)
{
    // Concerns only the nodes of getFaceNodes. Those of getAfNodes are switched by setAfVisible.
    for (BikeFaceNode* face : getFaceNodes())
        face->setVisible(visible);
}

void BikeHudLayer::moveUpFace(int index)
{
    if (BikeFaceNode* face = displays->faces.findFace(index))
        face->moveUp();
}

void BikeHudLayer::moveDownFace(int index)
{
    if (BikeFaceNode* face = displays->faces.findFace(index))
        face->moveDown();
}

void BikeHudLayer::moveUpAf(int index)
{
    // These nodes are BikeFaceNodes as well, but they have their own lookup and their own pair of
    // moves. The same index in findFace gives a different list's node.
    if (BikeFaceNode* face = displays->faces.findAf(index))
        face->moveUpAf();
}

void BikeHudLayer::moveDownAf(int index)
{
    if (BikeFaceNode* face = displays->faces.findAf(index))
        face->moveDownAf();
}

void BikeHudLayer::moveDownAllFace()
{
    // Sent to every node without asking which of them are up.
    std::ranges::for_each(getFaceNodes(), &BikeFaceNode::moveDown);
    std::ranges::for_each(getAfNodes(), &BikeFaceNode::moveDownAf);
}

Point BikeHudLayer::getFaceNodePosition(int index) const
{
    // Calculated from the index and not read from the node, so a face that has moved up doesn't
    // change the result. Index 3 begins at the middle: with a visible width of 1136, index 0 gives
    // x = 568 - 360 = 208 and index 5 gives 568 + 240 = 808. The index isn't checked.
    return { visibleSize().width / 2 + static_cast<float>(index - 3) * FACE_WIDTH, 0 };
}

Point BikeHudLayer::getFaceNodeCenterPosition(int index) const
{
    // Half a face further right and up: index 3 at x = 568 has its centre at (628, 60).
    return getFaceNodePosition(index) + Point(FACE_WIDTH, FACE_WIDTH) / 2;
}

Point BikeHudLayer::getSphereDstPosition(int index) const
{
    const BikeFaceNode* face = displays->faces.findFace(index);
    // Without a face the result is a default Point, which callers can't tell from a real position.
    return face ? face->getActionBarEndInParent() : Point();
}

// Tutorials

void BikeHudLayer::setTutorialMode()
{
    // Has to come first, because it ends by enabling the skill buttons, which the next line
    // disables again.
    setSkillTutorialMode(nullptr);
    setSkillButtonEnabled(false);
}

void BikeHudLayer::setSkillTutorialMode(Callback onSkillTapped)
{
    // The menu stays off until disableTutorialMode. The new callback replaces the one before, and
    // nullptr clears it.
    displays->menu.setEnabled(false);
    displays->faces.skillTutorialCallback = std::move(onSkillTapped);
    setSkillButtonEnabled(true);
}

void BikeHudLayer::disableTutorialMode()
{
    // Clears the callback and enables the skill buttons, but also turns the menu off, so the menu
    // must be enabled after it. This doesn't touch the availability that init gave the menu.
    setSkillTutorialMode(nullptr);
    displays->menu.setEnabled(true);
}

// Effects

void BikeHudLayer::playFailedSkillEffect(int index, Callback onDone)
{
    // A null face is passed on deliberately: playFailedSkillEffectOn still has to see to onDone.
    playFailedSkillEffectOn(displays->faces.findFace(index), std::move(onDone));
}

void BikeHudLayer::playFailedSkillEffectAf(int index, Callback onDone)
{
    playFailedSkillEffectOn(displays->faces.findAf(index), std::move(onDone));
}

void BikeHudLayer::playFailedSkillEffectOn(const BikeFaceNode* face, Callback onDone)
{
    const CentrePanel& panel = displays->panel;
    const std::string file = Resources::getPath(Resources::QAV::SkillCanceled);
    // The sound plays even when there is no face to show the animation on.
    playEffect(panel.token, Resources::Sound::SkillCanceled);
    // If there is no face, or playByItself returns false, a null node is played with the single
    // event "end", and its report calls onDone. onDone is copied into the first call, not moved,
    // because this second way may still need it. It may be empty, as callIfSet checks.
    if (!face || !playByItself(*panel.root, panel.token, file, face->getPosition(), EFFECT_Z, onDone))
        displays->effects.play(*panel.root, nullptr, {}, 0, { "end" }, [onDone](auto&) { callIfSet(onDone); });
}

void BikeHudLayer::playSkillEffect(Point position, const std::vector<std::string>& files)
{
    // All files start together at the same place, and none of them reports an event. An empty list
    // plays nothing.
    for (const std::string& file : files)
        displays->effects.play(*displays->panel.root, createEffect(displays->panel.token, file), position, EFFECT_Z);
}

// The returned pointer doesn't own the label. After the local Ref is gone, the panel's root keeps
// it alive as its child, until the effect layer holds it too.
BikeHudEffectDamageLabel* BikeHudLayer::playDamageLabel(const DamageLabelArgs& hit)
{
    const auto label = BikeHudEffectDamageLabel::create(displays->panel.token);
    label->setPosition(hit.position);
    displays->panel.root->addChild(label, DAMAGE_LABEL_Z);
    // Comes last, since the label must already have its position and its parent when it starts.
    label->playDamageLabel(hit, displays->plates);
    return label;
}

void BikeHudLayer::createMultiSkillCutinQav(
    const std::shared_ptr<BikeUnit>& unit, Callback onDone, bool isTransformation, const std::string& skillName)
{
    displays->announcer.createMultiSkillCutinQav(unit, std::move(onDone), isTransformation, skillName);
}

// Rooms

Point BikeHudLayer::getMultiplayDamagePoint() const
{
    // The layout must contain this node, because the child is used without a check.
    return displays->panel.root->child(centre::OWN_DAMAGE_POINT)->getPosition();
}

Point BikeHudLayer::getMultiplayRemotePlayerDamagePoint(int playerIndex) const
{
    // Only 1 to 3 are accepted; 0 or 4 gives a default Point.
    if (playerIndex < 1 || playerIndex > 3)
        return {};
    // Whether a player is upper or lower depends on the own index as well, so the same player
    // index can lead to different points on different devices.
    const bool isLower = !RemotePlayers::isUpper(playerIndex, getSelfPlayerIndex());
    return displays->panel.root->child(isLower ? centre::LOWER_DAMAGE_POINT : centre::UPPER_DAMAGE_POINT)
        ->getPosition();
}

int BikeHudLayer::getSelfPlayerIndex() const
{
    return displays->selfPlayerIndex;
}

const std::vector<BikeRemotePlayerNode*>& BikeHudLayer::getRemotePlayerNodes() const
{
    // The method returns a reference, so the empty list has to outlive the call. Being static, it
    // can stand in when there are no remote players.
    static const std::vector<BikeRemotePlayerNode*> NONE;
    return displays->others ? displays->others->getPanels() : NONE;
}

void BikeHudLayer::updateRemotePlayerNode(float seconds)
{
    if (displays->others)
        displays->others->updateRemotePlayerNode(seconds);
}

void BikeHudLayer::visibleTotalDamage(bool visible)
{
    if (displays->others)
        displays->others->visibleTotalDamage(visible);
}

void BikeHudLayer::updateRaidTimeLimit()
{
    // A run without the raid display ignores the call, and so do updateRaidScore and
    // updateRaidPlayerCount, which end up here.
    if (displays->raid)
        displays->raid->update();
}

// The rest only passes a call on to the display that it concerns.
// clang-format off
void BikeHudLayer::setPauseMenuCallback(Callback callback) { displays->menu.pauseMenuCallback = std::move(callback); }
void BikeHudLayer::hideMenuButton()                        { displays->menu.setAvailable(false); }
void BikeHudLayer::fadeOutMenuButton()                     { displays->menu.fadeOut(); }

int BikeHudLayer::getCurrentHp() const                  { return displays->hp.getCurrentHp(); }
void BikeHudLayer::setImmediateUpdateHp(bool immediate) { displays->hp.immediateUpdateHp = immediate; }
void BikeHudLayer::setRequiredUpdateHp(bool required)   { displays->hp.requiredUpdateHp = required; }
Point BikeHudLayer::getHpBarEndPosition() const         { return displays->hp.getHpBarEndPosition(); }
void BikeHudLayer::updateMiruChan()                     { displays->hp.updateMiruChan(); }
// Asks the danger node whether it is visible, so the answer is what the panel shows at the moment
// and isn't worked out from HP.
bool BikeHudLayer::isShowingDanger() const              { return displays->panel.leader.getDanger()->isVisible(); }
void BikeHudLayer::updateTopLeaderFace()                { displays->panel.leader.updateTopLeaderFace(); }
void BikeHudLayer::updateTimeLimit(float seconds)       { displays->timeLimit.updateTimeLimit(seconds); }
SoulGaugeNode* BikeHudLayer::getSoulGaugeNode() const   { return displays->panel.soulGauge; }
Point BikeHudLayer::getMultiplayChainPoint() const      { return displays->panel.chain.getChainPoint(); }

// These calls are split between two objects: whether the bars are shown and where the face is come
// from panel.enemy, the rest from displays->enemy.
void BikeHudLayer::showEnemyBars()                           { displays->enemy.showEnemyBars(); }
void BikeHudLayer::dismissEnemyBars()                        { displays->enemy.dismissEnemyBars(); }
bool BikeHudLayer::isShowingEnemyBars() const                { return displays->panel.enemy.isShown(); }
void BikeHudLayer::setDismissEnemyBarsAction()               { displays->enemy.setDismissEnemyBarsAction(); }
void BikeHudLayer::setIsWaitDismissEnemyBars(bool waits)     { displays->enemy.isWaitDismissEnemyBars = waits; }
void BikeHudLayer::setImmediateUpdateEnemyHp(bool immediate) { displays->enemy.immediateUpdateEnemyHp = immediate; }
int BikeHudLayer::getCurrentEnemyHp() const                  { return displays->enemy.getCurrentEnemyHp(); }
float BikeHudLayer::getCurrentGhostEnemyHpScale() const      { return displays->enemy.getCurrentGhostEnemyHpScale(); }
int BikeHudLayer::getEnemyDistanceDigit() const              { return displays->enemy.getDistanceDigit(); }
Point BikeHudLayer::getEnemyFaceNodeCenterPosition() const   { return displays->panel.enemy.getFaceCenter(); }

const std::vector<BikeFaceNode*>& BikeHudLayer::getFaceNodes() const     { return displays->faces.getFaceNodes(); }
const std::vector<BikeFaceNode*>& BikeHudLayer::getAfNodes() const       { return displays->faces.getAfNodes(); }
void BikeHudLayer::setAfVisible(bool visible)                            { displays->faces.setAfVisible(visible); }
// Only sets a flag in the faces. setSkillTutorialMode sets the same flag to true, so a later call
// to it overrides a false given here.
void BikeHudLayer::setSkillButtonEnabled(bool enabled)                   { displays->faces.skillButtonEnabled = enabled; }
void BikeHudLayer::setPushTransformationQueueCallback(Callback callback) { displays->faces.pushTransformationQueueCallback = std::move(callback); }

void BikeHudLayer::playEnemySkillKanban(const SharedEnemySkill& skill, Element element) { displays->announcer.playEnemySkillKanban(skill, element); }
void BikeHudLayer::cleanupSkillKanban()                                                 { displays->announcer.cleanupSkillKanban(); }
// Takes the count that BikeState holds at the moment of the call. The overload with a count shows
// the caller's number instead.
void BikeHudLayer::playCombo()                                                          { playCombo(BikeState::getInstance()->getCombo()); }
void BikeHudLayer::playCombo(int count)                                                 { displays->combo.play(count); }
void BikeHudLayer::hideCombo()                                                          { displays->combo.hide(); }
// The caller supplies the count; BikeState isn't read here.
void BikeHudLayer::playBarrageCount(int count)                                          { displays->barrage.play(count); }
void BikeHudLayer::hideBarrageCount()                                                   { displays->barrage.hide(); }
// clang-format on

}
