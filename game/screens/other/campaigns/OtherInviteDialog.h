#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

class InviteCampaignMaster;

// The player's own invitation code, to copy and to send to friends; and the way to enter a friend's, which works once.
class OtherInviteDialog : public AbsDialog {
public:
    static engine::Ref<OtherInviteDialog> create(const AssetToken& token)
    {
        return engine::create<OtherInviteDialog>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

    // The first one that is open; null when there is none.
    static std::shared_ptr<InviteCampaignMaster> findCampaign();

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    std::string getShareText() const;
    void onCopyPressed();
    void onLinePressed();
    void onTwitterPressed();
    void onMailPressed();

    std::shared_ptr<InviteCampaignMaster> campaign;
};

}
