/*
 * Gives the names of row types and row fields one spelling, so that a mistyped name fails to
 * compile instead of matching no row. The texts, not the C++ names, have to agree with the data: a
 * constant can be renamed with its uses, but its text must stay what the server sends. A row is
 * understood in two steps, first by its type and only then by its one-letter keys, which mean
 * nothing without the type. Everything here is a compile-time constant, so there is no state and
 * no order of calls.
 */
#pragma once

namespace korvan {

// The row types of the player's state, and the keys of the rows that the server shortens to one letter. UserData
// inherits these, so they are usually written `UserData::TYPE_UNIT`.
struct UserDataTypes {
    // These are character arrays, so `==` between two of them, or with a `const char*`, compares
    // addresses and not letters. Compare through `std::string` or `std::string_view`.
    static constexpr char TYPE_INFO[] = "user_info";
    // The start `user_` doesn't mark a row type: this one, the next and, further down,
    // `multi_quest_assist_bonus` and `quest_mission_event` lack it.
    static constexpr char TYPE_HC[] = "hard_currency";
    static constexpr char TYPE_INVITE_CODE[] = "invite_code";
    // Types must be matched as whole strings, since some are the start of others: `user_unit` also
    // begins `user_unit_book`, `user_unit_ability` and `user_unit_novel_book`.
    static constexpr char TYPE_UNIT[] = "user_unit";
    static constexpr char TYPE_DECK[] = "user_deck";
    static constexpr char TYPE_UNIT_BOOK[] = "user_unit_book";
    static constexpr char TYPE_QUEST[] = "user_quest";
    static constexpr char TYPE_QUEST_BOOK[] = "user_quest_book";
    static constexpr char TYPE_FRIENDS[] = "user_friends";
    static constexpr char TYPE_FRIEND_REQUEST[] = "user_friend_request";
    static constexpr char TYPE_SUPPORTED_USER[] = "user_supported_user";
    static constexpr char TYPE_SUPPORTER[] = "user_supporter";
    static constexpr char TYPE_GIFT[] = "user_gift";
    static constexpr char TYPE_MAIL[] = "user_mail";
    static constexpr char TYPE_GACHA_TICKET[] = "user_gacha_ticket";
    static constexpr char TYPE_COLLABORATION[] = "user_collaboration";
    static constexpr char TYPE_QUEST_DIFFICULTY_ACHIEVEMENT[] = "user_quest_difficulty_achievement";
    static constexpr char TYPE_LOTTERY_COUNT[] = "user_lottery_count";
    static constexpr char TYPE_UNIT_ABILITY[] = "user_unit_ability";
    static constexpr char TYPE_SCRATCH[] = "user_scratch";
    static constexpr char TYPE_SCRATCH_LOTTERY_COUNT[] = "user_scratch_lottery_count";
    // The text has `dp` where the constant spells out two words, here and in the next one, so
    // searching the data for the full words finds neither.
    static constexpr char TYPE_DEATH_PARTY_STATUS[] = "user_dp_status";
    static constexpr char TYPE_DEATH_PARTY_CURRENT[] = "user_dp_current";
    static constexpr char TYPE_UNLOCK_SECTION[] = "user_unlock_section";
    static constexpr char TYPE_KIOKU[] = "user_kioku";
    static constexpr char TYPE_RING[] = "user_ring";
    static constexpr char TYPE_RING_SHOP_PURCHASE_COUNT[] = "user_ring_shop_purchase_count";
    static constexpr char TYPE_USER_SETTING[] = "user_setting";
    static constexpr char TYPE_LOGIN_BONUS[] = "user_login_bonus";
    static constexpr char TYPE_DAVOZI[] = "user_davozi";
    static constexpr char TYPE_CLEAR_TIME_RANKING[] = "user_clear_time_ranking";
    static constexpr char TYPE_QUEST_DECK_LIST[] = "user_quest_deck_list";
    static constexpr char TYPE_MONTHLY_TICKET[] = "user_monthly_ticket";
    static constexpr char TYPE_ARTIFACT[] = "user_artifact";
    static constexpr char TYPE_QUEST_OPEN_KEY[] = "user_quest_open_key";
    static constexpr char TYPE_BIKE_BOX[] = "user_bike_box";
    static constexpr char TYPE_BIKE_SKIN_BOOK[] = "user_bike_skin_book";
    static constexpr char TYPE_BIKE_MAIN_PARTS_BOX[] = "user_bike_main_parts_box";
    static constexpr char TYPE_BIKE_SUB_PARTS_BOX[] = "user_bike_sub_parts_box";
    static constexpr char TYPE_BIKE_SHOP_COUNT[] = "user_bike_shop_count";
    static constexpr char TYPE_BIKE_SHOP_ITEM[] = "user_bike_shop_item";
    static constexpr char TYPE_ARTIFACT_BOOK[] = "user_artifact_book";
    static constexpr char TYPE_UNIT_NOVEL_BOOK[] = "user_unit_novel_book";
    static constexpr char TYPE_MULTI_QUEST_ASSIST_BONUS[] = "multi_quest_assist_bonus";
    // The text and the constant's name share only the word `event`, so look for these rows in the
    // data under `quest_mission_event`.
    static constexpr char TYPE_EVENT_POINT[] = "quest_mission_event";
    static constexpr char TYPE_QUEST_DECK_MULTI_LIST[] = "user_quest_deck_multi_list";
    static constexpr char TYPE_HOME_ORDER_GROUP[] = "user_home_order_group";
    static constexpr char TYPE_HOME_ORDER[] = "user_home_order";
    static constexpr char TYPE_MATERIAL_UNIT[] = "user_material_unit";
    static constexpr char TYPE_RENTAL_UNIT[] = "user_rental_unit";
    static constexpr char TYPE_RAID_SHOP_ITEM[] = "user_raid_shop_item";
    static constexpr char TYPE_RAID_POINT[] = "user_raid_point";
    static constexpr char TYPE_RAID_INCUBATOR[] = "user_raid_incubator";
    static constexpr char TYPE_RAID_ITEM[] = "user_raid_item";
    static constexpr char TYPE_RAID_COST[] = "user_raid_cost";
    static constexpr char TYPE_RAID_EVENT[] = "user_raid_event";
    static constexpr char TYPE_RAID_BATTLE[] = "user_raid_battle";
    static constexpr char TYPE_RAID_RESCUE[] = "user_raid_rescue";
    static constexpr char TYPE_RAID_FINISHED[] = "user_raid_finished";
    static constexpr char TYPE_RAID_STORY_BOOK[] = "user_raid_story_book";
    static constexpr char TYPE_RAID_BATTLE_COUNT[] = "user_raid_battle_count";
    static constexpr char TYPE_RAID_INCUBATOR_EARN_COUNT[] = "user_raid_incubator_earn_count";

    // Followed by an id, these name one type for each ranking or league.
    static constexpr char TYPE_RANKING_DETAIL_PREFIX[] = "user_ranking_detail_";
    // With the id 12 this gives `user_ranking_top_detail_12`. That doesn't begin with
    // `user_ranking_detail_`, so a test for one prefix can't pick up the other kind.
    static constexpr char TYPE_RANKING_TOP_DETAIL_PREFIX[] = "user_ranking_top_detail_";
    // The closing underscore is part of the prefix, so the id is appended as it is: 3 gives
    // `user_league_3`.
    static constexpr char TYPE_LEAGUE_PREFIX[] = "user_league_";

    // The letters from here to `o` belong to one group, and each stands for one field in it. A new
    // key needs a letter that the group doesn't use yet.
    static constexpr char KEY_UNITBOX_ID[] = "a";
    static constexpr char KEY_UNITBOX_LEVEL[] = "b";
    static constexpr char KEY_UNITBOX_SKILL_LEVEL[] = "c";
    static constexpr char KEY_UNITBOX_CURRENT_EXPERIENCE[] = "d";
    static constexpr char KEY_UNITBOX_CURRENT_SKILL_EXPERIENCE[] = "e";
    static constexpr char KEY_UNITBOX_USER_ID[] = "f";
    static constexpr char KEY_UNITBOX_UNIT_MASTER_ID[] = "g";
    static constexpr char KEY_UNITBOX_FAVORITE[] = "h";
    static constexpr char KEY_UNITBOX_DELETED[] = "i";
    static constexpr char KEY_UNITBOX_ABILITIES[] = "j";
    static constexpr char KEY_UNITBOX_ABILITY_MASTER_ID[] = "k";
    static constexpr char KEY_UNITBOX_ABILITY_LEVEL[] = "l";
    static constexpr char KEY_UNITBOX_ABILITY_TOTAL_LEVEL[] = "m";
    static constexpr char KEY_UNITBOX_LIMIT_BREAK_RANK[] = "n";
    static constexpr char KEY_UNITBOX_CREATED_AT[] = "o";

    // The letters start again at `a`, so a key of one group must not be used on a row of the
    // other. `a` is the id above but the status here, and `b` is the level above but the quest
    // master id here; a mix-up can give a wrong value instead of an error.
    static constexpr char KEY_QUESTBOOK_STATUS[] = "a";
    static constexpr char KEY_QUESTBOOK_QUEST_MASTER_ID[] = "b";
    static constexpr char KEY_QUESTBOOK_CLEARED_MISSION_LIST[] = "c";
    static constexpr char KEY_QUESTBOOK_LIMIT_TYPE[] = "d";
    static constexpr char KEY_QUESTBOOK_LIMIT_COUNT[] = "e";
    static constexpr char KEY_QUESTBOOK_LIMIT_UPDATED_AT[] = "f";
    static constexpr char KEY_QUESTBOOK_OPENED_COUNT[] = "g";
    static constexpr char KEY_QUESTBOOK_OPENED_AT[] = "h";
    static constexpr char KEY_QUESTBOOK_MEMORY_STATUS[] = "i";
};

}
