#pragma once

#include "game/assets/AssetToken.h"

#include <functional>

namespace korvan {

// Fetches the player's monthly tickets from the payment service. They are stored even if nobody waits any more.
void reloadTickets(const std::function<void()>& onStored, const std::function<void(int code)>& onFailed);

// Fetches the player's gems from there.
void reloadGems();

// Tells that the tickets didn't come, and leads to the title.
void showTicketFailure(const AssetToken& token, int code);

}
