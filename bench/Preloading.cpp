/*
 * Finds the longest step of preloading the assets for a player with many units, decks and lenders.
 * The boxes are filled first, then the preload is started and the engine's queue drained until
 * nothing is left, with each drain timed as one frame. This is repeated, and the frames are
 * matched by their position, so every round has to take the same steps.
 */
#include "bench/Comparison.h"
#include "engine/dispatch/Queue.h"
#include "game/assets/AssetPreloader.h"
#include "game/userdata/UserData.h"
#include "tests/support/Masters.h"
#include "tests/support/OnlineScreen.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

using namespace korvan;

namespace {

constexpr int UNITS = 500;
constexpr int DECKS = 15;
constexpr int LENDERS = 50;
constexpr int KINDS = 33;

constexpr int ROUNDS = 5;
constexpr double BUDGET = 0.004;

// Only the rows, without brackets, because callers wrap them as an array or, for decks and lent
// units, as the members of an object.
std::string listOf(int count, const std::function<std::string(int)>& row)
{
    std::string rows;
    for (int index = 0; index < count; ++index)
        rows += (index > 0 ? "," : "") + row(index);
    return rows;
}

std::string unit(int id)
{
    // Kinds run from 1 to 33, so that many units share one: units 0, 33 and 66 are all of kind 1.
    return fmt::format(
        R"({{ "a": "{}", "g": "{}", "b": 20, "c": 1, "j": [{{ "k": "1", "l": 1 }}] }})", id, 1 + id % KINDS);
}

std::string deck(int index)
{
    // Decks take five units each without overlap: "deck2" has units 5 to 9 and the last, "deck15",
    // 70 to 74, all of them in the box.
    const int first = 5 * index;
    return fmt::format(R"("deck{}": {{ "leader": "{}", "unit1": "{}", "unit2": "{}", "unit3": "{}", "unit4": "{}" }})",
        index + 1, first, first + 1, first + 2, first + 3, first + 4);
}

std::string lender(int index)
{
    constexpr const char* SLOTS[] = { "fire", "water", "forest", "light", "dark", "free" };
    // Seven ids a lender, one for the leader and six to lend: lender 2 leads with 14 and lends 15
    // to 20. As the kinds follow the ids, a lender's seven units are of seven different kinds.
    const int leader = 7 * index;
    const std::string lent = listOf(std::size(SLOTS),
        [&](int slot) { return fmt::format(R"("rental_unit_{}": {})", SLOTS[slot], unit(leader + 1 + slot)); });
    return fmt::format(R"({{ "id": "r{}", "leader_unit": {}, "rental_unit": {{ {} }} }})", index, unit(leader), lent);
}

void fillBoxes(support::Device& device)
{
    device.update("unit_box", "[" + listOf(UNITS, unit) + "]");
    device.update("deck_box", "{" + listOf(DECKS, deck) + "}");
    device.update("supporter_box", "[" + listOf(LENDERS, lender) + "]");
}

// All files are there, so that the next set follows at once.
std::vector<double> timeFrames()
{
    std::vector<double> frames;
    support::Masters::loadSample();
    AssetPreloader::executeBasicPreload();
    // A drain can queue further work, so the loop asks again after each one.
    while (!engine::engineQueue().isEmpty())
        frames.push_back(bench::timeOf([] { engine::engineQueue().drain(); }));
    // Two drains are expected for each file set, counting from 0 up to WORLDS. Another number
    // would mean that the rounds no longer line up.
    EXPECT_EQ(frames.size(), 2 * (size_t(AssetPreloader::FileSet::WORLDS) + 1));
    return frames;
}

}

MEASUREMENT(Preloading)
{
    support::OnlineScreen screen(support::NORMAL_DISPLAY, "veteran");
    fillBoxes(screen.device);
    std::vector<double> frames = timeFrames();
    // Each frame keeps its best time over five rounds, and only then is the longest taken, so one
    // disturbed round doesn't decide the result. Starts at 1 because the first round has already
    // filled `frames`.
    for (int round = 1; round < ROUNDS; ++round)
        std::ranges::transform(
            frames, timeFrames(), frames.begin(), [](double one, double other) { return std::min(one, other); });
    bench::limit(
        "The longest frame of preloading, with 500 units, 15 decks and 50 lenders", std::ranges::max(frames), BUDGET);
}
