#pragma once

#include "game/master/store/MasterGeneration.h"
#include "game/platform/Singleton.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace korvan {

class QuestCampaign;

// The invasion section that the home advertises. Either of the last two may be "".
struct InvasionBannerData {
    std::string sectionMasterId;
    std::string invasionBannerMasterId;
    std::string questCampaignMasterId;
};

// The ids of the banners and campaigns that can still matter: those open at the first question, or later.
// Each table is scanned once, and again only after the master data has changed.
class HomeAvailableData : public Singleton<HomeAvailableData> {
public:
    using Keys = std::vector<int>;
    using Ids = std::vector<std::string>;
    using InvasionBanner = std::shared_ptr<InvasionBannerData>;

    void clearAllCache() { lists = {}; }

    Keys getBannerKeys(long now);
    // A welcome gacha runs on the player's own time, so its messages are listed whatever their schedule says.
    Keys getWelcomeGachaCampaignMessageKeys(long now) { return loadCampaignMessageKeys(now).welcome; }
    Keys getNormalCampaignMessageKeys(long now) { return loadCampaignMessageKeys(now).normal; }
    Keys getInvasionQuestCampaignKeys(long now);

    // Null when there is nothing to advertise. Not cached.
    static InvasionBanner getInvasionBannerData();
    // The campaign may be null.
    static InvasionBanner createInvasionBannerData(
        const std::string& sectionId, const std::shared_ptr<QuestCampaign>& campaign);
    // Appends the banners of those of the sections that the campaign covers.
    static void storeInvasionBannerDataList(
        std::vector<InvasionBanner>& list, const std::shared_ptr<QuestCampaign>& campaign, const Ids& sectionIds);
    // The banner of the first of the sections that has one.
    static InvasionBanner findInvasionBannerData(const Ids& sectionIds, const std::vector<InvasionBanner>& list);

private:
    struct MessageKeys {
        Keys welcome;
        Keys normal;
    };

    struct Lists {
        std::optional<Keys> banners;
        std::optional<MessageKeys> messages;
        std::optional<Keys> invasionCampaigns;
    };

    void dropStaleLists();
    const MessageKeys& loadCampaignMessageKeys(long now);

    Lists lists;
    MasterGeneration generation;
};

}
