/*
 * Describes in one table what the sort and filter dialog for owned units offers and where its
 * choices are kept. BoxControlDialog does the work from that table: it builds both pages, applies
 * each choice to the list and calls the save functions named here.
 */
#include "game/ui/unitbox/dialogs/UnitBoxControlDialog.h"

#include "game/ui/unitbox/dialogs/unitOrders.h"
#include "game/ui/unitbox/dialogs/withUnitFilters.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

namespace {

using Filter = UnitBoxFilterType;

// BoxControlDialog holds only a reference to this, so it must outlive every dialog. No sortPage is
// given, which leaves the shared SORT_PAGE in force.
const UnitBoxControlDialog::Kind KIND{
    .orders = UNIT_ORDERS,
    .filters = {
        .layout = Resources::Layout::Modal54Parts1,
        .clearButton = 15,
        .switches = withUnitFilters<Filter>({
            { 20, 71, { Filter::FAVORITE } },
            { 94, 95, { Filter::MULTI_SKILL } },
            { 98, 99, { Filter::VOICE } },
        }),
    },
    // Whether a profile is gained, whether there is one or a story, and the races of material.
    .hiddenNodes = { 88, 90, 91, 18, 21, 72, 139, 141, 142, 55, 67, 85, 57, 68, 86, 59, 69, 87 },
    .saveSortType = UserSettings::setDefaultSortType,
    .saveSortInReverse = UserSettings::setDefaultSortInReverse,
    .saveFilterTypes = UserSettings::setDefaultFilterTypes,
    .getTab = UserSettings::getDefaultControlDialogMenuType,
    .saveTab = UserSettings::setDefaultControlDialogMenuType,
};

}

void UnitBoxControlDialog::getRequiredAssets(AssetNames& files)
{
    // The table is passed in because this runs without a dialog whose own kind could be asked.
    BoxControlDialog::getRequiredAssets(files, KIND);
}

UnitBoxControlDialog::UnitBoxControlDialog()
    : BoxControlDialog(KIND)
{
}

}
