#pragma once

#include "server/game/Call.h"

// The month card that the gem shop sells: some gems on each of its days.
namespace server {

// From the end of the present card, if one runs.
void extendMonthCard(Call& call);

// The card's last day, as the client reads it.
std::string getMonthCardExpiry(const Call& call);

// A client that replaces all it has must hear of the card's last day, also when the day is paid.
void sendMonthCard(Call& call);

// With the first answer of each day: that of the purchase, or one after midnight to a player who goes on playing.
void payMonthCard(Call& call);

}
