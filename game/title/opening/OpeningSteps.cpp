/*
 * Runs the opening as a state machine from its start to the battle. enter() looks up a state's
 * step, and the step requests the next state, often from a callback once a story, a download or an
 * answer from the server is through. There are two roads: over the title, which zooms in and then
 * leaves for the battle, and stand-alone, where a loading scene preloads the battle behind the
 * stories. Quest and token are filled on the way, and later steps rely on them.
 */
#include "game/assets/AssetFileUtils.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/QuestStart.h"
#include "game/battle/scene/BikeLoadingScene.h"
#include "game/master/music/MusicMaster.h"
#include "game/master/quests/QuestMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/playMusic.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/story/NovelLayer.h"
#include "game/screens/story/playStory.h"
#include "game/title/OpeningManager.h"
#include "game/title/look/TitleView.h"
#include "game/title/opening/OpeningPictures.h"
#include "game/title/opening/OpeningScript.h"
#include "game/title/scene/OpeningScene.h"
#include "game/ui/ZOrder.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/opening/OpeningRun.h"

namespace korvan {

using namespace engine;

namespace {

constexpr char FIRST_STORY[] = "nw1_pro_00";
constexpr char SECRET_STORY[] = "nw3_seq7_title";
constexpr char FIRST_QUEST[] = "800002";

OpeningRun& run()
{
    return *OpeningRun::getInstance();
}

std::shared_ptr<QuestStart> createStart()
{
    return run().getIsSecretOpening() ? QuestStart::ofHidden("800003", { "2", "100", "80002" })
                                      : QuestStart::ofHidden(FIRST_QUEST, { "2", "100", "80001" });
}

// A quest without fights gives a default row, so the callers needn't check for one.
rows::QuestBattle getFirstFight(const BikeQuest& quest)
{
    const auto fights = quest.getQuestMaster()->getFbsQuest().quest_battles();
    return fights.size() > 0 ? fights[0] : rows::QuestBattle();
}

}

void OpeningManager::enter(State state)
{
    struct Row {
        State state;
        void (OpeningManager::*step)();
    };
    static constexpr Row STATES[] = {
        { NONE, &OpeningManager::doWait },
        { OLD_TITLE, &OpeningManager::doOldTitle },
        { SECRET_NOVEL, &OpeningManager::doSecretNovel },
        { SECRET_TITLE, &OpeningManager::doSecretTitle },
        { PREPARE_BATTLE_STAND_ALONE, &OpeningManager::doPrepareBattle },
        { PREPARE_BATTLE_STAND_ALONE_SUCCESS, &OpeningManager::doLoadBattle },
        { PREPARE_BATTLE_STAND_ALONE_FAILURE, &OpeningManager::doGiveUp },
        { BEFORE_BATTLE_SCENARIO, &OpeningManager::doBeforeBattle },
        { STAND_ALONE_END, &OpeningManager::doStartBattle },
        { BATTLE_START, &OpeningManager::doLeaveTitle },
        { BATTLE_WAITING_ACTION, &OpeningManager::doWait },
        { BATLLE_SLOW_DOWN, &OpeningManager::doSlowDown },
        { BATTLE_STOP, &OpeningManager::doStop },
        { BATTLE_AFTER_NOISE, &OpeningManager::doAfterNoise },
        { BATTLE_END, &OpeningManager::doBattleEnd },
        { SECRET_NOVEL_LAST, &OpeningManager::doSecretNovelLast },
        { AFTER_BATTLE_SCENARIO, &OpeningManager::doAfterBattle },
        { END, &OpeningManager::doEnd },
        { SAVE_OPENING_STATUS, &OpeningManager::saveOpeningStatus },
        { SAVED, &OpeningManager::doSaved },
    };
    // Rows are found by their state, so their order is free, but there must be as many as ERROR's
    // value. A state added before ERROR without a row stops the build. ERROR itself has no row and
    // must not be entered, as the search would find nothing to call.
    static_assert(std::size(STATES) == ERROR);
    (this->*std::ranges::find(STATES, state, &Row::state)->step)();
}

// Over the running scene, which it hides.
void OpeningManager::tell(const std::string& storyId, State next)
{
    Scene& scene = *runningScene();
    // Hidden before the story is added, since otherwise the story would be hidden with the rest.
    // The children are not shown again here.
    for (const auto& child : scene.getChildren())
        child->setVisible(false);
    playStory(scene, ZOrder::DIALOG, storyId, { .onFinished = requesting(next) });
}

void OpeningManager::doSecretNovel()
{
    tell(SECRET_STORY, SECRET_TITLE);
}

void OpeningManager::doSecretTitle()
{
    returnToTitle(true);
}

// To the battle

void OpeningManager::doPrepareBattle()
{
    prepareBattle(whileItLasts([this] { fetchOwnFiles(); }), requesting(PREPARE_BATTLE_STAND_ALONE_FAILURE));
}

void OpeningManager::prepareBattle(Callback onReady, Callback onFailure)
{
    run().setIsOpeningPlaying(true); // before there is a record, since it makes the enemies strong
    run().createDeck();
    // Takes the playing flag back before the caller hears of the failure, so that no later battle
    // is treated as the opening's.
    const auto giveUp = [onFailure] {
        run().setIsOpeningPlaying(false);
        onFailure();
    };
    const auto start = createStart();
    if (!start)
        return giveUp();

    const auto accept = [=, this](GameServerRequest& answered) {
        quest = start->accept(answered.getResponse());
        if (!quest)
            return giveUp();
        // The script is attached before onReady, as the battle is built from this quest and
        // reports to the manager through it.
        quest->setScript(std::make_shared<OpeningScript>());
        startNovel = quest->getQuestMaster()->getQuestNovelMaster().before_novel_id();
        onReady();
    };
    // The flag falls at once, but onFailure waits until the error handling has finished with the
    // player.
    const auto explain = [onFailure](GameServerRequest& failed) {
        run().setIsOpeningPlaying(false);
        failed.handleErrors([onFailure](bool) { onFailure(); }, false, false);
    };
    LoadingLayer::send(start->buildRequest(), accept, explain);
}

void OpeningManager::addFilesToFetchAhead(AssetNames& files)
{
    // These names come from constants and need no quest, so they can be gathered before the server
    // has answered. They are those of the usual opening only.
    getRequiredAssets(files);
    NovelLayer::getRequiredContentAssets(files, FIRST_STORY);
    BikeLoadingScene::getPickedQuestAssets(files, FIRST_QUEST);
}

void OpeningManager::fetchOwnFiles()
{
    AssetNames files;
    getRequiredAssets(files);
    // Reads the quest's first fight, so this step can only come after prepareBattle has accepted
    // an answer.
    addBattleMusic(files);
    AssetFileUtils::prepareAssets(files, [this, goOn = requesting(PREPARE_BATTLE_STAND_ALONE_SUCCESS)](auto granted) {
        // Stored before the next state is requested, because the pictures, sounds and music are
        // all played from this token.
        token = std::move(granted);
        goOn();
    });
}

void OpeningManager::doLoadBattle()
{
    auto scene = BikeLoadingScene::createWithQuest(quest, false, true, false);
    scene->preload(whileItLasts([this] {
        // The secret opening has had its story before, so it skips both the first story and the
        // pictures and goes straight to the battle.
        if (run().getIsSecretOpening())
            request(STAND_ALONE_END);
        else
            tell(FIRST_STORY, BEFORE_BATTLE_SCENARIO);
    }));
    loadingScene = scene;
    Director::getInstance().popToRootScene();
    Director::getInstance().replaceScene(scene);
}

void OpeningManager::doGiveUp()
{
    const bool isSecret = run().getIsSecretOpening();
    stop();
    if (isSecret)
        returnToTitle(true);
    else
        HomeScene::returnToHome();
}

void OpeningManager::doBeforeBattle()
{
    auto* title = runningSceneAs<OpeningScene>();
    // Without the title this is the stand-alone road, and the pictures lead to STAND_ALONE_END,
    // where the loading scene starts the battle. On the title they lead to BATTLE_START, where the
    // title itself goes on.
    if (!title)
        return playNovel(requesting(STAND_ALONE_END));
    title->getView()->zoomIntoBackground(whileItLasts([this] { playNovel(requesting(BATTLE_START)); }));
}

void OpeningManager::playNovel(Callback onEnd)
{
    openingPictures::playBeforeBattle(token, [this] { playBattleMusic(); }, std::move(onEnd));
}

void OpeningManager::doStartBattle()
{
    // The state is requested before the battle starts, so that the battle's reports don't meet the
    // older one. On this road doLeaveTitle finds no title and does nothing.
    request(BATTLE_START);
    if (auto scene = loadingScene.lock())
        scene->startBattle();
}

// The title has driven the machine so far.
void OpeningManager::doLeaveTitle()
{
    auto* title = runningSceneAs<OpeningScene>();
    if (!title)
        return;
    // Must come before the title leaves, or nothing would move the machine on during the battle.
    driveItself();
    // prepareBattle took this id from the quest. With none, the title goes directly to loading the
    // battle.
    if (startNovel.empty())
        title->bikeLoading();
    else
        title->startNovel();
}

// The music of the first fight, which begins before it

void OpeningManager::addBattleMusic(AssetNames& files) const
{
    const auto fight = getFirstFight(*quest);
    // Both the fight's own path and that of its music master are fetched, since playBattleMusic
    // hands over both and leaves the choice to playMusic. A missing master adds nothing.
    files.insert(fight.bgm_path());
    if (const auto music = getNamed<MusicMaster>(fight.music_master_id()))
        files.insert(music->getPath());
}

void OpeningManager::playBattleMusic() const
{
    const auto fight = getFirstFight(*quest);
    playMusic(token, fight.music_master_id(), fight.bgm_path());
}

}
