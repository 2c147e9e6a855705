/*
 * Reads and stores proposed lenders by id in the user data. Each get builds a new object, so
 * changes last only through save.
 */
#include "game/userdata/friends/Supporter.h"

#include "game/userdata/UserData.h"

namespace korvan {

std::shared_ptr<Supporter> Supporter::get(const std::string& id)
{
    return create(UserData::getInstance()->findByIdentifier(UserData::TYPE_SUPPORTER, id).get());
}

bool Supporter::save() const
{
    return UserData::getInstance()->insertOrUpdateAndResize(UserData::TYPE_SUPPORTER, getID(), toJson());
}

}
