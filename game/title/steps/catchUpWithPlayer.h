#pragma once

namespace korvan {

// What the player's rows tell of the story holds on this device too. A player may be new to it, so this follows every
// download of their rows at the title.
void catchUpWithPlayer();

}
