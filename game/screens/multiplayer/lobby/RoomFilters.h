#pragma once

#include <map>
#include <string>

namespace korvan {

// The kinds of quests, and the places of the list of messages, by which the lobby's rooms are filtered.
enum RoomFilterType {
    ROOM_FILTER_STORY,
    ROOM_FILTER_INVASION,
    ROOM_FILTER_SPECIAL,
    ROOM_FILTER_ADVENT123,
    ROOM_FILTER_ADVENT45,
    ROOM_FILTER_ADVENT_MORE,
    ROOM_FILTER_MESSAGE1 = 1000,
    ROOM_FILTER_MESSAGE10 = 1009,
};

// The filters as the player has set them on this device. Every call reads them afresh.
struct RoomFilters {
    static constexpr int QUEST_KINDS = 6;
    static constexpr int MESSAGE_SLOTS = 10;

    // The room message that a place offers, or "" for an empty place: the text table chooses them.
    static std::string getOfferedMessageId(int slot);

    // The keys in the device's settings; "" for an empty place.
    static std::string generateFilerKey(RoomFilterType type);
    static std::string generateMessageKey(const std::string& messageId);

    static bool getActiveFilterQuest(const std::string& key);
    static std::string getActiveFilterRoomMessageId(const std::string& key);
    static void setQuestFilter(RoomFilterType type, bool isOn);
    static void setMessageFilter(const std::string& messageId, bool isOn);

    static std::map<RoomFilterType, bool> getQuestFilterTypeMap();
    // The id of the message, or "" while the filter is off.
    static std::map<RoomFilterType, std::string> getMessageFilterTypeMap();
    static bool isActiveQuestFilter();
    static bool isActiveMessageFilter();
};

}
