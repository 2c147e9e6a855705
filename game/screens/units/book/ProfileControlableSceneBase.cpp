/*
 * Ties a layout's sort and filter button to a dialog and keeps two labels in step with the choice.
 * addControls has to come first, since it sets the list and the label pointers that the other
 * methods use. After that, the labels change through the dialog's callbacks.
 */
#include "game/screens/units/book/ProfileControlableSceneBase.h"

#include "game/base/StringResource.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/units/book/UnitProfileBoxControlDialog.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag { SORT_LABEL = 1, FILTER_LABEL = 2, CONTROL_BUTTON = 4 };
}

void ProfileControlableSceneBase::getRequiredAssets(AssetNames& files)
{
    UnitProfileBoxControlDialog::getRequiredAssets(files);
}

void ProfileControlableSceneBase::addControls(LayoutLoaderNode& layout, UnitProfileBoxControlable* list)
{
    // Kept as a plain pointer and given to every dialog, so the list has to live as long as the
    // button can be pressed.
    controlable = list;
    sortLabel = layout.child<Label>(SORT_LABEL);
    filterLabel = layout.child<Label>(FILTER_LABEL);
    layout.onTap(CONTROL_BUTTON, [this] { onControlPressed(); });
    // The callbacks report changes alone, so the first texts come from the saved settings.
    updateSortLabel(UserSettings::getDefaultProfileSortType());
    updateFilterLabel(UserSettings::isUnitProfileBoxFilter());
}

void ProfileControlableSceneBase::onControlPressed()
{
    MenuSound::play(MenuSound::DECIDE01);
    auto dialog = UnitProfileBoxControlDialog::create(token);
    dialog->setScrollView(controlable);
    dialog->setSortCallback([this](UnitProfileBoxSortType type) { updateSortLabel(type); });
    dialog->setFilterCallback([this](bool isFiltered) { updateFilterLabel(isFiltered); });
    dialog->show();
}

void ProfileControlableSceneBase::updateSortLabel(UnitProfileBoxSortType type)
{
    // A type without a name leaves the former text standing.
    if (auto name = getSortTypeName(type))
        sortLabel->setString(tableText("dialog_modal54.3") + *name);
}

void ProfileControlableSceneBase::updateFilterLabel(bool isFiltered)
{
    filterLabel->setString(tableText(isFiltered ? "dialog_filter_on" : "dialog_filter_off"));
}

}
