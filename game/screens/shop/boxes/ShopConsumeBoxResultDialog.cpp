/*
 * Tells how the expansion of a unit or friend box went, with the box and a message. showResult()
 * runs the whole course: it creates the dialog, which loads the layout, fills it for the result
 * type and shows it.
 */
#include "game/screens/shop/boxes/ShopConsumeBoxResultDialog.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/screens/shop/boxes/ShopBox.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {

constexpr int MESSAGE = 3;

struct Result {
    const ShopBox& box;
    const char* message;
};

// Indexed by ResultType, so the order here must be that of the enum: for each box first the
// success, then the box that is already full. The value 2 gives the expanded friend box.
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
    const auto dialog = create(token);
    dialog->setResultType(type);
    dialog->show();
}

bool ShopConsumeBoxResultDialog::init(const AssetToken& granted)
{
    if (!AbsDialog::init(granted))
        return false;
    setupButtons(DIALOG_TYPE_OK);
    disableCloseButton();
    return true;
}

Ref<Node> ShopConsumeBoxResultDialog::setupContent(LayoutLoader*)
{
    auto loaded = loadLayout(token, Resources::Layout::Modal28);
    // Kept because the result type arrives after the content is built, and setResultType() writes
    // into this layout.
    layout = loaded;
    return loaded;
}

void ShopConsumeBoxResultDialog::setResultType(ResultType type)
{
    const Result& result = RESULTS[type];
    showBox(*layout, token, result.box);
    layout->child<Label>(MESSAGE)->setString(tableText(result.message));
}

}
