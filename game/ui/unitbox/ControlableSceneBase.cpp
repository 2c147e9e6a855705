/*
 * Runs a scene with two tabs, units and materials, by showing the nodes of one side and hiding
 * those of the other. A subclass fills each side through its setUp method, after which a touch on
 * a tab goes through touchTab to onSwitchTab, which flips both sides and then tells
 * tabSwitchedCallback. What the sort and filter dialogs report back is used here only to update
 * the labels. Selection counts arrive through a side's selectedCountCallback and decide which
 * numbered badge is visible.
 */
#include "game/ui/unitbox/ControlableSceneBase.h"

#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/unitbox/dialogs/MaterialBoxControlDialog.h"
#include "game/ui/unitbox/dialogs/UnitBoxControlDialog.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

// A count above this, like 0, matches no badge, so none is shown.
constexpr int HIGHEST_BADGE = 10;

// The layout's tags run downwards: with a first tag of 500, badge 1 is at 500, badge 3 at 498 and
// badge 10 at 491. All ten must be in the layout, since each is hidden without a null check.
std::map<int, Node*> hideBadges(LayoutLoaderNode& layout, int firstTag)
{
    std::map<int, Node*> badges;
    for (int number = 1; number <= HIGHEST_BADGE; ++number) {
        badges[number] = layout.child(firstTag - (number - 1));
        badges[number]->setVisible(false);
    }
    return badges;
}

void showIfSet(Node* node, bool visible)
{
    if (node)
        node->setVisible(visible);
}

}

void ControlableSceneBase::getRequiredAssets(AssetNames& files)
{
    UnitBoxControlDialog::getRequiredAssets(files);
    MaterialBoxControlDialog::getRequiredAssets(files);
}

bool ControlableSceneBase::init(const AssetToken& assets)
{
    if (!SceneBase::init(assets))
        return false;
    addListener({ .onBegan = [this](const Touch& touch) { return touchTab(touch.location); } });
    return true;
}

void ControlableSceneBase::onSwitchTab(Tab tab, bool playSound)
{
    // currentTab starts as None, so the subclass's first switch gets through, while a touch on the
    // tab that is already open ends here without sound or callback.
    if (tab == Tab::None || tab == currentTab)
        return;
    currentTab = tab;
    if (playSound)
        MenuSound::play(MenuSound::DECIDE01);

    unitSide.show(tab == Tab::Units);
    materialSide.show(tab == Tab::Materials);
    showIfSet(unitSortLabel, tab == Tab::Units);
    if (materialSide.scrollBar && materialSide.scrollView)
        materialSide.scrollBar->setLocalZOrder(materialSide.scrollView->getLocalZOrder() - 1);
    callIfSet(tabSwitchedCallback, tab);
}

void ControlableSceneBase::onControlPressed()
{
    MenuSound::play(MenuSound::DECIDE01);
    auto dialog = UnitBoxControlDialog::create(token);
    dialog->setScrollView(unitBoxControlable);
    dialog->setSortCallback([this](UnitBoxSortType type) { updateSortLabel(type); });
    dialog->setFilterCallback([this](bool filtered) { updateFilterLabel(filtered, false); });
    dialog->show();
}

void ControlableSceneBase::onMaterialControlPressed()
{
    MenuSound::play(MenuSound::DECIDE01);
    auto dialog = MaterialBoxControlDialog::create(token, materialBoxControlable);
    dialog->setFilterCallback([this](bool filtered) { updateFilterLabel(filtered, true); });
    dialog->show();
}

void ControlableSceneBase::updateSortLabel(UnitBoxSortType type)
{
    if (auto name = getSortTypeName(type); name && unitSortLabel)
        unitSortLabel->setString(tableText("dialog_modal54.3") + *name);
}

void ControlableSceneBase::updateFilterLabel(bool filtered, bool isMaterial)
{
    if (Label* label = (isMaterial ? materialSide : unitSide).filterLabel)
        label->setString(tableText(filtered ? "dialog_filter_on" : "dialog_filter_off"));
}

void ControlableSceneBase::updateBadgeVisible()
{
    unitSide.showBadge();
    materialSide.showBadge();
}

void ControlableSceneBase::setUpUnitSide(LayoutLoaderNode& layout, const SideTags& tags, int sortLabel)
{
    // setUp has to come first because it finds the button and the filter label that the next lines
    // use.
    setUp(unitSide, layout, tags);
    unitSide.controlButton->addTapHandler([this] { onControlPressed(); });
    unitSortLabel = layout.child<Label>(sortLabel);
    updateSortLabel(UserSettings::getDefaultSortType());
    updateFilterLabel(UserSettings::isUnitBoxFilter(), false);
}

void ControlableSceneBase::setUpMaterialSide(LayoutLoaderNode& layout, const SideTags& tags)
{
    setUp(materialSide, layout, tags);
    materialSide.controlButton->addTapHandler([this] { onMaterialControlPressed(); });
    updateFilterLabel(UserSettings::isMaterialBoxFilter(), true);
}

void ControlableSceneBase::setUp(Side& side, LayoutLoaderNode& layout, const SideTags& tags)
{
    side.scrollView = childOf<FastScrollView>(layout.child(tags.list), 1);
    side.scrollBar = childOf<VerticalScrollBar>(layout.child(tags.list), 2);
    side.controlButton = layout.child<Button>(tags.controlButton);
    side.filterLabel = layout.child<Label>(tags.filterLabel);
    side.activeTab.sprite = layout.child(tags.activeTab);
    side.negativeTab.sprite = layout.child(tags.negativeTab);
    for (int tag : tags.others)
        side.sideNodes.push_back(layout.child(tag));
    // Without a badge tag the maps and the callback stay empty, so selectedCount keeps its 0.
    if (tags.activeBadge == NO_TAG)
        return;
    side.activeTab.badges = hideBadges(layout, tags.activeBadge);
    side.negativeTab.badges = hideBadges(layout, tags.negativeBadge);
    // Keeps a reference to side, which must therefore be a member of this scene, as unitSide and
    // materialSide are.
    side.selectedCountCallback = [this, &side](int count) {
        side.selectedCount = count;
        updateBadgeVisible();
    };
}

bool ControlableSceneBase::touchTab(Point location)
{
    // isTabAt uses the sprites unchecked, so touches are turned down until both sides have been
    // set up.
    for (const Side* side : { &unitSide, &materialSide }) {
        if (!side->activeTab.sprite || !side->negativeTab.sprite)
            return false;
    }
    // The material tab needs no such check of currentTab, as onSwitchTab ignores the tab that is
    // open.
    if (currentTab != Tab::Units && unitSide.isTabAt(location))
        onSwitchTab(Tab::Units, true);
    else if (materialSide.isTabAt(location))
        onSwitchTab(Tab::Materials, true);
    return true;
}

void ControlableSceneBase::Side::show(bool isSelected)
{
    showIfSet(negativeTab.sprite, !isSelected);
    for (Node* node :
        std::initializer_list<Node*>{ activeTab.sprite, controlButton, filterLabel, scrollView, scrollBar })
        showIfSet(node, isSelected);
    for (Node* node : sideNodes)
        showIfSet(node, isSelected);

    // The list and the button stay in the scene while hidden, so their input is turned off as
    // well.
    if (controlButton)
        controlButton->setEnabled(isSelected);
    if (scrollView)
        scrollView->setIsIgnoreTouch(!isSelected);
    if (scrollBar)
        scrollBar->setIsIgnoreTouch(!isSelected);
}

void ControlableSceneBase::Side::showBadge()
{
    // With 3 selected, the open tab shows the 3 of its active badges and a closed one the 3 of its
    // negative badges; the side's other badges are hidden.
    bool isSelected = activeTab.sprite && activeTab.sprite->isVisible();
    for (auto [number, badge] : activeTab.badges)
        showIfSet(badge, isSelected && number == selectedCount);
    for (auto [number, badge] : negativeTab.badges)
        showIfSet(badge, !isSelected && number == selectedCount);
}

bool ControlableSceneBase::Side::isTabAt(Point location) const
{
    bool isShown = activeTab.sprite->isVisible() || negativeTab.sprite->isVisible();
    // The active sprite's box serves as the touch area in both states, even while only the
    // negative sprite is visible.
    return isShown && activeTab.sprite->getWorldBoundingBox().contains(location);
}

}
