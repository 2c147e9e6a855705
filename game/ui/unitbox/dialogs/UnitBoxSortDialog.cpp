#include "game/ui/unitbox/dialogs/UnitBoxSortDialog.h"

#include "game/base/callIfSet.h"
#include "game/ui/unitbox/UnitBoxSortable.h"
#include "game/ui/unitbox/dialogs/unitOrders.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

UnitBoxSortDialog::UnitBoxSortDialog()
    : SortDialogBase(UNIT_ORDERS)
{
}

bool UnitBoxSortDialog::init(const AssetToken& assets)
{
    return SortDialogBase::init(assets, UserSettings::isDefaultSortInReverse());
}

// The settings change only after the frame, so the list tells which way round it is.
void UnitBoxSortDialog::sortBy(UnitBoxSortType type)
{
    list->sortBy(type, list->isSortedInReverse());
    UserSettings::setDefaultSortType(type);
    callIfSet(callback, type);
}

void UnitBoxSortDialog::sortOrderChanged(bool inReverse)
{
    UserSettings::setDefaultSortInReverse(inReverse);
    list->sortBy(list->getSortType(), inReverse);
}

}
