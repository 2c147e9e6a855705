/*
 * Shows a unit's thumbnail in an image dialog, with the name and the hint of its kind as the text.
 * init() comes before setUnit(), which uses the token.
 */
#include "game/ui/units/EvolveHintDialog.h"

#include "game/master/owned/Unit2.h"
#include "game/ui/thumbnails/UnitNode.h"

namespace korvan {

using namespace engine;

void EvolveHintDialog::getRequiredAssets(AssetNames& files)
{
    ImageDialog::getRequiredAssets(files);
    UnitNode::getRequiredAssets(files);
}

void EvolveHintDialog::getRequiredContentAssets(AssetNames& files, const std::shared_ptr<Unit2>& unit)
{
    UnitNode::getRequiredContentAssets(files, unit);
}

bool EvolveHintDialog::init(const AssetToken& granted)
{
    return ImageDialog::init(granted, DIALOG_TYPE_OK);
}

void EvolveHintDialog::setUnit(const std::shared_ptr<Unit2>& unit)
{
    const auto thumbnail = UnitNode::create(token);
    thumbnail->setUnit(unit);
    // The wrapper takes the size of the node inside it, so that the centre anchor set next refers
    // to the real middle of the picture.
    thumbnail->setContentSize(thumbnail->getNode()->getContentSize());
    thumbnail->setAnchorPoint(ANCHOR_CENTER);
    const auto& master = unit->getUnitMaster(); // null when a recipe names a kind that the tables lack
    // Without a master both texts are empty, and the thumbnail is still shown.
    showParts(master ? master->getName() : "", master ? master->getFbsUnitMaster().hint() : "", thumbnail);
}

}
