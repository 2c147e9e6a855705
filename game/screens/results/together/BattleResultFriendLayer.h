#pragma once

#include "game/assets/AssetToken.h"
#include "game/base/Lock.h"
#include "game/screens/results/shared/ResultPanel.h"
#include "game/screens/results/together/BattleResultFriendInfoDialog.h"
#include "game/ui/widgets/TapThroughMessages.h"

namespace korvan {

// Thanks the partners of a shared run, and lets the player ask them to be friends. It is over when its dialog closes.
class BattleResultFriendLayer : public ResultPanel {
public:
    using RewardCallback = std::function<void(int hc, int sc1, int sc2)>;
    using Params = std::shared_ptr<const BattleResultParams>;

    static engine::Ref<BattleResultFriendLayer> create(const AssetToken& token, const Params& params)
    {
        return engine::create<BattleResultFriendLayer>(token, params);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, const Params& params);

    void setUpdateFriendRewardCallback(RewardCallback callback) { updateReward = std::move(callback); }

    void startAnimation(Callback onEnd) override;
    void playEndAnimation(Callback onHidden) override;

private:
    void announceFirstContacts();
    void ask(const std::string& userId);

    AssetToken token;
    Params params;
    RewardCallback updateReward;
    engine::Ref<BattleResultFriendInfoDialog> dialog;
    TapThroughMessages news{ TapThroughMessages::Taps::WHEN_READ, false }; // the dialog has a sound of its own
    Lock asking;
};

}
