#pragma once

namespace korvan {

// Whoever is about to be taught a gacha that is closed for maintenance has no lesson for now. The list of closed
// features that was read last decides.
void putOffClosedLesson();

}
