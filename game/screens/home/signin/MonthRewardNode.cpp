/*
 * Shows one of the month's rewards in nodes that belong to a larger layout, found by the given
 * tags. The constructor fills them and starts listening for a long press; later the reward is
 * marked as taken, either at once or with a falling stamp.
 */
#include "game/screens/home/signin/MonthRewardNode.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/Sprite.h"
#include "engine/input/fingers.h"
#include "game/base/callIfSet.h"
#include "game/master/bonuses/DailySignBonusMaster.h"
#include "game/screens/home/signin/rewardLook.h"

#include <fmt/format.h>

namespace korvan {

using namespace engine;

namespace {
constexpr std::string_view LONG_PRESS = "longPress";
}

MonthRewardNode::MonthRewardNode(
    LayoutLoaderNode* layout, Tags tags, const AssetToken& token, const DailySignBonusMaster* reward)
    : layout(layout)
    , tags(tags)
    , hasReward(reward != nullptr)
{
    layout->hideChildren({ tags.takenMark });
    layout->setChildrenVisible({ tags.picture, tags.amount, tags.frame }, hasReward);
    // Without a reward its parts stay hidden and no touch is listened for.
    if (!hasReward)
        return;

    showRewardPicture(*layout->child<Sprite>(tags.picture), token, *reward);
    layout->write(tags.amount, fmt::format("x{}", reward->getWholeCount()));
    listenForLongPress();
}

void MonthRewardNode::showTaken()
{
    layout->child(tags.takenMark)->setVisible(hasReward);
    for (int tag : { tags.picture, tags.amount, tags.frame })
        layout->child(tag)->setColor(TAKEN_REWARD_COLOR);
}

void MonthRewardNode::playTaken(float pause)
{
    if (!hasReward)
        return;
    dropStamp(*layout->child(tags.takenMark), pause);
    // The gray follows when the stamp has landed: with a pause of 0.5, that is 0.5 + STAMP_SECONDS
    // from now.
    runAction(actions::after(pause + STAMP_SECONDS, [this] { showTaken(); }));
}

bool MonthRewardNode::isOnPicture(const Touch& touch) const
{
    return layout->child(tags.picture)->getWorldBoundingBox().contains(touch.location);
}

void MonthRewardNode::listenForLongPress()
{
    auto onBegan = [this](const Touch& touch) {
        if (isOnPicture(touch))
            scheduleOnce(LONG_PRESS, LONG_PRESS_SECONDS, [this] { callIfSet(onLongPressed); });
        // Claims only touches on the picture, so that their moves and their end arrive here.
        return isOnPicture(touch);
    };
    auto onMoved = [this](const Touch& touch) {
        // Drifting off the picture or dragging too far gives up the press for good, even if the
        // finger comes back.
        if (touch.getDistanceFromStart() >= SHORTEST_DRAG || !isOnPicture(touch))
            unschedule(LONG_PRESS);
    };
    // Lifting the finger before LONG_PRESS_SECONDS have passed cancels the timer, so a short tap
    // does nothing.
    auto onLifted = [this](const Touch&) { unschedule(LONG_PRESS); };
    addListener({ .onBegan = onBegan, .onMoved = onMoved, .onEnded = onLifted, .onCancelled = onLifted });
}

}
