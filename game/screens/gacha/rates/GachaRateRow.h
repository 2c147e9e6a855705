#pragma once

#include "game/assets/AssetToken.h"
#include "game/screens/gacha/rates/GachaRateLine.h"
#include "game/ui/layout/LayoutLoaderNode.h"

#include <array>

namespace korvan {

// Shows any line of the list of rates. It keeps the layout of each kind that it has shown, so that a list of a
// thousand things needs no more rows than its window has room for.
class GachaRateRow : public engine::Node {
public:
    explicit GachaRateRow(AssetToken token = nullptr)
        : token(std::move(token))
    {
    }
    static void getRequiredAssets(AssetNames& files);

    void show(const GachaRateLine& line);

    // The layout of a kind, which gives its lines their size.
    LayoutLoaderNode& getLayout(GachaRateLine::Kind kind);

private:
    void showThing(LayoutLoaderNode& layout, const GachaRateLine& line);

    AssetToken token;
    std::array<engine::Ref<LayoutLoaderNode>, GachaRateLine::COUNT> layouts;
};

}
