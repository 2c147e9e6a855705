/*
 * Sorts the relay's rooms into friends' rooms and open ones in a single pass. Rooms that the
 * player can't enter drop out first; a friend's room is then listed at once, and the rest must
 * still be public and get past the filters, the bonuses and the limit on their number. Memories
 * and Filters read the player's data and settings once per call and are then asked about one room
 * after another.
 */
#include "game/screens/multiplayer/lobby/listRooms.h"

#include "game/battle/room/RoomKeys.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/master/story/SectionMaster.h"
#include "game/screens/multiplayer/lobby/RoomFilters.h"
#include "game/userdata/quests/QuestBook.h"
#include "game/userdata/quests/UnlockSection.h"

#include <algorithm>

namespace korvan {

namespace {

using Room = relay::RoomInfo;
using Key = RoomKeys;

constexpr size_t MOST_OPEN_ROOMS = 20;
constexpr int SEATS = 3;
constexpr std::string_view STORY_SCENARIOS[] = { ScenarioMaster::VELMORIA_PLEX, ScenarioMaster::ZAVAVEVIRODO_RAROR,
    ScenarioMaster::VELMORIA_PLEX_2, ScenarioMaster::RUZOR_UZ_EDOZO };

// By the memories that the player has gathered.
class Memories {
public:
    // Two hurdles: enough memories, and for the listed story scenarios also a section that the
    // player has unlocked. A section that requires 30 is out of reach with 20 held; with 30 it
    // passes, unless it belongs to such a scenario and is still locked.
    bool canReach(const Room& room) const
    {
        const std::string& scenarioId = room.properties.getText(Key::pRoomScenarioKey);
        const std::string& sectionId = room.properties.getText(Key::pRoomSectionKey);
        // Without a scenario the section isn't looked up, and the room requires no memories.
        const auto section = scenarioId.empty() ? nullptr : getNamed<SectionMaster>(sectionId);
        const int required = section ? section->getRequiredKioku() : 0;
        if (required > held)
            return false;
        const bool isOpenedByHand = required > 0 && unlocked && std::ranges::count(STORY_SCENARIOS, scenarioId);
        return !isOpenedByHand || unlocked->isUnlockSection(sectionId);
    }

private:
    int held = UserData::getInstance()->getKioku();
    std::shared_ptr<UnlockSection> unlocked = UserData::getInstance()->getUnlockSection();
};

// A quest of category OTHER gets a value that Filters doesn't take into its kinds, so it is listed
// only while no filter for quests counts.
RoomFilterType getFilterOf(QuestMaster::CategoryType category)
{
    using enum QuestMaster::CategoryType;
    switch (category) {
    case STORY:
    case SIDE_STORY: return ROOM_FILTER_STORY;
    case SPECIAL: return ROOM_FILTER_SPECIAL;
    case TENSEI: return ROOM_FILTER_INVASION;
    case KOURIN_LOW: return ROOM_FILTER_ADVENT123;
    case KOURIN_HIGH: return ROOM_FILTER_ADVENT45;
    case KOURIN_OTHER: return ROOM_FILTER_ADVENT_MORE;
    case OTHER: break;
    }
    return ROOM_FILTER_MESSAGE1; // which is no kind of quest
}

// Within each of the two groups, any filter that is on lets a room through.
class Filters {
public:
    explicit Filters(bool forAnyQuest)
    {
        for (const auto& [type, isOn] : RoomFilters::getQuestFilterTypeMap()) {
            if (isOn && forAnyQuest)
                kinds.push_back(type);
        }
        for (const auto& [type, messageId] : RoomFilters::getMessageFilterTypeMap()) {
            if (!messageId.empty())
                messageIds.push_back(messageId);
        }
    }

    // An empty group admits everything, but both groups must agree: with story and one message
    // chosen, a story room with another message is left out.
    bool admit(const Room& room, const QuestMaster& quest) const
    {
        return (kinds.empty() || std::ranges::count(kinds, getFilterOf(quest.getCategoryType())))
            && (messageIds.empty() || std::ranges::count(messageIds, room.properties.getText(Key::pRoomMessageIdKey)));
    }

private:
    std::vector<RoomFilterType> kinds;
    std::vector<std::string> messageIds;
};

}

LobbyRooms listRooms(const std::vector<Room>& rooms, const std::string& onlyQuestId)
{
    const UserData* player = UserData::getInstance();
    const std::string ownId = player->getID();
    const int bonusesLeft = player->getMultiQuestAssistBonusMaxCount() - player->getMultiQuestAssistBonusCurrentCount();
    const Memories memories;
    const Filters filters(onlyQuestId.empty());
    int bonusRooms = 0;

    LobbyRooms listed;
    for (const Room& room : rooms) {
        const std::string& hostId = room.properties.getText(Key::pRoomUserIdKey);
        const std::string& questId = room.properties.getText(Key::pRoomQuestKey);
        // One or two players leave a seat free; 0 and 3 do not.
        const bool hasSeat = room.playerCount > 0 && room.playerCount < SEATS;
        if (!hasSeat || hostId == ownId || (!onlyQuestId.empty() && questId != onlyQuestId)
            || questId == UserData::MULTIPLAY_TUTORIAL_QUEST_ID || !QuestBook::get(questId) || !memories.canReach(room))
            continue;
        // Comes before the tests below, so a friend's room is listed even when it is private,
        // filtered out or beyond the limit.
        if (player->hasFriendById(hostId)) {
            listed.ofFriends.push_back(room);
            continue;
        }
        // Goes on instead of stopping at a full list, since friends' rooms may still follow.
        if (listed.open.size() == MOST_OPEN_ROOMS || !room.properties.getBool(Key::pRoomIsPublicKey))
            continue;
        const auto quest = QuestMaster::get(questId);
        if (!quest || !filters.admit(room, *quest))
            continue;
        // Has to be the last test, because it counts: only rooms that would otherwise be listed
        // use up a bonus. With 2 bonuses left the third bonus room is skipped; with none left they
        // are all listed like ordinary rooms.
        if (bonusesLeft > 0 && room.properties.getBool(Key::pRoomIsAssistBonusKey) && ++bonusRooms > bonusesLeft)
            continue;
        listed.open.push_back(room);
    }
    return listed;
}

}
