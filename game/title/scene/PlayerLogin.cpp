/*
 * Settles who is playing before the title goes on: the store's SDK names an account, the shared
 * RegisterUser identity keeps it, and the game server is asked about it. start() picks one of two
 * roads, and both run in the same order, SDK answer, stored account, login request, until they
 * meet in finishPlatformLogin(). title.isStartTapped shuts out a second SDK answer while a login
 * is under way. The refused user id in UserSettings links one refusal to the next. Callbacks that
 * use this object are wrapped in whileAlive, since the scene may go before an answer comes.
 */
#include "game/title/scene/PlayerLogin.h"

#include "game/base/LazyJSON.h"
#include "game/base/StringResource.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/net/identity/RegisterUser.h"
#include "game/net/identity/forgetPlayer.h"
#include "game/platform/sdk/SdkJniHelper.h"
#include "game/platform/sdk/TDAdTracking.h"
#include "game/title/OpeningManager.h"
#include "game/title/adoptPlayer.h"
#include "game/title/look/TitleView.h"
#include "game/title/scene/OpeningScene.h"
#include "game/title/scene/TitleMachine.h"
#include "game/title/scene/loseRefusedPlayer.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;
using enum TitleState;
using Refusal = GameServerRequest::Refusal;

namespace {

// Only a store with a login system and this channel number takes the publisher's road. Either one
// alone leads to loginAndroid().
constexpr int PUBLISHER_CHANNEL = 2;

RegisterUser& identity()
{
    return *RegisterUser::getInstance();
}

bool hasLoginSystem()
{
    return TDAdTracking::getInstance()->HasLoginSystem();
}

// Has to run before a request is created, because the request builders read the account back from
// identity() and not from the SDK's answer.
void storeAccount(const LoginResult& login)
{
    identity().setChannelId(login.channelId);
    identity().setChannelAccessId(login.channelAccessId);
    identity().setChannelUsername(login.channelUsername);
    identity().setChannelToken(login.channelToken);
}

// One account's player isn't another's.
void switchDeviceTo(const std::string& account)
{
    UserData* userData = UserData::getInstance();
    if (userData->getChannelUserName() == account)
        return;

    // The account name is written after the old player is forgotten, so what stays on the device
    // is the new account's. The same account again returns above and keeps its player.
    forgetPlayer();
    userData->setChannelUserName(account);
}

std::string userIdIn(const GameServerRequest& answer)
{
    return LazyJSON::getStringByPath(answer.getResponse().get(), "user_id");
}

// Shared by both roads. The account name is a parameter because the publisher's road sends an
// empty one, while the other sends the channel's user name.
std::shared_ptr<GameServerRequest> createLoginRequest(const std::string& accountName)
{
    auto request = std::make_shared<GameServerRequest>("user/login");
    request->addParam("account", identity().getChannelAccessId());
    request->addParam("account_name", accountName);
    request->addParam("platform_token", identity().getChannelToken());
    request->addParam("device_id", identity().getDeviceId());
    request->setForceBlankSignature();
    return request;
}

std::shared_ptr<GameServerRequest> createRegisterRequest()
{
    auto request = std::make_shared<GameServerRequest>("user/register");
    request->addParam("platform_id", identity().getChannelIdNumber());
    request->addParam("device_id", identity().getDeviceId());
    request->addParam("token", identity().getPublicKeyPem());
    request->addParam("account", identity().getChannelAccessId());
    request->addParam("account_name", identity().getChannelUsername());
    request->addParam("platform_name", identity().getChannelId());
    request->addParam("platform_token", identity().getChannelToken());
    request->addParam("is_guest", identity().IsGuest());
    return request;
}

void reportRegistration(const std::string& userId)
{
    // Each registration is reported to the tracking, but only the two channels named below also
    // get role data through the SDK.
    TDAdTracking::getInstance()->RegisterUser(userId);
    if (identity().getChannelId() != "qihoo" && identity().getChannelId() != "acfun")
        return;

    RoleParams role;
    identity().GetRoleParams(&role);
    // Set after GetRoleParams() has filled the role, or these two values could be overwritten.
    role.submitState = RoleParams::REGISTERED;
    role.friendList = RoleParams::NONE;
    SdkJniHelper::getInstance()->submitRoleData(role);
}

// What to tell about a refusal that isn't said to pass. Unless the server doesn't know the player, it may pass all the
// same, so only a second one in a row costs them the game on this phone.
std::string answerRefusal(const GameServerRequest& refused)
{
    // For example, the first refusal of player "7" stores "7" and returns the server's text. If
    // the next one finds "7" stored, loseRefusedPlayer() takes the player off. A login that
    // succeeds in between clears the id, and the count starts again.
    const std::string playerId = UserData::getInstance()->getID();
    if (refused.getRefusal() == Refusal::UnknownPlayer || UserSettings::getRefusedUserId() == playerId)
        return loseRefusedPlayer(refused);

    UserSettings::setRefusedUserId(playerId);
    return refused.getErrorText();
}

// It no longer names a player who has gone.
void openFreshTitle()
{
    Director::getInstance().popToRootScene();
    Director::getInstance().replaceScene(OpeningScene::create(false));
}

// A refusal may come without an error that could be told.
void tellAndOpenFreshTitle(const std::string& text)
{
    CommonDialog::createNotice(nullptr, text.empty() ? tableText("dialog_error_connect_failed") : text, openFreshTitle)
        ->show();
}

void returnToTitleWhenSdkAsks()
{
    // Serves one request and then removes itself, so each accepted login sets it anew. It uses
    // nothing but singletons and therefore needs no whileAlive: the SDK may ask long after this
    // title has gone.
    SdkJniHelper::getInstance()->setGoToTitleCallBack([] {
        OpeningManager::getInstance()->returnToTitle(false);
        SdkJniHelper::getInstance()->setGoToTitleCallBack({});
    });
}

}

void PlayerLogin::start()
{
    if (hasLoginSystem() && identity().getTDChannelIdNumber() == PUBLISHER_CHANNEL)
        loginZELMAR();
    else
        loginAndroid();
}

// The road of most stores

void PlayerLogin::loginAndroid()
{
    title.view->hideQuestionButton();
    // ASKING_SDK doesn't return here. A cancelled SDK login gives no answer, so another touch has
    // to be able to ask again.
    if (platformLoginState == PlatformLogin::ASKING_SERVER)
        return;
    if (platformLoginState == PlatformLogin::DONE)
        return title.request(TAP_START_BUTTON);

    platformLoginState = PlatformLogin::ASKING_SDK;
    SdkJniHelper::getInstance()->login(
        whileAlive(&title.scene, [this](const LoginResult& login) { onAccountChosen(login); }));
}

void PlayerLogin::onAccountChosen(const LoginResult& login)
{
    // Several SDK logins may be open after repeated touches. The first accepted answer sets
    // isStartTapped, which makes this test fail for the others.
    if (!title.isWaitingForPlayer())
        return;
    storeAccount(login);
    // A store without a login system, or a guest, plays under the device id, so an empty access id
    // is no failure there. With a login system and no guest, an empty one ends here: isStartTapped
    // is still false, and the next touch asks the SDK again.
    const bool playsAsDevice = !hasLoginSystem() || identity().IsGuest();
    const bool hasFailed = !playsAsDevice && login.channelAccessId.empty();
    if (hasFailed)
        return;

    title.isStartTapped = true;
    platformLoginState = PlatformLogin::ASKING_SERVER;
    returnToTitleWhenSdkAsks();
    // Either branch must come before the request. The first replaces the access id just stored,
    // which the request sends as "account". The second may forget the player, whose id decides
    // whether a request is sent at all.
    if (playsAsDevice)
        identity().setChannelAccessId(identity().getDeviceId());
    else
        switchDeviceTo(login.channelAccessId);
    gameserverLoginAndroid();
}

void PlayerLogin::gameserverLoginAndroid()
{
    // Without a player there is nobody to log in, so the title goes on at once.
    if (UserData::getInstance()->getID().empty())
        return finishPlatformLogin();

    auto login = createLoginRequest(identity().getChannelUsername());
    login->addParam("is_guest", identity().IsGuest());
    auto onSuccess = whileAlive(&title.scene, [this](GameServerRequest& answer) {
        // The server may know the account by another player than the device does, and its answer
        // wins. An answer without an id leaves the present player in place.
        if (const std::string userId = userIdIn(answer); !userId.empty() && userId != UserData::getInstance()->getID())
            adoptPlayer(userId);
        finishPlatformLogin();
    });
    LoadingLayer::send(login, onSuccess, whileAlive(&title.scene, [this](auto& failed) { onAccountRefused(failed); }));

    if (!OpeningManager::getInstance()->isEnd())
        identity().setRegistered(true);
}

void PlayerLogin::onAccountRefused(GameServerRequest& refused)
{
    // The later steps meet a maintenance or an outdated version again, and know what to do about it.
    if (refused.getRefusal() == Refusal::Passing)
        return finishPlatformLogin();

    // A failure that is no refusal, such as a lost connection, passes an empty text and gets the
    // general connection message. It doesn't count towards the two refusals.
    tellAndOpenFreshTitle(refused.isRefused() ? answerRefusal(refused) : "");
}

void PlayerLogin::finishPlatformLogin()
{
    // DONE lets a later loginAndroid() skip the SDK and the server until forget() is called.
    platformLoginState = PlatformLogin::DONE;
    UserSettings::removeRefusedUserId();
    title.request(TAP_START_BUTTON);
}

// The road of the publisher's own store

void PlayerLogin::loginZELMAR()
{
    SdkJniHelper::getInstance()->login(whileAlive(&title.scene, [this](const LoginResult& login) {
        // An empty access id is dropped with isStartTapped still false, so the player can touch
        // start again.
        if (login.channelAccessId.empty() || !title.isWaitingForPlayer())
            return;
        title.isStartTapped = true;
        returnToTitleWhenSdkAsks();
        storeAccount(login);
        gameserverLoginZELMAR();
    }));
}

void PlayerLogin::gameserverLoginZELMAR()
{
    auto login = createLoginRequest("");
    login->addParam("files_dir", SdkJniHelper::getInstance()->getFilesDir());

    auto onSuccess = whileAlive(&title.scene, [this](GameServerRequest& answer) {
        UserData* userData = UserData::getInstance();
        const std::string account = identity().getChannelAccessId();
        // The player stays only if both the account and the server's id match those on the device.
        // Otherwise they are forgotten, and unlike on the other road the answered id isn't adopted
        // here.
        if (userData->getChannelUserName() != account || userData->getID() != userIdIn(answer))
            forgetPlayer();
        userData->setChannelUserName(account);
        finishPlatformLogin();
    });
    LoadingLayer::send(
        login, onSuccess, whileAlive(&title.scene, [this](auto& failed) { onPublisherLoginRefused(failed); }));
}

void PlayerLogin::onPublisherLoginRefused(GameServerRequest& refused)
{
    // Only a refusal for good is counted and leads to a fresh title. Everything else returns to
    // the start button of this one.
    if (refused.isRefusedForGood())
        return tellAndOpenFreshTitle(answerRefusal(refused));

    if (refused.isRefused())
        UserSettings::removeRefusedUserId(); // what passes for everybody comes between two refusals of this player
    const std::string text = refused.isRefused() ? refused.getErrorText() : tableText("dialog_error_connect_failed");
    CommonDialog::createNotice(nullptr, text, whileAlive(&title.scene, [this] {
        // Without this reset isWaitingForPlayer() would stay false, and the SDK's next answer
        // would be dropped.
        title.isStartTapped = false;
        title.request(SHOW_START_BUTTON);
    }))->show();
}

// The game server's new player

void PlayerLogin::DoRegisterUserAndroid()
{
    auto onSuccess = whileAlive(&title.scene, [this](GameServerRequest& answer) {
        const std::string userId = userIdIn(answer);
        // An answer without an id is a failure even though the request itself succeeded, as there
        // is nobody to adopt.
        if (userId.empty())
            return title.request(REGISTER_USER_FAILURE);

        // The player is adopted before success is requested, so the state that follows starts with
        // them in place.
        adoptPlayer(userId);
        reportRegistration(userId);
        title.request(REGISTER_USER_SUCCESS);
    });
    HttpClient::getInstance()->send(createRegisterRequest(), onSuccess,
        whileAlive(&title.scene, [this](auto&) { title.request(REGISTER_USER_FAILURE); }));
}

}
