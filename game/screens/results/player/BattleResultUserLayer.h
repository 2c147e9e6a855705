#pragma once

#include "game/screens/results/player/ResultUserPanel.h"

namespace korvan {

// The player's panel of a shared result. It goes through all its news by itself, down to the thanks for helping a host.
class BattleResultUserLayer : public ResultUserPanel {
public:
    static engine::Ref<BattleResultUserLayer> create(const AssetToken& token, Run run, int assistHc)
    {
        return engine::create<BattleResultUserLayer>(token, std::move(run), assistHc);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, Run run, int assistHc);

private:
    void onCounted() override;
    bool isShared() const override { return true; }
    void announceAssist();

    int assistHc = 0;
};

}
