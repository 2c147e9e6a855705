/*
 * Creates, joins, leaves and breaks up rooms, and gives the rest of PhotonManager its view of the
 * current one. Creating and joining only start an operation: if it is accepted, the callbacks wait
 * in `connection->operation` and `state` becomes ENTERING_ROOM, otherwise `onFailed` is called at
 * once. The getters can be called at any time; without a room they give null, false, 0 or an empty
 * table.
 */
#include "game/battle/room/PhotonManager.h"

#include "game/base/Random.h"
#include "game/base/callIfSet.h"
#include "game/battle/room/RoomConnection.h"
#include "game/battle/room/leaderProperties.h"
#include "game/battle/room/lobby/orderForLobby.h"
#include "game/battle/room/roomLog.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/master/quests/QuestMaster.h"
#include "game/userdata/quests/QuestBook.h"
#include "game/userdata/quests/recallDifficulty.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

namespace {

constexpr int MAX_PLAYERS = 3;
constexpr int HIGHEST_ROOM_NUMBER = 99999;
constexpr int NO_DIFFICULTY = -1;
// Lives as long as the program, because the getters below return a reference to it when there is
// no room.
const relay::Hashtable NO_PROPERTIES;

// A recalled level of 2 stays 2. An unknown quest, one without difficulties or a level of 0 all
// become -1.
int settleDifficulty(const std::string& questId)
{
    const auto quest = QuestMaster::get(questId);
    const auto levels = quest ? quest->getQuestDifficultyMaster() : nullptr;
    const int level = levels ? recallDifficulty(questId, levels->getDifficultyList()) : 0;
    return level > 0 ? level : NO_DIFFICULTY;
}

// True while the quest is in the player's book but not yet cleared. A quest missing from the book
// gives false.
bool paysAssistBonus(const std::string& questId)
{
    const auto book = QuestBook::get(questId);
    return book && book->getStatus() != QuestBook::STATUS_CLEARED;
}

// Draws again until no room in `taken` has the name. Numbers are padded to five digits, so 42
// becomes "00042", and a room must be looked up with its zeros.
std::string drawRoomName(const std::vector<relay::RoomInfo>& taken)
{
    std::string name;
    do
        name = fmt::format("{:05}", Random::getInstance()->getRandomInt(1, HIGHEST_ROOM_NUMBER));
    while (std::ranges::count(taken, name, &relay::RoomInfo::name) > 0);
    return name;
}

}

std::vector<relay::RoomInfo> PhotonManager::getRoomList() const
{
    return connection ? connection->roomList : std::vector<relay::RoomInfo>();
}

void PhotonManager::updateRoomList()
{
    if (connection)
        connection->roomList = orderForLobby(connection->client.getRoomList());
}

// False only if a listed room has that name and its quest is not in the player's book. A room that
// isn't listed gives true, so this doesn't prove that the room exists.
bool PhotonManager::canJoinQuest(const std::string& roomName) const
{
    return !connection || std::ranges::none_of(connection->roomList, [&](const relay::RoomInfo& room) {
        return room.name == roomName && !QuestBook::get(room.properties.getText(pRoomQuestKey));
    });
}

void PhotonManager::createRoom(Callback onCreated, Callback onFailed, const std::string& scenarioId,
    const std::string& chapterId, const std::string& sectionId, const std::string& questId,
    const std::string& roomMessageId, bool isPublic)
{
    if (!connection || !connection->isConnected)
        return callIfSet(onFailed);

    const UserData& user = *UserData::getInstance();
    relay::RoomOptions options{ .maxPlayers = MAX_PLAYERS, .properties = describeLeader() };
    options.properties.merge({
        { pRoomUserIdKey, user.getID() }, { pRoomMasterNameKey, user.getName() },
        { pRoomUserRankKey, static_cast<int>(user.getLevel()) }, { pRoomScenarioKey, scenarioId },
        { pRoomChapterKey, chapterId }, { pRoomSectionKey, sectionId }, { pRoomQuestKey, questId },
        { pRoomDifficultyKey, settleDifficulty(questId) }, { pRoomMessageIdKey, roomMessageId },
        { pRoomIsAssistBonusKey, paysAssistBonus(questId) },
        { pRoomIsPublicKey, isPublic }, // a private room is visible too, so that its number finds it
    });
    // All properties set so far are listed for the lobby, so add new ones above this loop. Their
    // keys must be strings: `std::get` throws on another kind.
    for (const auto& property : options.properties.getEntries())
        options.listedKeys.push_back(std::get<std::string>(property.key));
    // The choice is remembered even if creating the room fails below.
    UserSettings::setIsMultiplayRoomPublic(isPublic);

    // Checks the client's own list, which may be newer than the copy that `updateRoomList` made.
    const std::string name = drawRoomName(connection->client.getRoomList());
    if (!connection->client.opCreateRoom(name, options))
        return callIfSet(onFailed);
    connection->operation = { std::move(onCreated), std::move(onFailed) };
    state = PhotonState::ENTERING_ROOM;
    roomLog(BikeLogTag::ROOM_CREATED, name);
}

void PhotonManager::joinRoom(Callback onJoined, Callback onFailed, const std::string& roomName)
{
    if (!connection || !connection->client.opJoinRoom(roomName))
        return callIfSet(onFailed);

    connection->operation = { std::move(onJoined), std::move(onFailed) };
    state = PhotonState::ENTERING_ROOM;
    roomLog(BikeLogTag::ROOM_CREATED, roomName);
    roomLog(BikeLogTag::ROOM_JOINED, roomName);
}

void PhotonManager::leaveRoom()
{
    if (!isInRoom())
        return;
    roomLog(BikeLogTag::ROOM_LEFT);
    BattleResultManager::getInstance()->disconnect();
    connection->client.opLeaveRoom();
}

// The order matters: `raise` and `leaveRoom` do nothing outside a room, so the guests are told
// first, then the room is left, and the connection is dropped last.
void PhotonManager::breakUpRoom()
{
    if (!isInRoom())
        return;
    roomLog(BikeLogTag::ROOM_DISBANDED);
    connection->shutRoom();
    raise(RoomEvent::BREAK_UP_ROOM, {});
    leaveRoom();
    dissConnect();
}

relay::Room* PhotonManager::getCurrentRoom() const
{
    return connection ? connection->client.getCurrentlyJoinedRoom() : nullptr;
}

bool PhotonManager::isInRoom() const
{
    return getCurrentRoom() != nullptr;
}

// Without a connection both numbers are 0 and would match, hence the check for a room.
bool PhotonManager::isRoomMaster() const
{
    return isInRoom() && getCurrentRoomMasterNr() == getLocalPlayerNr();
}

int PhotonManager::getCurrentRoomMasterNr() const
{
    return isInRoom() ? getCurrentRoom()->getMasterClientID() : 0;
}

int PhotonManager::getCurrentRoomMemberCount() const
{
    return isInRoom() ? getCurrentRoom()->getPlayerCount() : 0;
}

int PhotonManager::getLocalPlayerNr() const
{
    return connection ? connection->client.getLocalPlayerNr() : 0;
}

const relay::Hashtable& PhotonManager::getRoomProperty() const
{
    return isInRoom() ? getCurrentRoom()->getCustomProperties() : NO_PROPERTIES;
}

const relay::Hashtable& PhotonManager::getRoomOffer() const
{
    return isInRoom() ? connection->offer : NO_PROPERTIES;
}

void PhotonManager::mergeRoomProperty(const relay::Hashtable& properties) const
{
    if (isInRoom())
        getCurrentRoom()->mergeCustomProperties(properties);
}

// The event carries no value, so the new setting is merged into the room's properties before it is
// raised.
void PhotonManager::setRoomIsPublic(bool isPublic)
{
    if (!isInRoom())
        return;
    getCurrentRoom()->setIsVisible(isPublic);
    UserSettings::setIsMultiplayRoomPublic(isPublic);
    mergeRoomProperty({ { pRoomIsPublicKey, isPublic } });
    raise(RoomEvent::ROOM_PUBLIC, {});
}

}
