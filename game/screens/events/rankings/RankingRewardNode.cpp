/*
 * Shows one row of rank rewards: the rank or range of ranks, a medal where there is one, and up to
 * five rewards with pictures and counts. init hides the optional parts of the layout, then
 * showRank and showItems reveal what this reward needs. The items stay in the node, so that a tap
 * on a picture can open its details.
 */
#include "game/screens/events/rankings/RankingRewardNode.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/NumberUtil.h"
#include "game/base/StringResource.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/events/rankings/describeReward.h"
#include "game/screens/events/rankings/rankLeaf.h"
#include "game/ui/UIUtil.h"
#include "game/ui/dialogs/RewardDetailDialog.h"
#include "game/ui/framedPictures.h"
#include "game/ui/layout/LayoutLoader.h"

#include <algorithm>

namespace korvan {

using namespace engine;

namespace {

enum Tag { RANK = 1, MEDAL = 3, BRACKET = 8, FIRST_RANK = 9, LAST_RANK = 11 };
// Indexed by rank minus one, with the last entry for the ranks after 3.
constexpr int DECORATIONS[] = { 4, 5, 6, 7 }; // ranks 1, 2 and 3, and those up to 10
// PICTURES and COUNTS are read with the same index, so they must have the same length and order.
constexpr int PICTURES[] = { 15, 18, 21, 24, 27 };
constexpr int COUNTS[] = { 13, 16, 19, 22, 25 };

// Only currencies and keys run into the thousands.
std::string describeCount(const RewardLine& item)
{
    const bool isCounted = item.kind == RewardLine::UNIT || item.kind == RewardLine::GACHA_TICKET;
    return isCounted ? std::to_string(item.count) : NumberUtil::getNumberStringWithCommas(item.count);
}

}

void RankingRewardNode::getRequiredAssets(AssetNames& files)
{
    addRankLeafAssets(files);
    RewardDetailDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::RankingRankRemunerationInfo);
}

bool RankingRewardNode::init(const AssetToken& granted, const RankReward& reward)
{
    token = granted;
    items = describeRankReward(*reward.row);
    // Items beyond the fifth are dropped, which keeps the indexes into PICTURES and COUNTS in
    // range.
    items.resize(std::min(items.size(), std::size(PICTURES)));
    layout = addLayout(*this, token, Resources::Layout::RankingRankRemunerationInfo);
    // The plain numbers repeat DECORATIONS and COUNTS and have to change with them.
    layout->hideChildren({ RANK, BRACKET, FIRST_RANK, LAST_RANK, 4, 5, 6, 7, 13, 16, 19, 22, 25 });
    showRank(reward);
    showItems();
    return true;
}

void RankingRewardNode::showRank(const RankReward& reward)
{
    const auto show = [this](int tag, int rank) {
        layout->write(tag, fmt::format("{}r", rank));
        layout->child(tag)->setVisible(true);
    };
    // Ranks 4 to 10 appear as "4r" and "10r" with the bracket, and a range gets no medal.
    if (reward.lastRank > reward.firstRank) {
        layout->child(BRACKET)->setVisible(true);
        show(FIRST_RANK, reward.firstRank);
        show(LAST_RANK, reward.lastRank);
        return;
    }
    show(RANK, reward.lastRank);
    const std::string leaf = reward.hasMedal ? getRankLeafPath(reward.lastRank) : "";
    if (leaf.empty())
        return;
    // Rank 2 takes index 1, and rank 10 is capped to 4 and takes index 3. The rank must be at
    // least 1, as 0 would wrap around below zero.
    layout->child(DECORATIONS[std::min<size_t>(reward.lastRank, std::size(DECORATIONS)) - 1])->setVisible(true);
    const auto medal = AssetFileUtils::getSprite(token, leaf);
    medal->setAnchorPoint({});
    layout->child(MEDAL)->addChild(medal);
}

void RankingRewardNode::showItems()
{
    for (size_t place = 0; place < items.size(); ++place) {
        fitPictureIn(layout->child(PICTURES[place]), token, items[place].imagePath);
        layout->write(COUNTS[place], tableText("ranking_count", describeCount(items[place])));
        layout->child(COUNTS[place])->setVisible(true);
    }
}

void RankingRewardNode::showDetailAt(Point location) const
{
    // Only places that hold an item are tested, and a tap beside the pictures does nothing.
    for (size_t place = 0; place < items.size(); ++place) {
        if (!UIUtil::containLocation(layout->child(PICTURES[place]), location))
            continue;
        MenuSound::play(MenuSound::DECIDE01);
        const auto dialog = RewardDetailDialog::create(token);
        dialog->setReward(items[place].name, items[place].description, assetPath(token, items[place].imagePath));
        return dialog->show();
    }
}

}
