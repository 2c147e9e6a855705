/*
 * Writes the leader of the local player's current deck into room properties and reads such a
 * leader back as a unit. Both directions take their keys from getLeaderKeys, so they can't drift
 * apart.
 */
#include "game/battle/room/leaderProperties.h"

#include "game/battle/room/RoomKeys.h"
#include "game/battle/room/events/unitFields.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/Deck.h"

namespace korvan {

namespace {

UnitKeys getLeaderKeys()
{
    return { .masterId = std::string(RoomKeys::pRoomUnitMasterIdKey),
        .level = std::string(RoomKeys::pRoomUnitLevelKey),
        .skillLevel = std::string(RoomKeys::pRoomUnitSkillLevelKey),
        .limitBreakRank = std::string(RoomKeys::pRoomUnitLimitBreakRankKey),
        .abilityIds = std::string(RoomKeys::pRoomAbilityMasterIdListKey),
        .abilityLevels = std::string(RoomKeys::pRoomAbilityLevelListKey) };
}

}

relay::Hashtable describeLeader()
{
    relay::Hashtable properties;
    // A deck without a leader gives an empty table, with no blank entries for its keys.
    if (const auto leader = UserData::getInstance()->getCurrentDeck().getUnit(Deck::LEADER))
        putUnit(properties, getLeaderKeys(), *leader);
    return properties;
}

std::shared_ptr<Unit2> readLeader(const relay::Hashtable& roomProperties)
{
    return readUnit(roomProperties, getLeaderKeys());
}

}
