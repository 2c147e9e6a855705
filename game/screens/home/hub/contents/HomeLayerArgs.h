#pragma once

#include <memory>
#include <vector>

namespace korvan {

class HomeBannerMaster;
class HomeCampaignMessageMaster;
class InvasionBannerMaster;
class QuestCampaign;
class SaleIconMaster;

// What the home advertises at one moment. Any single row may be null.
class HomeLayerArgs {
public:
    std::vector<std::shared_ptr<HomeBannerMaster>> banners;
    std::vector<std::shared_ptr<HomeCampaignMessageMaster>> campaignMessages;
    std::shared_ptr<InvasionBannerMaster> invasionBanner;
    std::shared_ptr<QuestCampaign> questCampaign; // of the invasion banner
    std::shared_ptr<SaleIconMaster> saleIcon;
    std::shared_ptr<SaleIconMaster> gemSaleIcon; // these two are for the shop's menu
    std::shared_ptr<SaleIconMaster> ticketSaleIcon;
    long time = 0;
};

}
