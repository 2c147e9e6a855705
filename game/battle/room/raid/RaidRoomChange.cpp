/*
 * Gathers changes to a raid room's properties in one table and sends them together in merge. Until
 * then the room is untouched, though countDebuffHit changes the battle's enemy at once. Lists are
 * built from what the room holds at the time of the call, not from what has already been gathered,
 * and are put back whole.
 */
#include "game/battle/room/raid/RaidRoomChange.h"

#include "game/battle/room/PhotonManager.h"
#include "game/battle/room/raid/raidProperties.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"

namespace korvan {

using relay::Hashtable;

namespace {

const Hashtable& currentList(std::string_view key)
{
    return PhotonManager::getInstance()->getRoomProperty().getTable(key);
}

// A list that is full takes no new key.
Hashtable listWith(std::string_view listKey, Hashtable::Key key, Hashtable entry)
{
    Hashtable list = currentList(listKey);
    // A key already listed can still be updated when the list is full, so a known player's score
    // keeps changing.
    if (list.contains(key) || list.getSize() < raidProperties::LONGEST_LIST)
        list.put(key, std::move(entry));
    return list;
}

}

RaidRoomChange& RaidRoomChange::takeEnemyHp()
{
    const BikeState& battle = *BikeState::getInstance();
    if (const auto enemy = battle.getCurrentEnemy()) {
        // With HP phases the room holds the total over the phases, as getFreshEnemy does, and not
        // the HP of the current enemy alone.
        changes.put(RoomKeys::_pCurrentEnemyHpKey,
            battle.getIsChangeHpPhaseEnemy() ? battle.getEnemyPhaseTotalHp() : enemy->getHp());
    }
    return *this;
}

RaidRoomChange& RaidRoomChange::setScore(const RaidScoreInfo& score)
{
    changes.put(RoomKeys::_pRaidScoreListKey,
        listWith(RoomKeys::_pRaidScoreListKey, score.userId, raidProperties::writeScore(score)));
    return *this;
}

RaidRoomChange& RaidRoomChange::addDebuff(const RaidDebuff& debuff, SkillPeriodType periodType)
{
    // Debuffs of other period types stay out of the room's list.
    if (periodType != SkillPeriodType::SECOND && periodType != SkillPeriodType::FOREVER)
        return *this;

    std::vector<RaidDebuff> debuffs = raidProperties::readDebuffs(currentList(RoomKeys::_pDebuffListKey));
    if (periodType == SkillPeriodType::SECOND)
        std::erase_if(debuffs, std::not_fn(&RaidDebuff::isRunning));
    // At the limit the first entry makes way, so the list stays at 256 after the push. This has to
    // follow the removal of expired ones, which may already have made room.
    if (debuffs.size() == raidProperties::LONGEST_LIST)
        debuffs.erase(debuffs.begin());
    debuffs.push_back(debuff);
    changes.put(RoomKeys::_pDebuffListKey, Hashtable::listOf(debuffs, raidProperties::writeDebuff));
    return *this;
}

RaidRoomChange& RaidRoomChange::countDebuffHit(SkillComponentType type)
{
    if (const auto enemy = BikeState::getInstance()->getCurrentEnemy()) {
        // Counting on the enemy comes first, so that the number written below includes this hit.
        enemy->incrementDebuffHitCount(type);
        changes.put(RoomKeys::_pDebuffHitCountListKey,
            listWith(RoomKeys::_pDebuffHitCountListKey, static_cast<int>(type),
                raidProperties::writeHitCount({ type, enemy->getDebuffHitCount(type) })));
    }
    return *this;
}

void RaidRoomChange::merge() const
{
    if (changes.getSize() > 0)
        PhotonManager::getInstance()->mergeRoomProperty(changes);
}

}
