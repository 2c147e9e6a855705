/*
 * Keeps a position in the story in step with what UserSettings remembers as last played. The
 * setters write both the field and the setting, while visitWorld and fillWithLastPlayed write the
 * fields alone. The methods that search for a place walk through the chapters and sections of the
 * master data and hand their result to the setters. The world has to be set before the chapter,
 * because setChapterId looks for the chapter's page among the chapters of the current scenarioId.
 */
#include "game/screens/quest/StorySelection.h"

#include "game/base/leadingNumber.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/screens/quest/world/Worlds.h"
#include "game/userdata/quests/QuestBook.h"
#include "game/userdata/quests/SectionUtil.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

namespace {

void fillIfEmpty(std::string& id, const std::string& lastPlayed)
{
    if (id.empty())
        id = lastPlayed;
}

struct QuestAddress {
    std::string chapterId;
    std::string sectionId;
};

// Searches the chapters in order and gives the first section that lists the quest, or nothing if
// this world doesn't have it.
std::optional<QuestAddress> findQuest(const ScenarioMaster& scenario, const std::string& questId)
{
    for (const auto& chapter : scenario.getChapters()) {
        for (const auto& section : chapter->getSections()) {
            if (std::ranges::count(section->getQuestMasterIds(), questId) > 0)
                return QuestAddress{ chapter->getID(), section->getID() };
        }
    }
    return std::nullopt;
}

}

void StorySelection::setScenarioId(const std::string& id)
{
    // An unknown id leaves the field and the settings as they were.
    if (!World::find(id))
        return;
    scenarioId = id;
    UserSettings::setLastPlayScenarioId(id);
    // The side story is remembered as last played, but the shown title stays that of the world
    // before it.
    if (id != ScenarioMaster::SIDE_STORY)
        UserSettings::setCurrentShownTitle(id);
}

void StorySelection::setChapterId(const std::string& id)
{
    chapterId = id;
    UserSettings::setLastPlayChapterId(id);
    // An empty id is stored and remembered like any other, but pageCount keeps its value, as there
    // is no chapter to count from.
    if (id.empty())
        return;

    const auto chapters = ChapterUtil::getChaptersOf(scenarioId);
    const auto place = std::ranges::find(chapters, id, &ChapterMaster::getID) - chapters.begin();
    // With three chapters to a page, the chapter at index 4 is on page 4 / 3 + 1 = 2. An id that
    // isn't in this world is found at the end of the list, and gives page 1.
    pageCount = place < std::ssize(chapters) ? static_cast<int>(place) / CHAPTERS_PER_PAGE + 1 : 1;
}

void StorySelection::setSectionId(const std::string& id)
{
    sectionId = id;
    UserSettings::setLastPlaySectionId(id);
}

void StorySelection::clearChapter()
{
    setChapterId("");
    setSectionId("");
}

void StorySelection::visitWorld(const std::string& id)
{
    scenarioId = id;
    chapterId.clear();
    sectionId.clear();
}

// Only a world's first chapter counts.
void StorySelection::selectFirstUnclearedWorld()
{
    using Row = ScenarioMaster;
    // The order of this list decides which world wins. Worlds without master data are passed over,
    // but one that has no chapter counts as uncleared and is chosen.
    for (const char* id : { Row::VELMORIA_PLEX, Row::ZAVAVEVIRODO_RAROR, Row::RUZOR_UZ_EDOZO, Row::VELMORIA_PLEX_2 }) {
        const auto scenario = Row::get(id);
        if (!scenario)
            continue;
        const auto chapter = ChapterMaster::getChapterBy(scenario);
        if (!chapter || !std::ranges::all_of(chapter->getSections(), SectionUtil::isClearedMainStory))
            return setScenarioId(id);
    }
    // With no uncleared world left, it goes back to the first in the list.
    setScenarioId(Row::VELMORIA_PLEX);
}

// Or the last one, when all are cleared.
void StorySelection::selectFirstUnclearedSection()
{
    const auto scenario = ScenarioMaster::get(scenarioId);
    if (!scenario)
        return;
    QuestAddress found;
    for (const auto& chapter : scenario->getChapters()) {
        for (const auto& section : chapter->getSections()) {
            // Noted before the check, so that after the loops it holds the last section. In a
            // world without sections it stays empty, and the chapter and section are then set to
            // empty ids.
            found = { chapter->getID(), section->getID() };
            if (!SectionUtil::isClearedMainStory(section)) {
                setChapterId(found.chapterId);
                return setSectionId(found.sectionId);
            }
        }
    }
    setChapterId(found.chapterId);
    setSectionId(found.sectionId);
}

bool StorySelection::stepChapter(int step)
{
    const auto chapters = ChapterUtil::getChaptersOf(scenarioId);
    if (chapters.empty())
        return false;

    const auto present = std::ranges::find(chapters, chapterId, &ChapterMaster::getID);
    const auto next = present - chapters.begin() + step;
    // The step counts only if the present chapter is known and the target lies within the list.
    // With 5 chapters, a step of 1 from index 4 gives 5, and a step of -1 from index 0 gives -1;
    // both lead to index 0. The section isn't touched.
    const bool exists = present != chapters.end() && next >= 0 && next < std::ssize(chapters);
    setChapterId(chapters[exists ? next : 0]->getID());
    return true;
}

void StorySelection::goOnFrom(const BikeQuest& played, const std::vector<std::shared_ptr<QuestBook>>& opened)
{
    const World* world = World::find(played.getScenarioId());
    const auto scenario = ScenarioMaster::get(played.getScenarioId());
    if (!world || !world->hasChapters() || !scenario)
        return;

    // If none of the opened quests belongs to this world, the selection stays at the place of the
    // played quest.
    QuestAddress next{ played.getChapterId(), played.getSectionId() };
    long highest = 0;
    for (const auto& book : opened) {
        const long number = leadingNumber<long>(book->getQuestMasterId());
        // The number is compared first, which saves the search for older quests. A quest of
        // another world doesn't raise the highest number: of 120, 135 and 130, where 135 lies
        // elsewhere, 130 is taken.
        const auto place = number > highest ? findQuest(*scenario, book->getQuestMasterId()) : std::nullopt;
        if (!place)
            continue;
        highest = number;
        next = *place;
    }
    // The world first, since the chapter's page is counted within it.
    setScenarioId(played.getScenarioId());
    setChapterId(next.chapterId);
    setSectionId(next.sectionId);
}

// Each id is filled on its own, so one that is already set stays beside remembered ones.
void StorySelection::fillWithLastPlayed()
{
    fillIfEmpty(scenarioId, UserSettings::getLastPlayScenarioId());
    fillIfEmpty(chapterId, UserSettings::getLastPlayChapterId());
    fillIfEmpty(sectionId, UserSettings::getLastPlaySectionId());
}

// Clears only the settings. Selections that exist already keep their fields.
void StorySelection::forgetLastPlayed()
{
    UserSettings::setLastPlayScenarioId("");
    UserSettings::setLastPlayChapterId("");
    UserSettings::setLastPlaySectionId("");
    UserSettings::setCurrentShownTitle("");
}

}
