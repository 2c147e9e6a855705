/*
 * Swaps the character's picture and speech, and slides her sprite out and back in between. It
 * works on a sprite and label of the layout, whose first texture and position it remembers as the
 * state to return to.
 */
#include "game/screens/home/missions/HomeOrderChara.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/TextureCache.h"
#include "game/assets/AutoAsset.h"
#include "game/base/StringResource.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

constexpr float SLIDE_SECONDS = 0.12f;
constexpr float SLIDE_RATE = 2.5f;

Ref<Action> slide(Point position, int opacity)
{
    return parallel(
        { easeOut(moveTo(SLIDE_SECONDS, position), SLIDE_RATE), easeIn(fadeTo(SLIDE_SECONDS, opacity), SLIDE_RATE) });
}

}

HomeOrderChara::HomeOrderChara(Sprite* sprite, Label* speech)
    : sprite(sprite)
    , speech(speech)
    , defaultTexture(sprite->getTexture())
    , homePosition(sprite->getPosition())
{
}

void HomeOrderChara::setCharaMessage(const std::string& text)
{
    speech->setString(text.empty() ? tableText("order_order_home.2") : text);
}

void HomeOrderChara::setCharaImage(const AssetToken& token, const std::string& path)
{
    Ref<Texture> texture;
    if (!path.empty())
        texture = TextureCache::getInstance().load(autoasset::AutoAsset::getInstance()->getAssetPath(token, path));
    // A picture that fails to load counts as "", so shows() tells what is really on screen.
    currentImage = texture ? path : "";
    if (texture || defaultTexture)
        sprite->showWholeTexture(texture ? texture : defaultTexture);
}

void HomeOrderChara::change(Callback whileAway, Callback onBack)
{
    Point away{ -sprite->getContentSize().width / 2, homePosition.y };
    // This also drops the callbacks of the earlier change that haven't run yet. The new slide
    // starts wherever the sprite is, but ends at the remembered homePosition.
    sprite->stopAllActions();
    sprite->runAction(
        sequence({ slide(away, 0), call(std::move(whileAway)), slide(homePosition, 255), call(std::move(onBack)) }));
}

}
