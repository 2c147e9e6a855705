#pragma once

#include "game/screens/home/hub/board/Board.h"

namespace korvan {

class Button;

// How the big buttons look: open or locked, and raised over their neighbours while held. Only one can be held.
class ButtonFaces {
public:
    explicit ButtonFaces(const Board& board);

private:
    struct Face;
    static const Face FACES[];

    void setUp(const Face& face);
    bool filterHighlight(const Face& face, bool wantsHighlight);
    void raise(const Face& face, int levels) const;

    const Board& board;
    const Face* held = nullptr;
};

}
