#include "content/builder/master/checkWords.h"

#include "content/builder/source/Faults.h"
#include "game/master/abilities/AbilityWords.h"
#include "game/master/bonuses/LoginBonusReward2Master.h"
#include "game/master/gacha/GachaContent.h"
#include "game/master/home/HomeOrderCondition.h"
#include "game/master/quests/missions/MissionWords.h"
#include "game/master/raids/RaidCampaignMaster.h"
#include "game/master/raids/goods/RaidRewardMaster.h"
#include "game/master/raids/goods/RaidShopItemMaster.h"
#include "game/master/skills/vocabulary/SkillWords.h"

#include <fmt/ranges.h>

#include <algorithm>

namespace content {

namespace {

using namespace korvan;

using Words = std::vector<std::string_view>;

template <class Value, size_t COUNT>
Words wordsOf(const korvan::Word<Value> (&vocabulary)[COUNT])
{
    Words words;
    for (const auto& word : vocabulary)
        words.push_back(word.text);
    return words;
}

// Where the words of a vocabulary stand.
struct Field {
    std::string_view table;
    std::string_view path;
    Words words;
    bool isOptional = false;
};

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
    { "quest_mission", "mission_type", wordsOf(MISSION_TYPES) },
    { "event_point_mission", "mission_type", wordsOf(MISSION_TYPES) },

    { "skill_component", "type", wordsOf(SkillUtil::COMPONENT_TYPES) },
    { "skill_component", "effect_type", wordsOf(SkillUtil::EFFECT_TYPES) },
    { "skill_component", "period_type", wordsOf(SkillUtil::PERIOD_TYPES), true },
    { "skill_component", "value_type", wordsOf(SkillUtil::VALUE_TYPES), true },
    { "enemy_skill", "type", wordsOf(SkillUtil::ENEMY_SKILL_TYPES) },
    { "enemy_skill", "effect_type", wordsOf(SkillUtil::EFFECT_TYPES) },
    { "enemy_skill", "target_type", wordsOf(SkillUtil::TARGET_TYPES), true },
    { "enemy_skill", "period_type", wordsOf(SkillUtil::PERIOD_TYPES), true },
    { "enemy_skill", "value_type", wordsOf(SkillUtil::VALUE_TYPES), true },
    { "leader_skill", "type", wordsOf(SkillUtil::LEADER_SKILL_TYPES), true },
    { "leader_skill_component", "type", wordsOf(SkillUtil::LEADER_SKILL_TYPES) },
    { "bike_parts_skill", "type", wordsOf(SkillUtil::BIKE_PARTS_SKILL_TYPES) },
    { "ability_function", "type", wordsOf(AbilityUtil::FUNCTION_TYPES) },
    { "ability_function", "period_type", wordsOf(AbilityUtil::PERIOD_TYPES), true },
    { "skill_condition", "type", wordsOf(SkillUtil::CONDITION_TYPES) },
    { "skill_condition", "value_compare_type", wordsOf(SkillUtil::COMPARISONS), true },
    { "skill_condition", "value_type", wordsOf(SkillUtil::CONDITION_VALUE_TYPES), true },
    { "skill_condition", "target_type", wordsOf(SkillUtil::CONDITION_TARGETS), true },
    { "leader_skill_condition", "type", wordsOf(SkillUtil::CONDITION_TYPES) },
    { "leader_skill_condition", "value_compare_type", wordsOf(SkillUtil::COMPARISONS), true },
    { "leader_skill_condition", "value_type", wordsOf(SkillUtil::CONDITION_VALUE_TYPES), true },
    { "leader_skill_condition", "target_type", wordsOf(SkillUtil::CONDITION_TARGETS), true },
};

void checkValue(const SourceRow& row, const Field& field, std::string_view path, json_t* value)
{
    for (json_t* element : json::items(value))
        checkValue(row, field, path, element);
    if (json_is_array(value))
        return;

    if (!path.empty()) {
        const size_t dot = std::min(path.find('.'), path.size());
        json_t* member = json_object_getn(value, path.data(), dot);
        return checkValue(row, field, path.substr(std::min(dot + 1, path.size())), member);
    }
    const std::string word(json::text(value));
    if (std::ranges::count(field.words, word) > 0 || (word.empty() && field.isOptional) || row.inherits(word))
        return;
    const std::string complaint = word.empty() ? "needs" : fmt::format("takes no \"{}\", but", word);
    row.fail(fmt::format("\"{}\" {} one of these: {}", field.path, complaint, fmt::join(field.words, ", ")), word);
}

}

void checkWords(const MasterSources& sources)
{
    Faults faults;
    for (const Field& field : FIELDS) {
        for (const auto& [id, row] : sources.getTable(field.table))
            faults.gather([&] { checkValue(row, field, field.path, row.value.get()); });
    }
    faults.report();
}

}
