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

std::string listOf(int count, const std::function<std::string(int)>& row)
{
    std::string rows;
    for (int index = 0; index < count; ++index)
        rows += (index > 0 ? "," : "") + row(index);
    return rows;
}

std::string unit(int id)
{
    return fmt::format(R"({{ "a": "{}", "g": "{}", "b": 20, "c": 1, "j": [{{ "k": "1", "l": 1 }}] }})", id, 1 + id % KINDS);
}

void fillBoxes(support::Device& device)
{
    device.update("unit_box", "[" + listOf(UNITS, unit) + "]");
    device.update("deck_box", "{" + listOf(DECKS, [](int deck) {
        return fmt::format(R"("deck{}": {{ "leader": "{}", "unit1": "{}", "unit2": "{}", "unit3": "{}", "unit4": "{}" }})",
            deck + 1, 5 * deck, 5 * deck + 1, 5 * deck + 2, 5 * deck + 3, 5 * deck + 4);
    }) + "}");
    device.update("supporter_box", "[" + listOf(LENDERS, [](int lender) {
        const auto lent = [&](const char* slot, int place) {
            return fmt::format(R"("rental_unit_{}": {})", slot, unit(7 * lender + place));
        };
        return fmt::format(R"({{ "id": "r{}", "leader_unit": {}, "rental_unit": {{ {}, {}, {}, {}, {}, {} }} }})", lender,
            unit(7 * lender), lent("fire", 1), lent("water", 2), lent("forest", 3), lent("light", 4), lent("dark", 5),
            lent("free", 6));
    }) + "]");
}

// All files are there, so that the next set follows in the next frame.
double timeLongestFrame()
{
    double longest = 0;
    int frames = 0;
    AssetPreloader::executeBasicPreload();
    for (; !engine::mainQueue().isEmpty(); ++frames)
        longest = std::max(longest, bench::timeOf([] { engine::mainQueue().drain(); }));
    EXPECT_EQ(frames, int(AssetPreloader::FileSet::INVASION_QUESTS) + 1);
    return longest;
}

}

MEASUREMENT(Preloading)
{
    support::OnlineScreen screen(support::NORMAL_DISPLAY, "veteran");
    fillBoxes(screen.device);
    double longest = 1;
    for (int round = 0; round < ROUNDS; ++round) {
        support::Masters::loadSample();
        longest = std::min(longest, timeLongestFrame());
    }
    bench::limit("The longest frame of preloading for a box of 500, 15 decks and 50 lenders", longest, BUDGET);
}
