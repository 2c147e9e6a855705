/*
 * Decides which story screen the player sees and carries out the change, one state per frame.
 * Public calls alter the selection and request a state; gameloop() enters it, and enter() either
 * opens a screen or moves to a neighbouring chapter, which requests the next state in turn.
 * Opening waits for files, and READY is requested when they are there or can't be had, or, for the
 * side stories, when their menu closes. The selection is shared by nearly all steps, so it has to
 * be right before a state is requested. Whether the first world's last quest is cleared decides
 * much of what is open.
 */
#include "game/screens/quest/MainStoryManager.h"
#include "game/screens/quest/KiokuGetScene.h"

#include "engine/scene/Director.h"
#include "game/app/openScreen.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/base/sortedByNumber.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/flow/SceneManager.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/quest/world/ChapterScene.h"
#include "game/screens/quest/world/KiokuSectionListScene.h"
#include "game/screens/quest/world/MainStoryScene.h"
#include "game/screens/quest/world/SectionScene.h"
#include "game/screens/quest/world/SubStoryMenuLayer.h"
#include "game/screens/quest/world/Worlds.h"
#include "game/screens/story/NovelLayer.h"
#include "game/screens/story/playStory.h"
#include "game/title/OpeningManager.h"
#include "game/ui/ZOrder.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/userdata/player/isTeaching.h"
#include "game/userdata/quests/SectionUtil.h"
#include "game/userdata/quests/UnlockSection.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

// The gate to the later worlds: the choice of worlds, their files and the message about them
// depend on this quest.
constexpr const char* LAST_QUEST_OF_FIRST_WORLD = UserData::MAIN_SCENARIO_CHAPTER_4_LAST_QUEST_ID;
constexpr char OPENING_QUEST_ID[] = "800002";
constexpr float WORLD_FADE_SECONDS = 0.7f;

template <class Master>
std::shared_ptr<Master> lastByNumber(const std::vector<std::shared_ptr<Master>>& masters)
{
    // back() needs at least one element, hence the check. The result is a copy of the pointer, so
    // it outlives the temporary sorted list.
    return masters.empty() ? nullptr : sortedByNumber(masters, &Master::getID).back();
}

bool isFirstWorldCleared()
{
    return MainStoryManager::isClearedQuest(LAST_QUEST_OF_FIRST_WORLD);
}

bool endsItsWorld(const BikeQuest& quest, const std::string& scenarioId)
{
    const std::string id = quest.getQuestMaster()->getID();
    // A repeated clear doesn't count. The first world's last quest ends it whatever `scenarioId`
    // says, while other worlds are looked up by their own last quest.
    return quest.isFirstClear()
        && (id == LAST_QUEST_OF_FIRST_WORLD || id == MainStoryManager::getLastQuestAtScenario(scenarioId));
}

template <class Scene>
AssetNames getFilesOf()
{
    AssetNames files = filesOf<Scene>();
    // setParticleForMe() draws with the token of the opened scene, so the particles must be
    // fetched together with the scene's files.
    World::addParticleFiles(files);
    return files;
}

}

MainStoryManager* MainStoryManager::getInstance()
{
    // Made and registered once, and never deleted. The constructor runs inside this
    // initialisation, so nothing that reset() reaches may call getInstance().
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
    Manager::reset();
    state = {};
    // READY is only requested here. It is entered by a later gameloop(), and until then it can't
    // be relied on in getState().
    state.request(State::READY);
    // This clears the selection in memory; what is remembered as last played goes only with
    // forgetLastPlayed(). `sceneToken` is left alone, so the files of a scene still on the stage
    // stay held.
    selected = {};
    selectedSideStory.clear();
    hasChosenIntroduction = false;
    needsIntroduction = false;
    isTutorialSequence = false;
    pendingSideStory.clear();
    updateAvailableSideStorys();
    updateUnlockSection();
}

void MainStoryManager::forgetLastPlayed()
{
    reset();
    StorySelection::forgetLastPlayed();
}

void MainStoryManager::resetSelectData()
{
    // Put together before the ids are forgotten. World 2, chapter 21 and section 210 give
    // "2-21-210".
    const std::string place = selected.scenarioId + "-" + selected.chapterId + "-" + selected.sectionId;
    forgetLastPlayed();
    CommonDialog::createNotice(nullptr, tableText("dialog_error_return_home") + "\n\n" + place, [] {
        HomeScene::returnToHome();
    })->show();
}

void MainStoryManager::clearAllSettings()
{
    forgetLastPlayed();
    // The reset has also dropped the earlier choice of introduction, so the next
    // chooseIntroduction() looks at these marks again.
    UserSettings::unreadNovelId(MAIN_STORY_NOVEL_01);
    UserSettings::unreadNovelId(MAIN_STORY_NOVEL_02);
    UserSettings::resetNewStoryTutorialNovelStatus();
}

// Coming and going

void MainStoryManager::showMainStory(bool toScenarioList)
{
    updateUnlockSection();
    if (!toScenarioList) {
        // Choosing the view may change the selected world, so it comes before the music, which
        // follows that world.
        const State first = chooseFirstView();
        switchBGM();
        request(first);
        return;
    }
    if (!isFirstWorldCleared())
        return HomeScene::returnToHome();
    selected.clearChapter();
    request(State::SHOW_MAINSTORY);
}

// The cases go from the strongest to the weakest: the tutorial, the limits of the first world, the
// introduction, a world's opening, an open side story, and last the remembered place. For a player
// past the first world with a remembered chapter and everything read, it falls through to
// SHOW_SECTION_SCENE.
MainStoryManager::State MainStoryManager::chooseFirstView()
{
    chooseIntroduction();
    isTutorialSequence = isTeaching(TutorialType::QUEST);
    if (isTutorialSequence) {
        selected.visitWorld(ScenarioMaster::VELMORIA_PLEX);
        return State::SHOW_CHAPTER_SCENE;
    }

    selected.fillWithLastPlayed();
    // Until the first world is done no other may be entered, whatever was remembered. This branch
    // also skips the introduction check.
    if (!isFirstWorldCleared())
        selected.scenarioId = ScenarioMaster::VELMORIA_PLEX;
    else if (needsIntroduction || selected.scenarioId == ScenarioMaster::SIDE_STORY)
        return State::SHOW_MAINSTORY;
    // An id without a world is replaced here. The next line uses the found world unchecked, so
    // selectFirstUnclearedWorld() has to leave one that exists.
    if (!World::find(selected.scenarioId))
        selected.selectFirstUnclearedWorld();
    if (World::find(selected.scenarioId)->beginsWithOpening())
        return State::SHOW_MAINSTORY;

    // A side story was on show and no chapter is selected, so the player returns to the chapters
    // instead of being sent to the first uncleared section.
    if (selected.chapterId.empty() && !selectedSideStory.empty())
        return State::SHOW_CHAPTER_SCENE;
    if (selected.chapterId.empty())
        selected.selectFirstUnclearedSection();
    return hasUnreadLesson() ? State::SHOW_CHAPTER_SCENE : State::SHOW_SECTION_SCENE;
}

void MainStoryManager::chooseIntroduction()
{
    // Runs once after each reset; later calls keep `needsIntroduction` as it stands.
    if (std::exchange(hasChosenIntroduction, true))
        return;
    // The choice is stored, so a player who started with one novel keeps it even after clearing
    // the first world.
    if (UserSettings::getMainStoryNovelId().empty())
        UserSettings::setMainStoryNovelId(isFirstWorldCleared() ? MAIN_STORY_NOVEL_01 : MAIN_STORY_NOVEL_02);
    needsIntroduction = !UserSettings::isReadNovelId(UserSettings::getMainStoryNovelId());
}

bool MainStoryManager::hasUnreadLesson() const
{
    const World* world = World::find(selected.scenarioId);
    const bool isLaterWorld = world && world->hasChapters() && selected.scenarioId != ScenarioMaster::VELMORIA_PLEX;
    return isLaterWorld && !UserSettings::isReadNewStoryTutorialNovel(WORLD_MEMORY_NOVEL);
}

void MainStoryManager::returnFromBattle()
{
    const auto quest = SceneManager::getInstance()->getLastBikeQuest();
    const std::string scenarioId = SceneManager::getInstance()->getLastScenario();
    // Without a finished quest there is nothing to react to, and the player goes back to the
    // remembered place.
    if (!quest || !quest->getQuestMaster())
        return showMainStory(false);

    if (quest->getQuestMaster()->getID() == OPENING_QUEST_ID) {
        selected.visitWorld(ScenarioMaster::VELMORIA_PLEX_2);
        UserSettings::setCurrentShownTitle(selected.scenarioId);
        showChapterScene(false);
        return;
    }
    // Tested before the side stories and the normal way back, because the first clear of a world's
    // last quest leads home instead of to a map.
    if (endsItsWorld(*quest, scenarioId)) {
        selected.clearChapter();
        return HomeScene::returnToHome();
    }
    if (scenarioId == ScenarioMaster::SIDE_STORY)
        setSelectSectionId("");
    showMainStory(false);
}

bool MainStoryManager::selectPlace(
    const std::string& scenarioId, const std::string& chapterId, const std::string& sectionId)
{
    const World* world = World::find(scenarioId);
    if (!world || !world->hasChapters())
        return false;
    setSelectScenarioId(scenarioId);
    setSelectChapterId(chapterId);
    setSelectSectionId(sectionId);
    return true;
}

void MainStoryManager::SetNextMainStory(const std::vector<std::shared_ptr<QuestBook>>& opened)
{
    const auto played = BikeState::getInstance()->getQuest();
    // A guest plays the host's quest, so its end must not move the guest's own place in the story.
    const bool isGuest = played && played->isMultiplay() && !BikeState::getInstance()->getIsHostQuest();
    if (played && !isGuest && !opened.empty())
        selected.goOnFrom(*played, opened);
}

void MainStoryManager::checkStoryOpen()
{
    const auto quest = SceneManager::getInstance()->getLastBikeQuest();
    const bool hasOpenedWorlds = quest && quest->isFirstClear() && quest->getQuestId() == LAST_QUEST_OF_FIRST_WORLD;
    if (!hasOpenedWorlds || UserSettings::isStoryOpen())
        return;
    // Set before the message is queued, so a second call finds it and stays silent.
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
        // Cleared before `onDone`, which may come back here and would otherwise start the novel
        // again. The lasting mark is set only at the end, so a novel that was broken off plays
        // again next time.
        needsIntroduction = false;
        callIfSet(onDone);
        UserSettings::readNovelId(id);
    });
}

void MainStoryManager::playNovel(const std::string& novelId, const Callback& onFinished)
{
    // The scene is held weakly. If it is gone, no novel starts and `onFinished` doesn't run.
    if (const auto scene = getInstance()->currentScene.lock())
        playStory(*scene, ZOrder::DIALOG, novelId, { .onFinished = onFinished }, true);
}

// Asking for screens

MainStoryManager::State MainStoryManager::request(State next)
{
    state.request(next);
    return next;
}

MainStoryManager::State MainStoryManager::showChapterScene(bool clearsSelection)
{
    if (clearsSelection)
        selected.clearChapter();
    switchBGM();
    // The side stories have a menu instead of a chapter screen, so their scenario takes another
    // path.
    return selected.scenarioId == ScenarioMaster::SIDE_STORY ? showSideStory() : request(State::SHOW_CHAPTER_SCENE);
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
    // This and `pendingSideStory` are read only when the menu is opened, so a later call before
    // that replaces both.
    slidesSideStories = isAnimated;
    request(State::SHOW_SIDESTORY_WITH_SECTION);
}

MainStoryManager::State MainStoryManager::stepChapter(State step)
{
    // Once a step has been entered, further ones are refused until READY is entered again. Two
    // calls within one frame still pass, but the second replaces the first, so the chapter moves
    // by one.
    if (getState() != State::READY)
        return getState();
    setSelectSectionId("");
    return request(step);
}

// Putting them on the stage

void MainStoryManager::gameloop(float seconds)
{
    // At most one state is entered per frame. A request made inside enter() waits for the next
    // one: NEXT_CHAPTER in one frame, SHOW_SECTION_SCENE in the following.
    if (const auto entered = state.enter())
        enter(*entered);
    Manager::gameloop(seconds);
}

void MainStoryManager::addFilesToFetchAhead(AssetNames& files)
{
    files.merge(getFilesOf<ChapterScene>());
    SectionScene::getRequiredAssets(files);
    // The choice of worlds can't be reached earlier, so its files would be fetched for nothing.
    if (isFirstWorldCleared())
        MainStoryScene::getRequiredAssets(files);
    for (const World& world : World::all()) {
        for (const auto& chapter : ChapterUtil::getChaptersOf(world.scenarioId)) {
            // The maps of locked chapters are left out; they are fetched when their chapter is
            // opened.
            if (!ChapterUtil::isLocked(chapter))
                SectionScene::addMapFiles(files, *chapter);
        }
    }
}

// A world's opening has the files of a battle, and is played once.
void MainStoryManager::addFilesOfLaterWorlds(AssetNames& files)
{
    if (!isFirstWorldCleared())
        return;
    addFilesOf<KiokuSectionListScene, KiokuGetScene>(files);
    for (const char* story : { MAIN_STORY_NOVEL_01, MAIN_STORY_NOVEL_02, WORLD_MEMORY_NOVEL })
        NovelLayer::getRequiredContentAssets(files, story);
    // One such world is enough, as the opening's files are added as a whole.
    if (std::ranges::any_of(
            World::all(), [](const World& world) { return world.isReleased() && world.beginsWithOpening(); }))
        OpeningManager::addFilesToFetchAhead(files);
}

void MainStoryManager::enter(State entered)
{
    // Every state is listed and there is no default, so a new state needs its own case here.
    switch (entered) {
    case State::SHOW_MAINSTORY: return openScene(getFilesOf<MainStoryScene>(), MainStoryScene::create);
    case State::SHOW_CHAPTER_SCENE: return openScene(getFilesOf<ChapterScene>(), ChapterScene::create);
    case State::SHOW_SECTION_SCENE: return openScene(getFilesOf<SectionScene>(), SectionScene::create);
    // Both open the same menu; what differs was stored by the two showSideStory() methods.
    case State::SHOW_SIDESTORY:
    case State::SHOW_SIDESTORY_WITH_SECTION: return openSideStories();
    case State::PREV_CHAPTER: return selectNeighbourChapter(-1);
    case State::NEXT_CHAPTER: return selectNeighbourChapter(1);
    case State::NONE:
    case State::IDLE:
    case State::READY: return;
    }
}

void MainStoryManager::selectNeighbourChapter(int step)
{
    // False means there is no chapter to step to, and the selection is then given up.
    if (selected.stepChapter(step))
        request(State::SHOW_SECTION_SCENE);
    else
        resetSelectData();
}

// A scene that can't show the selection isn't made.
void MainStoryManager::openScene(const AssetNames& files, SceneMaker create)
{
    // If the files can't be had, READY is requested all the same, or chapter steps would stay
    // blocked.
    const Asker asker([this] { request(State::READY); });
    openScreen(asker, files, [=, this](const AssetToken& token) {
        // Requested before the scene is made: the last request counts, so one made by the new
        // scene during its creation wins over this one.
        request(State::READY);
        // Also set before the scene is made, since setParticleForMe() uses it.
        sceneToken = token;
        const Ref<SceneBase> scene = create(token);
        if (!scene)
            return resetSelectData();
        // Only a weak reference; the stage owns the scene.
        currentScene = scene;
        // One may still lie pushed over a finished battle.
        const bool entersWorld = runningSceneAs<MainStoryScene>() && dynamic_cast<ChapterScene*>(scene.get());
        replaceAllScenes(scene, entersWorld ? Transition::fadeThroughBlack(WORLD_FADE_SECONDS) : Transition());
    });
}

void MainStoryManager::openSideStories()
{
    const Asker asker([this] { request(State::READY); });
    openScreen(asker, filesOf<SubStoryMenuLayer>(), [this](const AssetToken& token) {
        const auto menu = SubStoryMenuLayer::create(token);
        // READY waits for the menu to close, so no chapter step is accepted while it is open.
        // Forgetting the side story keeps chooseFirstView() from leading back to it.
        menu->setOnWillDismissCallback([this] {
            selectedSideStory.clear();
            request(State::READY);
        });
        // The menu is captured as a plain pointer, because a Ref in its own callback would keep it
        // alive for ever. Section and animation are copied, so later requests don't affect this
        // menu.
        menu->setOnDidFinishedShowCallback([menu = menu.get(), section = pendingSideStory, slides = slidesSideStories] {
            menu->openSection(section, slides);
        });
        if (slidesSideStories)
            menu->show();
        else
            menu->showWithoutAnimation(false);
    });
}

// The world may have changed again by the time its music is there.
void MainStoryManager::switchBGM()
{
    AssetNames files;
    World::addMusicFiles(files);
    // The world is looked up when the files arrive, not when they are asked for. Without a world,
    // as can happen for an unknown id, the default music plays.
    AssetFileUtils::prepareAssets(files, [this](const AssetToken& token) {
        if (const World* world = World::find(selected.scenarioId))
            world->playMusic(token);
        else
            BgmEngine::getInstance()->playDefaultBGM(true);
    });
}

void MainStoryManager::setParticleForMe(Node& scene, int zOrder, int tag) const
{
    // Nothing is added without a world. The token is that of the last opened scene, so this is for
    // scenes that came through openScene().
    if (const World* world = World::find(selected.scenarioId))
        world->addParticles(scene, sceneToken, zOrder, tag);
}

// Side stories and memories

void MainStoryManager::updateAvailableSideStorys()
{
    // Emptied first, so a missing chapter leaves an empty list and not an old one. Callers holding
    // the list by reference see it change and must not call this while walking through it.
    sideStories.clear();
    const auto chapter = ChapterMaster::get(ChapterMaster::SIDE_STORY);
    if (!chapter)
        return;
    std::ranges::copy_if(chapter->getSections(), std::back_inserter(sideStories), [](const Section& section) {
        return SectionUtil::checkSectionCanPlaySchedule(section) && !SectionUtil::isLocked(section);
    });
    // Highest priority first, and equals keep the chapter's order: 1, 5, 5 becomes 5, 5, 1.
    std::ranges::stable_sort(sideStories, std::greater(), &SectionMaster::getSidestoryPriority);
}

MainStoryManager::Section MainStoryManager::getRecommendSideStorySection()
{
    updateAvailableSideStorys();
    // The list is already sorted, so the first uncleared one is also the most important. Null when
    // all are cleared or none is open.
    const auto found = std::ranges::find_if_not(sideStories, SectionUtil::isCleared);
    return found == sideStories.end() ? nullptr : *found;
}

void MainStoryManager::updateUnlockSection()
{
    // A stored pointer that is only renewed here, so call this again after the player's unlocked
    // section has changed.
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
    // Each step takes the last entry of the one before and never falls back. If chapter 2 is the
    // last and has no sections, the result is empty even though chapter 1 has quests.
    const auto chapter = scenario ? lastByNumber(scenario->getChapters()) : nullptr;
    const auto section = chapter ? lastByNumber(chapter->getSections()) : nullptr;
    const auto quest = section ? lastByNumber(section->getQuests()) : nullptr;
    return quest ? quest->getID() : "";
}

}
