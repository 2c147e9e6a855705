/*
 * Moves the lines on the screen through their slots. A spoken line becomes the current one, the
 * last current one rises and becomes the older one, and the older one leaves for good. A narration
 * clears them all instead. A spoken line leaves a narration in its slot, for the caller to take.
 */
#include "game/screens/story/balloon/NovelConversation.h"

#include "engine/actions/Actions.h"
#include "game/ui/removeAndForget.h"

namespace korvan {

using namespace engine;
using novel::Balloon;
using novel::Target;

namespace {

constexpr float SLIDE = 50;
constexpr float SLIDE_SECONDS = 0.15f;
constexpr float AWAY_FROM_THE_ENEMY = 220;

bool isSmall(const NovelBalloon& balloon)
{
    return balloon.getAction().getBalloon() == Balloon::BATTLE_SMALL;
}

void slideIn(NovelBalloon& balloon, bool isEnemyLayout)
{
    const float way = balloon.getAction().getTarget() == Target::RIGHT ? -SLIDE : SLIDE;
    // A line on the right starts 50 to the right and moves back by 50. In the enemy layout it also
    // stays 220 further left, as the move doesn't make up for that.
    balloon.setPositionX(balloon.getPositionX() - way - (isEnemyLayout ? AWAY_FROM_THE_ENEMY : 0));
    balloon.runAction(actions::easeExponentialOut(actions::moveBy(SLIDE_SECONDS, { way, 0 })));
}

}

void NovelConversation::push(const Ref<NovelBalloon>& balloon, bool isEnemyLayout)
{
    if (balloon->getAction().getTarget() == Target::NONE) {
        clear();
        narration = balloon;
        return;
    }

    const float distance = getExitDistance(*balloon);
    if (const auto leaving = std::exchange(older, nullptr))
        leaving->playSecondExitAnimation(distance);
    if (const auto last = std::exchange(current, balloon)) {
        last->playExitAnimation(distance);
        // A small balloon removes itself on its first exit, so it isn't kept for a second.
        older = isSmall(*last) ? nullptr : last;
    }
    ++count;
    if (!isSmall(*balloon))
        slideIn(*balloon, isEnemyLayout);
    balloon->playBalloonSpecificAnimation();
}

// The newcomer's height, less what its picture leaves clear at the top.
float NovelConversation::getExitDistance(const NovelBalloon& newcomer) const
{
    const float height = newcomer.getContentSize().height;
    const bool isOdd = count % 2 == 1;
    switch (newcomer.getAction().getBalloon()) {
    case Balloon::BATTLE: return height - (isOdd ? 80 : 60);
    case Balloon::BATTLE_SHOUT:
    case Balloon::BATTLE_THOUGHT: return height - 80;
    default: return height - (isOdd ? 30 : 10);
    }
}

void NovelConversation::clear()
{
    for (Ref<NovelBalloon>* slot : { &older, &current, &narration })
        removeAndForget(*slot);
    count = 0;
}

}
