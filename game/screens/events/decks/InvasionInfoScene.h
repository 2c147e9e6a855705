#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/screens/events/decks/InvasionInfoSceneParams.h"

namespace korvan {

// All that the server tells of how others have cleared a quest.
class InvasionInfoScene : public SceneBase {
public:
    // Fetches the files and pushes it.
    static void open(const InvasionInfoSceneParams& quest);

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const InvasionInfoSceneParams& quest);
    static engine::Ref<InvasionInfoScene> create(const AssetToken& token, const InvasionInfoSceneParams& quest)
    {
        return engine::create<InvasionInfoScene>(token, quest);
    }
    bool init(const AssetToken& token, const InvasionInfoSceneParams& quest);
};

}
