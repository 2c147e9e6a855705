/*
 * Turns a result type into a finished dialog. showResult creates it with its layout, lets showBox
 * fill in the common parts, adds the message and shows it.
 */
#include "game/screens/shop/refills/ShopConsumeBoxResultDialog.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/screens/shop/refills/ShopBox.h"

namespace korvan {

namespace {

constexpr int MESSAGE = 3;

struct Result {
    const ShopBox& box;
    const char* message;
};

// Indexed by ResultType, so the rows must keep the enum's order: FRIEND_BOX_AT_LIMIT is 3 and
// takes the last row.
constexpr Result RESULTS[] = {
    { UNIT_BOX, "dialog_expand_unit_box" },
    { UNIT_BOX, "dialog_error_already_unit_box_max" },
    { FRIEND_BOX, "dialog_expand_friend_box" },
    { FRIEND_BOX, "dialog_error_already_friend_box_max" },
};

}

void ShopConsumeBoxResultDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    addAssets(files, UNIT_BOX.icon, FRIEND_BOX.icon, Resources::Layout::Modal28);
}

void ShopConsumeBoxResultDialog::showResult(const AssetToken& token, ResultType type)
{
    const auto dialog = engine::create<ShopConsumeBoxResultDialog>(token, Resources::Layout::Modal28);
    showBox(*dialog->layout, token, RESULTS[type].box);
    dialog->layout->write(MESSAGE, tableText(RESULTS[type].message));
    dialog->show();
}

}
