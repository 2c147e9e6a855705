#pragma once

#include "server/game/quests/Run.h"

// The steps that a start alone and a start together share.
namespace server {

// Refuses unless the call's player may ride the run with the request's "deck_id", which becomes the current deck.
void admit(Call& call, const Run& run);

// Takes the run's stamina, when the request names the same price.
void charge(Call& call, const Run& run);

// Draws the rewards of the call's player, who then is on the run.
void begin(Call& call, const Run& run, const json_t* enemies);

// Gives back what the run under way has cost, since the device may have lost it: it asks for all of its player's data,
// or for another run. One that no device saves, such as a ranking's or a shared one, is lost in this way only if nobody
// has heard of its start; leaving it later is giving up.
void giveBackPrice(Call& call);

// Takes again what was given back, as the run is ridden after all.
void chargeAgain(Call& call, const Run& run);

// The stored run that this start asks for again, since its answer never arrived. It is neither drawn nor charged anew.
std::optional<Run> findRepeated(const Call& call, const Run& asked);

// Tells the call's player what the run holds.
void announce(Call& call, const Run& run);

}
