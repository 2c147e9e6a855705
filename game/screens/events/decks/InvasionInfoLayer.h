#pragma once

#include "game/screens/events/decks/InvasionInfoListLayer.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

// The decks of those who rode alone, the parties, and the fastest, each on a tab of its own.
class InvasionInfoLayer : public engine::Layer {
public:
    static engine::Ref<InvasionInfoLayer> create(const AssetToken& token, const InvasionInfoSceneParams& quest)
    {
        return engine::create<InvasionInfoLayer>(token, quest);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, const InvasionInfoSceneParams& quest);

private:
    void setUpTabs();
    void switchTabSprite(InvasionInfoType type);

    InvasionInfoSceneParams quest;
    LayoutLoaderNode* root = nullptr;
    engine::Ref<InvasionInfoListLayer> list;
};

}
