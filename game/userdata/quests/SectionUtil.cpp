/*
 * Judges sections by two independent things: whether their schedules run, and which of their
 * quests have books. The order of a section's quests matters, as the first decides whether it is
 * locked and the last whether it is cleared. ChapterUtil builds on this: a chapter is open as soon
 * as one section passes both tests.
 */
#include "game/userdata/quests/SectionUtil.h"

#include "game/base/leadingNumber.h"
#include "game/base/sortedByNumber.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/quests/QuestBook.h"
#include "game/userdata/quests/SpecificQuestTriggerHelper.h"

#include <algorithm>

namespace korvan {

namespace {

constexpr long FIRST_EXTRA_QUEST = 100;

bool isUnlocked(const std::shared_ptr<QuestMaster>& quest)
{
    return QuestBook::get(quest->getID()) != nullptr;
}

}

bool SectionUtil::checkSectionCanPlaySchedule(const Section& section)
{
    return Schedule::canPlay(section->getScheduleIds());
}

bool SectionUtil::checkSectionCanPlayQuest(const Section& section)
{
    // Any unlocked quest will do here, whereas isLocked() asks about the first one alone, so the
    // two can disagree.
    return std::ranges::any_of(section->getQuests(), isUnlocked);
}

bool SectionUtil::checkSectionCanPlay(const Section& section)
{
    return checkSectionCanPlaySchedule(section) && checkSectionCanPlayQuest(section);
}

bool SectionUtil::isLocked(const Section& section)
{
    const auto& quests = section->getQuests();
    return quests.empty() || !isUnlocked(quests.front());
}

bool SectionUtil::isCleared(const Section& section)
{
    const auto& quests = section->getQuests();
    return !quests.empty() && QuestBook::isCleared(quests.back()->getID());
}

bool SectionUtil::isClearedMainStory(const Section& section)
{
    const auto& quests = section->getQuests();
    if (quests.empty())
        return false;
    // With quests 1001, 1002 and 1101 the bound is 1101, so the search from the back skips 1101
    // and stops at 1002, whose book decides.
    const long firstExtra = leadingNumber<long>(quests.front()->getID()) + FIRST_EXTRA_QUEST;
    const auto last = std::ranges::find_if(quests.rbegin(), quests.rend(),
        [=](const auto& quest) { return leadingNumber<long>(quest->getID()) < firstExtra; });
    // Needs no check for the end: the first quest's number is below the bound, so the search stops
    // there at the latest.
    return QuestBook::isCleared((*last)->getID());
}

bool SectionUtil::isClearedByLose(const Section& section)
{
    const auto& quests = section->getQuests();
    return !quests.empty() && SpecificQuestTriggerHelper::hasOpenedByLosing(quests.back()->getID());
}

bool SectionUtil::isWaitingForKioku(const Section& section, const std::vector<std::string>& unlockedSectionIds)
{
    // A section that requires no memories never waits, whether or not it is in the list.
    return section->getRequiredKioku() > 0 && std::ranges::count(unlockedSectionIds, section->getID()) == 0;
}

ChapterUtil::Chapters ChapterUtil::getChaptersOf(const std::string& scenarioId)
{
    const auto scenario = ScenarioMaster::get(scenarioId);
    return scenario ? sortedByNumber(scenario->getChapters(), &ChapterMaster::getID) : Chapters();
}

bool ChapterUtil::isLocked(const std::shared_ptr<ChapterMaster>& chapter)
{
    // A chapter without sections counts as locked.
    return std::ranges::none_of(chapter->getSections(), SectionUtil::checkSectionCanPlay);
}

std::shared_ptr<ChapterMaster> ChapterUtil::getCurrentChapter(const std::shared_ptr<ScenarioMaster>& scenario)
{
    const auto& chapters = scenario->getChapters();
    // Searches the scenario's own list from the back, without the sorting that getChaptersOf()
    // does, so the last chapter is the last in that list. The scenario must not be null.
    const auto found = std::ranges::find_if_not(chapters.rbegin(), chapters.rend(), isLocked);
    return found == chapters.rend() ? nullptr : *found;
}

}
