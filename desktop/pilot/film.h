#pragma once

#include "engine/graphics/Image.h"

namespace desktop {

class Pilot;

// Plays on for `seconds`, and lays what was seen meanwhile side by side on one sheet: row after row, in even steps. It
// shows what no still picture does: a part that jumps, blinks or comes too late.
engine::Image film(Pilot& pilot, float seconds);

}
