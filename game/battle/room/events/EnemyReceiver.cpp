/*
 * Applies the other players' hits and heals to the local copy of the shared enemy. A request is
 * applied first, in a raid also merged into the room's properties, and then announced with the
 * requester's number. On an announcement, the player who asked only clears a pending request, and
 * the others apply the change. Requests and announcements share the apply methods, so both change
 * the enemy by the same rules.
 */
#include "game/battle/room/events/EnemyReceiver.h"

#include "game/base/callIfSet.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/room/events/DamageReport.h"
#include "game/battle/room/events/peerValues.h"
#include "game/battle/room/raid/RaidRoomChange.h"
#include "game/battle/room/raid/raidProperties.h"
#include "game/battle/rules/battle.h"
#include "game/battle/rules/enemy/BikeEnemy.h"

namespace korvan {

using Key = RoomKeys;

namespace {
constexpr float HIT_SECONDS = 0.42f;
constexpr float LONGER_THAN_ANY_WAIT = 1000;
}

void EnemyReceiver::onDealsDamageToEnemyRequestReceived(const ReceivedEvent& event)
{
    const DamageReport hit = DamageReport::read(event.payload);
    applyDamage(hit, event.senderNr);
    if (manager.getIsRaid()) {
        if (!battle().getCurrentEnemy())
            return;
        // Comes after applyDamage, so that the hit is already applied when the enemy's HP is
        // taken.
        RaidRoomChange().takeEnemyHp().setScore(raidProperties::readScore(event.payload)).merge();
    }

    manager.sendDealsDamageToEnemy(hit.type, hit.damage, hit.isWeakPoint, event.senderNr, hit.unitIndex, hit.afIndex,
        hit.battleCount, hit.skillId, hit.raidScore, hit.phaseNum);
    event.log();
}

void EnemyReceiver::onDealsDamageToEnemyReceived(const ReceivedEvent& event)
{
    const int attackerNr = event.payload.getInt(Key::_pPlayerNrKey);
    // Pending requests are matched by order, not by content: the announcement of an own hit takes
    // one from the front.
    if (attackerNr == manager.getLocalPlayerNr())
        return battle().removeSentDamageRequestFront();

    applyDamage(DamageReport::read(event.payload), attackerNr);
    event.log();
}

// A raid shows nothing of what the others do.
void EnemyReceiver::applyDamage(const DamageReport& hit, int attackerNr)
{
    const auto attacker = manager.getRemotePlayer(attackerNr);
    // Without a record of the attacker there is nothing to show, but the damage below still
    // counts.
    if (!manager.getIsRaid() && hit.type != DamageType::DEBUFF && attacker) {
        callIfSet(manager.callbacks.onDealsDamage, hit.damage, hit.isWeakPoint, Element::FIRE, HIT_SECONDS,
            attacker->playerIndex, hit.unitIndex, hit.afIndex, hit.battleCount, hit.skillId);
    }
    // A hit sent in battle 1 that arrives during battle 2 must not hurt the new enemy.
    if (battle().getCurrentEnemy() && hit.battleCount == battle().getBattleCount())
        battle().dealsDamageToEnemy(hit.damage, true, hit.phaseNum);
}

void EnemyReceiver::onDealsHealToEnemyRequestReceived(const ReceivedEvent& event)
{
    const int heal = peer::amount(event.payload.getInt(Key::_pHealValueKey));
    const int phaseNum = event.payload.getInt(Key::_pPhaseNumKey);
    applyHeal(heal, phaseNum);
    if (manager.getIsRaid())
        RaidRoomChange().takeEnemyHp().merge();

    manager.sendDealsHealToEnemy(heal, event.senderNr, phaseNum);
    event.log();
}

void EnemyReceiver::onDealsHealToEnemyReceived(const ReceivedEvent& event)
{
    if (event.payload.getInt(Key::_pPlayerNrKey) == manager.getLocalPlayerNr())
        return battle().removeSentHealRequestFront();

    applyHeal(peer::amount(event.payload.getInt(Key::_pHealValueKey)), event.payload.getInt(Key::_pPhaseNumKey));
    event.log();
}

void EnemyReceiver::applyHeal(int heal, int phaseNum)
{
    if (!manager.getIsRaid())
        callIfSet(manager.callbacks.onDealsHeal, heal);
    if (battle().getCurrentEnemy())
        battle().dealsHealToEnemy(heal, phaseNum);
}

void EnemyReceiver::onEnemyDeadReceived(const ReceivedEvent& event)
{
    const int phaseNum = event.payload.getInt(Key::_pPhaseNumKey);
    // A phase number below 1 matches any phase: in phase 2, an event with 1 is ignored, while 2 or
    // 0 ends the enemy. The battle count keeps a late event from ending the next enemy.
    if (!battle().enemyIsAlive() || event.payload.getInt(Key::_pBattleCountKey) != battle().getBattleCount()
        || (phaseNum >= 1 && phaseNum != battle().getPhaseNum()))
        return;

    battle().getCurrentEnemy()->setHp(0);
    battle().endEnemyInRoom();
    event.log();
}

// Whoever has struck already would take it for the next strike's.
void EnemyReceiver::onEndWaitingEnemyAttackReceived(const ReceivedEvent& event)
{
    // The waiting flag isn't cleared here; only the time is set beyond any wait.
    if (battle().getIsWaitingEnemyAttack())
        battle().setWaitingEnemyAttackTime(LONGER_THAN_ANY_WAIT);
    event.log();
}

}
