#pragma once

#include "game/userdata/raids/RaidAttribute.h"

namespace korvan {

// What a spot and a battle both say about the meeting with a boss. Times are epoch seconds, as texts.
class RaidEncounter : protected JsonFields {
public:
    explicit RaidEncounter(Source row = nullptr)
        : JsonFields(std::move(row))
        , attributes(RaidAttribute::readList(*this))
    {
    }

    std::string getRaidId() const { return text("raid_id"); }
    std::string getRaidSpotMasterId() const { return text("raid_spot_master_id"); }
    bool getIsDefeated() const { return flag("is_defeated"); }
    const std::vector<std::shared_ptr<RaidAttribute>>& getRaidAttributeList() const { return attributes; }
    std::string getBattleExpiredAt() const { return text("battle_expired_at"); }
    std::string getAppearanceExpiredAt() const { return text("appearance_expired_at"); }
    std::string getRewardExpiredAt() const { return text("reward_expired_at"); }

private:
    std::vector<std::shared_ptr<RaidAttribute>> attributes;
};

}
