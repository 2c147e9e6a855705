/*
 * Drops rooms whose quest is missing, is the tutorial or isn't in the player's book, then sorts
 * the rest by band. The shuffle has to come before the sort: being stable, the sort keeps that
 * random order within a band.
 */
#include "game/battle/room/lobby/orderForLobby.h"

#include "game/battle/room/RoomKeys.h"
#include "game/userdata/quests/QuestBook.h"

#include <random>

namespace korvan {

namespace {

constexpr long LEVEL_BANDS[] = { 10, 20, 40, 60, 80, 100, 200, 300, 400 };

bool isOutOfReach(const relay::RoomInfo& room)
{
    const std::string& questId = room.properties.getText(RoomKeys::pRoomQuestKey);
    return questId.empty() || questId == UserData::MULTIPLAY_TUTORIAL_QUEST_ID || !QuestBook::get(questId);
}

}

std::vector<relay::RoomInfo> orderForLobby(std::vector<relay::RoomInfo> rooms)
{
    const UserData& user = *UserData::getInstance();
    const long level = user.getLevel();
    const bool hasBonusLeft = user.getMultiQuestAssistBonusCurrentCount() < user.getMultiQuestAssistBonusMaxCount();
    const auto bandOf = [&](const relay::RoomInfo& room) -> long {
        if (hasBonusLeft && room.properties.getBool(RoomKeys::pRoomIsAssistBonusKey))
            return -1;
        const long distance = std::abs(room.properties.getInt(RoomKeys::pRoomUserRankKey) - level);
        // The band is the first limit not below the distance: 10 gives 0, 11 gives 1 and 401 gives
        // 9, behind all limits. Bonus rooms use -1 to come before them.
        return std::ranges::lower_bound(LEVEL_BANDS, distance) - LEVEL_BANDS;
    };

    std::erase_if(rooms, isOutOfReach);
    std::ranges::shuffle(rooms, std::mt19937(std::random_device()()));
    std::ranges::stable_sort(rooms, {}, bandOf);
    return rooms;
}

}
