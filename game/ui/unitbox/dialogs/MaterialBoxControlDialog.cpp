/*
 * Shows one page of filter switches for material stacks, without tabs or orders. init keeps the
 * list, setupContent builds the switches from FILTERS, and each change goes through filterBy to
 * the settings, the list and the opener's callback.
 */
#include "game/ui/unitbox/dialogs/MaterialBoxControlDialog.h"

#include "game/base/callIfSet.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/unitbox/dialogs/filterSwitches.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

using Filter = MaterialBoxFilterType;

// These are the same five elements and three races that MATERIAL_CRITERIA in UnitFilter.cpp has
// entries for.
const FilterPanel<Filter> FILTERS{
    .layout = Resources::Layout::Modal54Parts3,
    .clearButton = 37,
    .switches = {
        { 15, 10, { Filter::ELEMENT_FIRE } },
        { 11, 6, { Filter::ELEMENT_WATER } },
        { 12, 7, { Filter::ELEMENT_FOREST } },
        { 13, 8, { Filter::ELEMENT_LIGHT } },
        { 14, 9, { Filter::ELEMENT_DARK } },
        { 25, 28, { Filter::RACE_ID8 } },
        { 26, 29, { Filter::RACE_ID9 } },
        { 27, 30, { Filter::RACE_ID10 } },
    },
};

}

void MaterialBoxControlDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    files.insert(Resources::getPath(FILTERS.layout));
}

bool MaterialBoxControlDialog::init(const AssetToken& assets, MaterialBoxControlable* controlled)
{
    // Set before the base's init, so that the list is already there whenever setupContent and its
    // callbacks need it.
    list = controlled;
    return AbsDialog::init(assets, DIALOG_TYPE_CLOSE_ONLY);
}

Ref<Node> MaterialBoxControlDialog::setupContent(LayoutLoader*)
{
    auto window = loadLayout(token, FILTERS.layout);
    // The chosen types are asked of the list itself, so the dialog has no second copy to keep in
    // step. Once it is being dismissed, the switches stop listening.
    offerFilters<Filter>(*window, FILTERS,
        {
            .isListening = [this] { return !isDismissing; },
            .getChosen = [this] { return list->getFilterTypes(); },
            .onChanged = [this](const auto& types) { filterBy(types); },
        });
    return window;
}

void MaterialBoxControlDialog::filterBy(const MaterialBoxControlable::FilterTypes& types)
{
    UserSettings::setDefaultMaterialFilterTypes(types);
    list->filterBy(types);
    callIfSet(filterCallback, !types.empty());
}

}
