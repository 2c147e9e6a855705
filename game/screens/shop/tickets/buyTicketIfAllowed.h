#pragma once

#include "game/assets/AssetToken.h"

#include <functional>

namespace storvex {
class Product;
}

namespace korvan {

// Goes on to `buy` when the tickets that the player holds allow this one: at once, or after a warning that another one
// still runs. Else the player reads why not. The token needs the files of CommonDialog and of
// ShopMonthlyTicketWarningDialog.
void buyTicketIfAllowed(const AssetToken& token, const storvex::Product& ticket, std::function<void()> buy);

}
