#pragma once

#include "game/screens/garage/flow/GarageList.h"
#include "game/screens/garage/flow/garageLists.h"

namespace korvan {

// A grid of parts in stock. Those that the bike at hand carries are marked.
class PartsGridLayer : public GarageList<garageLists::StockedParts> {
public:
    using Entry = garageLists::StockedParts;

    enum class Shows { Nothing, Level, Count };

    static engine::Ref<PartsGridLayer> create(const AssetToken& token);
    static void getRequiredContentAssets(AssetNames& files, const garageLists::Stock& stock);

    // For the cells that are filled from now on.
    void setShown(Shows whatIsShown) { shows = whatIsShown; }

    engine::Ref<engine::Node> getItem(engine::Node* reused, int index) override;
    float getItemWidth() override { return CELL; }
    float getItemHeight() override { return CELL; }
    int getColumnCount() override { return 6; }

private:
    static constexpr float CELL = 128; // with the gaps above the picture and on its right

    Shows shows = Shows::Nothing;
};

}
