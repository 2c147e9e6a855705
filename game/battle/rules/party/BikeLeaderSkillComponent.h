/*
 * Ties one row of a leader skill to the side it came from. A caller asks two separate questions:
 * whether the effect reaches a target, and whether the party's present numbers trigger it.
 */
#pragma once

#include "game/battle/rules/BattleRecords.h"
#include "game/battle/rules/party/PartyStanding.h"
#include "game/master/skills/LeaderSkillComponentMaster.h"

namespace korvan {

// One effect of the leader's or the supporter's leader skill in a run: whom it aims at, and when it holds.
class BikeLeaderSkillComponent {
public:
    // The row must not be null, since getType reads through it without a check.
    BikeLeaderSkillComponent(std::shared_ptr<LeaderSkillComponentMaster> master, bool fromSupporter)
        : master(std::move(master))
        , fromSupporter(fromSupporter)
    {
    }

    const std::shared_ptr<LeaderSkillComponentMaster>& getMaster() const { return master; }
    LeaderSkillType getType() const { return master->getType(); }
    bool isFromSupporter() const { return fromSupporter; }

    bool targets(
        Element element, const std::vector<Element>& subElements, const std::vector<std::string>& raceIds) const;
    bool targets(const std::shared_ptr<BikeUnit>& unit) const;
    bool targets(const std::shared_ptr<BikeEnemy>& enemy) const;

    bool isTriggered(int maxHp, int hp, int chain, int combo) const;
    bool isTriggered(const PartyStanding& now) const
    {
        // The party's hp is a float but triggers take whole numbers, so it goes through
        // saturatingInt first.
        return isTriggered(now.maxHp, now.wholeHp(), now.chain, now.combo);
    }

private:
    std::shared_ptr<LeaderSkillComponentMaster> master;
    bool fromSupporter;
};

}
