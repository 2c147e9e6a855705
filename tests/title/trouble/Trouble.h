#pragma once

#include "tests/support/Game.h"

#include <map>

// What can come between a player and what is theirs, around a call by which something changes hands.
enum class Trouble {
    KILLED, // the server has carried the call out, and the application dies before it hears so
    LOST, // the same, but only the answer is lost
    ELSEWHERE, // and the next call is about something else
    OUTDATED, // the server refuses the call until the device has its new master data
};

// What the server does to such a call. KILLED is up to the test.
server::Fault faultOf(Trouble trouble);

// What a player owns, by name: "gems", "stamina" and whatever else `countBelongings` counts.
using Belongings = std::map<std::string, long>;

// A row of a table of such calls:
//
//     const Moment MOMENTS[] = { { "Continue", "quest/retry", loseRun, { { "gems", -1 } } } };
//     INSTANTIATE_TEST_SUITE_P(Run, Troubled, inEachTrouble(MOMENTS), nameOfTrouble);
//
// The veteran comes home, and `begin` does what leads to the call; CalmPlayer presses on from there. The trouble
// strikes the first such call. The player then goes on, restarts the game, and comes home again. By then the device and
// the server must be of one mind, and `changes` must have happened once: no less, and no more.
struct Moment {
    const char* name;
    const char* call;
    std::function<void(support::Game&)> begin;
    Belongings changes;
    std::function<void(support::Game&)> finish = {}; // at home, what the player has still to do
};

class Troubled : public testing::TestWithParam<std::tuple<Moment, Trouble>> {};

template <size_t COUNT>
auto inEachTrouble(const Moment (&moments)[COUNT])
{
    return testing::Combine(testing::ValuesIn(moments),
        testing::Values(Trouble::KILLED, Trouble::LOST, Trouble::ELSEWHERE, Trouble::OUTDATED));
}

std::string nameOfTrouble(const testing::TestParamInfo<Troubled::ParamType>& row);
