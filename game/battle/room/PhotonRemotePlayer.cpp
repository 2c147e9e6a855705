/*
 * Answers questions about another player's party by slot or deck position; a slot outside the
 * range gives null, so a number from an event can be passed in as it is.
 */
#include "game/battle/room/PhotonRemotePlayer.h"

#include "game/battle/room/PhotonManager.h"
#include "game/master/skills/vocabulary/EnemySkillType.h"

namespace korvan {

std::shared_ptr<BikeUnit> PhotonRemotePlayer::getBikeUnit(int slot) const
{
    return slot >= 0 && slot < UNIT_SLOTS ? units[slot] : nullptr;
}

std::shared_ptr<BikeAf> PhotonRemotePlayer::getBikeAf(int slot) const
{
    return slot >= 0 && slot < AF_SLOTS ? afs[slot] : nullptr;
}

void PhotonRemotePlayer::updatePlayerIndex()
{
    playerIndex = PhotonManager::getInstance()->getPlayerIndex(playerNr);
}

bool PhotonRemotePlayer::isSkillLocking(int deckPosition) const
{
    const auto lock =
        std::ranges::find(buffs, static_cast<int>(EnemySkillType::SKILL_LOCK), &RemotePlayerBuffInfo::enemySkillType);
    // With two locks, on positions 0 and 2 in that order, only 0 counts as locked.
    return lock != buffs.end() && std::ranges::count(lock->targetList, deckPosition) > 0;
}

}
