#pragma once

#include "engine/text/Label.h"

namespace korvan {

// A text that is too long for its room gets smaller letters and more lines, rather than running out of it. Where not
// even half a letter would fit, the room isn't meant for it, and it stays as it is.
void shrinkToFit(engine::Label& text, engine::Size room);

// The same for one that runs into something beside it. Its lines get that height.
void shrinkBeside(engine::Label& text, const engine::Rect& other, float height);

}
