#pragma once

#include "server/game/Row.h"

#include <filesystem>
#include <map>

namespace server {

// The master data as the server needs it, to know what things cost and are worth. The content builder writes one file
// for each table; it is read when it is first asked for. The rows must not be changed.
class Tables {
public:
    explicit Tables(std::filesystem::path folder)
        : folder(std::move(folder))
    {
    }

    // Throws for a mistake in any of them: those that people write are read at the start.
    void readAll();

    std::vector<Row> all(const std::string& type);
    Row find(const std::string& type, const std::string& id) { return json_object_get(read(type), id.c_str()); }

private:
    json_t* read(const std::string& type);

    std::filesystem::path folder;
    std::map<std::string, korvan::JsonPtr> byType;
};

}
