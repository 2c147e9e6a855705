#include "game/battle/room/rejoinRaid.h"

#include "game/base/LazyJSON.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/room/raid/raidProperties.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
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

BikeState& battle()
{
    return *BikeState::getInstance();
}

PhotonManager& room()
{
    return *PhotonManager::getInstance();
}

RoomPropertyEnemyData readEnemy(const json_t* raid)
{
    RoomPropertyEnemyData enemy{ .hp = LazyJSON::getIntegerByPath(raid, "enemy_hp") };
    for (json_t* listed : json::items(LazyJSON::getArrayByPath(raid, "enemy_debuff_list"))) {
        const RaidDebuff debuff{ LazyJSON::getStringByPath(listed, "skill_component_id"),
            LazyJSON::getIntegerByPath(listed, "skill_level"), LazyJSON::getIntegerByPath(listed, "start_time") };
        if (auto buff = debuff.createBuff())
            enemy.debuffs.push_back(std::move(buff));
    }
    for (auto [name, hits] : json::members(LazyJSON::getObjectByPath(raid, "enemy_debuff_hit_count_list"))) {
        const SkillComponentType type{ LazyJSON::getIntegerByPath(hits, "debuff_skill_component_type") };
        enemy.debuffHitCounts[type] = { type, LazyJSON::getIntegerByPath(hits, "debuff_hit_count") };
    }
    return enemy;
}

RoomPropertyPlayerData readPlayers(const json_t* raid)
{
    RoomPropertyPlayerData players;
    for (json_t* listed : json::items(LazyJSON::getArrayByPath(raid, "raid_score_list"))) {
        const std::string userId = LazyJSON::getStringByPath(listed, "user_id");
        players[userId] = { userId, LazyJSON::getStringByPath(listed, "user_name"),
            LazyJSON::getIntegerByPath(listed, "score") };
    }
    return players;
}

// The room knows better by now, except for the debuffs that count actions, which it never lists.
void takeBossFromRoom()
{
    if (const auto enemy = battle().getCurrentEnemy()) {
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
    const long secondsLeft = battle().getRaidLimitUnixTime() - Time::getInstance()->getCurrentTime();
    if (secondsLeft <= 0)
        return false;

    const auto& boss = battle().getQuest()->getRaidEnemyMaster();
    battle().setTotalPlayRaidLimitTime(static_cast<float>((boss ? boss->getBattleTimeLimit() : 0) - secondsLeft));
    room().setState(PhotonState::IN_BATTLE);
    return true;
}

void resume(const Report& report)
{
    battle().updateRaidScoreFromRoomProperty();
    battle().setWaitingReconnect(false);
    report(RESUMED);
}

void createRoomFrom(const json_t* raid, const Report& report)
{
    if (!raid)
        return report(FAILED);

    const RoomPropertyEnemyData enemy = readEnemy(raid);
    if (enemy.hp < 1)
        return report(BOSS_DEFEATED);
    if (!catchUpWithClock())
        return report(TIME_OVER);

    const auto onCreated = [report] {
        takeBossFromRoom();
        resume(report);
    };
    const auto onFailed = [report] {
        room().setState(PhotonState::IDLE);
        report(FAILED);
    };
    room().reCreateRaidRoom(onCreated, onFailed, battle().getQuest(), enemy, readPlayers(raid));
}

void askGameServer(const Report& report)
{
    auto request = std::make_shared<GameServerRequest>("raid/battle/status");
    request->addParam("raid_id", battle().getQuest()->getRaidId());
    HttpClient::getInstance()->send(
        request,
        [report](GameServerRequest& answered) {
            createRoomFrom(LazyJSON::getObjectByPath(answered.getResponse().get(), "raid"), report);
        },
        [report](GameServerRequest&) { report(FAILED); });
}

void continueInRoom(const Report& report)
{
    if (room().getRoomProperty().getSize() == 0) {
        room().leaveRoom();
        return askGameServer(report);
    }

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
    const auto fail = [report] { report(FAILED); };
    const auto join = [report, fail] {
        room().joinRaidRoom([report] { continueInRoom(report); }, fail, [report] { askGameServer(report); },
            battle().getQuest()->getRaidId());
    };
    room().connectToPhotonCloud(join, fail);
}

}
