/*
 * Measures what a raid adds to a frame. The master and player data are filled first, then an empty
 * scene is timed, then the raid scene that replaces it; the difference is held to 0.2 ms. Lists in
 * the data come from one pattern, repeated with rising numbers.
 */
#include "bench/Comparison.h"
#include "game/screens/raid/RaidEventScene.h"
#include "game/screens/raid/event/RaidTarotQAVNode.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/Masters.h"
#include "tests/support/Screen.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

using namespace korvan;

namespace {

constexpr int CARDS = 8;

// Formats the entry once for each number from 1 to count and joins the results into a JSON array.
// The entry is itself a format pattern, so its literal braces are doubled. A count of 2 with the
// pattern "{}" in quotes gives ["1","2"].
std::string describeMany(int count, std::string_view entry)
{
    std::vector<std::string> entries;
    for (int number = 1; number <= count; ++number)
        entries.push_back(fmt::format(fmt::runtime(entry), number));
    return fmt::format("[{}]", fmt::join(entries, ","));
}

}

MEASUREMENT(RaidEvent)
{
    support::Screen screen;
    screen.allowInLog("");
    support::Masters::put("raid_spot_master", describeMany(CARDS, R"({{ "id": "{0}", "raid_enemy_id": "1",
        "tarot_card_qav_path": "event/raid/card/1.qav" }})"));
    support::Masters::put("raid_event_master",
        fmt::format(R"([{{ "id": "10001", "schedule_id": "400000",
        "qav_path": "event/raid/harbour/harbour.qav", "spot_master_id_list": {} }}])",
            describeMany(CARDS, "\"{}\"")));
    screen.device.update("quest_book", R"({ "a": "played", "b": "450101", "c": [] })");
    screen.device.update("raid_event",
        fmt::format(R"({{ "raid_event_master_id": "10001", "spot_list": {} }})",
            describeMany(CARDS, R"({{ "raid_id": "{0}", "raid_spot_master_id": "{0}" }})")));
    // Battles take the raid ids 1 to 5, which the spot list above has too. The calls for help run
    // from 1 to 50, past the eight spots.
    screen.device.update("raid_battle",
        fmt::format(R"({{ "battle_list": {} }})",
            describeMany(5, R"({{ "raid_id": "{0}", "hp": 100, "battle_expired_at": "9999999999" }})")));
    screen.device.update("raid_rescue",
        fmt::format(R"({{ "rescue_list": {} }})",
            describeMany(50, R"({{ "raid_id": "{0}", "hp": 100, "battle_expired_at": "9999999999" }})")));
    screen.device.update("raid_cost", R"({ "cost": 20, "cost_updated_at": "9999999999" })");

    constexpr int FRAMES = 120; // two seconds, so that the labels follow the clock
    // Each of the ten rounds steps 120 frames, and the fastest round is divided down to one frame.
    const auto frame = [&] { return bench::fastestOf(10, [&] { screen.step(FRAMES); }) / FRAMES; };
    // Has to be taken before the scene is replaced, as it's the share that is subtracted below.
    const double empty = frame();
    engine::Director::getInstance().replaceScene(
        RaidEventScene::create(screen.token(), "10001", RaidEventScene::PreviousScene::HOME));
    screen.wait(3);
    // Without the cards the frame would be cheaper and the limit would be met for the wrong
    // reason.
    if (!screen.findFront<RaidTarotQAVNode>())
        throw std::runtime_error("the cards aren't there");
    bench::limit("A frame of a raid: 8 cards, 5 battles, 50 calls for help", frame() - empty, 0.2e-3);
}
