#pragma once

// The room for friends, of which the player can buy more up to a limit.
namespace korvan::friendBox {

// What the player's level gives, and the slots that were added.
int getSize();
// With all slots that could be added.
int getLargestSize();

bool isFull();
// Full, however much room the player buys.
bool isAtLimit();

}
