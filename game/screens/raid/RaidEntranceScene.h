#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"

namespace korvan {

// The way in from the home. It shows nothing, and makes room for the raid that the player visited last.
class RaidEntranceScene : public SceneBase {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    // The files of all screens of the raids that are open now, and what only a ride in one shows.
    static void addFilesToFetchAhead(AssetNames& files);
    static engine::Ref<RaidEntranceScene> create(const AssetToken& token)
    {
        return engine::create<RaidEntranceScene>(token);
    }
    bool init(const AssetToken& token);

    void onEnterTransitionDidFinish() override;
};

}
