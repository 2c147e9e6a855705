#pragma once

#include "game/screens/results/player/ResultUserPanel.h"

namespace korvan {

// The player's panel of a solo result. It announces a first clear only after a tap.
class BikeResultUserLayer : public ResultUserPanel {
public:
    static engine::Ref<BikeResultUserLayer> create(
        const AssetToken& token, std::shared_ptr<BikeQuest> quest, bool isTraining);
    static void getRequiredAssets(AssetNames& files);

    void goNext();

private:
    void onCounted() override;
    void onRankUp() override;
    void finish();

    bool waitsForFirstClear = false;
};

}
