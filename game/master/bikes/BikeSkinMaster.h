/*
 * Reads a bike's look from its packed row: the paths of its images, animations and sound, and the
 * positions of smoke and rider. Only the thumbnail's path is not stored but built from an id.
 */
#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/row/Point.h"
#include "game/master/schema/bikes_rows.h"

#include <fmt/format.h>

namespace korvan {

// The look, animations and sound of a bike, and how its rider is placed on it.
class BikeSkinMaster : public PackedRow<BikeSkinMaster, rows::BikeSkin> {
public:
    enum class PoseType { SIT, STAND };

    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::string getName() const { return row.name(); }
    std::string getDescription() const { return row.description(); }
    std::string getBikeQAVPath() const { return row.bike_qav_path(); }
    std::string getBikeSkinPath() const { return row.bike_skin_path(); }
    std::string getBikeSEPath() const { return row.bike_se_path(); }
    std::string getBikeQAVAccessoryPath() const { return row.bike_qav_accessory_path(); }
    std::string getBikeQAVSmokePath1() const { return row.bike_qav_smoke_path1(); }
    std::string getBikeQAVSmokePath2() const { return row.bike_qav_smoke_path2(); }
    engine::Point getBikeSmokePosition() const { return pointOf(row.bike_smoke_position()); }
    engine::Point getMiruPosition() const { return pointOf(row.miru_position()); }
    // Only the exact text "stand" gives `STAND`; an empty or unknown text means sitting.
    PoseType getMiruPoseType() const { return row.miru_pose_type() == "stand" ? PoseType::STAND : PoseType::SIT; }

    // Of the row with that id; of this one for none.
    std::string getThumbImagePath(const std::string& id = "") const
    {
        // Pads the id on the left with zeros to four characters: "12" gives "skin0012.png". A
        // longer id is kept whole, so "12345" gives "skin12345.png". The id is text, so it needn't
        // be a number.
        return fmt::format("bike/bike_skin/image/thumb/skin{0:0>4}.png", id.empty() ? getId() : id);
    }
};

}
