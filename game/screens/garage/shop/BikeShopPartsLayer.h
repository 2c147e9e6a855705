#pragma once

#include "game/screens/garage/flow/GarageList.h"

namespace korvan {

class BikeShopItem;

// The shop's tab of main parts: a list of offers, a row each.
class BikeShopPartsLayer : public engine::Node {
public:
    static engine::Ref<BikeShopPartsLayer> create(const AssetToken& token)
    {
        return engine::create<BikeShopPartsLayer>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& token);

    // Fills the rows again, by what the player owns and has bought by now.
    void refresh() { list->refresh(); }
    void stopGliding();

private:
    class BikeShopPartsScrollLayer;

    GarageList<std::shared_ptr<BikeShopItem>>* list = nullptr;
};

}
