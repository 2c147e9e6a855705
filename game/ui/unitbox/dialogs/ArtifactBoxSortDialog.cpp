/*
 * Supplies the orders offered for artifacts and hands each choice to the opener's callbacks, while
 * SortDialogBase builds the window and closes it after a choice.
 */
#include "game/ui/unitbox/dialogs/ArtifactBoxSortDialog.h"

#include "game/base/callIfSet.h"

namespace korvan {

namespace {

using Sort = UnitBoxSortType;

// The base keeps a reference to this table instead of a copy, so it must outlive every dialog.
const SortDialogBase::Choices CHOICES{
    { "dialog_common_modal04.4", Sort::FAVORITE },
    { "dialog_common_modal04.6", Sort::ACQUIRE },
    { "dialog_common_modal04.8", Sort::RARITY },
    { "dialog_common_modal04.10", Sort::ATTACK },
    { "dialog_common_modal04.12", Sort::HEAL },
    { "dialog_common_modal04.14", Sort::HP },
    { "dialog_common_modal04.18", Sort::ELEMENT },
    { "dialog_common_modal04.26", Sort::RACE },
    { "dialog_common_modal04.27", Sort::SKILL },
};

}

ArtifactBoxSortDialog::ArtifactBoxSortDialog()
    : SortDialogBase(CHOICES)
{
}

void ArtifactBoxSortDialog::updateSortLabel(Label* label, UnitBoxSortType type)
{
    // A type without a name leaves the label's text as it was.
    if (auto name = getSortTypeName(type))
        label->setString(*name);
}

void ArtifactBoxSortDialog::sortBy(UnitBoxSortType type)
{
    callIfSet(sortCallback, type);
}

void ArtifactBoxSortDialog::sortOrderChanged(bool inReverse)
{
    callIfSet(orderCallback, inReverse);
}

}
