// What a shared run tells the other players and the game server as it goes on.
#pragma once

#include "game/base/Json.h"
#include "game/battle/rules/actions/BikeBattleActionQueue.h"

namespace korvan {

class SoulGaugeController;

// HP, chain, buffs and skills, for the others' panels.
void sendPlayerData(const SoulGaugeController& soulGauge);

// The balloon over this player, and for a multi skill the effects of `chain` that the others are to play.
void sendSkillNotificationForMulti(const BikeBattleAction& action, const BikeBattleActionQueue::Actions& chain);

// The boss's HP and the scores, from which the server can set the raid's room up again. Nobody waits for the answer.
void sendRaidSnapshot();

// Takes the room's scores along, and leaves it; its master reports them first.
void leaveRaidRoom();

// Nothing in a solo run.
void dissconnectPhoton();

// Hands the answer of a won multiplayer quest to the room and to the result.
void shareQuestEnd(const JsonPtr& answer);

}
