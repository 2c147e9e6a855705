/*
 * Provides the single actions that change a node over time or at once. On `begin`, a `Tween` calls
 * its `prepare`, which may read the node's state at that moment and returns the function that
 * later shows a progress. The same action can therefore begin again from wherever the node then
 * is. An `Instant` has no length and does its work in `seek`, not in `begin`.
 */
#include "engine/actions/Actions.h"
#include "engine/scene/Node.h"

#include <cmath>

namespace engine::actions {

namespace {

// A single change. `prepare` looks at the node when the change begins and answers with how to show a progress.
class Tween final : public Action {
public:
    using Prepare = std::function<Apply(Node&)>;

    Tween(double seconds, Prepare prepare)
        : Action(seconds)
        , prepare(std::move(prepare))
    {
    }

    Ref<Action> clone() const override { return make<Tween>(getDuration(), prepare); }
    void begin(Run run) override { apply = prepare(run.node); }
    void seek(Run run, double seconds) override
    {
        // A length of 0 counts as complete, so the node gets the final value and nothing is
        // divided by 0.
        apply(run.node, getDuration() > 0 ? static_cast<float>(seconds / getDuration()) : 1);
    }

private:
    Prepare prepare;
    Apply apply;
};

class Instant final : public Action {
public:
    explicit Instant(std::function<void(Run)> effect)
        : Action(0)
        , effect(std::move(effect))
    {
    }

    Ref<Action> clone() const override { return make<Instant>(effect); }
    void begin(Run) override {}
    void seek(Run run, double) override { effect(run); }

private:
    std::function<void(Run)> effect;
};

Point between(Point from, Point to, float progress)
{
    return { std::lerp(from.x, to.x, progress), std::lerp(from.y, to.y, progress) };
}

uint8_t between(int from, int to, float progress)
{
    // The clamp comes before the cast, because a float outside the byte's range has no defined
    // conversion. The cast drops the fraction: halfway from 0 to 255 is 127.
    return static_cast<uint8_t>(std::clamp(from + static_cast<float>(to - from) * progress, 0.f, 255.f));
}

Point scaleOf(const Node& node)
{
    return { node.getScaleX(), node.getScaleY() };
}

Apply scaling(Point from, Point to)
{
    return [=](Node& node, float progress) {
        Point scale = between(from, to, progress);
        node.setScale(scale.x, scale.y);
    };
}

Apply turning(float from, float degrees)
{
    return [=](Node& node, float progress) { node.setRotation(from + degrees * progress); };
}

}

Ref<Action> moveBy(float seconds, Point distance)
{
    return make<Tween>(seconds, [=](Node& start) {
        return [=, from = start.getPosition(), last = start.getPosition()](Node& node, float progress) mutable {
            // Whatever else moved the node since `last` shifts the whole path, so moves at the
            // same time add up. Take a move by 10 from 0: halfway the node is at 5; if something
            // pushes it to 8, `from` becomes 3 and the move ends at 13.
            from += node.getPosition() - last;
            node.nudgeTo(from + distance * progress);
            last = node.getPosition();
        };
    });
}

Ref<Action> moveTo(float seconds, Point position)
{
    return make<Tween>(seconds, [=](Node& start) {
        return [=, from = start.getPosition(), nudgedBefore = start.getNudges()](Node& node, float progress) {
            // The path itself is absolute; the growth of `getNudges` since the beginning is added
            // on top. If that grows by 2 on the way, the node ends 2 beyond `position`.
            node.setPosition(between(from, position, progress) + (node.getNudges() - nudgedBefore));
        };
    });
}

Ref<Action> bezierTo(float seconds, Point firstControl, Point secondControl, Point end)
{
    return make<Tween>(seconds, [=](Node& start) {
        return [=, from = start.getPosition()](Node& node, float t) {
            // The four weights add up to 1. At t = 0.5 they are 1/8, 3/8, 3/8 and 1/8; at 0 and 1
            // only `from` or `end` counts.
            float s = 1 - t;
            node.setPosition(from * (s * s * s) + firstControl * (3 * s * s * t) + secondControl * (3 * s * t * t)
                + end * (t * t * t));
        };
    });
}

Ref<Action> scaleTo(float seconds, float scale)
{
    return scaleTo(seconds, scale, scale);
}

Ref<Action> scaleTo(float seconds, float scaleX, float scaleY)
{
    return make<Tween>(seconds, [=](Node& start) { return scaling(scaleOf(start), { scaleX, scaleY }); });
}

Ref<Action> rotateBy(float seconds, float degrees)
{
    return make<Tween>(seconds, [=](Node& start) { return turning(start.getRotation(), degrees); });
}

Ref<Action> rotateTo(float seconds, float degrees)
{
    return make<Tween>(seconds, [=](Node& start) {
        // `remainder` picks the shorter way, between -180 and 180: from 350 to 10 the difference
        // of -340 becomes 20. The turn then starts at 10 - 20 = -10, which looks the same as 350,
        // and ends at 10 rather than 370.
        float way = std::remainder(degrees - start.getRotation(), 360.f);
        return turning(degrees - way, way);
    });
}

Ref<Action> fadeTo(float seconds, int opacity)
{
    return make<Tween>(seconds, [=](Node& start) {
        return [=, from = start.getOpacity()](
                   Node& node, float progress) { node.setOpacity(between(from, opacity, progress)); };
    });
}

Ref<Action> fadeIn(float seconds)
{
    return fadeTo(seconds, 255);
}

Ref<Action> fadeOut(float seconds)
{
    return fadeTo(seconds, 0);
}

Ref<Action> tintTo(float seconds, Color to)
{
    return make<Tween>(seconds, [=](Node& start) {
        return [=, from = start.getColor()](Node& node, float progress) {
            node.setColor(
                { between(from.r, to.r, progress), between(from.g, to.g, progress), between(from.b, to.b, progress) });
        };
    });
}

Ref<Action> blink(float seconds, int times)
{
    // Each blink hides the node for its first half: with 2 blinks it is hidden up to a progress of
    // 0.25, then shown until 0.5. The end needs its own case, as the remainder there is 0 and
    // would leave the node hidden.
    return tween(seconds,
        [=](Node& node, float progress) { node.setVisible(progress >= 1 || std::fmod(progress * times, 1.f) > 0.5f); });
}

Ref<Action> delay(float seconds)
{
    return tween(seconds, [](Node&, float) {});
}

Ref<Action> tween(float seconds, Apply apply)
{
    return make<Tween>(seconds, [apply = std::move(apply)](Node&) { return apply; });
}

Ref<Action> call(std::function<void()> function)
{
    return make<Instant>([function = std::move(function)](Action::Run) {
        if (function)
            function();
    });
}

Ref<Action> place(Point position)
{
    return make<Instant>([=](Action::Run run) { run.node.setPosition(position); });
}

Ref<Action> show()
{
    return make<Instant>([](Action::Run run) { run.node.setVisible(true); });
}

Ref<Action> hide()
{
    return make<Instant>([](Action::Run run) { run.node.setVisible(false); });
}

Ref<Action> removeSelf()
{
    return make<Instant>([](Action::Run run) {
        // The removal stops the node's actions; this one may finish its step.
        run.node.removeFromParent();
        run.stopped = false;
    });
}

}
