/*
 * Bends the time of another action without changing how long it lasts. `Eased` turns the time into
 * a progress from 0 to 1, sends it through a curve and scales the result back to seconds for the
 * inner action.
 */
#include "engine/actions/Actions.h"

#include <cmath>

namespace engine::actions {

namespace {

using Curve = double (*)(double t, double rate);

class Eased final : public Action {
public:
    Eased(Ref<Action> action, Curve curve, double rate = 1)
        : Action(action->getDuration())
        , inner(std::move(action))
        , curve(curve)
        , rate(rate)
    {
    }

    Ref<Action> clone() const override { return make<Eased>(inner->clone(), curve, rate); }
    void begin(Run run) override { inner->begin(run); }

    void seek(Run run, double seconds) override
    {
        double whole = getDuration();
        // The end is passed on unbent, so it is exact even where a curve only comes close:
        // `exponentialOut` gives about 0.999 at t = 1. This also keeps a length of 0 out of the
        // division.
        bool isBent = seconds < whole && std::isfinite(whole);
        inner->seek(run, isBent ? curve(seconds / whole, rate) * whole : seconds);
    }

private:
    const Ref<Action> inner;
    const Curve curve;
    const double rate;
};

double power(double t, double rate)
{
    return std::pow(t, rate);
}

double mirroredPower(double t, double rate)
{
    return t < 0.5 ? std::pow(2 * t, rate) / 2 : 1 - std::pow(2 - 2 * t, rate) / 2;
}

double exponentialIn(double t, double)
{
    return t == 0 ? 0 : std::exp2(10 * (t - 1));
}

double exponentialOut(double t, double)
{
    return 1 - std::exp2(-10 * t);
}

// A fall and three bounces, each a quarter as high as the one before.
double bounceOut(double t, double)
{
    struct Arc {
        double end;
        double middle;
        double height;
    };
    constexpr double LENGTH = 2.75;
    constexpr Arc ARCS[] = { { 1, 0, 1 }, { 2, 1.5, 1. / 4 }, { 2.5, 2.25, 1. / 16 }, { LENGTH, 2.625, 1. / 64 } };

    double x = t * LENGTH;
    for (const Arc& arc : ARCS) {
        // Each arc's height is the square of its reach from the middle, so neighbours meet at 1:
        // the second gives 1 - 1/4 + 0.25 = 1 at x = 1, and 0.75 at its middle.
        if (x < arc.end)
            return 1 - arc.height + (x - arc.middle) * (x - arc.middle);
    }
    return 1;
}

}

Ref<Action> easeIn(Ref<Action> action, float rate)
{
    return make<Eased>(std::move(action), power, rate);
}

Ref<Action> easeOut(Ref<Action> action, float rate)
{
    // A rate of 2 becomes a power of 0.5, which is fast at first and slow towards the end.
    return make<Eased>(std::move(action), power, 1 / rate);
}

Ref<Action> easeInOut(Ref<Action> action, float rate)
{
    return make<Eased>(std::move(action), mirroredPower, rate);
}

Ref<Action> easeExponentialIn(Ref<Action> action)
{
    return make<Eased>(std::move(action), exponentialIn);
}

Ref<Action> easeExponentialOut(Ref<Action> action)
{
    return make<Eased>(std::move(action), exponentialOut);
}

Ref<Action> easeBounceOut(Ref<Action> action)
{
    return make<Eased>(std::move(action), bounceOut);
}

}
