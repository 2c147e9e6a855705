/*
 * Changes decks in one run of the game and checks in a second run on the same folder that they
 * came back and are the ones that ride. The text from describeDecks() goes from the first run to
 * the second by a file.
 */
#include "desktop/pilot/AutoRider.h"
#include "desktop/pilot/shortcuts.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/DeckBox.h"
#include "game/userdata/decks/RentalUnit.h"
#include "tests/support/ChildProcess.h"
#include "tests/support/Game.h"

#include <fstream>

using namespace korvan;

namespace {

// All decks, which of them is the current one, and what is lent.
std::string describeDecks()
{
    const UserData* player = UserData::getInstance();
    return json::dump(player->getDeckJsonForRequest()) + player->getCurrentDeckId()
        + json::dump(player->getRentalUnit()->toJson());
}

}

TEST(DeckWalk, ChangesDecksThatSurviveARestartAndRideInTheNextRun)
{
    support::TempFolder folder;
    const std::string file = folder.path("decks");
    // The first run has a process of its own, so nothing it held in memory, such as the UserData
    // instance, can make up for something it failed to store.
    ASSERT_TRUE(support::runInChildProcess([&] {
        support::Game game(folder);
        ASSERT_TRUE(game.walk("deck"));
        std::ofstream(file) << describeDecks();
    }));

    support::Game game(folder);
    ASSERT_TRUE(game.reachHome());
    EXPECT_EQ(describeDecks(), (std::stringstream() << std::ifstream(file).rdbuf()).str());
    const Deck deck = UserData::getInstance()->getCurrentDeck();
    ASSERT_TRUE(desktop::startQuest(game, "10102"));
    desktop::AutoRider rider(game);
    // A short ride is enough to have the party on the road, where its units can be compared slot
    // by slot before the quest is finished.
    ASSERT_EQ(rider.rideFor(1), desktop::AutoRider::Outcome::RIDING);
    const BikeUnits& party = BikeState::getInstance()->getUnits();
    for (int slot = Deck::LEADER; slot <= Deck::MEMBER_COUNT; ++slot)
        EXPECT_EQ(party.at(slot)->getUnit()->getID(), deck.getUnitId(slot));
    EXPECT_EQ(rider.ride(), desktop::AutoRider::Outcome::WON);
}
