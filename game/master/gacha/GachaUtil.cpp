/*
 * Decides which gachas a player may see at a given time and what remains of the limited ones. A
 * table row first passes shouldShowGacha, which checks schedules, time since registration and draw
 * counts. For the ordinary lists it then becomes a Gacha2 and must pass isOnOffer, which looks at
 * tickets, scratch limits and loops. Offers that others replace are then removed, and the rest are
 * sorted. Nothing is stored here: draw counts, registration time and the current lesson are read
 * from the user data on each call.
 */
#include "game/master/gacha/GachaUtil.h"

#include "game/base/NumberUtil.h"
#include "game/base/StringResource.h"
#include "game/master/gacha/ScratchMaster.h"
#include "game/master/tutorial/TutorialContentMaster.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/clock/findWindowEnd.h"
#include "game/userdata/gacha/DrewLotteryCount.h"
#include "game/userdata/gacha/GachaTicket.h"
#include "game/userdata/gacha/Scratch.h"
#include "game/userdata/gacha/ScratchLotteryCount.h"
#include "game/userdata/player/isTeaching.h"

#include <algorithm>

namespace korvan {

namespace {

using enum Gacha2::LimitType;

constexpr char FIRST_TUTORIAL_GACHA_ID[] = "1";

std::shared_ptr<DrewLotteryData> findDraws(const std::string& gachaId)
{
    const auto draws = UserData::getInstance()->getDrewLotteryCount();
    return draws ? draws->getByGachaMasterId(gachaId) : nullptr;
}

// A gacha without a record counts as never drawn, so its whole limit is still open.
int countDraws(const std::string& gachaId)
{
    const auto draws = findDraws(gachaId);
    return draws ? draws->getDrewLotteryCount() : 0;
}

// A gacha for tickets hides while the player has none, unless the ticket is of a kind that is always shown.
bool hasTicketToShow(const Gacha2& gacha)
{
    if (gacha.getSpendUnit() != GachaSpendUnit::TICKET)
        return true;
    const auto ticket = GachaTicketMaster::get(gacha.getSpendTicketMasterId());
    // An unknown ticket id gives a blank ticket, whose empty id hides the gacha.
    return !ticket->getId().empty()
        && (ticket->getDisplayType() == GachaTicketMaster::ALWAYS || GachaTicket::getCount(ticket->getId()) > 0);
}

bool isOnOffer(const Gacha2& gacha)
{
    return hasTicketToShow(gacha)
        && (GachaUtil::hasScratchesLeft(gacha.getSingleGacha())
            || GachaUtil::hasScratchesLeft(gacha.getMultipleGacha()))
        && (!gacha.isLoopGacha() || gacha.isCurrentLoopGacha(UserData::getInstance()->getDrewLotteryCount()));
}

// Each offer hides the gachas that it names, even when another offer hides it.
void hideReplacedGachas(GachaUtil::List& gachas)
{
    // Walks a copy, because erasing from the list under the loop would invalidate its iterators.
    // The copy also keeps a gacha's ids in force after it was erased: if A hides B and B hides C,
    // only A stays.
    for (const auto& hiding : GachaUtil::List(gachas)) {
        for (const std::string& id : hiding->getHiddenGachaMasterIds())
            std::erase_if(gachas, [&](const auto& gacha) { return gacha->getID() == id; });
    }
}

}

GachaUtil::List GachaUtil::getAvailableGachaList(long time)
{
    return isTeaching(TutorialType::GACHA) ? getSortedTutorialGachaList(time) : getSortedGachaList("", time);
}

// The first tutorial row that may be shown wins, in table order; without one, the gacha of the
// current lesson steps in. The fixed first gacha leads the list, which has two entries at most.
GachaUtil::List GachaUtil::getSortedTutorialGachaList(long time)
{
    std::string id;
    for (rows::Gacha2 row : rows::Gacha2::all()) {
        if (id.empty() && row.tutorial() && shouldShowGacha(row, time))
            id = row.id();
    }
    if (const auto lesson = UserData::getInstance()->getCurrentTutorialContent(); lesson && id.empty())
        id = lesson->getGachaId();

    List gachas = { Gacha2::get(FIRST_TUTORIAL_GACHA_ID), Gacha2::get(id) };
    // Drops what wasn't found, so callers get no null entries.
    std::erase(gachas, nullptr);
    return gachas;
}

GachaUtil::List GachaUtil::getSortedGachaList(const std::string& menuType, long time)
{
    List gachas;
    for (rows::Gacha2 row : rows::Gacha2::all()) {
        // The bare row is checked first, so that a Gacha2 is built only for rows that pass.
        if (row.gacha_menu_type() != menuType || !shouldShowGacha(row, time))
            continue;
        if (auto gacha = Gacha2::create(row.raw()); isOnOffer(*gacha))
            gachas.push_back(std::move(gacha));
    }
    hideReplacedGachas(gachas);
    // A stable sort, so gachas of equal order keep the order of the table.
    std::ranges::stable_sort(gachas, {}, &Gacha2::getOrder);
    return gachas;
}

bool GachaUtil::hasGachaInList(const List& list, const std::string& id)
{
    return !id.empty() && std::ranges::find(list, id, &Gacha2::getID) != list.end();
}

// An absent id gives 0, just like the first gacha of the list; hasGachaInList tells the two apart.
int GachaUtil::findPage(const List& list, const std::string& id)
{
    const auto found = std::ranges::find(list, id, &Gacha2::getID);
    return found == list.end() ? 0 : static_cast<int>(found - list.begin());
}

bool GachaUtil::shouldShowGacha(Row row, long time)
{
    if (!row)
        return false;
    switch (getLimitType(row)) {
    case NONE: return Schedule::canPlay(row.schedule_ids(), time);
    case WELCOME_PERIOD: return canDrawWelcomeGacha(row);
    case COUNT: return canDrawCountGacha(row, true, time);
    case WELCOME_PERIOD_AND_COUNT: return canDrawWelcomeCountGacha(row);
    }
    return false;
}

// A value of 0 or less means that there is no such limit: a period of 72 with a count of 0 gives
// WELCOME_PERIOD, and with a count of 3 WELCOME_PERIOD_AND_COUNT.
Gacha2::LimitType GachaUtil::getLimitType(Row row)
{
    if (row.period_after_registration() > 0)
        return row.lottery_count() > 0 ? WELCOME_PERIOD_AND_COUNT : WELCOME_PERIOD;
    return row.lottery_count() > 0 ? COUNT : NONE;
}

bool GachaUtil::canDrawWelcomeGacha(Row row)
{
    const long registeredAt = UserData::getInstance()->getUserInfoRegistrationCreatedAt();
    const long elapsed = Time::now() - registeredAt;
    // The end is exclusive: with a period of 72 hours, a player may draw until 71:59:59 after
    // registration, but not at 72:00:00. The schedules are asked about the moment of registration,
    // not about now.
    return elapsed >= 0 && elapsed < row.period_after_registration() * Time::HOUR
        && Schedule::canPlay(row.schedule_ids(), registeredAt);
}

bool GachaUtil::canDrawWelcomeCountGacha(Row row)
{
    // Skips the schedules here, because canDrawWelcomeGacha has judged them at registration;
    // asking about now would shut out a player whose period outlasts the schedule.
    return canDrawWelcomeGacha(row) && canDrawCountGacha(row, false, Time::now());
}

bool GachaUtil::canDrawCountGacha(Row row, bool checksSchedule, long time)
{
    return (!checksSchedule || Schedule::canPlay(row.schedule_ids(), time))
        && countDraws(row.id()) < row.lottery_count();
}

// After the period the result falls to 0 and below, so -1 alone doesn't tell a missing period from
// one that has just ended.
long GachaUtil::getWelcomeGachaTimeLimitSeconds(Row row)
{
    const long registeredAt = UserData::getInstance()->getUserInfoRegistrationCreatedAt();
    const long period = row.period_after_registration() * Time::HOUR;
    return period < 1 || registeredAt < 1 ? -1 : registeredAt + period - Time::now();
}

std::string GachaUtil::getWelcomeGachaTimeLimitStringFormat(Row row)
{
    const long left = getWelcomeGachaTimeLimitSeconds(row);
    if (left < 1)
        return "";
    // Hours aren't carried over into days: 273605 seconds give 76 hours, 0 minutes and 5 seconds.
    return NumberUtil::twoDigits(left / Time::HOUR) + ":" + NumberUtil::twoDigits(left % Time::HOUR / Time::MINUTE)
        + ":" + NumberUtil::twoDigits(left % Time::MINUTE);
}

std::string GachaUtil::getWelcomeGachaTimeLimitString(Row row, bool isForMenuList)
{
    const long left = getWelcomeGachaTimeLimitSeconds(row);
    // The two forms differ only from a day upwards, where a screen outside the list gets whole
    // hours: 100000 seconds give 27.
    return isForMenuList || left < Time::DAY ? Time::getRoughDuration(left)
                                             : tableText("menu_quest_hour", int(left / Time::HOUR));
}

std::string GachaUtil::getWelcomeGachaTimeLimitStringForMenuList(Row row)
{
    return getWelcomeGachaTimeLimitString(row, true);
}

int GachaUtil::getCountGachaRestCount(Row row)
{
    // Draws beyond the limit give 0 instead of a negative number. A row without a limit gives 0
    // too, so 0 alone doesn't mean that the gacha is used up.
    return row.lottery_count() > 0 ? std::max(row.lottery_count() - countDraws(row.id()), 0) : 0;
}

std::string GachaUtil::getCountGachaRestCountString(Row row)
{
    const int left = getCountGachaRestCount(row);
    return left > 0 ? std::to_string(left) : "";
}

int GachaUtil::getDrewCountByUiType(const std::string& gachaId, GachaUiType type)
{
    const auto draws = findDraws(gachaId);
    return draws ? getCountOf(type, *draws) : 0;
}

std::string GachaUtil::getCloseAtString(const std::vector<std::string>& scheduleIds, long time)
{
    if (time == 0)
        time = Time::now();
    // The first open schedule in the list decides, even if a later one stays open longer. With
    // none open, the text is empty as well.
    const auto open = std::ranges::find_if(scheduleIds, [time](auto& id) { return Schedule::canPlay(id, time); });
    const long close = open == scheduleIds.end() ? Time::NEVER : findWindowEnd(Schedule(*open), time);
    if (close == Time::NEVER)
        return "";
    const Time::Date date = Time::createDate(close);
    return tableText("gacha_Lottery_Main.15", date.month, date.day, date.hour, NumberUtil::twoDigits(date.minute));
}

bool GachaUtil::hasScratchesLeft(const std::shared_ptr<GachaContent>& draw)
{
    if (!draw || draw->getScratchMasterId().empty() || draw->getScratchLotteryCount() < 1)
        return true;
    const auto drawn = ScratchLotteryCount::get(draw->getScratchMasterId());
    // Only draws of the same kind, single or multiple, count against this draw's limit.
    return !drawn || getCountOf(draw->getUiType(), *drawn) < draw->getScratchLotteryCount();
}

std::vector<std::string> GachaUtil::getRestScratchIds()
{
    std::vector<std::string> ids;
    for (const JsonPtr& row : UserData::getInstance()->findRowsLatestFirst(UserData::TYPE_SCRATCH)) {
        const Scratch card(row.get());
        // Leaves out cards whose master row has no id.
        if (card.getRestScratchCount() > 0 && !ScratchMaster::get(card.getScratchMasterId())->getID().empty())
            ids.push_back(card.getScratchMasterId());
    }
    return ids;
}

}
