#include "server/game/Tables.h"

#include "server/ReadFile.h"

namespace server {

std::vector<Row> Tables::all(const std::string& type)
{
    std::vector<Row> rows;
    for (auto [id, row] : json::members(read(type)))
        rows.emplace_back(row);
    return rows;
}

json_t* Tables::read(const std::string& type)
{
    auto [table, isNew] = byType.try_emplace(type);
    if (isNew)
        table->second = json::parse(readFile(folder / (type + ".json")).value_or(""));
    return table->second.get();
}

}
