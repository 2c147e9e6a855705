/*
 * Takes in what the others send during a raid: a debuff, a line of news, or a newcomer's score
 * entry. A debuff goes two ways, into the room's shared raid state through the room master and
 * onto the enemy this client is fighting. Debuffs and news end in the same screen callback, told
 * apart by their TopInfoTypeRaid.
 */
#include "game/battle/room/events/RaidReceiver.h"

#include "game/base/callIfSet.h"
#include "game/base/translated.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/room/events/peerValues.h"
#include "game/battle/room/raid/RaidRoomChange.h"
#include "game/battle/room/raid/raidProperties.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/enemy/lengthenWait.h"

namespace korvan {

using Key = RoomKeys;

namespace {

void layOn(BikeEnemy& enemy, const std::shared_ptr<BikeBuff>& debuff)
{
    constexpr auto DELAY = SkillComponentType::DEBUFF_DELAY;
    enemy.addBuff(debuff);
    // The debuff is added first because the wait grows only if the enemy then holds a delay.
    if (debuff->is(DELAY) && enemy.haveBuff(DELAY))
        lengthenWait(enemy);
}

}

void RaidReceiver::onRaidDebuffReceived(const ReceivedEvent& event)
{
    const RaidDebuff debuff = raidProperties::readDebuff(event.payload);
    const RaidScoreInfo placer = raidProperties::readScore(event.payload);
    const auto buff = debuff.createBuff();
    if (!buff)
        return;

    // Several clients can hear the same debuff, so the master alone records it; otherwise one hit
    // would be counted once for each of them.
    if (manager.isRoomMaster()) {
        RaidRoomChange()
            .addDebuff(debuff, buff->getExpireType())
            .countDebuffHit(buff->getUnitSkillComponentType())
            .setScore(placer)
            .merge();
    }
    // With no current enemy the debuff is laid on nothing, but the notice below still appears.
    if (const auto enemy = BikeState::getInstance()->getCurrentEnemy())
        layOn(*enemy, buff);

    const std::string skillName = peer::text(event.payload.getText(Key::_pDebuffSkillNameKey));
    callIfSet(manager.callbacks.onRaidTopInfo, translated("{}が「{}」を発動！", placer.userName, skillName),
        TopInfoTypeRaid::DEBUFF);
}

void RaidReceiver::onRaidActivityReceived(const ReceivedEvent& event)
{
    const std::string notice = peer::text(event.payload.getText(Key::_pRaidActivityKey), peer::LONGEST_NOTICE);
    callIfSet(manager.callbacks.onRaidTopInfo, notice, TopInfoTypeRaid::ACTIVITY);
}

void RaidReceiver::onRaidInitializeScoreReceived(const ReceivedEvent& event)
{
    RaidScoreInfo newcomer = raidProperties::readScore(event.payload);
    // Whatever score was sent, a newcomer starts from 0.
    newcomer.score = 0;
    RaidRoomChange().setScore(newcomer).merge();
}

}
