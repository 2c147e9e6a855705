#include "game/battle/hud/pause/RaidPauseLists.h"

#include "engine/text/Label.h"
#include "game/assets/assetPath.h"
#include "game/base/saturatingInt.h"
#include "game/base/translated.h"
#include "game/battle/hud/buffs/BikeBuffNode.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/scroll/FastScrollView.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { DEBUFFS = 79, FRAME, DEBUFF_TAB, DEBUFF_TAB_SELECTED, SCORE_TAB, SCORE_TAB_SELECTED, SCORES = 94 };
enum ScoreTag { NAME = 3, RANK = 6, SCORE = 10, FIRST_MEDAL = 13 };
enum DebuffTag { DESCRIPTION = 1, REMAINING = 5, ICON = 7 };
constexpr int SCROLL_VIEW = 1;
constexpr int MEDALS = 4; // the last is for all other ranks
constexpr float REFRESH_SECONDS = 1;

MenuListLayer* addList(const AssetToken& token, Node* container)
{
    const auto list = MenuListLayer::create(token);
    list->setupScroll(childOf<FastScrollView>(container, SCROLL_VIEW));
    return list;
}

Ref<Node> createScoreRow(const AssetToken& token, int rank, const RaidScoreInfo& player)
{
    auto row = loadLayout(token, Resources::Layout::RaidPauseRankList);
    row->child<Label>(NAME)->setString(player.userName);
    row->child<Label>(RANK)->setString(std::to_string(rank));
    row->child<Label>(SCORE)->setString(std::to_string(player.score));
    for (int medal = 0; medal < MEDALS; ++medal)
        row->child(FIRST_MEDAL + medal)->setVisible(medal + 1 == std::min(rank, MEDALS));
    return row;
}

Ref<Node> createDebuffRow(const AssetToken& token, const BikeBuff& buff)
{
    auto row = loadLayout(token, Resources::Layout::RaidPauseDebuffList);
    row->child<Label>(DESCRIPTION)->setString(buff.getDescription());
    auto* remaining = row->child<Label>(REMAINING);
    if (const int seconds = saturatingInt(buff.getExpiration()); buff.getExpireType() == SkillPeriodType::SECOND)
        remaining->setString(fmt::format("{}:{:02}", seconds / 60, seconds % 60));
    else if (buff.getExpireType() == SkillPeriodType::ACTION)
        remaining->setString(fmt::format(
            "{:g} {}", buff.getExpiration() - static_cast<float>(buff.getUseCount()), translated("回")));

    if (const auto look = BuffLook::ofEnemyBuff(buff)) {
        const auto icon = BikeBuffNode::create(token);
        icon->show(*look);
        UIUtil::fitAddChild(row->child(ICON), icon);
    }
    return row;
}

}

void RaidPauseLists::getRequiredAssets(AssetNames& names)
{
    BikeBuffNode::getRequiredAssets(names);
    MenuListLayer::getRequiredAssets(names);
    addAssets(names, Resources::Layout::RaidPauseRankList, Resources::Layout::RaidPauseDebuffList);
}

RaidPauseLists::RaidPauseLists(const AssetToken& token, LayoutLoaderNode& top)
    : token(token)
    , top(top)
    , scoreList(addList(token, top.child(SCORES)))
    , debuffList(addList(token, top.child(DEBUFFS)))
{
    refresh(true);
}

void RaidPauseLists::update(float seconds)
{
    if ((listRefreshTimer += seconds) >= REFRESH_SECONDS && !BikeState::getInstance()->getWaitingReconnect())
        refresh(false);
}

void RaidPauseLists::setVisible(bool visible)
{
    top.child(FRAME)->setVisible(visible);
    top.setChildrenVisible({ DEBUFFS, DEBUFF_TAB_SELECTED, SCORE_TAB }, visible && isShowingDebuffList);
    top.setChildrenVisible({ SCORES, SCORE_TAB_SELECTED, DEBUFF_TAB }, visible && !isShowingDebuffList);
}

void RaidPauseLists::press(Point point)
{
    const Node* otherTab = top.child(isShowingDebuffList ? SCORE_TAB : DEBUFF_TAB);
    if (!otherTab->isVisible() || !otherTab->getWorldBoundingBox().contains(point))
        return;
    isShowingDebuffList = !isShowingDebuffList;
    refresh(true);
    setVisible(true);
}

void RaidPauseLists::refresh(bool scrollsToTop)
{
    listRefreshTimer = 0;
    MenuListLayer* list = isShowingDebuffList ? debuffList : scoreList;
    for (const Ref<Node>& row : list->getItems())
        row->removeFromParent();
    list->setupList(isShowingDebuffList ? getDebuffItemList() : getScoreItemList(), scrollsToTop);
}

// Equal scores share a rank, and the next one skips as many.
MenuListLayer::Nodes RaidPauseLists::getScoreItemList() const
{
    const RaidScoreMap scores = PhotonManager::getInstance()->getRoomPropertyPlayerData();
    std::vector<RaidScoreInfo> players;
    for (const auto& [userId, player] : scores | std::views::reverse)
        players.push_back(player);
    std::ranges::stable_sort(players, std::greater(), &RaidScoreInfo::score);

    MenuListLayer::Nodes rows;
    for (const RaidScoreInfo& player : players) {
        const auto firstEqual = std::ranges::find(players, player.score, &RaidScoreInfo::score);
        rows.push_back(createScoreRow(token, static_cast<int>(firstEqual - players.begin()) + 1, player));
    }
    return rows;
}

MenuListLayer::Nodes RaidPauseLists::getDebuffItemList() const
{
    const BikeState& state = *BikeState::getInstance();
    const auto boss = state.getCurrentEnemy();
    MenuListLayer::Nodes rows;
    if (!boss || state.getWaitingReconnect())
        return rows;
    for (const auto& buff : boss->getBuffs()) {
        if (buff->getBuffType() == BuffType::DEBUFF && buff->getExpiration() > 0)
            rows.push_back(createDebuffRow(token, *buff));
    }
    return rows;
}

}
