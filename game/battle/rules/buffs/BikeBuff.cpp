/*
 * Builds the lasting effects of a battle from party skills, enemy skills or a saved run, and keeps
 * their values, targets and expiry. The factories for the party build on one another and add the
 * owner last, while an enemy's effect is scaled by its stats and the party's HP before its
 * sub-values are prepared. Shields, counter attacks and growing defence keep their changing
 * numbers in subValueList, whose layout depends on the enemy skill type. Saving and loading share
 * one list of fields.
 */
#include "game/battle/rules/buffs/BikeBuff.h"

#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeSkillLockBuff.h"
#include "game/battle/rules/formulas/Aim.h"
#include "game/battle/rules/formulas/skillPower.h"
#include "game/battle/rules/run/savedFields.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/master/units/RaceMaster.h"

namespace korvan {

namespace {

// The sub-values of a defence that grows.
enum DefPlus { STEPS_LEFT, BONUS, HOLD, HAS_CHANGED, DEF_PLUS_VALUES };

// These go by elements, so that "everybody" is written as the rainbow.
bool goesByElement(SkillComponentType type)
{
    using enum SkillComponentType;
    // Types that aren't named here keep empty target lists when they are aimed at nobody in
    // particular.
    return SkillUtil::isMultipleBuffSkill(type) || type == BUFF_ATTACK_RATABLY || type == BUFF_CRITICAL_RATIO
        || type == SELF_ATTACK_DOWN || type == SELF_DAMAGE_UP;
}

}

BikeBuff::BikeBuff(const SkillComponentMaster& component, int level)
    : value(powerOf(component, level).getValue())
    , valueType(component.getValueType())
    , subValueList(powerOf(component, level).getSubValueList())
    , targetElementList(component.getTargetElementList())
    , raceMasterIdList(component.getTargetRaceMasterIdList())
    , expiry{ component.getPeriodType() }
{
    setupExpiration(powerOf(component, level).getPeriod());
}

void BikeBuff::takeKindFrom(const SkillComponentMaster& component, int level)
{
    const SkillComponentType type = component.getType();
    skillComponentId = component.getID();
    skillLevel = level;
    canDuplicate = component.getCanDuplicate();
    description = component.getDescription();
    // This comes before the early return below, so that it covers the self-demerits too.
    if (goesByElement(type))
        aimAtAllUnlessAimed();

    if (!SkillUtil::isSelfDemeritBuffSkill(type)) {
        unitSkillComponentType = type;
        buffType = convertToBuffType(component.getCategory());
        return;
    }

    // A drawback that the party takes on itself is kept as the matching enemy effect, so it
    // behaves as a debuff and leaves unitSkillComponentType unset.
    enemySkillType = SkillUtil::convertSelfDemeritToEnemySkillType(type);
    buffType = BuffType::DEBUFF;
    // The share becomes points once, at creation: 0.05 of 2000 HP is kept as 100. A later change
    // of the maximum doesn't alter it.
    if (is(EnemySkillType::POISON) && valueType == SkillValueType::RATE_BY_MAX_HP)
        value *= BikeState::getInstance()->getMaxHp();
}

void BikeBuff::aimAtAllUnlessAimed()
{
    // The explicit rainbow matters to isOutdoneBy, which counts targets: an empty list would never
    // be covered by another buff. A buff aimed at a race is left alone.
    if (targetElementList.empty() && raceMasterIdList.empty())
        targetElementList.push_back(Element::RAINBOW);
}

std::shared_ptr<BikeBuff> BikeBuff::createBikeBuffByAf(int afIndex, const Component& component, int level, int playerNr,
    bool isMultiBuff, bool isSelfBuff, bool isGenerateAfBuff, int useGenerateAfUnitIndex)
{
    // An index of -1 stands for no unit; the owner is set right after.
    auto buff = createBikeBuffByUnit(-1, component, level, playerNr, isMultiBuff, isSelfBuff, isGenerateAfBuff);
    buff->afIndex = afIndex;
    buff->useGenerateAfUnitIndex = useGenerateAfUnitIndex;
    return buff;
}

std::shared_ptr<BikeBuff> BikeBuff::createBikeBuffByUnit(int unitIndex, const Component& component, int level,
    int playerNr, bool isMultiBuff, bool isSelfBuff, bool isGenerateAfBuff)
{
    // The effect itself is complete after this call. What follows only records whose it is and how
    // it was made.
    auto buff = createBikeBuffByRaid(component, level, isSelfBuff);
    buff->unitIndex = unitIndex;
    buff->playerNr = playerNr;
    buff->isMultiBuff = isMultiBuff;
    buff->isGenerateAfBuff = isGenerateAfBuff;
    return buff;
}

std::shared_ptr<BikeBuff> BikeBuff::createBikeBuffByRaid(const Component& component, int level, bool isSelfBuff)
{
    auto buff = std::make_shared<BikeBuff>(*component, level);
    buff->takeKindFrom(*component, level);
    buff->isSelfBuff = isSelfBuff;
    return buff;
}

std::shared_ptr<BikeBuff> BikeBuff::createBikeBuffByConvertSkill(
    const Component& component, int level, EnemySkillType type)
{
    // Unlike the other party factories this doesn't call takeKindFrom, so the component's ID and
    // category aren't recorded.
    auto buff = std::make_shared<BikeBuff>(*component, level);
    buff->enemySkillType = type;
    // The value is turned into its reciprocal, so 1.25 becomes 0.8 and 2 becomes 0.5. Zero can't
    // be divided by and becomes 1, its neutral value.
    if (type == EnemySkillType::HASTE)
        buff->value = buff->value == 0 ? 1 : 1 / buff->value;
    // A regeneration without a value type is read as plain points.
    if (type == EnemySkillType::REGEN && buff->valueType == SkillValueType::UNKNOWN)
        buff->valueType = SkillValueType::REAL_NUMBER;
    return buff;
}

std::shared_ptr<BikeBuff> BikeBuff::createBikeBuffByEnemy(
    const SharedEnemySkill& skill, const std::shared_ptr<BikeEnemy>& enemy)
{
    return std::make_shared<BikeBuff>(*skill, *enemy);
}

BikeBuff::BikeBuff(const EnemySkillMaster& skill, const BikeEnemy& enemy)
    : enemySkillType(skill.getType())
    , buffType(convertToBuffType(skill.getBuffType()))
    , value(skill.getValue())
    , valueType(skill.getValueType())
    , subValueList(skill.getSubValueList())
    , targetElementList(skill.getTargetElementList())
    , raceMasterIdList(skill.getTargetRaceMasterIdList())
    , expiry{ skill.getPeriodType() }
{
    setupExpiration(saturatingInt(skill.getPeriod()));
    // Scaling must come before the sub-values, because a growing defence adds the first step of
    // `value` to its bonus there.
    scaleValueBy(enemy);
    prepareSubValues();
    if (is(EnemySkillType::DEBUFF_ATTACK) || is(EnemySkillType::DEBUFF_DAMAGE_UP))
        aimAtAllUnlessAimed();
}

void BikeBuff::scaleValueBy(const BikeEnemy& enemy)
{
    // Rates become absolute amounts here: a rate of 0.1 on a defence of 500 gives 50 for each
    // step.
    if (is(EnemySkillType::DEF_PLUS) && valueType == SkillValueType::RATE)
        value *= enemy.getDefense();
    else if (is(EnemySkillType::POISON) && valueType == SkillValueType::RATE)
        value *= enemy.getAttack();
    else if (is(EnemySkillType::POISON) && valueType == SkillValueType::RATE_BY_MAX_HP)
        value *= BikeState::getInstance()->getMaxHp();
}

void BikeBuff::prepareSubValues()
{
    if (is(EnemySkillType::SHIELD)) {
        // getShieldValue reads the front of the list. When the skill brings no sub-values, the
        // shield's points thus start at `value`.
        subValueList.push_back(value);
    } else if (is(EnemySkillType::COUNTER_ATTACK)) {
        // The first sub-value is repeated at the end, so [30] becomes [30, 30]; an empty list
        // becomes a single 0.
        subValueList.push_back(subValueList.empty() ? 0.f : subValueList.front());
    } else if (is(EnemySkillType::DEF_PLUS)) {
        // The skill supplies the number of steps in front. Slots that it doesn't fill become 0.
        subValueList.resize(DEF_PLUS_VALUES);
        subValueList[BONUS] = subValueList[HAS_CHANGED] = 0;
        // The first step is taken at once, and the hold set after it makes the next update pause.
        // With 3 steps of 50, the bonus is 50 with 2 steps left.
        updateDefPlus();
        subValueList[HOLD] = 1;
    }
}

BuffType BikeBuff::convertToBuffType(SkillCategory category)
{
    return category == SkillCategory::BUFF  ? BuffType::BUFF
        : category == SkillCategory::DEBUFF ? BuffType::DEBUFF
                                            : BuffType::OTHER;
}

BuffType BikeBuff::convertToBuffType(const std::string& word)
{
    // The words must match exactly, in lower case; anything else is OTHER.
    return word == "buff" ? BuffType::BUFF : word == "debuff" ? BuffType::DEBUFF : BuffType::OTHER;
}

std::vector<std::shared_ptr<RaceMaster>> BikeBuff::getRaceMasterList() const
{
    return getEach<RaceMaster>(raceMasterIdList);
}

void BikeBuff::setupExpiration(int duration)
{
    // Only seconds and actions run down. For other periods the duration is dropped and 0 is kept.
    const bool isCounted = expiry.type == SkillPeriodType::SECOND || expiry.type == SkillPeriodType::ACTION;
    expiry.expiration = isCounted ? static_cast<float>(duration) : 0;
}

bool BikeBuff::isExpired() const
{
    // A shield ends as soon as its points are gone, even with time left. One without sub-values
    // counts as empty too.
    return (is(EnemySkillType::SHIELD) && getShieldValue() == 0) || expiry.isOver();
}

bool BikeBuff::isOutOfReach() const
{
    return isGenerateAfBuff || SkillUtil::isExceptionBuffType(unitSkillComponentType);
}

bool BikeBuff::use()
{
    // Expiry is tested before the use is counted, so the use that spends the last count still
    // returns true.
    if (isExpired())
        return false;

    expiry.countUse();
    return true;
}

bool BikeBuff::checkiIsAvailable(const BikeBuffs& buffs) const
{
    // Only multi buffs of a multiple kind compete with one another; all the rest are available.
    if (!isMultiBuff || !SkillUtil::isMultipleBuffSkill(unitSkillComponentType))
        return true;

    // True until the walk reaches this buff itself. It settles ties: of two equal buffs the
    // earlier stays available and the later yields, so they can't rule each other out.
    bool otherIsEarlier = true;
    for (const auto& other : buffs) {
        if (other.get() == this)
            otherIsEarlier = false;
        else if (other->isMultiBuff && other->is(unitSkillComponentType) && isOutdoneBy(*other, otherIsEarlier))
            return false;
    }
    return true;
}

bool BikeBuff::isOutdoneBy(const BikeBuff& other, bool otherIsEarlier) const
{
    const bool losesTie = value == other.value && otherIsEarlier;
    // For a damage cut the lower value is the stronger one, and targets aren't compared.
    if (is(SkillComponentType::BUFF_DAMAGE_CUT))
        return losesTie || value > other.value;

    // Only a buff with a single target can be covered by another.
    const bool otherIsForAll = isAmong(Element::RAINBOW, other.targetElementList);
    // A rainbow buff also has just one target here, but only another rainbow covers it. A buff for
    // two elements and no race is never outdone.
    const bool elementIsCovered =
        targetElementList.size() == 1 && (otherIsForAll || isAnyAmong(targetElementList, other.targetElementList));
    const bool raceIsCovered =
        raceMasterIdList.size() == 1 && (otherIsForAll || isAnyAmong(raceMasterIdList, other.raceMasterIdList));
    // Covering one of the two kinds of target is enough. A 1.2 for one element yields to a 1.5 for
    // the rainbow, but not to a 1.1.
    return (elementIsCovered || raceIsCovered) && (losesTie || value < other.value);
}

int BikeBuff::getShieldValue() const
{
    return subValueList.empty() ? 0 : saturatingInt(subValueList.front());
}

void BikeBuff::setShieldValue(int points)
{
    // Without sub-values there is nowhere to keep the points, and the call does nothing.
    if (!subValueList.empty())
        subValueList.front() = static_cast<float>(points);
}

float BikeBuff::getDefPlusValue() const
{
    // Until the list has been laid out for a growing defence, the bonus is 0.
    return subValueList.size() > BONUS ? subValueList[BONUS] : 0;
}

void BikeBuff::addDefPlusValue(int amount)
{
    subValueList.resize(DEF_PLUS_VALUES);
    subValueList[BONUS] += static_cast<float>(amount);
    // The flag makes updateDefPlus report the change even when no step is due.
    subValueList[HAS_CHANGED] = 1;
}

bool BikeBuff::updateDefPlus()
{
    auto& values = subValueList;
    values.resize(DEF_PLUS_VALUES);
    // Continuing the example of 3 steps of 50: the first call only uses up the hold, the second
    // and third raise the bonus to 100 and 150, and later calls find no steps left.
    if (values[STEPS_LEFT] != 0 && values[HOLD] < 1) {
        values[STEPS_LEFT] -= 1;
        values[BONUS] += value;
        return true;
    }

    if (values[STEPS_LEFT] != 0)
        values[HOLD] -= 1;
    // The flag is cleared as it is read, so an outside change is reported here once.
    return std::exchange(values[HAS_CHANGED], 0) == 1;
}

void BikeBuff::visitSavedFields(auto& buff, auto visit)
{
    // The names are keys in the saved run, so renaming one would lose that value from runs saved
    // earlier. Writer and reader both pass through here and can't drift apart.
    visit("unitIndex", buff.unitIndex);
    visit("afIndex", buff.afIndex);
    visit("enemySkillType", buff.enemySkillType);
    visit("unitSkillComponentType", buff.unitSkillComponentType);
    visit("skillComponentId", buff.skillComponentId);
    visit("skillLevel", buff.skillLevel);
    visit("value", buff.value);
    visit("buffType", buff.buffType);
    Expiry::visitSavedFields(buff.expiry, visit);
    visit("targetRaceMasterIdList", buff.raceMasterIdList);
    visit("subValueList", buff.subValueList);
    visit("playerNr", buff.playerNr);
    visit("isMultiBuff", buff.isMultiBuff);
    visit("valueType", buff.valueType);
    visit("effectTime", buff.effectTime);
    visit("canDuplicate", buff.canDuplicate);
    visit("description", buff.description);
    visit("isGenerateAfBuff", buff.isGenerateAfBuff);
    visit("useGenerateAfUnitIndex", buff.useGenerateAfUnitIndex);
}

JsonPtr BikeBuff::toJson() const
{
    const JsonPtr elements = json::array();
    // Elements are written as numbers outside the shared list, and the loading constructor reads
    // them back in the same way.
    for (Element element : targetElementList)
        json::append(elements, static_cast<int>(element));
    const JsonPtr saved = json::object({ { "targetElementList", elements } });
    visitSavedFields(*this, FieldWriter{ saved });
    return saved;
}

BikeBuff::BikeBuff(json_t* saved)
{
    const JsonFields fields(saved);
    // The saved value is already scaled and the sub-values prepared, so neither step is repeated;
    // doing so would multiply a poison or defence twice.
    visitSavedFields(*this, FieldReader{ fields });
    for (int element : fields.integers("targetElementList"))
        targetElementList.push_back(Element(element));
}

std::shared_ptr<BikeBuff> BikeBuff::createFromJson(json_t* saved)
{
    // The type is read before anything is built, because a skill lock has a creator of its own.
    if (EnemySkillType(JsonFields(saved).integer("enemySkillType")) == EnemySkillType::SKILL_LOCK)
        return BikeSkillLockBuff::create(saved);
    return std::make_shared<BikeBuff>(saved);
}

}
