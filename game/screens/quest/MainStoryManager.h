#pragma once

#include "engine/base/Ref.h"
#include "game/assets/AssetToken.h"
#include "game/base/state/EdgeTriggeredState.h"
#include "game/base/state/Manager.h"
#include "game/screens/quest/StorySelection.h"

#include <functional>
#include <string>

namespace engine {
class Node;
}

namespace korvan {

class QuestBook;
class SceneBase;
class SectionMaster;
class UnlockSection;

// Keeps the player's place in the story, and opens its screens one at a time: the worlds, the chapters of one, the map
// of a chapter, the side stories. No screen makes the next one. It sets the selection and asks for a state; the next
// frame fetches that screen's files and puts it on the stage.
class MainStoryManager : public Manager {
public:
    enum class State {
        NONE,
        IDLE,
        READY,
        SHOW_MAINSTORY,
        SHOW_CHAPTER_SCENE,
        SHOW_SECTION_SCENE,
        SHOW_SIDESTORY,
        SHOW_SIDESTORY_WITH_SECTION,
        PREV_CHAPTER,
        NEXT_CHAPTER,
    };
    using Callback = std::function<void()>;
    using Section = std::shared_ptr<SectionMaster>;
    using Sections = std::vector<Section>;

    static constexpr char MAIN_STORY_NOVEL_01[] = "labelinst_01";
    static constexpr char MAIN_STORY_NOVEL_02[] = "labelinst_02";
    static constexpr char WORLD_MEMORY_NOVEL[] = "t_worldmemory_00";
    static constexpr char MusicMasterIdZero[] = "t_worldmemory_00";

    static MainStoryManager* getInstance();
    // The files of its screens, and the maps of all open chapters.
    static void addFilesToFetchAhead(AssetNames& files);
    // What the choice of worlds leads to beside them, once there is one.
    static void addFilesOfLaterWorlds(AssetNames& files);

    // Coming and going

    // Enters the story where the player left it; or at the choice of worlds, which is the home until the first world's
    // last quest is cleared.
    void showMainStory(bool toScenarioList);
    void returnFromBattle();
    // A quest's end has opened others: the map will stand where the newest of them lies.
    void SetNextMainStory(const std::vector<std::shared_ptr<QuestBook>>& opened);
    // Says once that the later worlds are open.
    void checkStoryOpen();
    // The story's introduction, the first time.
    void playMainStoryNovel(const Callback& onDone);
    // Over the story's present screen, however often it was read.
    static void playNovel(const std::string& novelId, const Callback& onFinished);

    // The selection is also what the device remembers as last played. An id of no world is ignored.
    const std::string& getSelectScenarioId() const { return selected.scenarioId; }
    const std::string& getSelectChapterId() const { return selected.chapterId; }
    const std::string& getSelectSectionId() const { return selected.sectionId; }
    void setSelectScenarioId(const std::string& id) { selected.setScenarioId(id); }
    void setSelectChapterId(const std::string& id) { selected.setChapterId(id); }
    void setSelectSectionId(const std::string& id) { selected.setSectionId(id); }
    // The map will stand where a run has its place. False, and no change, for a run outside the worlds' chapters.
    bool selectPlace(const std::string& scenarioId, const std::string& chapterId, const std::string& sectionId);
    // The side story whose quests are on show, so that a battle leads back to them.
    const std::string& getSelectSideStorySectionId() const { return selectedSideStory; }
    void setSelectSideStorySectionId(const std::string& id) { selectedSideStory = id; }
    // The page of the selected chapter, from 1.
    int getPageCount() const { return selected.pageCount; }
    // The player is being taught to choose a quest.
    bool getIsTutorialSequence() const { return isTutorialSequence; }
    // The later worlds begin with a story about memories.
    bool hasUnreadLesson() const;

    // Each asks for a screen and returns the state that was asked for; the last one before a frame counts.
    State showChapterScene(bool clearsSelection);
    State showSectionScene();
    State showSideStory();
    // With the quests of one of them.
    void showSideStory(const std::string& sectionId, bool isAnimated = true);
    // Only while no screen is on its way; otherwise nothing changes.
    State prevChapter() { return stepChapter(State::PREV_CHAPTER); }
    State nextChapter() { return stepChapter(State::NEXT_CHAPTER); }
    State getState() const { return state.lastEntered(); }

    // The side stories that are open, the most important first, and the first of them that isn't cleared.
    const Sections& getAvailableSideStorys() const { return sideStories; }
    void updateAvailableSideStorys();
    Section getRecommendSideStorySection();

    // What the player has opened with memories. May be null.
    const std::shared_ptr<UnlockSection>& getUnlockSection() const { return unlockSection; }
    void updateUnlockSection();

    void switchBGM();
    void setParticleForMe(engine::Node& scene, int zOrder, int tag) const;

    // Says that the selection can't be shown, forgets it and leads home.
    void resetSelectData();
    // Back to a player who has never seen the story.
    void clearAllSettings();

    static bool isClearedQuest(const std::string& questId);
    // By the numbers of chapters, sections and quests; "" when there is none.
    static std::string getLastQuestAtScenario(const std::string& scenarioId);

    void gameloop(float seconds) override;
    void reset() override;

private:
    MainStoryManager();

    void forgetLastPlayed();
    State request(State next);
    State stepChapter(State step);
    void enter(State entered);
    void selectNeighbourChapter(int step);

    State chooseFirstView();
    void chooseIntroduction();

    using SceneMaker = std::function<engine::Ref<SceneBase>(const AssetToken&)>;
    void openScene(const AssetNames& files, SceneMaker create);
    void openSideStories();

    EdgeTriggeredState<State> state;
    StorySelection selected;
    std::string selectedSideStory;
    Sections sideStories;
    std::shared_ptr<UnlockSection> unlockSection;
    engine::WeakRef<SceneBase> currentScene;
    AssetToken sceneToken; // holds the files of the last story scene

    bool isTutorialSequence = false;
    bool hasChosenIntroduction = false;
    bool needsIntroduction = false;
    std::string pendingSideStory;
    bool slidesSideStories = true;
};

}
