/*
 * Sends what happens to the local player to the others in the room. The send methods pack their
 * arguments into a Hashtable and end in `raise`, which looks up the event's rule for the receivers
 * and the kind of delivery, and does nothing outside a room. Starting a quest differs: the game
 * server is asked first, and its answer is what the room gets. Damage and heals to the shared
 * enemy go out either as a request or, from the room master, as the event itself, in a raid after
 * a RaidRoomChange has been merged.
 */
#include "game/battle/room/PhotonManager.h"

#include "game/Openers.h"
#include "game/base/callIfSet.h"
#include "game/base/saturatingInt.h"
#include "game/base/translated.h"
#include "game/battle/room/RoomConnection.h"
#include "game/battle/room/events/DamageReport.h"
#include "game/battle/room/events/SharedStart.h"
#include "game/battle/room/events/playerDataPayload.h"
#include "game/battle/room/events/userDataPayload.h"
#include "game/battle/room/raid/RaidRoomChange.h"
#include "game/battle/room/raid/raidProperties.h"
#include "game/battle/room/roomLog.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/skills/SkillMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/platform/notifications/LocalNotificationUtil.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"

namespace korvan {

using relay::Hashtable;
using enum RoomEvent;

namespace {

// A guest is a player whose number is above 1; who is master at the moment is not asked. Players
// 1, 2 and 4 give the ids of 2 and 4.
std::vector<std::string> getGuestUserIds(const RoomPlayers::Records& players)
{
    std::vector<std::string> userIds;
    for (const auto& player : players) {
        if (player->playerNr > 1)
            userIds.push_back(player->userId);
    }
    return userIds;
}

// Gives an empty name for an index out of range, an empty slot or a member without a skill. The
// range is tested before the slot is read, so -1 for "none" may be passed as it is.
template <class Members>
std::string getSkillName(const Members& members, int index)
{
    const auto skill =
        index >= 0 && index < std::ssize(members) && members[index] ? members[index]->getSkill() : nullptr;
    return skill ? skill->getName() : "";
}

}

// Being in a room implies a connection, as `getCurrentRoom` gives null without one, so the lines
// after the check may use `connection` freely.
void PhotonManager::raise(RoomEvent event, const Hashtable& payload) const
{
    if (!isInRoom())
        return;

    using enum RoomEventRule::Route;
    const auto code = static_cast<unsigned char>(event);
    // The rule is dereferenced at once, so a new RoomEvent needs its rule before a send method can
    // raise it.
    const RoomEventRule& rule = *RoomEventRule::find(code);
    // TO_OTHERS_UNRELIABLY is the one route that gives up reliable delivery. TO_MASTER names the
    // master's current number as the target, and the remaining routes go to OTHERS: a reliable
    // event to all but the sender is therefore the default.
    connection->client.opRaiseEvent(rule.route != TO_OTHERS_UNRELIABLY, payload, code,
        rule.route == TO_MASTER ? getCurrentRoomMasterNr() : relay::Client::OTHERS);
    // A rule without a tag keeps its event out of the log.
    if (rule.sentTag)
        logger(*rule.sentTag, payload);
}

void PhotonManager::logger(BikeLogTag tag, const relay::Hashtable& payload)
{
    // The payload becomes text only when logging is on, so a disabled log costs no string building
    // per event.
    if (BikeLoggerManager::getInstance()->isEnable())
        roomLog(tag, payload.toString());
}

// Organizing is read from `state`, not from a flag of its own, so a change of `state` must come
// before this call to be seen by the others.
void PhotonManager::sendMyUserData() const
{
    raise(USER_DATA, userDataPayload::write(isReadyOnRoom, state == PhotonState::ORGANIZING));
}

void PhotonManager::sendReadyForRoom(bool isReady)
{
    raise(READY_FOR_ROOM, { { pRoomIsReady, isReady } });
}

void PhotonManager::sendOrganizationForRoom(bool isOrganizing)
{
    raise(ORGANIZATION_FOR_ROOM, { { pRoomIsOrganization, isOrganizing } });
}

void PhotonManager::sendStampOnRoom(const std::string& stampId)
{
    raise(STAMP_ON_ROOM, { { _pStampIdKey, stampId } });
}

// The parts are joined without a separator: user "7", a time printed as 100 and quest "q1" give
// "7100q1". The time makes a later call give another id, so `sendStartQuest` asks once and keeps
// the result in its SharedStart.
std::string PhotonManager::getQuestSessionId(const std::string& questId) const
{
    return fmt::format("{}{}{}", UserData::getInstance()->getID(), Time::now(), questId);
}

// Asks the server first and tells the room second. On success the answer is stored in `start`,
// raised as START_QUEST and then handed to the screen here. On refusal `onFailed` runs and the
// room, already shut before the request went out, is broken up. Outside a room nothing is sent and
// `onFailed` is called at once.
void PhotonManager::sendStartQuest(const std::string& scenarioId, const std::string& chapterId,
    const std::string& sectionId, const std::string& questId, int difficulty, Callback onFailed)
{
    if (!isInRoom())
        return callIfSet(onFailed);

    // The guests are listed at this moment. One who leaves while the request is under way stays in
    // the list.
    SharedStart start{ scenarioId, chapterId, sectionId, questId, getQuestSessionId(questId), difficulty,
        getGuestUserIds(players.getAll()) };
    const auto request = start.makeRequest();
    connection->shutRoom();
    roomLog(BikeLogTag::MULTI_QUEST_START, json::dump(request->getParams()));

    // True only in a room on the very connection that asked. The weak pointer doesn't keep a
    // dropped connection alive, and after a reconnect it no longer equals the current one. A dead
    // one locks to null, which can't match either, because `isInRoom` has already shown that
    // `connection` is not null.
    const auto isStillHere = [this, asking = std::weak_ptr(connection)] {
        return isInRoom() && asking.lock() == connection;
    };
    // The ride is paid for, also when the room has been lost meanwhile.
    const auto onAnswer = [=, this, screen = callbacks](GameServerRequest& answered) mutable {
        LocalNotificationUtil::getInstance()->updateStaminaNotification();
        // The lambda is `mutable` for this line: the answer goes into its own copy of `start`, and
        // both the event and the screen are served from that copy.
        start.response = answered.getResponse();
        if (isStillHere())
            raise(START_QUEST, start.write());
        start.handTo(screen);
    };
    // `onFailed` runs before the room is checked, so whatever it does to the room is taken into
    // account. The room is left and disconnected before the errors are handled.
    HttpClient::getInstance()->send(request, onAnswer, [=, this](GameServerRequest& refused) {
        callIfSet(onFailed);
        if (isStillHere())
            breakUpRoom();
        // The handler ignores its argument, so it leads home whichever value it gets.
        refused.handleErrors([](bool) { openers::returnToHome(); });
    });
}

void PhotonManager::sendReadyForBattle(int battleCount)
{
    raise(READY_FOR_BATTLE, { { _pBattleCountKey, battleCount } });
}

void PhotonManager::sendReadingNovel(bool isReading)
{
    raise(READING_NOVEL, { { _pIsReadingNovelKey, isReading } });
}

void PhotonManager::sendStampOnBikeScene(const std::string& stampId)
{
    raise(STAMP_ON_BIKE_SCENE, { { _pStampIdKey, stampId } });
}

void PhotonManager::sendStampOnResult(const std::string& stampId)
{
    raise(STAMP_ON_RESULT, { { _pStampIdKey, stampId } });
}

void PhotonManager::sendBikeBaloonInfo(int unitIndex, int afIndex, const std::string& skillId, bool isReady,
    bool isSkill, bool isMultiSkill, bool isTransformation)
{
    raise(BIKE_BALOON_INFO,
        { { _pBaloonUnitIndexKey, unitIndex }, { _pBaloonAfIndexKey, afIndex }, { _pSkillIdKey, skillId },
            { _pIsReadyKey, isReady }, { _pIsSkillKey, isSkill }, { _pIsMultiSkillKey, isMultiSkill },
            { _pIsTransformationKey, isTransformation } });
}

// Describes the local party as a PhotonRemotePlayer, the type in which the other players are kept,
// and lets `playerDataPayload` write it. The named initializers must stay in the order in which
// that type declares its fields, or this won't compile.
void PhotonManager::sendPlayerData(int hp, int maxHp, int limitedMaxHp, int chainCount, int totalDamage, bool isFever,
    bool isWaitingEnemyAttack, const std::vector<std::shared_ptr<BikeBuff>>& buffs,
    const std::vector<std::pair<int, SkillState>>& unitSkillWaits, const std::vector<int>& afRemainingCounts,
    float totalPlayTime, MaxChainLimitType maxChainLimitType, float soulGaugeRatio)
{
    PhotonRemotePlayer party{ .hp = hp,
        .maxHp = maxHp,
        .limitedMaxHp = limitedMaxHp,
        .chainCount = chainCount,
        .totalDamage = totalDamage,
        .isFever = isFever,
        .isWaitingEnemyAttack = isWaitingEnemyAttack,
        .soulGaugeRatio = soulGaugeRatio,
        .totalPlayTime = totalPlayTime,
        .maxChainLimitType = maxChainLimitType,
        .afRemainingCounts = afRemainingCounts };
    for (const auto& buff : buffs)
        party.buffs.push_back(playerDataPayload::describe(*buff));
    // The pairs become two parallel lists, so entry i of one belongs to entry i of the other: (3,
    // A) and (0, B) give the counts 3, 0 and the states A, B. Always push to both.
    for (const auto& [count, skillState] : unitSkillWaits) {
        party.skillWaitCounts.push_back(count);
        party.skillWaitStates.push_back(skillState);
    }
    raise(PLAYER_DATA, playerDataPayload::write(party));
}

// The fixed values keep their positions as keys: a map of 0 to 5 and 2 to 8 is sent with the keys
// 0 and 2, and position 1 is simply absent. The component indexes go as a plain list, in which
// order alone counts.
void PhotonManager::sendQueueSkill(
    int unitIndex, const std::vector<int>& componentIndexes, const std::map<int, int>& fixValues, bool isTransformation)
{
    Hashtable values;
    for (const auto& [position, value] : fixValues)
        values.put(position, value);
    raise(QUEUE_SKILL,
        { { _pUnitIndexKey, unitIndex }, { _pIsTransformationKey, isTransformation },
            { _pSkillComponentIndexKey, Hashtable::listOf(componentIndexes) }, { _pMultiSkillFixValueKey, values } });
}

void PhotonManager::sendTransformation(int unitIndex, bool isTransformation)
{
    raise(TRANSFORMATION, { { _pUnitIndexKey, unitIndex }, { _pIsTransformationKey, isTransformation } });
}

// The payload is empty, as the event code says it all.
void PhotonManager::sendEndWaitingEnemyAttack()
{
    raise(END_WAITING_ENEMY_ATTACK, {});
}

void PhotonManager::sendTopInfo(TopInfoType type)
{
    raise(TOP_INFO, { { _pTopInfoTypeKey, static_cast<int>(type) } });
}

void PhotonManager::sendQuestEndInfo(const std::string& rewardJson, int multiSkillCount, int maxChain, bool isNoMiss)
{
    raise(QUEST_END,
        { { _pQuestRewardKey, rewardJson }, { _pMultiSkillCountKey, multiSkillCount }, { _pMaxChainKey, maxChain },
            { _pIsNoMissKey, isNoMiss } });
}

// The score is sent in two forms: `raidScore` inside the report, and the record that `ownScore`
// makes of it, merged into the same payload.
void PhotonManager::sendDealsDamageToEnemyRequest(DamageType type, int damage, bool isWeakPoint, int unitIndex,
    int afIndex, int battleCount, const std::string& skillId, int raidScore, int phaseNum)
{
    Hashtable payload =
        DamageReport{ type, damage, isWeakPoint, unitIndex, afIndex, battleCount, skillId, raidScore, phaseNum }
            .write();
    payload.merge(raidProperties::writeScore(raidProperties::ownScore(raidScore)));
    raise(DAMAGE_REQUEST, payload);
}

// In a raid, the enemy's HP and the master's score are merged into the room before the event is
// raised. That score comes from BikeState, so there is no score parameter, and the event itself
// carries 0 as `raidScore`. The master's own number is given as the dealer.
void PhotonManager::sendDealsDamageToEnemyFromRoomMaster(DamageType type, int damage, bool isWeakPoint, int unitIndex,
    int afIndex, int battleCount, const std::string& skillId, int phaseNum)
{
    if (isRaid) {
        const int score = BikeState::getInstance()->getRaidScore();
        RaidRoomChange().takeEnemyHp().setScore(raidProperties::ownScore(score)).merge();
    }
    sendDealsDamageToEnemy(
        type, damage, isWeakPoint, getCurrentRoomMasterNr(), unitIndex, afIndex, battleCount, skillId, 0, phaseNum);
}

// The dealer's number is put beside the report under a key of its own; a DAMAGE_REQUEST carries no
// such key from here.
void PhotonManager::sendDealsDamageToEnemy(DamageType type, int damage, bool isWeakPoint, int playerNr, int unitIndex,
    int afIndex, int battleCount, const std::string& skillId, int raidScore, int phaseNum)
{
    Hashtable payload =
        DamageReport{ type, damage, isWeakPoint, unitIndex, afIndex, battleCount, skillId, raidScore, phaseNum }
            .write();
    payload.put(_pPlayerNrKey, playerNr);
    raise(DAMAGE, payload);
}

void PhotonManager::sendDealsHealToEnemyRequest(int heal, int phaseNum)
{
    raise(HEAL_REQUEST, { { _pHealValueKey, heal }, { _pPhaseNumKey, phaseNum } });
}

// Unlike damage, a heal leaves the score alone: in a raid only the enemy's HP is merged before the
// event.
void PhotonManager::sendDealsHealToEnemyFromRoomMaster(int heal, int phaseNum)
{
    if (isRaid)
        RaidRoomChange().takeEnemyHp().merge();
    sendDealsHealToEnemy(heal, getCurrentRoomMasterNr(), phaseNum);
}

void PhotonManager::sendDealsHealToEnemy(int heal, int playerNr, int phaseNum)
{
    raise(HEAL, { { _pHealValueKey, heal }, { _pPlayerNrKey, playerNr }, { _pPhaseNumKey, phaseNum } });
}

void PhotonManager::sendEnemyDead(int battleCount, int phaseNum)
{
    raise(ENEMY_DEAD, { { _pBattleCountKey, battleCount }, { _pPhaseNumKey, phaseNum } });
}

// The master writes a zero score into the room directly, while a guest raises an event for it.
// Both then announce that they have joined.
void PhotonManager::initializeSelfRaidScore()
{
    if (isRoomMaster())
        RaidRoomChange().setScore(raidProperties::ownScore(0)).merge();
    else
        sendInitializeRaidScore();
    sendJoinRaidActivity();
}

// Carries only who the player is, with no score, since a start from zero is what the event means.
void PhotonManager::sendInitializeRaidScore()
{
    const UserData& user = *UserData::getInstance();
    raise(RAID_INITIALIZE_SCORE, { { _pUserIdKey, user.getID() }, { _pUserNameKey, user.getName() } });
}

void PhotonManager::sendJoinRaidActivity()
{
    raise(RAID_ACTIVITY,
        { { _pRaidActivityKey, translated("{}がバトルに参加しました", UserData::getInstance()->getName()) } });
}

// Unpacks the buff for the overload below. The skill's name comes from the unit if there is one,
// else from the artifact: unit index 2 names the skill of unit 2, while -1 with artifact index 0
// names that of artifact 0. With both at -1 the name is empty.
void PhotonManager::sendRaidDebuff(const std::shared_ptr<BikeBuff>& debuff, int raidScore)
{
    const BikeState& battle = *BikeState::getInstance();
    const int unitIndex = debuff->getUnitIndex();
    const int afIndex = debuff->getAfIndex();
    sendRaidDebuff(unitIndex, afIndex, debuff->getSkillComponentId(), debuff->getSkillLevel(),
        debuff->getUnitSkillComponentType(), debuff->getExpireType(), saturatingInt(debuff->getExpiration()), raidScore,
        unitIndex >= 0 ? getSkillName(battle.getUnits(), unitIndex) : getSkillName(battle.getAfs(), afIndex));
}

void PhotonManager::sendRaidDebuff(int, int, const std::string& skillComponentId, int skillLevel,
    SkillComponentType componentType, SkillPeriodType periodType, int expiration, int raidScore,
    const std::string& skillName)
{
    // Built once, so that the room's properties and the event carry the same time for this debuff.
    const RaidDebuff debuff{ skillComponentId, skillLevel, static_cast<int>(Time::now()) };
    const RaidScoreInfo score = raidProperties::ownScore(raidScore);
    // Only the master merges the debuff, its hit count and the score into the room; the event
    // below is raised by master and guest alike.
    if (isRoomMaster())
        RaidRoomChange().addDebuff(debuff, periodType).countDebuffHit(componentType).setScore(score).merge();

    Hashtable payload{ { _pDebuffExpirationKey, expiration }, { _pDebuffSkillNameKey, skillName } };
    payload.merge(raidProperties::writeDebuff(debuff));
    payload.merge(raidProperties::writeScore(score));
    raise(RAID_DEBUFF, payload);
}

}
