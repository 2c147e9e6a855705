/*
 * Builds the confirmation layer of quest 20401 for a player with 15 decks, and holds the fastest
 * of ten builds to 0.03 seconds.
 */
#include "bench/Comparison.h"
#include "game/battle/rules/QuestStart.h"
#include "game/screens/quest/QuestConfirmLayer.h"
#include "game/userdata/decks/DeckBox.h"
#include "tests/support/OnlineScreen.h"

namespace {
constexpr double BUILD_BUDGET = 0.03;
constexpr int ROUNDS = 10;
}

MEASUREMENT(QuestConfirmation)
{
    support::OnlineScreen player(support::NORMAL_DISPLAY, "veteran");
    player.settle();
    const auto box = korvan::DeckBox::get();
    // Fifteen copies of the first deck, so the load doesn't depend on what the other decks hold.
    box->setDecks(std::vector(15, box->getDeckByIndex(0)));
    box->save();

    const korvan::QuestChoice choice = *korvan::QuestStart::of("20401");
    engine::Ref<korvan::QuestConfirmLayer> screen;
    const auto build = [&] { screen = korvan::QuestConfirmLayer::create(player.token(), choice); };
    // One untimed build, so that one-off loading stays out of the rounds.
    build();
    bench::limit(
        "Building the confirmation of a quest with 15 full decks", bench::fastestOf(ROUNDS, build), BUILD_BUDGET);
}
