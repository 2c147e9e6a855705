#include "game/userdata/sections/RowSections.h"

#include "game/userdata/UserData.h"
#include "game/userdata/player/UserInfoDAO.h"
#include "game/userdata/sections/Entry.h"
#include "game/userdata/sections/SideEffects.h"

namespace korvan::sections {

namespace {
using Types = UserDataTypes;

std::string playerId(const json_t*)
{
    return UserData::getInstance()->getID();
}

std::string singleRowId(const json_t*)
{
    return UserInfoDAO::ID_USER_INFO;
}

std::string lotteryCountId(const json_t* row)
{
    return json_is_array(json_object_get(row, "lottery_count")) ? idIn(row, "user_id") : "";
}

std::string ringPurchaseId(const json_t* row)
{
    return json_is_integer(json_object_get(row, "count")) ? idIn(row, "item_id") : "";
}

std::string homeOrderId(const json_t* row)
{
    std::string group = idIn(row, "home_order_group_master_id");
    std::string order = idIn(row, "home_order_master_id");
    return group.empty() || order.empty() ? "" : group + "_" + order;
}

constexpr RowSection ROW_SECTIONS[] = {
    { "hard_currency", Types::TYPE_HC, singleRowId, Rule::StoresOnly },
    { "invite_code", Types::TYPE_INVITE_CODE, singleRowId, Rule::StoresOnly },
    { "unit_box", Types::TYPE_UNIT, Types::KEY_UNITBOX_ID },
    { "deck_box", Types::TYPE_DECK, playerId, Rule::StoresOnly },
    { "unit_book", Types::TYPE_UNIT_BOOK, "unit_master_id", Rule::Rows, storeUnitBook },
    { "quest_book", Types::TYPE_QUEST_BOOK, Types::KEY_QUESTBOOK_QUEST_MASTER_ID, Rule::Rows, storeQuestBook },
    { "mail_box", Types::TYPE_MAIL, "id", Rule::Mail, storeMail },
    { "supporter_box", Types::TYPE_SUPPORTER, "id" },
    { "supported_user_box", Types::TYPE_SUPPORTED_USER, "id" },
    { "friend_request_box", Types::TYPE_FRIEND_REQUEST, "id" },
    { "friend_box", Types::TYPE_FRIENDS, "id", Rule::Rows, storeFriends },
    { "gacha_ticket", Types::TYPE_GACHA_TICKET, "gacha_ticket_master_id" },
    { "collaboration", Types::TYPE_COLLABORATION, "collaboration_master_id" },
    { "quest_difficulty_achievement", Types::TYPE_QUEST_DIFFICULTY_ACHIEVEMENT, "quest_id" },
    { "lottery_count", Types::TYPE_LOTTERY_COUNT, lotteryCountId },
    { "dp_status", Types::TYPE_DEATH_PARTY_STATUS, "id" },
    { "dp_current", Types::TYPE_DEATH_PARTY_CURRENT, "id" },
    { "user_setting", Types::TYPE_USER_SETTING, "setting_id" },
    { "unlock_section", Types::TYPE_UNLOCK_SECTION, playerId },
    { "user_kioku", Types::TYPE_KIOKU, playerId },
    { "user_ring", Types::TYPE_RING, playerId },
    { "davozi", Types::TYPE_DAVOZI, playerId },
    { "user_ring_shop_purchase_count", Types::TYPE_RING_SHOP_PURCHASE_COUNT, ringPurchaseId },
    { "clear_time_ranking", Types::TYPE_CLEAR_TIME_RANKING, "quest_master_id" },
    { "quest_deck_multi_list", Types::TYPE_QUEST_DECK_MULTI_LIST, "quest_master_id" },
    { "quest_deck_list", Types::TYPE_QUEST_DECK_LIST, "quest_master_id" },
    { "monthly_ticket", Types::TYPE_MONTHLY_TICKET, "amenity_label" },
    { "artifact_box", Types::TYPE_ARTIFACT, "id" },
    { "quest_open_key", Types::TYPE_QUEST_OPEN_KEY, playerId },
    { "artifact_book", Types::TYPE_ARTIFACT_BOOK, "artifact_master_id", Rule::Rows, storeArtifactBook },
    { "unit_novel_book", Types::TYPE_UNIT_NOVEL_BOOK, "unit_novel_master_id", Rule::Rows, storeUnitNovelBook },
    { "bike_shop_count", Types::TYPE_BIKE_SHOP_COUNT, "bike_shop_product_master_id" },
    { "bike_box", Types::TYPE_BIKE_BOX, "id" },
    { "bike_skin_book", Types::TYPE_BIKE_SKIN_BOOK, "bike_skin_master_id" },
    { "bike_main_parts_box", Types::TYPE_BIKE_MAIN_PARTS_BOX, "bike_main_parts_master_id" },
    { "bike_sub_parts_box", Types::TYPE_BIKE_SUB_PARTS_BOX, "bike_sub_parts_master_id" },
    { "multi_quest_assist_bonus", Types::TYPE_MULTI_QUEST_ASSIST_BONUS, playerId },
    { "quest_mission_event", Types::TYPE_EVENT_POINT, playerId },
    { "home_order_group", Types::TYPE_HOME_ORDER_GROUP, "home_order_group_master_id" },
    { "home_order", Types::TYPE_HOME_ORDER, homeOrderId },
    { "rental_unit", Types::TYPE_RENTAL_UNIT, playerId },
    { "material_box", Types::TYPE_MATERIAL_UNIT, "unit_master_id" },
    { "raid_shop_item", Types::TYPE_RAID_SHOP_ITEM, "raid_shop_item_master_id", Rule::StoresOnly },
    { "raid_point", Types::TYPE_RAID_POINT, playerId, Rule::StoresOnly },
    { "raid_incubator", Types::TYPE_RAID_INCUBATOR, "raid_incubator_master_id", Rule::StoresOnly },
    { "raid_event", Types::TYPE_RAID_EVENT, "raid_event_master_id", Rule::StoresOnly },
    { "raid_battle", Types::TYPE_RAID_BATTLE, playerId, Rule::StoresOnly },
    { "raid_rescue", Types::TYPE_RAID_RESCUE, playerId, Rule::StoresOnly },
    { "raid_item", Types::TYPE_RAID_ITEM, "raid_item_master_id", Rule::StoresOnly },
    { "raid_cost", Types::TYPE_RAID_COST, playerId, Rule::StoresOnly },
    { "raid_finished", Types::TYPE_RAID_FINISHED, playerId, Rule::StoresOnly },
    { "raid_story_book", Types::TYPE_RAID_STORY_BOOK, "raid_story_master_id", Rule::StoresOnly },
    { "raid_battle_count", Types::TYPE_RAID_BATTLE_COUNT, "raid_event_master_id", Rule::StoresOnly },
    { "raid_incubator_earn_count", Types::TYPE_RAID_INCUBATOR_EARN_COUNT, "raid_incubator_master_id",
        Rule::StoresOnly },
};

std::string identify(const RowSection::Identifier& identifier, const json_t* row)
{
    auto* member = std::get_if<const char*>(&identifier);
    return member ? idIn(row, *member) : std::get<1>(identifier)(row);
}
}

bool RowSection::apply(json_t* section, bool replacesRows) const
{
    if (!json_is_array(section) && !replacesRows)
        return true;

    RowChanges changes;
    changes.removesAllFirst = replacesRows;
    changes.changes.reserve(json_array_size(section));
    for (json_t* element : json::items(section)) {
        auto entry = Entry::readRow(element);
        if (!entry)
            return false;

        std::string id = identify(identifier, entry->data);
        if (id.empty() && rule == Rule::Mail)
            continue;
        if (id.empty())
            return false;
        changes.put(std::move(id), entry->isDelete && rule == Rule::Rows ? nullptr : json::share(entry->data));
    }
    return store ? store(changes) : UserData::getInstance()->apply(type, changes);
}

std::span<const RowSection> getRowSections()
{
    return ROW_SECTIONS;
}

}
