// A partner who is hostile, silent or gone, from the room to the result.
#include "desktop/pilot/AutoRider.h"
#include "game/battle/room/events/SharedStart.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/scene/BikeScene.h"
#include "game/userdata/UserData.h"
#include "tests/support/LobbyScreen.h"
#include "tests/support/Rider.h"

using namespace korvan;
using namespace support;
using Key = RoomKeys;
using enum BikeSceneState;

namespace {

constexpr char QUEST[] = "20001";

enum class Conduct { HOSTILE, SILENT, GONE };
enum class Moment { ROOM, LOADING, RUN, RESULT };

// With more in the guest's rows than a start gives.
JsonPtr spoil(const JsonPtr& answer, const std::string& userId)
{
    const JsonPtr spoilt = json::deepCopy(answer.get());
    // expectOwnRows can notice each of these: too many gems, a unit too many and a quest entry too
    // few.
    const JsonPtr rows = json::parse(R"({
        "hard_currency": [{ "operation": "update", "data": { "hc": 999999 } }],
        "unit_box": [{ "operation": "update", "data": { "a": "evil", "g": "11", "c": 1, "d": 1 } }],
        "quest_book": [{ "operation": "delete", "data": { "quest_master_id": "10101" } }]
    })");
    json_t* own = json_object_get(spoilt.get(), userId.c_str());
    json_object_update(own, rows.get());
    // The rows above have no user_info, so the update has kept the server's own, and just two of
    // its fields are changed.
    json_t* info = json_object_get(json_array_get(json_object_get(own, "user_info"), 0), "data");
    json_object_set_new(info, "current_stamina", json_integer(0));
    json_object_set_new(info, "sc1", json_integer(7));
    return spoilt;
}

// The game's player is the host, or the guest of the other.
class Company : public LobbyScreen {
public:
    // A host opens the room before the other enters it; for a guest the other's room must exist
    // first, so that it can be joined by its number.
    explicit Company(bool isHost, Conduct conduct = Conduct::SILENT)
        : isHost(isHost)
        , conduct(conduct)
    {
        allowInLog("");
        if (isHost) {
            enterLobby({ .quest = chooseQuest(QUEST) });
            openRoom();
            partner = &room.addPeer(other.id);
            settle();
        } else {
            partner = &open({ .number = "00001" });
            enterLobby();
            join("Host 00001", *partner);
        }
    }

    // Brings the game to QUEST_STARTING. As host the player taps Start once the partner's
    // readiness has arrived. As guest the player says ready, then the other asks the server and
    // passes the answer on, spoilt if the conduct is HOSTILE.
    void begin()
    {
        if (isHost) {
            partner->send(RoomEvent::READY_FOR_ROOM, { { Key::pRoomIsReady, true } });
            room.settle();
            settle();
            tapText("Start");
        } else {
            tapText("Ready!");
            settle();
            const JsonPtr answer = askForStart();
            call(conduct == Conduct::HOSTILE ? spoil(answer, ownId) : answer);
        }
        EXPECT_TRUE(waitUntil([&] { return room.game.getState() == PhotonState::QUEST_STARTING; }));
    }

    // What the server tells the other player, as the host.
    JsonPtr askForStart() const
    {
        const auto answer = other.call("multi/quest/start",
            json::object({ { "quest_id", QUEST }, { "qsid", "s" }, { "difficulty", -1 },
                { "guest_user_ids", json::array({ ownId }) } }));
        EXPECT_EQ(answer.getErrorCode(), 0);
        return json::deepCopy(answer.get());
    }

    void call(const JsonPtr& answer)
    {
        // The "s" and the -1 repeat what askForStart sent, so event and answer speak of the same
        // run.
        SharedStart start{ "2", "2", "2001", QUEST, "s", -1, { ownId } };
        start.response = answer;
        partner->send(RoomEvent::START_QUEST, start.write());
    }

    // A lost partner disconnects and a silent one does nothing; all that comes after those two
    // returns is the hostile one's doing.
    void misbehave()
    {
        if (conduct == Conduct::GONE)
            return partner->client.disconnect();
        if (conduct == Conduct::SILENT)
            return;
        partner->getRoom().mergeCustomProperties(
            { { Key::pRoomQuestKey, "nothing" }, { Key::pRoomSectionKey, 7 }, { Key::pRoomDifficultyKey, "x" } });
        // Each event gets the same contents, whether it has a use for them or not: battle 99,
        // healing of 1,073,741,824 and a key of no meaning here.
        for (const RoomEvent event : { RoomEvent::USER_DATA, RoomEvent::READY_FOR_BATTLE, RoomEvent::PLAYER_DATA,
                 RoomEvent::DAMAGE, RoomEvent::HEAL, RoomEvent::QUEUE_SKILL, RoomEvent::TRANSFORMATION })
            partner->send(event, { { Key::_pBattleCountKey, 99 }, { Key::_pHealValueKey, 1 << 30 }, { "bb", 4 } });
        partner->send(RoomEvent::ENEMY_DEAD, { { Key::_pBattleCountKey, 0 } });
    }

    // Battles count from 0, so sayReady(1) covers the first battle alone.
    void sayReady(int battles)
    {
        for (int battle = 0; battle < battles; ++battle)
            partner->send(RoomEvent::READY_FOR_BATTLE, { { Key::_pBattleCountKey, battle } });
        room.settle();
    }

    // Every enemy falls as soon as it stands.
    bool ridesTo(BikeSceneState wanted)
    {
        // The condition also does the fighting: it hits the current enemy for all its hit points.
        // The state is read before the blow, so the effect shows at a later call. A scene must
        // already be running.
        desktop::AutoRider rider(*this);
        const auto isThere = [&] {
            BikeState& battle = *BikeState::getInstance();
            const BikeSceneState state = BikeScene::getRunning()->getSceneState();
            // On a ride to Idle the enemy is left alive, so that the misbehaviour after it meets
            // an open battle.
            if (state == Idle && wanted != Idle && battle.enemyIsAlive())
                battle.dealsDamageToEnemy(battle.getCurrentEnemy()->getHp(), false, 0);
            return state == wanted;
        };
        return rider.rideUntil(isThere);
    }

    bool isInLobby()
    {
        return waitUntil([&] { return room.game.getState() == PhotonState::IN_LOBBY; });
    }

    // On the device as at the server.
    void expectOwnRows()
    {
        // The server's present rows are the measure, not fixed numbers, since a run may change
        // them. Had a spoilt start taken hold, the device would show 999999 gems, 7 Drops or no
        // stamina.
        const UserData& device = *UserData::getInstance();
        const Rider self = Rider::withId(server, ownId);
        EXPECT_EQ(device.getHC(), self.count(server::Good::Hc));
        EXPECT_EQ(device.getSC(), self.count(server::Good::Sc1));
        EXPECT_EQ(device.getStamina(), self.count(server::Good::Stamina));
        EXPECT_EQ(device.getNumberOfIdentifier(UserData::TYPE_UNIT), std::ssize(self.look().rows("unit_box")));
        EXPECT_EQ(device.getNumberOfIdentifier(UserData::TYPE_QUEST_BOOK), std::ssize(self.look().rows("quest_book")));
    }

    const bool isHost;
    const Conduct conduct;
    // The base class is built before these members, so its server is there for the other rider.
    const Rider other{ server, "veteran" };
    const std::string ownId = UserData::getInstance()->getID();
    RelayPeer* partner = nullptr;
};

class BadCompany : public testing::TestWithParam<std::tuple<bool, Conduct, Moment>> {};

std::string nameOf(const testing::TestParamInfo<BadCompany::ParamType>& info)
{
    // Both tables must keep the order of the enums, whose values index them. The middle word is
    // the partner's role, the opposite of the player's: true, SILENT and RUN give
    // ASilentGuestInTheRun.
    constexpr const char* CONDUCTS[] = { "AHostile", "ASilent", "ALost" };
    constexpr const char* MOMENTS[] = { "InTheRoom", "WhileItLoads", "InTheRun", "BeforeTheResult" };
    const auto [isHost, conduct, moment] = info.param;
    return std::string(CONDUCTS[static_cast<int>(conduct)]) + (isHost ? "Guest" : "Host")
        + MOMENTS[static_cast<int>(moment)];
}

}

TEST_P(BadCompany, NeitherHarmsNorHoldsAnybody)
{
    const auto [isHost, conduct, moment] = GetParam();
    Company company(isHost, conduct);
    if (moment == Moment::ROOM) {
        if (!isHost)
            company.tapText("Ready!");
        company.settle();
        company.misbehave();
        company.settle();
        // When the host vanishes, the guest is told that the room is broken up. In the other cases
        // the player leaves by going back, which only a host has to confirm.
        if (!isHost && conduct == Conduct::GONE) {
            EXPECT_TRUE(company.answer("dialog_break_up_multi_room"));
        } else {
            company.back();
            if (isHost)
                EXPECT_TRUE(company.answer("dialog_confirm_break_multi_room", "Yes"));
        }
        EXPECT_TRUE(company.isInLobby());
        return company.expectOwnRows();
    }

    company.begin();
    if (moment == Moment::LOADING)
        company.misbehave();
    // ridesTo reads the running scene, so it has to exist before the ride goes on.
    ASSERT_TRUE(company.waitUntil([] { return BikeScene::getRunning() != nullptr; }));
    if (moment == Moment::RUN) {
        // The partner is ready for the first battle only; the ride must reach the result without
        // proper word for any later one.
        company.sayReady(1);
        ASSERT_TRUE(company.ridesTo(Idle));
        company.misbehave();
    } else if (moment == Moment::RESULT) {
        // Readiness for as many battles as there are enemies brings the ride to the wait for the
        // partner, and the misbehaviour falls into that wait.
        company.sayReady(static_cast<int>(BikeState::getInstance()->getQuest()->getEnemies().size()));
        ASSERT_TRUE(company.ridesTo(WaitForRemotePlayerQuestCleared));
        company.misbehave();
    }
    EXPECT_TRUE(company.ridesTo(Result));
    company.expectOwnRows();
}

// Two roles, three conducts and four moments make 24 runs.
INSTANTIATE_TEST_SUITE_P(Partners, BadCompany,
    testing::Combine(testing::Bool(), testing::Values(Conduct::HOSTILE, Conduct::SILENT, Conduct::GONE),
        testing::Values(Moment::ROOM, Moment::LOADING, Moment::RUN, Moment::RESULT)),
    nameOf);

TEST(HostileHost, CannotStartARunWithoutEnemies)
{
    Company company(false);
    company.tapText("Ready!");
    company.settle();
    const JsonPtr answer = company.askForStart();
    // Everything else in the server's answer stays as it was; only the player's own enemy list is
    // emptied. begin is not used here, as it expects the start to succeed.
    json_object_set_new(json_object_get(answer.get(), company.ownId.c_str()), "enemy_list", json_array());
    company.call(answer);
    EXPECT_TRUE(company.answer("dialog_error_return_home"));
    EXPECT_EQ(company.trail, "returnToHome");
    EXPECT_FALSE(company.room.game.isInRoom());
}

TEST(HostileGuest, CannotChooseWhatTheHostStartsNorThrowTheHostOut)
{
    Company company(true);
    relay::Room& room = company.partner->getRoom();
    room.mergeCustomProperties(
        { { Key::pRoomQuestKey, "20007" }, { Key::pRoomSectionKey, "2003" }, { Key::pRoomDifficultyKey, 3 } });
    // Ten values of 52,000 characters make 520,000. The sixty small ones that follow use the keys
    // 100 to 159, so they add to these instead of replacing them.
    for (int part = 0; part < 10; ++part)
        room.mergeCustomProperties({ { part, std::string(52'000, 'x') } });
    for (int part = 100; part < 160; ++part)
        room.mergeCustomProperties({ { part, std::string(100, 'x') } });
    company.room.settle();
    company.room.game.mergeRoomProperty({ { "another", std::string(50'000, 'x') } });
    company.room.settle();
    EXPECT_TRUE(company.room.game.isInRoom());

    company.begin();
    // Looks at the request that reached the server: it must be the only one and name the host's
    // 20001, not the 20007 written into the room.
    const auto asked = company.server.arrivals("multi/quest/start");
    ASSERT_EQ(asked.size(), 1u);
    EXPECT_THAT(asked.front().body, testing::HasSubstr(R"("quest_id":"20001")"));
}
