/*
 * Centres the content, then swaps it in for the frame's children.
 */
#include "game/ui/centerIn.h"

namespace korvan {

void centerIn(engine::Node* frame, engine::Ref<engine::Node> content, int z, int tag)
{
    content->setAnchorPoint(engine::ANCHOR_CENTER);
    content->setPosition(frame->getContentSize().center());
    // The Ref keeps the content alive if it was itself a child here.
    frame->removeAllChildren();
    frame->addChild(std::move(content), z, tag);
}

}
