#pragma once

#include "content/builder/master/MasterSources.h"
#include "content/builder/source/Line.h"

#include <vector>

namespace content {

// Which keys the tables of JSON rows may have, and of what kind, as content/master/keys.txt declares it. The game
// reads a misspelt key, or 10 where it wants 10.0, as nothing and says no word, so this is where such slips show.
class JsonKeys {
public:
    explicit JsonKeys(const std::vector<Line>& lines);

    // Throws for the first key that isn't declared or holds the wrong kind of value.
    void check(const MasterSources& sources) const;

    bool hasKey(const std::string& table, const std::string& key) const { return kinds.contains(table + "." + key); }

    struct Kind;

private:
    void declare(const std::string& table, const std::string& key);
    void checkValue(const SourceRow& row, const std::string& path, std::string_view key, json_t* value) const;

    // By path, beginning with the table: "ability_wakeup.level_table.*.sc1". Objects and lists on the way are in it
    // too.
    std::map<std::string, const Kind*> kinds;
};

}
