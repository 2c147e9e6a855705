/*
 * Shows a row of dots for the pages of a scroll, asking it every frame for its count and current
 * page. Each dot is a lit and an unlit sprite in one place, of which one is visible. The sprites
 * are built anew when the count changes.
 */
#include "game/ui/scroll/PagerNode.h"

#include "game/assets/AssetFileUtils.h"
#include "game/base/Resources.h"

namespace korvan {

using namespace engine;

void PagerNode::getRequiredAssets(AssetNames& files)
{
    files.insert(Resources::getPath(Resources::Image::Pager01On));
    files.insert(Resources::getPath(Resources::Image::Pager01Off));
}

PagerNode::PagerNode(AssetToken token)
    : token(std::move(token))
{
}

void PagerNode::setPagerSize(Size size)
{
    pagerSize = size;
    // With no dots left, the next updatePagers finds a different count and builds them at the new
    // size.
    buildDots(0);
}

void PagerNode::onEnter()
{
    Node::onEnter();
    updatePagers();
    scheduleUpdate();
}

void PagerNode::updatePagers()
{
    if (!scroll)
        return;
    int count = scroll->getPagerCount() > 0 ? scroll->getPagerCount() : scroll->getNodeCount();
    if (count != std::ssize(dots))
        buildDots(count);
    for (int index = 0; index < count; ++index) {
        // With six nodes and three dots, node 4 lights dot 1. A count of 0 never gets here to
        // divide by.
        bool isCurrent = index == scroll->getCurrentNodeIndex() % count;
        dots[index].lit->setVisible(isCurrent);
        dots[index].unlit->setVisible(!isCurrent);
    }
}

void PagerNode::buildDots(int count)
{
    // Every child goes, so anything else added to this node would be lost too.
    removeAllChildren();
    dots.clear();
    for (int index = 0; index < count; ++index) {
        auto addSprite = [&](Resources::Image image) {
            auto sprite = AssetFileUtils::getSprite(token, Resources::getPath(image));
            // Three dots of width 32 stand at -32, 0 and 32.
            sprite->setPositionX(pagerSize.width * static_cast<float>(2 * index + 1 - count) / 2);
            return add(sprite);
        };
        dots.push_back({ addSprite(Resources::Image::Pager01On), addSprite(Resources::Image::Pager01Off) });
    }
}

}
