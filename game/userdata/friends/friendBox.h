#pragma once

// The room for friends, of which the player can buy more up to a limit.
namespace korvan::friendBox {

bool isFull();
// Full, however much room the player buys.
bool isAtLimit();

}
