/*
 * Runs the tabs of a ranking, from the touch on a tab to the list below it. It works in two
 * stages: init sets up the frame for a ranking with or without leagues, and showLists later brings
 * the data and opens the riders. From then on a touch goes through selectTab to show, which
 * switches the frame, writes the headline and builds the list if this is its first opening.
 * Building returns a function that scrolls the list to its home; these are kept by type, and one
 * being there is also the sign that the list exists.
 */
#include "game/screens/events/rankings/RankingLayer.h"

#include "game/app/web/WebViewLayer.h"
#include "game/assets/assetPath.h"
#include "game/base/ColorUtil.h"
#include "game/base/NumberUtil.h"
#include "game/base/StringResource.h"
#include "game/master/events/rankings/RankingMaster.h"
#include "game/platform/links/DavoziUtil.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/events/rankings/LeagueInfoLayer.h"
#include "game/screens/events/rankings/RankingDeckDialog.h"
#include "game/screens/events/rankings/RankingListLayer.h"
#include "game/screens/events/rankings/RankingRewardNode.h"
#include "game/screens/events/rankings/ScoreRewardNode.h"
#include "game/screens/events/rankings/describeReward.h"
#include "game/screens/events/rankings/rankRewards.h"
#include "game/ui/dialogs/RewardDetailDialog.h"
#include "game/ui/framedPictures.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/layout/tabs.h"
#include "game/ui/menu/MenuListLayer.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/events/LeagueUtil.h"
#include "game/userdata/events/Ranking.h"

#include <algorithm>

namespace korvan {

using namespace engine;
using enum RANKING_LIST_TYPE;

namespace {

using Layout = Resources::Layout;
using Nodes = MenuListLayer::Nodes;

enum Tag { SCORE = 13, RANK = 15, NOBODY_RANKED = 24, WITH_TOP = 25 };
enum LeagueTag { BADGE = 35 };
constexpr std::initializer_list<int> UNUSED_IN_LEAGUES = { 46, 33, 21, 23 };
constexpr int SCROLL_VIEW = 1;
constexpr int HELP = 3; // of the note above the rewards of a league
enum InvitationTag { TEXT = 2, NOT_IN_LEAGUES }; // of what invites the first rider

// Returns an index into the entries, not a rank. A player who isn't listed gets 0, so the way home
// then leads to the first row.
template <class Entry>
int findOwnPlace(const std::vector<std::shared_ptr<Entry>>& entries)
{
    const auto own = std::ranges::find(entries, UserData::getInstance()->getID(), &Entry::getUserId);
    return own == entries.end() ? 0 : static_cast<int>(own - entries.begin());
}

std::vector<std::shared_ptr<RankingDetail>> listGroup(const Ranking& list)
{
    std::vector<std::shared_ptr<RankingDetail>> entries;
    for (const std::string& id : list.getSortedUserIds())
        entries.push_back(list.getDetailByUserId(id));
    return entries;
}

std::vector<std::shared_ptr<RankingTopDetail>> listTop(const Ranking& list)
{
    std::vector<std::shared_ptr<RankingTopDetail>> entries;
    for (const std::string& id : list.getSortedUserIds())
        entries.push_back(list.getTopDetailByUserId(id));
    return entries;
}

// The highest score first.
std::vector<ScoreRewardInfo> listScoreRewards(const RankingMaster& ranking)
{
    std::vector<ScoreRewardInfo> rewards;
    // One score can earn several rewards, and each becomes a row of its own. The rows follow the
    // order of the score list, and buildScoreRewards counts on that order to find its home row.
    for (const int score : ranking.getSortedScoreList())
        std::ranges::move(
            ScoreRewardNode::getRewardInfos(*ranking.getScoreRewardByScore(score)), std::back_inserter(rewards));
    return rewards;
}

// Returns what leads back to the row `home`.
std::function<void(bool isAnimated)> fillList(
    const Ref<MenuListLayer>& list, FastScrollView* view, Nodes rows, int home = 0)
{
    list->setupScroll(view);
    list->setupList(std::move(rows), true);
    // The closure holds a plain pointer and doesn't keep the list alive, so it must not be called
    // once the list is gone.
    return [list = list.get(), home](bool isAnimated) { list->scrollToIndex(home, isAnimated); };
}

}

// The two league tags default to the ordinary ones, so a row of the table names them only where
// the layouts differ. The defaults read members declared above them, so the order of the members
// matters.
struct RankingLayer::Tab : TabTags {
    RANKING_LIST_TYPE type;
    int list;
    int heading;
    int listInLeague = list;
    int headingInLeague = heading;
};

// The position in this table counts. The first tab is the one init marks as open, and LEAGUE_INFO
// has to stay last because getTabs cuts it off for a ranking without leagues. The riders are the
// one list with other tags in a league: 44 and 45 instead of 22 and 21.
const RankingLayer::Tab RankingLayer::TABS[] = {
    { { 10, { 7 }, { 10 } }, USER_RANKING, 22, 21, 44, 45 },
    { { 11, { 8 }, { 11 } }, RANKING_REWARDS, 20, 19 },
    { { 12, { 9 }, { 12 } }, SCORE_REWARDS, 18, 17 },
    { { 30, { 29, 27 }, { 30, 28 } }, TOP_RANKING, 32, 31 },
    { { 38, { 37 }, { 38 } }, LEAGUE_INFO, 39, 40 },
};

// Names the files for all tabs at once, and for the deck dialog and the news page too, since lists
// are built only when their tab is opened.
void RankingLayer::getRequiredAssets(AssetNames& files)
{
    MenuListLayer::getRequiredAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
    RankingRowNode::getRequiredAssets(files);
    RankingRewardNode::getRequiredAssets(files);
    ScoreRewardNode::getRequiredAssets(files);
    RankingDeckDialog::getRequiredAssets(files);
    LeagueInfoLayer::getRequiredAssets(files);
    WebViewLayer::getRequiredAssets(files);
    addAssets(files, Layout::RankingView, Layout::RankingView440, Layout::RankingOpen, Layout::RankingRankCaution);
}

void RankingLayer::getRequiredContentAssets(AssetNames& files, const RankingMaster& ranking)
{
    for (const int score : ranking.getSortedScoreList())
        addRewardAssets(files, *ranking.getScoreRewardByScore(score));
    // This runs without a layer, so the standing is looked up here again instead of being read
    // from `league`.
    for (const RankReward& reward : listRankRewards(ranking, LeagueUtil::findStanding(ranking)))
        addRewardAssets(files, *reward.row);
    const std::string id = ranking.getId();
    for (const auto& entry : RankingDetail::getAll(id))
        RankingRowNode::addLeaderAssets(files, entry->getLeaderUnitMasterId());
    for (const auto& entry : RankingTopDetail::getAll(id))
        RankingRowNode::addLeaderAssets(files, entry->getLeaderUnitMasterId());
    for (const std::string& badge : LeagueUtil::getBadgePathList(ranking.getLeagueSettingId()))
        files.insert(badge);
    WebViewLayer::getRequiredContentAssets(files);
}

bool RankingLayer::init(const AssetToken& granted, const Event& shown)
{
    token = granted;
    ranking = shown;
    league = LeagueUtil::findStanding(*ranking);
    root = addScreenLayout(*this, token, league ? Layout::RankingView440 : Layout::RankingView);
    root->child(WITH_TOP)->setVisible(ranking->getTopRanking());
    // Marks the first tab as open, then hides its list frame, which has nothing in it yet. The
    // show call in showLists makes it visible again.
    updateFrame(TABS[0]);
    getFrame(TABS[0])->setVisible(false);
    if (league) {
        root->hideChildren(UNUSED_IN_LEAGUES);
        stretchPictureIn(root->child(BADGE), token, LeagueUtil::getBadgePath(league));
    }
    // Clears both headlines until showHeadline has data for them.
    root->write(SCORE, "");
    root->write(RANK, "");
    invitation = root->child(NOBODY_RANKED)->add(loadLayout(token, Layout::RankingOpen));
    invitation->child(NOT_IN_LEAGUES)->setVisible(!league);
    invitation->child(TEXT)->setColor(ColorUtil::normalStringColor()); // the menu has a dark ground for it
    root->child(NOBODY_RANKED)->setVisible(false);
    // The listener learns from selectTab whether the touch hit a tab.
    addListener({ .onBegan = [this](const Touch& touch) { return selectTab(touch.location); } });
    return true;
}

// The tabs

// Only the layout of a league has the last one.
std::span<const RankingLayer::Tab> RankingLayer::getTabs() const
{
    // The result must remain a prefix of TABS, because selectTab uses an index into it directly on
    // TABS. Without a league it holds 4 of the 5 tabs.
    return std::span(TABS).first(league ? std::size(TABS) : std::size(TABS) - 1);
}

Node* RankingLayer::getFrame(const Tab& tab) const
{
    return root->child(league ? tab.listInLeague : tab.list);
}

FastScrollView* RankingLayer::getScroll(const Tab& tab) const
{
    return childOf<FastScrollView>(getFrame(tab), SCROLL_VIEW);
}

bool RankingLayer::selectTab(Point location)
{
    const auto touched = findTabAt(*root, getTabs(), location);
    // Until showLists has run, `group` is null and touches are refused: showHeadline and the
    // builders read `group` and `top` without a check.
    if (!group || !touched)
        return false;
    MenuSound::play(MenuSound::DECIDE01);
    show(TABS[*touched].type);
    return true;
}

void RankingLayer::showLists(const AssetToken& fresh)
{
    // The new token, the standing and both rankings have to be in place before show, which reads
    // them for the headline and the first list. Lists opened later use the same token.
    token = fresh;
    league = LeagueUtil::findStanding(*ranking);
    group = Ranking::get(ranking->getId());
    top = Ranking::getTop(ranking->getId());
    show(USER_RANKING);
}

void RankingLayer::show(RANKING_LIST_TYPE type)
{
    // The search can't fail as long as TABS has a row for each value of the enum.
    const Tab& tab = *std::ranges::find(TABS, type, &Tab::type);
    // The open tab was built by the call that opened it, so its way home exists and at() finds it.
    if (openTab == &tab)
        return scrollHomes.at(type)(true);
    openTab = &tab;
    updateFrame(tab);
    showHeadline(type);
    // The list is built after updateFrame because buildRiders may hide the frame again. A list
    // built earlier is not scrolled here and stays where the player left it.
    if (!scrollHomes.contains(type)) {
        scrollHomes[type] = build(tab);
        scrollHomes[type](false);
    }
}

void RankingLayer::updateFrame(const Tab& open)
{
    for (const Tab& tab : getTabs()) {
        // Tabs are told apart by address, so `open` has to be an element of TABS and not a copy.
        const bool isOpen = &tab == &open;
        getFrame(tab)->setVisible(isOpen);
        root->child(league ? tab.headingInLeague : tab.heading)->setVisible(isOpen);
        // A ranking without a top list keeps the tab's place in the table, but its button is
        // hidden.
        if (tab.type == TOP_RANKING && !ranking->getTopRanking())
            tab.hide(*root);
        else
            tab.show(*root, isOpen);
    }
}

// The player's rank over a list of riders, the score over what scores earn.
void RankingLayer::showHeadline(RANKING_LIST_TYPE type)
{
    const bool isTop = type == TOP_RANKING;
    const bool listsRiders = isTop || type == USER_RANKING;
    const auto& ids = (isTop ? top : group)->getSortedUserIds();
    const std::string ownId = UserData::getInstance()->getID();
    const auto own = group->getDetailByUserId(ownId);
    const auto ownTop = top->getTopDetailByUserId(ownId);
    // Rank 0 stands for a player who isn't listed, and the headline then stays empty. A player at
    // rank 12 among 40 ids passes 12 and 40 to the text.
    const int rank = isTop ? (ownTop ? ownTop->getRank() : 0) : (own ? own->getRank() : 0);
    root->write(RANK, listsRiders && rank > 0 ? tableText("ranking_current_rank", rank, ids.size()) : "");
    root->write(SCORE,
        type == SCORE_REWARDS ? tableText("ranking_current_score", NumberUtil::getNumberStringWithCommas(getOwnScore()))
                              : "");
    // The invitation belongs to the two lists of riders. Over rewards it stays hidden even if
    // nobody is ranked.
    root->child(NOBODY_RANKED)->setVisible(listsRiders && ids.empty());
    const std::string closed = tableText("ranking_closed"); // not every text table has it
    if (!closed.empty() && !Schedule::canPlay(ranking->getScheduleIds())) // between two terms nobody is listed either
        invitation->write(TEXT, closed);
}

// The lists

RankingLayer::ScrollHome RankingLayer::build(const Tab& tab)
{
    // There is no default, so a compiler can warn when a new type isn't handled. LEAGUE_INFO
    // leaves the switch to reach the last return, which gives every path a result.
    switch (tab.type) {
    case USER_RANKING: return buildRiders<UserRankingListLayer>(tab, listGroup(*group));
    case TOP_RANKING: return buildRiders<TopRankingListLayer>(tab, listTop(*top));
    case RANKING_REWARDS: return buildRankRewards(tab);
    case SCORE_REWARDS: return buildScoreRewards(tab);
    case LEAGUE_INFO: break;
    }
    return buildLeagueInfo(tab);
}

template <class List>
RankingLayer::ScrollHome RankingLayer::buildRiders(const Tab& tab, typename List::Entries entries)
{
    // With nobody to list, the frame is hidden and the way home does nothing, so show can call it
    // like the others.
    getFrame(tab)->setVisible(!entries.empty());
    if (entries.empty())
        return [](bool) {};
    // This has to be found before the entries are moved into the list.
    const int own = findOwnPlace(entries);
    FastScrollView* view = getScroll(tab);
    const auto list = List::create(token, view, std::move(entries));
    list->setOnTouchCallback([this](Node* cell, Point location, const typename List::Entry& entry) {
        // The cast isn't checked: the rows of both kinds of list have to be RankingRowNodes. One
        // row has two targets, and a tap outside the Davozi node opens the rider's deck.
        if (static_cast<RankingRowNode*>(cell)->containsPointInDavoziNode(location))
            DavoziUtil::openDavoziProfileScheme(entry->getUserId());
        else
            openDeck(entry->getUserId(), entry->getDavozi()->isConnectedDavozi);
    });
    view->getScrollLayer()->addChild(list);
    // The scroll area takes its height from the finished list, so this comes after create, and
    // scrollToTop after this.
    view->setScrollSize({ view->getContentSize().width, list->getContentSize().height });
    view->scrollToTop();
    return [list = list.get(), own](bool isAnimated) {
        // The first opening calls this without animation, and the list stays at the top ranks.
        // Only a second tap on the tab moves it to the player's row.
        if (isAnimated)
            list->scrollToIndex(own, true);
    };
}

RankingLayer::ScrollHome RankingLayer::buildRankRewards(const Tab& tab)
{
    const auto list = MenuListLayer::create(token);
    if (league) {
        // The note goes in as the top margin and not as a row, so the callback for rows, which
        // casts to RankingRewardNode, doesn't get it.
        const auto note = loadLayout(token, Layout::RankingRankCaution);
        note->onTap(HELP, [this] { openLeagueNews(); });
        list->setTopMargin(note);
    }
    list->setOnSelectedCallback(
        [](int, Node* row, Point location) { static_cast<RankingRewardNode*>(row)->showDetailAt(location); });

    Nodes rows;
    // The standing narrows nothing here by itself; listRankRewards gets it, or null, and decides
    // which rows there are.
    for (const RankReward& reward : listRankRewards(*ranking, league))
        rows.push_back(RankingRewardNode::create(token, reward));
    return fillList(list, getScroll(tab), std::move(rows));
}

// Its home is the highest reward that the player has reached.
RankingLayer::ScrollHome RankingLayer::buildScoreRewards(const Tab& tab)
{
    const auto list = MenuListLayer::create(token);
    list->setOnSelectedCallback([](int, Node* row, Point) {
        MenuSound::play(MenuSound::DECIDE01);
        static_cast<ScoreRewardNode*>(row)->showDetail();
    });

    const long long score = getOwnScore();
    int ahead = 0;
    Nodes rows;
    for (const ScoreRewardInfo& reward : listScoreRewards(*ranking)) {
        rows.push_back(ScoreRewardNode::create(token, reward, score));
        // Counts the rewards above the player's score. As the highest come first, the count is
        // also the index of the first one reached: with rewards at 500, 300 and 100 and a score of
        // 350, it is 1, the row for 300.
        ahead += score < reward.score ? 1 : 0;
    }
    return fillList(list, getScroll(tab), std::move(rows), ahead);
}

RankingLayer::ScrollHome RankingLayer::buildLeagueInfo(const Tab& tab)
{
    const auto list = MenuListLayer::create(token);
    list->setAnchorBottomLeft(true);
    // The whole page is a single row, so its home is index 0. The tab is offered only when
    // `league` is set, which is why it is passed on unchecked.
    return fillList(list, getScroll(tab), { LeagueInfoLayer::create(token, league) });
}

long long RankingLayer::getOwnScore() const
{
    // The score is read from the group even while the top list is open. A player who isn't in it
    // has 0.
    const auto own = group->getDetailByUserId(UserData::getInstance()->getID());
    return own ? own->getScore() : 0;
}

// What they lead to

void RankingLayer::openDeck(const std::string& userId, bool isInDavozi) const
{
    MenuSound::play(MenuSound::DECIDE01);
    RankingDeckDialog::open(ranking->getId(), userId, isInDavozi);
}

void RankingLayer::openLeagueNews() const
{
    const auto season = LeagueSettingMaster::get(ranking->getLeagueSettingId());
    // Without a season or a news id the tap does nothing, and the sound stays off too.
    if (!season || season->getNewsID().empty())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    WebViewLayer::showNews(token, season->getNewsID());
}

}
