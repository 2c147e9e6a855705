#pragma once

#include "server/game/Call.h"

// Each of these gives the calling player something, and puts the rows that have changed into the answer.
namespace server {

void grantHc(Call& call, int amount);
void grantSc1(Call& call, int amount);
void grantSc2(Call& call, int amount);
void grantQuestKeys(Call& call, int count);
void grantGachaTickets(Call& call, const std::string& ticketMasterId, int count);
void grantRaidItems(Call& call, const std::string& itemMasterId, int count);
void grantUnits(Call& call, const std::string& unitMasterId, int count, int level = 1, int skillLevel = 1);
void grantArtifact(Call& call, const std::string& artifactMasterId);
void grantBikeSkin(Call& call, const std::string& skinMasterId);

// All that a row of the table "common_reward" holds. Returns it as an answer tells of a reward.
korvan::JsonPtr grantCommonReward(Call& call, const std::string& rewardMasterId);

// False, and no change, when the player has fewer.
bool spendHc(Call& call, int amount);

}
