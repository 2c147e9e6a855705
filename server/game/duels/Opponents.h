#pragma once

#include "server/game/Call.h"

// Whom a player may challenge: real duellists of the same grade first, then sample riders.
namespace server {

// From now on others can find the call's player.
void registerDuellist(const Call& call);

// As the list of opponents shows them, three at most.
std::vector<Row> listOpponents(const Call& call);

// The options "Duel invitations" and "Duel rivals": whether friends, and whether all others, may challenge the
// player. Both are on until the player switches them off; the device takes a missing row for "off".
void openInvitations(const Player& player);
bool isOpenToInvitation(const Player& player, const std::string& hostId);

}
