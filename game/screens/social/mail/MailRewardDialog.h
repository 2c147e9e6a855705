/*
 * Declares the dialog that shows a finished reward; it shares ownership of it, so the caller may
 * let go once create has returned.
 */
#pragma once

#include "game/screens/social/mail/MailReward.h"
#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// Lists what all the mail has brought.
class MailRewardDialog : public AbsDialog {
public:
    using Reward = std::shared_ptr<MailReward>;

    static engine::Ref<MailRewardDialog> create(const AssetToken& token, const Reward& reward)
    {
        return engine::create<MailRewardDialog>(token, reward);
    }
    static void getRequiredAssets(AssetNames& files);
    // These files vary with the reward, while getRequiredAssets names those that don't depend on
    // it.
    static void getRequiredContentAssets(AssetNames& files, const MailReward& reward);
    bool init(const AssetToken& token, const Reward& reward);

    void onEnter() override;

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;

    Reward reward;
};

}
