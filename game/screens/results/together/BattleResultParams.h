#pragma once

#include "game/battle/rules/BattleResultUser.h"
#include "game/battle/rules/MultiResultScoreParams.h"
#include "game/battle/scene/EndScreens.h"

#include <vector>

namespace korvan {

class QuestReward;
class Unit2;

// A partner of a shared run, as somebody who may become a friend.
struct FriendInfoParams {
    std::string id;
    std::string name;
    int rank = 0;
    std::shared_ptr<Unit2> unit; // may be null
    bool isFirstContact = false;
    int sc2 = 0; // what their company has paid
};

// What the result of a shared run shows. It keeps all that the battle and the room have gathered, so a partner who
// leaves meanwhile, or a lost connection, takes nothing from it.
struct BattleResultParams {
    using Rider = std::shared_ptr<BattleResultUser>;
    using Scores = std::vector<std::shared_ptr<MultiResultScoreParams>>;

    // Null when nobody has noted who the local player is.
    static std::shared_ptr<const BattleResultParams> gather(const SharedResult& run);

    const BattleResultUser& getLocalRider() const { return *riders.front(); }
    // May be null.
    static std::shared_ptr<Unit2> getLeader(const BattleResultUser& rider);
    std::shared_ptr<BikeSkinMaster> getSkin(const BattleResultUser& rider) const;

    SharedResult run;
    std::vector<Rider> riders; // the local player first
    Scores scores; // of the riders, in their order
    std::vector<std::shared_ptr<QuestReward>> rewards; // what the company has brought to each of them, in their order
    std::vector<FriendInfoParams> partners;
    int firstContacts = 0; // each has paid a gem
    int sc2OfGone = 0; // what the company of those has paid who left before the result
    int assistHc = 0; // for helping a host to a first clear
};

}
