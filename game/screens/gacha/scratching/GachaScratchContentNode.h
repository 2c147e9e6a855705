#pragma once

#include "game/screens/gacha/scratching/placeCells.h"

namespace korvan {

class GameServerRequest;

// What a stamp has hidden, by local paths: its picture, what to say of it, and the line of a unit. Each may be "".
struct RevealedPrize {
    std::string picture;
    std::string text;
    std::string voice;
};

// A stamp card with its cells, and the request that scratches one of them.
class GachaScratchContentNode : public engine::Node {
public:
    using Revealed = std::function<void(const RevealedPrize&)>;

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const std::string& scratchMasterId);
    static engine::Ref<GachaScratchContentNode> create(const AssetToken& token, const std::string& scratchMasterId)
    {
        return engine::make<GachaScratchContentNode>(token, scratchMasterId);
    }
    GachaScratchContentNode(AssetToken token, std::string scratchMasterId);

    // Lays out the cells as the player's card now has them.
    void setupScratchCard();
    const ScratchCells& getIndexNodes() const { return indexNodes; }

    // Scratches a cell. When it fails, the player can only try again, and the server gives the same prize. The cell
    // shows it from its next update on.
    void requestScratch(int index);
    void setScratchOpenAPICompletionCallback(Revealed callback) { onRevealed = std::move(callback); }

private:
    void addGloss();
    void onScratched(GameServerRequest& answered);
    void onFailed(GameServerRequest& failed, int index);

    AssetToken token;
    std::string scratchMasterId;
    engine::Ref<LayoutLoaderNode> layout;
    ScratchCells indexNodes;
    Revealed onRevealed;
};

}
