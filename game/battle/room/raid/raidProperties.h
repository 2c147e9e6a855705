#pragma once

#include "engine/relay/RoomOptions.h"
#include "game/battle/room/RoomPropertyData.h"
#include "game/battle/room/raid/RaidDebuff.h"

namespace korvan {
class BikeQuest;
}

// The form in which a raid's room holds its boss and its scores.
namespace korvan::raidProperties {

inline constexpr int LONGEST_LIST = 256;

// Hidden from the lobby: whoever knows the raid's id finds it.
relay::RoomOptions describeRoom(
    const BikeQuest& quest, const RoomPropertyEnemyData& enemy, const RoomPropertyPlayerData& players);

// The boss before anybody has hit it.
RoomPropertyEnemyData getFreshEnemy(const BikeQuest& quest);

relay::Hashtable write(const RoomPropertyEnemyData& enemy, const RoomPropertyPlayerData& players);
// Only the debuffs that still run, each with the time that it has left.
RoomPropertyEnemyData readEnemy(const relay::Hashtable& properties);
RoomPropertyPlayerData readPlayers(const relay::Hashtable& properties);

// The entries of the lists. Events carry scores and debuffs under the same keys.
relay::Hashtable writeScore(const RaidScoreInfo& score);
RaidScoreInfo readScore(const relay::Hashtable& entry);
relay::Hashtable writeDebuff(const RaidDebuff& debuff);
RaidDebuff readDebuff(const relay::Hashtable& entry);
std::vector<RaidDebuff> readDebuffs(const relay::Hashtable& list);
relay::Hashtable writeHitCount(const RaidDebuffHitCountInfo& hits);

// The local player's entry.
RaidScoreInfo ownScore(int score);

}
