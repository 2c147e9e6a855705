/*
 * Builds both tabs of the shop inside one frame and switches between them by visibility alone, so
 * a hidden tab keeps its place and its contents. init() makes the two layers, opens the tab of
 * sets and ties refresh() to refetches. refresh() goes to both layers, since either may show what
 * has changed while it was hidden.
 */
#include "game/screens/garage/shop/BikeShopScene.h"

#include "game/app/ScreenFrame.h"
#include "game/app/web/WebViewLayer.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/garage/flow/garageFrame.h"
#include "game/screens/garage/shop/BikeShopPartsLayer.h"
#include "game/screens/garage/shop/BikeShopSetLayer.h"
#include "game/screens/home/HomeMusic.h"
#include "game/screens/shop/ShopTierDialog.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/followRefetches.h"
#include "game/ui/widgets/Button.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { PARTS_TAB = 1, SET_TAB = 2 };
constexpr ScreenFrame FRAME{ .title = Resources::Image::HeaderLabel0190,
    .layout = Resources::Layout::ShopTab,
    .currencies = HeaderNode::HC,
    .background = Resources::Background::BikeGarage };

}

void BikeShopScene::getRequiredAssets(AssetNames& files)
{
    FRAME.addAssets(files);
    CommonDialog::getRequiredAssets(files);
    WebViewLayer::getRequiredAssets(files);
    ShopTierDialog::getRequiredAssets(files);
    BikeShopSetLayer::getRequiredAssets(files);
    BikeShopPartsLayer::getRequiredAssets(files);
}

void BikeShopScene::getRequiredContentAssets(AssetNames& files)
{
    BikeShopSetLayer::getRequiredContentAssets(files);
    BikeShopPartsLayer::getRequiredContentAssets(files);
    HomeMusic::getChosenMusicAssets(files);
}

bool BikeShopScene::init(const AssetToken& granted)
{
    if (!SceneBase::init(granted))
        return false;
    // The frame comes first: its layout holds the tab buttons and becomes the parent of both
    // layers.
    const auto frame = buildEntranceFrame(FRAME, *this, token);
    tabs = frame.layout;
    const auto sets = BikeShopSetLayer::create(token);
    const auto parts = BikeShopPartsLayer::create(token);
    setLayer = sets;
    partsLayer = parts;
    // Order -1 puts the layers beneath the layout's own children, so that the tab buttons aren't
    // covered.
    for (const Ref<Node>& layer : { Ref<Node>(sets), Ref<Node>(parts) })
        tabs->addChild(layer, -1);
    for (const bool isSetTab : { true, false }) {
        auto* button = tabs->child<Button>(isSetTab ? SET_TAB : PARTS_TAB);
        button->enableDoubleTapPrevension(false);
        button->setZoomOnTouchDown(false);
        // Each handler holds its own copy of isSetTab, so one loop serves both buttons.
        button->addTapHandler([=, this] {
            MenuSound::play(MenuSound::DECIDE01);
            showTab(isSetTab);
        });
    }
    // Needs tabs and both layers set. It also gives the buttons their first state, as one of them
    // has to be disabled from the start.
    showTab(true);
    followRefetches(*this, [this] { refresh(); });
    return true;
}

// The tab that is open is the one that can't be pressed.
void BikeShopScene::showTab(bool sets)
{
    tabs->child<Button>(SET_TAB)->setEnabled(!sets);
    tabs->child<Button>(PARTS_TAB)->setEnabled(sets);
    setLayer->setVisible(sets);
    partsLayer->setVisible(!sets);
    // Called on either change of tab, so that a list set in motion doesn't glide on while it is
    // hidden.
    partsLayer->stopGliding();
}

void BikeShopScene::refresh()
{
    setLayer->refresh();
    partsLayer->refresh();
}

void BikeShopScene::onEnter()
{
    SceneBase::onEnter();
    HomeMusic::play(token, true);
}

void BikeShopScene::didBecomeActive()
{
    // Only the tab of sets has a carousel that may have to settle on its page again.
    setLayer->onResumed();
}

}
