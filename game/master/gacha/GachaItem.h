#pragma once

#include "game/master/gacha/GachaProvisionItem.h"
#include "game/master/row/PackedRow.h"
#include "game/master/schema/gacha_rows.h"

namespace korvan {

class ArtifactMaster;
class UnitMaster;

// One lot of a pool: a unit or an artifact with its weight. The same thing may have several lots.
class GachaItem : public PackedRow<GachaItem, rows::GachaItem> {
public:
    using PackedRow::PackedRow;

    // The lots of one rate group of a pool.
    static std::vector<std::shared_ptr<GachaItem>> getItems(
        const std::string& gachaContentId, const std::string& rateGroupId);

    std::string getId() const { return row.id(); }
    int getRate() const { return row.rate(); }

    // Null for a lot of the other kind.
    std::shared_ptr<UnitMaster> getUnitMaster() const;
    std::shared_ptr<ArtifactMaster> getArtifactMaster() const;

    // None when the tables don't know the thing.
    std::optional<GachaProvisionItem> toProvisionItem() const;
};

}
