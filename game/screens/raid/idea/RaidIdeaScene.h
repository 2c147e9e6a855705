#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class RaidIdeaLayer;

// The map from which the raids and their story are entered.
class RaidIdeaScene : public SceneBase {
public:
    static void getRequiredAssets(AssetNames& files);

    // In place of the running scene; or the home, when there is no map now.
    static void open(const AssetToken& token);

    static engine::Ref<RaidIdeaScene> create(const AssetToken& token) { return engine::create<RaidIdeaScene>(token); }
    bool init(const AssetToken& token);

    void onAndroidBackKeyPressed() override;

private:
    RaidIdeaLayer* map = nullptr;
};

}
