#pragma once

#include "game/base/Json.h"

#include <optional>

namespace korvan::sections {

// One element of a section: {"operation": "update" or "delete", "data": ...}.
struct Entry {
    // Nothing when the operation is neither of the two.
    static std::optional<Entry> read(json_t* element)
    {
        std::string_view operation = json::text(json_object_get(element, "operation"));
        if (operation != "update" && operation != "delete")
            return std::nullopt;
        return Entry{ operation == "delete", json_object_get(element, "data") };
    }

    // Nothing also when the data is no object.
    static std::optional<Entry> readRow(json_t* element)
    {
        auto entry = read(element);
        return entry && json_is_object(entry->data) ? entry : std::nullopt;
    }

    bool isDelete;
    json_t* data; // borrowed from the answer; null when missing
};

// The member of a row that names something; "" unless it is a text.
inline std::string idIn(const json_t* row, const char* key)
{
    return std::string(json::text(json_object_get(row, key)));
}

}
