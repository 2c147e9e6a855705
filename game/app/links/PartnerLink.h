#pragma once

#include <functional>

// The two requests that link the player's account with Davozi, the partner's community app. Their callbacks run on
// the engine thread.
namespace korvan::partnerLink {

// Fetches a one-time password and opens the app with it. An answer without a password counts as a failure.
void openAppWithPassword(std::function<void(bool isOpened)> onDone);

// Hands the token that the app has returned to the game server. The token is spent whatever the outcome, and a failure
// has been shown when `onDone` runs.
void connect(std::function<void(bool isConnected)> onDone);

}
