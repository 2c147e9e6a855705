/*
 * Maps each type of rows to the table that stores it. The constant list serves both getTypes,
 * which names the types in it, and open, which looks up the table's name there. A type outside the
 * list is still opened, under a name derived from the type, with a connection per operation.
 */
#include "game/userdata/player/userTables.h"

#include "game/userdata/UserDataTypes.h"
#include "game/userdata/player/UserInfoDAO.h"

#include <algorithm>

namespace korvan::userTables {

namespace {

using Types = UserDataTypes;

// A table is named after its type unless a second value is given. The type must stay the first
// field, since the default of the name reads it.
struct Table {
    std::string_view type;
    std::string_view name = type;
};

// A name here decides where the rows are stored, so changing one leaves the rows under the old
// name behind. The player's info is listed so that getTypes returns it, though open handles it
// before searching.
constexpr Table TABLES[] = {
    { Types::TYPE_INFO }, // UserInfoDAO names it
    { Types::TYPE_HC, "user_hc" },
    { Types::TYPE_INVITE_CODE, "user_invite_code" },
    { Types::TYPE_UNIT, "user_unit_data" },
    { Types::TYPE_DECK, "user_deck_data" },
    { Types::TYPE_UNIT_BOOK, "user_unit_book_data" },
    { Types::TYPE_QUEST, "user_quest_data" },
    { Types::TYPE_QUEST_BOOK, "user_quest_book_data" },
    { Types::TYPE_FRIENDS, "user_friends_data" },
    { Types::TYPE_FRIEND_REQUEST, "user_friend_request_data" },
    { Types::TYPE_SUPPORTED_USER, "user_supported_user_data" },
    { Types::TYPE_SUPPORTER, "user_supporter_data" },
    { Types::TYPE_GIFT, "user_gift_data" },
    { Types::TYPE_MAIL, "user_mail_data" },
    { Types::TYPE_GACHA_TICKET, "user_gacha_ticket_data" },
    { Types::TYPE_COLLABORATION, "user_collaboration_data" },
    { Types::TYPE_QUEST_DIFFICULTY_ACHIEVEMENT },
    { Types::TYPE_LOTTERY_COUNT },
    { Types::TYPE_UNIT_ABILITY },
    { Types::TYPE_SCRATCH },
    { Types::TYPE_SCRATCH_LOTTERY_COUNT },
    { Types::TYPE_DEATH_PARTY_STATUS },
    { Types::TYPE_DEATH_PARTY_CURRENT },
    { Types::TYPE_UNLOCK_SECTION },
    { Types::TYPE_KIOKU },
    { Types::TYPE_RING },
    { Types::TYPE_RING_SHOP_PURCHASE_COUNT },
    { Types::TYPE_USER_SETTING },
    { Types::TYPE_LOGIN_BONUS },
    { Types::TYPE_DAVOZI },
    { Types::TYPE_CLEAR_TIME_RANKING },
    { Types::TYPE_QUEST_DECK_LIST },
    { Types::TYPE_MONTHLY_TICKET },
    { Types::TYPE_ARTIFACT },
    { Types::TYPE_QUEST_OPEN_KEY },
    { Types::TYPE_BIKE_BOX },
    { Types::TYPE_BIKE_SKIN_BOOK },
    { Types::TYPE_BIKE_MAIN_PARTS_BOX },
    { Types::TYPE_BIKE_SUB_PARTS_BOX },
    { Types::TYPE_BIKE_SHOP_COUNT },
    { Types::TYPE_BIKE_SHOP_ITEM },
    { Types::TYPE_ARTIFACT_BOOK },
    { Types::TYPE_UNIT_NOVEL_BOOK },
    { Types::TYPE_MULTI_QUEST_ASSIST_BONUS },
    { Types::TYPE_EVENT_POINT },
    { Types::TYPE_QUEST_DECK_MULTI_LIST },
    { Types::TYPE_HOME_ORDER_GROUP },
    { Types::TYPE_HOME_ORDER },
    { Types::TYPE_MATERIAL_UNIT },
    { Types::TYPE_RENTAL_UNIT },
    { Types::TYPE_RAID_SHOP_ITEM },
    { Types::TYPE_RAID_POINT },
    { Types::TYPE_RAID_INCUBATOR },
    { Types::TYPE_RAID_ITEM },
    { Types::TYPE_RAID_COST },
    { Types::TYPE_RAID_EVENT },
    { Types::TYPE_RAID_BATTLE },
    { Types::TYPE_RAID_RESCUE },
    { Types::TYPE_RAID_FINISHED },
    { Types::TYPE_RAID_STORY_BOOK },
    { Types::TYPE_RAID_BATTLE_COUNT },
    { Types::TYPE_RAID_INCUBATOR_EARN_COUNT },
};

constexpr size_t LONGEST_TYPE = 128;

}

std::vector<std::string> getTypes()
{
    std::vector<std::string> types;
    for (const Table& table : TABLES)
        types.emplace_back(table.type);
    return types;
}

// The ranges are spelled out so that the answer doesn't depend on the locale. Dots and slashes
// fail, so a valid type can't lead into another directory. A type of 128 characters passes, one of
// 129 doesn't.
bool isValidType(std::string_view type)
{
    auto isAllowed = [](char letter) {
        return (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z') || (letter >= '0' && letter <= '9')
            || letter == '_' || letter == '-';
    };
    return !type.empty() && type.size() <= LONGEST_TYPE && std::ranges::all_of(type, isAllowed);
}

// TYPE_UNIT opens "user_unit_data" and TYPE_RING a table called like the type itself. An unlisted
// type "abc" opens "abc_data".
std::shared_ptr<IDAOCreater> open(const std::string& type)
{
    // Has to precede the search: the entry in the list has no name of its own, so the info would
    // be opened under its bare type.
    if (type == Types::TYPE_INFO)
        return std::make_shared<UserInfoDAOCreater>();

    const Table* table = std::ranges::find(TABLES, type, &Table::type);
    // There is no end to the number of rankings, so their files aren't kept open.
    if (table == std::end(TABLES))
        return std::make_shared<UserSimpleDAOCreater>(type + "_data", DatabaseDAO::Connection::PerOperation);
    return std::make_shared<UserSimpleDAOCreater>(std::string(table->name));
}

}
