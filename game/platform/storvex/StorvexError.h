#pragma once

namespace korvan {

class StorvexError {
public:
    // Whether an error of the payment service has cost the player's authorisation. In this edition none does.
    static bool checkAndResetAuthorizationErrorCode(int) { return false; }
};

}
