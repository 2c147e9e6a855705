#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace korvan {

class RaidAttribute;
class RaidEnemyMaster;
class RaidEventMaster;
class RaidSpotMaster;

enum class RaidQuestType {
    SPOT = 1, // the player's own battle at a spot
    JOIN, // a battle that somebody has begun
};

// The battle with a raid's boss that a quest is for. The raid's screens fill the first group.
struct RaidChoice {
    // The id of the raid that runs at the spot now, or of the one that is joined.
    std::string findId() const;
    // What the battle costs now.
    int getPrice() const;

    std::string id; // of the raid that is joined
    RaidQuestType type = RaidQuestType::JOIN;
    std::shared_ptr<RaidEventMaster> event;
    std::shared_ptr<RaidSpotMaster> spot;
    std::shared_ptr<RaidEnemyMaster> enemy;
    std::vector<std::shared_ptr<RaidAttribute>> attributes;
    std::string battleExpiredAt; // in epoch seconds; may be empty
    bool isHost = false;
    std::optional<int> seenPrice; // when the player chose the battle

    // What the start tells the server.
    std::string rescueTarget; // "both", "not_friend", "friend" or ""
    bool isRetry = false;
    std::string campaignId;
};

}
