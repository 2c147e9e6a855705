#include "game/userdata/bikes/BikeSkinBook.h"

namespace korvan {

JsonPtr BikeSkinBook::toJson() const
{
    return json::object(
        { { "bike_skin_master_id", getSkinId() }, { "status", getStatus() == GAINED ? "gained" : "not_gained" } });
}

UserData::List<BikeSkinBook> UserData::getBikeSkinBookList() const
{
    return toRecords<BikeSkinBook>(findRows(TYPE_BIKE_SKIN_BOOK));
}

std::shared_ptr<BikeSkinBook> UserData::getBikeSkinBook(const std::string& id) const
{
    return toRecord<BikeSkinBook>(findByIdentifier(TYPE_BIKE_SKIN_BOOK, id));
}

}
