/*
 * Hosts a room with a second player, leaves by the home and then by the title, and expects both
 * sides to notice: the host's game is out of the room, and the guest counts one player,
 * themselves.
 */
#include "game/Openers.h"
#include "tests/support/Game.h"
#include "tests/support/SharedRoom.h"

using namespace korvan;

// An error may lead either way out of any screen.
TEST(LeftRooms, NobodyWaitsForAPlayerWhoIsHomeOrAtTheTitle)
{
    support::Game game;
    game.server.startAs("veteran");
    ASSERT_TRUE(game.reachHome());
    game.settle();
    support::SharedRoom room;
    for (const auto& leave : { openers::returnToHome, openers::returnToTitle }) {
        room.host();
        const support::RelayPeer& ann = room.addPeer("Ann");
        leave();
        game.wait(2);
        EXPECT_TRUE(game.waitUntil([&] { return !room.game.isInRoom(); }));
        EXPECT_TRUE(support::RelayPeer::waitFor([&] { return ann.getRoom().getPlayerCount() == 1; }));
    }
}
