/*
 * Translates a raid's boss, debuffs, hit counts and scores between the battle's types and the
 * tables kept in a room. The write and read functions for single entries are shared by the
 * whole-room functions and by RaidRoomChange, so both produce the same form. Reading limits list
 * lengths and passes names, ids and amounts through the peer helpers, since the values come from
 * other players' clients.
 */
#include "game/battle/room/raid/raidProperties.h"

#include "game/battle/room/RoomKeys.h"
#include "game/battle/room/events/peerValues.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/net/HttpHeaderUtil.h"
#include "game/userdata/UserData.h"

namespace korvan::raidProperties {

using relay::Hashtable;

namespace {

using Key = RoomKeys;

constexpr int MOST_HITS = 1'000'000;
constexpr std::chrono::milliseconds TIME_TO_LIVE{ 600 };

// Entries past LONGEST_LIST are ignored. The span only points into the list, which must therefore
// outlive it.
std::span<const Hashtable::Entry> entriesOf(const Hashtable& list)
{
    return std::span(list.getEntries()).first(std::min(list.getSize(), LONGEST_LIST));
}

Hashtable writeBuff(const std::shared_ptr<BikeBuff>& buff)
{
    // The start time is kept, not the time left, so a reader can work out what remains whenever it
    // reads.
    return writeDebuff({ buff->getSkillComponentId(), buff->getSkillLevel(), buff->getDebuffStartTime() });
}

}

relay::RoomOptions describeRoom(
    const BikeQuest& quest, const RoomPropertyEnemyData& enemy, const RoomPropertyPlayerData& players)
{
    const auto& boss = quest.getRaidEnemyMaster();
    relay::RoomOptions room{ .maxPlayers = boss ? boss->getBattleMemberLimit() : 0,
        .isVisible = false,
        .properties = write(enemy, players),
        .playerTimeToLive = TIME_TO_LIVE,
        .emptyRoomTimeToLive = TIME_TO_LIVE };
    room.properties.merge({
        { Key::pRoomUserIdKey, UserData::getInstance()->getID() },
        { Key::_pRaidIdKey, quest.getRaidId() },
        { Key::_pClientVersionKey, HttpHeaderUtil::getVersionName() },
    });
    return room;
}

RoomPropertyEnemyData getFreshEnemy(const BikeQuest& quest)
{
    // A quest whose enemy has HP phases starts from their total. Otherwise the first enemy's
    // maximum counts, or 0 if there are no enemies.
    if (quest.getQuestMaster()->haveEnemyHpPhase(0))
        return { .hp = quest.getEnemyPhaseTotalHp() };
    return { .hp = quest.getEnemies().empty() ? 0 : quest.getEnemies().front()->getMaxHp() };
}

Hashtable write(const RoomPropertyEnemyData& enemy, const RoomPropertyPlayerData& players)
{
    Hashtable hitCounts;
    for (const auto& [type, hits] : enemy.debuffHitCounts)
        hitCounts.put(static_cast<int>(type), writeHitCount(hits));

    Hashtable scores;
    for (const auto& [userId, score] : players)
        scores.put(userId, writeScore(score));

    return {
        { Key::_pCurrentEnemyHpKey, enemy.hp },
        { Key::_pDebuffListKey, Hashtable::listOf(enemy.debuffs, writeBuff) },
        { Key::_pDebuffHitCountListKey, hitCounts },
        { Key::_pRaidScoreListKey, scores },
    };
}

RoomPropertyEnemyData readEnemy(const Hashtable& properties)
{
    RoomPropertyEnemyData enemy{ .hp = peer::amount(properties.getInt(Key::_pCurrentEnemyHpKey)) };
    for (const RaidDebuff& debuff : readDebuffs(properties.getTable(Key::_pDebuffListKey))) {
        // isRunning must be asked first: it is false when the tables lack the debuff, the case in
        // which createBuff returns null and the call on it would crash.
        if (debuff.isRunning())
            enemy.debuffs.emplace_back(debuff.createBuff())->setupExpiration(debuff.getSecondsLeft());
    }

    for (const auto& entry : entriesOf(properties.getTable(Key::_pDebuffHitCountListKey))) {
        const Hashtable& hits = entry.value.asTable();
        const SkillComponentType type{ hits.getInt(Key::_pDebuffSkillComponentTypeKey) };
        // Counts are held to 0 through MOST_HITS: -5 becomes 0 and 2,000,000 becomes 1,000,000. If
        // a type is listed twice, the later entry wins.
        enemy.debuffHitCounts[type] = { type, std::clamp(hits.getInt(Key::_pDebuffHitCountKey), 0, MOST_HITS) };
    }
    return enemy;
}

RoomPropertyPlayerData readPlayers(const Hashtable& properties)
{
    RoomPropertyPlayerData players;
    for (const auto& entry : entriesOf(properties.getTable(Key::_pRaidScoreListKey))) {
        const RaidScoreInfo score = readScore(entry.value.asTable());
        // Scores are filed under the id inside the entry, not under the list's key. One without an
        // id can't be matched to a player and is dropped, and a repeated id keeps its last score.
        if (!score.userId.empty())
            players[score.userId] = score;
    }
    return players;
}

Hashtable writeScore(const RaidScoreInfo& score)
{
    return { { Key::_pUserIdKey, score.userId }, { Key::_pUserNameKey, score.userName },
        { Key::_pRaidScoreKey, score.score } };
}

RaidScoreInfo readScore(const Hashtable& entry)
{
    return { peer::text(entry.getText(Key::_pUserIdKey)), peer::playerName(entry.getText(Key::_pUserNameKey)),
        peer::amount(entry.getInt(Key::_pRaidScoreKey)) };
}

Hashtable writeDebuff(const RaidDebuff& debuff)
{
    return { { Key::_pDebuffSkillComponentIdKey, debuff.skillComponentId },
        { Key::_pDebuffSkillLevelKey, debuff.skillLevel }, { Key::_pDebuffStartTimeKey, debuff.startTime } };
}

RaidDebuff readDebuff(const Hashtable& entry)
{
    // Level and start time are taken as sent. A level that the tables lack shows up later, when
    // RaidDebuff looks for its period.
    return { peer::text(entry.getText(Key::_pDebuffSkillComponentIdKey)), entry.getInt(Key::_pDebuffSkillLevelKey),
        entry.getInt(Key::_pDebuffStartTimeKey) };
}

std::vector<RaidDebuff> readDebuffs(const Hashtable& list)
{
    // The limit matters to RaidRoomChange::addDebuff too, which compares the size with
    // LONGEST_LIST for equality before it adds one.
    return peer::list(list, LONGEST_LIST, [](const relay::Object& entry) { return readDebuff(entry.asTable()); });
}

Hashtable writeHitCount(const RaidDebuffHitCountInfo& hits)
{
    return { { Key::_pDebuffSkillComponentTypeKey, static_cast<int>(hits.type) },
        { Key::_pDebuffHitCountKey, hits.count } };
}

RaidScoreInfo ownScore(int score)
{
    return { UserData::getInstance()->getID(), UserData::getInstance()->getName(), score };
}

}
