/*
 * Works out what the icon of one buff shows: picture, arrow, element, uses left, shade and ratio.
 * A buff's kind is looked up in two constant tables, the skill components first and the enemy
 * skills after them, and the maker then fills in what its source knows. Party and remote buffs
 * pass through ofKind, which turns some kinds away before the search, while enemy buffs go
 * straight to the tables and take the enemy's arrow. A kind that neither table holds gives no
 * look.
 */
#include "game/battle/hud/buffs/BuffLook.h"

#include "game/base/saturatingInt.h"
#include "game/battle/room/PhotonRemotePlayer.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/master/skills/vocabulary/SkillUtil.h"

#include <fmt/format.h>

namespace korvan {

namespace {

using Icon = Resources::Image;
using Component = SkillComponentType;
using EnemySkill = EnemySkillType;
using enum BuffLook::ArrowType;

// The icon of a kind of buff, and its arrow when the party has it and when the enemy has it.
template <class Type>
struct Kind {
    // The search key. The first match wins, so a second row with the same type in one table would
    // never be found.
    Type type;
    Icon icon;
    BuffLook::ArrowType onParty;
    BuffLook::ArrowType onEnemy;
    // Rows that leave this out start with nullopt, and findLook then falls back to the plain icon
    // even for a multi buff.
    std::optional<Icon> multiIcon;
};

// The chain lock, the max-HP limit and the skill lock have displays of their own.
constexpr Kind<EnemySkill> ENEMY_SKILL_KINDS[] = {
    { EnemySkill::DEBUFF_ATTACK, Icon::EnhanceAttack, DOWN, DOWN },
    { EnemySkill::DEBUFF_DAMAGE_UP, Icon::EnhanceDamageUp, NONE, DOWN },
    { EnemySkill::BLIND, Icon::EnhanceBlind, DOWN, DOWN },
    { EnemySkill::DEBUFF_HEAL, Icon::MiniElementRecover, DOWN, DOWN },
    { EnemySkill::POISON, Icon::EnhancePoison, NONE, DOWN },
    { EnemySkill::DEATH_TIMER, Icon::EnhanceDeath, NONE, DOWN },
    { EnemySkill::DEF_PLUS, Icon::EnhanceDefense, UP, UP },
    { EnemySkill::DAMAGE_LIMIT, Icon::EnhanceDamagelimit, UP, NONE },
    { EnemySkill::SHIELD, Icon::EnhanceShield, UP, NONE },
    { EnemySkill::ATTACK_UP, Icon::EnhanceAttack, UP, UP },
    { EnemySkill::CRITICAL_RATIO_UP, Icon::EnhanceCriticalRatio, UP, UP },
    { EnemySkill::HASTE, Icon::EnhanceHaste, UP, UP },
    { EnemySkill::COUNTER_ATTACK, Icon::EnhanceCounterAttack, UP, UP },
    { EnemySkill::REGEN, Icon::EnhanceRegen, UP, UP },
};

// A kind that is missing here isn't refused yet, as the enemy skills are searched next. Rows that
// end in NONE still show their icon on an enemy, only without an arrow.
constexpr Kind<Component> COMPONENT_KINDS[] = {
    { Component::BUFF_ATTACK, Icon::EnhanceAttack, UP, DOWN, Icon::MultiEnhanceAttack },
    { Component::BUFF_HEAL, Icon::MiniElementRecover, UP, DOWN },
    { Component::BUFF_AGILITY, Icon::EnhanceTime, UP, DOWN },
    { Component::BUFF_DAMAGE_CUT, Icon::EnhanceDefense, UP, DOWN, Icon::MultiEnhanceDefense },
    { Component::BUFF_AGILITY_FEVER, Icon::EnhanceTime, UP, DOWN },
    { Component::BUFF_HEAL_OVER_MAX_HP, Icon::EnhanceOverMaxHp, PLUS, DOWN },
    { Component::BUFF_COMBO_VALUE, Icon::EnhanceComboPlus, UP, DOWN },
    { Component::BUFF_COMBO_RATIO, Icon::EnhanceComboPlus, UP, DOWN },
    { Component::BUFF_COMBO_LOCK, Icon::EnhanceComboPlus, UP, DOWN },
    { Component::BUFF_COMBO_LIMIT_VALUE, Icon::EnhanceComboMaxUp, PLUS, DOWN },
    { Component::BUFF_COMBO_LIMIT_RATIO, Icon::EnhanceComboMaxUp, PLUS, DOWN },
    { Component::BUFF_COMBO_LIMIT_LOCK, Icon::EnhanceComboMaxUp, PLUS, DOWN },
    { Component::BUFF_CHAIN_UP_VALUE, Icon::EnhanceChainUp, UP, DOWN },
    { Component::BUFF_CRITICAL_RATIO, Icon::EnhanceCriticalRatio, UP, DOWN },
    { Component::BUFF_CRITICAL_DAMAGE, Icon::EnhanceCriticalDamage, UP, DOWN, Icon::MultiEnhanceCriticalDamage },
    { Component::DEBUFF_POISON, Icon::EnhancePoison, UP, DOWN },
    { Component::DEBUFF_SLOW, Icon::EnhanceTime, UP, DOWN },
    { Component::DEBUFF_ATTACK, Icon::EnhanceAttack, UP, DOWN },
    { Component::DEBUFF_DEFENSE, Icon::EnhanceDefense, UP, DOWN },
    { Component::BLIND, Icon::EnhanceBlind, UP, DOWN },
    { Component::DEBUFF_DELAY, Icon::EnhanceHaste, UP, DOWN },
    { Component::DEBUFF_LIGHTNING, Icon::EnhanceLightning, UP, NONE },
    { Component::DEBUFF_CRITICAL_RATIO, Icon::EnhanceDebuffCriticalRatio, UP, NONE },
    { Component::DEBUFF_DAMAGE_UP, Icon::EnhanceDamageUp, UP, NONE },
    { Component::DEBUFF_DECLINE, Icon::EnhanceDecline, UP, NONE },
};

template <class Type, size_t N>
std::optional<BuffLook> findLook(const Kind<Type> (&kinds)[N], Type type, bool isMulti, bool isOnEnemy)
{
    // The projection compares the type field of each row with the type sought. The end of the
    // array means that the kind has no row.
    const Kind<Type>* kind = std::ranges::find(kinds, type, &Kind<Type>::type);
    if (kind == std::end(kinds))
        return std::nullopt;
    // Only icon and arrow are set. The rest keeps its defaults (no element, count 0, not shadowed,
    // no ratio) until a maker fills it in.
    return BuffLook{ .icon = isMulti ? kind->multiIcon.value_or(kind->icon) : kind->icon,
        .arrow = isOnEnemy ? kind->onEnemy : kind->onParty };
}

// The component type has the first say, so a buff whose two types are both listed gets the
// component's look. The enemy skills are searched with isMulti false, since no row of theirs has a
// multi icon.
std::optional<BuffLook> findLook(EnemySkill enemyType, Component componentType, bool isMulti, bool isOnEnemy)
{
    const auto look = findLook(COMPONENT_KINDS, componentType, isMulti, isOnEnemy);
    return look ? look : findLook(ENEMY_SKILL_KINDS, enemyType, false, isOnEnemy);
}

// Only buffs that expire by ACTION are counted: an expiration of 3 with 1 use gives 2. The others
// give 0, which the icon doesn't show as a count.
int getUsesLeft(const BikeBuff& buff)
{
    const bool isCounted = buff.getExpireType() == SkillPeriodType::ACTION;
    return isCounted ? saturatingInt(buff.getExpiration() - static_cast<float>(buff.getUseCount())) : 0;
}

// FACTOR hands on the value as it is, while PERCENT is already multiplied by 100 here, so
// getRatioText must not scale it again.
std::pair<BuffLook::RatioType, float> getRatio(const BikeBuff& buff)
{
    if (buff.is(Component::BUFF_ATTACK) || buff.is(Component::BUFF_HEAL) || buff.is(EnemySkill::DEBUFF_ATTACK)
        || buff.is(EnemySkill::DEBUFF_HEAL))
        return { BuffLook::RatioType::FACTOR, buff.getValue() };
    // The value is the share of the damage that is left, so 0.25 becomes a cut of 75%.
    if (buff.is(Component::BUFF_DAMAGE_CUT))
        return { BuffLook::RatioType::PERCENT, (1 - buff.getValue()) * 100 };
    // Here the value itself is the percentage: 1.5 becomes 150%.
    if (buff.is(EnemySkill::DEBUFF_DAMAGE_UP))
        return { BuffLook::RatioType::PERCENT, buff.getValue() * 100 };
    // Empty braces give RatioType::NONE and 0, which holds only as long as NONE is the first
    // enumerator.
    return {};
}

}

std::optional<BuffLook> BuffLook::ofKind(EnemySkill enemyType, Component componentType, bool isMulti)
{
    // This comes before the lookup, so an exception type gets no icon even if a table has a row
    // for it or for the enemy skill type.
    if (SkillUtil::isExceptionBuffType(componentType))
        return std::nullopt;
    return findLook(enemyType, componentType, isMulti, false);
}

std::optional<BuffLook> BuffLook::ofPartyBuff(const BikeBuff& buff)
{
    auto look = ofKind(buff.getEnemySkillType(), buff.getUnitSkillComponentType(), buff.getIsMultiBuff());
    if (!look || buff.getIsGenerateAfBuff())
        return std::nullopt;

    // A buff may aim at several elements, but the icon has room for one and takes the first.
    if (!buff.getTargetElementList().empty())
        look->element = buff.getTargetElementList().front();
    look->periodCount = getUsesLeft(buff);
    // BuffRow::updateBuffIcons sets the availability just before it asks for the look. Other
    // callers have to see to it themselves, or the shade is out of date.
    look->isShadowed = !buff.getIsAvailable();
    std::tie(look->ratioType, look->ratio) = getRatio(buff);
    return look;
}

// Element and ratio are left at their defaults, so an enemy's icon never carries a ratio text.
std::optional<BuffLook> BuffLook::ofEnemyBuff(const BikeBuff& buff)
{
    auto look = findLook(buff.getEnemySkillType(), buff.getUnitSkillComponentType(), buff.getIsMultiBuff(), true);
    if (!look)
        return std::nullopt;

    look->periodCount = getUsesLeft(buff);
    // A slow that has run out stays in the list until the enemy has acted, and keeps a new one away.
    if (buff.is(Component::DEBUFF_SLOW) && buff.isExpired()) {
        // Without its arrow and in shadow, the spent slow still holds its slot but reads as no
        // longer in force.
        look->arrow = NONE;
        look->isShadowed = true;
    }
    return look;
}

// The types arrive as plain values and are cast to the enums. A value that no table lists simply
// finds no row and gives no look. No ratio is set.
std::optional<BuffLook> BuffLook::ofRemoteBuff(const RemotePlayerBuffInfo& buff)
{
    auto look = ofKind(EnemySkill(buff.enemySkillType), Component(buff.skillComponentType), buff.isMultiBuff);
    if (!look || buff.isGenerateAfBuff)
        return std::nullopt;

    // NO_ELEMENT has to be sorted out before the cast, as it stands for no element at all.
    if (buff.element != RemotePlayerBuffInfo::NO_ELEMENT)
        look->element = Element(buff.element);
    look->periodCount = buff.count;
    look->isShadowed = !buff.isAvailable;
    return look;
}

// Icons may come up more than once: EnhanceAttack stands in both tables, and a component without a
// multi icon adds its plain one twice. The multi icons of the enemy skills aren't read, so one
// added there would be missing from this list.
std::vector<Icon> BuffLook::getAllIcons()
{
    std::vector<Icon> icons;
    for (const auto& kind : ENEMY_SKILL_KINDS)
        icons.push_back(kind.icon);
    for (const auto& kind : COMPONENT_KINDS)
        icons.insert(icons.end(), { kind.icon, kind.multiIcon.value_or(kind.icon) });
    return icons;
}

std::string BuffLook::getRatioText() const
{
    // Without this, a buff that has no ratio would show "0%".
    if (ratioType == RatioType::NONE)
        return "";
    return ratioType == RatioType::FACTOR ? fmt::format("*{:.1f}", ratio) : fmt::format("{:.0f}%", ratio);
}

}
