/*
 * Works out where a section or schedule stands in time, and how far the player has come with
 * invasion quests. The overloads for a section and for a single schedule id both go through the
 * one that takes a list of ids. That one folds the schedules one by one into a single
 * InvasionUtilData, whose state decides which of its times are used. The text and the nearest
 * opening are then derived from this result.
 */
#include "game/userdata/events/invasions/InvasionUtil.h"

#include "game/base/StringResource.h"
#include "game/base/leadingNumber.h"
#include "game/base/sortedByNumber.h"
#include "game/master/MasterData.h"
#include "game/master/enemies/EnemyGroupMaster.h"
#include "game/master/events/invasions/InvasionSectionMaster.h"
#include "game/master/schema/schedules_generated.h"
#include "game/master/story/SectionMaster.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/clock/windowStart.h"
#include "game/userdata/quests/QuestBook.h"
#include "game/userdata/quests/QuestDifficultyAchievement.h"
#include "game/userdata/quests/QuestOpenUtil.h"

#include <fmt/format.h>

#include <algorithm>

namespace korvan {

namespace {

using Row = korvanfbs::Schedule;
using enum InvasionScheduleState;

struct Window {
    long openAt;
    long closeAt;
};

long getInterval(const Row& row)
{
    // A negative interval counts as none.
    return std::max(row.interval(), 0L) * Time::HOUR;
}

// The schedule's own end cuts its last window short. Without an interval there is just one.
Window windowFrom(const Row& row, long openAt)
{
    // Without a period a window lasts the whole interval. With an interval of 24, a period of 2
    // and an opening at hour 10 it ends at hour 12, or at hour 11 if the schedule closes then. A
    // close_at of 0, or one before the opening, sets no limit.
    const long length = row.period() > 0 ? row.period() * Time::HOUR : getInterval(row);
    const long end = row.interval() > 0 ? openAt + length : Time::NEVER;
    return { openAt, row.close_at() >= openAt && row.close_at() != 0 ? std::min(end, row.close_at()) : end };
}

std::optional<Window> findNextWindow(const Row& row, long time)
{
    // The comparison is strict: at the very moment of close_at the schedule isn't over yet.
    const auto isOver = [&](long moment) { return row.close_at() != 0 && row.close_at() < moment; };
    if (isOver(time))
        return std::nullopt;
    if (time < row.open_at())
        return windowFrom(row, row.open_at());
    // Steps from the start of the current round to the next. Opened at hour 0 with an interval of
    // 24, a schedule at hour 30 gives 24 + 24 = 48.
    const long start = windowStart(row.open_at(), row.interval(), time) + getInterval(row);
    // The added 1 also rules out a window that would start exactly at close_at: with a close at
    // hour 48, the start at 48 is dropped.
    if (row.interval() <= 0 || isOver(start + 1))
        return std::nullopt;
    return windowFrom(row, start);
}

void addSchedule(InvasionUtilData& data, const Row& row, long time)
{
    const auto next = findNextWindow(row, time);
    // While something is open, the times are minima over all schedules: the next opening of any,
    // and the start and end of those open now.
    if (data.state == IN_SCHEDULE) {
        if (next)
            data.nextOpenAt = std::min(data.nextOpenAt, next->openAt);
        if (!Schedule::canPlay(&row, time))
            return;
        const Window open = windowFrom(row, windowStart(row.open_at(), row.interval(), time));
        data.openAt = std::min(data.openAt, open.openAt);
        data.nextCloseAt = std::min(data.nextCloseAt, open.closeAt);
    } else if (!next) {
        // A schedule without a next window must not undo one found earlier, so CLOSED stays only
        // if none of them has one.
        data.state = data.state == SCHEDULED ? SCHEDULED : CLOSED;
    } else if (std::exchange(data.state, SCHEDULED) != SCHEDULED || next->openAt < data.nextOpenAt) {
        data.nextOpenAt = next->openAt;
        data.nextCloseAt = next->closeAt;
    }
}

std::string describeTime(long time)
{
    return InvasionUtil::isToday(time)
        ? tableText("menu_quest_scheduled_date_open_today_msg") + InvasionUtil::timeToString(time)
        : Time::getScheduledDateString(time);
}

bool isInvasion(const std::string& questId)
{
    const auto invasion = InvasionSectionMaster::get(questId);
    return invasion && invasion->getType() == InvasionSectionMaster::TYPE_INVASION;
}

}

InvasionUtilData InvasionUtil::createInvasionUtilData(Ids scheduleIds, int number)
{
    const long time = Time::now();
    InvasionUtilData data{ .scheduleIds = sortedByNumber(std::move(scheduleIds), std::identity(), std::greater()),
        .sectionId = number };
    // This has to be settled before the loop, as addSchedule chooses its branch by the state. The
    // same moment is used throughout, so that no window can change in between.
    if (Schedule::canPlay(data.scheduleIds, time))
        data.state = IN_SCHEDULE;
    for (const std::string& id : data.scheduleIds) {
        if (const Row* row = MasterData::getInstance()->getSchedule(id))
            addSchedule(data, *row, time);
    }
    return data;
}

InvasionUtilData InvasionUtil::createInvasionUtilData(const Section& section)
{
    InvasionUtilData data = createInvasionUtilData(section->getScheduleIds(), leadingNumber(section->getID()));
    data.section = section;
    // A quest opened by the player matters only while no schedule is running. It then overrides
    // both SCHEDULED and CLOSED.
    const auto opening = data.state == IN_SCHEDULE ? nullptr : section->getQuestOpenMaster();
    if (opening && QuestOpenUtil::isOpening(opening->getID())) {
        data.state = QUEST_OPENED;
        data.openAt = QuestBook::get(opening->getID())->getOpenedAt();
    }
    return data;
}

InvasionUtilData InvasionUtil::createInvasionUtilData(const std::string& scheduleId)
{
    return createInvasionUtilData(Ids{ scheduleId }, 0);
}

long InvasionUtil::getNearOpenAt(const Section& section)
{
    const InvasionUtilData data = createInvasionUtilData(section);
    return data.state == CLOSED ? 0 : data.nextOpenAt;
}

bool InvasionUtil::isToday(long time)
{
    return !QuestOpenUtil::isOverDay(time);
}

std::string InvasionUtil::timeToString(long time)
{
    const Time::Date date = Time::createDate(time);
    // Only the minutes are padded: five past nine passes 9 and "05".
    return tableText("menu_quest_scheduled_time", date.hour, fmt::format("{:02}", date.minute));
}

std::string InvasionUtil::displayScheduledDateString(const Section& section)
{
    const InvasionUtilData data = createInvasionUtilData(section);
    if (data.state == CLOSED)
        return tableText("menu_quest_scheduled_date_tbd_msg");
    // A section that is already open, by schedule or by the player, needs no date.
    if (data.state != SCHEDULED)
        return "";
    return tableText(
        "menu_quest_scheduled_date_open_and_close_msg", describeTime(data.nextOpenAt), describeTime(data.nextCloseAt));
}

bool InvasionUtil::isClearedQuest(const Quest& quest)
{
    const std::string id = quest->getID();
    if (!QuestBook::isCleared(id))
        return false;
    const auto achievement = UserData::getInstance()->getQuestDifficultyAchievement(id);
    // Cleared here means not yet complete, so this and isCompletedQuest never both hold. Without
    // an achievement record the clear alone is enough; with one, it takes an invasion with
    // difficulty 1 or higher cleared and something left to do.
    return !achievement || (isInvasion(id) && achievement->getClearedDifficulty() >= 1 && !achievement->isComplete(id));
}

bool InvasionUtil::isCompletedQuest(const Quest& quest)
{
    const std::string id = quest->getID();
    const auto achievement = UserData::getInstance()->getQuestDifficultyAchievement(id);
    return achievement && QuestBook::isCleared(id) && isInvasion(id) && achievement->isComplete(id);
}

bool InvasionUtil::isClearedPrevQuests(const Quest& quest)
{
    return QuestBook::hasClearedAllQuests(quest->getPrevQuestMasterIds());
}

bool InvasionUtil::isClearedPrevQuests(const Ids& questIds)
{
    return std::ranges::all_of(questIds, [](const std::string& id) {
        const auto quest = QuestMaster::get(id);
        // An id without a quest in the tables doesn't block the others, and an empty list counts
        // as cleared.
        return !quest || isClearedPrevQuests(quest);
    });
}

std::vector<Element> InvasionUtil::getBossElements(const QuestMaster& quest)
{
    std::vector<Element> elements;
    for (const auto battle : quest.getFbsQuest().quest_battles()) {
        if (!battle.is_boss())
            continue;
        for (const auto& enemy : EnemyGroupMaster::get(battle.enemy_group_master_id())->getEnemies()) {
            // Enemies without a unit are left out. Elements repeat, one for each enemy, in the
            // order of the battles.
            if (const auto unit = enemy->getUnitMaster())
                elements.push_back(unit->getElement());
        }
    }
    return elements;
}

}
