#include "game/master/row/JsonRow.h"

#include "game/master/MasterData.h"

namespace korvan {

JsonPtr findMasterRow(const char* type, const std::string& id)
{
    return MasterData::getInstance()->findByIdentifier(type, id);
}

std::vector<JsonPtr> findMasterRows(const char* type)
{
    // The store's own order is that of last use, which would make "the first row that fits" a matter of chance.
    const JsonPtr table = MasterData::getInstance()->findByType(type);
    std::map<std::string_view, json_t*> byId;
    for (auto [id, row] : json::members(table))
        byId.emplace(id, row);

    std::vector<JsonPtr> ordered;
    for (auto [id, row] : byId)
        ordered.push_back(json::share(row));
    return ordered;
}

}
