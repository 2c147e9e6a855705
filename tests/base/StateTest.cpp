/*
 * Pins the order in which state machines and managers do their work, including changes made from
 * inside a running handler. Small subclasses write what ran into a string, and the tests compare
 * that string after each step.
 */
#include "game/base/state/EdgeTriggeredState.h"
#include "game/base/state/Manager.h"
#include "game/base/state/StateMachine.h"
#include "game/base/state/StateMachineInt.h"
#include "game/base/state/StateMachineTracer.h"

#include <gtest/gtest.h>

#include <utility>

using namespace korvan;

namespace {

// Observes itself. step() runs the machine once and returns the names of the states that ran in
// it, emptying the record for the next step.
struct WatchedMachine : StateMachine, StateMachineObserver {
    WatchedMachine() { addObserver(this); }
    void onNotified(const std::string& stateName) override { heard += stateName; }

    std::string step()
    {
        Exec();
        return std::exchange(heard, "");
    }

    std::string heard;
};

// For a Manager this replaces the base's own gameloop, so such a manager would not advance members
// of its own.
template <class Base>
struct Looping : Base {
    explicit Looping(std::function<void()> work)
        : work(std::move(work))
    {
    }
    void gameloop(float) override { work(); }
    std::function<void()> work;
};

}

TEST(StateMachine, ChainsWaitsRepeatsAndExits)
{
    WatchedMachine machine;
    int runsOfC = 0;
    const StateMachine::State c{ [&] {
                                    if (++runsOfC == 2)
                                        machine.exit();
                                },
        "C" };
    const StateMachine::State b{ [&] {
                                    // Unlike switchTo, this leaves B current until the step is
                                    // over, as the next line shows.
                                    machine.switchAtNextStep(c);
                                    EXPECT_EQ(machine.to_string(), "B:");
                                },
        "B" };
    EXPECT_EQ(machine.step(), "");

    // A switches with switchTo, so B still runs in the same step, while C has to wait for the
    // next.
    machine.switchTo({ [&] { machine.switchTo(b); }, "A" });
    EXPECT_EQ(machine.step(), "AB");
    EXPECT_EQ(machine.to_string(), "C:");
    // C stays because nothing replaces it, leaves on its second run, and the third step finds no
    // state.
    for (const char* expected : { "C", "C", "" })
        EXPECT_EQ(machine.step(), expected);
}

TEST(StateMachine, AHandlerMayStepTheMachineItself)
{
    WatchedMachine machine;
    const std::string captured(100, 'x');
    // The handler replaces its own state and steps the machine before it returns. Its captures
    // must outlive that, which the last line checks on a string too long to be stored in place. B
    // is heard first because A's handler hasn't ended yet.
    const auto askAndBeAnsweredAtOnce = [&machine, captured] {
        machine.switchTo({ [&machine] { machine.exit(); }, "B" });
        machine.Exec();
        EXPECT_EQ(captured.back(), 'x');
    };
    machine.switchTo({ askAndBeAnsweredAtOnce, "A" });
    EXPECT_EQ(machine.step(), "BA");
    EXPECT_EQ(machine.step(), "");
}

TEST(Manager, AdvancesManagersBeforeMembersAndNotThoseWhoLeft)
{
    std::string order;
    Manager manager;
    Looping<GroupMember> leaver([&] { order += "L"; });
    Looping<GroupMember> member([&] {
        order += "m";
        manager.popGroupMember(&leaver);
    });
    Looping<Manager> subManager([&] { order += "S"; });
    // The first run of member removes leaver before its turn, so no L is heard; the second entry
    // of member still runs. One pop later takes out both entries.
    for (GroupMember* each : { &member, &leaver, &member })
        manager.pushGroupMember(each);
    manager.pushGroupManager(&subManager);

    manager.gameloop(0);
    EXPECT_EQ(std::exchange(order, ""), "Smm");

    manager.setUpdateManager(false);
    manager.popGroupMember(&member);
    manager.gameloop(0);
    EXPECT_EQ(order, "");
}

TEST(EdgeTriggeredState, EntersOnlyTheLastRequestAndOnlyOnce)
{
    EdgeTriggeredState<int> state;
    EXPECT_FALSE(state.enter());
    state.request(2);
    state.request(3);
    EXPECT_EQ(state.enter(), 3);
    // A request for the state already entered is no change, so there is nothing to enter.
    state.request(3);
    EXPECT_FALSE(state.enter());
}

TEST(IntStates, TellChangesFromRepeats)
{
    StateMachineInt state(4);
    EXPECT_FALSE(state.setState(4).hasChanged);
    EXPECT_EQ(state.setState(5).previous, 4);

    auto* tracer = StateMachineTracer::getInstance();
    // The result counts how often the same state was set again; another state starts over at 0.
    for (const int repeats : { 0, 1, 2 })
        EXPECT_EQ(tracer->setState(7), repeats);
    EXPECT_EQ(tracer->setState(8), 0);
    tracer->Register(7, "first");
    tracer->Register(7, "second");
    EXPECT_EQ(tracer->getName(7), "first");
}
