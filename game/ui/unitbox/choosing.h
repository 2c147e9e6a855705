#pragma once

#include "game/ui/unitbox/MaterialBoxLayerBase.h"
#include "game/ui/unitbox/UnitBoxLayerBase.h"

// Units and pieces of material that are chosen together, from the two lists of a screen, up to ten in all.
namespace korvan {

// What is chosen from one list can't be chosen from the other. Before either is shown.
void shareLimit(UnitBoxLayerBase& units, MaterialBoxLayerBase& stacks);

// Each piece of a stack counts as one.
UnitThumbnailGrid::Units getChosen(UnitBoxLayerBase& units, MaterialBoxLayerBase& stacks);

}
