/*
 * Lays out a quest's rewards as covered tiles in tagged places of a layout, opens them in turn and
 * fades them out at the end. init decides by the look what becomes a tile, and place appends each
 * accepted one to the list that startAnimation reveals and playEndAnimation clears of boxes.
 * Currencies are reported while tiles open, so the reward callback has to be set before
 * startAnimation, though not before init.
 */
#include "game/screens/results/rewards/BikeResultRewardListLayer.h"

#include "engine/actions/Actions.h"
#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/screens/results/BikeBattleResultLayer.h"
#include "game/screens/results/rewards/GeekBoxNode.h"
#include "game/screens/results/rewards/wonPart.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/quests/QuestReward.h"

namespace korvan {

using namespace engine;

namespace {

constexpr size_t PLACES = 32;

std::vector<std::shared_ptr<Unit2>> getRewardUnits(const BikeQuest& quest)
{
    // This is a copy, so the special units can be appended without touching the quest's own list.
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

const BikeResultRewardListLayer::Look BikeResultRewardListLayer::SOLO{ Resources::Layout::BikeResult03, 49, -1, false };
const BikeResultRewardListLayer::Look BikeResultRewardListLayer::SHARED{ Resources::Layout::MultiResult03, 1, 1, true };

void BikeResultRewardListLayer::getRequiredAssets(AssetNames& files, const Look& look)
{
    BikeResultRewardNode::getRequiredAssets(files);
    if (look.boxesQuestRewards)
        GeekBoxNode::getRequiredAssets(files);
    addAssets(files, look.layout);
}

// Without a look to go by, this asks for the pictures of tiles and of boxes alike, so the result
// serves both looks.
void BikeResultRewardListLayer::getRequiredContentAssets(AssetNames& files, const Quest& quest)
{
    for (const auto& unit : getRewardUnits(*quest))
        BikeResultRewardNode::getRequiredContentAssets(files, unit);
    for (const auto& part : getRewardParts(*quest))
        BikePartsThumbnailNode::getRequiredContentAssets(files, part);
    for (json_t* reward : json::items(quest->getQuestRewardJson()))
        GeekBoxNode::getRequiredContentAssets(files, reward);
}

bool BikeResultRewardListLayer::init(const AssetToken& token, const Quest& quest, const Look& chosen)
{
    // Just the address is kept, so a look has to outlive the layer, as the static SOLO and SHARED
    // do.
    look = &chosen;
    layout = loadLayout(token, look->layout);
    addChild(layout);
    setVisible(false);
    for (const auto& unit : getRewardUnits(*quest))
        addRewardNode(BikeResultRewardNode::create(token, unit, quest->isFirstGained(unit)));
    // With boxes, addBoxes shows the parts; tiles for them as well would show them twice.
    if (!look->boxesQuestRewards) {
        for (const auto& part : getRewardParts(*quest))
            addRewardNode(BikeResultRewardNode::create(token, part));
    }
    // A box that gets no tile, because its type is unknown, it is empty or the places have run
    // out, is kept so that startAnimation can still report what it holds.
    for (const auto& box : quest->getGainedTreasureBoxList()) {
        if (!addRewardNode(BikeResultRewardNode::create(token, box)))
            unshownBoxes.push_back(box);
    }
    if (look->boxesQuestRewards)
        addBoxes(token, *quest);
    return true;
}

// Puts a tile into the next place, counted by the tiles so far: the third goes to 49 - 2 = 47 in
// SOLO and to 1 + 2 = 3 in SHARED. A null tile, or one beyond the last place, is refused without
// using up a place, so no gap appears. The member pointer lets one list open tiles and boxes,
// whose opening methods have different names.
template <class Tile>
bool BikeResultRewardListLayer::place(const Ref<Tile>& tile, void (Tile::*open)(Callback))
{
    if (!tile || tiles.size() == PLACES)
        return false;
    Node* holder = layout->child(look->firstPlace + look->step * static_cast<int>(tiles.size()));
    tile->setAnchorPoint(ANCHOR_CENTER);
    tile->setPosition(holder->getContentSize().center());
    holder->addChild(tile);
    tiles.push_back({ tile, [tile = tile.get(), open](Callback onOpened) { (tile->*open)(std::move(onOpened)); } });
    return true;
}

bool BikeResultRewardListLayer::addRewardNode(const Ref<BikeResultRewardNode>& tile)
{
    if (!place(tile, &BikeResultRewardNode::startAnimation))
        return false;
    // The callback is looked up when the tile reports, not now, so one that is set after init
    // still counts.
    tile->setUpdateRewardNodeCallback([this](int hc, int sc1, int sc2) { callIfSet(updateReward, hc, sc1, sc2); });
    return true;
}

void BikeResultRewardListLayer::addBoxes(const AssetToken& token, const BikeQuest& quest)
{
    for (json_t* reward : json::items(quest.getQuestRewardJson())) {
        const auto box = GeekBoxNode::createFromJson(token, reward);
        if (box && !box->getIsMultiReward())
            place(box, &GeekBoxNode::openAnimation);
    }
}

void BikeResultRewardListLayer::startAnimation(Callback onEnd)
{
    // These come before the check for tiles, so their currencies are reported even when there is
    // nothing to show.
    for (const auto& box : unshownBoxes)
        BikeResultRewardNode::report(*box, updateReward);
    if (tiles.empty())
        return onEnd();

    setVisible(true);
    revealInTurn(this, tiles, std::move(onEnd));
}

void BikeResultRewardListLayer::playEndAnimation(Callback onHidden)
{
    // Boxes vanish at once and leave the list; the other tiles stay for the fade. If there were
    // only boxes, the list is now empty and the end is told without a wait.
    std::erase_if(tiles, [](const ResultTile& tile) {
        const bool isBox = dynamic_cast<GeekBoxNode*>(tile.node);
        tile.node->setVisible(!isBox);
        return isBox;
    });
    if (tiles.empty())
        return onHidden();
    for (const ResultTile& tile : tiles)
        BikeBattleResultLayer::playFadeOutAnimation(tile.node);
    runAction(
        actions::after(BikeBattleResultLayer::FADE_OUT_ANIMATION_DURATION + BikeBattleResultLayer::TAP_TO_NEXT_DELAY,
            std::move(onHidden)));
}

}
