#pragma once

#include "engine/text/Label.h"
#include "tests/support/Game.h"

namespace support {

// The player and all riders have names with letters that the game's own texts don't need. Its bitmap fonts lack those,
// so a label that shows such a name in one fails the test.
inline void giveForeignNames(Game& game)
{
    constexpr std::string_view LETTERS = "鶯餅";
    const auto rename = [=](server::Player& player) {
        player.info().set("name", std::string(player.info().text("name")).append(LETTERS));
    };
    game.server.editPlayer(rename);
    for (int rider = 90001; rider <= 90040; ++rider)
        game.server.game.act(std::to_string(rider), [=](server::Call& call) { rename(call.player); });

    const auto lacksLetters = [=](engine::Node& node) {
        const auto* label = dynamic_cast<engine::Label*>(&node);
        return label && label->getFontSize() == 0 && label->getString().find(LETTERS) != std::string::npos;
    };
    game.follow([&game, lacksLetters](float) {
        if (!testing::Test::HasFailure())
            EXPECT_FALSE(game.findFront(lacksLetters))
                << "A name has lost letters. It needs a label of the kind `ttf`.";
    });
}

}
