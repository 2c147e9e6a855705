#pragma once

#include "game/battle/room/PhotonManagerCallbacks.h"
#include "game/battle/room/PhotonState.h"
#include "game/battle/room/RoomKeys.h"
#include "game/battle/room/RoomPlayers.h"
#include "game/battle/room/RoomPropertyData.h"

namespace relay {
class Hashtable;
class Room;
struct RoomInfo;
}

namespace korvan {

class BikeQuest;
struct RoomConnection;
enum class BikeLogTag;
enum class DamageType;
enum class RoomEvent : unsigned char;
enum class SkillPeriodType;

// The room client, through which up to three players share a run, or many a raid. It lives on the engine thread, where
// all its callbacks arrive between frames. Unconnected it owns no socket and no task: every question is answered with
// 0, false or nothing, and what is sent goes nowhere. See docs/rooms.md.
class PhotonManager : public RoomKeys {
public:
    using Callback = std::function<void()>;

    static PhotonManager* getInstance();

    // Only the first name counts. Players meet only those whose name begins with the same three parts.
    static void setPhotonVersionName(std::string name);

    // The connection. Every one starts from a `reset`, which also empties `callbacks`.

    void connectToPhotonCloud(Callback onConnected, Callback onFailed);
    void updatePhoton(float seconds); // the connection schedules it
    void dissConnect();
    void reset();

    // Reacts to the first failure of a connection: a quest goes on alone, a raid offers to reconnect, and anything
    // else is disconnected.
    void errorReturn(TopInfoType reason);
    void showRaidReconnectDialog();

    PhotonState getState() const { return state; }
    void setState(PhotonState value) { state = value; }
    int getRaidState() const { return raidState; } // 1 while a raid's room is being joined, or the raid is lost
    void setRaidState(int value) { raidState = value; }
    bool getIsRaid() const { return isRaid; }
    void setIsRaid(bool value) { isRaid = value; }
    bool getIsReadyOnRoom() const { return isReadyOnRoom; }
    void setIsReadyOnRoom(bool value) { isReadyOnRoom = value; }

    // The lobby

    std::vector<relay::RoomInfo> getRoomList() const; // bonus rooms first, then by the nearness of the host's level
    void updateRoomList();
    bool canJoinQuest(const std::string& roomName) const;

    // Into a room and out of it

    void createRoom(Callback onCreated, Callback onFailed, const std::string& scenarioId, const std::string& chapterId,
        const std::string& sectionId, const std::string& questId, const std::string& roomMessageId, bool isPublic);
    // Has succeeded only when the room's creator has said who they are.
    void joinRoom(Callback onJoined, Callback onFailed, const std::string& roomName);
    void createRaidRoom(Callback onCreated, Callback onFailed, const std::shared_ptr<BikeQuest>& quest);
    void reCreateRaidRoom(Callback onCreated, Callback onFailed, const std::shared_ptr<BikeQuest>& quest,
        const RoomPropertyEnemyData& enemy, const RoomPropertyPlayerData& scores);
    void joinRaidRoom(Callback onJoined, Callback onFailed, Callback onNotFound, const std::string& roomName);
    void leaveRoom();
    void breakUpRoom(); // for everybody

    // The joined room

    bool isInRoom() const;
    bool isRoomMaster() const;
    relay::Room* getCurrentRoom() const;
    int getCurrentRoomMasterNr() const;
    int getCurrentRoomMemberCount() const;
    int getLocalPlayerNr() const;
    const relay::Hashtable& getRoomProperty() const; // which any member can change
    // The same as the room's creator has written them, or as a guest found them: what to ride, and on which terms.
    const relay::Hashtable& getRoomOffer() const;
    void mergeRoomProperty(const relay::Hashtable& properties) const;
    void setRoomIsPublic(bool isPublic);

    // The other players. A raid keeps no records of them.

    const RoomPlayers::Records& getRemotePlayers() const { return players.getAll(); }
    std::shared_ptr<PhotonRemotePlayer> getRemotePlayer(int playerNr) const { return players.find(playerNr); }
    void pushRemotePlayer(std::shared_ptr<PhotonRemotePlayer> player) { players.push(player); }
    void updateRemotePlayer(std::shared_ptr<PhotonRemotePlayer> player) { players.update(player); }
    void removeRemotePlayer(std::shared_ptr<PhotonRemotePlayer> player) { players.remove(player->playerNr); }
    // 1 to 3: the rank of the number among those of all players; -1 for a stranger's.
    int getPlayerIndex(int playerNr) const { return players.getIndex(playerNr, getLocalPlayerNr()); }
    int getPlayerIndex() const { return getPlayerIndex(getLocalPlayerNr()); }
    bool allRemotePlayersReadyForBattle(int battleCount) const { return players.areAllReadyForBattle(battleCount); }
    bool allRemotePlayersFinishedQuestEndApi() const { return players.haveAllEndedQuest(); }
    bool isReadingNovelFromRemotePlayers() const { return players.isAnyReadingNovel(); }
    // For a player who keeps the others waiting: the run goes on as if the player had left the room.
    void countAsGone(int playerNr);

    // What a raid's room holds. The first two build their answer anew at each call.

    RoomPropertyEnemyData getRoomPropertyEnemyData() const;
    RoomPropertyPlayerData getRoomPropertyPlayerData() const;
    bool existsSelfRaidScore() const;
    int getSelfRaidScore() const;
    void initializeSelfRaidScore();

    // Events of the room

    void sendMyUserData() const;
    void sendReadyForRoom(bool isReady);
    void sendOrganizationForRoom(bool isOrganizing);
    void sendStampOnRoom(const std::string& stampId);
    // Asks the game server; then every member's `onStartQuest` runs, the sender's too.
    void sendStartQuest(const std::string& scenarioId, const std::string& chapterId, const std::string& sectionId,
        const std::string& questId, int difficulty, Callback onFailed);
    std::string getQuestSessionId(const std::string& questId) const;

    // Events of a run

    void sendReadyForBattle(int battleCount);
    void sendReadingNovel(bool isReading);
    void sendStampOnBikeScene(const std::string& stampId);
    void sendStampOnResult(const std::string& stampId);
    void sendBikeBaloonInfo(int unitIndex, int afIndex, const std::string& skillId, bool isReady, bool isSkill,
        bool isMultiSkill, bool isTransformation);
    void sendPlayerData(int hp, int maxHp, int limitedMaxHp, int chainCount, int totalDamage, bool isFever,
        bool isWaitingEnemyAttack, const std::vector<std::shared_ptr<BikeBuff>>& buffs,
        const std::vector<std::pair<int, SkillState>>& unitSkillWaits, const std::vector<int>& afRemainingCounts,
        float totalPlayTime, MaxChainLimitType maxChainLimitType, float soulGaugeRatio);
    void sendQueueSkill(int unitIndex, const std::vector<int>& componentIndexes, const std::map<int, int>& fixValues,
        bool isTransformation);
    void sendTransformation(int unitIndex, bool isTransformation);
    void sendEndWaitingEnemyAttack();
    void sendTopInfo(TopInfoType type);
    void sendQuestEndInfo(const std::string& rewardJson, int multiSkillCount, int maxChain, bool isNoMiss);

    // The shared enemy. A guest requests, and the room master announces what it has applied.

    void sendDealsDamageToEnemyRequest(DamageType type, int damage, bool isWeakPoint, int unitIndex, int afIndex,
        int battleCount, const std::string& skillId, int raidScore, int phaseNum);
    void sendDealsDamageToEnemyFromRoomMaster(DamageType type, int damage, bool isWeakPoint, int unitIndex, int afIndex,
        int battleCount, const std::string& skillId, int phaseNum);
    void sendDealsDamageToEnemy(DamageType type, int damage, bool isWeakPoint, int playerNr, int unitIndex, int afIndex,
        int battleCount, const std::string& skillId, int raidScore, int phaseNum);
    void sendDealsHealToEnemyRequest(int heal, int phaseNum);
    void sendDealsHealToEnemyFromRoomMaster(int heal, int phaseNum);
    void sendDealsHealToEnemy(int heal, int playerNr, int phaseNum);
    void sendEnemyDead(int battleCount, int phaseNum);

    // Events of a raid

    void sendRaidDebuff(const std::shared_ptr<BikeBuff>& debuff, int raidScore);
    void sendRaidDebuff(int unitIndex, int afIndex, const std::string& skillComponentId, int skillLevel,
        SkillComponentType componentType, SkillPeriodType periodType, int expiration, int raidScore,
        const std::string& skillName);
    void sendJoinRaidActivity();
    void sendInitializeRaidScore();

    // Writes a payload to the battle log.
    static void logger(BikeLogTag tag, const relay::Hashtable& payload);

    void setDealsDamageReceivedCallback(PhotonManagerCallbacks::DamageCallback callback);

    // A screen sets the members that it handles, or assigns a whole record.
    PhotonManagerCallbacks callbacks;

private:
    friend class PhotonListener;

    PhotonManager() = default;
    void raise(RoomEvent event, const relay::Hashtable& payload) const;

    std::shared_ptr<RoomConnection> connection; // null from `reset` to the next connect
    RoomPlayers players;
    PhotonState state = PhotonState::IDLE;
    int raidState = 0;
    bool isRaid = false;
    bool isReadyOnRoom = false;
};

}
