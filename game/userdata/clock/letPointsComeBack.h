#pragma once

namespace korvan {

struct RecoveryRate {
    long secondsPerPoint = 0;
    bool hasChanged = false;
};

// These bring the points in the player's data up to date, for whoever is about to read them. Only the server can work
// them out across a change of the rate, and it does so at the login. Until then they stay as they are.
RecoveryRate letStaminaComeBack();
RecoveryRate letRaidCostComeBack();

}
