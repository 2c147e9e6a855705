/*
 * Decides from a call's path which row types its answer lists in full. A table pairs each such
 * path with its types, and a path outside the table gives an empty set, so its answer is treated
 * as changes. The result goes to applySections, where a listed type loses the old rows that the
 * answer leaves out.
 */
#include "game/userdata/sections/WholeLists.h"

#include "game/base/LazyJSON.h"
#include "game/userdata/UserDataTypes.h"

#include <span>

namespace korvan {

namespace {
using Types = UserDataTypes;

// Being listed here has a price: if the answer to "user_data" lacks the section of a listed type,
// the stored rows of that type are removed. Add a type only when that answer names all its rows;
// the rows of an unlisted type are merely changed.
constexpr const char* WHOLE_STATE[] = {
    Types::TYPE_UNIT,
    Types::TYPE_QUEST_BOOK,
    Types::TYPE_UNIT_BOOK,
    Types::TYPE_DECK,
    Types::TYPE_FRIENDS,
    Types::TYPE_FRIEND_REQUEST,
    Types::TYPE_SUPPORTER,
    Types::TYPE_MAIL,
    Types::TYPE_GACHA_TICKET,
    Types::TYPE_QUEST_DIFFICULTY_ACHIEVEMENT,
    Types::TYPE_LOTTERY_COUNT,
    Types::TYPE_SCRATCH,
    Types::TYPE_SCRATCH_LOTTERY_COUNT,
    Types::TYPE_DEATH_PARTY_STATUS,
    Types::TYPE_DEATH_PARTY_CURRENT,
    Types::TYPE_UNLOCK_SECTION,
    Types::TYPE_KIOKU,
    Types::TYPE_CLEAR_TIME_RANKING,
    Types::TYPE_QUEST_DECK_LIST,
    Types::TYPE_MONTHLY_TICKET,
    Types::TYPE_ARTIFACT,
    Types::TYPE_QUEST_OPEN_KEY,
    Types::TYPE_ARTIFACT_BOOK,
    Types::TYPE_UNIT_NOVEL_BOOK,
    Types::TYPE_BIKE_SHOP_ITEM,
    Types::TYPE_BIKE_SHOP_COUNT,
    Types::TYPE_BIKE_BOX,
    Types::TYPE_BIKE_SKIN_BOOK,
    Types::TYPE_BIKE_MAIN_PARTS_BOX,
    Types::TYPE_BIKE_SUB_PARTS_BOX,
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
constexpr const char* FRIENDS[] = { Types::TYPE_FRIEND_REQUEST, Types::TYPE_FRIENDS };
constexpr const char* MAIL[] = { Types::TYPE_MAIL };
// The answer with supporters replaces the friends as well, so both types belong here.
constexpr const char* SUPPORTERS[] = { Types::TYPE_SUPPORTER, Types::TYPE_FRIENDS };
// These are only beginnings of type names. The id of the ranking completes them, so the rows of
// other rankings stay.
constexpr const char* RANKING[] = { Types::TYPE_RANKING_DETAIL_PREFIX, Types::TYPE_RANKING_TOP_DETAIL_PREFIX };

struct WholeAnswer {
    std::string_view path;
    std::span<const char* const> types;
    const char* idParam = nullptr; // the call's parameter that completes the types' names
};

constexpr WholeAnswer WHOLE_ANSWERS[] = {
    { "user_data", WHOLE_STATE },
    { "friend/refresh", FRIENDS },
    { "mail/get", MAIL },
    { "quest/supporter", SUPPORTERS },
    { "ranking/list", RANKING, "ranking_id" },
};
}

ReplacedTypes typesReplacedBy(std::string_view path, const JsonPtr& params)
{
    ReplacedTypes replaced;
    for (const WholeAnswer& answer : WHOLE_ANSWERS) {
        // The path must match exactly, without a leading slash or a query.
        if (answer.path != path)
            continue;
        // With "ranking_id" as "12", both ranking prefixes get "12" appended. Paths without a
        // parameter append nothing and keep the plain type names.
        const std::string id = answer.idParam ? LazyJSON::getStringByPath(params.get(), answer.idParam) : "";
        for (const char* type : answer.types)
            replaced.insert(type + id);
    }
    return replaced;
}

}
