#pragma once

#include "game/battle/stages/traps/BikeTrapNode.h"

namespace korvan {

// A beam across the whole screen. It warms up just before its cell passes the bike, and fires for so many columns of
// travel, or until the bike leaves that piece of the course.
class BikeTrapLaserNode : public BikeTrapNode {
public:
    enum class State { IDLE, ARMED, STARTING, FIRING, ENDING };

    void place(engine::Point cell, int columns) override;
    void slide(float dx) override;
    void meet(TrapContact& contact) override;

private:
    void activateTrap(const TrapApproach& approach) override;
    void move(const TrapFrame& frame) override;

    State state = State::IDLE;
    float length = 0; // both in points of travel
    float countdown = 0;
    const BikeMapPartsInstance* instance = nullptr; // only compared
};

}
