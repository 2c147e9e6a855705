#pragma once

#include "game/screens/gacha/scratching/GachaScratchIndexNode.h"

namespace korvan {

using ScratchCells = std::vector<engine::Ref<GachaScratchIndexNode>>;

// Lays the cells of the player's card on its layout, in place of earlier ones. The layout has a row of places for each
// number of cells from 6 to 12, one after another from `firstTag`. Any other card takes the nearest row, whose room
// more cells share.
void placeCells(ScratchCells& cells, LayoutLoaderNode& layout, int firstTag, const std::string& scratchMasterId,
    const AssetToken& token, const GachaScratchIndexNode::Kind& kind);

}
