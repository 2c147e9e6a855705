#pragma once

#include "game/ui/menu/AbsMenuLayer.h"

namespace korvan {

class SerialCampaignMaster;

// The campaigns in which a code is typed in or handed out.
class SerialCampaignMenuLayer : public AbsMenuLayer {
public:
    using Campaign = std::shared_ptr<SerialCampaignMaster>;

    static engine::Ref<SerialCampaignMenuLayer> create(const AssetToken& token)
    {
        return engine::create<SerialCampaignMenuLayer>(token);
    }
    static void getRequiredAssets(AssetNames& files);

    // Those that are open now, the newest first.
    static std::vector<Campaign> findCampaigns();

    bool init(const AssetToken& token);
    void onEnter() override;
    int getItemCount() override { return static_cast<int>(campaigns.size()); }
    void updateSimpleItemNode(int index, MenuItemSimpleNode* item) override;
    void onSelectedSimpleItem(int index, MenuItemSimpleNode* item) override;

private:
    std::vector<Campaign> campaigns;
};

}
