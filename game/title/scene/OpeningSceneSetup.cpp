/*
 * Brings the game from launch to the start prompt. doInit loads the stores on the queue,
 * doSetupLayout chooses the title and loads its pictures, buildView puts the view into the scene,
 * and doShowStartButton leaves the player to act or a timer to start in their place. A pending
 * reload of the user data comes before the layout and then runs the same state again. The flags
 * isMovingScene and isSecretOpeningRequested keep a second tap or a second timer call from
 * requesting another state.
 */
#include "game/assets/AssetFileUtils.h"
#include "game/assets/AutoAsset.h"
#include "game/master/MasterData.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/net/identity/RegisterUser.h"
#include "game/platform/sdk/SdkJniHelper.h"
#include "game/platform/sdk/TDAdTracking.h"
#include "game/platform/sound/MenuSound.h"
#include "game/title/OpeningManager.h"
#include "game/title/look/TitleView.h"
#include "game/title/scene/OpeningScene.h"
#include "game/title/steps/Installation.h"
#include "game/title/steps/StateUpdateUserData.h"
#include "game/title/steps/catchUpWithPlayer.h"
#include "game/title/steps/runInBackground.h"
#include "game/userdata/UserData.h"
#include "game/userdata/appdata/AppData.h"
#include "game/userdata/appdata/AppDataVersion.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;
using enum TitleState;

namespace {

constexpr int CHANNEL_THAT_LOGS_IN_BY_ITSELF = 16;
constexpr float SECRET_OPENING_DELAY = 100;
constexpr char SECRET_OPENING_TIMER[] = "startSecretOpening";

// Runs on sceneQueue and therefore touches the stores alone, never the scene. doInit goes on when
// all three are loaded, since its callback already reads from them.
void loadStores()
{
    AppData::getInstance()->init();
    MasterData::getInstance()->initAll(MasterData::ROW_CACHE_SIZE);
    UserData::getInstance()->init();
}

// The first match wins. An updated app that isn't a first install shows RUZOR_UZ_EDOZO even over a
// stored choice; next comes the stored title, and an empty one leaves it to isEnd(). A fresh
// install with nothing stored and the opening unfinished thus gets VELMORIA_PLEX.
std::string chooseTitle()
{
    if (UserSettings::getIsAppUpdated() && !UserSettings::getIsFirstInstall())
        return ScenarioMaster::RUZOR_UZ_EDOZO;
    if (std::string chosen = UserSettings::getCurrentShownTitle(); !chosen.empty())
        return chosen;
    return OpeningManager::getInstance()->isEnd() ? ScenarioMaster::VELMORIA_PLEX_2 : ScenarioMaster::VELMORIA_PLEX;
}

// Nobody is there to answer an agreement dialog when the title starts by itself, so both consents
// must already be given. A saved run rules the automatic start out as well.
bool isSecretOpeningDue()
{
    return UserSettings::isStartSecretOpening() && UserSettings::alreadyAgreed()
        && UserSettings::getAgreedPrivacyPolicy() && !installation::hasSavedRun();
}

}

void OpeningScene::doInit()
{
    runInBackground(sceneQueue, loadStores, whileAlive(this, [this] {
        if (!AppDataVersion::getAutoAssetDataVersion().empty())
            autoasset::AutoAsset::getInstance()->setUrlPrefix(AssetFileUtils::getBaseAssetUrl());
        MasterData::releaseReplacedTables();
        OpeningManager::getInstance()->initialize();
        isMovingScene = false;
        request(SETUP_LAYOUT);
    }));
}

void OpeningScene::doSetupLayout()
{
    // Without an id there is no player whose data could be reloaded, so a set flag alone isn't
    // enough.
    if (!UserData::getInstance()->getID().empty() && OpeningManager::getInstance()->isUserDataReloadRequired)
        return reloadUserData();

    catchUpWithPlayer();
    currentShownTitle = chooseTitle();
    // Held in a member so that the loader outlives this call; buildView runs from its callback,
    // not from here.
    pictureLoader = AsyncResourceLoader::create();
    pictureLoader->initWithFiles(
        nullptr, [this] { buildView(); }, TitleView::getPictures(currentShownTitle, isReturnFromOpening));
}

void OpeningScene::buildView()
{
    const std::string userId = UserData::getInstance()->getID();
    TitleView::Settings settings{ currentShownTitle, userId, isReturnFromOpening, [this] { onStartTouch(); } };
    // With a login system the callback stays empty, and the view gets no way into SHOW_QA.
    if (!TDAdTracking::getInstance()->HasLoginSystem())
        settings.onQuestionPressed = [this] { onQuestionPressed(); };

    // A retry from INIT comes here a second time.
    if (view)
        view->removeFromParent();
    auto created = TitleView::create(std::move(settings));
    addChild(created);
    view = created;
    setAndroidBackKeyEnabled(true);
    request(SHOW_START_BUTTON);
}

void OpeningScene::reloadUserData()
{
    auto onResult = whileAlive(this, [this](const auto&, const std::vector<std::string>& prohibitedQuestIds) {
        OpeningManager::setProhibitedQuestIdList(prohibitedQuestIds);
        // Has to be cleared before enterAgain: doSetupLayout would otherwise come straight back
        // here and fetch the data over and over.
        OpeningManager::getInstance()->isUserDataReloadRequired = false;
        platformLoginState = PlatformLogin::NONE;
        enterAgain();
    });
    // With a dialog in between, a missing network can't spin the title round and round.
    Callback onFailure = whileAlive(this, [this] { failAndOfferRetry(SETUP_LAYOUT); });
    sceneQueue.async([onResult, onFailure] { StateUpdateUserData::update(onResult, onFailure); });
}

void OpeningScene::doShowStartButton()
{
    view->showStartButton();
    // On this channel the login begins as soon as the prompt is shown, without waiting for a tap.
    if (RegisterUser::getInstance()->getTDChannelIdNumber() == CHANNEL_THAT_LOGS_IN_BY_ITSELF) {
        SdkJniHelper::getInstance()->getLoginState();
        loginAndroid();
    }
    if (currentShownTitle == ScenarioMaster::VELMORIA_PLEX_2 && !isReturnFromOpening && isSecretOpeningDue())
        schedule(SECRET_OPENING_TIMER, SECRET_OPENING_DELAY, [this] { startSecretOpening(); });
}

// A title that is left alone starts by itself.
void OpeningScene::startSecretOpening()
{
    // An early return leaves the timer scheduled; it is removed only when the start really goes
    // ahead. The flag then keeps the automatic start to one per scene.
    if (!isWaitingForPlayer() || isSecretOpeningRequested || isShowingDialog())
        return;

    unschedule(SECRET_OPENING_TIMER);
    isSecretOpeningRequested = true;
    request(TAP_START_BUTTON);
}

void OpeningScene::onQuestionPressed()
{
    // The exchange tests and sets the flag in one go. A second tap before the frame enters SHOW_QA
    // finds it true and is dropped. The waiting check comes first, so a tap at the wrong time
    // doesn't set the flag.
    if (isWaitingForPlayer() && !std::exchange(isMovingScene, true))
        request(SHOW_QA);
}

void OpeningScene::doGooglePlay()
{
    MenuSound::play(MenuSound::DECIDE01);
}

}
