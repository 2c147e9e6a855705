#pragma once

#include "game/ui/widgets/Button.h"

namespace korvan {

// The button steps when it is pressed, and 60 times a second once it has been held for half a second, until it hides.
void stepWhileHeld(Button& button, std::function<void()> step);

}
