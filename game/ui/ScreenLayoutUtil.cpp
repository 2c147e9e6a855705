/*
 * Works out the scale, anchor or position of a node from the visible area at the time of the call.
 * Centring an animation reads its current scale, so it has to be scaled first.
 */
#include "game/ui/ScreenLayoutUtil.h"

#include "engine/scene/View.h"

namespace korvan {

using namespace engine;

namespace {
void scaleToDisplay(Node& node, float width)
{
    // An empty node or stage keeps its scale, as there is no width to divide by.
    if (width > 0)
        node.setScale(visibleSize().width / width);
}
}

void ScreenLayoutUtil::setScaleForWidth(Node* node)
{
    if (node)
        scaleToDisplay(*node, node->getContentSize().width);
}

void ScreenLayoutUtil::setQAVScaleForWidth(QAVNode* node)
{
    if (node)
        scaleToDisplay(*node, node->getAnimation().GetStageSize().width);
}

void ScreenLayoutUtil::setPositionToAnchorPoint(Node* node, Point anchor)
{
    if (!node)
        return;
    node->setAnchorPoint(anchor);
    node->setPosition({ anchor.x * visibleSize().width, anchor.y * visibleSize().height });
}

void ScreenLayoutUtil::setQAVPositionToCenter(QAVNode* node)
{
    if (!node)
        return;
    const QAV::Timeline& timeline = node->getAnimation().GetTimeline();
    // At scale 2, an origin 10 right of and 20 below the stage's centre puts the node 20 right of
    // and 40 below the display's centre.
    Point fromCenter = timeline.origin - timeline.stage.center(); // y down
    node->setPosition(
        visibleSize().center() + Point(fromCenter.x * node->getScaleX(), -fromCenter.y * node->getScaleY()));
}

}
