/*
 * Builds the options for a new three-player room from the local player, the deck's leader and the
 * chosen quest, and reads a leader back from a room's properties. The leader's entries form the
 * base table, the room's own are merged into it, and the keys of the result are then listed.
 * orderForLobby later relies on the quest, host level and assist bonus written here.
 */
#include "game/battle/room/lobby/lobbyProperties.h"

#include "game/battle/room/RoomKeys.h"
#include "game/battle/room/events/unitFields.h"
#include "game/master/quests/QuestMaster.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/Deck.h"
#include "game/userdata/quests/QuestBook.h"
#include "game/userdata/quests/recallDifficulty.h"

namespace korvan::lobbyProperties {

namespace {

using Key = RoomKeys;

constexpr int MAX_PLAYERS = 3;
constexpr int NO_DIFFICULTY = -1;

// An unknown quest, one without difficulties and a recalled level of 0 all end as NO_DIFFICULTY,
// so the property is either above 0 or exactly -1.
int settleDifficulty(const std::string& questId)
{
    const auto quest = QuestMaster::get(questId);
    const auto levels = quest ? quest->getQuestDifficultyMaster() : nullptr;
    const int level = levels ? recallDifficulty(questId, levels->getDifficultyList()) : 0;
    return level > 0 ? level : NO_DIFFICULTY;
}

// The quest must be in the player's own book and not yet cleared in this scenario. A quest that
// the book lacks pays nothing.
bool paysAssistBonus(const std::string& scenarioId, const std::string& questId)
{
    return QuestBook::get(questId) && !QuestBook::isClearedIn(scenarioId, questId);
}

UnitKeys getLeaderKeys()
{
    return { .masterId = std::string(Key::pRoomUnitMasterIdKey),
        .level = std::string(Key::pRoomUnitLevelKey),
        .skillLevel = std::string(Key::pRoomUnitSkillLevelKey),
        .limitBreakRank = std::string(Key::pRoomUnitLimitBreakRankKey),
        .abilityIds = std::string(Key::pRoomAbilityMasterIdListKey),
        .abilityLevels = std::string(Key::pRoomAbilityLevelListKey) };
}

}

relay::RoomOptions describeRoom(const std::string& scenarioId, const std::string& chapterId,
    const std::string& sectionId, const std::string& questId, const std::string& roomMessageId, bool isPublic)
{
    const UserData& user = *UserData::getInstance();
    relay::RoomOptions room{ .maxPlayers = MAX_PLAYERS, .properties = describeLeader() };
    room.properties.merge({
        { Key::pRoomUserIdKey, user.getID() },
        { Key::pRoomMasterNameKey, user.getName() },
        { Key::pRoomUserRankKey, static_cast<int>(user.getLevel()) },
        { Key::pRoomScenarioKey, scenarioId },
        { Key::pRoomChapterKey, chapterId },
        { Key::pRoomSectionKey, sectionId },
        { Key::pRoomQuestKey, questId },
        { Key::pRoomDifficultyKey, settleDifficulty(questId) },
        { Key::pRoomMessageIdKey, roomMessageId },
        { Key::pRoomIsAssistBonusKey, paysAssistBonus(scenarioId, questId) },
        { Key::pRoomIsPublicKey, isPublic },
    });
    // This must come after the merge, or the keys added there would be left out of the list.
    // std::get throws for a key that isn't text, so a number can't be used as a room property key
    // here.
    for (const auto& property : room.properties.getEntries())
        room.listedKeys.push_back(std::get<std::string>(property.key));
    return room;
}

relay::Hashtable describeLeader()
{
    relay::Hashtable properties;
    if (const auto leader = UserData::getInstance()->getCurrentDeck().getUnit(Deck::LEADER))
        putUnit(properties, getLeaderKeys(), *leader);
    return properties;
}

std::shared_ptr<Unit2> readLeader(const relay::Hashtable& roomProperties)
{
    return readUnit(roomProperties, getLeaderKeys());
}

}
