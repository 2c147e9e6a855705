/*
 * Builds a unit from its packed row and answers for its skills, elements, levels and pictures. The
 * constructor copies what may be changed later into fields and resolves the abilities; skills,
 * voice, growth and race are looked up when asked for. The stat curves are filled from two tables,
 * the unit's own row and its limit-break steps.
 */
#include "game/master/units/UnitMaster.h"

#include "game/base/leadingNumber.h"
#include "game/master/abilities/AbilityMaster.h"
#include "game/master/elements/ElementUtil.h"
#include "game/master/profiles/UnitVoiceMaster.h"
#include "game/master/row/Relations.h"
#include "game/master/skills/LeaderSkillMaster.h"
#include "game/master/skills/SkillMaster.h"
#include "game/master/units/RaceMaster.h"
#include "game/master/units/UnitGrowthMaster.h"
#include "game/userdata/clock/Schedule.h"

#include <fmt/format.h>

#include <algorithm>

namespace korvan {

namespace {

constexpr float DOUBLED_ELEMENT_AGILITY = 1.2f; // the unit's own element stands among its sub-elements too
constexpr float SUB_ELEMENT_AGILITY = 0.5f;

}

// The abilities are resolved from the abilityIds field, not from the row, so that field must stay
// declared before them.
UnitMaster::UnitMaster(Source source)
    : SharedRow(std::move(source))
    , element(ElementUtil::getElementFromFbsElement(row.element()))
    , subElements(ElementUtil::getElementsFromFbsElements(row.sub_elements()))
    , agility(row.agility())
    , skillId(row.skill_master_id())
    , multiSkillId(row.multi_skill_master_id())
    , leaderSkillId(row.leader_skill_master_id())
    , abilityIds(row.ability_master_id_list())
    , abilities(getEach<AbilityMaster>(abilityIds))
{
    curves[HP] = { row.max_level(), row.min_level_hp(), row.max_level_hp() };
    curves[ATTACK] = { row.max_level(), row.min_level_attack(), row.max_level_attack() };
    curves[HEAL] = { row.max_level(), row.min_level_heal(), row.max_level_heal() };
    // Each step adds one entry to all three curves, so they have the same number of ranks, and the
    // first step becomes rank 1.
    for (auto step : rows::LimitBreakUnitStat::find(row.id()).steps()) {
        for (StatType type : { HP, ATTACK, HEAL })
            curves[type].atTopOfRank.push_back(getLimitBreakStatForType(step, type));
    }
}

std::shared_ptr<UnitMaster> UnitMaster::get(
    const std::string& id, std::string skillId, std::string leaderSkillId, std::string multiSkillId)
{
    // Goes past the shared lookup on purpose: the ids set below would otherwise change for every
    // holder of this unit. An unknown id gives null.
    auto unit = PackedRow::get(id);
    if (!unit)
        return nullptr;

    // The parameters run skill, leader skill, multi skill, unlike the fields; all are strings, so
    // a mix-up would compile.
    unit->skillId = std::move(skillId);
    unit->leaderSkillId = std::move(leaderSkillId);
    unit->multiSkillId = std::move(multiSkillId);
    return unit;
}

std::string UnitMaster::getIdForViewFormat() const
{
    const std::string id = getID();
    if (leadingNumber(id) >= 100)
        return id;
    // 7 becomes 007 and 42 becomes 042.
    return (leadingNumber(id) < 10 ? "00" : "0") + id;
}

bool UnitMaster::canBecome() const
{
    return Schedule::isOpenOrUnset(getBecomeScheduleId());
}

std::shared_ptr<SkillMaster> UnitMaster::getSkillMaster() const
{
    // Uses the field rather than the row, so a unit made with replaced skills finds those.
    return getNamed<SkillMaster>(skillId);
}

std::shared_ptr<SkillMaster> UnitMaster::getMultiSkillMaster() const
{
    return getNamed<SkillMaster>(multiSkillId);
}

std::shared_ptr<LeaderSkillMaster> UnitMaster::getLeaderSkillMaster() const
{
    return getNamed<LeaderSkillMaster>(leaderSkillId);
}

std::shared_ptr<UnitVoiceMaster> UnitMaster::getUnitVoiceMaster() const
{
    return getNamed<UnitVoiceMaster>(getUnitVoiceId());
}

std::shared_ptr<UnitGrowthMaster> UnitMaster::getUnitGrowthMaster() const
{
    return UnitGrowthMaster::get(getGrowthMasterId());
}

std::shared_ptr<RaceMaster> UnitMaster::getRaceMaster() const
{
    return RaceMaster::get(getRaceMasterId());
}

std::string UnitMaster::getRaceShortName() const
{
    return getRaceMaster()->getNameShort();
}

void UnitMaster::getElementAndSubElements(std::set<Element>& elements) const
{
    // Adds to what the set already holds, and an element that is also a sub-element goes in once.
    elements.insert(element);
    elements.insert(subElements.begin(), subElements.end());
}

float UnitMaster::getAgilityByElement(Element sphere) const
{
    // The factors belong to the row: setElement doesn't move them.
    const Element own = ElementUtil::getElementFromFbsElement(row.element());
    // Starts from the own element alone. A fire unit with water as its sub-element ends up with 1
    // for fire and rainbow, 0.5 for water and 0 for dark.
    float factor = (sphere == own && own <= Element::DARK) || sphere == Element::RAINBOW ? 1 : 0;
    for (Element sub : subElements) {
        // Tested first, so that an own element repeated among the sub-elements raises the factor
        // to 1.2 instead of lowering it to 0.5.
        if (sub == own && (sphere == own || sphere == Element::RAINBOW))
            factor = DOUBLED_ELEMENT_AGILITY;
        else if (sub == sphere)
            factor = SUB_ELEMENT_AGILITY;
    }
    return factor;
}

int UnitMaster::getMaxLevel(int limitBreakRank) const
{
    // A negative rank counts as 0, the plain max level. With two ranks and max level 42, rank 5 is
    // taken as rank 2 and gives 55.
    return topLevelOfRank(curves[HP].maxLevel, std::clamp(limitBreakRank, 0, getMaxLimitBreak()));
}

int UnitMaster::getLimitBreakStatForType(rows::LimitBreakUnitStatStep step, StatType type)
{
    // The array must keep the order of StatType, whose value is the index.
    return std::array{ step.hp(), step.attack(), step.heal() }[type];
}

std::string UnitMaster::getImagePath() const
{
    // Here the number at the start of the id is padded, not the text.
    return fmt::format("unit/image/big/big{:04}.png", leadingNumber(getID()));
}

std::string UnitMaster::getFrameImagePath() const
{
    return fmt::format("unit/image/frame/face{:04}.png", leadingNumber(getID()));
}

std::string UnitMaster::getFlyingImagePath() const
{
    return fmt::format("unit/image/big/big{:04}_fly.png", leadingNumber(getID()));
}

}
