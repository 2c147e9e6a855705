/*
 * Tells the general BoxControlDialog how a list of friends is sorted and filtered. A single
 * constant ties the texts to orders, the switches to filter types, and the dialog's choices to the
 * settings that store them; the asset list and the constructor both pass it on, and the base does
 * the rest.
 */
#include "game/screens/social/friends/FriendBoxControlDialog.h"

#include "game/ui/unitbox/dialogs/withUnitFilters.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

namespace {

using Sort = FriendBoxSortType;
using Filter = FriendBoxFilterType;

// The rows name their orders, so they needn't follow the enumeration. HEAL and SKILL have no row,
// although both have a name and can be sorted by.
const FriendBoxControlDialog::Kind KIND{
    .orders = {
        { "dialog_common_modal04.4", Sort::FAVORITE },
        { "dialog_common_modal04.25", Sort::PLAY },
        { "dialog_common_modal04.8", Sort::RARITY },
        { "dialog_common_modal04.10", Sort::ATTACK },
        { "dialog_common_modal04.14", Sort::HP },
        { "dialog_common_modal04.18", Sort::ELEMENT },
        { "dialog_common_modal04.20", Sort::SKILL_LEVEL },
        { "dialog_common_modal04.22", Sort::LEVEL },
        { "dialog_common_modal04.26", Sort::RACE },
        { "dialog_common_modal04.16", Sort::COST },
        { "dialog_common_modal04.24", Sort::REG },
        { "dialog_common_modal04.23", Sort::RANK },
    },
    .filters = {
        .layout = Resources::Layout::Modal54Parts1Friend,
        .clearButton = 15,
        .switches = withUnitFilters<Filter>({ { 20, 71, { Filter::FAVORITE } } }),
    },
    .saveSortType = UserSettings::setDefaultSupporterSortType,
    .saveSortInReverse = UserSettings::setDefaultSupporterSortInReverse,
    .saveFilterTypes = UserSettings::setDefaultSupporterFilterTypes,
    .getTab = UserSettings::getDefaultSupporterControlDialogMenuType,
    .saveTab = UserSettings::setDefaultSupporterControlDialogMenuType,
};

}

void FriendBoxControlDialog::getRequiredAssets(AssetNames& files)
{
    BoxControlDialog::getRequiredAssets(files, KIND);
}

// Must be the same KIND as in getRequiredAssets, so that the files listed belong to the layout
// shown.
FriendBoxControlDialog::FriendBoxControlDialog()
    : BoxControlDialog(KIND)
{
}

}
