/*
 * Fills the league panel from the player's standing: name, score, rank, rankings still to come and
 * the next badge, and then the coming terms from the manager. Values that aren't known yet appear
 * as dashes. init does all of this once and keeps nothing, so the panel doesn't follow later
 * changes of the standing.
 */
#include "game/screens/events/rankings/LeagueInfoLayer.h"

#include "game/app/web/WebViewLayer.h"
#include "game/assets/assetPath.h"
#include "game/base/NumberUtil.h"
#include "game/base/StringResource.h"
#include "game/master/events/rankings/LeagueDefineMaster.h"
#include "game/master/events/rankings/RankingMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/framedPictures.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/events/LeagueManager.h"
#include "game/userdata/events/LeagueUtil.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { HELP = 1, EXPLANATION = 2, RANK = 5, LEAGUE = 9, SCORE = 15, RANKINGS_LEFT = 24, NEXT_BADGE = 28 };

struct Term {
    int league;
    int time;
    int rank;
};
// The places for the coming terms, in the order they are filled. The length of this table limits
// how many are shown.
constexpr Term TERMS[] = { { 42, 40, 33 }, { 38, 36, 31 } };

constexpr char UNKNOWN[] = "----";

std::string describeTime(long time)
{
    const Time::Date date = Time::createDate(time);
    return tableText("common_league_time", NumberUtil::twoDigits(date.month), NumberUtil::twoDigits(date.day),
        NumberUtil::twoDigits(date.hour), NumberUtil::twoDigits(date.minute));
}

void showComingTerms(LayoutLoaderNode& layout, long time)
{
    const auto isUnknown = [](const auto& next) { return !LeagueDefineMaster::get(next.first); };
    const auto* term = std::begin(TERMS);
    // Unknown leagues at the start are passed over, but one after a known league ends the list.
    // From unknown, A, B both A and B are written; from A, unknown, B only A.
    for (const auto& [leagueId, rank] :
        LeagueManager::getInstance()->getNextLeagueData() | std::views::drop_while(isUnknown)) {
        const auto league = LeagueDefineMaster::get(leagueId);
        if (!league)
            return;
        layout.write(term->league, tableText("common_league_term", league->getName()));
        layout.write(term->time, describeTime(time));
        // Ranks count from 1, so anything lower means that there is none yet.
        layout.write(term->rank, rank >= 1 ? tableText("common_league_term_rank", rank) : UNKNOWN);
        // Leaves before term could be used past the end of the table.
        if (++term == std::end(TERMS))
            return;
    }
}

}

void LeagueInfoLayer::getRequiredAssets(AssetNames& files)
{
    WebViewLayer::getRequiredAssets(files);
    addAssets(files, Resources::Layout::RankingLeagueinfo);
    // The badges of all leagues are asked for, so the choice doesn't depend on the player's
    // standing.
    for (const auto& league : LeagueDefineMaster::getAll())
        files.insert(league->getBadgePath());
}

int LeagueInfoLayer::countFinishedRankings(const std::string& leagueSettingId, long time)
{
    int finished = 0;
    for (const auto& ranking : RankingMaster::getAll()) {
        if (ranking->getLeagueSettingId() != leagueSettingId)
            continue;
        bool isFinished = false;
        for (const std::string& id : ranking->getScheduleIds()) {
            const auto schedule = Schedule::get(id);
            const bool hasClosed = schedule->getCloseAt() > 0 && schedule->getCloseAt() <= time;
            // The flag passes from one schedule to the next, and one that hasn't opened clears it.
            // With schedules from 100 to 200 and from 300 to 400, the first sets it at 250 but the
            // second clears it again; at 450 the ranking is finished. A closing time of 0 doesn't
            // count as closed.
            isFinished = schedule->getOpenAt() <= time && (hasClosed || isFinished);
        }
        finished += isFinished;
    }
    return finished;
}

bool LeagueInfoLayer::init(const AssetToken& token, const std::shared_ptr<LeagueData>& standing)
{
    auto* layout = addLayout(*this, token, Resources::Layout::RankingLeagueinfo);
    // The token is captured by value because the handler runs after init has returned.
    layout->onTap(HELP, [token] {
        MenuSound::play(MenuSound::DECIDE01);
        WebViewLayer::showPage(token, WebViewLayer::LEAGUE_HELP);
    });

    const auto format = [](int number) { return NumberUtil::getNumberStringWithCommas(number); };
    const auto league = standing->getCurrentLeagueMaster();
    layout->write(EXPLANATION, tableText("common_league_info_detail"));
    layout->write(LEAGUE, league ? league->getName() : "");
    // A score of 0 is a real one and is shown, unlike a rank of 0.
    layout->write(SCORE, standing->getCurrentScore() >= 0 ? format(standing->getCurrentScore()) : UNKNOWN);
    layout->write(RANK,
        standing->getCurrentRank() >= 1 ? tableText("common_league_rank", format(standing->getCurrentRank()))
                                        : UNKNOWN);
    if (const auto season = standing->getLeagueSettingMaster()) {
        const int finished = countFinishedRankings(season->getID(), Time::now());
        const int count = season->getRankingCount();
        // The first number is what remains: with five rankings and two finished, it is 3 of 5.
        // Without a season, the text stays as the layout has it.
        layout->write(RANKINGS_LEFT, tableText("common_league_count2", count - finished, count));
    }
    stretchPictureIn(layout->child(NEXT_BADGE), token, LeagueUtil::getNextBadgePath(standing));
    showComingTerms(*layout, standing->getTime());
    return true;
}

}
