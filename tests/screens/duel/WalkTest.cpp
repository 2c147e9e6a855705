#include "tests/support/Game.h"

// Rivals take their time, which a walk doesn't wait for.
TEST(DuelWalk, ChallengesARivalAndAcceptsTheLetterThatComesBack)
{
    support::Game game;
    game.server.script("death_party/result", [&game](const server::Request&, const auto& answerAsUsual) {
        game.server.game.advanceTime(30);
        return answerAsUsual();
    });
    EXPECT_TRUE(game.walk("duel"));
}
