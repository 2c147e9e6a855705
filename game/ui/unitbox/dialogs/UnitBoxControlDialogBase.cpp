/*
 * Runs a dialog whose two tabs, orders and filters, share a single scroll view. setupContent loads
 * the frame and finds the scroll view and its bar; setPages relies on these, so it has to come
 * later. It puts both pages into the scroll layer, and from then on openTab shows one and hides
 * the other.
 */
#include "game/ui/unitbox/dialogs/UnitBoxControlDialogBase.h"

#include "engine/input/fingers.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {

// The values count on from 7, so FILTER_TAB is 8, SORT_TAB_LIT 9 and FILTER_TAB_LIT 10. They are
// tags in the layout, and reordering the names would break the match.
enum FrameTag { SCROLL = 1, SORT_TAB = 7, FILTER_TAB, SORT_TAB_LIT, FILTER_TAB_LIT };
constexpr float BORDER = 10; // the view ends this far above the place that the layout gives it

}

void UnitBoxControlDialogBase::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
    files.insert(Resources::getPath(Resources::Layout::Modal54));
}

bool UnitBoxControlDialogBase::init(const AssetToken& assets)
{
    if (!AbsDialog::init(assets, DIALOG_TYPE_CLOSE_ONLY))
        return false;

    // The pop-in takes the page along: neither the finger nor the back key interferes.
    setAndroidBackButtonEnabled(false);
    setStartShowCallback([this] { scrollView->setEnableScroll(false); });
    setEndShowCallback([this] {
        scrollView->setEnableScroll(true);
        setAndroidBackButtonEnabled(true);
    });
    return true;
}

Ref<Node> UnitBoxControlDialogBase::setupContent(LayoutLoader*)
{
    auto root = loadLayout(token, Resources::Layout::Modal54);
    frame = root;
    for (int tag : { SORT_TAB, FILTER_TAB, SORT_TAB_LIT, FILTER_TAB_LIT })
        root->child<Button>(tag)->setZoomOnTouchDown(false);
    for (auto [tag, tab] : { std::pair{ SORT_TAB, Tab::SORT }, { FILTER_TAB, Tab::FILTER } }) {
        root->onTap(tag, [this, tab] {
            MenuSound::play(MenuSound::DECIDE01);
            openTab(tab);
            // Only a tap is remembered. The tab that setPages opens at the start isn't saved
            // again.
            rememberTab(tab);
        });
    }

    scrollView = childOf<FastScrollView>(root->child(SCROLL), 1);
    scrollBar = childOf<VerticalScrollBar>(root->child(SCROLL), 2);
    Size window = scrollView->getContentSize();
    scrollView->setContentSize({ window.width, window.height - BORDER });
    // Half the border up makes up for the lost height around a centred anchor: a view from 0 to
    // 500 becomes 490 high and reaches from 10 to 500, so its top stays in place.
    scrollView->setPosition(scrollView->getPosition() + Point(0, BORDER / 2));
    followFinger();
    return root;
}

void UnitBoxControlDialogBase::setPages(Ref<LayoutLoaderNode> orders, Ref<LayoutLoaderNode> filters, Tab first)
{
    sortPage = std::move(orders);
    filterPage = std::move(filters);
    for (Node* page : { sortPage.get(), filterPage.get() }) {
        page->setAnchorPoint({});
        page->setPosition({});
        scrollView->getScrollLayer()->addChild(page);
    }
    // Puts the page's top at the window's top: in a window 490 high, a page of 400 starts at 90.
    sortPage->setPosition({ 0, scrollView->getContentSize().height - sortPage->getContentSize().height });
    // Any value other than FILTER opens the orders.
    openTab(first == Tab::FILTER ? Tab::FILTER : Tab::SORT);
}

// Only the filters scroll.
void UnitBoxControlDialogBase::openTab(Tab tab)
{
    bool sorts = tab == Tab::SORT;
    frame->setChildrenVisible({ SORT_TAB_LIT, FILTER_TAB }, sorts);
    frame->setChildrenVisible({ SORT_TAB, FILTER_TAB_LIT }, !sorts);
    sortPage->setVisible(sorts);
    filterPage->setVisible(!sorts);

    Size window = scrollView->getContentSize();
    // With the scroll size equal to the window there is nowhere to scroll to, which keeps the
    // orders still.
    float height = sorts ? window.height : filterPage->getContentSize().height;
    scrollView->setScrollSize({ window.width, height });
    scrollView->scrollToTop();
    scrollBar->setVisible(!sorts);
}

// A touch counts as a tap while it began inside the view and has stayed within SHORTEST_DRAG of
// its start. The &= makes a drag final: tapping stays false until the next touch, even if the
// finger comes back.
void UnitBoxControlDialogBase::followFinger()
{
    scrollView->addListener({
        .onBegan = [this](const Touch& touch) { return tapping = scrollView->getViewRect().contains(touch.location); },
        .onMoved = [this](const Touch& touch) { tapping &= touch.getDistanceFromStart() < SHORTEST_DRAG; },
    });
}

}
