// The half of SkillUtil that converts between the tables' texts and the enumerations.
#include "game/master/Vocabulary.h"
#include "game/master/skills/vocabulary/SkillUtil.h"

namespace korvan::SkillUtil {

namespace {

constexpr Word<SkillComponentType> COMPONENT_TYPES[] = {
    { "attack_normal", SkillComponentType::ATTACK_NORMAL },
    { "attack_fix", SkillComponentType::ATTACK_FIX },
    { "attack_by_hp", SkillComponentType::ATTACK_BY_HP },
    { "attack_by_damage", SkillComponentType::ATTACK_BY_DAMAGE },
    { "attack_fix2", SkillComponentType::ATTACK_FIX2 },
    { "attack_by_max_hp", SkillComponentType::ATTACK_BY_MAX_HP },
    { "attack_by_combo", SkillComponentType::ATTACK_BY_COMBO },
    { "attack_by_current_hp", SkillComponentType::ATTACK_BY_CURRENT_HP },
    { "attack_normal_and_heal_fix", SkillComponentType::ATTACK_NORMAL_AND_HEAL_FIX },
    { "attack_normal_and_heal_by_damage", SkillComponentType::ATTACK_NORMAL_AND_HEAL_BY_DAMAGE },
    { "attack_normal_and_risk_fix", SkillComponentType::ATTACK_NORMAL_AND_RISK_FIX },
    { "attack_fix_and_risk_fix", SkillComponentType::ATTACK_FIX_AND_RISK_FIX },
    { "attack_normal_and_risk_by_subject_hp", SkillComponentType::ATTACK_NORMAL_AND_RISK_BY_SUBJECT_HP },
    { "attack_fix_and_risk_by_subject_hp", SkillComponentType::ATTACK_FIX_AND_RISK_BY_SUBJECT_HP },
    { "attack_normal_and_buff_attack", SkillComponentType::ATTACK_NORMAL_AND_BUFF_ATTACK },
    { "attack_fix_and_buff_attack", SkillComponentType::ATTACK_FIX_AND_BUFF_ATTACK },
    { "heal_normal", SkillComponentType::HEAL_NORMAL },
    { "heal_fix", SkillComponentType::HEAL_FIX },
    { "heal_by_max_hp", SkillComponentType::HEAL_BY_MAX_HP },
    { "heal_sphere", SkillComponentType::HEAL_SPHERE },
    { "heal_by_damage", SkillComponentType::HEAL_BY_DAMAGE },
    { "heal_normal_over_max_hp", SkillComponentType::HEAL_NORMAL_OVER_MAX_HP },
    { "heal_fix_over_max_hp", SkillComponentType::HEAL_FIX_OVER_MAX_HP },
    { "heal_by_max_hp_over_max_hp", SkillComponentType::HEAL_BY_MAX_HP_OVER_MAX_HP },
    { "heal_by_damage_over_max_hp", SkillComponentType::HEAL_BY_DAMAGE_OVER_MAX_HP },
    { "buff_attack", SkillComponentType::BUFF_ATTACK },
    { "buff_heal", SkillComponentType::BUFF_HEAL },
    { "buff_agility", SkillComponentType::BUFF_AGILITY },
    { "buff_damage_cut", SkillComponentType::BUFF_DAMAGE_CUT },
    { "buff_attack_ratably", SkillComponentType::BUFF_ATTACK_RATABLY },
    { "buff_agility_fever", SkillComponentType::BUFF_AGILITY_FEVER },
    { "buff_heal_over_max_hp", SkillComponentType::BUFF_HEAL_OVER_MAX_HP },
    { "buff_combo_value", SkillComponentType::BUFF_COMBO_VALUE },
    { "buff_combo_ratio", SkillComponentType::BUFF_COMBO_RATIO },
    { "buff_combo_lock", SkillComponentType::BUFF_COMBO_LOCK },
    { "buff_combo_limit_value", SkillComponentType::BUFF_COMBO_LIMIT_VALUE },
    { "buff_combo_limit_ratio", SkillComponentType::BUFF_COMBO_LIMIT_RATIO },
    { "buff_combo_limit_lock", SkillComponentType::BUFF_COMBO_LIMIT_LOCK },
    { "buff_chain_up_value", SkillComponentType::BUFF_CHAIN_UP_VALUE },
    { "buff_critical_ratio", SkillComponentType::BUFF_CRITICAL_RATIO },
    { "buff_critical_damage", SkillComponentType::BUFF_CRITICAL_DAMAGE },
    { "buff_normal_attack_speed", SkillComponentType::BUFF_NORMAL_ATTACK_SPEED },
    { "buff_skill_recharge", SkillComponentType::BUFF_SKILL_RECHARGE },
    { "buff_chain_up_attack_and_bike_speed", SkillComponentType::BUFF_CHAIN_UP_ATTACK_AND_BIKE_SPEED },
    { "buff_tripleattack", SkillComponentType::BUFF_TRIPLEATTACK },
    { "buff_combo_start", SkillComponentType::BUFF_COMBO_START },
    { "self_blind", SkillComponentType::SELF_BLIND },
    { "self_poison", SkillComponentType::SELF_POISON },
    { "self_chain_lock", SkillComponentType::SELF_CHAIN_LOCK },
    { "self_death_timer", SkillComponentType::SELF_DEATH_TIMER },
    { "self_attack_down", SkillComponentType::SELF_ATTACK_DOWN },
    { "self_damage_up", SkillComponentType::SELF_DAMAGE_UP },
    { "self_heal_down", SkillComponentType::SELF_HEAL_DOWN },
    { "debuff_poison", SkillComponentType::DEBUFF_POISON },
    { "debuff_slow", SkillComponentType::DEBUFF_SLOW },
    { "debuff_attack", SkillComponentType::DEBUFF_ATTACK },
    { "debuff_defense", SkillComponentType::DEBUFF_DEFENSE },
    { "blind", SkillComponentType::BLIND },
    { "debuff_delay", SkillComponentType::DEBUFF_DELAY },
    { "debuff_lightning", SkillComponentType::DEBUFF_LIGHTNING },
    { "debuff_critical_ratio", SkillComponentType::DEBUFF_CRITICAL_RATIO },
    { "debuff_damage_up", SkillComponentType::DEBUFF_DAMAGE_UP },
    { "debuff_decline", SkillComponentType::DEBUFF_DECLINE },
    { "item_magnet", SkillComponentType::ITEM_MAGNET },
    { "item_flight", SkillComponentType::ITEM_FLIGHT },
    { "item_flight_mini", SkillComponentType::ITEM_FLIGHT_MINI },
    { "item_invincible", SkillComponentType::ITEM_INVINCIBLE },
    { "item_fever", SkillComponentType::ITEM_FEVER },
    { "item_chain_up", SkillComponentType::ITEM_CHAIN_UP },
    { "item_chain_down", SkillComponentType::ITEM_CHAIN_DOWN },
    { "item_chain_down_ratio", SkillComponentType::ITEM_CHAIN_DOWN_RATIO },
    { "item_invincible2", SkillComponentType::ITEM_INVINCIBLE2 },
    { "item_restore_fever", SkillComponentType::ITEM_RESTORE_FEVER },
    { "item_flactuate_buff_count_value", SkillComponentType::ITEM_FLACTUATE_BUFF_COUNT_VALUE },
    { "item_flactuate_buff_count_ratio", SkillComponentType::ITEM_FLACTUATE_BUFF_COUNT_RATIO },
    { "item_flactuate_buff_period_value", SkillComponentType::ITEM_FLACTUATE_BUFF_PERIOD_VALUE },
    { "item_flactuate_buff_period_ratio", SkillComponentType::ITEM_FLACTUATE_BUFF_PERIOD_RATIO },
    { "item_flactuate_debuff_count_value", SkillComponentType::ITEM_FLACTUATE_DEBUFF_COUNT_VALUE },
    { "item_flactuate_debuff_count_ratio", SkillComponentType::ITEM_FLACTUATE_DEBUFF_COUNT_RATIO },
    { "item_flactuate_debuff_period_value", SkillComponentType::ITEM_FLACTUATE_DEBUFF_PERIOD_VALUE },
    { "item_flactuate_debuff_period_ratio", SkillComponentType::ITEM_FLACTUATE_DEBUFF_PERIOD_RATIO },
    { "item_skill_wait_down_all", SkillComponentType::ITEM_SKILL_WAIT_DOWN_ALL },
    { "item_skill_wait_down_leader", SkillComponentType::ITEM_SKILL_WAIT_DOWN_LEADER },
    { "item_skill_wait_down_supporter", SkillComponentType::ITEM_SKILL_WAIT_DOWN_SUPPORTER },
    { "item_skill_wait_down_member", SkillComponentType::ITEM_SKILL_WAIT_DOWN_MEMBER },
    { "item_soul_gauge_up", SkillComponentType::ITEM_SOUL_GAUGE_UP },
    { "item_raid_boost_time_fever", SkillComponentType::ITEM_RAID_BOOST_TIME_FEVER },
    { "sphere_change", SkillComponentType::SPHERE_CHANGE },
    { "risk_damage_fix", SkillComponentType::RISK_DAMAGE_FIX },
    { "risk_damage_by_subject_hp", SkillComponentType::RISK_DAMAGE_BY_SUBJECT_HP },
    { "counteract_blind", SkillComponentType::COUNTERACT_BLIND },
    { "counteract_poison", SkillComponentType::COUNTERACT_POISON },
    { "counteract_chain_lock", SkillComponentType::COUNTERACT_CHAIN_LOCK },
    { "counteract_death_timer", SkillComponentType::COUNTERACT_DEATH_TIMER },
    { "counteract_def_plus", SkillComponentType::COUNTERACT_DEF_PLUS },
    { "counteract_attack_down", SkillComponentType::COUNTERACT_ATTACK_DOWN },
    { "counteract_damage_up", SkillComponentType::COUNTERACT_DAMAGE_UP },
    { "counteract_heal_down", SkillComponentType::COUNTERACT_HEAL_DOWN },
    { "counteract_skill_lock", SkillComponentType::COUNTERACT_SKILL_LOCK },
    { "counteract_shield", SkillComponentType::COUNTERACT_SHIELD },
    { "counteract_attack_up", SkillComponentType::COUNTERACT_ATTACK_UP },
    { "counteract_critical_ratio_up", SkillComponentType::COUNTERACT_CRITICAL_RATIO_UP },
    { "counteract_counter_attack", SkillComponentType::COUNTERACT_COUNTER_ATTACK },
    { "counteract_regen", SkillComponentType::COUNTERACT_REGEN },
    { "field_element", SkillComponentType::FIELD_ELEMENT },
    { "field_slow", SkillComponentType::FIELD_SLOW },
    { "field_sphere_damage", SkillComponentType::FIELD_SPHERE_DAMAGE },
    { "field_trap_damage", SkillComponentType::FIELD_TRAP_DAMAGE },
    { "field_blind", SkillComponentType::FIELD_BLIND },
    { "generate_af", SkillComponentType::GENERATE_AF },
    { "nothing", SkillComponentType::NOTHING },
};

constexpr Word<EnemySkillType> ENEMY_SKILL_TYPES[] = {
    { "attack_normal", EnemySkillType::ATTACK_NORMAL },
    { "attack_fix", EnemySkillType::ATTACK_FIX },
    { "attack_by_hp", EnemySkillType::ATTACK_BY_HP },
    { "attack_by_max_hp", EnemySkillType::ATTACK_BY_MAX_HP },
    { "heal_normal", EnemySkillType::HEAL_NORMAL },
    { "heal_fix", EnemySkillType::HEAL_FIX },
    { "heal_by_max_hp", EnemySkillType::HEAL_BY_MAX_HP },
    { "debuff_attack", EnemySkillType::DEBUFF_ATTACK },
    { "debuff_damage_up", EnemySkillType::DEBUFF_DAMAGE_UP },
    { "blind", EnemySkillType::BLIND },
    { "debuff_heal", EnemySkillType::DEBUFF_HEAL },
    { "stage_parts", EnemySkillType::STAGE_PARTS },
    { "poison", EnemySkillType::POISON },
    { "chain_lock", EnemySkillType::CHAIN_LOCK },
    { "death_timer", EnemySkillType::DEATH_TIMER },
    { "def_plus", EnemySkillType::DEF_PLUS },
    { "mode_change_cut_in", EnemySkillType::MODE_CHANGE_CUT_IN },
    { "mode_change_stay", EnemySkillType::MODE_CHANGE_STAY },
    { "mode_change_switch", EnemySkillType::MODE_CHANGE_SWITCH },
    { "despel", EnemySkillType::DESPEL },
    { "esuna", EnemySkillType::ESUNA },
    { "chain_down", EnemySkillType::CHAIN_DOWN },
    { "chain_down_ratio", EnemySkillType::CHAIN_DOWN_RATIO },
    { "damage_limit", EnemySkillType::DAMAGE_LIMIT },
    { "skill_wait_up", EnemySkillType::SKILL_WAIT_UP },
    { "max_hp_limit", EnemySkillType::MAX_HP_LIMIT },
    { "skill_lock", EnemySkillType::SKILL_LOCK },
    { "shield", EnemySkillType::SHIELD },
    { "attack_up", EnemySkillType::ATTACK_UP },
    { "critical_ratio_up", EnemySkillType::CRITICAL_RATIO_UP },
    { "haste", EnemySkillType::HASTE },
    { "counter_attack", EnemySkillType::COUNTER_ATTACK },
    { "regen", EnemySkillType::REGEN },
    { "field_element", EnemySkillType::FIELD_ELEMENT },
    { "field_slow", EnemySkillType::FIELD_SLOW },
    { "field_sphere_damage", EnemySkillType::FIELD_SPHERE_DAMAGE },
    { "field_trap_damage", EnemySkillType::FIELD_TRAP_DAMAGE },
    { "field_blind", EnemySkillType::FIELD_BLIND },
    { "attack_penetration_normal", EnemySkillType::ATTACK_PENETRATION_NORMAL },
    { "attack_penetration_fix", EnemySkillType::ATTACK_PENETRATION_FIX },
    { "attack_penetration_by_hp", EnemySkillType::ATTACK_PENETRATION_BY_HP },
    { "attack_penetration_by_max_hp", EnemySkillType::ATTACK_PENETRATION_BY_MAX_HP },
};

constexpr Word<BikePartsSkillType> BIKE_PARTS_SKILL_TYPES[] = {
    { "item_chain_up", BikePartsSkillType::ITEM_CHAIN_UP },
    { "chain_gain", BikePartsSkillType::CHAIN_GAIN },
    { "chain_limit", BikePartsSkillType::CHAIN_LIMIT },
    { "chain_guard", BikePartsSkillType::CHAIN_GUARD },
    { "chain_regen", BikePartsSkillType::CHAIN_REGEN },
    { "chain_regen_by_max_hp", BikePartsSkillType::CHAIN_REGEN_BY_MAX_HP },
    { "chain_limit_down", BikePartsSkillType::CHAIN_LIMIT_DOWN },
    { "heal_fix_over_max_hp", BikePartsSkillType::HEAL_FIX_OVER_MAX_HP },
    { "heal_by_max_hp_over_max_hp", BikePartsSkillType::HEAL_BY_MAX_HP_OVER_MAX_HP },
    { "debuff_slow", BikePartsSkillType::DEBUFF_SLOW },
    { "buff_max_hp", BikePartsSkillType::BUFF_MAX_HP },
    { "buff_max_hp_fix", BikePartsSkillType::BUFF_MAX_HP_FIX },
    { "buff_damage_cut", BikePartsSkillType::BUFF_DAMAGE_CUT },
    { "buff_attack", BikePartsSkillType::BUFF_ATTACK },
    { "ease_poison_damage", BikePartsSkillType::EASE_POISON_DAMAGE },
    { "item_skill_wait_down_all", BikePartsSkillType::ITEM_SKILL_WAIT_DOWN_ALL },
    { "item_skill_wait_down_leader", BikePartsSkillType::ITEM_SKILL_WAIT_DOWN_LEADER },
    { "item_skill_wait_down_supporter", BikePartsSkillType::ITEM_SKILL_WAIT_DOWN_SUPPORTER },
    { "item_skill_wait_down_member", BikePartsSkillType::ITEM_SKILL_WAIT_DOWN_MEMBER },
    { "luck", BikePartsSkillType::LUCK },
    { "item_rubmagnet", BikePartsSkillType::ITEM_RUBMAGNET },
    { "last_leaf", BikePartsSkillType::LAST_LEAF },
    { "user_exp_weight", BikePartsSkillType::USER_EXP_WEIGHT },
    { "critical_attack", BikePartsSkillType::CRITICAL_ATTACK },
    { "skill_critical_attack", BikePartsSkillType::SKILL_CRITICAL_ATTACK },
    { "item_magnet", BikePartsSkillType::ITEM_MAGNET },
    { "item_flight", BikePartsSkillType::ITEM_FLIGHT },
    { "item_invincible2", BikePartsSkillType::ITEM_INVINCIBLE2 },
};

constexpr Word<LeaderSkillType> LEADER_SKILL_TYPES[] = {
    { "buff_attack", LeaderSkillType::BUFF_ATTACK },
    { "buff_attack_ratably", LeaderSkillType::BUFF_ATTACK_RATABLY },
    { "buff_damage_cut", LeaderSkillType::BUFF_DAMAGE_CUT },
    { "buff_max_hp", LeaderSkillType::BUFF_MAX_HP },
    { "buff_max_hp_fix", LeaderSkillType::BUFF_MAX_HP_FIX },
    { "buff_heal", LeaderSkillType::BUFF_HEAL },
    { "last_leaf", LeaderSkillType::LAST_LEAF },
    { "regen", LeaderSkillType::REGEN },
    { "heal_sphere", LeaderSkillType::HEAL_SPHERE },
    { "counter_attack", LeaderSkillType::COUNTER_ATTACK },
    { "invincible", LeaderSkillType::INVINCIBLE },
    { "change_chain_limit", LeaderSkillType::CHANGE_CHAIN_LIMIT },
    { "change_bgm", LeaderSkillType::CHANGE_BGM },
    { "change_voice", LeaderSkillType::CHANGE_VOICE },
    { "buff_attack_and_heal", LeaderSkillType::BUFF_ATTACK_AND_HEAL },
    { "buff_attack_and_max_hp", LeaderSkillType::BUFF_ATTACK_AND_MAX_HP },
    { "buff_heal_and_max_hp", LeaderSkillType::BUFF_HEAL_AND_MAX_HP },
    { "buff_attack_and_buff_damage_cut", LeaderSkillType::BUFF_ATTACK_AND_BUFF_DAMAGE_CUT },
};

constexpr Word<SkillEffectType> EFFECT_TYPES[] = {
    { "attack_sequential", SkillEffectType::ATTACK_SEQUENTIAL },
    { "attack", SkillEffectType::ATTACK },
    { "jump_attack", SkillEffectType::JUMP_ATTACK },
    { "charge_and_jump_attack", SkillEffectType::CHARGE_AND_JUMP_ATTACK },
    { "jump_stage", SkillEffectType::JUMP_STAGE },
    { "attack_barrage", SkillEffectType::ATTACK_BARRAGE },
    { "absorption", SkillEffectType::ABSORPTION },
    { "swap_leader_only", SkillEffectType::SWAP_LEADER_ONLY },
    { "unit_only", SkillEffectType::UNIT_ONLY },
    { "overlay", SkillEffectType::OVERLAY },
    { "none_effect", SkillEffectType::NONE_EFFECT },
    { "stage_insertion", SkillEffectType::STAGE_INSERTION },
    { "stage_insertion_silent", SkillEffectType::STAGE_INSERTION_SILENT },
    { "enemy_skill", SkillEffectType::ENEMY_SKILL },
    { "enemy_skill_overlay", SkillEffectType::ENEMY_SKILL_OVERLAY },
    { "mode_change_cut_in", SkillEffectType::MODE_CHANGE_CUT_IN },
    { "mode_change_stay", SkillEffectType::MODE_CHANGE_STAY },
    { "mode_change_switch", SkillEffectType::MODE_CHANGE_SWITCH },
    { "field", SkillEffectType::FIELD },
    { "enemy_skill_on_unit", SkillEffectType::ENEMY_SKILL_ON_UNIT },
    { "generate_af", SkillEffectType::GENERATE_AF },
    { "leader_only", SkillEffectType::LEADER_ONLY },
    { "bullet_and_target", SkillEffectType::BULLET_AND_TARGET },
    { "bullet_and_target_critical", SkillEffectType::BULLET_AND_TARGET_CRITICAL },
    { "bullet_and_target_sequential", SkillEffectType::BULLET_AND_TARGET_SEQUENTIAL },
    { "bullet_and_target_and_subject", SkillEffectType::BULLET_AND_TARGET_AND_SUBJECT },
    { "jump_and_bullet_and_target", SkillEffectType::JUMP_AND_BULLET_AND_TARGET },
    { "charge_and_bullet_and_target", SkillEffectType::CHARGE_AND_BULLET_AND_TARGET },
    { "none", SkillEffectType::NONE },
};

constexpr Word<SkillValueType> VALUE_TYPES[] = {
    { "real_number", SkillValueType::REAL_NUMBER },
    { "rate", SkillValueType::RATE },
    { "rate_by_max_hp", SkillValueType::RATE_BY_MAX_HP },
};

constexpr Word<SkillTargetType> TARGET_TYPES[] = {
    { "party", SkillTargetType::PARTY },
    { "party_element", SkillTargetType::PARTY_ELEMENT },
    { "enemy", SkillTargetType::ENEMY },
    { "enemy_element", SkillTargetType::ENEMY_ELEMENT },
    { "other", SkillTargetType::OTHER },
};

constexpr Word<SkillPeriodType> PERIOD_TYPES[] = {
    { "one_shot", SkillPeriodType::ONE_SHOT },
    { "second", SkillPeriodType::SECOND },
    { "action", SkillPeriodType::ACTION },
    { "forever", SkillPeriodType::FOREVER },
};

// Saved battles hold an empty text for these types, so that is what they are written as.
bool isSavedWithoutName(SkillComponentType type)
{
    using enum SkillComponentType;
    return (type >= ATTACK_NORMAL_AND_HEAL_FIX && type <= ATTACK_FIX_AND_BUFF_ATTACK) || isSelfDemeritBuffSkill(type)
        || (type >= COUNTERACT_ATTACK_DOWN && type <= COUNTERACT_HEAL_DOWN) || type == ITEM_CHAIN_DOWN
        || type == ITEM_CHAIN_DOWN_RATIO || type == NOTHING;
}

}

SkillComponentType convertToComponentType(std::string_view text)
{
    return valueOf(COMPONENT_TYPES, text, SkillComponentType::UNKNOWN);
}

EnemySkillType convertToEnemySkillType(std::string_view text)
{
    return valueOf(ENEMY_SKILL_TYPES, text, EnemySkillType::UNKNOWN);
}

BikePartsSkillType convertToBikePartsSkillType(std::string_view text)
{
    return valueOf(BIKE_PARTS_SKILL_TYPES, text, BikePartsSkillType::UNKNOWN);
}

LeaderSkillType convertToLeaderSkillType(std::string_view text)
{
    return valueOf(LEADER_SKILL_TYPES, text, LeaderSkillType::UNKNOWN);
}

SkillEffectType convertToEffectType(std::string_view text)
{
    return valueOf(EFFECT_TYPES, text, SkillEffectType::UNKNOWN);
}

SkillValueType convertToSkillValueType(std::string_view text)
{
    return valueOf(VALUE_TYPES, text, SkillValueType::UNKNOWN);
}

SkillTargetType convertToTargetType(std::string_view text)
{
    return valueOf(TARGET_TYPES, text, SkillTargetType::UNKNOWN);
}

SkillPeriodType convertToPeriodType(std::string_view text)
{
    return valueOf(PERIOD_TYPES, text, SkillPeriodType::UNKNOWN);
}

std::string convertToString(SkillComponentType type)
{
    return std::string(isSavedWithoutName(type) ? "" : textOf(COMPONENT_TYPES, type));
}

std::string convertToBikePartsSkillString(BikePartsSkillType type)
{
    return std::string(textOf(BIKE_PARTS_SKILL_TYPES, type));
}

}
