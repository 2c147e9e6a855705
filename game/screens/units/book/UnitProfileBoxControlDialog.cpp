/*
 * Sets up the shared control dialog for the profile book. One constant lists the sort orders, the
 * filter switches, the nodes to hide and the settings functions that keep the player's choice. The
 * constructor and the asset list both hand this constant to the base, so what is loaded agrees
 * with what is shown. The filter page alone needs a step of its own, a caption written once the
 * base has built the page.
 */
#include "game/screens/units/book/UnitProfileBoxControlDialog.h"

#include "game/ui/unitbox/dialogs/withUnitFilters.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

constexpr int STORY_CAPTION = 139;

using Sort = UnitProfileBoxSortType;
using Filter = UnitProfileBoxFilterType;

// The settings functions are stored as values, so the base can load and save a choice without
// knowing whose settings they are. An order pairs the key of its text with a sort type, and a
// switch joins its nodes to the filters it stands for.
const UnitProfileBoxControlDialog::Kind KIND{
    .orders = {
        { "dialog_common_modal04.id", Sort::ID },
        { "dialog_common_modal04.gained", Sort::GAINED },
        { "dialog_common_modal04.8", Sort::RARITY },
        { "dialog_common_modal04.10", Sort::ATTACK },
        { "dialog_common_modal04.12", Sort::HEAL },
        { "dialog_common_modal04.14", Sort::HP },
        { "dialog_common_modal04.16", Sort::COST },
        { "dialog_common_modal04.18", Sort::ELEMENT },
        { "dialog_common_modal04.20", Sort::SKILL_LEVEL },
        { "dialog_common_modal04.22", Sort::LEVEL },
        { "dialog_common_modal04.26", Sort::RACE },
        { "dialog_common_modal04.27", Sort::SKILL },
    },
    .filters = {
        .layout = Resources::Layout::Modal54Parts1,
        .clearButton = 15,
        .switches = withUnitFilters<Filter>({
            { 90, 91, { Filter::GAINED } },
            { 21, 72, { Filter::PROFILE } },
            { 141, 142, { Filter::STORY } },
            { 94, 95, { Filter::MULTI_SKILL } },
            { 98, 99, { Filter::VOICE } },
            { 67, 85, { Filter::RACE_ID8 } },
            { 68, 86, { Filter::RACE_ID9 } },
            { 69, 87, { Filter::RACE_ID10 } },
        }),
    },
    .hiddenNodes = { 16, 20, 71 }, // favourites
    .saveSortType = UserSettings::setDefaultProfileSortType,
    .saveSortInReverse = UserSettings::setDefaultProfileSortInReverse,
    .saveFilterTypes = UserSettings::setDefaultProfileFilterTypes,
    .getTab = UserSettings::getDefaultProfileControlDialogMenuType,
    .saveTab = UserSettings::setDefaultProfileControlDialogMenuType,
};

}

void UnitProfileBoxControlDialog::getRequiredAssets(AssetNames& files)
{
    // Gives the base its KIND, so that callers need not know of it.
    BoxControlDialog::getRequiredAssets(files, KIND);
}

// KIND lives until the program ends and so outlasts the dialogs that are built on it.
UnitProfileBoxControlDialog::UnitProfileBoxControlDialog()
    : BoxControlDialog(KIND)
{
}

Ref<LayoutLoaderNode> UnitProfileBoxControlDialog::createFilterPage()
{
    // The caption's node is part of the page, so the base has to build that before anything can be
    // written to it.
    auto page = BoxControlDialog::createFilterPage();
    page->write(STORY_CAPTION, tableText("dialog_has_story"));
    return page;
}

}
