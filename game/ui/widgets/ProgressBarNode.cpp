/*
 * Keeps two numbers, the value asked for and the one shown, and brings the shown one closer in
 * each frame by cutting the sprites' texture rects. With a follow-up that may trail, setValue cuts
 * a loss from the foreground at once, and update then lets the follow-up alone glide down to it.
 * Once both numbers agree, the follow-up is hidden.
 */
#include "game/ui/widgets/ProgressBarNode.h"

namespace korvan {

using namespace engine;

namespace {
enum Z { BACKGROUND = 1, FOLLOWUP, FOREGROUND };
constexpr float ARRIVED_PERCENT = 0.001f;
constexpr float SHORTEST_GLIDE = 0.01f;
}

ProgressBarNode::ProgressBarNode()
{
    setCascadeOpacityEnabled(true);
    scheduleUpdate();
}

void ProgressBarNode::setForegroundSprite(Ref<Sprite> sprite)
{
    foregroundSize = sprite->getContentSize();
    setContentSize(foregroundSize);
    foregroundSprite = add(sprite, FOREGROUND);
}

void ProgressBarNode::setFollowupSprite(Ref<Sprite> sprite)
{
    followupSprite = add(sprite, FOLLOWUP);
}

void ProgressBarNode::setBackgroundSprite(Ref<Sprite> sprite)
{
    backgroundSprite = add(sprite, BACKGROUND);
}

void ProgressBarNode::setValue(float percent)
{
    setValue(percent, 0);
    update(0);
}

void ProgressBarNode::setValue(float percent, float seconds)
{
    value = percent;
    currentDuration = seconds;
    if (percent < currentValue && trailsLosses())
        cut(foregroundSprite, percent);
}

void ProgressBarNode::onEnter()
{
    Node::onEnter();
    for (Sprite* sprite : { foregroundSprite.get(), followupSprite.get(), backgroundSprite.get() }) {
        if (!sprite)
            continue;
        // A bar that fills from the right hangs by its right edge, so that a narrower cut still
        // ends there.
        sprite->setAnchorPoint({ directionIsLeft ? 1 : 0, 0 });
        sprite->setPosition({ directionIsLeft ? foregroundSize.width : 0, 0 });
    }
    update(0);
}

void ProgressBarNode::update(float seconds)
{
    float change = value - currentValue;
    // The first call goes on to cut even when nothing has changed, since the sprites still show
    // their whole pictures then.
    bool hasArrived = !std::exchange(needsUpdate, false) && std::abs(change) < ARRIVED_PERCENT;
    if (followupSprite)
        followupSprite->setVisible(!hasArrived);
    if (hasArrived) {
        currentValue = value;
        return;
    }

    bool isTrailing = change < 0 && trailsLosses();
    if (currentDuration > SHORTEST_GLIDE) {
        // The rest is spread over the time left. From 0 to 100 in 1 second, a frame of 0.25 adds
        // 25; the next takes a third of the remaining 75, which is 25 again, so the speed stays
        // even.
        change *= std::min(seconds / currentDuration, 1.f);
        currentDuration -= seconds;
    }
    currentValue += change;
    cut(followupSprite, currentValue);
    if (!isTrailing)
        cut(foregroundSprite, currentValue);
}

void ProgressBarNode::cut(Sprite* sprite, float percent) const
{
    // At 30 percent, a bar 200 wide gets a cut of 60. Filled from the right, that cut starts at
    // 140.
    float width = foregroundSize.width * std::clamp(percent, 0.f, 100.f) / 100;
    if (sprite)
        sprite->setTextureRect({ directionIsLeft ? foregroundSize.width - width : 0, 0, width, foregroundSize.height });
}

}
