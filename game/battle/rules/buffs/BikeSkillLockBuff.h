#pragma once

#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/buffs/BikeUnitSkillLockBuff.h"

#include <map>

namespace korvan {

// An enemy's lock on the skills of some deck positions, each of which runs out by itself. The party carries at most
// one: later locks are merged into it.
class BikeSkillLockBuff : public BikeBuff {
public:
    static std::shared_ptr<BikeSkillLockBuff> createBikeBuffByEnemy(
        const SharedEnemySkill& skill, const std::shared_ptr<BikeEnemy>& enemy);
    static std::shared_ptr<BikeSkillLockBuff> create(json_t* saved)
    {
        return std::make_shared<BikeSkillLockBuff>(saved);
    }

    // The lock that binds a deck position, or null.
    static std::shared_ptr<BikeSkillLockBuff> findBinding(const BikeBuffs& buffs, int position);

    BikeSkillLockBuff(const EnemySkillMaster& skill, const BikeEnemy& enemy);
    explicit BikeSkillLockBuff(json_t* saved);

    // The other's locks replace those at the same positions.
    void updateBuff(const std::shared_ptr<BikeSkillLockBuff>& other);

    bool use(int position);
    bool isExpired(int position) const;

    // -1 for a position that has no lock, or one that isn't counted in uses.
    int getRemainCount(int position) const;

    // The positions that are still locked.
    std::vector<int> getUnitDeckPosIndexList() const;

    void update(float seconds) override;
    bool isExpired() const override;
    JsonPtr toJson() const override;

private:
    std::map<int, BikeUnitSkillLockBuff> locks;
};

}
