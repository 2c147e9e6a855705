/*
 * Writes under a thumbnail the value that its list is sorted by. Orders without a value to show
 * hide the label. Text, colour and visibility are set each time, because a thumbnail may have
 * shown another unit before.
 */
#include "game/app/unitbox/showSortedValue.h"

#include "game/app/unitbox/UnitSort.h"
#include "game/base/ColorUtil.h"
#include "game/master/owned/Unit2.h"
#include "game/ui/thumbnails/UnitNode.h"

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
    case UnitBoxSortType::COST: return std::to_string(UnitSort::getOrder(type, unit));
    // The order by skill shows the skill's level.
    case UnitBoxSortType::SKILL: return getSortedValue(unit, UnitBoxSortType::SKILL_LEVEL);
    // Without a master the text is empty but still a value, so the label stays visible, unlike in
    // the default case.
    case UnitBoxSortType::RACE: return unit->getUnitMaster() ? unit->getUnitMaster()->getRaceShortName() : "";
    default: return std::nullopt;
    }
}

}

void showSortedValue(UnitNode& thumbnail, const std::shared_ptr<Unit2>& unit, UnitBoxSortType type)
{
    auto value = getSortedValue(unit, type);
    // A unit that can't heal gets the colour of disabled text, though its number is still shown.
    bool cannotHeal = type == UnitBoxSortType::HEAL && unit->getHeal() <= 0;
    thumbnail.getStatusLabel()->setColor(cannotHeal ? ColorUtil::disabledStringColor() : Color::WHITE);
    thumbnail.setStatusLabelString(value.value_or(""));
    thumbnail.setStatusLabelVisibility(value.has_value());
}

}
