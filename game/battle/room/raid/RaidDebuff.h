#pragma once

#include <memory>
#include <string>

namespace korvan {

class BikeBuff;

// A debuff on a raid's boss as the room and the game server keep it. How long it lasts is in the tables.
struct RaidDebuff {
    std::string skillComponentId;
    int skillLevel = 0;
    int startTime = 0; // by the server's clock

    // With its whole period ahead. Null when the tables lack the component or its level.
    std::shared_ptr<BikeBuff> createBuff() const;

    // False as well for one that the tables lack.
    bool isRunning() const;
    // May be below 0 for one that lasts for ever.
    int getSecondsLeft() const;
};

}
