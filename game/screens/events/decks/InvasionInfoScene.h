#pragma once

#include "game/app/SceneBase.h"
#include "game/screens/events/decks/InvasionInfoSceneParams.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/ui/menu/MenuListLayer.h"

namespace korvan {

// All that the server tells of how others have cleared a quest: the decks of those who rode alone, the parties, and the
// fastest, each on a tab of its own.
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

private:
    void buildFrame();
    void setUpTabs();
    void switchTab(InvasionInfoType type);

    AssetToken token;
    InvasionInfoSceneParams quest;
    LayoutLoaderNode* root = nullptr;
    engine::Ref<MenuListLayer> list;
};

}
