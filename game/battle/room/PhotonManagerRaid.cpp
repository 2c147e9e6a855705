/*
 * Opens and joins raid rooms, and keeps the local player's score and debuffs known in them. The
 * enemy's state and the players' scores live in the room's custom properties, which is why a room
 * can be made again from saved values. Callbacks are stored on the connection once an operation
 * has been accepted, to await its outcome. For scores and debuffs, the master merges changes into
 * the room itself, while guests rely on events.
 */
#include "game/battle/room/PhotonManager.h"

#include "game/base/callIfSet.h"
#include "game/base/saturatingInt.h"
#include "game/base/translated.h"
#include "game/battle/room/RoomConnection.h"
#include "game/battle/room/raid/RaidRoomChange.h"
#include "game/battle/room/raid/raidProperties.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/master/skills/SkillMaster.h"
#include "game/net/HttpHeaderUtil.h"
#include "game/userdata/clock/Time.h"

namespace korvan {

namespace {

// Used both for a player who has dropped out and for a room left empty.
constexpr std::chrono::milliseconds TIME_TO_LIVE{ 600 };

// With HP phases, the total over the phases counts; otherwise the first enemy's maximum does. A
// quest without enemies gives 0.
int getFullHp(const BikeQuest& quest)
{
    if (quest.getQuestMaster()->haveEnemyHpPhase(0))
        return quest.getEnemyPhaseTotalHp();
    return quest.getEnemies().empty() ? 0 : quest.getEnemies().front()->getMaxHp();
}

template <class Members>
std::string getSkillName(const Members& members, int index)
{
    const auto skill =
        index >= 0 && index < std::ssize(members) && members[index] ? members[index]->getSkill() : nullptr;
    return skill ? skill->getFbsSkillMaster().name() : "";
}

}

// A new raid room is a re-created one whose enemy has full HP and whose player data is empty.
void PhotonManager::createRaidRoom(Callback onCreated, Callback onFailed, const std::shared_ptr<BikeQuest>& quest)
{
    reCreateRaidRoom(std::move(onCreated), std::move(onFailed), quest, { .hp = getFullHp(*quest) }, {});
}

// The room takes the raid's id as its name and is not visible, so others have to join it by that
// name through `joinRaidRoom`. The enemy and player data are in its properties from the start,
// leaving no moment in which a joiner could find them missing.
void PhotonManager::reCreateRaidRoom(Callback onCreated, Callback onFailed, const std::shared_ptr<BikeQuest>& quest,
    const RoomPropertyEnemyData& enemy, const RoomPropertyPlayerData& players)
{
    const auto& boss = quest->getRaidEnemyMaster();
    // Without a boss the limit passed is 0.
    relay::RoomOptions options{ .maxPlayers = boss ? boss->getBattleMemberLimit() : 0,
        .isVisible = false,
        .properties = raidProperties::write(enemy, players),
        .playerTimeToLive = TIME_TO_LIVE,
        .emptyRoomTimeToLive = TIME_TO_LIVE };
    options.properties.merge({
        { pRoomUserIdKey, UserData::getInstance()->getID() },
        { _pRaidIdKey, quest->getRaidId() },
        { _pClientVersionKey, HttpHeaderUtil::getVersionName() },
    });

    // A false result means that the operation was not accepted, so `onFailed` is called right
    // away. The callbacks are moved only after this check; moving them earlier would leave
    // `onFailed` empty here.
    if (!connection || !connection->client.opCreateRoom(quest->getRaidId(), options))
        return callIfSet(onFailed);
    connection->raidCreation = { std::move(onCreated), std::move(onFailed) };
}

// `raidJoin` and `raidState` change only once the join has been accepted. A refused one leaves
// both as they were.
void PhotonManager::joinRaidRoom(Callback onJoined, Callback onFailed, Callback onNotFound, const std::string& roomName)
{
    if (!connection || !connection->client.opJoinRoom(roomName))
        return callIfSet(onFailed);
    connection->raidJoin = { std::move(onJoined), std::move(onFailed), std::move(onNotFound) };
    raidState = 1;
}

// Outside a room this reads an empty table, as `getRoomProperty` never fails.
RoomPropertyEnemyData PhotonManager::getRoomPropertyEnemyData() const
{
    return raidProperties::readEnemy(getRoomProperty());
}

RoomPropertyPlayerData PhotonManager::getRoomPropertyPlayerData() const
{
    return raidProperties::readPlayers(getRoomProperty());
}

bool PhotonManager::existsSelfRaidScore() const
{
    return getRoomPropertyPlayerData().contains(UserData::getInstance()->getID());
}

// Looks in a copy read from the properties, so nothing in the room changes. Ask
// `existsSelfRaidScore` first to learn whether the player has an entry.
int PhotonManager::getSelfRaidScore() const
{
    return getRoomPropertyPlayerData()[UserData::getInstance()->getID()].score;
}

// A guest can't rely on the score being there when this returns, as it has only been asked for by
// event. For the master it is merged directly.
void PhotonManager::initializeSelfRaidScore()
{
    if (isRoomMaster())
        RaidRoomChange().setScore(raidProperties::ownScore(0)).merge();
    else
        sendInitializeRaidScore();
    sendJoinRaidActivity();
}

void PhotonManager::sendInitializeRaidScore()
{
    const UserData& user = *UserData::getInstance();
    raise(RoomEvent::RAID_INITIALIZE_SCORE, { { _pUserIdKey, user.getID() }, { _pUserNameKey, user.getName() } });
}

void PhotonManager::sendJoinRaidActivity()
{
    raise(RoomEvent::RAID_ACTIVITY,
        { { _pRaidActivityKey, translated("{}がバトルに参加しました", UserData::getInstance()->getName()) } });
}

// The unit index decides where the skill's name is looked up: 0 or more means the units, below 0
// the artifacts. `getSkillName` checks the index itself, so an artifact index of -1 just yields an
// empty name.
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
    const RaidDebuff debuff{ skillComponentId, skillLevel, static_cast<int>(Time::getInstance()->getCurrentTime()) };
    const RaidScoreInfo score = raidProperties::ownScore(raidScore);
    // The master doesn't depend on its own event: it merges the debuff, the hit and the score
    // here, then raises the same debuff and score for the others.
    if (isRoomMaster())
        RaidRoomChange().addDebuff(debuff, periodType).countDebuffHit(componentType).setScore(score).merge();

    relay::Hashtable payload{ { _pDebuffExpirationKey, expiration }, { _pDebuffSkillNameKey, skillName } };
    payload.merge(raidProperties::writeDebuff(debuff));
    payload.merge(raidProperties::writeScore(score));
    raise(RoomEvent::RAID_DEBUFF, payload);
}

}
