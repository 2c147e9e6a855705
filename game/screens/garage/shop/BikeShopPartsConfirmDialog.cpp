/*
 * Lets the player choose from 1 to 10 copies and hands the number and the total to the purchase
 * callback. Each change of the count goes through changeCount(), which keeps the buttons, the
 * number and the total in step.
 */
#include "game/screens/garage/shop/BikeShopPartsConfirmDialog.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/garage/parts/PartsInfo.h"
#include "game/screens/garage/shop/BikeShopUtil.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/stepWhileHeld.h"
#include "game/userdata/bikes/BikeShopItem.h"

#include <algorithm>
#include <utility>

namespace korvan {

using namespace engine;

namespace {
enum Tag { PLUS = 1, MINUS = 2, TOTAL = 10, PICTURE = 27, COUNT = 28 };
constexpr int MOST_COPIES = 10;
}

void BikeShopPartsConfirmDialog::getRequiredAssets(AssetNames& files)
{
    BikeShopConfirmDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal61);
}

Ref<Node> BikeShopPartsConfirmDialog::setupContent(LayoutLoader*)
{
    layout = loadLayout(token, Resources::Layout::Modal61);
    setUp({ .buy = 8, .cancel = 7, .law = 23, .price = TOTAL, .gems = 17 });
    auto picture = BikePartsThumbnailNode::create(token, item->getBikeMainPartsMaster());
    picture->setLevelVisiblity(false);
    UIUtil::fixScaleToNode(layout->child(PICTURE), picture);
    for (const auto& [tag, step] : { std::pair(PLUS, 1), std::pair(MINUS, -1) }) {
        auto* button = layout->child<Button>(tag);
        button->enableCustomTouchInside(true); // it is round
        stepWhileHeld(*button, [this, step] { changeCount(step); });
    }
    // A step of 0 leaves the count at 1 and makes no sound, but writes the texts and hides MINUS.
    changeCount(0);
    // If the regular price is 100 and the offer is 50, both buttons go and the count stays 1. This
    // must follow changeCount(), which shows PLUS again.
    if (BikeShopPrice(item->getBikeShopProductMaster()->getBikeParts()->getPriceList(), 0).regular > price)
        layout->hideChildren({ PLUS, MINUS });
    return layout;
}

void BikeShopPartsConfirmDialog::changeCount(int step)
{
    // At 10 a further step up is clamped back to 10, so nothing has changed and no sound plays.
    const int before = std::exchange(count, std::clamp(count + step, 1, MOST_COPIES));
    if (count != before)
        MenuSound::play(MenuSound::DECIDE01);
    layout->child(PLUS)->setVisible(count < MOST_COPIES);
    layout->child(MINUS)->setVisible(count > 1);
    layout->write(COUNT, tableText("dialog_modal61.4", count));
    showPrice(TOTAL, price * count);
}

void BikeShopPartsConfirmDialog::buy()
{
    // The values are copied because agree() dismisses the dialog before this runs. Three copies at
    // 50 pass on 3 and 150.
    agree([=, call = onSelected, copies = count, total = price * count] { call(copies, total); });
}

}
