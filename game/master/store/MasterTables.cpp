/*
 * Lists the JSON tables of the master data as constants and finds a table's description by its
 * type. Two arrays in the unnamed namespace back the public spans, and both lookups hand out
 * pointers into static arrays, so a result stays valid for the whole run and is never freed.
 * Nothing here changes at run time, so lookups take no lock. A packed table's place in its array
 * doubles as its index in PackedTables.
 */
#include "game/master/store/MasterTables.h"

#include "game/master/store/MasterTypes.h"

#include <algorithm>

namespace korvan {

namespace {

// A single name in braces serves as both type and table name, and getFileName adds "_database" to
// it. A second name takes over as table and file name but not for lookups: TYPE_OTHER_MENU is
// found by its type, while its file is other_menu_production_database.
constexpr JsonTableInfo DELIVERED[] = {
    { MasterTypes::TYPE_ABILITY },
    { MasterTypes::TYPE_ABILITY_DESCRIPTION },
    { MasterTypes::TYPE_ABILITY_FUNCTION },
    { MasterTypes::TYPE_ABILITY_FUNCTION_GROWTH },
    { MasterTypes::TYPE_ABILITY_WAKEUP },
    { MasterTypes::TYPE_CHAPTER },
    { MasterTypes::TYPE_COLLABORATION },
    { MasterTypes::TYPE_COLLABORATION_TARGET_SCHEME },
    { MasterTypes::TYPE_COMBINATION_GACHA },
    { MasterTypes::TYPE_DAILY_SIGN_BONUS },
    { MasterTypes::TYPE_DECK_RULE },
    { MasterTypes::TYPE_DECK_RULE_COMPOUND },
    { MasterTypes::TYPE_ENEMY_GROUP },
    { MasterTypes::TYPE_ENHANCE_CAMPAIGN },
    { MasterTypes::TYPE_ENHANCE_ENEMY },
    { MasterTypes::TYPE_EXTEND_SECTION_TYPE },
    { MasterTypes::TYPE_FLIP_UNIT_PROHIBITION },
    { MasterTypes::TYPE_GACHA_TICKET },
    { MasterTypes::TYPE_HOME_BANNER },
    { MasterTypes::TYPE_HOME_CAMPAIGN_MESSAGE },
    { MasterTypes::TYPE_HOME_CAMPAIGN_NOVEL },
    { MasterTypes::TYPE_HOME_SALE_ICON },
    { MasterTypes::TYPE_INVASION_BANNER },
    { MasterTypes::TYPE_INVASION_SECTION },
    { MasterTypes::TYPE_INVITE_CAMPAIGN },
    { MasterTypes::TYPE_ITEM },
    { MasterTypes::TYPE_LEADER_SKILL },
    { MasterTypes::TYPE_LEADER_SKILL_COMPONENT },
    { MasterTypes::TYPE_LOGIN_BONUS_CAMPAIGN_2 },
    { MasterTypes::TYPE_LOGIN_BONUS_CYCLE_2 },
    { MasterTypes::TYPE_LOGIN_BONUS_REWARD_2 },
    { MasterTypes::TYPE_MAIL_SENDER },
    { MasterTypes::TYPE_MONTHLY_TICKET },
    { MasterTypes::TYPE_MUSIC },
    { MasterTypes::TYPE_OTHER_MENU, "other_menu_production" },
    { MasterTypes::TYPE_PRODUCT },
    { MasterTypes::TYPE_QUEST_CAMPAIGN },
    { MasterTypes::TYPE_QUEST_DIFFICULTY },
    { MasterTypes::TYPE_QUEST_DIFFICULTY_MESSAGE },
    { MasterTypes::TYPE_QUEST_MISSION },
    { MasterTypes::TYPE_RACE },
    { MasterTypes::TYPE_RAID_COST_RECOVERY },
    { MasterTypes::TYPE_RANKING },
    { MasterTypes::TYPE_RANKING_CHAIN_BONUS },
    { MasterTypes::TYPE_RANKING_MESSAGE },
    { MasterTypes::TYPE_REWARD_DESCRIPTION },
    { MasterTypes::TYPE_SCENARIO },
    { MasterTypes::TYPE_SCRATCH },
    { MasterTypes::TYPE_SCRATCH_INFORMATION },
    { MasterTypes::TYPE_SCRATCH_ITEM },
    { MasterTypes::TYPE_SECTION },
    { MasterTypes::TYPE_SERIAL_CAMPAIGN },
    { MasterTypes::TYPE_SERIAL_CAMPAIGN_CONDITION },
    { MasterTypes::TYPE_SIDE_QUEST_BANNER },
    { MasterTypes::TYPE_SIDE_QUEST_BANNER_MESSAGE },
    { MasterTypes::TYPE_SIMPLE_GACHA },
    { MasterTypes::TYPE_SKILL_GROWTH },
    { MasterTypes::TYPE_SKILL_MATERIAL_GROWTH },
    { MasterTypes::TYPE_SKILL_POWER_GROWTH },
    { MasterTypes::TYPE_SKILL_PROHIBITION },
    { MasterTypes::TYPE_SKILL_WAIT_GROWTH },
    { MasterTypes::TYPE_SPECIAL_REWARD_UNIT },
    { MasterTypes::TYPE_SPHERE },
    { MasterTypes::TYPE_STAMINA_RECOVERY },
    { MasterTypes::TYPE_TRAP },
    { MasterTypes::TYPE_TREASURE_BOX },
    { MasterTypes::TYPE_TUTORIAL_CONTENT },
    { MasterTypes::TYPE_TUTORIAL_EVENT },
    { MasterTypes::TYPE_TUTORIAL_SEQUENCE },
    { MasterTypes::TYPE_UNIT_EVOLVE },
    { MasterTypes::TYPE_UNIT_GROWTH },
    { MasterTypes::TYPE_USER_INFO_MASTER },
    { MasterTypes::TYPE_WALKTHROUGH_INFORMATION },
    { MasterTypes::TYPE_X_PROMO },
};

// None of these types is in DELIVERED, so findJsonTable gives null for them. Moving one up there
// makes it findable and a part of JSON_TABLES.
constexpr JsonTableInfo UNDELIVERED[] = {
    { MasterTypes::TYPE_EVENT_POINT },
    { MasterTypes::TYPE_EVENT_POINT_DESCRIPTION },
    { MasterTypes::TYPE_EVENT_POINT_MISSON },
    { MasterTypes::TYPE_EVENT_POINT_REWARD },
    { MasterTypes::TYPE_LEAGUE_DEFINE },
    { MasterTypes::TYPE_LEAGUE_SETTING },
    { MasterTypes::TYPE_QUEST_LIMIT },
    { MasterTypes::TYPE_ROOM_MESSAGE },
    { MasterTypes::TYPE_SECTION_MAP },
    { MasterTypes::TYPE_SKILL },
    { MasterTypes::TYPE_SKILL_CONDITION },
    { MasterTypes::TYPE_SPECIFIC_QUEST_TRIGGER },
    { MasterTypes::TYPE_STAMP },
    { MasterTypes::TYPE_UNIT_TRANSFORMATION },
};

}

// With constinit the spans are ready before any dynamic initializer runs, even one in another
// source file. They only view the arrays above, whose static lifetime keeps them valid.
constinit const std::span<const JsonTableInfo> JSON_TABLES = DELIVERED;
constinit const std::span<const JsonTableInfo> EMPTY_JSON_TABLES = UNDELIVERED;

// The index is the distance from the start of the array, so it holds only for an element of
// PACKED_TABLES itself, reached by pointer or reference. A copy lies outside the array and has no
// valid index. For &PACKED_TABLES[3] the result is 3.
int PackedTableInfo::getIndex() const
{
    return static_cast<int>(this - PACKED_TABLES);
}

// Also finds entries whose fileName is empty, so a caller that needs the file has to ask
// isDelivered first. The result points into PACKED_TABLES, which is what getIndex relies on.
const PackedTableInfo* findPackedTable(std::string_view type)
{
    auto found = std::ranges::find(PACKED_TABLES, type, &PackedTableInfo::type);
    return found == std::end(PACKED_TABLES) ? nullptr : found;
}

// Compares the type and not otherName, one entry after another, so the order of the array doesn't
// matter here.
const JsonTableInfo* findJsonTable(std::string_view type)
{
    auto found = std::ranges::find(DELIVERED, type, &JsonTableInfo::type);
    return found == std::end(DELIVERED) ? nullptr : found;
}

}
