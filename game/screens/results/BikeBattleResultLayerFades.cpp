/*
 * Moves nodes on and off by 100 while they fade, in the way the results share. The distances are
 * relative, so a node must stand at its place, with no other move running, when one of these is
 * called.
 */
#include "game/screens/results/BikeBattleResultLayer.h"

#include "engine/actions/Actions.h"
#include "game/base/callIfSet.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

constexpr float MOVE_SECONDS = 0.16f;
constexpr float HOLD_SECONDS = 0.16f;
constexpr float DISTANCE = 100;

void enterFrom(Node* node, Point offset, float wait, BikeBattleResultLayer::Callback onShown)
{
    // A node at x 300 with an offset of 100 jumps to 400, unseen, and moves back to 300. onShown
    // follows 0.32 s after the wait.
    node->setVisible(true);
    node->setOpacity(0);
    node->setPosition(node->getPosition() + offset);
    node->runAction(sequence({ delay(wait), parallel({ fadeIn(MOVE_SECONDS), moveBy(MOVE_SECONDS, -offset) }),
        delay(HOLD_SECONDS), call([onShown = std::move(onShown)] { callIfSet(onShown); }) }));
}

Ref<Action> leaveBy(Point offset)
{
    return parallel({ fadeOut(MOVE_SECONDS), moveBy(MOVE_SECONDS, offset) });
}

}

void BikeBattleResultLayer::playFadeInAnimation(Node* node, float delay, Callback onShown)
{
    enterFrom(node, { DISTANCE, 0 }, delay, std::move(onShown));
}

void BikeBattleResultLayer::playFadeOutAnimation(Node* node, Callback onHidden)
{
    // The position is read now, before the move, so place brings the node back to where it
    // started.
    node->runAction(sequence({ leaveBy({ -DISTANCE, 0 }), place(node->getPosition()), engine::actions::hide(),
        call([onHidden = std::move(onHidden)] { callIfSet(onHidden); }) }));
}

void BikeBattleResultLayer::playFadeInAnimationFromBottom(Node* node, Callback onShown)
{
    enterFrom(node, { 0, -DISTANCE }, 0, std::move(onShown));
}

void BikeBattleResultLayer::playFadeOutAnimationFromBottom(Node* node, Callback onHidden)
{
    // Nothing puts the node back: from y 200 it ends at 100, and a later entry would end there too
    // unless its position is set first.
    node->runAction(sequence({ leaveBy({ 0, -DISTANCE }), delay(HOLD_SECONDS),
        call([onHidden = std::move(onHidden)] { callIfSet(onHidden); }) }));
}

}
