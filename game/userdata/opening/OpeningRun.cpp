/*
 * Supplies the fixed parts of the scripted opening: which quests belong to it, who is in the party
 * and how strong its members are. The party holds unit master ids, and getUnitJson turns such an
 * id into a unit row.
 */
#include "game/userdata/opening/OpeningRun.h"

#include "game/base/leadingNumber.h"
#include "game/master/skills/SkillMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/userdata/units/scriptedUnitRow.h"

namespace korvan {

namespace {
constexpr int UNIT_LEVEL = 99;
}

bool OpeningRun::isOpeningQuest(const std::string& questId)
{
    const int number = leadingNumber(questId);
    return number == 800002 || number == 800003;
}

Deck OpeningRun::makeParty()
{
    const JsonPtr party = json::object(
        { { "leader", "5125" }, { "unit1", "1913" }, { "unit2", "918" }, { "unit3", "1365" }, { "unit4", "1905" } });
    return Deck(party.get());
}

JsonPtr OpeningRun::getUnitJson(const std::string& unitMasterId, int index)
{
    const auto unit = UnitMaster::get(unitMasterId);
    const auto skill = unit ? unit->getSkillMaster() : nullptr;
    // A unit without a known master or skill still gets a row, with skill level 0.
    return scriptedUnitRow(index, unitMasterId, UNIT_LEVEL, skill ? skill->getMaxLevel() : 0);
}

}
