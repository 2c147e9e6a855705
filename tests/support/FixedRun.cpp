/*
 * Builds a BikeQuest from two made-up inputs: a quest row put into the master tables, and the JSON
 * answer that starts the battle. The party and its artifacts go into the row as its fixed deck,
 * while the enemy, the boxes and the raid id go into the answer. The row has to be put first,
 * because QuestMaster::get looks it up by questId at the end.
 */
#include "tests/support/FixedRun.h"

#include "game/battle/rules/BikeQuest.h"
#include "game/master/events/rankings/RankingMaster.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "tests/support/Masters.h"

#include <fmt/format.h>

namespace support {

using namespace korvan;

std::shared_ptr<BikeQuest> FixedRun::makeRecord(const AssetToken& token) const
{
    const JsonPtr party = json::array();
    for (const std::string& id : units)
        json::append(party,
            json::object({ { "unit_master_id", id }, { "level", 20 }, { "skill_level", 1 },
                { "abilities", json::object({ { ability.c_str(), 1 } }) } }));
    // The deck is JSON text within JSON, so {:?} writes it as a quoted string with its inner
    // quotes escaped. Doubled braces come out as single ones.
    Masters::put("quest",
        fmt::format(
            R"([{{"id": "{}", "name": "Once Round the Park", "time_limit": {}, "specific_deck": {:?}, "stage_type": 1,
            "default_supporter_unit_id": "{}", "default_supporter_unit_level": 1,
            "default_supporter_unit_skill_level": 1, "item_master_id": "1", "sphere_master_id": "1", "quest_mission_master_ids": ["1", "2", "3"],
            "quest_battles": [{{"enemy_group_master_id": "1", "stage_master_id": "1", "music_master_id": "2",
                "enemy_hp_phase_ids": [{}]}}]}}])",
            questId, timeLimit, json::dump(json::object({ { "units", party }, { "artifacts", artifacts } })), supporter,
            hasHpPhases ? R"("1", "2")" : ""));

    const JsonPtr boxes = json::array();
    for (const std::string& type : treasures)
        json::append(boxes, json::object({ { "type", type } }));
    const JsonPtr answer =
        json::object({ { "enemy_list", json::array({ json::object({ { "enemy_master_id", enemy } }) }) },
            { "treasure_box_list", boxes }, { "raid", json::object({ { "raid_id", isRaid ? "raid" : "" } }) } });
    // A ranking run takes the first ranking master and difficulty 1, so the ranking table must
    // have a row when isRanking is set.
    return BikeQuest::create({ .questMaster = QuestMaster::get(questId),
                                 .rankingMaster = isRanking ? RankingMaster::getAll().front() : nullptr,
                                 .difficulty = isRanking ? 1 : 0,
                                 .isMultiplay = isMultiplay,
                                 .scenarioId = isDuel ? ScenarioMaster::DEATH_PARTY_SCENARIO_ID : "",
                                 .raidEnemyMaster = isRaid ? RaidEnemyMaster::get(raidBoss) : nullptr,
                                 .token = token },
        answer.get());
}

}
