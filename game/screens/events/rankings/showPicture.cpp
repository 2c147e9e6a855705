/*
 * Keeps at most one tagged sprite in a holder and reuses it from call to call.
 */
#include "game/screens/events/rankings/showPicture.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/assetPath.h"
#include "game/ui/UIUtil.h"

namespace korvan {

using namespace engine;

void showPicture(Node* holder, const AssetToken& token, const std::string& path)
{
    constexpr int PICTURE = 1;
    const auto picture = path.empty() ? nullptr : Sprite::create(assetPath(token, path));
    auto* shown = holder->getChildByTag<Sprite>(PICTURE);
    // Hidden instead of removed, so the next picture finds it again by its tag.
    if (shown)
        shown->setVisible(picture != nullptr);
    if (!picture)
        return;
    // Taking over the frame keeps repeated calls from piling up sprites.
    if (shown)
        return shown->setFrame(picture->getFrame());
    picture->setTag(PICTURE);
    picture->setAnchorPoint({});
    UIUtil::fitAddChild(holder, picture, 1);
}

}
