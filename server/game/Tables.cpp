#include "server/game/Tables.h"

#include "server/ReadFile.h"

namespace server {

json_t* Tables::all(const std::string& type)
{
    auto [table, isNew] = byType.try_emplace(type);
    if (isNew)
        table->second = korvan::json::parse(readFile(folder / (type + ".json")).value_or(""));
    return table->second.get();
}

}
