/*
 * Turns a started run into the loading scene of its battle and puts that in place of all other
 * scenes. If the quest names an opening story that is still to be played, the story's files are
 * prepared first, and the battle is only built in the callback handed to the story's scene.
 */
#include "game/screens/quest/startRun.h"

#include "game/app/openScreen.h"
#include "game/assets/AssetFileUtils.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/master/quests/QuestMaster.h"
#include "game/screens/story/NovelPlaybackScene.h"

namespace korvan {

namespace {

engine::Ref<engine::Scene> createBattle(const StartedRun& run)
{
    // Whether there is a raid has to be known at creation; its details follow only if there is
    // one.
    auto battle = BikeLoadingScene::createWithQuest(run.quest, run.isTraining, run.isHost, run.raid.has_value());
    if (run.raid)
        battle->setRaid(*run.raid);
    return battle;
}

}

void startRun(const StartedRun& run)
{
    const std::string story = run.quest->getQuestMaster()->getQuestNovelMaster().before_novel_id();
    if (story.empty() || !run.quest->shouldPlayNovel())
        return startRunWithoutStory(run);

    // The run is paid for, so it begins over whatever has come to the front meanwhile.
    AssetFileUtils::prepareAssets(filesOf<NovelPlaybackScene>(story), [run, story](const AssetToken& token) {
        replaceAllScenes(NovelPlaybackScene::create(
            token, story, run.quest, [run] { engine::Director::getInstance().replaceScene(createBattle(run)); }));
    });
}

void startRunWithoutStory(const StartedRun& run)
{
    replaceAllScenes(createBattle(run));
}

}
