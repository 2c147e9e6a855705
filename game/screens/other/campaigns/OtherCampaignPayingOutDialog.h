#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

class CollaborationTargetSchemeMaster;
class SerialCampaignMaster;

// Hands out a code for use in another app, and leads there. It asks the server for the code first, and shows itself
// only when that has come.
class OtherCampaignPayingOutDialog : public AbsDialog {
public:
    using Campaign = std::shared_ptr<SerialCampaignMaster>;

    static engine::Ref<OtherCampaignPayingOutDialog> create(const AssetToken& token)
    {
        return engine::create<OtherCampaignPayingOutDialog>(token);
    }
    static void getRequiredAssets(AssetNames& files);

    bool init(const AssetToken& token);
    // Before it is shown.
    void setCampaign(const Campaign& newCampaign);
    const std::string& getSerialCode() const { return serialCode; }
    void setSerialCode(const std::string& code);

    using AbsDialog::show;
    void show(int zOrder) override;
    void onOkClicked() override;

    // What the app is told, if the player has done what the campaign asks for.
    std::vector<std::string> getSchemeParameters() const;
    // "app" with "a" and "b" gives "app://a/b".
    static std::string joinParameters(std::string url, const std::vector<std::string>& parameters);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    void onCopyClicked();

    std::string serialCode;
    Campaign campaign;
    std::shared_ptr<CollaborationTargetSchemeMaster> target; // null when the campaign leads nowhere
    engine::Ref<LayoutLoaderNode> layout;
};

}
