/*
 * Puts a picture into a frame in one of three ways: scaled, centred at its own size, or stretched.
 * The frame is emptied first, even for an empty path, so it must hold no other children that have
 * to stay.
 */
#include "game/ui/framedPictures.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetFileUtils.h"
#include "game/ui/UIUtil.h"
#include "game/ui/centerIn.h"

namespace korvan {

void fitPictureIn(engine::Node* frame, const AssetToken& token, const std::string& path)
{
    frame->removeAllChildren();
    if (!path.empty())
        UIUtil::fixScaleToNode(frame, AssetFileUtils::getSprite(token, path));
}

void centerPictureIn(engine::Node* frame, const AssetToken& token, const std::string& path)
{
    frame->removeAllChildren();
    if (!path.empty())
        centerIn(frame, AssetFileUtils::getSprite(token, path));
}

void stretchPictureIn(engine::Node* frame, const AssetToken& token, const std::string& path)
{
    frame->removeAllChildren();
    if (path.empty())
        return;
    const auto picture = AssetFileUtils::getSprite(token, path);
    picture->setAnchorPoint({});
    UIUtil::fitAddChild(frame, picture);
}

}
