#pragma once

namespace korvan {

// The two rows that describe the player (what the server knows of them, and their account on this device), and the keys
// in these and in the rows of the paid currency and the invitation.
struct UserInfoKeys {
    static constexpr char ID_USER_INFO[] = "user_info";
    static constexpr char ID_USER_ID[] = "user_id";

    static constexpr char KEY_ID[] = "id";
    static constexpr char KEY_NAME[] = "name";
    static constexpr char KEY_SC[] = "sc1";
    static constexpr char KEY_SC2[] = "sc2";
    static constexpr char KEY_LEVEL[] = "level";
    static constexpr char KEY_EXPERIENCE[] = "current_experience";
    static constexpr char KEY_STAMINA[] = "current_stamina";
    static constexpr char KEY_STAMINA_UPDATED_AT[] = "stamina_updated_at";
    static constexpr char KEY_LAST_QUEST_STARTED_AT[] = "last_quest_started_at";
    static constexpr char KEY_LIMIT_OF_HOLDING_UNITS[] = "max_number_of_units";
    static constexpr char KEY_CURRENT_DECK_ID[] = "current_deck_id";
    static constexpr char KEY_USER_INFO_MASTER_ID[] = "user_info_master_id";
    static constexpr char KEY_QUEST_REWARD_SIGNATURE[] = "quest_reward_signature";
    static constexpr char KEY_INVITED[] = "invited";
    static constexpr char KEY_TUTORIAL_SEQUENCE_ID[] = "tutorial_sequence_id";
    static constexpr char KEY_TUTORIAL_PROGRESS[] = "tutorial_progress";
    static constexpr char KEY_CREATED_AT[] = "created_at";
    static constexpr char KEY_LAST_ACCESSED_AT[] = "last_accessed_at";
    static constexpr char CHANNEL_USERNAME[] = "channel_username";
    static constexpr char HAS_USER_BUY_MONTH_CARD[] = "has_user_buy_month_card";
    static constexpr char MONTH_CARD_COUNT[] = "month_card_count";
    static constexpr char MONTH_CARD_EXPIRED_DATE[] = "month_card_expired_date";
    static constexpr char KEY_HC[] = "hc";
    static constexpr char KEY_INVITE_CODE[] = "invite_code";
};

}
