/*
 * Sends a large sprite across the screen from right to left at three times the road's speed, then
 * hides it until its next turn. setPicture loads it and sets the first wait, advance counts down
 * and moves it, and setOut starts each run with a new size, side and wait.
 */
#include "game/battle/stages/field/ForegroundDecoration.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/Random.h"
#include "game/battle/stages/field/FieldGeometry.h"

namespace korvan {

namespace {

constexpr float SPEED = 3; // times the road's

float hundredths(int lowest, int highest)
{
    return static_cast<float>(Random::getInstance()->getRandomInt(lowest, highest)) / 100;
}

}

void ForegroundDecoration::setPicture(const AssetToken& token, const std::string& name)
{
    removeChild(std::exchange(sprite, nullptr));
    if (name.empty())
        return;

    sprite = add(AssetFileUtils::getSprite(token, name));
    // The position is now the lower left corner, which setOut and the edge test in advance rely
    // on.
    sprite->setAnchorPoint({});
    sprite->setVisible(false);
    secondsToNext = hundredths(100, 300);
}

void ForegroundDecoration::advance(float dt, float dx)
{
    if (!sprite)
        return;

    // The wait runs on while the sprite is crossing. If it ends before the sprite has gone, the
    // next run starts in the first frame after it was hidden.
    secondsToNext -= dt;
    if (secondsToNext <= 0 && !sprite->isVisible())
        setOut();
    if (sprite->getPositionX() + sprite->getContentSize().width < field::leftEdge())
        sprite->setVisible(false);
    else if (sprite->isVisible())
        sprite->setPositionX(sprite->getPositionX() - SPEED * dx);
}

void ForegroundDecoration::setOut()
{
    sprite->setPosition({ field::rightEdge(), field::GROUND_BOTTOM });
    sprite->setFlippedX(hundredths(0, 100) >= 0.5f);
    sprite->setScale(hundredths(70, 100));
    sprite->setVisible(true);
    // Counted from this start, not from when it leaves the screen.
    secondsToNext = hundredths(300, 1000);
}

}
