#pragma once

#include "game/screens/garage/flow/GarageList.h"

namespace korvan {

class BikeBox;

// A list of bikes, a row each. One of them may be marked.
class BikeBoxListViewLayer : public GarageList<std::shared_ptr<BikeBox>> {
public:
    using Bike = std::shared_ptr<BikeBox>;

    static engine::Ref<BikeBoxListViewLayer> create(const AssetToken& token)
    {
        return engine::create<BikeBoxListViewLayer>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const std::vector<Bike>& bikes);

    // For the rows that are filled from now on.
    void setSelectedId(const std::string& bikeId) { selectedId = bikeId; }

    engine::Ref<engine::Node> getItem(engine::Node* reused, int index) override;
    float getItemWidth() override { return 0; }
    float getItemHeight() override { return 138; }
    int getColumnCount() override { return 1; }

private:
    std::string selectedId;
};

}
