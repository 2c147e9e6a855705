/*
 * Fills the purchase question with pictures of the bike's skin and main parts. The price and the
 * buttons are left to the base class, which is told their tags in this layout.
 */
#include "game/screens/garage/shop/BikeShopSetConfirmDialog.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/BikePartsThumbnailNode.h"
#include "game/userdata/bikes/BikeShopItem.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag { MESSAGE = 1, SKIN = 3, PARTS = 4 };
}

void BikeShopSetConfirmDialog::getRequiredAssets(AssetNames& files)
{
    BikeShopConfirmDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal62);
}

Ref<Node> BikeShopSetConfirmDialog::setupContent(LayoutLoader*)
{
    layout = loadLayout(token, Resources::Layout::Modal62);
    // These are tags of this layout, so they have to change together with it.
    setUp({ .buy = 31, .cancel = 30, .law = 22, .price = 8, .gems = 16 });
    layout->write(MESSAGE, tableText("dialog_modal62.1"));
    UIUtil::fixScaleToNode(layout->child(SKIN), BikePartsThumbnailNode::create(token, item->getBikeSkinMaster()));
    auto parts = BikePartsThumbnailNode::create(token, item->getBikeMainPartsMaster());
    // The picture is made from master data and not from a part that the player owns, so there is
    // no level to show.
    parts->setLevelVisiblity(false);
    UIUtil::fixScaleToNode(layout->child(PARTS), parts);
    return layout;
}

// Its "Cancel" sounds like any other choice, unlike the frame's close button.
void BikeShopSetConfirmDialog::playSoundOf(Choice choice) const
{
    // Only No gets another sound here; the base class still decides on the other choices.
    if (choice == Choice::No)
        MenuSound::play(MenuSound::DECIDE01);
    else
        BikeShopConfirmDialog::playSoundOf(choice);
}

}
