/*
 * Defines the sort settings of the garage's lists, each with its own pair of setting names and its
 * choices. The order and the direction live in UserSettings and not in the objects, which is why
 * these can be const and still have setters.
 */
#include "game/screens/garage/flow/GarageSort.h"

#include "game/userdata/settings/UserSettings.h"

namespace korvan {

namespace {

// Stands above the constants that use it, since objects in one file are initialized from top to
// bottom.
const std::vector<SortChoice<int>> PARTS_CHOICES{
    { "bike_garage_garage_bike_partslist.26.count", GarageSort::COUNT },
    { "bike_garage_garage_bike_partslist.26.rarity", GarageSort::RARITY },
    { "bike_garage_garage_bike_partslist.26.get", GarageSort::GET_ORDER },
};

}

const GarageSort BIKE_SORT{
    "BIKE_GARAGE_BIKEBOX_SORT_TYPE",
    "BIKE_GARAGE_BIKEBOX_SORT_REVERSE",
    {
        { "bike_garage_garage_bike_partslist.26.parts_level", GarageSort::PARTS_LEVEL },
        { "bike_garage_garage_bike_partslist.26.total_level", GarageSort::TOTAL_LEVEL },
        { "bike_garage_garage_bike_partslist.26.get", GarageSort::GET_ORDER },
    },
};
const GarageSort PARTS_SELECT_SORT{ "BIKE_GARAGE_BIKEPARTS_SELECT_SORT_TYPE",
    "BIKE_GARAGE_BIKEPARTS_SELECT_SORT_REVERSE", PARTS_CHOICES };
const GarageSort PARTS_LIST_SORT{ "BIKE_GARAGE_BIKEPARTS_LIST_SORT_TYPE", "BIKE_GARAGE_BIKEPARTS_LIST_SORT_REVERSE",
    PARTS_CHOICES };

int GarageSort::getType() const
{
    return UserSettings::getIntValue(typeSetting, GET_ORDER);
}

bool GarageSort::isReversed() const
{
    return UserSettings::getBoolValue(reverseSetting, false);
}

void GarageSort::setType(int type) const
{
    // The number itself is stored, so changing the value of an existing order would change what a
    // saved choice means.
    UserSettings::setIntValue(typeSetting, type);
}

void GarageSort::setReversed(bool reversed) const
{
    UserSettings::setBoolValue(reverseSetting, reversed);
}

std::string GarageSort::getLabel() const
{
    const auto choice = std::ranges::find(choices, getType(), &SortChoice<int>::type);
    // A saved type that isn't among the choices gives an empty label.
    return choice == choices.end() ? "" : tableText(choice->captionKey);
}

}
