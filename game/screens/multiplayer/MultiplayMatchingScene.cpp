/*
 * Takes the player from the first server request to a working lobby or straight into a room, by
 * way of a small state machine. While it loads, callbacks from the server and the relay only
 * request a state, and update() enters it through the table STEPS. The usual path is REFRESH_DATA,
 * LOBBY_TUTORIAL for a newcomer, CONNECT, CONNECTED and IDLE, where the loading layer goes away.
 * The wish handed to init() decides between the lobby and a room created at once. The relay is a
 * singleton shared with other screens, so the scene sets its callbacks anew once connected and
 * disconnects on leaving.
 */
#include "game/screens/multiplayer/MultiplayMatchingScene.h"

#include "game/app/openScreen.h"
#include "game/app/web/WebViewLayer.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/flow/RoomDialogs.h"
#include "game/master/music/MusicMaster.h"
#include "game/master/quests/QuestMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/screens/decks/DeckManager.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/multiplayer/MultiplayRoomSettingDialog.h"
#include "game/screens/multiplayer/lobby/MultiplayLobbyLayer.h"
#include "game/screens/multiplayer/lobby/MultiplayLobbyMenuLayer.h"
#include "game/screens/multiplayer/lobby/MultiplayRoomFilterDialog.h"
#include "game/screens/multiplayer/room/MultiplayRoomLayer.h"
#include "game/ui/dialogs/CommonDialog.h"

namespace korvan {

using namespace engine;

namespace {
constexpr char LOBBY_MUSIC[] = "with_multimenu";
// Names the timer that connect() starts and showLobby() stops.
constexpr char GUARD[] = "guard";
constexpr float PATIENCE_SECONDS = 10; // for the first list of rooms
}

std::string RoomWish::getQuestId() const
{
    return quest ? quest->quest->getID() : "";
}

void MultiplayMatchingScene::getRequiredAssets(AssetNames& files)
{
    MultiplayLobbyLayer::getRequiredAssets(files);
    MultiplayLobbyMenuLayer::getRequiredAssets(files);
    MultiplayRoomLayer::getRequiredAssets(files);
    MultiplayRoomFilterDialog::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    WebViewLayer::getRequiredAssets(files);
    // Only the dialog's own files: its getRequiredAssets() calls this method, and the two would
    // recurse without end.
    MultiplayRoomSettingDialog::getOwnAssets(files);
    getLessonAssets(files);
    if (const auto music = getNamed<MusicMaster>(LOBBY_MUSIC))
        music->getRequiredAssets(files);
}

void MultiplayMatchingScene::push(const RoomWish& wish)
{
    openScreen<MultiplayMatchingScene>(wish);
}

bool MultiplayMatchingScene::init(const AssetToken& granted, const RoomWish& wished)
{
    if (!SceneBase::init(granted))
        return false;
    // Has to be stored before buildLobby(), which reads it.
    wish = wished;
    if (!wish.quest)
        BattleResultManager::getInstance()->setIsMultiplayLobby(true);
    buildLobby();
    // This only asks for the state; the first update() enters it.
    state.request(MatchingState::REFRESH_DATA);
    scheduleUpdate();
    return true;
}

// Whatever has taken the scene away: only a run that has started needs the connection any longer.
MultiplayMatchingScene::~MultiplayMatchingScene()
{
    auto* relay = PhotonManager::getInstance();
    // A scene that didn't get as far as connect() leaves alone a connection it hasn't opened.
    if (hasConnected && relay->getState() != PhotonState::QUEST_STARTING)
        relay->dissConnect();
}

void MultiplayMatchingScene::buildLobby()
{
    // Wraps a method for a button: the tap is dropped while the scene is busy, and otherwise the
    // method runs in the next frame if the scene still exists. Whether it is busy is decided at
    // the tap, not in that next frame.
    const auto unlessBusy = [this](void (MultiplayMatchingScene::*show)()) {
        return [this, show] {
            if (canPressButtonState())
                moveInNextFrame(whileAlive(this, [this, show] { (this->*show)(); }));
        };
    };
    lobby = add(MultiplayLobbyLayer::create(token, wish.getQuestId(),
        { .onBack = [this] { leaveLobby(); },
            .onHome =
                [] {
                    PhotonManager::getInstance()->dissConnect();
                    BattleResultManager::getInstance()->setIsMultiplayLobby(false);
                },
            .onCreateRoom = [this] { onCreateRoomPressed(); },
            .onJoinRoom = [this](const std::string& roomNo) { joinRoom(roomNo); },
            .onFilter = unlessBusy(&MultiplayMatchingScene::showFilterDialog),
            .onHelp = unlessBusy(&MultiplayMatchingScene::showHelp) }));
    if (wish.createRoomOnConnect)
        addChild(ColorLayer::create({ 0, 0, 0, 255 })); // the lobby isn't what the player came for
}

// The states

struct MultiplayMatchingScene::Step {
    MatchingState state;
    void (MultiplayMatchingScene::*enter)();
};

// A state that is requested needs a row here, because update() uses the search result without a
// check. NONE has no row and so can't be requested.
const MultiplayMatchingScene::Step MultiplayMatchingScene::STEPS[] = {
    { MatchingState::IDLE, &MultiplayMatchingScene::hideLoading },
    { MatchingState::REFRESH_DATA, &MultiplayMatchingScene::refreshData },
    { MatchingState::LOBBY_TUTORIAL, &MultiplayMatchingScene::startMultiPlayLobbyTutorial },
    { MatchingState::CONNECT, &MultiplayMatchingScene::connect },
    { MatchingState::CONNECTED, &MultiplayMatchingScene::showLobby },
    { MatchingState::DISCONNECTED, &MultiplayMatchingScene::showDisconnectDialog },
    { MatchingState::ROOM_TUTORIAL, &MultiplayMatchingScene::startMultiPlayRoomTutorial },
};

void MultiplayMatchingScene::update(float)
{
    // A step runs only in a frame in which enter() yields a state, not in each frame the state
    // lasts.
    if (const auto entered = state.enter())
        (this->*std::ranges::find(STEPS, *entered, &Step::state)->enter)();
}

bool MultiplayMatchingScene::canPressButtonState() const
{
    // Looks at the requested state, not the entered one, so the buttons are blocked from the
    // request on, even before its step has run.
    const MatchingState now = state.requested();
    return now != MatchingState::LOBBY_TUTORIAL && now != MatchingState::REFRESH_DATA && now != MatchingState::CONNECT;
}

void MultiplayMatchingScene::showLoading()
{
    // One layer serves the whole loading phase: going from "executing" to "succeeded" only changes
    // its text.
    if (loadingLayer)
        return;
    loadingLayer = LoadingLayer::create();
    loadingLayer->show(this);
}

void MultiplayMatchingScene::loadingMessage(const char* statusKey)
{
    showLoading();
    loadingLayer->setMessageAndStatue(tableText("multiplay_loading_layer.message"),
        tableText(std::string("multiplay_loading_layer.status.") + statusKey));
}

void MultiplayMatchingScene::hideLoading()
{
    // The member is emptied before the layer is dismissed, so a second call does nothing and a
    // later showLoading() makes a new layer.
    if (const auto shown = std::exchange(loadingLayer, nullptr))
        shown->dismiss();
}

void MultiplayMatchingScene::refreshData()
{
    loadingMessage("executing");
    DeckManager::getInstance()->saveLeftChange(); // a room that closed may have led past the save
    const auto onRefreshed = [this](GameServerRequest&) {
        state.request(shouldStartMultiPlayLobbyTutorial() ? MatchingState::LOBBY_TUTORIAL : MatchingState::CONNECT);
    };
    const auto onFailed = [this](GameServerRequest& failed) {
        // No connection is tried after a failure. IDLE takes the loading layer away, and the error
        // handling leads home.
        state.request(MatchingState::IDLE);
        failed.handleErrors([](bool) { HomeScene::returnToHome(); }, true, false);
    };
    HttpClient::getInstance()->send(std::make_shared<GameServerRequest>("multi/quest/refresh_data"),
        whileAlive(this, onRefreshed), whileAlive(this, onFailed));
}

void MultiplayMatchingScene::connect()
{
    loadingMessage("executing");
    // Set before the attempt and not on success, so that the destructor also ends one that is
    // still under way.
    hasConnected = true;
    auto* relay = PhotonManager::getInstance();
    const auto onConnected = [this, relay] {
        relay->setIsRaid(false);
        // Being connected isn't enough, as the lobby needs rooms to show: CONNECTED waits for the
        // first list. If none comes within 10 seconds, the timer below treats the connection as
        // lost.
        relay->callbacks.onRoomListUpdated = whileAlive(this, [this] { state.request(MatchingState::CONNECTED); });
        scheduleOnce(GUARD, PATIENCE_SECONDS, [this] { state.request(MatchingState::DISCONNECTED); });
    };
    relay->connectToPhotonCloud(
        whileAlive(this, onConnected), whileAlive(this, [this] { state.request(MatchingState::DISCONNECTED); }));
}

void MultiplayMatchingScene::showLobby()
{
    // Left running, the timer would report a lost connection 10 seconds after connecting, in the
    // middle of the lobby.
    unschedule(GUARD);
    loadingMessage("succeeded");
    PhotonManager::getInstance()->setState(PhotonState::IN_LOBBY);
    // Assigning the whole set also clears onRoomListUpdated, which would otherwise request
    // CONNECTED again with each later list.
    PhotonManager::getInstance()->callbacks = {
        .onDisconnected = whileAlive(this, [this] { showDisconnectDialog(); }),
    };
    // Returns before IDLE is requested, so the loading layer stays up while the room is created.
    // Such a wish must name a quest, as it is dereferenced here.
    if (wish.createRoomOnConnect)
        return createRoom(*wish.quest, wish.roomMessageId, wish.isRoomPublic);
    lobby->updateRoomList();
    state.request(MatchingState::IDLE);
}

// It leads home, so nothing else is left to wait for.
void MultiplayMatchingScene::showDisconnectDialog()
{
    // A loss can be reported by the state machine and by onDisconnected. The flag is set before
    // the disconnect below, so a report which that sets off ends here.
    if (std::exchange(isConnectionLost, true))
        return;
    PhotonManager::getInstance()->dissConnect();
    hideLoading();
    roomDialogs::showFailure("dialog_disconnect_multiplay");
}

void MultiplayMatchingScene::showHelp()
{
    WebViewLayer::showPage(token, WebViewLayer::MULTI_HELP);
}

void MultiplayMatchingScene::showFilterDialog()
{
    const auto dialog = MultiplayRoomFilterDialog::create(token, wish.quest.has_value());
    // Tied to the lobby and not to the scene, as a room may have taken the lobby's place by the
    // time the dialog calls.
    dialog->setNeedUpdateCallback(whileAlive(lobby, [this] { lobby->updateRoomListWithLoading(); }));
    dialog->setWillDismissCallback(whileAlive(lobby, [this] { lobby->updateFilterButton(); }));
    dialog->show();
}

// Coming and going

void MultiplayMatchingScene::onEnter()
{
    SceneBase::onEnter();
    // A depth of 1 means that no scene lies beneath to return to, and leaveLobby() then goes home
    // instead of popping.
    depth = Director::getInstance().getSceneCount();
}

void MultiplayMatchingScene::onEnterTransitionDidFinish()
{
    SceneBase::onEnterTransitionDidFinish();
    // Stays null, and the current music goes on, if the wish is for no music or the piece isn't
    // found.
    if (const auto music = wish.playLobbyMusic ? getNamed<MusicMaster>(LOBBY_MUSIC) : nullptr)
        BgmEngine::getInstance()->play(token, music);
}

void MultiplayMatchingScene::showLatestHeader()
{
    if (lobby)
        lobby->showLatestHeader();
}

void MultiplayMatchingScene::onAndroidBackKeyPressed()
{
    if (!canPressButtonState() || !isBackKeyAllowed())
        return;
    // What lies on top goes first: an open layer, then the room, then the lobby. The lobby can be
    // left by this key only after IDLE has been entered, not merely requested.
    if (getTopBackableLayer())
        SceneBase::onAndroidBackKeyPressed();
    else if (room)
        room->onBackPressed();
    else if (lobby && state.lastEntered() == MatchingState::IDLE) {
        playBackKeySound();
        leaveLobby();
    }
}

void MultiplayMatchingScene::leaveLobby()
{
    // The connection and the flag are cleared first, whichever of the three ways out is taken. A
    // callback that was set wins over the scene below.
    PhotonManager::getInstance()->dissConnect();
    BattleResultManager::getInstance()->setIsMultiplayLobby(false);
    if (backPressedCallback)
        callIfSet(backPressedCallback);
    else if (depth > 1)
        Director::getInstance().popScene();
    else
        HomeScene::returnToHome();
}

}
