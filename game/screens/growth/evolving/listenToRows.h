#pragma once

#include <functional>

namespace korvan {

class VerticalGrid;

// Where a finger lies in a list of evolutions: on the unit of a row, or on one of its materials.
struct RowPlace {
    int row;
    int material; // EvolutionRowNode::NOTHING on the unit
};

struct RowHandlers {
    std::function<void(RowPlace)> onTapped;
    std::function<void(RowPlace)> onHeld; // takes the place of the tap
};

void listenToRows(VerticalGrid& list, RowHandlers handlers);

}
