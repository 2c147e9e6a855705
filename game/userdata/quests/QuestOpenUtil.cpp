/*
 * Decides whether a quest can be opened with a key, from the section's opening rule, its schedules
 * and the quest's book. The rule's id doubles as the quest's id, by which the book is found. The
 * book gives the time and count of openings, and nothing here changes it.
 */
#include "game/userdata/quests/QuestOpenUtil.h"

#include "game/master/quests/access/QuestOpenMaster.h"
#include "game/master/story/SectionMaster.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/clock/gameDay.h"
#include "game/userdata/quests/QuestBook.h"

namespace korvan {

namespace {
long now()
{
    return Time::now();
}
}

QuestOpenStatus QuestOpenUtil::getOpenStatus(const std::shared_ptr<SectionMaster>& section)
{
    auto rule = section ? section->getQuestOpenMaster() : nullptr;
    if (!rule || !Schedule::canPlay(rule->getScheduleIds()))
        return QUEST_OPEN_STATUS_CLOSED;
    // Tested before the daily limit, so a quest opened with the day's last opening still counts as
    // open for its hour.
    if (isOpening(rule->getID()))
        return QUEST_OPEN_STATUS_OPENING;

    return getOpeningsLeftToday(*rule) > 0 ? QUEST_OPEN_STATUS_OPENABLE : QUEST_OPEN_STATUS_DAILY_LIMIT;
}

// The server counts by the game's day, which the device's calendar may not share.
int QuestOpenUtil::getOpeningsLeftToday(const QuestOpenMaster& rule)
{
    auto book = QuestBook::get(rule.getID());
    // A count from an earlier game day is void: with a limit of 3 and 3 openings yesterday, 3 are
    // left today.
    const bool isOfToday = book && gameDayOf(book->getOpenedAt()) == gameDayOf(now());
    return rule.getDailyLimit() - (isOfToday ? book->getOpenedCount() : 0);
}

bool QuestOpenUtil::isOpening(long openedAt)
{
    // The end is exclusive: opened at 1000, it is open through 4599 and shut at 4600. An opening
    // time in the future isn't open either.
    return openedAt <= now() && now() < getLimit(openedAt);
}

bool QuestOpenUtil::isOpening(const std::string& questId)
{
    auto book = QuestBook::get(questId);
    return book && isOpening(book->getOpenedAt());
}

std::string QuestOpenUtil::getLimitTime(long openedAt)
{
    return Time::getRoughDuration(getLimit(openedAt) - now());
}

bool QuestOpenUtil::isOverDay(long time)
{
    Time::Date then = Time::createDate(time);
    Time::Date today = Time::createDate(now());
    // The day number alone would match the same day of another month.
    return then.day != today.day || then.month != today.month || then.year != today.year;
}

}
