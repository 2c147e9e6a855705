// Whether each word that the builder takes for a skill does something: the fight must go on otherwise than with a word
// that does nothing.
#include "content/builder/master/skillKinds.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/buffs/BikeSkillLockBuff.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/platform/sound/BgmEngine.h"
#include "tests/battle/actions/ActionCases.h"
#include "tests/support/Masters.h"

#include <fmt/ranges.h>

using namespace actionCases;
using namespace korvan;
using support::Masters;

namespace {

constexpr float FRAME = 0.05f;
constexpr int SKILL_FRAMES = 170; // longer than any skill plays
// At 0.05 seconds a frame this makes 15 seconds after the 8.5 that the skill is given.
constexpr int BOUT_FRAMES = 300;
constexpr float RIDE_SECONDS = 20;

// What the word meets, since it may only change what others have done.
struct Plight {
    std::vector<std::string> onParty; // an enemy's effects
    std::vector<std::string> onEnemy;
    float share = 0.5f; // of the party's HP
    bool rides = false; // over open road, and not only on the flat
};

// TRIES refers to these by their position, so a new one belongs at the end. The plights that put
// nothing on the party get two helpful buffs from prepare instead.
const std::vector<Plight> PLIGHTS = {
    {},
    { .onParty = { R"("type": "poison", "value": 20)", R"("type": "debuff_damage_up", "value": 2)",
          R"("type": "debuff_heal", "value": 0.5)", R"("type": "blind", "value": 30)",
          R"("type": "skill_lock", "value": 1, "sub_value_list": [1])",
          R"("type": "death_timer", "value": 50, "period": 5)",
          R"("type": "debuff_attack", "value": 0.5, "period_type": "action", "period": 2)" },
        .onEnemy = { R"("type": "def_plus", "value": 30, "sub_value_list": [3])", R"("type": "attack_up", "value": 2)",
            R"("type": "regen", "value": 100)", R"("type": "critical_ratio_up", "value": 1)",
            R"("type": "counter_attack", "value": 100, "sub_value_list": [100])" } },
    { .share = 1, .rides = true },
    { .onParty = { R"("type": "chain_lock", "value": 1, "period": 40)" },
        .onEnemy = { R"("type": "shield", "value": 9999, "sub_value_list": [9999], "period": 40)" },
        .rides = true },
    { .onEnemy = { R"("type": "attack_up", "value": 100)" } },
};

// Values that are shares, percentages and amounts, those first with which most words show what they do.
constexpr struct {
    // An index into PLIGHTS. doesSomething stops at the first try that shows a difference, so only
    // a word without any effect costs a fight for each entry.
    size_t plight;
    float value;
} TRIES[] = { { 0, 0.5f }, { 0, 100 }, { 1, 0.5f }, { 2, 0.5f }, { 1, 100 }, { 3, 0.5f }, { 4, 100 }, { 0, 5 },
    { 3, 100 }, { 4, 0.5f }, { 2, 100 } };

// Members in the last argument win over those in the second. In putComponent, for example, a
// period_type of "action" replaces the default "second".
void putRow(const char* table, const std::string& fields, const std::string& more = "")
{
    const JsonPtr row = json::parse("{" + fields + "}");
    json_object_update(row.get(), json::parse("{" + more + "}").get());
    Masters::put(table, json::dump(json::array({ row })));
}

// The component and its power growth share one id, which ties them together. The value is written
// with one decimal, so 0.5 stays 0.5 and 100 becomes 100.0, and the growth table has level 1 only.
void putComponent(const char* id, const std::string& fields, float value, int period = 12)
{
    putRow("skill_power_growth",
        fmt::format(R"("id": "{}", "level_table": {{ "1":
            {{ "value": {:.1f}, "period": {}, "wait": 5, "sub_value_list": [5, 3, 300] }} }})",
            id, value, period));
    putRow("skill_component",
        fmt::format(R"("id": "{0}", "period_type": "second", "skill_power_growth_master_id": "{0}")", id), fields);
}

using Word = std::string_view;

// These go by the damage of a hit before them.
bool needsHit(Word type)
{
    return type.starts_with("heal_by_damage");
}

// The hit is component "1" and stands before the word's own component, giving ["1", "99101"], so
// that there is damage to go by when the word's turn comes.
void putPartyEffects(bool withHit)
{
    putRow("skill",
        fmt::format(R"("id": "99101", "skill_component_master_id_list": [{}"99101"],
            "skill_wait_growth_master_id": "2")",
            withHit ? R"("1", )" : ""));
}

// Each puts the word into the skill that its side uses first.

void putPartySkill(Word type, Word effect, float value)
{
    putComponent("99101",
        fmt::format(R"("type": "{}", "effect_type": "{}", "value_type": "real_number",
            "target_element_list": [1, 2, 3, 4, 5, 6], "sub_value_string_list": ["1"])",
            type, effect),
        value);
    putPartyEffects(needsHit(type));
}

// In this form the skill's row carries the type and effect itself. The component is put for the
// sake of its power growth row, which the skill refers to by id, and its own type does nothing.
void putSingleEffectSkill(Word type, Word effect, float value)
{
    putComponent("99101", R"("type": "nothing")", value);
    putRow("skill",
        fmt::format(R"("id": "99101", "type": "{}", "effect_type": "{}", "period_type": "second",
            "skill_power_growth_master_id": "99101", "target_element_list": [1, 2, 3, 4, 5, 6])",
            type, effect));
}

void putEnemySkill(Word type, Word effect, float value)
{
    // The one string in the row has to suit its type, so words that change the enemy's mode get
    // another than the rest.
    const Word form = type.starts_with("mode_change") ? "1" : "traps01";
    putRow("enemy_skill",
        fmt::format(R"("id": "99101", "type": "{}", "effect_type": "{}", "value": {:.1f}, "value_type": "real_number",
            "sub_value_list": [100, 1], "sub_value_string_list": ["{}"], "period_type": "second", "period": 12,
            "target_type": "party", "target_element_list": [1, 2, 3, 4, 5, 6])",
            type, effect, value, form));
}

// The trigger spans chains from 0 to 100, which takes in the chain of 9 that prepare sets, so the
// leader skill applies from the start. The value is given twice, as the main value and as the
// first of the sub-values.
std::string describeLeaderSkill(Word type, float value)
{
    return fmt::format(R"("type": "{}", "value": {:.1f}, "sub_value_list": [{:.1f}, 3.0], "trigger_type": "chain",
        "trigger_min": 0, "trigger_max": 100)",
        type, value, value);
}

// The effect has no name because leader skills have none. It is there so that the function fits
// Side::put. The skill replaced is "1", the same id that the single-effect form below uses.
void putLeaderSkill(Word type, Word, float value)
{
    putRow("leader_skill_component",
        R"("id": "99101", "sub_value_string_list": ["3"], )" + describeLeaderSkill(type, value));
    putRow("leader_skill", R"("id": "1", "leader_skill_component_list": ["99101"])");
}

void putSingleEffectLeaderSkill(Word type, Word, float value)
{
    putRow("leader_skill", R"("id": "1", )" + describeLeaderSkill(type, value));
}

// Plays one fight from a fixed start and sums it up as text, so that two fights can be compared as
// strings. The rows put by the constructor stay for all its fights, and rest puts back those that
// the words overwrite. One object plays many fights in turn, so whatever it gathers has to be
// cleared in prepare.
class Bout : public Fight {
public:
    Bout()
    {
        putComponent("99102", R"("type": "buff_combo_start")", 1);
        putComponent("99103", R"("type": "buff_critical_ratio", "period_type": "action")", 100, 3);
        // The first group comes up once and holds the skill under test. After it the enemy goes on
        // with its skill "1".
        putRow("enemy_skill_flow", R"("id": "99101", "main": [{ "hp_threshold": 100, "groups": [
            { "components": [{ "enemy_skill_id": "99101", "weight": 1 }], "is_once": true },
            { "components": [{ "enemy_skill_id": "1", "weight": 1 }] }] }])");
        putRow("enemy", R"("id": "99101", "unit_master_id": "33", "max_hp": 100000, "attack": 300, "defense": 50,
            "enemy_skill_flow_master_id": "99101")");
        rest();
    }

    // Nobody's skill does anything.
    static void rest()
    {
        putPartySkill("nothing", "unit_only", 1);
        putEnemySkill("heal_normal", "enemy_skill", 1);
        putLeaderSkill("counter_attack", "", 1);
    }

    // What has become of the fight, or "" when the party's skill has failed.
    std::string play(const Plight& plight)
    {
        // A fixed seed, so that two fights differ only through the word that is tested.
        seed(1);
        EXPECT_TRUE(begin({ .enemy = "99101", .supporter = "5" }));
        prepare(plight);
        useSkill("99101");
        if (!pass(SKILL_FRAMES))
            return "";

        // Seeded again because the skill may have drawn more or fewer random numbers than the idle
        // one. Without this the rest of the fight would differ by chance and pass for an effect of
        // the word.
        seed(2);
        if (plight.rides) {
            openRoad();
            (void)rider.rideFor(RIDE_SECONDS);
        } else {
            // On the flat, damage has to go both ways to bring out what a word changes: two other
            // skills, an attack by each unit, and a collision that costs the party 100.
            useSkill("102", 1);
            useSkill("102", 2);
            for (int index = 0; index < std::ssize(state.getUnits()); ++index)
                attack(index);
            state.addDamageByCollision(100);
            // The result is dropped on purpose. A skill that fails at this point belongs to the
            // outcome of the fight and does not void it.
            pass(BOUT_FRAMES);
        }
        return describe();
    }

private:
    void prepare(const Plight& plight)
    {
        powers = {};
        state.setHp(static_cast<float>(state.getMaxHp()) * plight.share);
        state.setChain(9);
        state.setUsedFeverThreshold(plight.rides ? 0 : 10);
        // At half its HP the enemy can both lose and gain, so that harm and healing show alike.
        enemy()->setHp(enemy()->getMaxHp() / 2);
        enemy()->setWait(2);
        for (const std::string& fields : plight.onParty)
            state.addBuff(createEffect(R"("buff_type": "debuff")", fields));
        for (const std::string& fields : plight.onEnemy)
            enemy()->addBuff(createEffect(R"("buff_type": "buff")", fields));
        // Only a party without an ailment is given these, so words that work on good buffs find
        // some in the other plights.
        if (plight.onParty.empty()) {
            state.addBuff(unitBuff("99102"));
            state.addBuff(unitBuff("99103"));
        }
    }

    // Builds a buff from a row that is rewritten for each call. The given fields win over the
    // defaults, so poison keeps the period of 8 while chain_lock brings its own 40.
    std::shared_ptr<BikeBuff> createEffect(const std::string& kind, const std::string& fields) const
    {
        putRow("enemy_skill",
            R"("id": "99102", "period_type": "second", "period": 8, "value_type": "real_number", )" + kind, fields);
        const auto skill = EnemySkillMaster::get("99102");
        // A skill lock is made by its own class, and the choice goes by the type read back from
        // the row.
        return skill->getType() == EnemySkillType::SKILL_LOCK ? BikeSkillLockBuff::createBikeBuffByEnemy(skill, enemy())
                                                              : BikeBuff::createBikeBuffByEnemy(skill, enemy());
    }

    // Always as many frames, whatever plays. False when a skill fails.
    bool pass(int frames)
    {
        bool works = true;
        while (frames-- > 0) {
            runFrame(FRAME);
            const auto& action = scene().getCurrentAction();
            // Once a skill has failed the result stays false, whatever plays afterwards.
            works &= !action || action->getActionType() != BattleActionType::SKILL_FAILED;
            // These states may be over before the fight is described, so each is kept from the
            // moment it is first seen: magnet, flying, invincibility and fever, in this order.
            for (const auto& [index, isOn] : { std::pair(0, state.getMagnet()), { 1, state.getFlying() },
                     { 2, state.getInvincible() || state.getEternalInvincible() }, { 3, state.getFever() } })
                powers[index] |= isOn;
        }
        return works;
    }

    // This text is all that a comparison sees. A word whose effect touches none of these figures
    // counts as doing nothing, so a new kind of effect may need a figure of its own here.
    std::string describe() const
    {
        std::vector<int> waits;
        for (const auto& unit : state.getUnits())
            waits.push_back(unit->getSkillWait());
        const auto& voice = unit()->getChangeUnitVoiceMaster();
        return fmt::format(
            "HP {} of {}, enemy's {}, chain {} of {}, fever {}, gauge {}, best hit {}, spheres {}, {} artifacts, "
            "waits {}, powers {}, form {}, road {}, music {}, voice {}",
            state.getHp(), state.getLimitedMaxHp(), enemy()->getHp(), state.getChain(), state.getMaxChainLimitCount(),
            state.getUsedFeverThreshold(), state.getSoulGaugeCount(), state.getMaxDamage(),
            static_cast<int>(state.getFixedSphereElement()), state.getAfs().size(), waits, powers,
            state.getModeChangeCount(), state.getIsEnemySkillStageParts(),
            BgmEngine::getInstance()->getCurrentPlaying(), voice != nullptr);
    }

    std::array<bool, 4> powers{}; // that the bike has had
};

// The words of one kind of row.
struct Side {
    // Also tells the sides apart, as doesSomething compares it with putSingleEffectSkill.
    void (*put)(Word type, Word effect, float value);
    std::vector<content::SkillKind> kinds;
    // Where this is empty, the rows left by Bout::rest serve as the idle fight. The single-effect
    // skills are the exception, since getIdleSingleType chooses for them by the effect.
    Word idleType; // for which the game does nothing, if it takes every effect with it
};

std::vector<content::SkillKind> withoutEffects(const content::Words& types)
{
    std::vector<content::SkillKind> kinds;
    // One empty effect and not an empty list, because the test takes a remainder by the number of
    // effects.
    for (const Word type : types)
        kinds.push_back({ type, { "" } });
    return kinds;
}

std::vector<Side> getSides()
{
    return {
        { putPartySkill, content::getPartySkillKinds(), "nothing" },
        { putSingleEffectSkill, content::getSingleEffectSkillKinds() },
        { putEnemySkill, content::getEnemySkillKinds(), "heal_normal" },
        { putLeaderSkill, withoutEffects(content::getLeaderSkillTypes()) },
        { putSingleEffectLeaderSkill, withoutEffects(content::getSingleEffectLeaderSkillTypes()) },
    };
}

// In the older form an attack does nothing among the party, nor a heal at the enemy. Each takes its time, as others do.
Word getIdleSingleType(Word effect)
{
    return effect == "leader_only" || effect == "none" ? "attack_fix" : "heal_fix";
}

// These come about whatever the type is.
bool needsNoType(Word effect)
{
    // With such an effect, an idle type would change the fight just as the tested word does, and
    // no difference would be left to see. The idle fight is therefore played without the effect.
    return effect == "generate_af" || effect.starts_with("stage_insertion") || effect == "jump_stage";
}

bool doesSomething(Bout& bout, const Side& side, Word type, Word effect)
{
    // Idle fights are kept for the whole run, as many words compare with the same one. The tested
    // value is not in the key because the idle word is put with a value of 1 at each try. Both
    // leader forms have an empty type and effect and so share their entries.
    static std::map<std::tuple<Word, Word, size_t, bool>, std::string> idleFights;
    const Word idleType = side.put == putSingleEffectSkill ? getIdleSingleType(effect) : side.idleType;
    for (const auto& [plight, value] : TRIES) {
        // Clears away the word of the try before, which might otherwise still work from another
        // side's skill.
        Bout::rest();
        std::string& idle = idleFights[{ idleType, effect, plight, needsHit(type) }];
        // An empty text means that this fight has not been played yet.
        if (idle.empty()) {
            if (!idleType.empty() && !needsNoType(effect))
                side.put(idleType, effect, 1);
            // The hit has to be in the idle fight too, or its damage would be taken for something
            // that the word does.
            if (needsHit(type))
                putPartyEffects(true);
            idle = bout.play(PLIGHTS[plight]);
        }
        side.put(type, effect, value);
        const std::string fight = bout.play(PLIGHTS[plight]);
        // An empty text here means that the skill failed, which shows nothing about the word, so
        // the next try decides.
        if (!fight.empty() && fight != idle)
            return true;
    }
    return false;
}

constexpr int SHARES = 8; // played side by side

using SkillWords = testing::TestWithParam<int>;

}

TEST_P(SkillWords, DoSomethingInAFight)
{
    Bout bout;
    int number = 0;
    for (const Side& side : getSides()) {
        for (const content::SkillKind& kind : side.kinds) {
            // By turns, so that each effect comes up.
            const Word effect = kind.effects[number / SHARES % kind.effects.size()];
            // The number goes up for words of other shares too, so that each word falls to exactly
            // one of them. Only the word "nothing" is expected to leave the fight as it was.
            if (number++ % SHARES == GetParam())
                EXPECT_EQ(doesSomething(bout, side, kind.type, effect), kind.type != "nothing")
                    << kind.type << ", " << effect;
        }
    }
}

// The end of the range is left out, so the shares are 0 to 7, which are the remainders that the
// test compares with.
INSTANTIATE_TEST_SUITE_P(, SkillWords, testing::Range(0, SHARES));
