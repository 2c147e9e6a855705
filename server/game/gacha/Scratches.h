#pragma once

#include "server/game/Call.h"

// The player's scratch cards: a row of the section "scratch" for each campaign.
namespace server {

// Whether a draw brings scratches besides: while the campaign runs, and its limit allows it.
bool bringsScratches(Call& call, const Row& content);
void addScratches(Call& call, const Row& content);

// Notes on each card whether its chance time is still on.
void updateChanceTimes(Call& call);

// Opens the cell that the call names.
void scratch(Call& call);

}
