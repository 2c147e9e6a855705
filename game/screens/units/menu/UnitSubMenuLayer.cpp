/*
 * Shows the title of each given entry as a row, and on a tap plays the select sound and runs the
 * action at the same index.
 */
#include "game/screens/units/menu/UnitSubMenuLayer.h"

namespace korvan {

bool UnitSubMenuLayer::init(const AssetToken& token, Resources::Image title)
{
    if (!AbsMenuLayer::init(token))
        return false;
    setTitleImage(title);
    return true;
}

void UnitSubMenuLayer::updateSimpleItemNode(int index, MenuItemSimpleNode* item)
{
    item->setMessage(menuItems[index].title);
}

void UnitSubMenuLayer::onSelectedSimpleItem(int index, MenuItemSimpleNode*)
{
    playSelectSound();
    menuItems[index].action();
}

}
