#pragma once

#include "game/screens/growth/common/GrowthTopScene.h"
#include "game/ui/unitbox/ControlableSceneBase.h"

namespace korvan {

class EvolveUnit;
class EvolveUnitSetLayer;
class Unit2;

// The way into evolving: all units that have a next form, and what each of them needs for it.
class EvolveComposeScene : public GrowthTopScene<ControlableSceneBase> {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& assets);

    bool shouldStartTutorial() override;
    void startTutorial() override;

private:
    void addList();
    void showEmptyNotice();
    void goToCheck(const EvolveUnit& candidate);
    void startFirstLesson();

    engine::Ref<LayoutLoaderNode> layout;
    EvolveUnitSetLayer* unitBoxLayer = nullptr;
};

}
