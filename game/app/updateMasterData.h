#pragma once

#include <functional>

namespace korvan {

// New master data is out, and somebody can't go on without it. One update serves all who ask while it lasts.
// Afterwards they hear so, on the scene where they have asked. If the first wants to be led home instead, all are, and
// nobody hears anything.
void updateMasterData(std::function<void()> onUpdated, bool returnHome = false);

}
