/*
 * Runs the screen of a multiplayer room on top of the PhotonManager singleton. init builds the
 * nodes first, fills them from the room's offer and properties, and then registers the room
 * callbacks, which write to those nodes. From there on, changes come in by three ways: room
 * callbacks, touches, and update, which lays out a changed player list and notices a lost room.
 * The ways out of the room all set hasEnded, and most test it in the same step, so that the owner
 * is not told twice. Player commands ask canAct first, which also refuses them while a quest is
 * starting.
 */
#include "game/screens/multiplayer/room/MultiplayRoomLayer.h"

#include "engine/relay/Hashtable.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/flow/RoomDialogs.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/rooms/RoomMessageMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/playEffect.h"
#include "game/screens/multiplayer/room/MultiplayRoomPlayerNode.h"
#include "game/ui/DoubleTapCover.h"
#include "game/ui/UIUtil.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/UIBackgroundNode.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;
using Key = RoomKeys;

namespace {

// Node tags of the MultiRoom layout. A name without a number is one more than the name above it:
// QUEST_NAME is 2, START_LABEL 14, RECRUITING 17 and DIFFICULTY_BASE 25. A name inserted above one
// of these shifts it to another node.
enum Tag {
    LEAVE = 1,
    QUEST_NAME,
    CANCEL_LABEL = 5,
    MESSAGE = 11,
    CANCEL = 13,
    START_LABEL,
    START = 16,
    RECRUITING,
    DIFFICULTY = 20,
    MAKE_PUBLIC = 24,
    DIFFICULTY_BASE,
    READY_LABEL = 35,
    READY = 37,
    MAKE_PUBLIC_AREA = 39,
};
enum Z { BACKGROUND_Z = 1, CONTENT_Z = 3 };

}

void MultiplayRoomLayer::getRequiredAssets(AssetNames& files)
{
    UIBackgroundNode::getRequiredAssets(files);
    MultiplayRoomPlayerNode::getRequiredAssets(files);
    RoomStamps::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::MultiRoom, Resources::Background::MultiLobbyAgain, Resources::Sound::MultiJoin);
}

bool MultiplayRoomLayer::init(const AssetToken& granted, Callbacks asked)
{
    token = granted;
    callbacks = std::move(asked);
    const auto* room = PhotonManager::getInstance();
    // May be null. init succeeds all the same, showQuest leaves the name blank, and the first
    // update treats the missing quest like a lost connection.
    quest = QuestMaster::get(room->getRoomOffer().getText(Key::pRoomQuestKey));
    buildContent();
    showQuest();
    showRole();
    listenToRoom();
    updatePlayerList();
    scheduleUpdate();
    return true;
}

void MultiplayRoomLayer::buildContent()
{
    addBackdrop(*this, token, Resources::Background::MultiLobbyAgain, BACKGROUND_Z);
    layout = addScreenLayout(*this, token, Resources::Layout::MultiRoom, CONTENT_Z);
    // Both are optionals because they need the finished layout, which does not exist when the
    // layer is constructed.
    stamps.emplace(token, *layout);
    multiSkillWindow.emplace(*layout);

    onTap(LEAVE, &MultiplayRoomLayer::onBackPressed);
    onTap(CANCEL, &MultiplayRoomLayer::onCancelPressed);
    onTap(READY, &MultiplayRoomLayer::onReadyRoomPressed);
    onTap(START, &MultiplayRoomLayer::onQuestStartPressed);
    // Ended and cancelled do the same work. Without the second, a touch taken away by the system
    // would leave the window open and isTouched set, and beginTouch would refuse each later touch.
    addListener({ .swallows = true,
        .onBegan = [this](const Touch& touch) { return beginTouch(touch); },
        .onEnded =
            [this](const Touch&) {
                isTouched = false;
                multiSkillWindow->hide();
            },
        .onCancelled =
            [this](const Touch&) {
                isTouched = false;
                multiSkillWindow->hide();
            } });
}

void MultiplayRoomLayer::onTap(int button, void (MultiplayRoomLayer::*handler)())
{
    layout->onTap(button, [this, handler] { (this->*handler)(); });
}

void MultiplayRoomLayer::showQuest()
{
    const relay::Hashtable& offer = PhotonManager::getInstance()->getRoomOffer();
    const auto message = RoomMessageMaster::get(offer.getText(Key::pRoomMessageIdKey));
    layout->write(MESSAGE, message ? message->getRoomMessage() : "");
    showRecruiting(PhotonManager::getInstance()->getRoomProperty().getBool(Key::pRoomIsPublicKey));

    const bool hasLevels = quest && quest->getQuestDifficultyMaster();
    layout->child(DIFFICULTY_BASE)->setVisible(hasLevels);
    // The blank level and the plain name are written first, so the early return below leaves a
    // complete screen. A quest with levels overwrites both.
    layout->write(DIFFICULTY, "");
    layout->write(QUEST_NAME, quest ? quest->getName() : "");
    if (quest)
        BattleResultManager::getInstance()->setSelectedQuestId(quest->getID());
    // difficulty then keeps its initial -1, which askForStart sends as it is.
    if (!hasLevels)
        return;
    difficulty = offer.getInt(Key::pRoomDifficultyKey);
    layout->write(DIFFICULTY, std::to_string(difficulty));
    layout->write(QUEST_NAME, tableText("multiplay_difficulty_quest_name", quest->getName(), difficulty));
}

// The role stays what it is: a room ends with its host.
void MultiplayRoomLayer::showRole()
{
    auto* room = PhotonManager::getInstance();
    isHost = room->isRoomMaster();
    // A host counts as ready from the beginning, while a guest starts as not ready and has to
    // press the button.
    room->setIsReadyOnRoom(isHost);
    // Has to come before the host's buttons are hidden: it makes READY and READY_LABEL visible,
    // and for a host the call below takes them away again.
    showReadiness(false);
    layout->setChildrenVisible({ START, START_LABEL }, isHost);
    if (isHost)
        layout->hideChildren({ READY, READY_LABEL });
    // beginTouch reads this visibility as leave to open the room, so hiding the node also turns
    // off its touch area.
    layout->child(MAKE_PUBLIC)->setVisible(isHost && !UserSettings::isMultiplayRoomPublic());
    UIUtil::runSwingRepeatedly(layout->child(MAKE_PUBLIC), true);
}

void MultiplayRoomLayer::listenToRoom()
{
    const auto onMemberChanged = [this] {
        playEffect(token, Resources::Sound::MultiJoin);
        isPlayerListOld = true;
    };
    const auto onStamp = [this](const std::string& stampId, int playerIndex, int) {
        // A player's index in the room is not a seat on the screen; the seat depends on the local
        // player's own index as well.
        stamps->show(stampId, SeatedPlayer::getSeat(playerIndex, PhotonManager::getInstance()->getPlayerIndex()));
    };
    const auto onStart = [this](std::shared_ptr<ScenarioMaster> scenario, std::shared_ptr<ChapterMaster> chapter,
                             std::shared_ptr<SectionMaster> section, std::shared_ptr<QuestMaster> started,
                             const std::string& sessionId, int level, JsonPtr answer) {
        QuestStart start(QuestChoice{ { scenario, chapter, section }, started });
        start.difficulty = level; // -1 when the quest has no levels
        beginQuest(start, sessionId, answer);
    };
    // The singleton can outlive this layer, so each callback is wrapped in whileAlive. The
    // assignment replaces the whole set, including whatever an earlier screen had registered.
    PhotonManager::getInstance()->callbacks = {
        .onRoomMemberChanged = whileAlive(this, onMemberChanged),
        .onRoomMemberLeft = whileAlive(this, [this](int, int) { updatePlayerList(); }),
        .onDisconnected = whileAlive(this, [this] { loseConnection(); }),
        .onStampOnRoom = whileAlive(this, onStamp),
        .onRoomPublicChanged = whileAlive(this, [this] { showRecruiting(true); }),
        .onRoomClosed = whileAlive(this, [this] { showBrokeUpRoomDialog(); }),
        .onStartQuest = whileAlive(this, onStart),
    };
}

// However the room was lost, the player hears of it.
void MultiplayRoomLayer::update(float seconds)
{
    stamps->update(seconds);
    // The flag is cleared before the rebuild, so a change noted during updatePlayerList is kept
    // for the next frame.
    if (std::exchange(isPlayerListOld, false))
        updatePlayerList();
    if (!hasEnded && (!quest || !PhotonManager::getInstance()->isInRoom()))
        loseConnection();
}

bool MultiplayRoomLayer::canAct() const
{
    return !hasEnded && !isQuestStarting && PhotonManager::getInstance()->isInRoom();
}

// Touches that no button has taken

bool MultiplayRoomLayer::beginTouch(const Touch& touch)
{
    // A second finger is not claimed while the first one rests. The window thus belongs to one
    // touch, and lifting that finger is what closes it.
    if (std::exchange(isTouched, true))
        return false;
    if (layout->child(MAKE_PUBLIC)->isVisible()
        && UIUtil::containLocation(layout->child(MAKE_PUBLIC_AREA), touch.location))
        onRoomPublicPressed();
    for (const auto* card : cards) {
        // Skips places without a card and cards whose leader has no multi skill; the window
        // depends on this.
        if (card && card->getMultiSkillUnit()
            && UIUtil::containLocation(card->getMultiSkillInfoButton(), touch.location))
            multiSkillWindow->show(card->getToken(), card->getMultiSkillUnit());
    }
    return true;
}

// Ready or not

void MultiplayRoomLayer::sayReady(bool isReady)
{
    if (!canAct())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    // The deck rule is asked only on the way to ready. Cancelling passes even with a deck that is
    // not allowed, so the player can always get back to changing it.
    if (isReady && !isDeckAllowed())
        return explainDeckRule();
    auto* room = PhotonManager::getInstance();
    room->setIsReadyOnRoom(isReady);
    room->sendReadyForRoom(isReady);
    showReadiness(isReady);
    DoubleTapCover::lay(*this); // both buttons lie in one place
    updatePlayerList();
}

// Whoever is ready has to cancel before the leave button is there again; the back key leaves all the same.
void MultiplayRoomLayer::showReadiness(bool isReady)
{
    layout->setChildrenVisible({ CANCEL, CANCEL_LABEL }, isReady);
    layout->setChildrenVisible({ READY, READY_LABEL, LEAVE }, !isReady);
}

// Open to friends, or to everybody

void MultiplayRoomLayer::onRoomPublicPressed()
{
    if (stamps->isSending() || !canAct())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    const std::string friends = tableText("multiplay_recruit.friend");
    const std::string everybody = tableText("multiplay_recruit.public");
    const auto dialog = CommonDialog::createYesNo(
        token, tableText("dialog_warning_multiplay_recruiting_public", friends, everybody, friends));
    dialog->setYesCallback(dialog->dismissAfter(whileAlive(this, [this] {
        PhotonManager::getInstance()->setRoomIsPublic(true);
        // Opening goes one way on this screen: with the node hidden, beginTouch no longer offers
        // the dialog, and no button leads back to friends only.
        layout->child(MAKE_PUBLIC)->setVisible(false);
        showRecruiting(true);
        updatePlayerList();
    })));
    dialog->show();
}

void MultiplayRoomLayer::showRecruiting(bool isPublic)
{
    layout->write(RECRUITING, tableText(isPublic ? "multiplay_recruit.public" : "multiplay_recruit.friend"));
}

// Leaving

void MultiplayRoomLayer::onBackPressed()
{
    if (!canAct())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    // A host's leaving ends the room for everybody and is confirmed first; a guest goes at once.
    if (isHost)
        showBreakUpRoomDialog();
    else
        leaveRoom();
}

void MultiplayRoomLayer::leaveRoom()
{
    // Set before the room is left. Otherwise update would find the player outside the room and
    // report a lost connection on top of onLeft.
    hasEnded = true;
    PhotonManager::getInstance()->leaveRoom();
    PhotonManager::getInstance()->dissConnect();
    callIfSet(callbacks.onLeft);
}

void MultiplayRoomLayer::showBreakUpRoomDialog()
{
    const auto dialog = CommonDialog::createYesNo(token, tableText("dialog_confirm_break_multi_room"));
    dialog->setYesCallback(dialog->dismissAfter(whileAlive(this, [this] {
        // The room may have ended while the dialog stood open. Then the end has already been
        // handled, and onLeft must not be called from here as well.
        if (std::exchange(hasEnded, true))
            return;
        PhotonManager::getInstance()->breakUpRoom();
        callIfSet(callbacks.onLeft);
    })));
    dialog->show();
}

void MultiplayRoomLayer::showBrokeUpRoomDialog()
{
    // A host who broke up the room has hasEnded set already and sees no dialog. For the others
    // onLeft is handed to the dialog instead of being called here, so that they can read the
    // reason first.
    if (!std::exchange(hasEnded, true))
        roomDialogs::showEnd("dialog_break_up_multi_room", callbacks.onLeft);
}

// A host who has asked for the start may have paid for it, and then rides alone.
void MultiplayRoomLayer::loseConnection()
{
    // The order of the two tests matters. While the loading layer is up, the exchange is not
    // reached and hasEnded stays false, so once endStart has removed the layer, the next update
    // can still report the loss.
    if (loadingLayer || std::exchange(hasEnded, true))
        return;
    PhotonManager::getInstance()->callbacks = {};
    callIfSet(callbacks.onConnectionLost);
}

}
