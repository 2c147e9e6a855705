#include "game/screens/results/rewards/BikeResultRewardListLayer.h"

#include "engine/actions/Actions.h"
#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/screens/results/BikeBattleResultLayer.h"
#include "game/screens/results/rewards/wonPart.h"
#include "game/screens/results/shared/revealInTurn.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/quests/QuestReward.h"

namespace korvan {

using namespace engine;

namespace {

constexpr size_t PLACES = 32;
constexpr int FIRST_PLACE = 49; // the tags count down from it

std::vector<std::shared_ptr<Unit2>> getRewardUnits(const BikeQuest& quest)
{
    auto units = quest.getDropUnits();
    std::ranges::copy(quest.getSpecialRewardUnits(), std::back_inserter(units));
    return units;
}

std::vector<BikePartsThumbnailNode::Subject> getRewardParts(const BikeQuest& quest)
{
    std::vector<BikePartsThumbnailNode::Subject> parts;
    for (const auto& reward : QuestReward::create(0, quest.getQuestRewardJson())) {
        if (const auto part = findWonPart(*reward))
            parts.push_back(*part);
    }
    return parts;
}

}

void BikeResultRewardListLayer::getRequiredAssets(AssetNames& files)
{
    BikeResultRewardNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::BikeResult03);
}

void BikeResultRewardListLayer::getRequiredContentAssets(AssetNames& files, const Quest& quest)
{
    for (const auto& unit : getRewardUnits(*quest))
        BikeResultRewardNode::getRequiredContentAssets(files, unit);
    for (const auto& part : getRewardParts(*quest))
        BikePartsThumbnailNode::getRequiredContentAssets(files, part);
}

bool BikeResultRewardListLayer::init(const AssetToken& token, const Quest& quest)
{
    layout = loadLayout(token, Resources::Layout::BikeResult03);
    addChild(layout);
    setVisible(false);
    for (const auto& unit : getRewardUnits(*quest))
        addRewardNode(BikeResultRewardNode::create(token, unit, quest->isFirstGained(unit)));
    for (const auto& part : getRewardParts(*quest))
        addRewardNode(BikeResultRewardNode::create(token, part));
    for (const auto& box : quest->getGainedTreasureBoxList()) {
        if (!addRewardNode(BikeResultRewardNode::create(token, box)))
            unshownBoxes.push_back(box);
    }
    return true;
}

bool BikeResultRewardListLayer::addRewardNode(Ref<BikeResultRewardNode> tile)
{
    if (!tile || tiles.size() == PLACES)
        return false;
    Node* holder = layout->child(FIRST_PLACE - static_cast<int>(tiles.size()));
    tile->setPosition({ holder->getContentSize().width / 2, holder->getContentSize().height / 2 });
    tile->setUpdateRewardNodeCallback([this](int hc, int sc1, int sc2) { callIfSet(updateReward, hc, sc1, sc2); });
    holder->addChild(tile);
    tiles.push_back(tile);
    return true;
}

void BikeResultRewardListLayer::startAnimation(Callback onEnd)
{
    for (const auto& box : unshownBoxes)
        BikeResultRewardNode::report(*box, updateReward);
    if (tiles.empty())
        return onEnd();

    setVisible(true);
    std::vector<ResultTile> covered;
    for (BikeResultRewardNode* tile : tiles)
        covered.push_back({ tile, [tile](Callback onOpened) { tile->startAnimation(std::move(onOpened)); } });
    revealInTurn(this, std::move(covered), std::move(onEnd));
}

void BikeResultRewardListLayer::playEndAnimation(Callback onHidden)
{
    if (tiles.empty())
        return onHidden();
    for (BikeResultRewardNode* tile : tiles)
        BikeBattleResultLayer::playFadeOutAnimation(tile);
    runAction(actions::after(
        BikeBattleResultLayer::FADE_OUT_ANIMATION_DURATION + BikeBattleResultLayer::TAP_TO_NEXT_DELAY,
        std::move(onHidden)));
}

}
