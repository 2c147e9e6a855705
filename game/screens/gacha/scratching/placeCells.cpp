/*
 * Rebuilds the cells of a scratch card from the player's records, taking each position from a
 * placeholder in the layout and keeping the new cells in the caller's list for the next call to
 * remove.
 */
#include "game/screens/gacha/scratching/placeCells.h"

#include "game/ui/setSideBySide.h"
#include "game/userdata/gacha/Scratch.h"

namespace korvan {

namespace {
constexpr size_t FEWEST = 6;
constexpr size_t MOST = 12;
}

void placeCells(ScratchCells& cells, LayoutLoaderNode& layout, int firstTag, const std::string& scratchMasterId,
    const AssetToken& token, const GachaScratchIndexNode::Kind& kind)
{
    for (const auto& cell : cells)
        cell->removeFromParent();
    cells.clear();

    const auto records = Scratch::get(scratchMasterId)->getScratchCard();
    // Skips the rows for smaller cards: with 8 records it adds 6 and 7, so a firstTag of 1 becomes
    // 14 and the cells use tags 14 to 21. Fewer than 6 records skip nothing and fill the start of
    // the first row.
    for (size_t row = FEWEST; row < std::min(records.size(), MOST); ++row)
        firstTag += static_cast<int>(row);
    for (size_t place = 0; place < records.size(); ++place) {
        const auto cell = engine::make<GachaScratchIndexNode>(token, records[place], kind);
        if (place < MOST)
            cell->setPosition(layout.child(firstTag + static_cast<int>(place))->getPosition());
        layout.addChild(cell);
        cells.push_back(cell);
    }
    // Cells past the twelfth have no position yet; here all of them are spread over the room of
    // the first 12.
    if (const std::vector<engine::Node*> all(cells.begin(), cells.end()); all.size() > MOST)
        setSideBySide(all, std::span(all).first(MOST));
}

}
