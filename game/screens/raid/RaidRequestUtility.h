#pragma once

#include "game/userdata/raids/RaidItem.h"

#include <functional>

namespace korvan {

enum class RaidQueryType {
    REFRESH,
    SHOP_EXCHANGE,
    SHOP_HISTORIES,
    INCUBATOR_PROCEED,
    INCUBATOR_EARN,
    COST_RECOVER,
    BATTLE_LIST_FIND,
    REWARD_EARN,
    BADGE,
    STORY,
};

// Asks the server something about the raids. Set what the query needs, send it, and forget this.
//
//     RaidRequestUtility request;
//     request.setParamRaidId(id);
//     request.sendRequest(RaidQueryType::REWARD_EARN, showReward, free);
class RaidRequestUtility {
public:
    using Items = std::vector<std::shared_ptr<RaidItem>>;
    using OnSuccess = std::function<void(const JsonPtr& answer)>;
    using OnFailure = std::function<void()>;

    const std::string& getParamRaidShopItemMasterId() const { return shopItemId; }
    void setParamRaidShopItemMasterId(std::string id) { shopItemId = std::move(id); }
    const std::string& getParamRaidIncubatorMasterId() const { return incubatorId; }
    void setParamRaidIncubatorMasterId(std::string id) { incubatorId = std::move(id); }
    const std::string& getParamRaidCampaignMasterId() const { return campaignId; }
    void setParamRaidCampaignMasterId(std::string id) { campaignId = std::move(id); }
    const Items& getParamRaidItemList() const { return items; }
    void setParamRaidItemList(Items list) { items = std::move(list); }
    const std::string& getParamRaidId() const { return raidId; }
    void setParamRaidId(std::string id) { raidId = std::move(id); }
    const std::string& getParamRaidEventMasterId() const { return eventId; }
    void setParamRaidEventMasterId(std::string id) { eventId = std::move(id); }
    const std::string& getParamRaidStoryMasterId() const { return storyId; }
    void setParamRaidStoryMasterId(std::string id) { storyId = std::move(id); }

    // By the time of the answer, the player's raid records are fresh. After a failure that the player has seen,
    // `onFailure` runs, unless that has led to another scene. Both may be empty.
    void sendRequest(RaidQueryType type, OnSuccess onSuccess, OnFailure onFailure = {}) const;

private:
    struct Query;
    static const Query QUERIES[];

    std::string shopItemId;
    std::string incubatorId;
    std::string campaignId; // of the campaign that the incubator profits from, if there is one
    Items items; // to be used up
    std::string raidId;
    std::string eventId;
    std::string storyId;
};

}
