#pragma once

#include "engine/timeline/QAVNode.h"
#include "game/screens/results/duel/DuelRecords.h"

namespace korvan {

// The two sides' grades, streaks and medals on the animation of a duel's result. A board has ten slots: first those for
// whole silver medals, then those for gold. Without the animation it does nothing.
class DuelBoards {
public:
    using Side = DeathPartyResultSide;
    enum class Medal { SILVER, GOLD };

    static constexpr int SLOTS = 10;

    DuelBoards(engine::Ref<engine::QAVNode> animation, DuelRecords duel);

    // `isFront` draws on the opponent's second badge, which lies over a rise in grade.
    void setGradeQav(Side side, int grade, bool isFront = false) const;
    // The medals of before the duel; swapped, on the other side's board.
    void setMedalBoadQav(Side side, bool isSwapped = false) const;
    // A streak begins with the second win.
    void setContinuousWinNumQav(Side side, int wins) const;
    void hideStreak(Side side) const;

    // In the layout's points.
    engine::Point getMedalPointByQav(Side side, int slot) const;

    // False when the board has no such slot.
    bool playSlot(Side side, Medal medal, int slot, const std::string& label) const;
    // The whole row.
    void playBoard(Side side, Medal medal, const std::string& label) const;

private:
    void stop(const std::string& movie, const std::string& label) const;

    engine::Ref<engine::QAVNode> animation;
    DuelRecords duel;
};

}
