#pragma once

#include "engine/text/Label.h"

namespace korvan {

// A text of more lines than its room is high gets smaller letters and longer lines, rather than running out of it. The
// letters stay at least half as large.
void shrinkToFit(engine::Label& text, float height);

}
