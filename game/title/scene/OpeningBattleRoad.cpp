/*
 * Prepares the opening's battle from within the title and starts it on a tap. The battle and then
 * its files are fetched in two states, each of which can be retried by itself, and then the title
 * waits in READY_FOR_OPENING. OPENING_BATTLE starts the download of what follows the battle, while
 * the scene's update asks the OpeningManager for the next state. The static methods replace the
 * title with the novel, and the novel with the battle.
 */
#include "game/title/scene/OpeningBattleRoad.h"

#include "engine/actions/Actions.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/StringResource.h"
#include "game/battle/hud/BikePauseMenuLayer.h"
#include "game/battle/hud/BikeTypographyLayer.h"
#include "game/battle/ride/TutorialManager.h"
#include "game/battle/scene/BikeLoadingScene.h"
#include "game/battle/scene/BikeScene.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/story/NovelPlaybackScene.h"
#include "game/title/OpeningManager.h"
#include "game/title/look/TitleView.h"
#include "game/title/scene/TitleMachine.h"
#include "game/userdata/clock/Time.h"

namespace korvan {

using namespace engine;
using enum TitleState;

namespace {

// Leaves the finished loading on screen for a moment, since READY_FOR_OPENING hides it on entry.
constexpr float SECONDS_BEFORE_READY = 0.5f;

// The battle's files are the last of the title's loading, and a small part of it.
float getShareOfLoading(float fraction)
{
    // Maps 0 to 35/53, about 0.66, and 1 to 36/53, about 0.68, so the bar moves only a little
    // during this download.
    return (fraction + 35) / 53;
}

void prepareTutorialAssets()
{
    AssetNames files;
    BikeLoadingScene::getQuestAssets({ TutorialManager::FIRST_QUEST_ID, TutorialManager::SECOND_QUEST_ID }, files);
    BikeTypographyLayer::getRequiredAssets(files);
    BikePauseMenuLayer::getRequiredAssets(files);
    // Without callbacks, a failure here stays silent and doesn't disturb the opening that is
    // running.
    OpeningManager::prepareAssets(AssetFileUtils::expandAssetFiles(files), {}, true);
}

// What comes after the battle is fetched while it is told and played.
void prepareHomeAssets()
{
    const AssetNames files = HomeScene::getAllAssetsAtTime(Time::now());
    // The tutorial's files are requested only once those of the home are ready. The callback
    // captures nothing, because the title may have been replaced by then.
    OpeningManager::prepareAssets(files, { .onReady = [](const auto&) { prepareTutorialAssets(); } }, true);
}

}

void OpeningBattleRoad::doPrepareOpeningBattle()
{
    // Success leads to the state that fetches the files, while a failure offers to repeat this
    // state alone.
    OpeningManager::getInstance()->prepareBattle(title.requesting(PREPARE_OPENING_BATTLE_ASSETS),
        whileAlive(&title.scene, [this] { title.failAndOfferRetry(PREPARE_OPENING_BATTLE); }));
}

void OpeningBattleRoad::doPrepareOpeningBattleAssets()
{
    const auto onProgress = [this](float fraction) {
        title.view->setLoadingMessage(tableText("common_loading_downloading"), getShareOfLoading(fraction), false);
    };
    // The prompt is requested by an action of the scene, so the pause doesn't hold up the frames.
    const auto onReady = [this] {
        title.view->showFinished();
        title.scene.runAction(actions::after(SECONDS_BEFORE_READY, title.requesting(READY_FOR_OPENING)));
    };
    const auto onFailure = [this] { title.failAndOfferRetry(PREPARE_OPENING_BATTLE_ASSETS); };
    OpeningManager::getInstance()->prepareBattleAssets(
        whileAlive(&title.scene, onReady), whileAlive(&title.scene, onProgress), whileAlive(&title.scene, onFailure));
}

void OpeningBattleRoad::doReadyForOpening()
{
    title.view->showReady();
    // Clears the mark that doTapStartButton has set, because the title now waits for another tap.
    title.isStartTapped = false;
}

// From now on the opening's own states lead on, one a frame.
void OpeningBattleRoad::doOpeningBattle()
{
    MenuSound::play(MenuSound::DECIDE01);
    title.view->hideReady();
    prepareHomeAssets();
}

void OpeningBattleRoad::startNovel()
{
    auto* opening = OpeningManager::getInstance();
    // The static bikeLoading is handed over as what follows the novel. It needs no title object,
    // which is gone by the time the novel ends.
    Director::getInstance().replaceScene(
        NovelPlaybackScene::create(opening->getToken(), opening->getStartNovel(), bikeLoading));
}

void OpeningBattleRoad::bikeLoading()
{
    // If no battle could be created, the current scene stays where it is.
    if (auto battle = BikeScene::create(OpeningManager::getInstance()->getToken(), false))
        Director::getInstance().replaceScene(battle);
}

}
