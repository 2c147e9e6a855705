/*
 * Compares the units that a table asks for with the player's stacks, and draws the result into a
 * layout. A stack is read once, when its entry is added, so the held counts and favourite marks
 * are a snapshot: once the stacks change, a new object is needed. The files for the thumbnails are
 * collected from the same entries that are shown.
 */
#include "game/screens/raid/goods/RequiredUnits.h"

#include "engine/text/Label.h"
#include "game/base/StringResource.h"
#include "game/master/owned/MaterialUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/master/units/UnitMaster.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/ui/units/EvolveHintDialog.h"
#include "game/ui/units/showMaterial.h"

namespace korvan {

void RequiredUnits::add(const std::string& unitMasterId, int count)
{
    const auto stack = MaterialUnit::get(unitMasterId);
    // A unit without a stack counts as zero held and no favourite, so it is short like any other.
    entries.push_back({ unitMasterId, count, stack ? stack->getCount() : 0, stack && stack->getFavorite() });
}

void RequiredUnits::getRequiredContentAssets(AssetNames& files) const
{
    for (const Entry& entry : entries) {
        if (!UnitMaster::get(entry.unitMasterId))
            continue;
        const auto unit = makeDisplayUnit(entry.unitMasterId);
        UnitNode::getRequiredContentAssets(files, unit);
        EvolveHintDialog::getRequiredContentAssets(files, unit);
    }
}

std::vector<UnitNode*> RequiredUnits::show(
    const AssetToken& token, engine::Node& layout, const Slots& slots, const UnitNode::Callback& onPressed) const
{
    std::vector<UnitNode*> thumbnails;
    for (size_t index = 0; index < slots.places.size(); ++index) {
        // With two entries, places 0 and 1 are filled and 2 and 3 hidden with their labels.
        const bool isUsed = index < entries.size();
        auto* place = childOf<engine::Node>(&layout, slots.places[index]);
        auto* count = childOf<engine::Label>(&layout, slots.counts[index]);
        place->setVisible(isUsed);
        count->setVisible(isUsed);
        if (!isUsed)
            continue;

        const Entry& entry = entries[index];
        const auto thumbnail = UnitNode::create(token);
        thumbnail->setUnit(makeDisplayUnit(entry.unitMasterId));
        thumbnail->setLevelLabelMode(UnitNode::LevelLabelMode::Hidden);
        thumbnail->setRarity(0);
        thumbnail->setFavoriteSpriteVisibility(entry.isFavorite);
        thumbnail->setOnPressed(onPressed);
        thumbnails.push_back(thumbnail);
        UIUtil::fixScaleToNode(place, thumbnail, 1, 1);

        const std::string text = tableText("common_number4", entry.held, entry.count);
        // Holding 3 of 5 is marked as a shortage, and so is 7 of 5 when the stack is a favourite.
        count->setString(entry.isMet() ? text : tableText("raid_shortage", text));
    }
    return thumbnails;
}

}
