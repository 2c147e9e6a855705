/*
 * Makes a sprite its own follower, shifted sideways for wide displays.
 */
#include "game/ui/animation/QAVBindSprite.h"

#include "game/ui/ScreenResolution.h"

namespace korvan {

using namespace engine;

Ref<QAVBindSprite> QAVBindSprite::create(const std::string& path)
{
    auto node = make<QAVBindSprite>();
    return node->initWithFile(path) ? node : nullptr;
}

QAVBindSprite::QAVBindSprite()
    : QAVBinding(static_cast<Node&>(*this))
{
}

void QAVBindSprite::onEnter()
{
    Sprite::onEnter();
    scheduleFollowing();
}

void QAVBindSprite::copyMore(const QAV::Movie& movie)
{
    // The base sets the position afresh before each call, so the offset doesn't add up over the
    // frames.
    setPositionX(getPositionX() + ScreenResolution::getOffsetXForSuperWideScreen());
    copyOpacity(movie);
}

}
