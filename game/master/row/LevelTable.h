#pragma once

#include "game/base/leadingNumber.h"
#include "game/master/row/JsonRow.h"
#include "game/master/row/SharedRow.h"

#include <unordered_map>

namespace korvan {

template <class Level>
using LevelTable = std::unordered_map<int, std::shared_ptr<Level>>;

// The base of a JSON row that is an id and a "level_table": one `Level`, built from its JsonFields, under each level.
// A key is read as a number, so "07" is level 7, and of two equal levels the later counts.
template <class Self, const char* TYPE, class Level>
class LevelTableRow : public SharedRow<JsonRow<Self, TYPE>> {
public:
    explicit LevelTableRow(JsonFields::Source source = nullptr)
        : LevelTableRow::SharedRow(std::move(source))
    {
        for (const auto& [key, fields] : this->members("level_table"))
            levels[leadingNumber(key)] = std::make_shared<Level>(fields);
    }

    // A table without a row.
    explicit LevelTableRow(LevelTable<Level> levels)
        : levels(std::move(levels))
    {
    }

    std::string getID() const { return this->text("id"); }
    const LevelTable<Level>& getLevelTable() const { return levels; }

    // Null for a level that the table lacks.
    const Level* findLevel(int level) const
    {
        const auto found = levels.find(level);
        return found == levels.end() ? nullptr : found->second.get();
    }

private:
    LevelTable<Level> levels;
};

}
