/*
 * Collects the lots of a pool's rate group and turns a lot's unit or artifact into the entry that
 * the list of rates shows.
 */
#include "game/master/gacha/GachaItem.h"

#include "game/master/row/Relations.h"
#include "game/master/units/ArtifactMaster.h"
#include "game/master/units/UnitMaster.h"

namespace korvan {

std::vector<std::shared_ptr<GachaItem>> GachaItem::getItems(
    const std::string& gachaContentId, const std::string& rateGroupId)
{
    std::vector<std::shared_ptr<GachaItem>> items;
    // Each call walks the whole table, so asking for every group of a pool costs one full pass per
    // group. The lots keep the table's order.
    for (rows::GachaItem row : rows::GachaItem::all()) {
        if (row.gacha_content_id() == gachaContentId && row.group_id() == rateGroupId)
            items.push_back(create(row.raw()));
    }
    return items;
}

std::shared_ptr<UnitMaster> GachaItem::getUnitMaster() const
{
    return getNamed<UnitMaster>(row.unit_master_id());
}

std::shared_ptr<ArtifactMaster> GachaItem::getArtifactMaster() const
{
    return getNamed<ArtifactMaster>(row.artifact_master_id());
}

std::optional<GachaProvisionItem> GachaItem::toProvisionItem() const
{
    if (const auto unit = getUnitMaster())
        return GachaProvisionItem{ GachaProvisionItem::UNIT, unit->getID(), unit->getName(), unit->getElement(),
            unit->getSubElements(), unit->getRaceShortName() };
    // The artifact is tried only when the lot names no unit. A lot with a unit id that can't be
    // resolved gives nothing, even if it names an artifact too.
    const auto artifact = row.unit_master_id().empty() ? getArtifactMaster() : nullptr;
    if (!artifact)
        return std::nullopt;
    return GachaProvisionItem{ GachaProvisionItem::ARTIFACT, artifact->getId(), artifact->getName(),
        artifact->getElement(), {}, artifact->getRaceShortNameOne() };
}

}
