/*
 * Turns a rider's entry into what a list row shows. `init` builds the row's layout with a second
 * layout for the unit inside it, and the `setupNode` of each subclass then fills both through the
 * shared `showRider` before it sets its own mark or badge. A node that depends on the entry is set
 * in both cases, shown or hidden, so nothing of the row's previous rider stays behind.
 */
#include "game/screens/events/rankings/RankingRowNode.h"

#include "game/assets/assetPath.h"
#include "game/base/NumberUtil.h"
#include "game/master/events/rankings/LeagueDefineMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/screens/events/rankings/rankLeaf.h"
#include "game/ui/UIUtil.h"
#include "game/ui/framedPictures.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/shownName.h"

namespace korvan {

using namespace engine;

namespace {

using Layout = Resources::Layout;

enum Tag {
    UNIT_AREA = 1,
    OWN_MARK = 2,
    SCORE = 5,
    DIFFICULTY = 11,
    NAME = 16,
    TOP_RANKER_MARK = 17,
    DAVOZI = 19,
    LEAGUE = 20,
};
// Looked up in the unit's own layout, so these may repeat the numbers above: 1 is the unit area in
// the row, but the rank within that area.
enum AreaTag { RANK = 1, LEAF = 3, LEADER = 4 };
constexpr std::initializer_list<int> DIFFICULTY_PARTS = { 9, DIFFICULTY, 13, 14 };

}

void RankingRowNode::getRequiredAssets(AssetNames& files)
{
    addRankLeafAssets(files);
    addAssets(
        files, Layout::RankingUserInfo, Layout::RankingUserInfo440, Layout::UnitRanking, Resources::Image::DAVOZI38);
}

void RankingRowNode::addLeaderAssets(AssetNames& files, const std::string& leaderUnitMasterId)
{
    // An unknown leader adds no file, which matches the empty path that `showRider` then uses for
    // it.
    if (const auto leader = UnitMaster::get(leaderUnitMasterId))
        files.insert(leader->getFrameImagePath());
}

bool RankingRowNode::init(const AssetToken& granted, Layout kind)
{
    token = granted;
    layout = addLayout(*this, token, kind);
    unitArea = layout->child(UNIT_AREA)->add(loadLayout(token, Layout::UnitRanking), 1);
    centerPictureIn(layout->child(DAVOZI), token, Resources::getPath(Resources::Image::DAVOZI38));
    return true;
}

// The template's body is only in this file, so a further kind of row needs its `setupNode` here as
// well.
template <class Entry>
void RankingRowNode::showRider(const Entry& entry)
{
    const UserData* player = UserData::getInstance();
    const bool isOwn = entry.getUserId() == player->getID();
    layout->child(OWN_MARK)->setVisible(isOwn);
    // Both riders have to be connected, and the player's own row never carries the mark.
    layout->child(DAVOZI)->setVisible(
        !isOwn && player->getDavozi()->isConnectedDavozi && entry.getDavozi()->isConnectedDavozi);

    layout->write(NAME, shownName(entry.getUserName()));
    layout->write(SCORE, NumberUtil::getNumberStringWithCommas(entry.getScore()));
    const int difficulty = entry.getLastChallengedDifficulty();
    // Below 1 the number is still written, but it is hidden together with its other parts.
    layout->setChildrenVisible(DIFFICULTY_PARTS, difficulty >= 1);
    layout->write(DIFFICULTY, NumberUtil::getNumberStringWithCommas(difficulty));

    const auto leader = UnitMaster::get(entry.getLeaderUnitMasterId());
    centerPictureIn(unitArea->child(LEADER), token, leader ? leader->getFrameImagePath() : "");
    centerPictureIn(unitArea->child(LEAF), token, getRankLeafPath(entry.getRank()));
    unitArea->write(RANK, fmt::format("{}r", entry.getRank()));
}

bool RankingRowNode::containsPointInDavoziNode(Point point) const
{
    // A hidden mark keeps its place in the layout, so visibility is asked first; otherwise a touch
    // there would count in rows without the mark.
    const Node* mark = layout->child(DAVOZI);
    return mark->isVisible() && UIUtil::containLocation(mark, point);
}

void UserRankingNode::setupNode(const Entry& entry)
{
    showRider(entry);
    layout->child(TOP_RANKER_MARK)->setVisible(entry.getIsTopRanker());
}

void TopRankingNode::setupNode(const Entry& entry)
{
    showRider(entry);
    layout->child(TOP_RANKER_MARK)->setVisible(false);
    const auto league = LeagueDefineMaster::get(entry.getLeagueId());
    stretchPictureIn(layout->child(LEAGUE), token, league ? league->getBadgePath() : "");
}

}
