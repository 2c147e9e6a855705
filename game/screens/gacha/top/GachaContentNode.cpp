/*
 * Makes one page of the gacha row from a layout, a banner and two draw panels, and lets a tap
 * count only while the page rests in the middle of the row. A tap on a draw button hands the
 * panel's DrawOrder to the onSelected callback, while a tap on the rates goes to the event loop,
 * whose states come back through render. While a dialog is open, it receives those states in place
 * of the page. The costs are worked out in updateContent, which runs whenever the page enters the
 * scene and when its owner asks for it.
 */
#include "game/screens/gacha/top/GachaContentNode.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/app/web/WebViewLayer.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/screens/gacha/plans/GachaPlanListDialog.h"
#include "game/screens/gacha/rates/GachaProvisionPercentageDialog.h"
#include "game/title/MaintenanceManager.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/scroll/CyclicHorizontalScroll.h"
#include "game/ui/widgets/Button.h"

namespace korvan {

using namespace engine;
using Image = Resources::Image;

namespace {
enum Tag { LONE_PLACE = 1, SINGLE_PLACE, MULTIPLE_PLACE, BANNER = 7, RATES = 8, RATES_CAPTION = 9 };
enum Level { PANEL_Z = 2, CLOSED_Z = 10 };
}

void GachaContentNode::getRequiredAssets(AssetNames& files)
{
    WebViewLayer::getRequiredAssets(files);
    GachaPlanListDialog::getRequiredAssets(files);
    GachaDrawPanel::getRequiredAssets(files);
    addAssets(files, Resources::Layout::LotteryContents, Image::MaintenanceGacha);
}

void GachaContentNode::getRequiredContentAssets(AssetNames& files, const Gacha2& gacha)
{
    files.insert({ gacha.getImagePath(), gacha.getGachaImagePath() });
}

// The initializers of layout and of both panels read the member token, so it must stay declared
// before them; the parameter granted has already been moved from by then.
GachaContentNode::GachaContentNode(
    AssetToken granted, GachaEvents loop, std::shared_ptr<Gacha2> shown, Selected onSelected)
    : token(std::move(granted))
    , events(std::move(loop))
    , gacha(std::move(shown))
    , onSelected(std::move(onSelected))
    , layout(loadLayout(token, Resources::Layout::LotteryContents))
    , single(make<GachaDrawPanel>(token, GachaUiType::SINGLE))
    , multiple(make<GachaDrawPanel>(token, GachaUiType::MULTIPLE))
{
    setCascadeOpacityEnabled(true);
    addChild(layout);
    for (const auto& panel : { single, multiple }) {
        layout->addChild(panel, PANEL_Z);
        // The handler takes a bare pointer because it is stored in the panel's own button, where a
        // Ref to the panel would keep the panel alive in a circle. The page holds both panels, so
        // the pointer lasts as long as they do.
        panel->getStartButton()->addTapHandler([this, panel = panel.get()] { onStartPressed(*panel); });
    }
    showBanner();
    layout->onTap(RATES, [this] {
        if (isCurrent())
            events->notify(GachaEvent::TOUCH_PROVISION_PERCENTAGE_BUTTON);
    });
    layout->write(RATES_CAPTION, tableText("gacha_Lottery_Contents2_provision_percentage_button"));
    layout->setChildrenVisible({ RATES, RATES_CAPTION }, gacha->isProvisionPercentageEnabled());

    renderHandlers = {
        { GachaState::SHOW_GACHA_PLAN_LIST_DIALOG, [this](auto& state) { showGachaPlanListDialog(state); } },
        { GachaState::SHOW_GACHA_PROVISION_PERCENTAGE_DIALOG,
            [this](auto& state) { showGachaProvisionPercentageDialog(state); } },
    };
}

// The page is as wide as its picture.
void GachaContentNode::showBanner()
{
    auto* banner = layout->child<Sprite>(BANNER);
    const std::string path = gacha->getGachaImagePath();
    // Without a path, or when the picture can't be loaded, the page takes the width of its layout
    // instead.
    const bool isShown = !path.empty() && banner->initWithFile(assetPath(token, path));
    setWidth(isShown ? banner->getContentSize().width : layout->getContentSize().width);
}

void GachaContentNode::setWidth(float width)
{
    const Size size = layout->getContentSize();
    // Moves the layout by half the difference: a layout 640 wide on a page of 800 goes to x = 80,
    // and on a page of 600 to x = -20.
    layout->setPositionX((width - size.width) / 2);
    setContentSize({ width, size.height });
}

void GachaContentNode::onEnter()
{
    Node::onEnter();
    updateContent();
}

void GachaContentNode::updateContent()
{
    // The single panel must be brought up to date first, because the multiple one asks whether it
    // is visible before deciding to show itself.
    single->show(gacha);
    multiple->show(gacha, single);
    // A draw without a neighbour moves to the place in the middle, so the positions have to be
    // chosen again after each update, as a change in the purse can hide the multiple draw.
    const bool areBoth = single->isVisible() && multiple->isVisible();
    single->setPosition(layout->child(areBoth ? SINGLE_PLACE : LONE_PLACE)->getPosition());
    multiple->setPosition(layout->child(areBoth ? MULTIPLE_PLACE : LONE_PLACE)->getPosition());

    // Updates come repeatedly, and the check of closedSign keeps them from stacking one sign on
    // another.
    if (isUnderMaintenance() && !closedSign) {
        closedSign = AssetFileUtils::getSprite(token, Resources::getPath(Image::MaintenanceGacha));
        closedSign->setPosition(getContentSize().center());
        UIUtil::fitAddChild(this, closedSign, CLOSED_Z);
    }
}

bool GachaContentNode::isUnderMaintenance() const
{
    return MaintenanceManager::getInstance()->isThisGachaUnderMaintenance(gacha->getID());
}

void GachaContentNode::render(const GachaStatePtr& state)
{
    // The plan list comes before the rates if both are set. The page's own handlers run again once
    // the closing callbacks have reset these members to null.
    if (planList)
        planList->render(state);
    else if (rates)
        rates->render(state);
    else
        GachaRenderableNode::render(state);
}

// Drawing

Rect GachaContentNode::getSingularButtonRect() const
{
    return UIUtil::getGlobalBoundingRect(single->getStartButton());
}

// The lesson's finger has counted its tap, so this counts even while the row still comes to rest.
void GachaContentNode::selectSingleButton()
{
    single->getStartButton()->disableButtonForWhile();
    // Unlike onStartPressed, this asks neither for the page's place in the row nor for an open
    // detail view, but maintenance still stops the draw.
    if (!isUnderMaintenance())
        onSelected(single->getOrder());
}

// In the middle of the row, and at rest. The buttons of the others, and those that a swipe begins on, do nothing.
bool GachaContentNode::isCurrent() const
{
    // The cast gives null for a page that has no parent or stands outside a carousel, and such a
    // page never counts as current.
    const auto* row = dynamic_cast<CyclicHorizontalScroll*>(getParent());
    return row && row->getCurrentNode() == this && !row->isMoving();
}

void GachaContentNode::onStartPressed(const GachaDrawPanel& panel)
{
    if (isCurrent() && !isDetailViewOpen && !isUnderMaintenance())
        onSelected(panel.getOrder());
}

// The rates

void GachaContentNode::showGachaPlanListDialog(const GachaStatePtr& state)
{
    // No dialog opens here, so the page itself reports the dismissal; otherwise the loop would
    // wait for a dialog that never comes.
    if (isUnderMaintenance())
        return events->notify(GachaEvent::DISMISSED_GACHA_PLAN_LIST_DIALOG);
    // The callback refers to this page, so it is bound to the page's life through whileAlive.
    planList = GachaPlanListDialog::open(token, events, state, whileAlive(this, [this] { planList = nullptr; }));
}

void GachaContentNode::showGachaProvisionPercentageDialog(const GachaStatePtr& state)
{
    // As with the plan list, the loop is told at once that the dialog is gone, so that it can move
    // on.
    if (isUnderMaintenance())
        return events->notify(GachaEvent::DISMISSED_PROVISION_PERCENTAGE_DIALOG_AND_SHOW_PLAN_LIST_NODE);
    rates = GachaProvisionPercentageDialog::open(token, events, state, whileAlive(this, [this] { rates = nullptr; }));
}

}
