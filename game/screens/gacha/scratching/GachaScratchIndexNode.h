#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace engine {
class Sprite;
}

namespace korvan {

class ScratchCardAttr;

enum class ScratchIndexStatus { CLOSED, OPENED, SELECTED };

// One stamp of a card: its cover, or the prize that was under it.
class GachaScratchIndexNode : public engine::Node {
public:
    using Cell = std::shared_ptr<ScratchCardAttr>;

    // Those of the card on which the player scratches fetch the pictures of new prizes. Those of the small card use
    // what its owner has fetched.
    struct Kind;
    static const Kind FULL;
    static const Kind MINI;

    static void getRequiredAssets(AssetNames& files, const Kind& kind);
    static void getRequiredContentAssets(AssetNames& files, const std::vector<Cell>& cells, const Kind& kind);

    GachaScratchIndexNode(AssetToken token, Cell cell, const Kind& kind);

    // Shows what the cell's record now says, which also ends a selection.
    void updateIndexNode();

    ScratchIndexStatus getStatus() const { return status; }
    void setSelected(bool selected);
    const Cell& getScratchCardAttr() const { return cell; }

private:
    void show(ScratchIndexStatus newStatus);
    bool showPrize();

    AssetToken token;
    Cell cell;
    const Kind& kind;
    engine::Ref<LayoutLoaderNode> layout;
    ScratchIndexStatus status = ScratchIndexStatus::CLOSED;
};

}
