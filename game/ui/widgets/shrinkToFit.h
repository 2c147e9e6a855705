#pragma once

#include "engine/text/Label.h"

namespace korvan {

// A text of more lines than its room is high gets smaller letters and longer lines, rather than running out of it.
void shrinkToFit(engine::Label& text, float height);

}
