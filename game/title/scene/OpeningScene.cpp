#include "game/title/scene/OpeningScene.h"

#include "game/app/SceneManager.h"
#include "game/base/StringResource.h"
#include "game/base/translated.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/platform/host/SystemControl.h"
#include "game/platform/sdk/SdkJniHelper.h"
#include "game/platform/sdk/TDAdTracking.h"
#include "game/screens/decks/DeckManager.h"
#include "game/screens/garage/BikeGarageManager.h"
#include "game/title/OpeningManager.h"
#include "game/title/steps/AppState.h"
#include "game/title/steps/Installation.h"
#include "game/ui/dialogs/CommonDialog.h"

namespace korvan {

using namespace engine;
using enum TitleState;

namespace {

// The error dialog of this number gives up, and a fresh title counts from the start.
constexpr int MAX_ERROR_COUNT = 5;

}

bool OpeningScene::init(bool followsOpening)
{
    if (!SceneBase::init())
        return false;

    isReturnFromOpening = followsOpening;
    setSkipReboot(true);
    SdkJniHelper::getInstance()->setGoToTitleCallBack({});
    SceneManager::getInstance()->setForceReboot(false);
    SceneManager::getInstance()->resetRentalUnitMap();
    BattleResultManager::getInstance()->reset(true);
    DeckManager::getInstance()->reset();
    BikeGarageManager::getInstance()->reset();
    scheduleUpdate();

    if (!installation::loadPackagedTexts())
        AppState::getInstance()->goErrorState("文字列テーブルの初期化に失敗しました。");
    return true;
}

OpeningScene::~OpeningScene()
{
    SystemControl::getInstance()->setPowerSavingMode(true);
}

void OpeningScene::onEnter()
{
    SceneBase::onEnter();
    if (currentState == NONE && nextState == NONE)
        request(INIT);
}

void OpeningScene::update(float seconds)
{
    if (currentState == UPDATE_MASTER_DATA)
        updateMasterDataProgress();
    if (currentState == OPENING_BATTLE)
        request(OpeningManager::getInstance()->update(seconds).value_or(nextState));
    if (nextState != currentState)
        enter(nextState);
}

// Has the next frame run the current state's step once more.
void OpeningScene::enterAgain()
{
    request(std::exchange(currentState, NONE));
}

OpeningScene::Callback OpeningScene::requesting(TitleState state)
{
    return whileAlive(this, [this, state] { request(state); });
}

void OpeningScene::fail(const std::string& message, TitleState retry)
{
    errorMessage = message;
    retryState = retry;
    request(ERROR);
}

void OpeningScene::failAndOfferRetry(TitleState retry)
{
    fail(tableText("dialog_retry_minus_one"), retry);
}

// Touches and keys count only then: in any other state they would start a second run beside the first, or end it.
bool OpeningScene::isWaitingForPlayer() const
{
    const bool isAtPrompt = currentState == SHOW_START_BUTTON || currentState == IDLE || currentState == GOOGLE_PLAY;
    return isAtPrompt && nextState == currentState && !isStartTapped;
}

void OpeningScene::onAndroidBackKeyPressed()
{
    if (isShowingDialog())
        return SceneBase::onAndroidBackKeyPressed();

    const auto opening = OpeningManager::getInstance()->getCurrentState();
    const bool isTellingSecret =
        opening == OpeningManager::SECRET_NOVEL || opening == OpeningManager::SECRET_NOVEL_LAST;
    if (!isWaitingForPlayer() || isTellingSecret)
        return;

    if (TDAdTracking::getInstance()->UseSDKQuitGame())
        SdkJniHelper::getInstance()->exitSDK();
    else
        askToQuit();
}

void OpeningScene::askToQuit()
{
    auto dialog = CommonDialog::createYesNo(nullptr, translated("是否退出本游戏？"));
    dialog->setYesCallback([] { Director::getInstance().end(); });
    dialog->setDismissedCallback(whileAlive(this, [this] {
        if (isWaitingForPlayer())
            request(IDLE);
    }));
    dialog->show();
}

void OpeningScene::doWait()
{
    isMovingScene = false;
}

void OpeningScene::doBackToTitle()
{
    OpeningManager::getInstance()->returnToTitle(isReturnFromOpening);
}

void OpeningScene::doError()
{
    isStartTapped = false;
    std::string message = std::exchange(errorMessage, "");
    TitleState retry = std::exchange(retryState, BACK_TO_TITLE);
    if (++errorCount >= MAX_ERROR_COUNT || message.empty()) {
        message = tableText("dialog_back_to_title");
        retry = BACK_TO_TITLE;
    }
    auto dialog = CommonDialog::createNotice(nullptr, message, requesting(retry));
    dialog->setBackgroundOpacity(0);
    dialog->show();
}

}
