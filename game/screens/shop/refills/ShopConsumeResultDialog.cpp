/*
 * Loads the layout that init was given and keeps a pointer to it for the subclasses.
 */
#include "game/screens/shop/refills/ShopConsumeResultDialog.h"

#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

bool ShopConsumeResultDialog::init(const AssetToken& granted, Resources::Layout wanted)
{
    // Stored before the base's init, because setupContent needs it.
    file = wanted;
    return AbsDialog::init(granted, DIALOG_TYPE_OK);
}

Ref<Node> ShopConsumeResultDialog::setupContent(LayoutLoader*)
{
    auto loaded = loadLayout(token, file);
    layout = loaded;
    return loaded;
}

}
