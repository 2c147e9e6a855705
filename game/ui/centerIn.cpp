#include "game/ui/centerIn.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetFileUtils.h"

namespace korvan {

void centerIn(engine::Node* frame, engine::Ref<engine::Node> content, int z, int tag)
{
    content->setAnchorPoint(engine::ANCHOR_CENTER);
    content->setPosition(frame->getContentSize().center());
    frame->removeAllChildren();
    frame->addChild(std::move(content), z, tag);
}

void centerPictureIn(engine::Node* frame, const AssetToken& token, const std::string& path)
{
    if (path.empty())
        frame->removeAllChildren();
    else
        centerIn(frame, AssetFileUtils::getSprite(token, path));
}

}
