/*
 * Turns one hit into an event payload and back. Both directions must use the same key for a field,
 * or its value would be lost on the way. Type, amounts, slots and skill id pass through the peer
 * helpers when read, while the battle count is taken as it comes, and EnemyReceiver compares it
 * with its own.
 */
#include "game/battle/room/events/DamageReport.h"

#include "game/battle/room/PhotonRemotePlayer.h"
#include "game/battle/room/RoomKeys.h"
#include "game/battle/room/events/peerValues.h"

namespace korvan {

using Key = RoomKeys;

DamageReport DamageReport::read(const relay::Hashtable& payload)
{
    return { .type = peer::choice(payload.getInt(Key::_pDamageTypeKey), DamageType::DEBUFF, DamageType::ATTACK),
        .damage = peer::amount(payload.getInt(Key::_pDamageKey)),
        .isWeakPoint = payload.getBool(Key::_pIsWeakPointKey),
        .unitIndex = peer::slot(payload.getInt(Key::_pBaloonUnitIndexKey), PhotonRemotePlayer::UNIT_SLOTS),
        .afIndex = peer::slot(payload.getInt(Key::_pBaloonAfIndexKey), PhotonRemotePlayer::AF_SLOTS),
        .battleCount = payload.getInt(Key::_pBattleCountKey),
        .skillId = peer::skillId(payload.getText(Key::_pSkillIdKey)),
        .raidScore = peer::amount(payload.getInt(Key::_pRaidScoreKey)),
        .phaseNum = payload.getInt(Key::_pPhaseNumKey) };
}

// The attacker's number isn't among these entries; the receiver of an announcement reads it under
// a separate key.
relay::Hashtable DamageReport::write() const
{
    return {
        { Key::_pDamageTypeKey, static_cast<int>(type) },
        { Key::_pDamageKey, damage },
        { Key::_pIsWeakPointKey, isWeakPoint },
        { Key::_pBaloonUnitIndexKey, unitIndex },
        { Key::_pBaloonAfIndexKey, afIndex },
        { Key::_pBattleCountKey, battleCount },
        { Key::_pSkillIdKey, skillId },
        { Key::_pRaidScoreKey, raidScore },
        { Key::_pPhaseNumKey, phaseNum },
    };
}

}
