/*
 * Finds the text for the order in use and puts it on the thumbnail's status label. Each kind of
 * list has its own getSortedValue; that of the profile book settles its special cases and leaves
 * the rest to the other. An empty optional hides the label, while an empty string leaves it
 * visible without text.
 */
#include "game/ui/unitbox/showSortedValue.h"

#include "game/base/ColorUtil.h"
#include "game/base/StringResource.h"
#include "game/master/owned/Unit2.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/unitbox/UnitSort.h"

namespace korvan {

using namespace engine;

namespace {

std::optional<std::string> getSortedValue(const std::shared_ptr<Unit2>& unit, UnitBoxSortType type)
{
    switch (type) {
    case UnitBoxSortType::ATTACK:
    case UnitBoxSortType::HEAL:
    case UnitBoxSortType::SKILL_LEVEL:
    case UnitBoxSortType::HP:
    case UnitBoxSortType::RARITY:
    case UnitBoxSortType::COST: return tableText("common_number", UnitSort::getOrder(type, unit));
    // Units sorted by skill show the level of that skill, by way of the case above.
    case UnitBoxSortType::SKILL: return getSortedValue(unit, UnitBoxSortType::SKILL_LEVEL);
    case UnitBoxSortType::RACE: return unit->getUnitMaster() ? unit->getUnitMaster()->getRaceShortName() : "";
    default: return std::nullopt;
    }
}

std::optional<std::string> getSortedValue(const std::shared_ptr<Unit2>& unit, UnitProfileBoxSortType type)
{
    // This comes before the check for gained units, which is why their number is told even for
    // those not gained.
    if (type == UnitProfileBoxSortType::ID)
        return unit->getUnitMaster() ? unit->getUnitMaster()->getIdForViewFormat() : "";
    if (unit->getGainedProfileStatus() == Unit2::NOT_GAINED)
        return std::nullopt;
    // It can't be left to the shared function, which has no value for levels.
    if (type == UnitProfileBoxSortType::LEVEL)
        return tableText("unit_unit_thumbnail.12", unit->getLevel());
    auto shared = toUnitBoxSortType(type);
    return shared ? getSortedValue(unit, *shared) : std::nullopt;
}

// Sets colour, text and visibility on every call, so that nothing stays from an earlier order or
// unit.
void show(UnitNode& thumbnail, const std::optional<std::string>& value, bool isDisabled)
{
    thumbnail.getStatusLabel()->setColor(isDisabled ? ColorUtil::disabledStringColor() : Color::WHITE);
    thumbnail.setStatusLabelString(value.value_or(""));
    thumbnail.setStatusLabelVisibility(value.has_value());
}

}

void showSortedValue(UnitNode& thumbnail, const std::shared_ptr<Unit2>& unit, UnitBoxSortType type)
{
    // A unit that heals 0 keeps its value, but in the disabled colour.
    show(thumbnail, getSortedValue(unit, type), type == UnitBoxSortType::HEAL && unit->getHeal() < 1);
}

void showSortedValue(UnitNode& thumbnail, const std::shared_ptr<Unit2>& unit, UnitProfileBoxSortType type)
{
    show(thumbnail, getSortedValue(unit, type), type == UnitProfileBoxSortType::HEAL && unit->getHeal() < 1);
}

}
