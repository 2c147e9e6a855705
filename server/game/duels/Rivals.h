#pragma once

#include "server/game/duels/Duel.h"

// The sample riders of data/tables/duel_rivals.json. Challenged, they answer within half a minute, and after each duel
// that a player has hosted one of them invites the player. Their standing stays as it is.
namespace server {

constexpr int RIVAL_ANSWERS_AFTER = 10; // seconds
constexpr int RIVAL_RIDES_FOR = 10;

// False for a real player.
Row findRival(const Call& call, const std::string& id);

// As good against the other side's ride as the rival's row says.
Duel::Ride rideAsRival(const Row& rival, const Row& otherSide);

// The ids of three of a grade: one who loses, one who wins, and one who declines.
std::vector<std::string> listRivals(const Call& call, int grade);

// A rival has seen this ride of the call's player and writes as soon as the player is free.
void expectLetter(const Call& call, const Row& ownSide, const std::string& questId);
void deliverLetter(const Call& call);

}
