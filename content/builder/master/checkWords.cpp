/*
 * Compares the texts in chosen fields of the master tables with the words allowed there, most of
 * which come from the game's own vocabularies. listFields joins the fixed FIELDS with those
 * derived from the skill kinds; for each row that meets a field's conditions, checkValue follows
 * the path and looks the text up. Failures are gathered over all fields and rows and reported
 * together at the end. A bad word that a row inherits along with its conditions is left to the row
 * that it comes from.
 */
#include "content/builder/master/checkWords.h"

#include "content/builder/master/skillKinds.h"
#include "content/builder/source/Faults.h"
#include "game/master/abilities/AbilityWords.h"
#include "game/master/bonuses/LoginBonusReward2Master.h"
#include "game/master/elements/ElementWords.h"
#include "game/master/gacha/GachaContent.h"
#include "game/master/home/HomeOrderCondition.h"
#include "game/master/quests/missions/MissionWords.h"
#include "game/master/raids/RaidCampaignMaster.h"
#include "game/master/raids/goods/RaidRewardMaster.h"
#include "game/master/raids/goods/RaidShopItemMaster.h"
#include "game/master/skills/LeaderSkillComponentMaster.h"
#include "game/master/skills/vocabulary/SkillWords.h"

#include <fmt/ranges.h>

#include <algorithm>

namespace content {

namespace {

using namespace korvan;

// The array's length is deduced from the argument. The result may hold views of the vocabulary's
// texts, so the vocabulary has to outlive it.
template <class Value, size_t COUNT>
Words wordsOf(const korvan::Word<Value> (&vocabulary)[COUNT])
{
    Words words;
    for (const auto& word : vocabulary)
        words.push_back(word.text);
    return words;
}

// FIELDS copies this list and the two below while it is initialized, so they have to stand above
// it.
const Words ELEMENTS = wordsOf(ElementUtil::NAMES);
const Words UNIT_ELEMENTS = { "fire", "water", "forest", "light", "dark" };

// Any other number is a rule that every deck breaks.
const Words DECK_RULES = { "1", "2", "3", "4", "5", "6", "7", "8", "9", "10", "11", "12", "13", "14", "15", "17", "18",
    "19", "20", "21", "22", "23", "24" };

// Where the words of a vocabulary stand.
struct Field {
    std::string_view table;
    // Keys joined by dots, from the row inwards. Arrays on the way need no mark:
    // "gacha_details.type" is the type of each element if gacha_details is an array.
    std::string_view path;
    Words words;
    // An absent or empty text then passes; a wrong word still doesn't.
    bool isOptional = false;
    // If only in rows with these words, as a key and its text or the first of its texts.
    std::vector<std::pair<std::string, std::string_view>> where = {};
};

// A condition with an empty text picks the rows in which that key has no text, such as a
// leader_skill without a component list, which describes its effect itself.
const Field FIELDS[] = {
    { "simple_gacha", "spend_unit", wordsOf(GACHA_SPEND_UNITS) },
    { "combination_gacha", "spend_unit", wordsOf(GACHA_SPEND_UNITS) },
    { "gacha2", "gacha_details.type", wordsOf(GACHA_TYPES) },
    { "gacha2", "gacha_details.ui_type", wordsOf(GACHA_UI_TYPES) },
    { "raid_shop_item_master", "purchase_limit_type", wordsOf(RaidShopItemMaster::PERIODS), true },
    { "raid_campaign_master", "type", wordsOf(RaidCampaignMaster::TYPES) },
    { "raid_reward_master", "reward_type", wordsOf(RaidRewardMaster::TYPES) },
    { "login_bonus_reward2", "reward.type", wordsOf(LOGIN_REWARD_TYPES) },
    { "home_order", "conditions", wordsOf(HOME_ORDER_CONDITIONS) },
    { "deck_rule", "deck_rule_type", DECK_RULES },
    { "deck_rule", "deck_rule_string_values", UNIT_ELEMENTS, false, { { "deck_rule_type", "11" } } },
    { "quest_mission", "mission_type", wordsOf(MISSION_TYPES) },
    { "quest_mission", "mission_value_extra", UNIT_ELEMENTS, false, { { "mission_type", "limit_teamelement" } } },
    { "event_point_mission", "mission_type", wordsOf(MISSION_TYPES) },
    { "event_point_mission", "mission_value_extra", UNIT_ELEMENTS, false, { { "mission_type", "limit_teamelement" } } },

    { "skill_component", "period_type", wordsOf(SkillUtil::PERIOD_TYPES), true },
    { "skill_component", "value_type", wordsOf(SkillUtil::VALUE_TYPES), true },
    { "enemy_skill", "target_type", wordsOf(SkillUtil::TARGET_TYPES), true },
    { "enemy_skill", "period_type", wordsOf(SkillUtil::PERIOD_TYPES), true },
    { "enemy_skill", "value_type", wordsOf(SkillUtil::VALUE_TYPES), true },
    { "leader_skill", "type", getSingleEffectLeaderSkillTypes(), false, { { "leader_skill_component_list", "" } } },
    { "leader_skill", "target_element_list", ELEMENTS, true },
    { "leader_skill", "trigger_type", { "hp", "chain", "combo" }, true }, // as single effects know them
    { "leader_skill_component", "type", getLeaderSkillTypes() },
    { "leader_skill_component", "target_element_list", ELEMENTS, true },
    { "leader_skill_component", "trigger_type", wordsOf(LEADER_SKILL_TRIGGERS), true },
    { "bike_parts_skill", "type", wordsOf(SkillUtil::BIKE_PARTS_SKILL_TYPES) },
    { "ability_function", "type", wordsOf(AbilityUtil::FUNCTION_TYPES) },
    { "ability_function", "period_type", wordsOf(AbilityUtil::PERIOD_TYPES), true },
    { "ability_function", "target_element_list", ELEMENTS, true },
    { "skill_condition", "type", wordsOf(SkillUtil::CONDITION_TYPES) },
    { "skill_condition", "value_compare_type", wordsOf(SkillUtil::COMPARISONS), true },
    { "skill_condition", "value_type", wordsOf(SkillUtil::CONDITION_VALUE_TYPES), true },
    { "skill_condition", "target_type", wordsOf(SkillUtil::CONDITION_TARGETS), true },
    { "leader_skill_condition", "type", wordsOf(SkillUtil::CONDITION_TYPES) },
    { "leader_skill_condition", "value_compare_type", wordsOf(SkillUtil::COMPARISONS), true },
    { "leader_skill_condition", "value_type", wordsOf(SkillUtil::CONDITION_VALUE_TYPES), true },
    { "leader_skill_condition", "target_type", wordsOf(SkillUtil::CONDITION_TARGETS), true },
};

using Where = decltype(Field::where);

// Each type has its own words for how it is shown.
void addSkillFields(
    std::vector<Field>& fields, std::string_view table, const std::vector<SkillKind>& kinds, const Where& where = {})
{
    // Adds one "effect_type" field for each kind, bound to rows of that type, and then a single
    // "type" field that lists all the kinds.
    Words types;
    for (auto [type, effects] : kinds) {
        // The empty word says that a type needs no effect. It becomes the optional flag, so that
        // it doesn't turn up in the list of words that a complaint prints. The kind was copied by
        // the loop, so the caller's list stays whole.
        const bool isOptional = std::erase(effects, "") > 0;
        types.push_back(type);
        Where ofType = where;
        ofType.emplace_back("type", type);
        fields.push_back({ table, "effect_type", effects, isOptional, ofType });
    }
    // A row of an unlisted type meets none of the conditions above, so its effect isn't checked
    // and this field alone complains.
    fields.push_back({ table, "type", types, false, where });
}

std::vector<Field> listFields()
{
    std::vector<Field> fields(std::begin(FIELDS), std::end(FIELDS));
    addSkillFields(fields, "skill_component", getPartySkillKinds());
    addSkillFields(fields, "enemy_skill", getEnemySkillKinds());
    // Rows that list components leave their effects to skill_component, so only those without a
    // list are checked here.
    addSkillFields(fields, "skill", getSingleEffectSkillKinds(), { { "skill_component_master_id_list", "" } });
    return fields;
}

bool isIn(const SourceRow& row, const Field& field)
{
    return std::ranges::all_of(field.where, [&](const auto& condition) {
        // Conditions look at a key of the row itself, not at a path. An empty array gives null,
        // just as an absent key does, so an empty condition text fits both.
        json_t* value = json_object_get(row.value.get(), condition.first.c_str());
        return json::text(json_is_array(value) ? json_array_get(value, 0) : value) == condition.second;
    });
}

// Then the row that this one is "like" has it too. An inherited word that only doesn't suit the row's own is its own
// fault.
bool inheritsFault(const SourceRow& row, const Field& field, std::string_view word)
{
    // Inheriting the word isn't enough. If a row inherits "mission_value_extra" but sets its own
    // "mission_type", the mismatch arises in this row and is reported here. An empty condition
    // text is passed over, as there is no word to inherit.
    return row.inherits(word) && std::ranges::all_of(field.where, [&](const auto& condition) {
        return condition.second.empty() || row.inherits(condition.second);
    });
}

void checkValue(const SourceRow& row, const Field& field, std::string_view path, json_t* value)
{
    // Each element is checked with the same remaining path, so arrays may stand at any step or
    // inside each other. An empty array passes, even where the field isn't optional.
    for (json_t* element : json::items(value))
        checkValue(row, field, path, element);
    if (json_is_array(value))
        return;

    if (!path.empty()) {
        // Takes one key off the path. For "gacha_details.ui_type" the dot is at 13 and the rest
        // starts at 14; for "ui_type" no dot is found, so both bounds are clamped to 7 and the
        // rest is empty, which ends the descent. A missing member goes on as null and is judged as
        // an empty word.
        const size_t dot = std::min(path.find('.'), path.size());
        json_t* member = json_object_getn(value, path.data(), dot);
        return checkValue(row, field, path.substr(std::min(dot + 1, path.size())), member);
    }
    const std::string word(json::text(value));
    if (std::ranges::count(field.words, word) > 0 || (word.empty() && field.isOptional)
        || inheritsFault(row, field, word))
        return;
    // Reads as "type" needs one of these, or as "type" takes no "x", but one of these.
    const std::string complaint = word.empty() ? "needs" : fmt::format("takes no \"{}\", but", word);
    row.fail(fmt::format("\"{}\" {} one of these: {}", field.path, complaint, fmt::join(field.words, ", ")), word);
}

}

void checkWords(const MasterSources& sources)
{
    Faults faults;
    for (const Field& field : listFields()) {
        for (const auto& [id, row] : sources.getTable(field.table)) {
            // Each pair of a row and a field is gathered by itself, so a failure in one doesn't
            // keep the others from being checked. Within a pair, the first bad element ends the
            // check.
            if (isIn(row, field))
                faults.gather([&] { checkValue(row, field, field.path, row.value.get()); });
        }
    }
    faults.report();
}

}
