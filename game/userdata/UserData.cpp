#include "game/userdata/UserData.h"

#include "engine/dispatch/Group.h"
#include "game/userdata/player/UserInfoDAO.h"
#include "game/userdata/rows/isOfRankings.h"

#include <algorithm>

namespace korvan {

namespace {
using Types = UserDataTypes;

constexpr char DATA_TABLE_ENDING[] = "_data";
constexpr size_t LONGEST_TYPE_NAME = 128;

// The older types have tables named after them plus "_data", the newer ones tables of their own name.
constexpr const char* OLDER_TYPES[] = {
    Types::TYPE_UNIT,
    Types::TYPE_DECK,
    Types::TYPE_UNIT_BOOK,
    Types::TYPE_QUEST,
    Types::TYPE_QUEST_BOOK,
    Types::TYPE_FRIENDS,
    Types::TYPE_FRIEND_REQUEST,
    Types::TYPE_SUPPORTED_USER,
    Types::TYPE_SUPPORTER,
    Types::TYPE_GIFT,
    Types::TYPE_MAIL,
    Types::TYPE_GACHA_TICKET,
    Types::TYPE_COLLABORATION,
};

constexpr const char* NEWER_TYPES[] = {
    Types::TYPE_QUEST_DIFFICULTY_ACHIEVEMENT,
    Types::TYPE_LOTTERY_COUNT,
    Types::TYPE_UNIT_ABILITY,
    Types::TYPE_SCRATCH,
    Types::TYPE_SCRATCH_LOTTERY_COUNT,
    Types::TYPE_DEATH_PARTY_STATUS,
    Types::TYPE_DEATH_PARTY_CURRENT,
    Types::TYPE_UNLOCK_SECTION,
    Types::TYPE_KIOKU,
    Types::TYPE_RING,
    Types::TYPE_RING_SHOP_PURCHASE_COUNT,
    Types::TYPE_USER_SETTING,
    Types::TYPE_LOGIN_BONUS,
    Types::TYPE_DAVOZI,
    Types::TYPE_CLEAR_TIME_RANKING,
    Types::TYPE_QUEST_DECK_LIST,
    Types::TYPE_MONTHLY_TICKET,
    Types::TYPE_ARTIFACT,
    Types::TYPE_QUEST_OPEN_KEY,
    Types::TYPE_BIKE_BOX,
    Types::TYPE_BIKE_SKIN_BOOK,
    Types::TYPE_BIKE_MAIN_PARTS_BOX,
    Types::TYPE_BIKE_SUB_PARTS_BOX,
    Types::TYPE_BIKE_SHOP_COUNT,
    Types::TYPE_BIKE_SHOP_ITEM,
    Types::TYPE_ARTIFACT_BOOK,
    Types::TYPE_UNIT_NOVEL_BOOK,
    Types::TYPE_MULTI_QUEST_ASSIST_BONUS,
    Types::TYPE_EVENT_POINT,
    Types::TYPE_QUEST_DECK_MULTI_LIST,
    Types::TYPE_HOME_ORDER_GROUP,
    Types::TYPE_HOME_ORDER,
    Types::TYPE_MATERIAL_UNIT,
    Types::TYPE_RENTAL_UNIT,
    Types::TYPE_RAID_SHOP_ITEM,
    Types::TYPE_RAID_POINT,
    Types::TYPE_RAID_INCUBATOR,
    Types::TYPE_RAID_ITEM,
    Types::TYPE_RAID_COST,
    Types::TYPE_RAID_EVENT,
    Types::TYPE_RAID_BATTLE,
    Types::TYPE_RAID_RESCUE,
    Types::TYPE_RAID_FINISHED,
    Types::TYPE_RAID_STORY_BOOK,
    Types::TYPE_RAID_BATTLE_COUNT,
    Types::TYPE_RAID_INCUBATOR_EARN_COUNT,
};

std::shared_ptr<IDAOCreater> createRankingTable(const std::string& type)
{
    // There is no end to their number, so their files aren't kept open.
    return std::make_shared<UserSimpleDAOCreater>(type + DATA_TABLE_ENDING, DatabaseDAO::Connection::PerOperation);
}
}

UserData* UserData::getInstance()
{
    static auto* instance = new UserData;
    return instance;
}

void UserData::init(long cacheLimit)
{
    // A creator opens its file, and at the first start makes it, so they too are made side by side.
    engine::Group group;
    auto add = [&](const char* type, std::string table) {
        group.async([this, type, table] { registerCreater(type, std::make_shared<UserSimpleDAOCreater>(table)); });
    };
    group.async([this] { registerCreater(TYPE_INFO, std::make_shared<UserInfoDAOCreater>()); });
    add(TYPE_HC, "user_hc");
    add(TYPE_INVITE_CODE, "user_invite_code");
    for (const char* type : OLDER_TYPES)
        add(type, std::string(type) + DATA_TABLE_ENDING);
    for (const char* type : NEWER_TYPES)
        add(type, type);
    // Those of the rankings came up during an earlier start, perhaps with another folder.
    for (const std::string& type : getTypes())
        if (isOfRankings(type) && isRegistered(type))
            group.async([this, type] { registerCreater(type, createRankingTable(type)); });
    group.wait();
    initAll(cacheLimit);

    tutorialPage = 0;
    localTutorialProgress = -1;
    unreadMailCount = 0;
    totalMailCount = 0;
    reconstructRankingList = false;
    deleted = false;
}

bool UserData::isValidTypeName(std::string_view type)
{
    auto isAllowed = [](char letter) {
        return (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z') || (letter >= '0' && letter <= '9')
            || letter == '_' || letter == '-';
    };
    return !type.empty() && type.size() <= LONGEST_TYPE_NAME && std::ranges::all_of(type, isAllowed);
}

bool UserData::registerCreaterAndCacheRankingDataByType(const std::string& type)
{
    if (!isValidTypeName(type))
        return false;

    std::lock_guard lock(rankingTypesMutex);
    if (isRegistered(type))
        return true;

    registerCreater(type, createRankingTable(type));
    initEach(type, STARTING_CACHE_LIMIT);
    reloadDataToCacheByType(type);
    return true;
}

void UserData::dropAllRankingData(const std::vector<std::string>& rankingIds)
{
    for (const std::string& id : rankingIds) {
        for (const std::string& type : { getTypeOfRankingDetail(id), getTypeOfRankingTopDetail(id) }) {
            if (registerCreaterAndCacheRankingDataByType(type))
                dropTableByType(type);
        }
    }
}

}
