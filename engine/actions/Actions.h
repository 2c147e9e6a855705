#pragma once

#include "engine/actions/Action.h"
#include "engine/base/Color.h"
#include "engine/base/Geometry.h"

#include <functional>
#include <vector>

// The vocabulary of actions. Each starts from the node's state at its own first step.
//     using namespace engine::actions;
//     node->runAction(sequence({ easeOut(moveBy(0.15f, { -300, 0 }), 3), delay(1), fadeOut(0.2f), removeSelf() }));
namespace engine::actions {

// Adds to whatever else moves the node meanwhile.
Ref<Action> moveBy(float seconds, Point distance);
Ref<Action> moveTo(float seconds, Point position);
Ref<Action> bezierTo(float seconds, Point firstControl, Point secondControl, Point end);
Ref<Action> scaleTo(float seconds, float scale);
Ref<Action> scaleTo(float seconds, float scaleX, float scaleY);
Ref<Action> rotateBy(float seconds, float degrees);
// Takes the shorter way round.
Ref<Action> rotateTo(float seconds, float degrees);
Ref<Action> fadeTo(float seconds, int opacity);
Ref<Action> fadeIn(float seconds);
Ref<Action> fadeOut(float seconds);
Ref<Action> tintTo(float seconds, Color color);
// Ends visible, so that blinks may overlap.
Ref<Action> blink(float seconds, int times);
Ref<Action> delay(float seconds);

// Any other change over time: `apply` gets the node and the progress from 0 to 1.
using Apply = std::function<void(Node&, float progress)>;
Ref<Action> tween(float seconds, Apply apply);

// Those that take no time.
Ref<Action> call(std::function<void()> function);
Ref<Action> place(Point position);
Ref<Action> show();
Ref<Action> hide();
// What follows it at the same instant still runs.
Ref<Action> removeSelf();

Ref<Action> sequence(std::vector<Ref<Action>> steps);
Ref<Action> parallel(std::vector<Ref<Action>> strands);
// Repeats carry the overshoot of each round into the next.
Ref<Action> repeat(Ref<Action> round, int times);
Ref<Action> forever(Ref<Action> round);
// Aims `action` at another node, which it holds.
Ref<Action> on(Ref<Node> node, Ref<Action> action);
// Short for sequence({ delay(seconds), call(function) }).
Ref<Action> after(float seconds, std::function<void()> function);

// Bend the time of any action that ends: t^rate, t^(1/rate), and the first mirrored about the middle.
Ref<Action> easeIn(Ref<Action> action, float rate);
Ref<Action> easeOut(Ref<Action> action, float rate);
Ref<Action> easeInOut(Ref<Action> action, float rate);
Ref<Action> easeExponentialIn(Ref<Action> action);
Ref<Action> easeExponentialOut(Ref<Action> action);
Ref<Action> easeBounceOut(Ref<Action> action);

}
