/*
 * Stateless helpers for geometry, scaling, text length and clock times. The hit test rests on the
 * global box, and fixScaleToNode on getFixScale; the UTF-16 functions only pass their arguments
 * on.
 */
#include "game/ui/UIUtil.h"

#include "engine/scene/Scene.h"
#include "game/base/StringUtil.h"
#include "game/ui/centerIn.h"

#include <fmt/format.h>

namespace korvan {

using namespace engine;

Rect UIUtil::getGlobalBoundingRect(const Node* node)
{
    Rect box = node->getBoundingBox();
    // Each turn moves the box from one ancestor's coordinates into those of its parent. An
    // ancestor of 40 x 20 at (100, 50) with its anchor in the middle adds (80, 40), its lower left
    // corner.
    for (Node* above = node->getParent(); above && !dynamic_cast<Scene*>(above); above = above->getParent()) {
        box.origin += above->Node::getPosition(); // a layout's own leaves out by how much a wide display shifts it
        if (above->isIgnoringAnchorForPosition())
            continue;
        Size size = above->getContentSize();
        box.origin -= { above->getAnchorPoint().x * size.width, above->getAnchorPoint().y * size.height };
    }
    return box;
}

bool UIUtil::containLocation(const Node* node, Point location)
{
    return getGlobalBoundingRect(node).contains(location);
}

void UIUtil::fitAddChild(Node* parent, Ref<Node> child, int z)
{
    Size room = parent->getContentSize();
    // An empty child is added unscaled, since its size is the divisor.
    if (Size size = child->getContentSize(); !size.isEmpty())
        child->setScale(room.width / size.width, room.height / size.height);
    parent->addChild(child, z == 0 ? child->getLocalZOrder() : z);
}

float UIUtil::getFixScale(Size frame, Size content)
{
    if (content.isEmpty())
        return 1;
    float byWidth = frame.width / content.width;
    float byHeight = frame.height / content.height;
    // Content of 100 x 100 gets 1 in a frame of 200 x 100, and 2 in one of 100 x 200. A square
    // frame counts as not landscape.
    return frame.width > frame.height ? std::min(byWidth, byHeight) : std::max(byWidth, byHeight);
}

void UIUtil::fixScaleToNode(Node* frame, Ref<Node> content, int z, int tag)
{
    // The scale is set first because the next line gives the reference away.
    content->setScale(getFixScale(frame->getContentSize(), content->getContentSize()));
    centerIn(frame, std::move(content), z, tag);
}

int UIUtil::calcUTF16StringLength(const std::string& text)
{
    return StringUtil::countUtf16(text);
}

std::string UIUtil::getUTF16SubString(const std::string& text, int start, int count)
{
    return StringUtil::cutUtf16(text, start, count);
}

std::string UIUtil::delimitColonTime(long total)
{
    std::string hours, minutes, seconds;
    delimitColonTime(total, hours, minutes, seconds);
    return hours + ":" + minutes + ":" + seconds;
}

void UIUtil::delimitColonTime(long total, std::string& hours, std::string& minutes, std::string& seconds)
{
    // A time that has run out shows as 00:00:00.
    total = std::max(total, 0L);
    // Hours are not wrapped into days: 360000 seconds give "100".
    hours = fmt::format("{:02}", total / 3600);
    minutes = fmt::format("{:02}", total / 60 % 60);
    seconds = fmt::format("{:02}", total % 60);
}

}
