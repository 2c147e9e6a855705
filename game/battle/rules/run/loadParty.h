#pragma once

namespace korvan {

class BikeState;

// Seats the party with which a run begins, from the deck that the player or the quest has chosen. False when that is
// nobody.
bool loadParty(BikeState& run);

// The same from the deck of the opening, or of the lesson in riding together.
bool loadScriptedParty(BikeState& run, bool isOpening);

}
