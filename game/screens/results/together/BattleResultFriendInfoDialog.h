#pragma once

#include "game/screens/results/together/BattleResultParams.h"
#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// The partners of a shared run, each with the tip that their company has paid, and a button for those who may become
// friends. Who opens it sends the requests. Only its own button closes it.
class BattleResultFriendInfoDialog : public AbsDialog {
public:
    using RewardCallback = std::function<void(int hc, int sc1, int sc2)>;
    using RequestCallback = std::function<void(const std::string& userId)>;
    using Partners = std::vector<FriendInfoParams>;

    // Of the partners it has room for two.
    static engine::Ref<BattleResultFriendInfoDialog> create(const AssetToken& token, const Partners& partners)
    {
        return engine::create<BattleResultFriendInfoDialog>(token, partners);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, const Partners& partners);

    void setFriendRequestCallback(RequestCallback callback) { onRequest = std::move(callback); }
    void setUpdateSupporterRewardCallback(RewardCallback callback) { updateReward = std::move(callback); }

    using AbsDialog::show;
    void show(int zOrder) override;

    void successFriendRequest(const std::string& userId);

private:
    struct Entry {
        FriendInfoParams partner;
        engine::Ref<LayoutLoaderNode> layout;
        int tipPlace = 0;
    };

    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    void fillEntry(Entry& entry, const std::string& fullBoxText);
    void offerFriendship(Entry& entry, const std::string& fullBoxText);
    static void showStatus(LayoutLoaderNode& layout, const std::string& text);

    std::vector<Entry> entries;
    RequestCallback onRequest;
    RewardCallback updateReward;
};

}
