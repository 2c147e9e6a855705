/*
 * Swaps a frame's children for one fitted picture, clearing before it looks at the path, so that
 * repeated calls never pile pictures up.
 */
#include "game/ui/stretchPictureIn.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetFileUtils.h"
#include "game/ui/UIUtil.h"

namespace korvan {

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
