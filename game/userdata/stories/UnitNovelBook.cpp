/*
 * Holds one story's record, built from a JSON row, and looks it up and saves it in the player's
 * data under the story's master id.
 */
#include "game/userdata/stories/UnitNovelBook.h"

#include "game/userdata/UserData.h"
#include "game/userdata/units/Books.h"

namespace korvan {

// The status comes from books::isComplete(), so a row yields READ or NOT_READ and no other number.
UnitNovelBook::UnitNovelBook(json_t* row)
    : unitNovelMasterId(RowFields(json::share(row)).text("unit_novel_master_id"))
    , status(books::isComplete(json::share(row)) ? READ : NOT_READ)
{
}

std::shared_ptr<UnitNovelBook> UnitNovelBook::get(const std::string& unitNovelMasterId)
{
    return UserData::getInstance()->getUnitNovelBookByUnitNovelMasterId(unitNovelMasterId);
}

bool UnitNovelBook::isRead(const std::string& unitNovelMasterId)
{
    const auto book = get(unitNovelMasterId);
    // A story without a record counts as unread.
    return book && book->getStatus() == READ;
}

JsonPtr UnitNovelBook::toJson() const
{
    return json::object({ { "unit_novel_master_id", unitNovelMasterId }, { "status", static_cast<int>(status) } });
}

bool UnitNovelBook::save() const
{
    return UserData::getInstance()->insertOrUpdateAndResize(
        UserData::TYPE_UNIT_NOVEL_BOOK, unitNovelMasterId, toJson());
}

}
