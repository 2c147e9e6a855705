/*
 * Gives the room tests their master rows, a running battle and callbacks that can be compared as
 * text. The rows are put in by the constructor, and startBattle builds a quest from a parsed
 * server answer and brings its first enemy up. After that, listen turns what the room client
 * reports into notes on the screen's trail, which the tests read and empty through heard.
 */
#include "tests/battle/room/RoomGame.h"

#include "game/master/quests/QuestMaster.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/userdata/clock/Time.h"
#include "tests/support/Masters.h"

#include <fmt/ranges.h>

using namespace korvan;

RoomGame::RoomGame()
{
    // The components below share this one growth row. Its period of 10 gives the delay its ten
    // seconds, while the "forever" debuff does not run out. The rows are in place before a derived
    // fixture starts a battle from its own members.
    support::Masters::put(
        "skill_power_growth", R"([{ "id": "9001", "level_table": { "1": { "value": 2.0, "period": 10 } } }])");
    support::Masters::put("skill_component", R"([
        { "id": "9001", "type": "debuff_delay", "period_type": "second", "skill_power_growth_master_id": "9001" },
        { "id": "9002", "type": "debuff_slow", "period_type": "forever", "skill_power_growth_master_id": "9001" },
        { "id": "9003", "type": "generate_af", "sub_value_string_list": ["1"], "skill_power_growth_master_id": "9001" }])");
    support::Masters::put("skill", R"([{ "id": "9003", "max_level": 1, "skill_component_master_id_list": ["9003"] }])");
}

std::shared_ptr<BikeQuest> RoomGame::startBattle(bool isRaid)
{
    const JsonPtr answer =
        support::parseJson(R"({ "enemy_list": [{ "enemy_master_id": "6" }, { "enemy_master_id": "9" }] })");
    // A raid is a quest with a raid id in the answer and a raid enemy master, and it does not
    // count as multiplay.
    if (isRaid)
        json::set(answer, "raid", json::object({ { "raid_id", RAID_ID } }));
    auto quest = BikeQuest::create({ .questMaster = QuestMaster::get("20006"),
                                       .scenarioMaster = ScenarioMaster::get("2"),
                                       .isMultiplay = !isRaid,
                                       .raidEnemyMaster = isRaid ? RaidEnemyMaster::get("1") : nullptr },
        answer.get());
    // An ASSERT would not compile in a function that returns a value. The null check comes first,
    // so a failed quest is reported and not initialised.
    EXPECT_TRUE(quest && battle.initializeQuest(quest, false));
    // Taken only when no enemy stands yet, so that the run stays at its first one.
    if (!battle.getCurrentEnemy())
        battle.prepareNextBattle(false);
    return quest;
}

void RoomGame::listen()
{
    // Takes any arguments and writes them after the name, as in "left(3,3)", while noting drops
    // them and leaves the bare word.
    const auto noted = [this](std::string name) {
        return [this, name](const auto&... values) {
            screen.note(fmt::format("{}({})", name, fmt::join(std::tuple(values...), ",")));
        };
    };
    // The whole set is replaced, so a callback that is not named here, such as onRoomListUpdated,
    // falls back to its default. The longer ones pick the values worth comparing and turn enums
    // into numbers. They copy noted, because they outlive this function.
    game.callbacks = {
        .onRoomMemberChanged = noting("changed"),
        .onRoomMemberLeft = noted("left"),
        .onDisconnected = noting("disconnected"),
        .onRoomEntered = noting("entered"),
        .onStampOnRoom = noted("roomStamp"),
        .onStampOnBikeScene = noted("battleStamp"),
        .onStampOnResult = noted("resultStamp"),
        .onBaloonInfo = noted("balloon"),
        .onRoomPublicChanged = noting("public"),
        .onRoomClosed = noting("closed"),
        .onStartQuest = [=](auto, auto, auto, auto quest, auto&, int difficulty,
                            auto response) { noted("start")(quest->getRow().id(), difficulty, json::dump(response)); },
        .onDealsDamage = [=](int damage, bool isWeakPoint, Element, float, int index, int unit, int af, int,
                             auto& skillId) { noted("damage")(damage, isWeakPoint, index, unit, af, skillId); },
        .onDealsHeal = noted("heal"),
        .onTopInfo = [=](int playerNr, TopInfoType type) { noted("info")(playerNr, static_cast<int>(type)); },
        .onRaidTopInfo = [=](auto& text, TopInfoTypeRaid type) { noted("raid")(text, static_cast<int>(type)); },
    };
}

int RoomGame::now()
{
    return static_cast<int>(Time::now());
}

std::string RoomGame::ownId()
{
    return UserData::getInstance()->getID();
}
