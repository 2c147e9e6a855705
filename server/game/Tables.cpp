/*
 * Loads tables from JSON files and keeps them in memory by file name, either all at once or each
 * at its first use.
 */
#include "server/game/Tables.h"

#include "game/base/SourceFile.h"
#include "server/ReadFile.h"

namespace server {

void Tables::readAll()
{
    std::error_code ignored;
    // With the error code, a folder that can't be opened gives an empty loop instead of an
    // exception.
    for (const auto& file : std::filesystem::directory_iterator(folder, ignored)) {
        if (file.path().extension() == ".json")
            byType[file.path().stem()] = korvan::sourceFile::readJson(file);
    }
}

std::vector<Row> Tables::all(const std::string& type)
{
    std::vector<Row> rows;
    for (auto [id, row] : json::members(read(type)))
        rows.emplace_back(row);
    return rows;
}

json_t* Tables::read(const std::string& type)
{
    // The entry is made before the file is read, so a missing file isn't looked for again.
    auto [table, isNew] = byType.try_emplace(type);
    if (isNew)
        table->second = json::parse(readFile(folder / (type + ".json")).value_or(""));
    return table->second.get();
}

}
