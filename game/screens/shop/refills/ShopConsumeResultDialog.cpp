#include "game/screens/shop/refills/ShopConsumeResultDialog.h"

#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

bool ShopConsumeResultDialog::init(const AssetToken& granted, Resources::Layout wanted)
{
    file = wanted;
    if (!AbsDialog::init(granted))
        return false;
    setupButtons(DIALOG_TYPE_OK);
    return true;
}

Ref<Node> ShopConsumeResultDialog::setupContent(LayoutLoader*)
{
    auto loaded = loadLayout(token, file);
    layout = loaded;
    return loaded;
}

}
