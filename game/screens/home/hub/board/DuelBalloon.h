#pragma once

#include "game/screens/home/hub/board/Board.h"

namespace korvan {

// The balloon at the special button: it counts a running duel down, and then says that the result waits.
class DuelBalloon {
public:
    explicit DuelBalloon(const Board& board);

    void update() const;

private:
    const Board& board;
    engine::Ref<LayoutLoaderNode> balloon;
};

}
