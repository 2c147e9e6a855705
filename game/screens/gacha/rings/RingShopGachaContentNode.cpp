/*
 * Shows one ring gacha as a page with description, pictures and a button for its single draw. The
 * offer and the state of maintenance are settled once, in the constructor, and every later tap
 * goes by them. A draw is handed to the running RingShopScene, and a tap on the banner opens the
 * news; both need the page to be the row's current one. Under maintenance the button is disabled,
 * a sign covers the page and the news stays closed.
 */
#include "game/screens/gacha/rings/RingShopGachaContentNode.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/app/web/WebViewLayer.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/gacha/GachaConfirmDialog.h"
#include "game/screens/gacha/RingShopScene.h"
#include "game/screens/gacha/rings/RingShopUtil.h"
#include "game/title/MaintenanceManager.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/scroll/CyclicHorizontalScroll.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { DESCRIPTION = 8, BANNER = 23, FOLDER = 24, BUTTON_PLACE = 26 };
enum ButtonTag { BALLOON_TEXT = 1, BALLOON = 3, START = 5, TITLE = 6, PRICE = 8 };
constexpr int CLOSED_Z = 10;

// One draw at its usual price, however many were made before. Without `draw` when the gacha sells no single one.
DrawOrder getOffer(const std::shared_ptr<Gacha2>& gacha)
{
    const auto draw = gacha->getSingleGacha();
    return draw ? DrawOrder{ gacha, draw, draw->getGachaDetail()->getPrice(), 1 } : DrawOrder();
}

}

void RingShopGachaContentNode::getRequiredAssets(AssetNames& files)
{
    WebViewLayer::getRequiredAssets(files);
    addAssets(files, Resources::Layout::KakeraGachaContents, Resources::Layout::KakeraLotteryButton,
        Resources::Image::MaintenanceGacha);
}

void RingShopGachaContentNode::getRequiredContentAssets(AssetNames& files, const Gacha2& gacha)
{
    GachaConfirmDialog::getRequiredContentAssets(files, gacha);
    files.insert({ gacha.getImagePath(), gacha.getFolderImagePath() });
}

// The later members are made from the members token and gacha, since the parameters have been
// moved from by then. Members are initialised in the order of their declaration, so token and
// gacha must stay declared before layout, offer and isUnderMaintenance.
RingShopGachaContentNode::RingShopGachaContentNode(AssetToken granted, std::shared_ptr<Gacha2> shown)
    : token(std::move(granted))
    , gacha(std::move(shown))
    , layout(addLayout(*this, token, Resources::Layout::KakeraGachaContents))
    , offer(getOffer(gacha))
    , isUnderMaintenance(MaintenanceManager::getInstance()->isThisGachaUnderMaintenance(gacha->getID()))
{
    layout->write(DESCRIPTION, gacha->getDescription());
    layout->child<Sprite>(BANNER)->initWithFile(assetPath(token, gacha->getImagePath()));
    layout->child<Sprite>(FOLDER)->initWithFile(assetPath(token, gacha->getFolderImagePath()));
    layout->child(BANNER)->addListener({
        .onBegan =
            [this](const Touch& touch) {
                // The beginning asks only for a visible page, as the row may still be moving.
                // Whether the page is the current one and at rest is decided when the finger is
                // lifted, and by then it must still be on the banner, so a swipe away from it
                // opens nothing.
                return isVisibleInTree() && layout->child(BANNER)->getWorldBoundingBox().contains(touch.location);
            },
        .onEnded =
            [this](const Touch& touch) {
                if (isCurrent() && layout->child(BANNER)->getWorldBoundingBox().contains(touch.location))
                    openInfo();
            },
    });
    addDrawButton();
}

void RingShopGachaContentNode::addDrawButton()
{
    const auto panel = loadLayout(token, Resources::Layout::KakeraLotteryButton);
    panel->hideChildren({ BALLOON_TEXT, BALLOON });
    panel->write(TITLE, tableText("gacha_Lottery_Contents.9_ring_button_title"));
    // Comes from the same offer that onStartPressed checks and passes on, so the price on the
    // button is the price of the draw.
    panel->write(PRICE, tableText("gacha_Lottery_Contents.9_ring_button_price", offer.price));
    panel->onTap(START, [this] { onStartPressed(); });
    panel->child<Button>(START)->setEnabled(!isUnderMaintenance);
    layout->child(BUTTON_PLACE)->addChild(panel);
    if (!isUnderMaintenance)
        return;
    const auto sign = AssetFileUtils::getSprite(token, Resources::getPath(Resources::Image::MaintenanceGacha));
    sign->setPosition(getContentSize().center());
    // Added to the layout after the button's panel and with a Z of its own, to lie above the
    // page's contents.
    UIUtil::fitAddChild(layout, sign, CLOSED_Z);
}

// In the middle of the row, and at rest.
bool RingShopGachaContentNode::isCurrent() const
{
    const auto* row = dynamic_cast<CyclicHorizontalScroll*>(getParent());
    // Compares nodes and not gachas, because the row holds several pages of the same gacha and
    // only the one in the middle may answer. Outside such a row the cast gives null and the answer
    // is no.
    return isVisibleInTree() && row && row->getCurrentNode() == this && !row->isMoving();
}

void RingShopGachaContentNode::onStartPressed()
{
    auto* shop = runningSceneAs<RingShopScene>();
    // An offer without a draw ends here, as does a tap while another scene is running or the row
    // still turns.
    if (!shop || !isCurrent() || !offer.draw)
        return;
    // Having exactly the price is enough: at 100, only 99 rings or fewer lead to the dialog.
    if (UserData::getInstance()->getRing() < offer.price) {
        MenuSound::play(MenuSound::DECIDE01);
        return RingShopUtil::getInsufficientRingDialog(token)->show();
    }
    shop->SelectedButton(offer);
}

void RingShopGachaContentNode::openInfo()
{
    const auto* shop = runningSceneAs<RingShopScene>();
    // The lock keeps a second tap from opening the news twice, and nothing opens while the scene
    // is busy with a draw.
    if (gacha->getNewsId().empty() || reading.isHeld() || isUnderMaintenance || !shop || shop->getIsGachaProcess())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    // The hold is handed to the view's callback for its dismissal, so the lock stays taken for as
    // long as the news is open.
    WebViewLayer::showNews(token, gacha->getNewsId(), WebViewLayer::GACHA_DETAIL)
        ->setOnDismissedCallback(reading.hold());
}

}
