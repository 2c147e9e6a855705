#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class RaidStoryBaseLayer;

// The raids' story: its tower in the town, or above the city once it has grown. It lies over the map, which finds out
// by itself what has been revealed meanwhile.
class RaidStoryScene : public SceneBase {
public:
    static void getRequiredAssets(AssetNames& files);

    static engine::Ref<RaidStoryScene> create(const AssetToken& token) { return engine::create<RaidStoryScene>(token); }
    bool init(const AssetToken& token);

    void goToRaidIdea();
    void onAndroidBackKeyPressed() override;

private:
    void showTown();
    void showCity(bool isFromTown);
    void show(const engine::Ref<RaidStoryBaseLayer>& view);

    RaidStoryBaseLayer* tower = nullptr;
};

}
