/*
 * Builds each animation as a list of steps and runs it on the node under its tag, by which the
 * stop functions find it. The endless ones go through loop; appearing and disappearing run once.
 * Those that move the node return it to where it stood when they were started, so it must be in
 * its place beforehand.
 */
#include "engine/actions/Actions.h"
#include "game/ui/UIUtil.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

constexpr float RATE = 2.5;

// `round` is built only for a node that exists, and may read it.
template <class Round>
void loop(Node* node, int tag, Round round)
{
    // The steps are built once and then repeated, so values read from the node are those of the
    // start.
    if (node)
        node->runAction(forever(sequence(round())), tag);
}

// Ends a round, so that rounding never lets the node wander off.
Ref<Action> putBack(Node* node)
{
    // The position is read now, not when the step plays. A node that is moved elsewhere during the
    // animation jumps back at the end of the round.
    return place(node->getPosition());
}

using Steps = std::vector<Ref<Action>>;

}

void UIUtil::runSwingRepeatedly(Node* node, bool toRight)
{
    // The width is read here, before loop gets to check for null.
    if (node)
        runSwingRepeatedly(node, 0.2f * node->getContentSize().width, 0.6f, toRight);
}

void UIUtil::runSwingRepeatedly(Node* node, float distance, float duration, bool toRight)
{
    Point way{ toRight ? distance : -distance, 0 };
    loop(node, SWING, [&] {
        return Steps{ easeOut(moveBy(duration / 2, way), RATE), easeIn(moveBy(duration / 2, -way), RATE),
            putBack(node) };
    });
}

void UIUtil::runUpDown(Node* node)
{
    loop(node, UP_DOWN, [&] {
        Point hop{ 0, 0.1f * node->getContentSize().height };
        // A node 100 high dips by 3, rises by 13 to stand 10 above its place, and falls back by
        // 10.
        return Steps{ easeOut(moveBy(0.1f, hop * -0.3f), RATE), easeIn(moveBy(0.18f, hop * 1.3f), RATE),
            easeOut(moveBy(0.18f, -hop), RATE), putBack(node), delay(1.5f) };
    });
}

void UIUtil::runUpDown(Node* node, float duration, float ratio, float wait)
{
    loop(node, UP_DOWN, [&] {
        Point rise{ 0, ratio * node->getContentSize().height };
        return Steps{ delay(wait), easeInOut(moveBy(duration, rise), 2), easeInOut(moveBy(duration, -rise), 2),
            putBack(node) };
    });
}

void UIUtil::runBlink(Node* node, bool slow)
{
    if (slow)
        runSlowBlink(node);
    else
        runBlinkCustom(node, 0.2f, 0.3f, 1.2f);
}

void UIUtil::runSlowBlink(Node* node)
{
    loop(node, BLINK, [&] {
        // This ends the node's other animations too, so whatever should run beside the slow blink
        // must be started after it.
        node->stopAllActions();
        node->setOpacity(0);
        return Steps{ easeIn(fadeIn(2), 3), easeIn(fadeOut(2), 3), delay(1) };
    });
}

void UIUtil::runBlinkCustom(Node* node, float outSeconds, float inSeconds, float wait)
{
    loop(node, BLINK,
        [&] { return Steps{ easeIn(fadeOut(outSeconds), RATE), easeOut(fadeIn(inSeconds), RATE), delay(wait) }; });
}

void UIUtil::runTakingTurns(Node* node, Turn turn)
{
    // Both use the BLINK tag, so stopBlink also ends the turns.
    stopBlink(node);
    loop(node, BLINK, [&] {
        node->setOpacity(0);
        Ref<Action> shown = sequence({ fadeIn(0.2f), delay(1.2f), fadeOut(0.2f) });
        // As long as the shown half, 0.2 + 1.2 + 0.2. Two nodes keep out of each other's way only
        // if they are started together.
        Ref<Action> hidden = delay(1.6f);
        return turn == Turn::First ? Steps{ shown, hidden } : Steps{ hidden, shown };
    });
}

void UIUtil::runPuyoPuyo(Node* node)
{
    loop(node, PUYO_PUYO, [&] {
        // The scales are targets and not factors: a node of any other scale is left at 1 after the
        // first round.
        return Steps{ easeOut(scaleTo(0.1f, 1, 0.9f), RATE), easeIn(scaleTo(0.12f, 1, 1.1f), RATE),
            easeOut(scaleTo(0.12f, 1), RATE), putBack(node), delay(1.2f) };
    });
}

void UIUtil::runShake(Node* node)
{
    loop(node, SHAKE, [&] {
        Steps shakes;
        // The pauses shrink, so the jolts come faster and faster. Nine jolts of 0.06 s and 0.9 s
        // of pauses make a round of 1.44 s.
        for (float pause : { 0.3f, 0.2f, 0.1f, 0.1f, 0.05f, 0.05f, 0.05f, 0.05f, 0.f })
            shakes.push_back(
                sequence({ moveBy(0.03f, { 0, -15 }), moveBy(0.03f, { 0, 15 }), putBack(node), delay(pause) }));
        return shakes;
    });
}

void UIUtil::runRotate(Node* node)
{
    // A full turn ends at the angle it began with, so nothing has to be put back.
    loop(node, Action::NO_TAG, [] { return Steps{ rotateBy(2, 360) }; });
}

void UIUtil::runAppear(Node* node, std::function<void()> onAppeared)
{
    if (!node)
        return;
    // Hidden before the action's first step, so that the node doesn't flash at full size.
    node->setScale(0);
    node->setOpacity(0);
    auto grow = easeOut(parallel({ fadeIn(0.1f), scaleTo(0.1f, 1) }), 1.5f);
    node->runAction(sequence({ grow, after(0.1f, std::move(onAppeared)) }), APPEAR);
}

void UIUtil::runDisappear(Node* node, std::function<void()> onDisappeared)
{
    // The node keeps its parent and stays at scale 0, from which runAppear brings it back. Without
    // a node the callback doesn't run.
    if (node)
        node->runAction(sequence({ easeIn(scaleTo(0.1f, 0), 1.5f), call(std::move(onDisappeared)) }), DISAPPEAR);
}

void UIUtil::stop(Node* node, ActionTag tag)
{
    if (node)
        node->stopActionByTag(tag);
}

}
