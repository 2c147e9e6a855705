/*
 * Builds the parts tab of the shop: a news button, a text for an empty shop and a scrolling list
 * of offers. listItems() decides which offers count, both for the pictures to fetch and for the
 * rows. The inner list makes the rows and gives each a test of whether the last touch fell inside
 * the visible part of the list.
 */
#include "game/screens/garage/shop/BikeShopPartsLayer.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/screens/garage/parts/PartsInfo.h"
#include "game/screens/garage/shop/BikeShopPartsConfirmDialog.h"
#include "game/screens/garage/shop/BikeShopPartsContentNode.h"
#include "game/screens/garage/shop/BikeShopUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/bikes/BikeShopItem.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { NEWS = 1, EMPTY = 2, LIST = 13 };

std::vector<std::shared_ptr<BikeShopItem>> listItems()
{
    auto items = UserData::getInstance()->getBikeShopItemList();
    // Rows read the main part, the product and its parts without a check, so an offer that lacks
    // one of them is dropped here.
    std::erase_if(items, [](const auto& item) {
        const auto product = item->getBikeShopProductMaster();
        return !item->getBikeMainPartsMaster() || !product || !product->getBikeParts();
    });
    return items;
}

}

class BikeShopPartsLayer::BikeShopPartsScrollLayer : public GarageList<std::shared_ptr<BikeShopItem>> {
public:
    bool init(const AssetToken& granted)
    {
        // Only notes where the finger went down. Returning false leaves the touch unclaimed, so
        // the buttons and the scrolling can still take it.
        const auto remember = [this](const Touch& touch) {
            touchedPlace = touch.location;
            return false;
        };
        addListener({ .onBegan = remember });
        // One layout is loaded just to measure it, because the list asks for the size of a row
        // before it has made one.
        rowSize = loadLayout(granted, Resources::Layout::ShopPartscontents)->getContentSize();
        return GarageList::init(granted);
    }

    Ref<Node> getItem(Node* reused, int index) override
    {
        const auto row = reused ? Ref(static_cast<BikeShopPartsContentNode*>(reused)) : createRow();
        row->updateBikeParts(items[index]);
        return row;
    }
    float getItemWidth() override { return rowSize.width; }
    float getItemHeight() override { return rowSize.height; }
    int getColumnCount() override { return 1; }

private:
    Ref<BikeShopPartsContentNode> createRow()
    {
        // A row can reach beyond the edge of the list, so a press counts only if the touch began
        // inside the view and the list itself is visible.
        return BikeShopPartsContentNode::create(
            token, [this] { return isVisibleInTree() && getScroll()->getViewRect().contains(touchedPlace); });
    }

    Size rowSize;
    Point touchedPlace;
};

void BikeShopPartsLayer::getRequiredAssets(AssetNames& files)
{
    VerticalScrollBar::getRequiredAssets(files);
    BikePartsThumbnailNode::getRequiredAssets(files);
    BikeShopPartsConfirmDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::ShopParts, Resources::Layout::ShopPartscontents);
}

void BikeShopPartsLayer::getRequiredContentAssets(AssetNames& files)
{
    // Goes through the same filter as the rows, so an offer without a main part never gets here.
    for (const auto& item : listItems())
        BikePartsThumbnailNode::getRequiredContentAssets(files, item->getBikeMainPartsMaster());
}

bool BikeShopPartsLayer::init(const AssetToken& token)
{
    const auto layout = loadLayout(token, Resources::Layout::ShopParts);
    addChild(layout);
    BikeShopUtil::setUpNewsButton(token, *layout->child<Button>(NEWS));

    const auto items = listItems();
    layout->write(EMPTY, tableText("bike_shop_no_bike_parts"));
    layout->child(EMPTY)->setVisible(items.empty());
    const auto rows = engine::create<BikeShopPartsScrollLayer>(token);
    list = rows;
    rows->placeIn(layout->child(LIST));
    // Centres the rows: a view 700 wide with rows of 640 leaves 30 on each side, and the same 30
    // goes above and below. Rows wider than the view get 0, not a negative margin.
    const float margin = std::max((rows->getScroll()->getContentSize().width - rows->getItemWidth()) / 2, 0.f);
    rows->setOffsetX(margin);
    rows->setOffsetTop(margin);
    rows->setOffsetBottom(margin);
    rows->replaceItems(items);
    return true;
}

// Within its ends, even on the way back from beyond one.
void BikeShopPartsLayer::stopGliding()
{
    FastScrollView* view = list->getScroll();
    keepPlace(*view, [view] { view->stopScrollAction(); });
}

}
