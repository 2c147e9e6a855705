#pragma once

#include "engine/scene/Node.h"

namespace korvan {

// Something on a result that opens.
struct ResultTile {
    engine::Node* node;
    std::function<void(std::function<void()> onOpened)> open;
};

// Brings tiles on one after another, and then opens them one by one. `runner` keeps the time of the end.
void revealInTurn(engine::Node* runner, std::vector<ResultTile> tiles, std::function<void()> onRevealed);

}
