#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/screens/decks/UnitOrganizationParams.h"

namespace korvan {

class BikeBox;
class BikeBoxListViewLayer;

// Asks which of the player's bikes a deck is to ride.
class UnitOrganizationBikeSelectScene : public SceneBase {
public:
    using Params = UnitOrganizationSelectParams; // the slot plays no part

    static engine::Ref<UnitOrganizationBikeSelectScene> create(const AssetToken& token, const Params& params)
    {
        return engine::create<UnitOrganizationBikeSelectScene>(token, params);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& token, const Params& place);

private:
    using Bike = std::shared_ptr<BikeBox>;

    void showBikes();
    void choose(const Bike& bike);

    Params params;
    BikeBoxListViewLayer* list = nullptr;
};

}
