#pragma once

namespace korvan {

// Asks the payment service for the player's gems until it has answered once. From then on the server's word counts.
void queryBalanceUnlessKnown();

}
