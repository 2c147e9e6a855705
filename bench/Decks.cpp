/*
 * Times two things that the player waits for when building a deck: marking the units that a deck
 * rule forbids, and opening the editor. Both take the fastest of twenty rounds. The first has to
 * store its rule, quest and units before it creates the checker and reads the unit box.
 */
#include "bench/Comparison.h"
#include "tests/battle/rules/OfflineRun.h"
#include "tests/screens/decks/DeckEditorScreen.h"

using namespace korvan;

namespace {

constexpr int ROUNDS = 20;
constexpr int CANDIDATES = 2000;
constexpr double FRAME = 1.0 / 60;
constexpr double OPENING_BUDGET = 0.03;

}

MEASUREMENT(DeckCandidates)
{
    support::OfflineRun player;
    support::Masters::put("deck_rule", R"([{ "id": "r", "deck_rule_type": "15", "deck_rule_values": [9000] }])");
    support::Masters::put("quest", R"([{ "id": "1", "deck_rule_master_id": "r" }])");
    // "g" runs from 1 to 20 and starts over, so each value occurs in 100 of the units.
    for (int id = 0; id < CANDIDATES; ++id)
        player.device.put(UserData::TYPE_UNIT, fmt::format("c{}", id),
            fmt::format(R"({{"a":"c{}","g":"{}","b":20,"c":1}})", id, 1 + id % 20));

    // Made once, outside the clock, so only the search itself is timed.
    const CyclicDeckRuleChecker checker(nullptr, QuestMaster::get("1"), nullptr);
    const auto units = UserData::getInstance()->getUnitBox();
    const Deck deck = UserData::getInstance()->getCurrentDeck();
    for (const int slot : { 0, 2 }) {
        const double seconds =
            bench::fastestOf(ROUNDS, [&] { benchmark::DoNotOptimize(checker.findUnfitUnits(deck, slot, units)); });
        bench::limit(fmt::format("Marking 2,000 candidates for slot {} by a ceiling of HP", slot), seconds, FRAME);
    }
}

MEASUREMENT(DeckEditor)
{
    DeckEditorScreen screen;
    // Each round creates a new editor, so its creation is part of the time.
    const double seconds = bench::fastestOf(
        ROUNDS, [&] { screen.DeckEditorScreen::Stage::open(DeckEditorScreen::Editor::create(screen.token(), {})); });
    bench::limit("Opening the deck editor with fifteen decks, up to its first frame", seconds, OPENING_BUDGET);
}
