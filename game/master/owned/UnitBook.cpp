/*
 * Turns an entry of the unit collection into JSON and back, and finds or stores it through
 * UserData.
 */
#include "game/master/owned/UnitBook.h"

#include "game/base/LazyJSON.h"
#include "game/userdata/UserData.h"

namespace korvan {

// Any status text but "gained" reads as NOT_GAINED.
UnitBook::UnitBook(json_t* row)
    : unitMasterId(LazyJSON::getStringByPath(row, "unit_master_id"))
    , status(LazyJSON::getStringByPath(row, "status") == "gained" ? GAINED : NOT_GAINED)
{
}

std::shared_ptr<UnitBook> UnitBook::get(const std::string& unitMasterId)
{
    return UserData::getInstance()->getUnitBookByUnitMasterId(unitMasterId);
}

JsonPtr UnitBook::toJson() const
{
    return json::object(
        { { "unit_master_id", unitMasterId }, { "status", status == GAINED ? "gained" : "not_gained" } });
}

bool UnitBook::save() const
{
    // The key is the current unitMasterId, so setting another id before saving writes under that
    // one.
    return UserData::getInstance()->insertOrUpdateAndResize(UserData::TYPE_UNIT_BOOK, unitMasterId, toJson());
}

}
