/*
 * Gives typed read access to one packed particle row: each getter reads the row when called and
 * hands back a value of its own, which the caller may keep.
 */
#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/row/Point.h"
#include "game/master/schema/stages_rows.h"

namespace korvan {

// What drifts through the air, under the id of a quest's background.
class StageParticleMaster : public PackedRow<StageParticleMaster, rows::StageParticle> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::string getBackgroundType() const { return row.background_type(); }
    std::string getPlistPath() const { return row.plist_path(); }
    std::vector<std::string> getTextureNames() const { return row.texture_names(); }
    int getEmissionRate() const { return row.emission_rate(); }
    bool getEnableRotation() const { return row.enable_rotation(); }
    // pointOf turns the row's numbers into a point, as it does in MasterDataUtil::convertToPoint.
    engine::Point getEmissionDirection() const { return pointOf(row.emission_direction()); }
};

}
