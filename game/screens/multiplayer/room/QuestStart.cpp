// From the host's start button to everybody's battle.
#include "engine/relay/Hashtable.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/LazyJSON.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/battle/rules/decks/DeckInfoUtil.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/stages/BikeNode.h"
#include "game/flow/RoomDialogs.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/master/quests/QuestMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/BikeQuestSoundProxy.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/multiplayer/room/MultiplayRoomLayer.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/screens/quest/startRun.h"
#include "game/ui/dialogs/refusals.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/decks/Deck.h"
#include "game/userdata/player/UserInfoDAO.h"

namespace korvan {

using namespace engine;
using Key = RoomKeys;

namespace {

// The same node as START in the tags of MultiplayRoomLayer.cpp, which are local to that file. The
// two numbers have to change together.
constexpr int START = 16;
constexpr size_t LONGEST_SIGNATURE = 1024;

void fetchSounds(const QuestMaster& quest, const std::function<void(const AssetToken&)>& onReady)
{
    // The quest is read in full before prepareAssets is called, so the reference need not last
    // until onReady.
    AssetNames files;
    BikeQuestSoundProxy::getRequiredContentAssets(files, quest.getSoundMasterId());
    AssetFileUtils::prepareAssets(files, onReady);
}

bool takeOwnRows(const JsonPtr& answer)
{
    // No request is sent here; the object serves to apply the rows of an answer that has already
    // arrived.
    return GameServerRequest("multi/quest/start").updateUserData(answer);
}

// A guest has the answer from the host, who could have written any rows into it. Of the guest's own it takes only what
// the run's end must name, if that has changed; the end is answered by the server itself, and brings the rest.
bool takeSignature(const JsonPtr& answer)
{
    std::string signature;
    // With several entries the last one decides. If there are none, the signature stays empty, and
    // noteStart leaves the stored one alone but still writes the time.
    for (const json_t* entry : json::items(json_object_get(answer.get(), "user_info")))
        signature = LazyJSON::getStringByPath(entry, "data.quest_reward_signature");
    const auto noteStart = [&](json_t* info) {
        if (!signature.empty())
            json::set(info, UserInfoDAO::KEY_QUEST_REWARD_SIGNATURE, signature);
        // The run's missions are those of this moment.
        json::set(info, UserInfoDAO::KEY_LAST_QUEST_STARTED_AT, std::to_string(Time::now()));
    };
    // The length is tested first, so an overlong signature changes nothing: 1024 characters pass,
    // while 1025 return false without touching the row, and enterBattle then gives up the start.
    return signature.size() <= LONGEST_SIGNATURE
        && UserData::getInstance()->changeRow(UserData::TYPE_INFO, UserInfoDAO::ID_USER_INFO, noteStart);
}

// For the result, which shows everybody who has ridden.
void noteLocalRider(const QuestMaster& quest)
{
    const auto* player = UserData::getInstance();
    const auto* room = PhotonManager::getInstance();
    const auto bike = BikeNode::chooseSkin(&quest);
    const auto leader = DeckInfoUtil::getDeckForQuest(quest, player->getCurrentDeck()).getUnit(Deck::LEADER);
    // The rider is entered even without a bike or a leader, with an empty id or a null unit in
    // their place.
    BattleResultManager::getInstance()->addLocalResultUser(room->getPlayerIndex(), room->getLocalPlayerNr(),
        player->getName(), bike ? bike->getId() : "", player->getID(), static_cast<int>(player->getLevel()),
        leader ? std::make_shared<BikeUnit>(leader, 0, 0) : nullptr);
}

}

Rect MultiplayRoomLayer::getQuestStartButtonRect() const
{
    return layout->child(START)->getWorldBoundingBox();
}

// The host

bool MultiplayRoomLayer::areAllReady() const
{
    // Somebody who is ready but editing a deck still holds up the start. With no remote players
    // all_of is true, so a host can start alone.
    const auto isReady = [](const auto& player) { return player->isReadyOnRoom && !player->isOrganizationOnRoom; };
    return std::ranges::all_of(PhotonManager::getInstance()->getRemotePlayers(), isReady);
}

void MultiplayRoomLayer::onQuestStartPressed()
{
    if (!canAct())
        return;
    // The others are checked before the host's own deck. A refusal makes the ordinary button
    // sound; an accepted press is answered by the quest's start sound once that is fetched.
    if (!areAllReady()) {
        MenuSound::play(MenuSound::DECIDE01);
        return showLockedDialog(token, "dialog_warning_not_ready_member");
    }
    if (!isDeckAllowed()) {
        MenuSound::play(MenuSound::DECIDE01);
        return explainDeckRule();
    }
    // Set before the fetch, so that canAct refuses a second press, leaving and changes of
    // readiness while the sounds are on their way.
    isQuestStarting = true;
    loadingLayer = LoadingLayer::create();
    loadingLayer->show();
    fetchSounds(*quest, whileAlive(this, [this](const AssetToken& sounds) {
        BikeQuestSoundProxy(sounds, quest->getSoundMasterId()).playQuestStart();
        askForStart();
    }));
}

// A refused start ends the room, and its dialogs lead home.
void MultiplayRoomLayer::askForStart()
{
    auto* room = PhotonManager::getInstance();
    // The room may have been lost during the fetch, when loseConnection held back because of the
    // loading layer. Ending the start lets the next update report it.
    if (!room->isInRoom())
        return endStart();
    const relay::Hashtable& offer = room->getRoomOffer();
    const auto onFailed = [this] {
        // endStart would free the buttons again, so hasEnded has to follow: it keeps canAct false
        // and update silent.
        endStart();
        hasEnded = true;
    };
    room->sendStartQuest(offer.getText(Key::pRoomScenarioKey), offer.getText(Key::pRoomChapterKey),
        offer.getText(Key::pRoomSectionKey), offer.getText(Key::pRoomQuestKey), difficulty, whileAlive(this, onFailed));
}

void MultiplayRoomLayer::endStart()
{
    isQuestStarting = false;
    // For a guest there is no loading layer, and nothing is dismissed.
    if (const auto shown = std::exchange(loadingLayer, nullptr))
        shown->dismiss();
}

// Everybody

void MultiplayRoomLayer::beginQuest(const QuestStart& start, const std::string& sessionId, const JsonPtr& answer)
{
    isQuestStarting = true;
    // start, sessionId and answer are references of the caller, so the handler takes copies that
    // last until the sounds are there.
    fetchSounds(*start.quest, whileAlive(this, [=, this](const AssetToken& sounds) {
        // Comes before the test of hasEnded, so that a host's loading layer disappears even if the
        // room has ended in the meantime.
        endStart();
        if (hasEnded)
            return;
        // The host has already heard it, before the start was asked for.
        if (!isHost)
            BikeQuestSoundProxy(sounds, start.quest->getSoundMasterId()).playQuestStart();
        // The captured start is constant inside the handler; a copy is needed to give it the token
        // of the sounds.
        QuestStart ready = start;
        ready.token = sounds;
        enterBattle(ready, sessionId, answer);
    }));
}

void MultiplayRoomLayer::enterBattle(QuestStart& start, const std::string& sessionId, const JsonPtr& answer)
{
    auto* room = PhotonManager::getInstance();
    // The answer holds one object per player, keyed by user id. If there is none for this player,
    // own is null and the start fails below.
    const JsonPtr own = json::share(json_object_get(answer.get(), UserData::getInstance()->getID().c_str()));
    start.notePlayer();
    const bool isUnderstood = own && (isHost ? takeOwnRows(own) : takeSignature(own));
    // Three things lead to the same failure: no rows for this player, rows that could not be
    // taken, and a null record from acceptShared.
    const auto record = isUnderstood ? start.acceptShared(own, sessionId) : nullptr;
    if (!record) {
        hasEnded = true;
        room->leaveRoom();
        room->dissConnect();
        return roomDialogs::showFailure("dialog_error_return_home");
    }
    // Needed on success too: from here on update must not report a lost connection, and the
    // buttons of this screen must do nothing.
    hasEnded = true;
    // Whoever has come from the quest itself returns there.
    if (!BattleResultManager::getInstance()->getIsMultiplayLobby())
        MainStoryManager::getInstance()->selectPlace(
            record->getScenarioId(), record->getChapterId(), record->getSectionId());
    noteLocalRider(*start.quest);
    // The connection stays open for the battle. Only this screen stops listening, before the state
    // changes and the run starts.
    room->callbacks = {};
    room->setState(PhotonState::QUEST_STARTING);
    startRun({ .quest = record, .isHost = isHost });
}

}
