/*
 * Shows the three rows of the garage's entrance and passes a tap on to BikeGarageManager. open
 * fetches the files and creates the layer, init keeps the featured item, and updateSimpleItemNode
 * fills the rows when the menu asks for them. Two of the rows are banners that are returned at
 * once and get their pictures through a callback from prepareAssets. These callbacks are bound to
 * the banner by whileAlive, as they may run after it is gone.
 */
#include "game/screens/garage/menu/BikeGarageMenuLayer.h"

#include "game/app/openScreen.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/battle/hud/BikeDisplayNode.h"
#include "game/screens/garage/BikeGarageManager.h"
#include "game/screens/garage/flow/garageFrame.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/menu/rows/MenuItemSimpleNode.h"
#include "game/userdata/bikes/BikeBox.h"
#include "game/userdata/bikes/BikeShopItem.h"

namespace korvan {

using namespace engine;

namespace {

// Both layouts keep their bike under BIKE, which lets addStillBike serve either banner. PARTS and
// ON_SALE are looked up only in the shop's.
enum BannerTag { PARTS = 1, BIKE = 2, ON_SALE = 3 };
constexpr auto TITLE = Resources::Image::ListHeaderBtfGarage;
constexpr auto PARTS_ICON = Resources::Image::HomeMenuiconBikeparts;

std::shared_ptr<BikeSkinMaster> getRiddenSkin()
{
    // Null stands both for no current bike and for a bike without a skin. addStillBike takes it as
    // it is, while getRequiredContentAssets then adds nothing.
    const auto bike = UserData::getInstance()->getCurrentBikeBox();
    return bike ? bike->getBikeSkinMaster() : nullptr;
}

// Without a skin it is the plain bike. It is drawn around the lower left corner of its frame, and so comes to stand in
// the middle.
void addStillBike(LayoutLoaderNode& banner, const AssetToken& token, const std::shared_ptr<BikeSkinMaster>& skin)
{
    Node* place = banner.child(BIKE);
    const auto bike = BikeDisplayNode::create(token, skin);
    bike->setDoUpdate(false);
    UIUtil::fixScaleToNode(place, bike);
    // Set after the scaling so that this position is the one that stays. A place of 200 by 100
    // puts the bike at 150, 50.
    bike->setPosition({ 0.75f * place->getContentSize().width, 0.5f * place->getContentSize().height });
}

}

void BikeGarageMenuLayer::getRequiredAssets(AssetNames& files)
{
    AbsMenuLayer::getRequiredAssets(files);
    BikePartsThumbnailNode::getRequiredAssets(files);
    BikeDisplayNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::ShopBanner, Resources::Layout::GarageBanner, TITLE, PARTS_ICON);
}

void BikeGarageMenuLayer::getRequiredContentAssets(AssetNames& files)
{
    if (const auto skin = getRiddenSkin())
        BikeDisplayNode::getRequiredContentAssets(files, skin);
}

void BikeGarageMenuLayer::open(const Item& featured)
{
    openScreen(filesOf<BikeGarageMenuLayer>(),
        [featured](const AssetToken& token) { engine::create<BikeGarageMenuLayer>(token, featured)->showWithBlack(); });
}

bool BikeGarageMenuLayer::init(const AssetToken& granted, const Item& featuredItem)
{
    // Kept before the base's init, so that the item is there should that call already ask for
    // rows.
    featured = featuredItem;
    if (!AbsMenuLayer::init(granted))
        return false;
    setTitleImage(TITLE);
    return true;
}

void BikeGarageMenuLayer::updateSimpleItemNode(int index, MenuItemSimpleNode* row)
{
    // The parts row uses the usual icon and title, while the other two have their whole content
    // replaced. A row can be updated more than once, and getIsReplace keeps one that has its
    // banner from building and fetching another.
    if (index == PARTS_LIST) {
        row->setIconSprite(Resources::getPath(PARTS_ICON));
        row->setIconTitleLabel(tableText("menu_bike_parts_list"));
    } else if (!row->getIsReplace()) {
        row->replaceContents(index == SHOP ? createShopBanner() : createGarageBanner());
    }
}

// Only the shop's answer has told what is on sale. If it is new, its pictures may come after the menu.
Ref<Node> BikeGarageMenuLayer::createShopBanner() const
{
    const auto banner = loadLayout(token, Resources::Layout::ShopBanner);
    // Without a featured item both are null: the sale mark is hidden and the places for the
    // pictures stay empty.
    const auto skin = featured ? featured->getBikeSkinMaster() : nullptr;
    const auto parts = featured ? featured->getBikeMainPartsMaster() : nullptr;
    banner->child(ON_SALE)->setVisible(skin || parts);

    // Starts from the menu's own files, because the nodes made in fill need their shared files
    // besides the pictures of this item.
    auto files = filesOf<BikeGarageMenuLayer>();
    if (skin)
        BikeDisplayNode::getRequiredContentAssets(files, skin);
    if (parts)
        BikePartsThumbnailNode::getRequiredContentAssets(files, parts);
    // The callback holds the banner by a plain pointer and so doesn't keep it alive, which is why
    // it must go through whileAlive. The skin and the parts are held as shared pointers and last
    // as long as the callback.
    const auto fill = [=, place = banner.get()](const AssetToken& granted) {
        if (skin)
            addStillBike(*place, granted, skin);
        if (parts)
            UIUtil::fixScaleToNode(place->child(PARTS), BikePartsThumbnailNode::create(granted, parts));
    };
    AssetFileUtils::prepareAssets(files, whileAlive(banner.get(), fill), false, false);
    return banner;
}

// It is built again on the way back to the menu, when the bike may wear a look that was bought since.
Ref<Node> BikeGarageMenuLayer::createGarageBanner() const
{
    const auto banner = loadLayout(token, Resources::Layout::GarageBanner);
    // getRiddenSkin is called inside the callback, so the bike is drawn in the skin it has once
    // the files are there.
    AssetFileUtils::prepareAssets(filesOf<BikeGarageMenuLayer>(),
        whileAlive(banner.get(),
            [place = banner.get()](const AssetToken& granted) { addStillBike(*place, granted, getRiddenSkin()); }));
    return banner;
}

void BikeGarageMenuLayer::onSelectedSimpleItem(int index, MenuItemSimpleNode*)
{
    playSelectSound();
    BikeGarageManager* garage = BikeGarageManager::getInstance();
    switch (index) {
    case SHOP: return garage->showBikeShopScene();
    case GARAGE: return garage->showBikeGarageTop();
    case PARTS_LIST: return garage->showBikePartsListScene();
    }
}

}
