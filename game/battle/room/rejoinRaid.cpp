/*
 * Brings a player back into a raid battle after a lost connection, in steps linked by callbacks.
 * It connects and tries to join the raid's room; if that room can be used, the boss is taken from
 * it, and otherwise the game server is asked for the raid's state and the room is created anew
 * from the answer. Both ways check that the boss lives and that time is left before the battle
 * resumes, and the outcome goes to report.
 */
#include "game/battle/room/rejoinRaid.h"

#include "engine/relay/Hashtable.h"
#include "game/base/LazyJSON.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/QuestStart.h"
#include "game/battle/rules/battle.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/userdata/clock/Time.h"

namespace korvan {

namespace {

using enum RejoinOutcome;
using Report = std::function<void(RejoinOutcome)>;

PhotonManager& room()
{
    return *PhotonManager::getInstance();
}

// The room knows better by now, except for the debuffs that count actions, which it never lists.
void takeBossFromRoom()
{
    if (const auto enemy = battle().getCurrentEnemy()) {
        // The loop runs over a copy, because removeBuff changes the enemy's own list.
        for (const auto& buff : BikeBuffs(enemy->getBuffs())) {
            if (buff->getBuffType() == BuffType::DEBUFF && buff->getExpireType() != SkillPeriodType::ACTION)
                enemy->removeBuff(buff);
        }
    }
    battle().getQuest()->updateRaidParam();
    battle().setShouldSyncDebuffAfterReconnect(true);
}

// False when the time is over.
bool catchUpWithClock()
{
    const long secondsLeft = battle().getRaidLimitUnixTime() - Time::now();
    if (secondsLeft <= 0)
        return false;

    const auto& boss = battle().getQuest()->getRaidEnemyMaster();
    // The battle counts time played, not time left: with a limit of 300 seconds and 120 left, it
    // is set to 180.
    battle().setTotalPlayRaidLimitTime(static_cast<float>((boss ? boss->getBattleTimeLimit() : 0) - secondsLeft));
    room().setState(PhotonState::IN_BATTLE);
    return true;
}

void resume(const Report& report)
{
    // Scores are brought up to date while the battle still waits, so it doesn't go on with old
    // ones.
    battle().updateRaidScoreFromRoomProperty();
    battle().setWaitingReconnect(false);
    report(RESUMED);
}

void createRoomFrom(const JsonPtr& answer, const Report& report)
{
    if (!LazyJSON::getObjectByPath(answer.get(), "raid"))
        return report(FAILED);

    const RoomPropertyEnemyData enemy = QuestStart::readRaidEnemy(answer);
    // A defeated boss is reported as such even if the time is over too, since this check comes
    // first.
    if (enemy.hp < 1)
        return report(BOSS_DEFEATED);
    if (!catchUpWithClock())
        return report(TIME_OVER);

    // The boss is taken from the room only once the new room exists.
    const auto onCreated = [report] {
        takeBossFromRoom();
        resume(report);
    };
    const auto onFailed = [report] {
        // catchUpWithClock has already set IN_BATTLE by now, so a failed creation has to take that
        // back.
        room().setState(PhotonState::IDLE);
        report(FAILED);
    };
    room().reCreateRaidRoom(onCreated, onFailed, battle().getQuest(), enemy, QuestStart::readRaidScores(answer));
}

void askGameServer(const Report& report)
{
    auto request = std::make_shared<GameServerRequest>("raid/battle/status");
    request->addParam("raid_id", battle().getQuest()->getRaidId());
    HttpClient::getInstance()->send(
        request, [report](GameServerRequest& answered) { createRoomFrom(answered.getResponse(), report); },
        [report](GameServerRequest&) { report(FAILED); });
}

void continueInRoom(const Report& report)
{
    // A room without properties has no boss to read, so it is left before the game server's state
    // is used instead.
    if (room().getRoomProperty().getSize() == 0) {
        room().leaveRoom();
        return askGameServer(report);
    }

    // This must come before the check below, so that the boss is judged by the room's state and
    // not by what the battle held before the break.
    takeBossFromRoom();
    if (!battle().enemyIsAlive())
        return report(BOSS_DEFEATED);
    if (!catchUpWithClock())
        return report(TIME_OVER);
    resume(report);
}

}

void rejoinRaid(Report report)
{
    // The callbacks hold copies of report, as they may run after this function has returned.
    const auto fail = [report] { report(FAILED); };
    const auto join = [report, fail] {
        room().joinRaidRoom([report] { continueInRoom(report); }, fail, [report] { askGameServer(report); },
            battle().getQuest()->getRaidId());
    };
    room().connectToPhotonCloud(join, fail);
}

}
