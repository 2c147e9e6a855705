/*
 * Keeps the lent units as a row of ids, one key per slot, and looks a unit up whenever it is asked
 * for. Changing one slot rebuilds the whole row, which putOnDevice uses to weed out units that are
 * gone.
 */
#include "game/userdata/decks/RentalUnit.h"

#include "game/master/elements/ElementUtil.h"
#include "game/master/owned/Unit2.h"
#include "game/master/units/UnitMaster.h"
#include "game/userdata/friends/rentalSlots.h"

namespace korvan {

namespace {

std::string keyOf(RentalUnitType slot)
{
    return rentalKeyOf(slot) + "_id";
}

}

bool RentalUnit::canBeLentIn(RentalUnitType slot, const UnitMaster& kind)
{
    std::set<Element> elements;
    kind.getElementAndSubElements(elements);
    // FREE takes any element; another slot also accepts a unit by a sub-element.
    return slot == RentalUnitType::FREE || elements.contains(ElementUtil::getElementFromRentalUnitType(slot));
}

std::shared_ptr<Unit2> RentalUnit::getRentalUnit(RentalUnitType type) const
{
    const std::string id = text(keyOf(type));
    return id.empty() ? nullptr : Unit2::get(id);
}

void RentalUnit::setRentalUnit(const std::shared_ptr<Unit2>& unit, RentalUnitType type)
{
    // A type without a rental word changes nothing.
    if (rentalWordOf(type).empty())
        return;

    // The old row answers getRentalUnit until the new one is complete.
    const JsonPtr row = json::object();
    for (RentalUnitType slot : RENTAL_SLOTS) {
        const auto lent = slot == type ? unit : getRentalUnit(slot);
        json::set(row, keyOf(slot), lent ? lent->getID() : "");
    }
    *this = RentalUnit(row.get());
}

void RentalUnit::putOnDevice() const
{
    RentalUnit lent = *this;
    lent.setRentalUnit(getRentalUnitFree(), RentalUnitType::FREE); // looks up all of them
    UserData* player = UserData::getInstance();
    player->putAndResizeOnCache(UserData::TYPE_RENTAL_UNIT, player->getID(), lent.toJson());
}

}
