/*
 * Takes the game from an empty room into a running shared battle or raid. As host, the game sends
 * the start request itself; as guest, it hears the start from a peer. Both paths catch the quest
 * in the room's start callback and pass a loading scene to the common loader. A raid needs no such
 * callback, as its quest is built from the server's answer.
 */
#include "tests/support/SharedBattle.h"

#include "game/battle/room/RoomKeys.h"
#include "game/battle/room/events/SharedStart.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/QuestStart.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/master/story/ChapterMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/master/story/SectionMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/userdata/UserData.h"
#include "tests/support/GameCalls.h"
#include "tests/support/Rider.h"
#include "tests/support/putRaid.h"

using namespace korvan;
using support::RelayPeer;

namespace {
constexpr const char* GUESTS[] = { "Ann", "Bo" };
}

RelayPeer* SharedBattle::startAsHost(const std::string& questId, int guests)
{
    room.host(questId);
    // The number of guests must be 1 or 2: there are two names to take, and the first peer is what
    // a successful start returns.
    for (const char* name : std::span(GUESTS).first(guests))
        room.addPeer(name, room.USUAL_UNITS, server.addPlayer());
    const auto place = QuestStart::of(questId);
    const auto call = [&] {
        room.game.sendStartQuest(
            place->scenario->getID(), place->chapter->getID(), place->section->getID(), questId, -1, nullptr);
    };
    return startWhenCalled(call, true) ? &room.getPeers().front() : nullptr;
}

RelayPeer* SharedBattle::startAsGuest(const std::string& questId)
{
    const support::Rider rider(server);
    RelayPeer& host = room.joinAsGuest("Ann", room.USUAL_UNITS, rider.id);
    const std::string ownId = UserData::getInstance()->getID();
    SharedStart start{ "2", "2", "2001", questId, "shared-1", -1, { ownId } };
    const JsonPtr params = json::object({ { "quest_id", questId }, { "difficulty", -1 }, { "qsid", start.sessionId } });
    // json_object_set_new takes over the reference that json_pack made, so nothing is left to
    // release here.
    json_object_set_new(params.get(), "guest_user_ids", json_pack("[s]", ownId.c_str()));
    // The rider is the host's account on the server. It asks for the start in the host's name, and
    // a copy of the answer travels to the guest inside the event.
    start.response = json::deepCopy(rider.call("multi/quest/start", params).get());
    support::call("user_data"); // the start has changed this player too
    return startWhenCalled([&] { host.send(RoomEvent::START_QUEST, start.write()); }, false) ? &host : nullptr;
}

bool SharedBattle::startWhenCalled(const std::function<void()>& call, bool isHost)
{
    std::shared_ptr<BikeQuest> quest;
    // Set before the call, so that even an immediate answer is caught. The answer is keyed by user
    // id, and the quest gets only this player's entry.
    room.game.callbacks.onStartQuest = [&](auto, auto, auto, auto row, auto& session, int, auto answer) {
        quest = BikeQuest::create({ .questMaster = row, .isMultiplay = true, .qsid = session },
            json_object_get(answer.get(), UserData::getInstance()->getID().c_str()));
    };
    call();
    if (!waitUntil([&] { return quest != nullptr; }))
        return false;
    room.game.setState(PhotonState::QUEST_STARTING);
    return load(BikeLoadingScene::createWithQuest(quest, false, isHost, false));
}

bool SharedBattle::startRaid(const BikeLoadingScene::Raid& raid)
{
    support::putRaid(server, UserData::getInstance()->getID());
    const auto start = QuestStart::of("450101");
    start->raid = { .id = "r1", .enemy = RaidEnemyMaster::get("1") };
    JsonPtr answer;
    // The answer arrives while waitUntil runs, and goes back into the same start object that built
    // the request.
    HttpClient::getInstance()->send(
        start->buildRequest(), [&](GameServerRequest& answered) { answer = answered.getResponse(); }, {});
    if (!waitUntil([&] { return answer != nullptr; }))
        return false;
    const auto loading = BikeLoadingScene::createWithQuest(start->accept(answer), false, true, true);
    loading->setRaid(raid);
    return load(loading);
}

bool SharedBattle::load(const engine::Ref<BikeLoadingScene>& loading)
{
    open(loading);
    return waitUntil(BikeScene::getRunning, 3 * PATIENCE);
}

bool SharedBattle::rideTogetherTo(BikeSceneState wanted)
{
    const auto isThere = [&] { return scene().getSceneState() == wanted; };
    // Rides at most 120 times for one second each. The peers are settled in between, which a ride
    // outside a room skips. The state is read once more at the end, as it may have been reached in
    // the last round.
    for (int seconds = 0; seconds < 120 && !rider.rideUntil(isThere, 1); ++seconds) {
        if (room.game.isInRoom())
            room.settle();
    }
    return isThere();
}

void SharedBattle::makeReady(RelayPeer& peer)
{
    room.sendParty(peer, { .hp = 5400, .maxHp = 6000, .limitedMaxHp = 6000 });
    // Battles count from 0, so a quest with three entries in its enemies gets the events 0, 1 and
    // 2.
    for (int battle = 0; battle < std::ssize(state.getQuest()->getEnemies()); ++battle)
        peer.send(RoomEvent::READY_FOR_BATTLE, { { RoomKeys::_pBattleCountKey, battle } });
}
