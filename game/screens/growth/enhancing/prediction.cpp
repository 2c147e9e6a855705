#include "game/screens/growth/enhancing/prediction.h"

#include "game/master/owned/Unit2.h"
#include "game/master/shops/MonthlyTicketMaster.h"
#include "game/master/skills/SkillMaster.h"
#include "game/master/skills/growth/SkillGrowthMaster.h"
#include "game/master/tutorial/TutorialType.h"
#include "game/master/units/UnitGrowthMaster.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/player/isTeaching.h"
#include "game/userdata/shop/MonthlyTicket.h"

#include <algorithm>

namespace korvan {

namespace {

template <class Curve>
std::function<int(int)> readCurve(std::shared_ptr<Curve> curve)
{
    return [curve = std::move(curve)](int level) { return curve ? curve->getNextExperienceByLevel(level) : 0; };
}

enhancing::Weights getTicketWeights()
{
    const auto ticket = getHelpingTicket(Time::now());
    const auto master = ticket ? getNamed<MonthlyTicketMaster>(ticket->getAmenityLabel()) : nullptr;
    return master ? master->getEnhanceWeights() : enhancing::Weights();
}

}

Prediction predictEnhancement(const EnhanceUnitSelection::Units& materials)
{
    const auto& selection = *EnhanceUnitSelection::getInstance();
    const auto& unit = selection.getBaseUnit();
    if (!unit)
        return {};
    const enhancing::Weights ticket = getTicketWeights();
    Prediction prediction{
        .before = getStanding(*unit),
        .gains = enhancing::getTicketGains(selection.getGains(materials), ticket),
        .price = enhancing::getTicketPrice(selection.getSpentSC1(materials), ticket),
        .copies = static_cast<int>(
            std::ranges::count_if(materials, [&](const auto& material) { return unit->canLimitBreak(material); })),
    };
    prediction.after = enhancing::raise(getReach(*unit), prediction.before, prediction.gains, prediction.copies);
    return prediction;
}

enhancing::Reach getReach(const Unit2& unit)
{
    const UnitMaster& master = *unit.getUnitMaster();
    const auto skill = master.getSkillMaster();
    return {
        .nextExperience = readCurve(master.getUnitGrowthMaster()),
        .nextSkillExperience =
            readCurve(skill ? getNamed<SkillGrowthMaster>(skill->getRow().skill_growth_master_id()) : nullptr),
        .maxLevel = master.getMaxLevel(0),
        .mostLimitBreaks = master.getMaxLimitBreak(),
        .maxSkillLevel = skill ? skill->getMaxLevel() : 1,
    };
}

enhancing::Standing getStanding(const Unit2& unit)
{
    return { unit.getLevel(), unit.getCurrentExperience(), unit.getSkillLevel(), unit.getCurrentSkillExperience(),
        unit.getLimitBreakRank() };
}

bool isEnhanceLesson()
{
    return isTeaching(TutorialType::ENHANCE);
}

std::shared_ptr<MonthlyTicket> getHelpingTicket(long now)
{
    return isEnhanceLesson() ? nullptr : UserData::getInstance()->getLatestMonthlyTicket(now);
}

}
