/*
 * Shows the room's scores or the boss's debuffs in two lists that share one frame, with a single
 * flag saying which is in front. Both are filled at the start; after that refresh rebuilds only
 * the one in front, when update's timer runs out or press changes tabs. The rows are built from
 * the room's player data and the battle state as they are at that moment.
 */
#include "game/battle/hud/pause/RaidPauseLists.h"

#include "game/base/StringResource.h"
#include "game/battle/hud/pause/BikeRaidPauseDebuffListNode.h"
#include "game/battle/hud/pause/BikeRaidPauseScoreListNode.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/ui/createEmptyText.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/ui/scroll/VerticalScrollBar.h"

namespace korvan {

using namespace engine;

namespace {

// Except for the two lists' containers, the tags run on by one from 79, so FRAME is 80 and
// SCORE_TAB_SELECTED is 84. A new name in between would shift the rest.
enum Tag { DEBUFFS = 79, FRAME, DEBUFF_TAB, DEBUFF_TAB_SELECTED, SCORE_TAB, SCORE_TAB_SELECTED, SCORES = 94 };
constexpr int SCROLL_VIEW = 1;
constexpr float REFRESH_SECONDS = 1;

MenuListLayer* addList(const AssetToken& token, Node* container)
{
    const auto list = MenuListLayer::create(token);
    list->setupScroll(childOf<FastScrollView>(container, SCROLL_VIEW));
    return list;
}

}

void RaidPauseLists::getRequiredAssets(AssetNames& names)
{
    MenuListLayer::getRequiredAssets(names);
    VerticalScrollBar::getRequiredAssets(names);
    BikeRaidPauseScoreListNode::getRequiredAssets(names);
    BikeRaidPauseDebuffListNode::getRequiredAssets(names);
}

RaidPauseLists::RaidPauseLists(const AssetToken& token, LayoutLoaderNode& top)
    : token(token)
    , top(top)
    , scoreList(addList(token, top.child(SCORES)))
    , debuffList(addList(token, top.child(DEBUFFS)))
{
    scoreList->setupList(getScoreItemList(), true);
    debuffList->setupList(getDebuffItemList(), true);
}

void RaidPauseLists::update(float seconds)
{
    // The timer goes on while the connection is being restored, so the first update afterwards can
    // refresh at once.
    if ((listRefreshTimer += seconds) >= REFRESH_SECONDS && !BikeState::getInstance()->getWaitingReconnect())
        refresh();
}

void RaidPauseLists::setVisible(bool visible)
{
    top.child(FRAME)->setVisible(visible);
    // Each tab has two pictures, and the one in front shows its selected picture while the other
    // shows its plain one. That plain one is what press looks for.
    top.setChildrenVisible({ DEBUFFS, DEBUFF_TAB_SELECTED, SCORE_TAB }, visible && isShowingDebuffList);
    top.setChildrenVisible({ SCORES, SCORE_TAB_SELECTED, DEBUFF_TAB }, visible && !isShowingDebuffList);
}

void RaidPauseLists::press(Point point)
{
    const Node* otherTab = top.child(isShowingDebuffList ? SCORE_TAB : DEBUFF_TAB);
    // After setVisible(false) neither plain tab is visible, so a press does nothing then.
    if (!otherTab->isVisible() || !otherTab->getWorldBoundingBox().contains(point))
        return;
    isShowingDebuffList = !isShowingDebuffList;
    // The list coming to the front may be long out of date, since refresh has passed it by while
    // it was hidden.
    refresh();
    setVisible(true);
}

void RaidPauseLists::refresh()
{
    // Starting the second anew here also keeps a change of tabs from being followed at once by a
    // timed refresh.
    listRefreshTimer = 0;
    MenuListLayer* list = isShowingDebuffList ? debuffList : scoreList;
    list->setupList(isShowingDebuffList ? getDebuffItemList() : getScoreItemList(), false);
}

// Equal scores share a rank, and the next one skips as many.
MenuListLayer::Nodes RaidPauseLists::getScoreItemList() const
{
    const RaidScoreMap scores = PhotonManager::getInstance()->getRoomPropertyPlayerData();
    std::vector<RaidScoreInfo> players;
    for (const auto& [userId, player] : scores | std::views::reverse)
        players.push_back(player);
    // The sort is stable, so players with equal scores keep the reversed order of the map and
    // don't change places between refreshes.
    std::ranges::stable_sort(players, std::greater(), &RaidScoreInfo::score);

    MenuListLayer::Nodes rows;
    for (const RaidScoreInfo& player : players) {
        // The place of the first player with this score gives the rank, which works only on the
        // sorted list. Scores of 900, 700, 700 and 500 give the ranks 1, 2, 2 and 4.
        const auto firstEqual = std::ranges::find(players, player.score, &RaidScoreInfo::score);
        const int rank = static_cast<int>(firstEqual - players.begin()) + 1;
        rows.push_back(BikeRaidPauseScoreListNode::create(token, rank, player.userName, player.score));
    }
    return rows;
}

MenuListLayer::Nodes RaidPauseLists::getDebuffItemList() const
{
    const BikeState& state = *BikeState::getInstance();
    const auto boss = state.getCurrentEnemy();
    MenuListLayer::Nodes rows;
    // Without a boss, or while reconnecting, the list stays quite empty. The text below is only
    // for a boss that is there and has no debuff.
    if (!boss || state.getWaitingReconnect())
        return rows;
    for (const auto& buff : boss->getBuffs()) {
        // A debuff that has run out may still be among the boss's buffs, so it is left out here.
        if (buff->getBuffType() == BuffType::DEBUFF && buff->getExpiration() > 0)
            rows.push_back(BikeRaidPauseDebuffListNode::create(token, *buff));
    }
    if (rows.empty()) {
        const auto reason = createEmptyText(token, tableText("bike_pause_raid_no_debuff"));
        reason->setColor(Color::WHITE);
        rows.push_back(reason);
    }
    return rows;
}

}
