/*
 * Answers each question straight from one packed row, with no fields added to those of PackedRow.
 */
#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/stages_rows.h"

namespace korvan {

// The sprites of the ground, under the id of a quest's background.
class StageStepMaster : public PackedRow<StageStepMaster, rows::StageStep> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::string getBackgroundType() const { return row.background_type(); }
    std::string getPlistPath() const { return row.plist_path(); }
    // The list is returned by value, so ask once and keep it rather than asking again in a loop.
    std::vector<std::string> getStepTextureNames() const { return row.step_texture_names(); }
    std::string getEarthTextureName() const { return row.earth_texture_name(); }
    std::vector<std::string> getPillarTextureNames() const { return row.pillar_texture_names(); }
};

}
