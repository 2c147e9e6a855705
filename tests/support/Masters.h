#pragma once

#include <string_view>

namespace support {

// Master tables for a test, in memory only: no device or server is needed.
//
//     Masters::loadSample();                                    // or loadEmpty(), or nothing, which is the same
//     Masters::put("unit", R"([{ "id": "7", "name": "Owl", "element": "Dark", "max_level": 50 }])");
//     Masters::put("race", R"([{ "id": "2", "name": "Bird" }])");
//
// Rows are written as in content/master and checked against the schema; their references are not checked.
class Masters {
public:
    static void loadSample();
    static void loadEmpty();

    // Adds rows, or replaces those with the same ids. Counts as a reload: caches start afresh.
    static void put(std::string_view type, std::string_view rows);

    // Takes every so many-th row out of each sample table, a Game's own tables too.
    static void thinOut(size_t every, size_t first);
};

}
