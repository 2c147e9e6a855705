/*
 * Shows a tab by switching two sets of layout nodes in opposite directions, and finds touches
 * through its button node.
 */
#include "game/ui/layout/tabs.h"

#include "game/ui/UIUtil.h"

namespace korvan {

void TabTags::show(LayoutLoaderNode& layout, bool isOpen) const
{
    layout.setChildrenVisible(open, isOpen);
    layout.setChildrenVisible(closed, !isOpen);
}

void TabTags::hide(LayoutLoaderNode& layout) const
{
    layout.hideChildren(open);
    layout.hideChildren(closed);
}

bool TabTags::isShown(LayoutLoaderNode& layout) const
{
    // The first tag of each set speaks for the whole set, so neither may be empty.
    return layout.child(*open.begin())->isVisible() || layout.child(*closed.begin())->isVisible();
}

bool TabTags::isAt(LayoutLoaderNode& layout, engine::Point location) const
{
    return isShown(layout) && UIUtil::containLocation(layout.child(button), location);
}

}
