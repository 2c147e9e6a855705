/*
 * Turns the lobby's filters into keys of the device's settings and reads or writes them there,
 * without keeping a copy. A type below ROOM_FILTER_MESSAGE1 is an index into the kinds of quests;
 * from there on it is a slot, whose message the text table names. A quest filter is stored as a
 * flag, a message filter as the message's id or "" when off. The two maps collect the filters
 * through these keys, and the isActive methods search the maps.
 */
#include "game/screens/multiplayer/lobby/RoomFilters.h"

#include "game/base/StringResource.h"
#include "game/master/rooms/RoomMessageMaster.h"
#include "game/userdata/settings/SettingKeys.h"

#include <algorithm>

namespace korvan {

namespace {

// Must keep the order of RoomFilterType, which serves as the index: ROOM_FILTER_ADVENT45 is 4 and
// finds "advent45". The words go into the settings keys, so a changed word no longer finds what
// was stored.
constexpr const char* QUEST_FILTERS[] = { "story", "invasion", "special", "advent123", "advent45", "advent_more" };

std::string nameKey(std::string_view pattern, const std::string& id)
{
    return fmt::format(fmt::runtime(pattern), id);
}

}

std::string RoomFilters::getOfferedMessageId(int slot)
{
    // Slots count from 0, the texts from 1: slot 0 reads message1.
    const std::string id = tableText(fmt::format("dialog_modal74_parts.message{}", slot + 1));
    return RoomMessageMaster::get(id) ? id : "";
}

std::string RoomFilters::generateMessageKey(const std::string& messageId)
{
    return RoomMessageMaster::get(messageId) ? nameKey(settings::ROOM_MESSAGE_FILTER.key, messageId) : "";
}

// Type 1003, for example, is slot 3 and so the text message4.
std::string RoomFilters::generateFilerKey(RoomFilterType type)
{
    return type < ROOM_FILTER_MESSAGE1 ? nameKey(settings::ROOM_QUEST_FILTER.key, QUEST_FILTERS[type])
                                       : generateMessageKey(getOfferedMessageId(type - ROOM_FILTER_MESSAGE1));
}

bool RoomFilters::getActiveFilterQuest(const std::string& key)
{
    return settings::Flag{ key }.get();
}

std::string RoomFilters::getActiveFilterRoomMessageId(const std::string& key)
{
    // An empty place has no key, and its filter counts as off.
    return key.empty() ? "" : settings::Text{ key }.get();
}

void RoomFilters::setQuestFilter(RoomFilterType type, bool isOn)
{
    settings::ROOM_QUEST_FILTER.set(isOn, QUEST_FILTERS[type]);
}

void RoomFilters::setMessageFilter(const std::string& messageId, bool isOn)
{
    if (RoomMessageMaster::get(messageId))
        settings::ROOM_MESSAGE_FILTER.set(isOn ? messageId : "", messageId);
}

std::map<RoomFilterType, bool> RoomFilters::getQuestFilterTypeMap()
{
    std::map<RoomFilterType, bool> filters;
    for (int kind = 0; kind < QUEST_KINDS; ++kind) {
        const auto type = static_cast<RoomFilterType>(kind);
        filters[type] = getActiveFilterQuest(generateFilerKey(type));
    }
    return filters;
}

std::map<RoomFilterType, std::string> RoomFilters::getMessageFilterTypeMap()
{
    std::map<RoomFilterType, std::string> filters;
    for (int slot = 0; slot < MESSAGE_SLOTS; ++slot) {
        const auto type = static_cast<RoomFilterType>(ROOM_FILTER_MESSAGE1 + slot);
        filters[type] = getActiveFilterRoomMessageId(generateFilerKey(type));
    }
    return filters;
}

bool RoomFilters::isActiveQuestFilter()
{
    return std::ranges::any_of(getQuestFilterTypeMap(), [](const auto& filter) { return filter.second; });
}

bool RoomFilters::isActiveMessageFilter()
{
    return std::ranges::any_of(getMessageFilterTypeMap(), [](const auto& filter) { return !filter.second.empty(); });
}

}
