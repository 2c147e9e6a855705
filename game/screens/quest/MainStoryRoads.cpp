// The ways into the story and back to it after a battle, and the stories that are told on them.
#include "engine/scene/Scene.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/flow/SceneManager.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/screens/quest/world/Worlds.h"
#include "game/screens/story/playStory.h"
#include "game/title/OpeningManager.h"
#include "game/ui/ZOrder.h"
#include "game/userdata/quests/QuestBook.h"
#include "game/userdata/quests/SectionUtil.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

namespace {

using State = MainStoryManager::State;

// The other worlds, the introduction that is picked and the one-time message about the opened
// story all hang on this quest.
constexpr const char* LAST_QUEST_OF_FIRST_WORLD = UserData::MAIN_SCENARIO_CHAPTER_4_LAST_QUEST_ID;
constexpr char OPENING_QUEST_ID[] = "800002";

bool isFirstWorldCleared()
{
    return MainStoryManager::isClearedQuest(LAST_QUEST_OF_FIRST_WORLD);
}

// What is already selected wins; the saved id only fills a gap.
void fillIfEmpty(std::string& id, const std::string& lastPlayed)
{
    if (id.empty())
        id = lastPlayed;
}

// Holds for a first clear only; a later ride of the same quest goes back into the story. The quest
// that ends the first world counts whatever scenario is given. The caller must have checked that
// the quest has its master row.
bool endsItsWorld(const BikeQuest& quest, const std::string& scenarioId)
{
    const std::string id = quest.getQuestMaster()->getID();
    return quest.isFirstClear()
        && (id == LAST_QUEST_OF_FIRST_WORLD || id == MainStoryManager::getLastQuestAtScenario(scenarioId));
}

struct QuestAddress {
    std::string chapterId;
    std::string sectionId;
};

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

void MainStoryManager::showMainStory(bool toScenarioList)
{
    updateUnlockSection();
    if (!toScenarioList) {
        // Settled first, since it may change the selected world, whose music switchBGM then plays.
        const State first = chooseFirstView();
        switchBGM();
        request(first);
        return;
    }
    if (!isFirstWorldCleared())
        return HomeScene::returnToHome();
    setSelectChapterId("");
    setSelectSectionId("");
    request(State::SHOW_MAINSTORY);
}

// Settles the selection before it names the view, as the scenes show what `selected` holds. Saved
// ids fill the gaps, then the rules below overrule the world where needed.
State MainStoryManager::chooseFirstView()
{
    chooseIntroduction();
    isTutorialSequence = UserData::getInstance()->getCurrentTutorialType() == TutorialType::QUEST;
    if (isTutorialSequence) {
        // Chapter and section fall back to empty here, as they aren't named; the side story is
        // carried over.
        selected = { .scenario = ScenarioMaster::VELMORIA_PLEX, .sideStory = selected.sideStory };
        return State::SHOW_CHAPTER_SCENE;
    }

    fillIfEmpty(selected.scenario, UserSettings::getLastPlayScenarioId());
    fillIfEmpty(selected.chapter, UserSettings::getLastPlayChapterId());
    fillIfEmpty(selected.section, UserSettings::getLastPlaySectionId());

    // Until then a saved or chosen world is overruled, and the introduction doesn't hold the
    // player at the list of worlds.
    if (!isFirstWorldCleared())
        selected.scenario = ScenarioMaster::VELMORIA_PLEX;
    else if (needsIntroduction || selected.scenario == ScenarioMaster::SIDE_STORY)
        return State::SHOW_MAINSTORY;
    // Catches an id that no World goes by. Every id selectFirstUnclearedWorld can choose needs a
    // World, since the next lookup is used without a check.
    if (!World::find(selected.scenario))
        selectFirstUnclearedWorld();
    if (World::find(selected.scenario)->beginsWithOpening())
        return State::SHOW_MAINSTORY;

    if (selected.chapter.empty() && !selected.sideStory.empty())
        return State::SHOW_CHAPTER_SCENE;
    if (selected.chapter.empty())
        selectFirstUnclearedSection();
    // A lesson still to be read leads to the chapters even when a section is already selected.
    return hasUnreadLesson() ? State::SHOW_CHAPTER_SCENE : State::SHOW_SECTION_SCENE;
}

void MainStoryManager::chooseIntroduction()
{
    // Passes once in the manager's life, so needsIntroduction isn't raised again after
    // playMainStoryNovel has lowered it.
    if (std::exchange(hasChosenIntroduction, true))
        return;
    // The novel is picked once and saved: whoever has cleared the first world by then gets the 01
    // one, others the 02 one, and a later clear doesn't swap it.
    if (UserSettings::getMainStoryNovelId().empty())
        UserSettings::setMainStoryNovelId(isFirstWorldCleared() ? MAIN_STORY_NOVEL_01 : MAIN_STORY_NOVEL_02);
    needsIntroduction = !UserSettings::isReadNovelId(UserSettings::getMainStoryNovelId());
}

// Only their first chapters count.
void MainStoryManager::selectFirstUnclearedWorld()
{
    using Row = ScenarioMaster;
    for (const char* id : { Row::VELMORIA_PLEX, Row::ZAVAVEVIRODO_RAROR, Row::RUZOR_UZ_EDOZO, Row::VELMORIA_PLEX_2 }) {
        const auto scenario = Row::get(id);
        if (!scenario)
            continue;
        const auto chapter = ChapterMaster::getChapterBy(scenario);
        // A world without a first chapter is taken as uncleared and chosen, while a chapter
        // without sections passes as cleared, for all_of holds on an empty list.
        if (!chapter || !std::ranges::all_of(chapter->getSections(), SectionUtil::isClearedMainStory))
            return setSelectScenarioId(id);
    }
    setSelectScenarioId(Row::VELMORIA_PLEX);
}

// Or the last one, when all are cleared.
void MainStoryManager::selectFirstUnclearedSection()
{
    const auto scenario = ScenarioMaster::get(selected.scenario);
    if (!scenario)
        return;
    QuestAddress found;
    for (const auto& chapter : scenario->getChapters()) {
        for (const auto& section : chapter->getSections()) {
            // Written before the check, so that after the loops it still holds the last section. A
            // world without sections leaves both ids empty, and these are selected too.
            found = { chapter->getID(), section->getID() };
            if (!SectionUtil::isClearedMainStory(section)) {
                setSelectChapterId(found.chapterId);
                return setSelectSectionId(found.sectionId);
            }
        }
    }
    setSelectChapterId(found.chapterId);
    setSelectSectionId(found.sectionId);
}

bool MainStoryManager::hasUnreadLesson() const
{
    const World* world = World::find(selected.scenario);
    const bool isLaterWorld = world && world->hasChapters() && selected.scenario != ScenarioMaster::VELMORIA_PLEX;
    return isLaterWorld && !UserSettings::isReadNewStoryTutorialNovel(WORLD_MEMORY_NOVEL);
}

void MainStoryManager::returnFromBattle()
{
    const auto quest = SceneManager::getInstance()->getLastBikeQuest();
    const std::string scenarioId = SceneManager::getInstance()->getLastScenario();
    if (!quest || !quest->getQuestMaster())
        return showMainStory(false);

    // Goes straight to the chapters of VELMORIA_PLEX_2, so the rules of chooseFirstView have no
    // say.
    if (quest->getQuestMaster()->getID() == OPENING_QUEST_ID) {
        selected = { .scenario = ScenarioMaster::VELMORIA_PLEX_2, .sideStory = selected.sideStory };
        UserSettings::setCurrentShownTitle(selected.scenario);
        showChapterScene(false);
        return;
    }
    if (endsItsWorld(*quest, scenarioId)) {
        setSelectChapterId("");
        setSelectSectionId("");
        return HomeScene::returnToHome();
    }
    if (scenarioId == ScenarioMaster::SIDE_STORY)
        setSelectSectionId("");
    showMainStory(false);
}

void MainStoryManager::SetNextMainStory(const std::vector<std::shared_ptr<QuestBook>>& opened)
{
    const auto played = BikeState::getInstance()->getQuest();
    // A guest in another's room keeps the selection as it is; only a solo rider or the host moves
    // on.
    if (opened.empty() || !played || (played->isMultiplay() && !BikeState::getInstance()->getIsHostQuest()))
        return;
    const World* world = World::find(played->getScenarioId());
    const auto scenario = ScenarioMaster::get(played->getScenarioId());
    if (!world || !world->hasChapters() || !scenario)
        return;

    // Stays so if none of the opened quests lies in this world.
    QuestAddress next{ played->getChapterId(), played->getSectionId() };
    long highest = 0;
    for (const auto& book : opened) {
        // Of the opened quests in this world the highest number wins: with 101, 205 and 103, the
        // place of 205 is kept and 103 isn't looked up. Were 205 in another world, `highest` would
        // stay 101 and 103 would win. An id that doesn't begin with a number reads as 0 and is
        // skipped.
        const long number = std::strtol(book->getQuestMasterId().c_str(), nullptr, 10);
        const auto place = number > highest ? findQuest(*scenario, book->getQuestMasterId()) : std::nullopt;
        if (!place)
            continue;
        highest = number;
        next = *place;
    }
    // The world first, since the chapter's page is counted within it.
    setSelectScenarioId(played->getScenarioId());
    setSelectChapterId(next.chapterId);
    setSelectSectionId(next.sectionId);
}

void MainStoryManager::checkStoryOpen()
{
    const auto quest = SceneManager::getInstance()->getLastBikeQuest();
    const bool hasOpenedWorlds = quest && quest->isFirstClear() && quest->getQuestId() == LAST_QUEST_OF_FIRST_WORLD;
    if (!hasOpenedWorlds || UserSettings::isStoryOpen())
        return;
    UserSettings::setStoryOpen(true);
    SceneManager::getInstance()->pushOneLineMessage(tableText("common_story_open"));
    SceneManager::getInstance()->playOneLineMessage({});
}

void MainStoryManager::playMainStoryNovel(const Callback& onDone)
{
    if (!needsIntroduction)
        return callIfSet(onDone);
    const std::string id = UserSettings::getMainStoryNovelId();
    playNovel(id, [=, this] {
        // Lowered before onDone, which may ask for the first view again and would otherwise be
        // sent back to the list of worlds.
        needsIntroduction = false;
        callIfSet(onDone);
        UserSettings::readNovelId(id);
    });
}

void MainStoryManager::playNovel(const std::string& novelId, const Callback& onFinished)
{
    // With no scene left nothing plays and onFinished isn't called, so an introduction stays due.
    if (const auto scene = getInstance()->currentScene.lock())
        playStory(*scene, ZOrder::DIALOG, novelId, { .onFinished = onFinished }, true);
}

}
