/*
 * Builds a menu backdrop in two layers: the constructor places the header's ground, and the
 * background, which comes later and can be replaced, lies under it. Both are loaded through the
 * token that the node keeps.
 */
#include "game/ui/widgets/UIBackgroundNode.h"

#include "engine/scene/View.h"
#include "game/assets/AssetFileUtils.h"

namespace korvan {

using namespace engine;
using Picture = Resources::Image;

namespace {
constexpr int BACKGROUND_Z = 1;
constexpr int HEADER_Z = 2;
constexpr int HEADER_TAG = 1;
}

Ref<UIBackgroundNode> UIBackgroundNode::create(const AssetToken& token, HeaderType header)
{
    return make<UIBackgroundNode>(token, header);
}

void UIBackgroundNode::getRequiredAssets(AssetNames& files)
{
    files.insert(Resources::getPath(Picture::HeaderDeathX));
    files.insert(Resources::getPath(Picture::HeaderX));
}

UIBackgroundNode::UIBackgroundNode(AssetToken assets, HeaderType header)
    : token(std::move(assets))
{
    Size screen = visibleSize();
    setContentSize(screen);
    Picture ground = header == HeaderType::DeathParty ? Picture::HeaderDeathX : Picture::HeaderX;
    headerSprite = AssetFileUtils::getSprite(token, Resources::getPath(ground));
    // The sprite is placed by its middle: on a screen 1000 high, a ground of 100 stands at 950, so
    // its upper edge meets the screen's.
    headerSprite->setPosition({ screen.width / 2, screen.height - headerSprite->getContentSize().height / 2 });
    addChild(headerSprite, HEADER_Z, HEADER_TAG);
}

void UIBackgroundNode::setHomeBackground(const std::string& path, const AssetToken& newToken)
{
    // setType passes null, and so keeps the token of the constructor or of an earlier call.
    if (newToken)
        token = newToken;
    // This has to come before the member takes the new sprite, or the old one would stay among the
    // children.
    removeChild(bgSprite);
    bgSprite = AssetFileUtils::getBackgroundSprite(token, path);
    bgSprite->setPosition(visibleSize().center());
    addChild(bgSprite, BACKGROUND_Z);
}

UIBackgroundNode* addBackdrop(Node& screen, const AssetToken& token, Resources::Background background, int z)
{
    auto backdrop = UIBackgroundNode::create(token, HeaderType::Normal);
    backdrop->setType(background);
    return screen.add(std::move(backdrop), z);
}

}
