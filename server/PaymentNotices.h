#pragma once

#include "server/game/GameService.h"

namespace server {

// Answers what the parent company's payment service tells the game server, or asks of it: which tickets it has sold,
// and who moves to another device. Both know the secret that signs it.
Response answerPaymentService(GameService& game, const std::string& secret, const Request& request);

}
