#pragma once

#include "game/base/Json.h"
#include "game/master/orders/HomeOrderGroupMaster.h"
#include "game/master/orders/HomeOrderMaster.h"
#include "game/userdata/orders/HomeOrderReward.h"

namespace korvan {

// The player's progress on one mission; or the entry that stands for a whole group, which is made up on the device,
// counts the group's received missions and pays the group's own reward.
class HomeOrder {
public:
    enum State { IN_PROGRESS, ACHIEVED, RECEIVED };

    explicit HomeOrder(json_t* row);
    explicit HomeOrder(std::shared_ptr<HomeOrderGroupMaster> group);

    static std::shared_ptr<HomeOrder> create(json_t* row) { return std::make_shared<HomeOrder>(row); }
    static std::shared_ptr<HomeOrder> createCompleteGroupOrder(std::shared_ptr<HomeOrderGroupMaster> group);
    // Null for a mission that the server hasn't given the player.
    static std::shared_ptr<HomeOrder> get(const std::string& groupId, const std::string& orderId);

    static std::string generateKey(const std::string& groupId, const std::string& orderId);
    static std::string categoryToString(HomeOrderGroupCategory category);

    // Null where the tables don't know the id. A whole-group entry has no order master, and "" for its order id.
    const std::shared_ptr<HomeOrderGroupMaster>& getHomeOrderGroupMaster() const { return groupMaster; }
    const std::shared_ptr<HomeOrderMaster>& getHomeOrderMaster() const { return orderMaster; }
    std::string getGroupId() const { return groupMaster ? groupMaster->getId() : ""; }
    std::string getOrderId() const { return orderMaster ? orderMaster->getId() : ""; }

    int getCount() const { return count; }
    int getClearCount() const;
    State getState() const { return state; }
    bool getIsCompleteOrder() const { return isCompleteOrder; }
    // Null for the entry of a group that the player hasn't got.
    const std::shared_ptr<HomeOrderReward>& getHomeOrderReward() const { return reward; }

    // The mission's, or the group's for its entry.
    std::string getTitle() const;
    std::string getDescription() const;
    std::string getCharaImagePath() const;
    std::string getCharaMessage() const;

    JsonPtr toJson() const;
    bool save(const std::string& groupId, const std::string& orderId) const;

private:
    std::string read(
        std::string (HomeOrderMaster::*ofMission)() const, std::string (HomeOrderGroupMaster::*ofGroup)() const) const;

    std::shared_ptr<HomeOrderGroupMaster> groupMaster;
    std::shared_ptr<HomeOrderMaster> orderMaster;
    int count = 0;
    State state = IN_PROGRESS;
    std::shared_ptr<HomeOrderReward> reward;
    bool isCompleteOrder = false;
};

}
