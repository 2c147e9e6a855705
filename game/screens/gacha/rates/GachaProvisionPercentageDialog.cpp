/*
 * Shows one gacha's rates in a list, with two tabs if it has a decided spot. After open has shown
 * the dialog and rendered the state that called for it, later states reach the handlers set in
 * init, which swap the rates and tabs or hide the list. Taps and closing go out as events, so a
 * tab changes when a state comes back and not at the tap itself.
 */
#include "game/screens/gacha/rates/GachaProvisionPercentageDialog.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/scroll/VerticalScrollBar.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { FULL_LIST = 14, TABBED_LIST = 18, SCROLL_VIEW = 1 };

// A tab's two captions lie in one place.
struct TabTags {
    int button;
    int activeCaption;
    int inactiveCaption;
    GachaEvent::Event event;
};

// Indexed by Tab, so the row of NORMAL must stay first and that of FIXED second.
constexpr TabTags TABS[] = {
    { 13, 5, 9, GachaEvent::TOUCH_GACHA_NORMAL_PROBABILITY_TAB },
    { 12, 7, 3, GachaEvent::TOUCH_GACHA_FIXED_PROBABILITY_TAB },
};

constexpr Point CLOSE_BUTTON_MOVE{ 40, 40 }; // to the corner of this larger window

// The fixed draws are the last ones, so the tab names their places.
std::string describeFixedDraws(int normalCount, int fixedCount)
{
    // With 9 usual draws and 1 fixed, the caption names 10; with 7 and 3, it names 8 and 10.
    const int last = normalCount + fixedCount;
    return fixedCount == 1 ? tableText("gacha_provision_percentage_tab_fixed", last)
                           : tableText("gacha_provision_percentage_tab_fixed_multi", normalCount + 1, last);
}

}

void GachaProvisionPercentageDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    GachaProvisionPercentageLayer::getRequiredAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal77);
}

Ref<GachaProvisionPercentageDialog> GachaProvisionPercentageDialog::open(
    const AssetToken& token, const GachaEvents& events, const GachaStatePtr& state, Callback onDismissed)
{
    auto dialog = engine::create<GachaProvisionPercentageDialog>(token, events, Gacha2::get(state->providedGachaId));
    if (!dialog)
        return nullptr;
    dialog->setWillDismissCallback([events] { events->notify(GachaEvent::WILL_DISMISS_PROVISION_PERCENTAGE_DIALOG); });
    dialog->setDismissedCallback([events, onDismissed] {
        onDismissed();
        events->notify(GachaEvent::DISMISSED_PROVISION_PERCENTAGE_DIALOG_AND_SHOW_PLAN_LIST_NODE);
    });
    dialog->show();
    // The state that led here was already on its way to the opener, so the dialog is given it by
    // hand. This fills the list and queues selectTab's event ahead of the one below. The content
    // must exist by now, as selectTab uses both the layout and the list.
    dialog->render(state);
    events->notify(GachaEvent::WAIT_TO_CONTROL_PROVISION_PERCENTAGE_DIALOG);
    return dialog;
}

bool GachaProvisionPercentageDialog::init(const AssetToken& granted, GachaEvents loop, std::shared_ptr<Gacha2> provided)
{
    events = std::move(loop);
    gacha = std::move(provided);
    // The gacha is checked before the base's init because setupContent reads it without a check.
    if (!gacha || !AbsDialog::init(granted, DIALOG_TYPE_CLOSE_ONLY))
        return false;

    using enum GachaState::State;
    // A state without an entry leaves the dialog as it is. Opening starts on the normal tab, with
    // the rates that came in the same state.
    renderHandlers = {
        { SHOW_GACHA_PROVISION_PERCENTAGE_DIALOG, [this](auto& state) { selectTab(NORMAL, state); } },
        { SWITCH_GACHA_NORMAL_PROBABILITY, [this](auto& state) { selectTab(NORMAL, state); } },
        { SWITCH_GACHA_FIXED_PROBABILITY, [this](auto& state) { selectTab(FIXED, state); } },
        { DISMISSING_GACHA_PROVISION_PERCENTAGE_DIALOG, [this](auto&) { list->setVisible(false); } },
    };
    return true;
}

void GachaProvisionPercentageDialog::setupButtons(DialogType type)
{
    // The move counts from where the base has put the button, so the base goes first.
    AbsDialog::setupButtons(type);
    setCloseButtonPosition(getCancelButton()->getPosition() + CLOSE_BUTTON_MOVE);
}

Ref<Node> GachaProvisionPercentageDialog::setupContent(LayoutLoader* loader)
{
    auto loaded = loader->loadFromJson(token, Resources::Layout::Modal77);
    // A plain pointer that owns nothing: it is good for as long as the taker of the returned node
    // keeps that node.
    layout = loaded;
    const bool hasTabs = gacha->hasDecidedSpot();
    for (const auto& [button, activeCaption, inactiveCaption, event] : TABS)
        layout->setChildrenVisible({ button, activeCaption, inactiveCaption }, hasTabs);
    layout->child(TABBED_LIST)->setVisible(hasTabs);
    layout->child(FULL_LIST)->setVisible(!hasTabs);
    if (hasTabs)
        prepareTabs();

    // Each holder has its scroll view under the same tag, and the list goes into the one that was
    // just made visible.
    Node* holder = layout->child(hasTabs ? TABBED_LIST : FULL_LIST);
    list = engine::create<GachaProvisionPercentageLayer>(token, childOf<FastScrollView>(holder, SCROLL_VIEW));
    return loaded;
}

void GachaProvisionPercentageDialog::prepareTabs()
{
    // Needs at least two counts, the usual draws first and the fixed ones second. setupContent
    // calls this just for gachas with a decided spot.
    const std::vector<int> counts = gacha->getBagsAcquisitions();
    const std::string captions[] = { tableText("gacha_provision_percentage_tab_normal", counts[0]),
        describeFixedDraws(counts[0], counts[1]) };
    for (const Tab tab : { NORMAL, FIXED }) {
        auto* button = layout->child<Button>(TABS[tab].button);
        button->setZoomOnTouchDown(false);
        button->enableDoubleTapPrevension(false);
        // The tap merely queues the event. The look of the tabs and the rates change together,
        // once a state reaches selectTab.
        events->map(*button, TABS[tab].event);
        // Both captions get the same text, so selectTab can switch the look by visibility alone,
        // without writing again.
        layout->write(TABS[tab].activeCaption, captions[tab]);
        layout->write(TABS[tab].inactiveCaption, captions[tab]);
    }
}

// The loop has provided that tab's rates. The tab that is shown can't be pressed.
void GachaProvisionPercentageDialog::selectTab(Tab selected, const GachaStatePtr& state)
{
    list->show(state->provisions);
    // Without tabs the buttons and captions are hidden already, so the new list is all there is to
    // show.
    if (!gacha->hasDecidedSpot())
        return events->notify(GachaEvent::WAIT_TO_TAP_PROBABILITY_FULL);

    for (const Tab tab : { NORMAL, FIXED }) {
        layout->child<Button>(TABS[tab].button)->setEnabled(tab != selected);
        layout->child(TABS[tab].activeCaption)->setVisible(tab == selected);
        layout->child(TABS[tab].inactiveCaption)->setVisible(tab != selected);
    }
    // This runs inside a render, but the event just joins the queue, so no second state arrives
    // before the render is over.
    events->notify(GachaEvent::WAIT_TO_TAP_PROBABILITY_TAB);
}

}
