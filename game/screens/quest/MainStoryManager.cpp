#include "game/screens/quest/MainStoryManager.h"

#include "game/base/StringResource.h"
#include "game/flow/SceneManager.h"
#include "game/master/row/IdOrder.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/quest/world/Worlds.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/quests/SectionUtil.h"
#include "game/userdata/quests/UnlockSection.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

namespace {

template <class Master>
std::shared_ptr<Master> lastByNumber(const std::vector<std::shared_ptr<Master>>& masters)
{
    return masters.empty() ? nullptr : sortedByNumber(masters, &Master::getID).back();
}

}

MainStoryManager* MainStoryManager::getInstance()
{
    static auto* instance = [] {
        auto* made = new MainStoryManager;
        SceneManager::getInstance()->pushGroupManager(made);
        return made;
    }();
    return instance;
}

MainStoryManager::MainStoryManager()
{
    reset();
}

void MainStoryManager::reset()
{
    state = {};
    state.request(State::READY);
    selected = {};
    hasChosenIntroduction = false;
    needsIntroduction = false;
    isTutorialSequence = false;
    pendingSideStory.clear();
    pageCount = 1;
    updateAvailableSideStorys();
    updateUnlockSection();
}

void MainStoryManager::forgetLastPlayed()
{
    reset();
    UserSettings::setLastPlayScenarioId("");
    UserSettings::setLastPlayChapterId("");
    UserSettings::setLastPlaySectionId("");
    UserSettings::setCurrentShownTitle("");
}

void MainStoryManager::resetSelectData()
{
    const std::string place = selected.scenario + "-" + selected.chapter + "-" + selected.section;
    forgetLastPlayed();
    CommonDialog::createNotice(nullptr, tableText("dialog_error_return_home") + "\n\n" + place, [] {
        HomeScene::returnToHome();
    })->show();
}

void MainStoryManager::clearAllSettings()
{
    forgetLastPlayed();
    UserSettings::unreadNovelId(MAIN_STORY_NOVEL_01);
    UserSettings::unreadNovelId(MAIN_STORY_NOVEL_02);
    UserSettings::resetNewStoryTutorialNovelStatus();
}

// The selection

void MainStoryManager::setSelectScenarioId(const std::string& id)
{
    if (!World::find(id))
        return;
    selected.scenario = id;
    UserSettings::setLastPlayScenarioId(id);
    if (id != ScenarioMaster::SIDE_STORY)
        UserSettings::setCurrentShownTitle(id);
}

void MainStoryManager::setSelectChapterId(const std::string& id)
{
    selected.chapter = id;
    UserSettings::setLastPlayChapterId(id);
    if (id.empty())
        return;

    const auto chapters = ChapterUtil::getChaptersOf(selected.scenario);
    const auto place = std::ranges::find(chapters, id, &ChapterMaster::getID) - chapters.begin();
    pageCount = place < std::ssize(chapters) ? static_cast<int>(place) / CHAPTERS_PER_PAGE + 1 : 1;
}

void MainStoryManager::setSelectSectionId(const std::string& id)
{
    selected.section = id;
    UserSettings::setLastPlaySectionId(id);
}

// Asking for screens

MainStoryManager::State MainStoryManager::request(State next)
{
    state.request(next);
    return next;
}

MainStoryManager::State MainStoryManager::showChapterScene(bool clearsSelection)
{
    if (clearsSelection) {
        setSelectChapterId("");
        setSelectSectionId("");
    }
    switchBGM();
    return selected.scenario == ScenarioMaster::SIDE_STORY ? showSideStory() : request(State::SHOW_CHAPTER_SCENE);
}

MainStoryManager::State MainStoryManager::showSectionScene()
{
    switchBGM();
    return request(State::SHOW_SECTION_SCENE);
}

MainStoryManager::State MainStoryManager::showSideStory()
{
    updateAvailableSideStorys();
    pendingSideStory.clear();
    slidesSideStories = true;
    return request(State::SHOW_SIDESTORY);
}

void MainStoryManager::showSideStory(const std::string& sectionId, bool isAnimated)
{
    updateAvailableSideStorys();
    pendingSideStory = sectionId;
    slidesSideStories = isAnimated;
    request(State::SHOW_SIDESTORY_WITH_SECTION);
}

MainStoryManager::State MainStoryManager::stepChapter(State step)
{
    if (getState() != State::READY)
        return getState();
    setSelectSectionId("");
    return request(step);
}

void MainStoryManager::gameloop(float seconds)
{
    if (const auto entered = state.enter())
        enter(*entered);
    Manager::gameloop(seconds);
}

// Past either end it goes on with the first chapter.
void MainStoryManager::selectNeighbourChapter(int step)
{
    const auto chapters = ChapterUtil::getChaptersOf(selected.scenario);
    if (chapters.empty())
        return resetSelectData();

    const auto present = std::ranges::find(chapters, selected.chapter, &ChapterMaster::getID);
    const auto next = present - chapters.begin() + step;
    const bool exists = present != chapters.end() && next >= 0 && next < std::ssize(chapters);
    setSelectChapterId(chapters[exists ? next : 0]->getID());
    request(State::SHOW_SECTION_SCENE);
}

// Side stories and memories

void MainStoryManager::updateAvailableSideStorys()
{
    sideStories.clear();
    const auto chapter = ChapterMaster::get(ChapterMaster::SIDE_STORY);
    if (!chapter)
        return;
    std::ranges::copy_if(chapter->getSections(), std::back_inserter(sideStories), [](const Section& section) {
        return SectionUtil::checkSectionCanPlaySchedule(section) && !SectionUtil::isLocked(section);
    });
    std::ranges::stable_sort(sideStories, std::greater(), &SectionMaster::getSidestoryPriority);
}

MainStoryManager::Section MainStoryManager::getRecommendSideStorySection()
{
    updateAvailableSideStorys();
    const auto found = std::ranges::find_if_not(sideStories, SectionUtil::isCleared);
    return found == sideStories.end() ? nullptr : *found;
}

void MainStoryManager::updateUnlockSection()
{
    unlockSection = UserData::getInstance()->getUnlockSection();
}

// Rules

bool MainStoryManager::isClearedQuest(const std::string& questId)
{
    return UserData::getInstance()->isQuestCleared(questId);
}

std::string MainStoryManager::getLastQuestAtScenario(const std::string& scenarioId)
{
    const auto scenario = ScenarioMaster::get(scenarioId);
    const auto chapter = scenario ? lastByNumber(scenario->getChapters()) : nullptr;
    const auto section = chapter ? lastByNumber(chapter->getSections()) : nullptr;
    const auto quest = section ? lastByNumber(section->getQuests()) : nullptr;
    return quest ? quest->getID() : "";
}

}
