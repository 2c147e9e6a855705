#pragma once

#include "game/screens/events/decks/InvasionInfoSceneParams.h"
#include "game/ui/menu/MenuListLayer.h"

namespace korvan {

// The decks that have cleared a quest, with who rode them and how fast: one of the three lists at a time.
class InvasionInfoListLayer : public MenuListLayer {
public:
    static engine::Ref<InvasionInfoListLayer> create(const AssetToken& token, const InvasionInfoSceneParams& quest)
    {
        return engine::create<InvasionInfoListLayer>(token, quest);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const InvasionInfoSceneParams& quest);
    bool init(const AssetToken& token, const InvasionInfoSceneParams& quest);

    void changeType(InvasionInfoType type);

private:
    Nodes createRankingRows() const;
    Nodes createRideRows(InvasionInfoType type) const;

    AssetToken token;
    InvasionInfoSceneParams quest;
};

}
