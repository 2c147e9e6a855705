/*
 * Fades the tiles in, each one fade length after the one before, and lets the end of the last fade
 * start a chain in which each tile's opening starts the next. What the chain needs lies in one
 * shared block, which the waiting callbacks keep alive.
 */
#include "game/screens/results/shared/revealInTurn.h"

#include "engine/actions/Actions.h"
#include "game/screens/results/BikeBattleResultLayer.h"

namespace korvan {

namespace {

struct Reveal {
    engine::Node* runner;
    std::vector<ResultTile> tiles;
    std::function<void()> onRevealed;
};

void openFrom(const std::shared_ptr<const Reveal>& reveal, size_t index)
{
    if (index == reveal->tiles.size()) {
        reveal->runner->runAction(engine::actions::after(BikeBattleResultLayer::TAP_TO_NEXT_DELAY, reveal->onRevealed));
        return;
    }
    reveal->tiles[index].open([=] { openFrom(reveal, index + 1); });
}

}

void revealInTurn(engine::Node* runner, std::vector<ResultTile> tiles, std::function<void()> onRevealed)
{
    const auto reveal = std::make_shared<const Reveal>(runner, std::move(tiles), std::move(onRevealed));
    // Without tiles there is no last fade to start the chain, so it goes straight to its end.
    if (reveal->tiles.empty())
        return openFrom(reveal, 0);

    float delay = 0;
    for (const ResultTile& tile : reveal->tiles) {
        const bool isLast = &tile == &reveal->tiles.back();
        BikeBattleResultLayer::playFadeInAnimation(
            tile.node, delay, isLast ? [reveal] { openFrom(reveal, 0); } : std::function<void()>());
        delay += BikeBattleResultLayer::FADE_IN_ANIMATION_DURATION;
    }
}

}
