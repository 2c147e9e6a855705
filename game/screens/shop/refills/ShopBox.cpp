/*
 * Fills in what the box dialogs have in common from a ShopBox: two texts, the size, the picture
 * and the gem balance.
 */
#include "game/screens/shop/refills/ShopBox.h"

#include "engine/graphics/nodes/Sprite.h"
#include "engine/text/Label.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/screens/shop/followBalance.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

using engine::Label;

namespace {
enum Tag { TITLE = 1, CAPTION = 5, PICTURE = 7, SIZE = 8, BALANCE = 13 };
}

void showBox(LayoutLoaderNode& layout, const AssetToken& token, const ShopBox& box)
{
    layout.write(TITLE, tableText(box.title));
    layout.write(CAPTION, tableText(box.caption));
    // The size is read once, at this call, whereas the balance below is followed.
    layout.write(SIZE, tableText("common_number", box.getSize(*UserData::getInstance())));
    layout.child<engine::Sprite>(PICTURE)->initWithFile(assetPath(token, box.icon));
    followBalance(*layout.child<Label>(BALANCE));
}

}
