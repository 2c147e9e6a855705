/*
 * Keeps a countdown for each locked deck position under a single buff, so that positions can run
 * out at different moments. An enemy skill names the positions in its sub-values, and each lock
 * starts with a copy of the buff's expiry; from then on update and use change only those copies.
 * Saving adds the list of locks to the base's JSON, and loading reads it back.
 */
#include "game/battle/rules/buffs/BikeSkillLockBuff.h"

#include "game/base/LazyJSON.h"
#include "game/base/saturatingInt.h"

#include <algorithm>

namespace korvan {

namespace {
constexpr char KEY_LOCKS[] = "unitSkillLockBuffs";
}

std::shared_ptr<BikeSkillLockBuff> BikeSkillLockBuff::createBikeBuffByEnemy(
    const SharedEnemySkill& skill, const std::shared_ptr<BikeEnemy>& enemy)
{
    return std::make_shared<BikeSkillLockBuff>(*skill, *enemy);
}

std::shared_ptr<BikeSkillLockBuff> BikeSkillLockBuff::findBinding(const BikeBuffs& buffs, int position)
{
    for (const auto& buff : buffs) {
        const auto lock = std::dynamic_pointer_cast<BikeSkillLockBuff>(buff);
        // A position without a lock counts as expired, so a buff that locks only other positions
        // is passed over.
        if (lock && !lock->isExpired(position))
            return lock;
    }
    return nullptr;
}

BikeSkillLockBuff::BikeSkillLockBuff(const EnemySkillMaster& skill, const BikeEnemy& enemy)
    : BikeBuff(skill, enemy)
{
    // Sub-values are floats, hence the conversion. A position listed twice still gets one lock.
    for (float position : getSubValueList())
        locks.try_emplace(saturatingInt(position), getExpiry(), getBuffType());
}

BikeSkillLockBuff::BikeSkillLockBuff(json_t* saved)
    : BikeBuff(saved)
{
    for (json_t* lock : json::items(json_object_get(saved, KEY_LOCKS)))
        locks.try_emplace(LazyJSON::getIntegerByPath(lock, "index"), lock);
}

JsonPtr BikeSkillLockBuff::toJson() const
{
    const JsonPtr listed = json::array();
    for (const auto& [position, lock] : locks)
        json::append(listed, lock.toJson(position));

    JsonPtr saved = BikeBuff::toJson();
    json::set(saved, KEY_LOCKS, listed);
    return saved;
}

void BikeSkillLockBuff::updateBuff(const std::shared_ptr<BikeSkillLockBuff>& other)
{
    // Positions that the other doesn't name keep their countdown: with locks at 0 and 2, merging
    // one at 2 leaves 0 as it was.
    for (const auto& [position, lock] : other->locks)
        locks.insert_or_assign(position, lock);
}

void BikeSkillLockBuff::update(float seconds)
{
    for (auto& [position, lock] : locks)
        lock.update(seconds);
}

bool BikeSkillLockBuff::use(int position)
{
    // The expiry test must come first, because `at` throws for a position without a lock.
    return !isExpired(position) && locks.at(position).use();
}

bool BikeSkillLockBuff::isExpired(int position) const
{
    const auto found = locks.find(position);
    return found == locks.end() || found->second.isExpired();
}

bool BikeSkillLockBuff::isExpired() const
{
    // With no locks `all_of` is true, so a buff that binds no position counts as expired.
    return BikeBuff::isExpired()
        || std::ranges::all_of(locks, [](const auto& entry) { return entry.second.isExpired(); });
}

int BikeSkillLockBuff::getRemainCount(int position) const
{
    const auto found = locks.find(position);
    if (found == locks.end() || found->second.getExpireType() != SkillPeriodType::ACTION)
        return -1;
    // With 3 uses allowed and 1 made, 2 remain.
    return saturatingInt(found->second.getExpiration() - found->second.getUseCount());
}

std::vector<int> BikeSkillLockBuff::getUnitDeckPosIndexList() const
{
    std::vector<int> positions;
    for (const auto& [position, lock] : locks) {
        if (!lock.isExpired())
            positions.push_back(position);
    }
    return positions;
}

}
