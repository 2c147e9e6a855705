#pragma once

#include "engine/relay/Hashtable.h"
#include "game/net/telemetry/battle/BikeLogTag.h"

#include <optional>

namespace korvan {

class PhotonListener;
struct PhotonRemotePlayer;
struct ReceivedEvent;

// The numbers travel.
enum class RoomEvent : unsigned char {
    USER_DATA,
    BREAK_UP_ROOM,
    START_QUEST,
    READY_FOR_BATTLE,
    READING_NOVEL,
    READY_FOR_ROOM,
    ORGANIZATION_FOR_ROOM,
    STAMP_ON_ROOM,
    STAMP_ON_BIKE_SCENE,
    STAMP_ON_RESULT,
    BIKE_BALOON_INFO,
    ROOM_PUBLIC,
    PLAYER_DATA,
    DAMAGE_REQUEST,
    DAMAGE,
    HEAL_REQUEST,
    HEAL,
    ENEMY_DEAD,
    QUEUE_SKILL,
    QUEST_END,
    END_WAITING_ENEMY_ATTACK,
    TOP_INFO,
    TRANSFORMATION,
    RAID_DEBUFF,
    RAID_ACTIVITY,
    RAID_INITIALIZE_SCORE,
};

// How one kind of event is sent, and what it takes to be heard.
struct RoomEventRule {
    enum class Route { TO_OTHERS, TO_OTHERS_UNRELIABLY, TO_MASTER, FROM_MASTER };
    // Whether the receiver must have the sender's record.
    enum class Sender { ANY, KNOWN, KNOWN_OUTSIDE_RAIDS };

    // Null for a code that means nothing.
    static const RoomEventRule* find(unsigned char code);

    RoomEvent event;
    Route route;
    Sender sender;
    void (PhotonListener::*handler)(const ReceivedEvent&);
    std::optional<BikeLogTag> sentTag = {};
    std::optional<BikeLogTag> receivedTag = {};
    std::vector<std::string_view> requiredKeys = {};
};

// An event that has passed its rule.
struct ReceivedEvent {
    const RoomEventRule& rule;
    int senderNr;
    std::shared_ptr<PhotonRemotePlayer> sender; // null where the rule allows it
    const relay::Hashtable& payload;

    void log() const;
};

}
