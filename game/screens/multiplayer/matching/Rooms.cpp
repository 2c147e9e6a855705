// From the lobby into a room, and out of it.
#include "engine/relay/Room.h"
#include "game/app/openScreen.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/StringResource.h"
#include "game/battle/room/PhotonManager.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/story/ChapterMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/screens/multiplayer/MultiplayMatchingScene.h"
#include "game/screens/multiplayer/MultiplayRoomSettingDialog.h"
#include "game/screens/multiplayer/lobby/MultiplayLobbyLayer.h"
#include "game/screens/multiplayer/lobby/MultiplayLobbyMenuLayer.h"
#include "game/screens/multiplayer/room/MultiplayRoomLayer.h"
#include "game/screens/quest/questRefusals.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/removeAndForget.h"

namespace korvan {

using namespace engine;

// A matching scene that still shows its lobby creates the room itself. Otherwise, also when it is
// already in a room and has forgotten its lobby, a new scene is pushed that creates the room once
// connected.
void MultiplayMatchingScene::openRoom(const QuestChoice& quest, const std::string& messageId, bool isPublic)
{
    auto* running = runningSceneAs<MultiplayMatchingScene>();
    if (running && running->lobby)
        return running->createRoom(quest, messageId, isPublic);
    push({ .quest = quest,
        .createRoomOnConnect = true,
        .playLobbyMusic = false,
        .roomMessageId = messageId,
        .isRoomPublic = isPublic });
}

// Without a quest in the wish the player picks one from the menu first. With one, the room's
// settings open only if the stamina suffices.
void MultiplayMatchingScene::onCreateRoomPressed()
{
    if (!wish.quest)
        MultiplayLobbyMenuLayer::create(token)->showWithBlack();
    else if (checkStamina(token, wish.quest->stamina))
        MultiplayRoomSettingDialog::open(*wish.quest);
}

// The scenario, chapter, section and quest of the choice must all be set, as their ids are read
// here. Both callbacks are tied to this scene, which may be gone before the relay answers.
void MultiplayMatchingScene::createRoom(const QuestChoice& quest, const std::string& messageId, bool isPublic)
{
    loadingMessage("executing");
    PhotonManager::getInstance()->createRoom(whileAlive(this, [this] { enterRoom(); }),
        whileAlive(this, [this] { showDisconnectDialog(); }), quest.scenario->getID(), quest.chapter->getID(),
        quest.section->getID(), quest.quest->getID(), messageId, isPublic);
}

void MultiplayMatchingScene::joinRoom(const std::string& roomNo)
{
    showLoading();
    PhotonManager::getInstance()->joinRoom(
        whileAlive(this, [this] { enterRoom(); }), whileAlive(this, [this] { onJoinFailed(); }), roomNo);
}

void MultiplayMatchingScene::onJoinFailed()
{
    hideLoading();
    // Putting the state back to IN_LOBBY below would claim a connection that no longer exists.
    if (isConnectionLost)
        return;
    PhotonManager::getInstance()->setState(PhotonState::IN_LOBBY);
    // The connection ends with a room that closes while the guest still comes in.
    const auto goOn = whileAlive(lobby, [this] {
        // The state was set to IN_LOBBY before the dialog opened. If it differs when the dialog
        // closes, the connection has changed meanwhile, and the scene is built anew instead of
        // refreshing its list.
        if (PhotonManager::getInstance()->getState() == PhotonState::IN_LOBBY)
            lobby->updateRoomListWithLoading();
        else
            onLeaveRoom();
    });
    CommonDialog::create(token, tableText("dialog_failed_join_room"), goOn)->show();
}

// Creating and joining meet here. The lobby stays until showRoom has the files for the room.
void MultiplayMatchingScene::enterRoom()
{
    AssetNames files;
    MultiplayRoomLayer::getRequiredAssets(files);
    AssetFileUtils::prepareAssets(files, whileAlive(this, [this](const AssetToken& granted) { showRoom(granted); }));
}

// The room may have gone while its files were fetched.
void MultiplayMatchingScene::showRoom(const AssetToken& granted)
{
    hideLoading();
    auto* relay = PhotonManager::getInstance();
    if (!relay->isInRoom())
        return showDisconnectDialog();
    // A closed room takes no more guests, so the player leaves it, and the notice leads back by
    // way of onLeaveRoom.
    if (!relay->getCurrentRoom()->getIsOpen()) {
        relay->leaveRoom();
        relay->dissConnect();
        return CommonDialog::createNotice(token, tableText("dialog_failed_join_room"), whileAlive(this, [this] {
            onLeaveRoom();
        }))->show();
    }

    const auto layer = MultiplayRoomLayer::create(granted,
        { .onLeft = whileAlive(this, [this] { onLeaveRoom(); }),
            .onConnectionLost = whileAlive(this, [this] { showDisconnectDialog(); }) });
    // Forgetting the lobby matters as much as removing it: openRoom takes a set pointer as a sign
    // that the lobby is showing.
    removeAndForget(lobby);
    room = add(layer);
    // Walks over a copy, because a menu that is dismissed may leave the list of children during
    // the loop.
    for (const Ref<Node>& child : std::vector(getChildren())) {
        if (auto* menu = dynamic_cast<AbsMenuLayer*>(child.get()))
            menu->dismissSilently();
    }
    state.request(shouldStartMultiPlayRoomTutorial() ? MatchingState::ROOM_TUTORIAL : MatchingState::IDLE);
}

// Other scenes may lie over this one, such as the deck editor.
void MultiplayMatchingScene::onLeaveRoom()
{
    Director& director = Director::getInstance();
    // With a depth of 2 and four scenes on the stack, two are popped and this one is on top again.
    while (director.getSceneCount() > depth)
        director.popScene();
    // This scene was pushed just to open a room, so there is no lobby to go back to, and it goes
    // as well.
    if (wish.createRoomOnConnect)
        return director.popScene();

    // Keeps the relay from calling into this scene while the files for its successor are fetched.
    PhotonManager::getInstance()->callbacks = {};
    openScreen(this, filesOf<MultiplayMatchingScene>(), [this](const AssetToken& granted) {
        // The successor starts with the same wish, but the back callback isn't part of it and has
        // to be handed over separately.
        const auto next = create(granted, wish);
        next->setMultiLobbyBackPressedCallback(backPressedCallback);
        Director::getInstance().replaceScene(next);
    });
}

}
