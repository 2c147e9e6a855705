#pragma once

namespace korvan {

// The device has lost its player: their account has gone or moved, or somebody else is about to come. Without an id the
// next start-up registers, and the run that they left can't be resumed by another. Their rows stay for the screen that
// is still open, until `adoptPlayer` (game/title) clears them away for the next one.
void forgetPlayer();

}
