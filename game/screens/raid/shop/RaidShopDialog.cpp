/*
 * Fills the body of a yes/no dialog from the one offer that init keeps: picture, name, count,
 * price and the units it asks for.
 */
#include "game/screens/raid/shop/RaidShopDialog.h"

#include "game/assets/assetPath.h"
#include "game/master/raids/goods/RaidShopItemMaster.h"
#include "game/screens/raid/goods/RequiredUnits.h"
#include "game/screens/raid/goods/raidPoints.h"
#include "game/screens/raid/shop/RaidShopReward.h"
#include "game/ui/framedPictures.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

namespace {

enum Tag { PICTURE = 1, NAME, PRICE = 9, NO_UNITS = 14, COUNT = 18 };
constexpr std::initializer_list<int> PRICE_GROUP = { 7, 30, PRICE };
constexpr RequiredUnits::Slots UNITS{ { 10, 11, 12, 13 }, { 20, 22, 24, 26 } };

}

void RaidShopDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::RaidShopModal);
    UnitNode::getRequiredAssets(files);
}

bool RaidShopDialog::init(const AssetToken& granted, const Offer& shown)
{
    // setupContent reads the offer, so it has to be in place before the base init, which could
    // already ask for the content.
    offer = shown;
    if (!AbsDialog::init(granted, DIALOG_TYPE_YES_NO))
        return false;
    moveCloseButtonToCorner();
    return true;
}

engine::Ref<engine::Node> RaidShopDialog::setupContent(LayoutLoader* loader)
{
    const auto layout = loader->loadFromJson(token, Resources::Layout::RaidShopModal);
    layout->write(NAME, offer->getName());
    layout->write(COUNT, tableText("raid_shop_exchange_unit_count", RaidShopReward::of(*offer).count));
    fitPictureIn(layout->child(PICTURE), token, offer->getImagePath());
    layout->write(PRICE, describeRaidPoints(offer->getRequiredRaidPoint()));
    // A free offer hides the whole price group, tags 7, 30 and PRICE: a price of 0 fails the test,
    // 1 passes it.
    layout->setChildrenVisible(PRICE_GROUP, offer->getRequiredRaidPoint() >= 1);

    const RequiredUnits units(offer->getRequiredUnitList());
    units.show(token, *layout, UNITS, {});
    // The node for an offer without required units shows only when the list gave no entries.
    layout->child(NO_UNITS)->setVisible(units.getEntries().empty());
    return layout;
}

}
