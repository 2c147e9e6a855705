/*
 * Warns about units that there is a reason to keep, and picks the wording from those reasons.
 * setUnits() gathers the reasons as bits, shows only the units concerned and counts them.
 * setMode() then turns mode, reasons and count into the message, so it has to be called second.
 */
#include "game/ui/units/UnitRareAndAbilityCheckDialog.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/owned/reasonsToKeep.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/units/unitPlaces.h"

namespace korvan {

using namespace engine;

namespace {

constexpr int MESSAGE = 3;

// By the sum of the reasons. Without one, an enhancement keeps the layout's own text.
constexpr const char* ENHANCE_MESSAGES[] = {
    nullptr,
    "dialog_warning_rare_enhance",
    "dialog_warning_limitbroken_enhance",
    "dialog_warning_rare_or_limitbroken_enhance",
    "dialog_warning_wakeup_ability_enhance",
    "dialog_warning_wakeup_ability_or_rare_enhance",
    "dialog_warning_wakeup_ability_or_limitbroken_enhance",
    "dialog_warning_wakeup_ability_or_rare_or_limitbroken_enhance",
};
// The index is a sum of 1 for rare, 2 for a broken limit and 4 for an awakened ability. A rare
// unit and an awakened one give 1 + 4 = 5, the text that names both. A new reason would double the
// length of both tables.
constexpr const char* SELL_MESSAGES[] = {
    "unit_sell_unit_message",
    "dialog_common_modal03.3",
    "dialog_warning_limitbroken_sell",
    "dialog_warning_rare_or_limitbroken_sell",
    "dialog_common_modal_wakeup03.3",
    "dialog_common_modal_wakeup_or_rare03.3",
    "dialog_warning_wakeup_ability_or_limitbroken_sell",
    "dialog_warning_wakeup_ability_or_rare_or_limitbroken_sell",
};

// The tables have eight entries and are read without a check, so `reasons` must lie between 0 and
// 7. Null means that the text already in the layout stays.
const char* messageOf(UnitRareAndAbilityCheckDialog::Mode mode, int reasons)
{
    switch (mode) {
    case UnitRareAndAbilityCheckDialog::ENHANCE_WARNING: return ENHANCE_MESSAGES[reasons];
    // This question reads the same whatever the reasons are.
    case UnitRareAndAbilityCheckDialog::LIMIT_BREAK_CONFIRM: return "dialog_warning_limitbreak_confirm";
    case UnitRareAndAbilityCheckDialog::SELL_WARNING: return SELL_MESSAGES[reasons];
    }
    return nullptr;
}

}

void UnitRareAndAbilityCheckDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    UnitNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal19);
}

void UnitRareAndAbilityCheckDialog::getRequiredContentAssets(AssetNames& files, const Units& units)
{
    getUnitPlaceAssets(files, units);
}

bool UnitRareAndAbilityCheckDialog::init(const AssetToken& granted)
{
    return AbsDialog::init(granted, DIALOG_TYPE_YES_NO);
}

Ref<Node> UnitRareAndAbilityCheckDialog::setupContent(LayoutLoader* loader)
{
    return loader->loadFromJson(token, Resources::Layout::Modal19);
}

void UnitRareAndAbilityCheckDialog::setUnits(const Units& units)
{
    reasons |= reasonsToKeep(units);
    Units regretted = units;
    // The null test comes first because the second half dereferences the unit. Filtering a copy
    // leaves the caller's list whole.
    std::erase_if(regretted, [](const auto& unit) { return !unit || reasonsToKeep(*unit) == 0; });
    // Of five chosen units with two worth keeping, the message gets 2.
    count = regretted.size();
    showInUnitPlaces(contentNode, token, regretted);
}

void UnitRareAndAbilityCheckDialog::setMode(Mode mode)
{
    if (const char* key = messageOf(mode, reasons))
        childOf<Label>(contentNode, MESSAGE)->setString(tableText(key, count));
}

}
