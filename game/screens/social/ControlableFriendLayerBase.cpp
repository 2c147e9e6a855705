/*
 * Starts a friend list from the stored sort and filter choice, and keeps two labels in step with
 * what the dialog reports. The order of calls matters: init reads the settings that setUpLabels
 * shows, and setUpLabels stores the labels that the dialog's callbacks write into, so it has to
 * come before onControlPressed.
 */
#include "game/screens/social/ControlableFriendLayerBase.h"

#include "game/base/StringResource.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/social/friends/FriendBoxControlDialog.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

void ControlableFriendLayerBase::getRequiredAssets(AssetNames& files)
{
    FriendBoxControlDialog::getRequiredAssets(files);
}

bool ControlableFriendLayerBase::init(const AssetToken& granted)
{
    if (!ModalLayer::init())
        return false;
    token = granted;
    sortType = UserSettings::getDefaultSupporterSortType();
    isInReverse = UserSettings::isDefaultSupporterSortInReverse();
    filterTypes = UserSettings::getDefaultSupporterFilterTypes();
    return true;
}

void ControlableFriendLayerBase::onControlPressed(Callback onClosed)
{
    MenuSound::play(MenuSound::DECIDE01);
    const auto dialog = FriendBoxControlDialog::create(token);
    dialog->setScrollView(this);
    dialog->setSortCallback(whileAlive(this, [this](FriendBoxSortType type) { updateSortLabel(type); }));
    dialog->setFilterCallback(whileAlive(this, [this](bool isFiltered) { updateFilterLabel(isFiltered); }));
    dialog->setDismissedCallback(std::move(onClosed));
    dialog->show();
}

void ControlableFriendLayerBase::setUpLabels(engine::Label* sort, engine::Label* filter)
{
    sortLabel = sort;
    filterLabel = filter;
    updateSortLabel(sortType);
    // An empty list of types means that nothing is narrowed down, so the label says "off".
    updateFilterLabel(!filterTypes.empty());
}

void ControlableFriendLayerBase::updateSortLabel(FriendBoxSortType type)
{
    // A number that is no order has no name, and the label then keeps its former text.
    if (const auto name = getSortTypeName(type))
        sortLabel->setString(tableText("dialog_modal54.3") + *name);
}

void ControlableFriendLayerBase::updateFilterLabel(bool isFiltered)
{
    filterLabel->setString(tableText(isFiltered ? "dialog_filter_on" : "dialog_filter_off"));
}

}
