/*
 * Describes the sort and filter dialog for invasion sections to the general BoxControlDialog:
 * which layouts and tags it uses, which values its buttons stand for and which settings keep the
 * choice. The description is a single constant that both the asset list and the constructor hand
 * to the base class.
 */
#include "game/screens/events/invasions/InvasionSectionMenuControlDialog.h"

#include "game/userdata/settings/UserSettings.h"

namespace korvan {

namespace {

using Sort = InvasionSectionSortType;
using Filter = InvasionSectionFilterType;

// Each switch names a lit tag, a gray tag and the types it stands for.
std::vector<FilterSwitch<Filter>> listSwitches()
{
    constexpr int FIRST_LIT_DIFFICULTY = 49;
    constexpr int FIRST_GRAY_DIFFICULTY = 58;

    std::vector<FilterSwitch<Filter>> switches = {
        { 8, 9, { Filter::KOURIN } },
        { 12, 13, { Filter::TENSEI } },
        { 22, 17, { Filter::ELEMENT_FIRE } },
        { 23, 18, { Filter::ELEMENT_WATER } },
        { 24, 19, { Filter::ELEMENT_FOREST } },
        { 25, 20, { Filter::ELEMENT_LIGHT } },
        { 26, 21, { Filter::ELEMENT_DARK } },
    };
    // The nine difficulties have consecutive values and tags: step 2 is DIFFICULTY_3 with the tags
    // 51 and 60. A type inserted between them would shift the tags that follow.
    const int first = static_cast<int>(Filter::DIFFICULTY_1);
    for (int step = 0; first + step <= static_cast<int>(Filter::DIFFICULTY_9); ++step)
        switches.push_back({ FIRST_LIT_DIFFICULTY + step, FIRST_GRAY_DIFFICULTY + step, { Filter(first + step) } });
    return switches;
}

const InvasionSectionMenuControlDialog::Kind KIND{
    .sortPage = {
        .layout = Resources::Layout::Modal54Parts5,
        .orderSwitch = 1,
        .firstButton = 8,
        .firstCaption = engine::Node::NO_TAG,
        .buttonCount = 3,
    },
    .orders = { { "", Sort::DIFFICULTY }, { "", Sort::OPEN }, { "", Sort::ELEMENT } },
    .filters = { .layout = Resources::Layout::Modal54Parts4, .clearButton = 5, .switches = listSwitches() },
    .saveSortType = UserSettings::setDefaultInvasionSectionSortType,
    .saveSortInReverse = UserSettings::setDefaultInvasionSectionSortInReverse,
    .saveFilterTypes = UserSettings::setDefaultInvasionSectionFilterTypes,
    .getTab = UserSettings::getDefaultInvasionSectionMenuControlDialogMenuType,
    .saveTab = UserSettings::setDefaultInvasionSectionMenuControlDialogMenuType,
};

}

void InvasionSectionMenuControlDialog::getRequiredAssets(AssetNames& files)
{
    BoxControlDialog::getRequiredAssets(files, KIND);
}

InvasionSectionMenuControlDialog::InvasionSectionMenuControlDialog()
    : BoxControlDialog(KIND)
{
}

}
