/*
 * Sends damage and healing done to the enemy to the room and keeps a guest's reports until they
 * are confirmed. A master's report goes out and is not kept, while a guest's joins a queue stamped
 * with the master it was sent to. When the master changes, the update methods find the stamps that
 * no longer match and send those reports again. Confirmations carry no identity here: they take
 * the front of the queue, so its order must stay the order of sending.
 */
#include "game/battle/rules/state/RunRoom.h"

#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/battle.h"

namespace korvan {

namespace {

void sendDamage(const SentDamageInfo& report, bool asMaster)
{
    PhotonManager* client = PhotonManager::getInstance();
    if (asMaster) {
        client->sendDealsDamageToEnemyFromRoomMaster(report.damageType, report.damage, report.isWeakPoint,
            report.baloonUnitIndex, report.baloonAfIndex, report.battleCount, report.skillId, report.phaseNum);
    } else {
        client->sendDealsDamageToEnemyRequest(report.damageType, report.damage, report.isWeakPoint,
            report.baloonUnitIndex, report.baloonAfIndex, report.battleCount, report.skillId, report.raidScore,
            report.phaseNum);
    }
}

// The phase is read at the moment of sending, so a heal sent again carries the current phase,
// while damage keeps the one in its report.
void sendHeal(const SentHealInfo& report, bool asMaster)
{
    const int phaseNum = battle().getPhaseNum();
    if (asMaster)
        PhotonManager::getInstance()->sendDealsHealToEnemyFromRoomMaster(report.healValue, phaseNum);
    else
        PhotonManager::getInstance()->sendDealsHealToEnemyRequest(report.healValue, phaseNum);
}

template <class Report>
using Reports = std::vector<std::shared_ptr<Report>>;

template <class Report>
void submit(Report report, Reports<Report>& unconfirmed, void (*send)(const Report&, bool))
{
    const PhotonManager* client = PhotonManager::getInstance();
    const bool isMaster = client->isRoomMaster();
    // The stamp is set before the report is stored, as resend compares it with the current master.
    report.roomMasterNr = client->getCurrentRoomMasterNr();
    send(report, isMaster);
    if (!isMaster)
        unconfirmed.push_back(std::make_shared<Report>(std::move(report)));
}

template <class Report>
void resend(Reports<Report>& unconfirmed, void (*send)(const Report&, bool))
{
    const PhotonManager* client = PhotonManager::getInstance();
    if (unconfirmed.empty() || !client->isInRoom())
        return;

    const int master = client->getCurrentRoomMasterNr();
    const bool isMaster = master == client->getLocalPlayerNr();
    auto isStale = [master](const auto& report) { return report->roomMasterNr != master; };
    // Ends the usual frame, in which the master hasn't changed, before the queue is copied.
    if (std::ranges::none_of(unconfirmed, isStale))
        return;

    // What the new master applies itself needs no confirming.
    const Reports<Report> reports = unconfirmed;
    // The copy in reports still holds the erased ones, so the loop below can send them.
    if (isMaster)
        std::erase_if(unconfirmed, isStale);
    for (const auto& report : reports) {
        // Exchanging the stamp makes a report go out once per change of master: with stamps 1, 1,
        // 3 and master 3, the first two are sent and become 3, and the third is skipped.
        if (std::exchange(report->roomMasterNr, master) != master)
            send(*report, isMaster);
    }
}

template <class Report>
void confirmOldest(Reports<Report>& unconfirmed)
{
    if (!unconfirmed.empty())
        unconfirmed.erase(unconfirmed.begin());
}

}

void RunRoom::sendAndKeep(SentDamageInfo report)
{
    submit(std::move(report), sentDamage, sendDamage);
}

void RunRoom::sendAndKeep(SentHealInfo report)
{
    submit(report, sentHeals, sendHeal);
}

void RunRoom::updateSentDamageRequest()
{
    resend(sentDamage, sendDamage);
}

void RunRoom::updateSentHealRequest()
{
    resend(sentHeals, sendHeal);
}

void RunRoom::removeSentDamageRequestFront()
{
    confirmOldest(sentDamage);
}

void RunRoom::removeSentHealRequestFront()
{
    confirmOldest(sentHeals);
}

void RunRoom::updateRaidScoreFromRoomProperty()
{
    PhotonManager* room = PhotonManager::getInstance();
    if (!room->isInRoom())
        return;
    // A score held by the room replaces the local one; without one the room's entry is initialized
    // and raidScore stays as it is.
    if (room->existsSelfRaidScore())
        raidScore = room->getSelfRaidScore();
    else
        room->initializeSelfRaidScore();
}

}
