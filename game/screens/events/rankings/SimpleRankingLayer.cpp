/*
 * Shows a short cut of the ranking around the player. `init` only builds the panel and its
 * buttons; the rows and the next score come with each `onEnter`, once the pictures of the riders
 * now shown are prepared. `findNeighbours` chooses the riders both for the assets and for the
 * rows, and `findPlaces` gives each row its rectangle.
 */
#include "game/screens/events/rankings/SimpleRankingLayer.h"

#include "game/app/web/WebViewLayer.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/NumberUtil.h"
#include "game/master/events/rankings/RankingMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/events/RankingScene.h"
#include "game/screens/results/BikeRankingResultRankNode.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/UIUtil.h"
#include "game/ui/framedPictures.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/menu/slideSidePanel.h"
#include "game/ui/widgets/shownName.h"
#include "game/userdata/events/LeagueUtil.h"
#include "game/userdata/events/Ranking.h"

#include <algorithm>
#include <array>

namespace korvan {

using namespace engine;

namespace {

using Layout = Resources::Layout;

enum Tag {
    NOT_RIDDEN = 2,
    HELP = 3,
    LOWER = 4,
    OWN = 5,
    UPPER = 6,
    NEXT_SCORE_CAPTION = 7,
    NEXT_SCORE = 8,
    WHOLE_RANKING = 12,
    TOUCHABLE = 13,
    ALL_REACHED = 14,
    BADGE = 15,
};

// Bounds the entries of `findNeighbours` as well as the places of `findPlaces`; `showRows` relies
// on the two being equal when it uses one index for both.
constexpr int SHOWN = 3;
constexpr int ROW_Z = 100;
constexpr float SCORE_SCALE = 0.45833334f; // of its font's own size
constexpr float SCORE_SHIFT = 10;

std::string getLeaderImage(const RankingDetail& entry)
{
    const auto leader = UnitMaster::get(entry.getLeaderUnitMasterId());
    return leader ? leader->getFrameImagePath() : "";
}

bool isOwn(const RankingDetail& entry)
{
    return entry.getUserId() == UserData::getInstance()->getID();
}

// Gives the end if the player has no entry, so callers compare before they dereference.
auto findOwn(const SimpleRankingLayer::Entries& entries)
{
    return std::ranges::find_if(entries, [](const auto& entry) { return isOwn(*entry); });
}

// From the top. The player's is as large as the middle one, wherever it is, and the others make room for it.
std::array<Rect, SHOWN> findPlaces(LayoutLoaderNode& panel, const SimpleRankingLayer::Entries& entries)
{
    const auto own = findOwn(entries) - entries.begin();
    const Rect upper = panel.child(UPPER)->getBoundingBox();
    const Rect middle = panel.child(OWN)->getBoundingBox();
    const Rect lower = panel.child(LOWER)->getBoundingBox();
    // The player leads: the large place hangs from the top edge of the upper one, and the second
    // row sits right above the lower one. With heights of 40, 60 and 40 stacked from 0, the places
    // are 80 to 140, 40 to 80 and 0 to 40.
    if (own == 0) {
        const Rect first{ { 0, upper.maxY() - middle.size.height }, middle.size };
        return { first, { { lower.origin.x, lower.maxY() }, upper.size }, lower };
    }
    // The player is last of three: the second row moves up against the upper one and the large
    // place fills the rest. The same heights give 100 to 140, 60 to 100 and 0 to 60.
    if (own == SHOWN - 1) {
        const Rect second{ upper.origin - Point(0, lower.size.height), lower.size };
        return { upper, second, { { 0, second.minY() - middle.size.height }, middle.size } };
    }
    // Also serves a list of two with the player second; the lower place is then left unused.
    return { upper, middle, lower };
}

}

SimpleRankingLayer::Entries SimpleRankingLayer::findNeighbours(const std::string& rankingId)
{
    const auto list = Ranking::get(rankingId);
    const auto& ids = list->getSortedUserIds();
    const auto own = std::ranges::find(ids, UserData::getInstance()->getID());
    if (own == ids.end())
        return {};
    // The last start that still fills all the rows, or 0 if there are fewer riders than rows.
    const auto last = std::max<ptrdiff_t>(std::ssize(ids) - SHOWN, 0);
    // Starts one before the player, kept within the list. Of ten riders, the first would start at
    // -1 and gets 0, so places 0 to 2 are shown; the last would start at 8 and gets 7, so 7 to 9
    // are shown.
    const auto first = std::clamp<ptrdiff_t>(own - ids.begin() - 1, 0, last);
    Entries entries;
    for (auto place = first; place < std::min(first + SHOWN, std::ssize(ids)); ++place)
        entries.push_back(list->getDetailByUserId(ids[place]));
    return entries;
}

void SimpleRankingLayer::getRequiredAssets(AssetNames& files)
{
    BikeRankingResultRankNode::getRequiredAssets(files);
    WebViewLayer::getRequiredAssets(files);
    addAssets(files, Layout::QuestRanking, Layout::QuestRanking440, Layout::RankingOpen);
}

void SimpleRankingLayer::getRequiredContentAssets(AssetNames& files, const RankingMaster& ranking)
{
    // Depends on the ranking as the device holds it now, so the names have to be gathered again
    // after the standing changes.
    for (const auto& entry : findNeighbours(ranking.getId()))
        BikeRankingResultRankNode::getRequiredContentAssets(files, getLeaderImage(*entry));
    for (const std::string& badge : LeagueUtil::getBadgePathList(ranking.getLeagueSettingId()))
        files.insert(badge);
    WebViewLayer::getRequiredContentAssets(files);
}

bool SimpleRankingLayer::init(const AssetToken& granted, const Event& shown)
{
    token = granted;
    ranking = shown;
    const auto league = LeagueUtil::findStanding(*ranking);
    panel = addLayout(*this, token, league ? Layout::QuestRanking440 : Layout::QuestRanking);
    setPositionX(ScreenResolution::getOffsetXForSuperWideScreen() - ScreenResolution::getSuperWideScreenMarginLeft());
    if (league)
        stretchPictureIn(panel->child(BADGE), token, LeagueUtil::getBadgePath(league));

    Node* nextScore = panel->child(NEXT_SCORE);
    nextScore->setScale(SCORE_SCALE);
    nextScore->setPositionX(nextScore->getPositionX() + SCORE_SHIFT);

    panel->child(NOT_RIDDEN)->addChild(loadLayout(token, Layout::RankingOpen));
    // The three places stay hidden for good: `findPlaces` only reads their boxes, and the rows are
    // added beside them. `showStanding` decides about the other one.
    panel->hideChildren({ NOT_RIDDEN, LOWER, OWN, UPPER });
    panel->onTap(HELP, [this] { openHelp(); });
    panel->onTap(WHOLE_RANKING, [this] {
        MenuSound::play(MenuSound::DECIDE01);
        RankingScene::open(ranking->getId());
    });
    return true;
}

void SimpleRankingLayer::onEnter()
{
    Layer::onEnter();
    AssetNames files;
    getRequiredAssets(files);
    getRequiredContentAssets(files, *ranking);
    AssetFileUtils::prepareAssets(files, whileAlive(this, [this](const AssetToken& fresh) {
        // Replaced before anything is drawn, because the new rows, and later the help page, use
        // the stored token.
        token = fresh;
        showStanding();
    }));
}

void SimpleRankingLayer::showStanding()
{
    const Entries entries = findNeighbours(ranking->getId());
    panel->child(NOT_RIDDEN)->setVisible(entries.empty());
    showRows(entries);

    const auto own = findOwn(entries);
    // Who has no entry counts as having a score of 0, and so sees the way to the first reward.
    const long long next = ranking->getScoreToNextReward(own == entries.end() ? 0 : (*own)->getScore());
    panel->write(NEXT_SCORE, next > 0 ? NumberUtil::getNumberStringWithCommas(next) : "");
    panel->child(NEXT_SCORE_CAPTION)->setVisible(next > 0);
    // Nothing left to reach also holds for a ranking without score rewards; the list tells the two
    // apart, so that such a ranking does not claim that all were reached.
    panel->child(ALL_REACHED)->setVisible(next <= 0 && !ranking->getSortedScoreList().empty());
}

void SimpleRankingLayer::showRows(const Entries& entries)
{
    // The rows are children of the panel, so clearing the vector alone would leave the old ones on
    // screen under the new.
    for (const auto& row : rows)
        row->removeFromParent();
    rows.clear();
    const auto places = findPlaces(*panel, entries);
    for (size_t index = 0; index < entries.size(); ++index) {
        const RankingDetail& entry = *entries[index];
        const Rect& place = places[index];
        const auto row = BikeRankingResultRankNode::create(token, isOwn(entry), shownName(entry.getUserName()),
            getLeaderImage(entry), NumberUtil::getNumberStringWithCommas(entry.getScore()), entry.getRank());
        row->setPosition(place.center());
        // Only the height decides, and the width follows in proportion: a row 120 high in a place
        // of 60 is scaled by 0.5.
        row->setScale(place.size.height / row->getRootContentSize().height);
        panel->addChild(row, ROW_Z);
        rows.push_back(row);
    }
}

void SimpleRankingLayer::openHelp() const
{
    MenuSound::play(MenuSound::DECIDE01);
    WebViewLayer::showPath(token, ranking->getHelpPath());
}

void SimpleRankingLayer::slideIn()
{
    const float way = getContentSize().width + BEYOND_THE_EDGE;
    // Steps back by the same way that the slide then covers, so the panel ends where it was. It
    // has to be at its resting place when this is called.
    setPositionX(getPosition().x - way);
    slideSidePanel(*this, way, true);
}

void SimpleRankingLayer::slideOut()
{
    slideSidePanel(*this, -getContentSize().width - BEYOND_THE_EDGE, false);
}

// A child of the layout marks the area, so it follows the panel while that slides.
Rect SimpleRankingLayer::getTouchableRect() const
{
    return UIUtil::getGlobalBoundingRect(panel->child(TOUCHABLE));
}

}
