#pragma once

#include "game/screens/growth/common/GrowthTopScene.h"
#include "game/ui/unitbox/OwnedUnitsScene.h"

namespace korvan {

class Unit2;

// The choice of the unit to enhance. The player's materials can be looked at, too.
class EnhanceTopScene : public GrowthTopScene<OwnedUnitsScene> {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& assets);

    bool shouldStartTutorial() override;
    void startTutorial() override;

private:
    void onUnitPressed(const std::shared_ptr<Unit2>& unit);
};

}
