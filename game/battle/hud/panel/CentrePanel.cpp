/*
 * Loads the centre layout and fits it to the run: the other mode's nodes are hidden, and this
 * mode's are looked up by tag and handed to the smaller panels. Faces are not part of
 * construction. The owner asks for them with addUnitFaces and addAfFaces, which share one artifact
 * count so that both take their slots from the same arrangement.
 */
#include "game/battle/hud/panel/CentrePanel.h"

#include "game/base/NumberUtil.h"
#include "game/battle/hud/BikeFaceNode.h"
#include "game/battle/hud/SoulGaugeNode.h"
#include "game/battle/hud/panel/homeIndicator.h"
#include "game/battle/rules/BikeScore.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/party/BikeUnit.h"

#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/UserData.h"

#include <bit>

namespace korvan {

using namespace engine;
using namespace centre;

namespace {

constexpr int FACE_Z = 4;

void hideAll(LayoutLoaderNode& root, std::span<const int> tags)
{
    for (int tag : tags)
        root.child(tag)->setVisible(false);
}

Ref<LayoutLoaderNode> loadRoot(const AssetToken& token, bool isMulti)
{
    auto root = loadLayout(token, Resources::Layout::QuestBattleCenter);
    root->setPosition({ ScreenResolution::getOffsetXForSuperWideScreen(), 0 });
    // ModeTags holds nothing but ints, so it can be read as an array of 16 tags. A tag added to it
    // is hidden here without further work, but a member of another type would break this.
    hideAll(*root, std::bit_cast<std::array<int, sizeof(ModeTags) / sizeof(int)>>(isMulti ? SOLO : MULTI));
    hideAll(*root, ROOM_NODES);
    hideAll(*root, RAID_NODES);
    hideAll(*root, UNUSED_NODES);
    root->hideChildren({ SCORE_ADDITION, TIME_LIMIT, TIME_LIMIT_PLATE, TIME_LIMIT_WARNING, TIME_LIMIT_HUNDREDTHS });
    root->setChildrenVisible({ PLAYER_NAME, PLAYER_NAME_PLATE }, isMulti);
    if (isMulti)
        root->write(PLAYER_NAME, UserData::getInstance()->getName());
    return root;
}

// Counts an artifact still to come as one more, so that the other faces already leave room for it.
// With one artifact and the generating skill the result is 2, until the state reports
// isGeneratingAf.
int countAfFaces()
{
    const BikeState& state = *BikeState::getInstance();
    const bool awaitsOne = state.hasSkill(SkillComponentType::GENERATE_AF) && !state.isGeneratingAf();
    return static_cast<int>(state.getAfs().size()) + awaitsOne;
}

}

// setUpHp and setUpSoulGauge run while the members are still being initialised, so they may read
// only token, isMulti, isDuel and root, which are declared before them. The order of the
// declarations in the class matters for that reason.
CentrePanel::CentrePanel(const AssetToken& token, const std::string& riderKey, bool isDuel)
    : token(token)
    , isMulti(BikeState::getInstance()->isMultiplayQuest())
    , isDuel(isDuel)
    , root(loadRoot(token, isMulti))
    , hp(setUpHp())
    , leader(token, root->child(getTags().leaderHolder), root->child(getTags().danger), riderKey, isMulti)
    , chain(*root, isMulti)
    , enemy(token, *root, isDuel)
    , soulGauge(setUpSoulGauge())
{
    showScore();
}

CentrePanel::Hp CentrePanel::setUpHp() const
{
    const ModeTags& tags = getTags();
    // Filled by position, so the order must follow the fields of Hp, which has maxHpText last,
    // unlike ModeTags.
    const Hp nodes{ root->child<Label>(tags.hpLabel), root->child<ProgressBarNode>(tags.hpBar),
        root->child<ProgressBarNode>(tags.limitBar), root->child(tags.limitMarker), root->child(tags.limitFrame),
        root->child(tags.limitFlash), root->child(tags.transformableMarker), root->child<Label>(tags.maxHpText) };
    (isMulti ? nodes.limitBar : nodes.bar)->setDirectionIsLeft();
    root->hideChildren(
        { tags.limitMarker, tags.limitFrame, tags.limitFlash, tags.transformableMarker, tags.maxHpText });
    return nodes;
}

SoulGaugeNode* CentrePanel::setUpSoulGauge() const
{
    const ModeTags& tags = getTags();
    SoulGaugeNode* gauge = SoulGaugeNode::replace(root->child<ProgressBarNode>(tags.soulBar), token,
        root->child(tags.soulGlow), root->child<Label>(tags.soulLabel));
    // The gauge is made even if no unit can transform, and its parts are then just hidden.
    root->setChildrenVisible(
        { tags.soulBar, tags.soulFrame, tags.soulLabel }, BikeState::getInstance()->getExistsTransformableUnit());
    return gauge;
}

void CentrePanel::showScore() const
{
    const BikeScore* score = BikeState::getInstance()->getBikeScore();
    root->setChildrenVisible({ SCORE, SCORE_PLATE }, score != nullptr);
    if (score)
        root->write(SCORE, NumberUtil::getNumberStringWithCommas(score->getRawScore()));
}

std::vector<CentrePanel::PlacedFace> CentrePanel::addUnitFaces()
{
    const auto slots = getFaceNodeTags(countAfFaces(), isMulti);
    std::vector<PlacedFace> faces;
    for (const auto& unit : BikeState::getInstance()->getUnits()) {
        // A deck position past the end shares the last slot: in a room, with five slots, position
        // 6 becomes index 4. A supporter gets the last slot whatever its position.
        const size_t position = std::min<size_t>(unit->getDeckPosIndex(), slots.size() - 1);
        faces.push_back(place(
            BikeFaceNode::createWithUnit(token, unit, false), unit->getIsSupporter() ? slots.back() : slots[position]));
        faces.back().face->updateFaceNode(0, true, false, false, true);
    }
    return faces;
}

std::vector<CentrePanel::PlacedFace> CentrePanel::addAfFaces()
{
    const BikeAfs& afs = BikeState::getInstance()->getAfs();
    const int count = countAfFaces();
    std::vector<PlacedFace> faces;
    // getAfNodeTags gives at least one slot even for a count of 0, so the cut to the count is what
    // keeps a party without artifacts free of faces.
    for (FaceSlot slot : getAfNodeTags(count, isMulti) | std::views::take(count)) {
        // The number of faces so far is also the index of the next artifact. With one artifact and
        // one awaited, the second pass finds 1 equal to 1 and makes the empty face.
        const bool isEmpty = faces.size() == afs.size();
        const auto face = isEmpty ? BikeFaceNode::createWithGenerateAf(token)
                                  : BikeFaceNode::createWithAf(token, afs[faces.size()], true);
        face->setVisible(!isEmpty);
        face->updateAfNode(0);
        faces.push_back(place(face, slot));
    }
    return faces;
}

CentrePanel::PlacedFace CentrePanel::place(Ref<BikeFaceNode> face, FaceSlot slot) const
{
    // Added to both the face and its touch area, so that taps still match what is seen.
    const Point lift{ 0, getHomeIndicatorLift() };
    face->setAnchorPoint(ANCHOR_CENTER);
    face->setInitPosition(root->child(slot.face)->getPosition() + lift);
    root->addChild(face, FACE_Z);
    const Node* area = root->child(slot.touch);
    return { face, { area->getPosition() + lift, area->getContentSize() } };
}

}
