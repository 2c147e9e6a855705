#pragma once

#include "game/ui/dialogs/InputDialog.h"

namespace korvan {

class SerialCampaignMaster;

// Takes a serial code for what it is worth, which comes by mail.
class OtherCampaignDialog : public InputDialog {
public:
    using Campaign = std::shared_ptr<SerialCampaignMaster>;

    static engine::Ref<OtherCampaignDialog> create(const AssetToken& token)
    {
        return engine::create<OtherCampaignDialog>(token);
    }

    // Before it is shown. The dialog takes its title from it.
    void setCampaign(const Campaign& newCampaign);
    const Campaign& getCampaign() const { return campaign; }

    void onOkClicked() override;

private:
    void ask() override;

    Campaign campaign;
};

}
