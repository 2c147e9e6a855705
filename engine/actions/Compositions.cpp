/*
 * Builds actions out of other actions: in a row, side by side, in rounds, or aimed at another
 * node. A composite's `begin` resets its progress, and its `seek` takes the time since that
 * beginning, not since the last call, so `begin` has to come first. Time passes down through
 * `advance`, which shows a child no later than its own end and reports that end back. The loops
 * hand out no more time once `run.stopped` is set.
 */
#include "engine/actions/Actions.h"
#include "engine/frame/Scheduler.h"
#include "engine/scene/Node.h"

#include <cmath>
#include <limits>

namespace engine::actions {

namespace {

using Actions = std::vector<Ref<Action>>;

constexpr double ENDLESS = std::numeric_limits<double>::infinity();

Actions cloneAll(Actions actions)
{
    for (auto& action : actions)
        action = action->clone();
    return actions;
}

// Shows `action` after `seconds` of its own time, and says whether that was its end.
bool advance(Action& action, Action::Run run, double seconds)
{
    // The tolerance absorbs rounding, so that an end is not missed by a hair. The step before may
    // thus have ended slightly early, which leaves this one a time just below 0; it is shown as 0.
    bool ends = seconds + TIME_TOLERANCE >= action.getDuration();
    action.seek(run, ends ? action.getDuration() : std::max(seconds, 0.0));
    return ends;
}

// Plays its steps one after another, for a number of rounds.
class Sequence final : public Action {
public:
    // The endless case is kept apart because 0 times infinity is not a number. The base takes its
    // sum before `actions` is moved from; `isTimeless` has to read `steps`, which is declared
    // ahead of it.
    Sequence(Actions actions, double rounds)
        : Action(rounds == ENDLESS ? ENDLESS : sumOf(actions) * rounds)
        , steps(std::move(actions))
        , rounds(rounds)
        , isTimeless(sumOf(steps) == 0)
    {
    }

    Ref<Action> clone() const override { return make<Sequence>(cloneAll(steps), rounds); }

    void begin(Run) override
    {
        finishedSteps = 0;
        stepStart = 0;
        stepHasBegun = false;
    }

    void seek(Run run, double seconds) override
    {
        // One call may finish several steps: with steps of 0.2 and 0.3 seconds, a time of 0.6 ends
        // the first, leaves 0.4 for the second and ends that too. The division counts whole
        // rounds: 7 finished steps out of 3 make 2.
        while (!run.stopped && !steps.empty() && static_cast<double>(finishedSteps / steps.size()) < rounds) {
            if (!playStep(run, seconds))
                return;
            // Endless rounds that take no time get one round a step.
            if (isTimeless && rounds == ENDLESS && finishedSteps % steps.size() == 0)
                return;
        }
    }

private:
    static double sumOf(const Actions& actions)
    {
        double sum = 0;
        for (auto& action : actions)
            sum += action->getDuration();
        return sum;
    }

    bool playStep(Run run, double seconds)
    {
        Action& step = *steps[finishedSteps % steps.size()];
        // Begun only when its turn comes, so that it finds the node as the steps before have left
        // it.
        if (!std::exchange(stepHasBegun, true))
            step.begin(run);
        if (!advance(step, run, seconds - stepStart))
            return false;
        ++finishedSteps;
        // Adds the step's full length, not the time reached, so an overshoot goes to the next step
        // and rounds do not drift.
        stepStart += step.getDuration();
        stepHasBegun = false;
        return true;
    }

    const Actions steps;
    const double rounds;
    const bool isTimeless;
    size_t finishedSteps = 0;
    double stepStart = 0;
    bool stepHasBegun = false;
};

class Parallel final : public Action {
public:
    explicit Parallel(Actions actions)
        : Action(longestOf(actions))
        , strands(std::move(actions))
    {
    }

    Ref<Action> clone() const override { return make<Parallel>(cloneAll(strands)); }

    void begin(Run run) override
    {
        hasEnded.assign(strands.size(), false);
        for (auto& strand : strands)
            strand->begin(run);
    }

    void seek(Run run, double seconds) override
    {
        for (size_t index = 0; index < strands.size() && !run.stopped; ++index) {
            // A strand that has ended is not shown again, so an instant effect in it happens once.
            if (!hasEnded[index])
                hasEnded[index] = advance(*strands[index], run, seconds);
        }
    }

private:
    static double longestOf(const Actions& actions)
    {
        double longest = 0;
        for (auto& action : actions)
            longest = std::max(longest, action->getDuration());
        return longest;
    }

    const Actions strands;
    std::vector<bool> hasEnded;
};

class Aimed final : public Action {
public:
    Aimed(Ref<Node> node, Ref<Action> action)
        : Action(action->getDuration())
        , node(std::move(node))
        , inner(std::move(action))
    {
    }

    Ref<Action> clone() const override { return make<Aimed>(node, inner->clone()); }
    void begin(Run run) override { inner->begin({ *node, run.stopped }); }
    void seek(Run run, double seconds) override { inner->seek({ *node, run.stopped }, seconds); }

private:
    const Ref<Node> node;
    const Ref<Action> inner;
};

}

Ref<Action> sequence(Actions steps)
{
    return make<Sequence>(std::move(steps), 1);
}

Ref<Action> parallel(Actions strands)
{
    return make<Parallel>(std::move(strands));
}

Ref<Action> repeat(Ref<Action> round, int times)
{
    return make<Sequence>(Actions{ std::move(round) }, times);
}

Ref<Action> forever(Ref<Action> round)
{
    return make<Sequence>(Actions{ std::move(round) }, ENDLESS);
}

Ref<Action> on(Ref<Node> node, Ref<Action> action)
{
    return make<Aimed>(std::move(node), std::move(action));
}

Ref<Action> after(float seconds, std::function<void()> function)
{
    return sequence({ delay(seconds), call(std::move(function)) });
}

}
