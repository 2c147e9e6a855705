#pragma once

#include "game/master/row/LevelTable.h"
#include "game/master/row/PackedRow.h"
#include "game/master/schema/bikes_rows.h"

namespace korvan {

// The base of the two tables that give a bike part one `Level` for each level. Of two equal levels the later counts.
template <class Self, class View, class Level>
class BikeLevelTableRow : public SharedRow<PackedRow<Self, View>> {
public:
    explicit BikeLevelTableRow(typename PackedRow<Self, View>::Source source)
        : BikeLevelTableRow::SharedRow(std::move(source))
    {
        for (auto entry : this->row.level_table())
            levels[entry.level()] = this->template child<Level>(entry);
    }

    std::string getId() const { return this->row.id(); }
    const LevelTable<Level>& getLevelTable() const { return levels; }

private:
    LevelTable<Level> levels;
};

}
