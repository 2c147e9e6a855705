/*
 * Gives an ability's name and description for each level, read from the JSON fields on demand. A
 * row made without a level has no fields to read.
 */
#pragma once

#include "game/master/row/LevelTable.h"

namespace korvan {

// What the player reads of an ability at one level.
class AbilityDescriptionRow : JsonFields {
public:
    explicit AbilityDescriptionRow(const JsonFields& level = {})
        : JsonFields(level)
    {
    }

    std::string getName() const { return text("name"); }
    std::string getDescription() const { return text("description"); }
};

class AbilityDescriptionMaster
    : public LevelTableRow<AbilityDescriptionMaster, MasterTypes::TYPE_ABILITY_DESCRIPTION, AbilityDescriptionRow> {
public:
    using LevelTableRow::LevelTableRow;
};

}
