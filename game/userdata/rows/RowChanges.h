#pragma once

#include "game/base/Json.h"

#include <string>
#include <vector>

namespace korvan {

// Changes to the rows of one type that are stored together or not at all. The last word on an identifier holds.
struct RowChanges {
    struct Change {
        std::string identifier;
        JsonPtr row; // null removes the row
    };

    void put(std::string identifier, JsonPtr row) { changes.push_back({ std::move(identifier), std::move(row) }); }
    void remove(std::string identifier) { put(std::move(identifier), nullptr); }

    void removeAll()
    {
        removesAllFirst = true;
        changes.clear();
    }

    bool isEmpty() const { return !removesAllFirst && changes.empty(); }

    bool removesAllFirst = false;
    std::vector<Change> changes;
};

}
