#pragma once

#include "game/base/Lock.h"
#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

class BikeQuest;
class QuestSupporter;

// Thanks the player for riding with a supporter by a tip, which the server has paid already, and offers to ask a
// stranger to be a friend. Only its buttons close it.
class BikeResultFriendDialog : public AbsDialog {
public:
    using RewardCallback = std::function<void(int hc, int sc1, int sc2)>;
    using Quest = std::shared_ptr<BikeQuest>;

    static engine::Ref<BikeResultFriendDialog> create(const AssetToken& token, const Quest& quest)
    {
        return engine::create<BikeResultFriendDialog>(token, quest);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Quest& quest);
    bool init(const AssetToken& token, const Quest& quest);

    void setUpdateSupporterRewardCallback(RewardCallback callback) { updateReward = std::move(callback); }

    using AbsDialog::show;
    void show(int zOrder) override;

    void onYesClicked() override;
    void onNoClicked() override;

private:
    enum Tag { UNIT = 3, NAME = 4, LEVEL = 7, TIP = 10, OFFER = 11, SC2 = 16 };

    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    bool startTutorial();

    std::shared_ptr<QuestSupporter> supporter;
    int paidTip = 0; // a friendship may have ended since the lender was chosen
    bool canAsk = false;
    Lock asking;
    engine::Ref<LayoutLoaderNode> layout;
    RewardCallback updateReward;
};

}
