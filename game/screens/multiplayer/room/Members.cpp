// Who sits where, and the decks with which they will ride.
#include "game/assets/AssetFileUtils.h"
#include "game/assets/AssetPreloader.h"
#include "game/base/StringResource.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/room/lobby/lobbyProperties.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/quests/access/DeckRules.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/decks/DeckManager.h"
#include "game/screens/decks/UnitOrganizationParams.h"
#include "game/screens/multiplayer/room/MultiplayRoomLayer.h"
#include "game/screens/multiplayer/room/MultiplayRoomPlayerNode.h"
#include "game/screens/quest/LatestQuestDeckDialog.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/dialogs/refusals.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;

namespace {
// Indexed by seat number minus one: seat 3 is the node with tag 30.
constexpr int SEAT_TAGS[] = { 28, 29, 30 };
constexpr int MAKE_PUBLIC = 24;
}

// Gives pairs of a seat number, counted from 1, and a player. The local player has seat 1 on their
// own screen, and the others are placed relative to their own index. The tutorial quest fills two
// seats without asking the relay.
std::vector<std::pair<int, SeatedPlayer>> MultiplayRoomLayer::findPlayers() const
{
    if (quest->getID() == UserData::MULTIPLAY_TUTORIAL_QUEST_ID)
        return { { 1, SeatedPlayer::learner(*quest) }, { 2, SeatedPlayer::teacher(*quest) } };

    const auto* room = PhotonManager::getInstance();
    std::vector<std::pair<int, SeatedPlayer>> players{ { 1, SeatedPlayer::local(*quest) } };
    for (const auto& other : room->getRemotePlayers()) {
        const int seat = SeatedPlayer::getSeat(other->playerIndex, room->getPlayerIndex());
        // Seat 1 is taken by the local player, and a number beyond the cards has no place in the
        // layout.
        if (seat > 1 && seat <= std::ssize(cards))
            players.emplace_back(seat, SeatedPlayer::remote(*other, *quest));
    }
    return players;
}

// The players may change while their pictures are fetched; then only the last call seats them. What they ride with is
// fetched as well, or at the start all would wait for whoever lacks most.
void MultiplayRoomLayer::updatePlayerList()
{
    const auto* room = PhotonManager::getInstance();
    if (!quest || !room->isInRoom())
        return;
    AssetNames files;
    MultiplayRoomPlayerNode::getRequiredAssets(files);
    for (const auto& [seat, player] : findPlayers())
        player.addAssets(files);
    // Each call takes the next number. If a second call raises the count to 2 while the first
    // still waits, the first comes back with 1 and is dropped. Being in the room is checked again,
    // as the player may have left meanwhile.
    AssetFileUtils::prepareAssets(files, whileAlive(this, [this, asked = ++listCount](const AssetToken& granted) {
        if (asked == listCount && PhotonManager::getInstance()->isInRoom())
            seatPlayers(granted);
    }));
    AssetPreloader::preloadUpcomingQuest(quest->getID());
}

void MultiplayRoomLayer::seatPlayers(const AssetToken& granted)
{
    // Clears the old cards first, so that the loop below can tell the empty seats by their missing
    // card. The players are looked up anew, not carried over from updatePlayerList.
    cards = {};
    for (const auto& [number, player] : findPlayers())
        seat(number, MultiplayRoomPlayerNode::create(granted, player));
    // The button that makes a room public is hidden when the room already is, so its visibility
    // tells which card an empty seat gets.
    const bool isPublic = !layout->child(MAKE_PUBLIC)->isVisible();
    for (int number = 1; number <= std::ssize(cards); ++number) {
        if (!cards[number - 1])
            seat(number, MultiplayRoomPlayerNode::create(granted, isPublic));
    }
    // In the tutorial the deck is given, so its buttons get no callbacks.
    if (quest->getID() == UserData::MULTIPLAY_TUTORIAL_QUEST_ID)
        return;
    cards[0]->setOnDeckPressedCallback([this] { onDeckPressed(); });
    cards[0]->setOnLatestQuestDeckPressedCallback([this] { onLatestQuestDeckPressed(); });
}

// The old card leaves the place before the new one is added, or both would lie on top of each
// other after an update.
void MultiplayRoomLayer::seat(int number, Ref<MultiplayRoomPlayerNode> card)
{
    Node* place = layout->child(SEAT_TAGS[number - 1]);
    place->removeAllChildren();
    cards[number - 1] = place->add(card);
}

// Decks

bool MultiplayRoomLayer::isDeckAllowed() const
{
    const int deckIndex = UserData::getInstance()->getCurrentDeckIndex();
    // With a fixed party the player's own deck isn't used, so its rule can't be broken.
    return quest->hasFixedParty() || CyclicDeckRuleChecker(nullptr, quest, nullptr).allowsInRoom(deckIndex);
}

void MultiplayRoomLayer::explainDeckRule() const
{
    const std::string rule = DeckRules::of(*quest).description;
    CommonDialog::createNotice(token, tableText("quest_quest_deck_rule_notification", rule))->show();
}

// Tells the others that this player is busy with the deck. Whoever calls this must see to it that
// endOrganizing follows on every way out, or the state stays at ORGANIZING.
void MultiplayRoomLayer::beginOrganizing()
{
    MenuSound::play(MenuSound::DECIDE01);
    PhotonManager::getInstance()->setState(PhotonState::ORGANIZING);
    PhotonManager::getInstance()->sendOrganizationForRoom(true);
}

// The others hear of the new deck, and the lobby of a new leader. Once the ride has begun, it is too late for both.
void MultiplayRoomLayer::endOrganizing()
{
    auto* room = PhotonManager::getInstance();
    if (hasEnded || !room->isInRoom())
        return;
    // Only the host's leader is shown in the lobby, so guests have nothing to update there.
    if (room->isRoomMaster())
        room->mergeRoomProperty(lobbyProperties::describeLeader());
    room->setState(PhotonState::IN_ROOM);
    room->sendMyUserData();
    // Seats everyone again, so that the player's own card shows the new deck too.
    updatePlayerList();
}

void MultiplayRoomLayer::onDeckPressed()
{
    if (!canAct())
        return;
    beginOrganizing();
    const auto end = whileAlive(this, [this] { endOrganizing(); });
    DeckManager::getInstance()->pushDeckTopScene(
        {
            .createType = UnitOrganizationTopParams::CreateType::MultiPlay,
            .deckRuleChecker = CyclicDeckRuleChecker::create(nullptr, quest, nullptr),
            .multiPlayCallback = end,
            .multiPlayFailCallback = whileAlive(this,
                [this] {
                    // A failure while still in the room needs nothing here; only a lost room is
                    // treated as a lost connection.
                    if (!PhotonManager::getInstance()->isInRoom())
                        loseConnection();
                }),
        },
        [end](bool hasOpened) {
            // A scene that did not open can't report back, so organizing ends here.
            if (!hasOpened)
                end();
        });
}

void MultiplayRoomLayer::onLatestQuestDeckPressed()
{
    if (!canAct())
        return;
    const auto end = whileAlive(this, [this] { endOrganizing(); });
    // Without an earlier deck a notice appears, otherwise the dialog that offers it. Both get end
    // to run when they close, which brings the player back to IN_ROOM.
    const auto offer = [this, end](const std::shared_ptr<LatestQuestDeck>& deck) {
        if (!deck)
            return showLockedDialog(token, "dialog_modal81.not_found_multi", end);
        const int index = UserData::getInstance()->getCurrentDeckIndex();
        const auto show = [end](const Ref<LatestQuestDeckDialog>& dialog) {
            dialog->setDismissedCallback(end);
            dialog->show();
        };
        LatestQuestDeckDialog::createAfterPrepareAssets(*deck, index, show, end);
    };
    // The answer may come after the layer is gone. offer uses this and so is wrapped here, while
    // end already carries its own guard.
    LatestQuestDeckDialog::queryLatestQuestDeck(quest->getID(), true, whileAlive(this, offer), [end](bool) { end(); });
    beginOrganizing();
}

}
