#pragma once

#include "engine/scene/Node.h"

namespace korvan {

// Marks that share one spot: each is seen for 1.5 s and fades over to the next. A single one just stays.
class TakingTurns {
public:
    using Marks = std::vector<engine::Node*>;

    // The same marks as before go on undisturbed. Showing and hiding them is the caller's.
    void play(const Marks& newMarks);

private:
    Marks marks;
};

}
