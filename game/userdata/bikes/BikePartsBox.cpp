#include "game/userdata/bikes/BikePartsBox.h"

#include "game/base/LazyJSON.h"
#include "game/userdata/UserData.h"

namespace korvan {

namespace {

template <class Parts>
std::shared_ptr<Parts> readSpareParts(json_t* row, const char* idKey, const char* countKey)
{
    return Parts::create(LazyJSON::getStringByPath(row, idKey), 1, LazyJSON::getIntegerByPath(row, countKey));
}

}

BikeMainPartsBox::BikeMainPartsBox(json_t* row)
    : parts(readSpareParts<BikeMainParts>(row, "bike_main_parts_master_id", "bike_main_parts_count"))
    , updatedAt(LazyJSON::getIntegerByPath(row, "updated_at"))
{
}

BikeSubPartsBox::BikeSubPartsBox(json_t* row)
    : parts(readSpareParts<BikeSubParts>(row, "bike_sub_parts_master_id", "bike_sub_parts_count"))
    , updatedAt(LazyJSON::getIntegerByPath(row, "updated_at"))
{
}

std::shared_ptr<BikeMainPartsBox> UserData::getBikeMainPartsBox(const std::string& id) const
{
    return toRecord<BikeMainPartsBox>(findByIdentifier(TYPE_BIKE_MAIN_PARTS_BOX, id));
}

std::shared_ptr<BikeSubPartsBox> UserData::getBikeSubPartsBox(const std::string& id) const
{
    return toRecord<BikeSubPartsBox>(findByIdentifier(TYPE_BIKE_SUB_PARTS_BOX, id));
}

}
