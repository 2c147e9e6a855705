#pragma once

namespace korvan {

// Empties the device's copy of a player's state, all rankings and leagues included. Only the account stays by which the
// publisher's login knows this device.
void clearPlayersRows();

}
