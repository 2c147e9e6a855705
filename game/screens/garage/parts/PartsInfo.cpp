/*
 * Looks up what a PartsInfo doesn't hold as a field: the player's stock, from the box for main or
 * for sub parts, and the skill text of a level.
 */
#include "game/screens/garage/parts/PartsInfo.h"

#include "game/userdata/UserData.h"

namespace korvan {

int countInStock(bool isMain, const std::string& masterId)
{
    const UserData* player = UserData::getInstance();
    if (isMain)
        return JsonFields(player->findByIdentifier(UserData::TYPE_BIKE_MAIN_PARTS_BOX, masterId))
            .integer(BikeMainParts::KEY_COUNT);
    return JsonFields(player->findByIdentifier(UserData::TYPE_BIKE_SUB_PARTS_BOX, masterId))
        .integer(BikeSubParts::KEY_COUNT);
}

std::string PartsInfo::describeSkill(int atLevel) const
{
    // A part without skills gets an empty table, so it ends in "" just like an unknown level.
    const auto known = skills ? skills->getLevelTable() : decltype(skills->getLevelTable()){};
    const auto row = known.find(atLevel);
    return row == known.end() ? "" : row->second->getDescription();
}

PartsInfo PartsInfo::asCopies(int copies) const
{
    PartsInfo changed = *this;
    changed.thumbnail.count = copies;
    return changed;
}

}
