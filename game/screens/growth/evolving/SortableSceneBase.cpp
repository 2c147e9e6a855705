/*
 * Opens the sort dialog on the list of the screen, and writes the player's choice on the label.
 * Both pointers have to be set before the button can be pressed.
 */
#include "game/screens/growth/evolving/SortableSceneBase.h"

#include "game/platform/sound/MenuSound.h"
#include "game/ui/unitbox/dialogs/UnitBoxSortDialog.h"

namespace korvan {

void SortableSceneBase::getRequiredAssets(AssetNames& files)
{
    UnitBoxSortDialog::getRequiredAssets(files);
}

void SortableSceneBase::onSortPressed()
{
    MenuSound::play(MenuSound::DECIDE01);
    auto dialog = UnitBoxSortDialog::create(token);
    dialog->setUnitBoxLayer(unitBoxSortable);
    dialog->setCallback([this](UnitBoxSortType type) { updateSortLabel(type); });
    dialog->show();
}

void SortableSceneBase::updateSortLabel(UnitBoxSortType type)
{
    // A type without a name leaves the old text standing.
    if (auto name = getSortTypeName(type))
        sortLabel->setString(*name);
}

}
