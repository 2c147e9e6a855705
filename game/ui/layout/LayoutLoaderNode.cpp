/*
 * Gives screens access to a layout's children by tag, and shifts the root on wide displays while
 * getPosition goes on returning the position without the shift.
 */
#include "game/ui/layout/LayoutLoaderNode.h"

#include "engine/base/Log.h"
#include "engine/text/Label.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/widgets/Button.h"

namespace korvan {

using namespace engine;

void reportMissingLayoutNode(int tag)
{
    logError("A layout lacks a child of the right class with the tag {}; only direct children count", tag);
}

void LayoutLoaderNode::write(int tag, const std::string& text)
{
    child<Label>(tag)->setString(text);
}

void LayoutLoaderNode::onTap(int tag, std::function<void()> handler)
{
    child<Button>(tag)->addTapHandler(std::move(handler));
}

void LayoutLoaderNode::setChildrenVisible(std::initializer_list<int> tags, bool visible)
{
    for (int tag : tags)
        child(tag)->setVisible(visible);
}

void LayoutLoaderNode::updateOffset()
{
    constexpr Size DESIGN{ ScreenResolution::WIDE_SCREEN_WIDTH, ScreenResolution::WIDE_SCREEN_HEIGHT };
    // A layout may be up to 1 narrower than the design area and still count as a full screen.
    bool isCentred = View::getInstance().getResolutionPolicy() == ResolutionPolicy::FixedHeight
        && getContentSize().width >= DESIGN.width - 1;
    // On a display 200 wider than the design area the offset is 100 to the right. It is kept until
    // the next call, so a change of display needs another one.
    offset = isCentred ? visibleSize().center() - DESIGN.center() : Point();
    setPosition(logicalPosition);
}

void LayoutLoaderNode::setPosition(Point position)
{
    logicalPosition = position;
    Node::setPosition(position + offset);
}

}
