#pragma once

namespace korvan {

struct StaminaRate {
    long secondsPerPoint = 0;
    bool hasChanged = false;
};

// Brings the stamina in the player's data up to date, for whoever is about to read it. Only the server can work it out
// across a change of the rate, and it does so at the login. Until then it stays as it is.
StaminaRate letStaminaComeBack();

}
