#include "game/userdata/bikes/BikePartsBox.h"

namespace korvan {

std::shared_ptr<BikeSubPartsBox> BikeSubPartsBox::create(
    const std::shared_ptr<BikeSubParts>& kind, int count, int updatedAt)
{
    auto stock = create(json::object({ { "updated_at", updatedAt } }).get());
    stock->parts = BikeSubParts::create(kind->getMasterId(), kind->getLevel(), count);
    return stock;
}

UserData::List<BikeMainPartsBox> UserData::getBikeMainPartsBoxList() const
{
    return toRecords<BikeMainPartsBox>(findRows(TYPE_BIKE_MAIN_PARTS_BOX));
}

std::shared_ptr<BikeMainPartsBox> UserData::getBikeMainPartsBox(const std::string& id) const
{
    return toRecord<BikeMainPartsBox>(findByIdentifier(TYPE_BIKE_MAIN_PARTS_BOX, id));
}

UserData::List<BikeSubPartsBox> UserData::getBikeSubPartsBoxList() const
{
    return toRecords<BikeSubPartsBox>(findRows(TYPE_BIKE_SUB_PARTS_BOX));
}

std::shared_ptr<BikeSubPartsBox> UserData::getBikeSubPartsBox(const std::string& id) const
{
    return toRecord<BikeSubPartsBox>(findByIdentifier(TYPE_BIKE_SUB_PARTS_BOX, id));
}

}
