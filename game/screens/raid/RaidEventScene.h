#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class RaidEventLayer;

// One raid: the cards of its bosses and all that opens over them. The raid's entrance leads back here from then on.
class RaidEventScene : public SceneBase {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const std::string& eventMasterId);

    // Null for an unknown raid. From a battle, the player comes back to the list of them, and the cards lie already.
    // The way back leads to the map only from there.
    enum class PreviousScene { HOME, IDEA, BATTLE };
    static engine::Ref<RaidEventScene> create(
        const AssetToken& token, const std::string& eventMasterId, PreviousScene previous)
    {
        return engine::create<RaidEventScene>(token, eventMasterId, previous);
    }
    bool init(const AssetToken& token, const std::string& eventMasterId, PreviousScene previous);

    void onEnter() override;
    void onAndroidBackKeyPressed() override;

private:
    RaidEventLayer* layer = nullptr;
    PreviousScene previous = PreviousScene::HOME;
};

}
