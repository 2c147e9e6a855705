#pragma once

#include "game/screens/home/hub/board/Board.h"
#include "game/screens/home/hub/board/TakingTurns.h"

namespace korvan {

class TapGuard;

// The marks on the raid button, which take turns: finished raids, something new, and boost time.
class RaidMarks {
public:
    explicit RaidMarks(const Board& board);

    // Asks the server for news, at most every 30 s and only while the player is at leisure.
    void poll(TapGuard& guard);
    void update();

private:
    bool isPollDue(const TapGuard& guard) const;
    bool hasSomethingNew() const;
    void showCount(int count) const;
    void showBoostLabel(bool isBoostTime) const;

    const Board& board;
    engine::Ref<LayoutLoaderNode> badge;
    TakingTurns turns;
    bool isRequesting = false;
    bool hasAnswer = false;
};

}
