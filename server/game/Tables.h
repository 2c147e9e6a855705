#pragma once

#include "game/base/Json.h"

#include <filesystem>
#include <map>

namespace server {

// The master data as the server needs it, to know what a reward is worth. The content builder writes one file for
// each table; it is read when it is first asked for.
class Tables {
public:
    explicit Tables(std::filesystem::path folder)
        : folder(std::move(folder))
    {
    }

    // An object from id to row; null for a table without rows.
    json_t* all(const std::string& type);

    // Null when there is no such row.
    json_t* find(const std::string& type, const std::string& id) { return json_object_get(all(type), id.c_str()); }

private:
    std::filesystem::path folder;
    std::map<std::string, korvan::JsonPtr> byType;
};

}
