#pragma once

#include "game/battle/room/events/RoomEvent.h"

namespace korvan {

class PhotonManager;
struct DamageReport;

// What becomes of the events about the enemy that all fight. The room master applies a guest's request, and announces
// it to everybody.
class EnemyReceiver {
public:
    explicit EnemyReceiver(PhotonManager& manager)
        : manager(manager)
    {
    }

    void onDealsDamageToEnemyRequestReceived(const ReceivedEvent& event);
    void onDealsDamageToEnemyReceived(const ReceivedEvent& event);
    void onDealsHealToEnemyRequestReceived(const ReceivedEvent& event);
    void onDealsHealToEnemyReceived(const ReceivedEvent& event);
    void onEnemyDeadReceived(const ReceivedEvent& event);
    void onEndWaitingEnemyAttackReceived(const ReceivedEvent& event);

private:
    void applyDamage(const DamageReport& hit, int attackerNr);
    void applyHeal(int heal, int phaseNum);

    PhotonManager& manager;
};

}
