/*
 * Builds a small battle out of master rows written on the spot and exposes single rules of it,
 * such as one hit, one buff or a few frames. Every row is text made of JSON members without the
 * outer braces, so that defaults and a test's own fields can be joined or laid over each other
 * before Masters takes them. Rows are put from the inside out, since the outer one needs the inner
 * one's id. The constructor has to empty the tables first, and start() must have run before
 * anything that uses a unit or an enemy.
 */
#include "tests/support/Arena.h"

#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/buffs/BikeFieldBuff.h"
#include "game/battle/rules/buffs/BikeSkillLockBuff.h"
#include "game/battle/rules/party/BikePartsSkill.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/userdata/raids/RaidAttribute.h"
#include "tests/support/Masters.h"

#include <fmt/format.h>

namespace support {

using namespace korvan;

namespace {

constexpr char UNIT[] = R"("element": "Fire", "race_master_id": "1", "cost": 4, "max_level": 10, "agility": 10,
    "min_level_hp": 1000, "min_level_attack": 1000, "min_level_heal": 200)";

// Dumps an object and cuts off its outer braces, so {"a":1} becomes "a":1, ready to be joined with
// commas. No members give an empty string, which must not get a comma of its own.
Arena::Fields fieldsOf(std::initializer_list<json::Member> members)
{
    const std::string object = json::dump(json::object(members));
    return object.substr(1, object.size() - 2);
}

// The table has level 1 only, so whatever uses it has to be at level 1, as the party's units and
// abilities are.
Arena::Fields levelTableOf(const Arena::Effect& effect)
{
    const JsonPtr level = json::object(
        { { "value", effect.value }, { "sub_value_list", effect.subValues }, { "period", effect.length } });
    return fieldsOf({ { "level_table", json::object({ { "1", level } }) } });
}

void putRow(std::string_view table, const std::string& id, const Arena::Fields& fields, const Arena::Fields& more = "")
{
    const JsonPtr row = parseJson("{" + fields + "}");
    // A member of `more` replaces the whole value of the same name and isn't merged into it. The
    // id is set afterwards, so neither text can change it.
    json_object_update(row.get(), parseJson("{" + more + "}").get());
    json::set(row, "id", id);
    Masters::put(table, json::dump(json::array({ row })));
}

}

Arena::Arena()
{
    Masters::loadEmpty();
    device.signIn();
    // With a fixed seed, the same calls in the same order draw the same chances on every run.
    state.fixRandomSeed(1);
    Masters::put("race", R"([{ "id": "1" }, { "id": "2" }, { "id": "7" }, { "id": "9" }])");

    // The five normal attacks share one component of value 1. Its growth row takes id 101 and the
    // component itself 102, so the fixed ids "1" to "5" never meet one from the counter.
    const Fields blow =
        fieldsOf({ { "skill_component_master_id_list", json::array({ putComponent({ "attack_normal", 1 }) }) } });
    for (const char* normalAttack : { "1", "2", "3", "4", "5" })
        putRow("skill", normalAttack, blow);
}

std::string Arena::put(std::string_view table, const Fields& fields, const Fields& more)
{
    // One counter serves all tables, so an id is never used twice, not even in different tables.
    const std::string id = std::to_string(++lastId);
    putRow(table, id, fields, more);
    return id;
}

// Returns the ids in the order of the rows; an empty list adds nothing. Each row goes over the
// defaults, so it only has to name what differs.
std::vector<std::string> Arena::putEach(std::string_view table, const List& rows, const Fields& defaults)
{
    std::vector<std::string> ids;
    for (const Fields& row : rows)
        ids.push_back(put(table, defaults, row));
    return ids;
}

std::string Arena::putComponent(const Effect& effect)
{
    // The value, sub values and length go into a growth row, and only the rest into the component.
    // `more` therefore reaches the component's own members and not its level table.
    return put("skill_component",
        fieldsOf({ { "type", effect.type }, { "period_type", effect.period }, { "value_type", "real_number" },
            { "skill_power_growth_master_id", put("skill_power_growth", levelTableOf(effect)) } }),
        effect.more);
}

std::shared_ptr<SkillComponentMaster> Arena::component(const Effect& effect)
{
    return SkillComponentMaster::get(putComponent(effect));
}

std::string Arena::putSkill(const std::vector<Effect>& effects, const Fields& more, int wait)
{
    std::vector<std::string> components;
    for (const Effect& effect : effects)
        components.push_back(putComponent(effect));
    // Doubled braces stand for single ones in fmt, so a wait of 4 gives "level_table": { "1": {
    // "wait": 4 } }.
    const std::string waits =
        put("skill_wait_growth", fmt::format(R"("level_table": {{ "1": {{ "wait": {} }} }})", wait));
    return put("skill",
        fieldsOf({ { "skill_component_master_id_list", components }, { "skill_wait_growth_master_id", waits } }), more);
}

// Unlike a component, an enemy's skill carries its value and length in its own row. It counts as a
// debuff unless `more` says otherwise, which is what enemyBuff relies on.
SharedEnemySkill Arena::enemySkill(const Effect& effect)
{
    return EnemySkillMaster::get(put("enemy_skill",
        fieldsOf({ { "type", effect.type }, { "value", effect.value }, { "value_type", "real_number" },
            { "sub_value_list", effect.subValues }, { "period_type", effect.period }, { "period", effect.length },
            { "wait", 5 }, { "buff_type", "debuff" } }),
        effect.more));
}

std::shared_ptr<BikePartsSkill> Arena::part(const Fields& fields)
{
    // Adds to a copy of the fitted parts and hands the list back, so parts fitted earlier stay on.
    BikePartsSkills skills = state.getBikePartsSkillList();
    skills.push_back(std::make_shared<BikePartsSkill>(BikePartsSkillMaster::get(put("bike_parts_skill", fields))));
    state.setBikePartsSkillList(skills);
    return skills.back();
}

// Puts one enemy skill for each effect and writes its id and a weight of 1 wherever its mark
// stands. With a skill of id 120, { $1 } becomes an object with enemy_skill_id "120" and weight 1,
// so the braces belong in `rows`.
Arena::Fields Arena::flow(Fields rows, const std::vector<Effect>& skills)
{
    for (size_t index = 0; index < skills.size(); ++index) {
        const std::string mark = fmt::format("${}", index + 1);
        const std::string choice =
            fieldsOf({ { "enemy_skill_id", enemySkill(skills[index])->getId() }, { "weight", 1 } });
        // Ends because the inserted text has no mark in it. "$1" would also be found inside "$10",
        // hence the limit of nine.
        while (rows.find(mark) != rows.npos)
            rows.replace(rows.find(mark), mark.size(), choice);
    }
    return fieldsOf({ { "enemy_skill_flow_master_id", put("enemy_skill_flow", rows) } });
}

// Three rows make an ability: the growth with the value, the function with the type and `more`,
// and the ability that lists this one function.
std::string Arena::putAbility(const Effect& effect)
{
    const std::string growth = put("ability_function_growth", levelTableOf(effect));
    const std::string function = put("ability_function",
        fieldsOf({ { "type", effect.type }, { "ability_function_growth_master_id", growth } }), effect.more);
    return put(
        "ability", fieldsOf({ { "max_level", 1 }, { "ability_function_master_id_list", json::array({ function }) } }));
}

std::string Arena::putUnit(const Fields& fields, const List& leaderSkills)
{
    const auto components = putEach("leader_skill_component", leaderSkills);
    const std::string skill =
        components.empty() ? "" : put("leader_skill", fieldsOf({ { "leader_skill_component_list", components } }));
    // The inner brackets make a std::string first; two plain character arrays couldn't be added. A
    // unit without leader skills gets an empty id.
    return put("unit", UNIT + ("," + fieldsOf({ { "leader_skill_master_id", skill } })), fields);
}

// The party is a fixed one, so that it is all in the quest's row.
Arena::Fields Arena::describeParty(const Setup& setup)
{
    std::vector<std::string> abilities;
    const JsonPtr slots = json::object();
    // The abilities are put once, and every unit refers to the same rows, each at level 1.
    for (const Effect& effect : setup.abilities) {
        abilities.push_back(putAbility(effect));
        json::set(slots, abilities.back(), 1);
    }

    const JsonPtr units = json::array();
    for (const Fields& fields : setup.units) {
        const Fields all = fieldsOf({ { "ability_master_id_list", abilities } }) + (fields.empty() ? "" : "," + fields);
        // Only the first unit, put while the list is still empty, gets the leader skills.
        const std::string id = putUnit(all, json_array_size(units.get()) == 0 ? setup.leaderSkills : List());
        json::append(units,
            json::object({ { "unit_master_id", id }, { "level", 1 }, { "skill_level", 1 }, { "abilities", slots } }));
    }

    const JsonPtr party = json::object({ { "units", units }, { "artifacts", putEach("artifact", setup.artifacts) } });
    // The deck is a string that holds JSON, not a nested object, so the party is dumped to text
    // first.
    return fieldsOf({ { "specific_deck", json::dump(party) },
        { "default_supporter_unit_id", setup.supporterSkills.empty() ? "" : putUnit("", setup.supporterSkills) },
        { "default_supporter_unit_level", 1 }, { "default_supporter_unit_skill_level", 1 } });
}

std::string Arena::putQuest(const Setup& setup, const Fields& enemyDefaults)
{
    std::vector<std::string> phases;
    // Phases are numbered downwards: of three, the first to be fought gets 3 and the last gets 1.
    for (int number = static_cast<int>(setup.phases.size());
        const auto& id : putEach("enemy", setup.phases, enemyDefaults))
        phases.push_back(put("enemy_hp_phase", fieldsOf({ { "phase_num", number-- }, { "enemy_id", id } })));

    const JsonPtr battles = json::array();
    // Each battle is parsed anew, so that the phases set on the first one don't turn up in the
    // others. There has to be at least one enemy for that first battle to exist.
    for (size_t battle = 0; battle < setup.enemies.size(); ++battle)
        json::append(battles, parseJson("{" + setup.battle + "}"));
    json::set(json_array_get(battles.get(), 0), "enemy_hp_phase_ids", phases);
    return put("quest", describeParty(setup) + "," + fieldsOf({ { "quest_battles", battles } }), setup.quest);
}

void Arena::start()
{
    start({});
}

// Puts the enemies, the raid rows and the quest, then imitates the server's answer that names the
// enemy of each battle. A quest that can't be started throws, so a test never goes on with half a
// run.
void Arena::start(const Setup& setup)
{
    const std::string looks = put("unit", R"("element": "Light", "race_master_id": "9")", setup.enemyUnit);
    // Enemies and phases share these defaults, so a phase also has 100000 HP and a normal attack
    // unless its fields differ.
    const Fields enemyDefaults =
        fieldsOf({ { "unit_master_id", looks }, { "max_hp", 100000 }, { "attack", 1000 }, { "multi_max_hp", 300000 } })
        + ","
        + flow(
            R"("main": [{ "hp_threshold": 100, "groups": [{ "components": [{ $1 }] }] }])", { { "attack_normal", 1 } });
    const JsonPtr enemies = json::array();
    for (const auto& id : putEach("enemy", setup.enemies, enemyDefaults))
        json::append(enemies, json::object({ { "enemy_master_id", id } }));

    // The raid rows are put in any case, but without resists or attributes the raid id stays empty
    // and no raid enemy is handed over.
    const bool isRaid = !setup.raidResists.empty() || !setup.raidAttributes.empty();
    const std::string resists = put("raid_resist_group_master",
        fieldsOf({ { "raid_resist_master_id_list", putEach("raid_resist_master", setup.raidResists) } }));
    const std::string boss = put("raid_enemy_master", fieldsOf({ { "raid_resist_group_master_id", resists } }));
    BikeQuest::List<RaidAttribute> attributes;
    for (const auto& id : putEach("raid_attribute_master", setup.raidAttributes))
        attributes.push_back(std::make_shared<RaidAttribute>(id, id, false));

    const JsonPtr answer =
        json::object({ { "enemy_list", enemies }, { "raid", json::object({ { "raid_id", isRaid ? "1" : "" } }) } });
    const auto quest = BikeQuest::create({ .questMaster = QuestMaster::get(putQuest(setup, enemyDefaults)),
                                             .isMultiplay = setup.isMultiplay,
                                             .raidEnemyMaster = isRaid ? RaidEnemyMaster::get(boss) : nullptr },
        answer.get());
    quest->setRaidAttributeList(attributes);
    quest->preloadStageMasters();
    if (!state.initializeQuest(quest, false) || !state.prepareNextBattle(false))
        throw std::runtime_error("the arena's run doesn't start");
}

std::shared_ptr<BikeBuff> Arena::buff(const Effect& effect, int playerNr, bool isMulti)
{
    auto made = BikeBuff::createBikeBuffByUnit(0, component(effect), 1, playerNr, isMulti, true, false);
    state.addBuff(made);
    return made;
}

// Made as a unit's buff, just as in buff(), but laid on the enemy instead of the party.
std::shared_ptr<BikeBuff> Arena::debuff(const Effect& effect)
{
    auto made = BikeBuff::createBikeBuffByUnit(0, component(effect), 1, -1, false, true, false);
    enemy()->addBuff(made);
    return made;
}

std::shared_ptr<BikeBuff> Arena::curse(const Effect& effect)
{
    // A skill lock has a class of its own and must be made by it; the other types share the
    // general one.
    auto made = effect.type == "skill_lock" ? BikeSkillLockBuff::createBikeBuffByEnemy(enemySkill(effect), enemy())
                                            : BikeBuff::createBikeBuffByEnemy(enemySkill(effect), enemy());
    state.addBuff(made);
    return made;
}

std::shared_ptr<BikeBuff> Arena::enemyBuff(const Effect& effect)
{
    Effect good = effect;
    // Goes over the "debuff" that enemySkill sets. The effect's own fields come after it.
    good.more = R"("buff_type": "buff")" + (effect.more.empty() ? "" : "," + effect.more);
    auto made = BikeBuff::createBikeBuffByEnemy(enemySkill(good), enemy());
    enemy()->addBuff(made);
    return made;
}

void Arena::field(const Effect& effect)
{
    state.addFieldBuff(BikeFieldBuff::create(enemySkill(effect)));
}

// The first unit strikes without an artifact, at the chain the state has now. Each call puts new
// rows for its effect.
int Arena::hit(const Effect& effect, bool isCritical)
{
    return state.calcUnitAndAfAttackDamageAndUpdate(
        unit(), nullptr, enemy(), component(effect), state.getChain(), false, isCritical);
}

int Arena::suffer(const Effect& effect, bool isCritical)
{
    return state.calcEnemyAttackDamageAndUpdate(
        enemy(), enemySkill(effect), state.getChain(), false, false, isCritical, false, SkillValueType::UNKNOWN, 0);
}

void Arena::pass(float seconds, bool enemyMayAct)
{
    // A quarter is exact in binary, so whole seconds don't drift: 1 takes four frames. Other
    // lengths are rounded up, so 1.1 takes five, and zero or less takes none.
    for (; seconds > 0; seconds -= 0.25f)
        state.updateBikeState(0.25f, 0.25f, enemyMayAct);
}

}
