#include "game/master/owned/MaterialUnit.h"

#include "game/base/LazyJSON.h"
#include "game/master/owned/Unit2.h"
#include "game/userdata/UserData.h"

namespace korvan {

MaterialUnit::MaterialUnit(json_t* row)
    : unitMasterId(LazyJSON::getStringByPath(row, "unit_master_id"))
    , count(LazyJSON::getIntegerByPath(row, "quantity"))
    , favorite(LazyJSON::getBoolByPath(row, "favorite"))
    , createdAt(std::atoll(LazyJSON::getStringByPath(row, "created_at").c_str()))
{
}

std::shared_ptr<MaterialUnit> MaterialUnit::get(const std::string& id)
{
    return UserData::getInstance()->getMaterialUnitById(id);
}

JsonPtr MaterialUnit::toJson() const
{
    return json::object({
        { "unit_master_id", unitMasterId },
        { "quantity", count },
        { "created_at", std::to_string(createdAt) },
        { "favorite", favorite },
    });
}

bool MaterialUnit::save(const std::string& id) const
{
    return UserData::getInstance()->insertOrUpdateAndResize(UserData::TYPE_MATERIAL_UNIT, id, toJson());
}

std::shared_ptr<Unit2> MaterialUnit::getUnit() const
{
    auto unit = std::make_shared<Unit2>(unitMasterId, 1, 1, 0);
    unit->setFavorite(favorite);
    return unit->getUnitMaster() ? unit : nullptr;
}

}
