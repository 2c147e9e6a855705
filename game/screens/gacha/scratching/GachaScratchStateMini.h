#pragma once

#include "game/screens/gacha/scratching/placeCells.h"

namespace korvan {

// The player's stamp card, small enough to hang beside its gacha.
class GachaScratchStateMini : public engine::Node {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const std::string& scratchMasterId);
    static engine::Ref<GachaScratchStateMini> create(const AssetToken& token, const std::string& scratchMasterId)
    {
        return engine::make<GachaScratchStateMini>(token, scratchMasterId);
    }
    GachaScratchStateMini(AssetToken token, std::string scratchMasterId);

    // Shows the card as it is now.
    void setUp();
    // The mark that there is more to read.
    void setScratchInfoVisibility(bool visible);

private:
    AssetToken token;
    std::string scratchMasterId;
    engine::Ref<LayoutLoaderNode> layout;
    ScratchCells cells;
};

}
