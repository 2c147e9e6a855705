/*
 * Gives the asset paths of one stamp from its packed row, singly or all together.
 */
#pragma once

#include "game/assets/AssetToken.h"
#include "game/master/row/PackedRow.h"
#include "game/master/schema/social_rows.h"

namespace korvan {

// A stamp that the players of a room send one another.
class StampMaster : public PackedRow<StampMaster, rows::Stamp> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::string getQavPath() const { return row.qav_path(); }
    std::string getBalloonImagePath() const { return row.balloon_image_path(); }
    std::string getIconImagePath() const { return row.icon_image_path(); }
    std::string getTextImagePath() const { return row.text_image_path(); }
    std::string getThumbnailImagePath() const { return row.thumbnail_image_path(); }

    // Adds to the caller's collection without clearing it, so several stamps can gather their
    // assets in one. A new path field must be listed here too, or its asset goes unnamed.
    void getRequiredAssets(AssetNames& names) const
    {
        names.insert(
            { getQavPath(), getBalloonImagePath(), getIconImagePath(), getTextImagePath(), getThumbnailImagePath() });
    }
};

}
