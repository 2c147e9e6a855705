/*
 * Declares the table of device settings as compile-time constants, which the rest of the game
 * reads and writes through the operations of their types. Each row joins a storage key with an
 * access mode and, where needed, a default. The access mode decides whether a read in the same
 * frame sees a fresh write, so changing it can alter the behaviour of callers. Keys with "{}"
 * stand for a family of stored values, one per id.
 */
#pragma once

#include "game/userdata/settings/SettingKinds.h"
#include "game/userdata/settings/UnitNovelReleaseStatusType.h"

namespace korvan {

// The screens that own these choices define them; the settings only keep their numbers.
enum class AgeVerification : int;
// With a fixed underlying type, these enums can be used here without their enumerators. The
// definitions must repeat "int", and renumbering an enumerator changes the meaning of choices
// already stored.
enum class FriendBoxFilterType : int;
enum class FriendBoxSortType : int;
enum class InvasionSectionFilterType : int;
enum class InvasionSectionSortType : int;
enum class MaterialBoxFilterType : int;
enum class UnitBoxControlDialogMenuType : int;
enum class UnitBoxFilterType : int;
enum class UnitBoxSortType : int;
enum class UnitProfileBoxFilterType : int;
enum class UnitProfileBoxSortType : int;

}

// Every device setting: its key, how it is written and read, and what it reads as while it is missing (false, 0 or ""
// unless a row says otherwise). The keys are a file format: installed copies keep their choices only while they stay.
// Lists that are read, changed and written are AT_ONCE here, because that whole change is what gets posted.
namespace korvan::settings {

using DialogMenu = OneOf<UnitBoxControlDialogMenuType>;

// The unit box
inline constexpr OneOf<UnitBoxSortType> SORT_TYPE{ "default_sort_type", POSTED };
// POSTED suits a choice that is not read back in the same frame: until the queued write has run, a
// read still gives the old order.
inline constexpr Flag SORT_IN_REVERSE{ "default_sort_in_reverse", POSTED };
inline constexpr SomeOf<UnitBoxFilterType> FILTER_TYPES{ "default_filter_types", POSTED };
// The unit box, profile book, supporter list and invasion menu share this enum but not the key, so
// each remembers its own menu.
inline constexpr DialogMenu DIALOG_MENU{ "default_control_dialog_menu_type", POSTED };
inline constexpr SomeOf<MaterialBoxFilterType> MATERIAL_FILTER_TYPES{ "default_material_filter_types", POSTED };
// A number, not a flag, so it is stored as an int and reads as 0 while missing.
inline constexpr Number PREV_CHOICE_IS_MATERIAL_TAB{ "prev_choice_is_material_tab", CACHED };
// Reads as true until a value is stored. Reads ask the store although writes are posted, so after
// setting false a read may still give true until the main queue has run the write.
inline constexpr Flag IS_RENTAL_UNIT_NEW{ "is_rental_unit_new", CACHED_WRITE, true };

// The profile book
inline constexpr OneOf<UnitProfileBoxSortType> PROFILE_SORT_TYPE{ "default_profile_sort_type", POSTED };
// The profile book starts in reverse order, unlike the other lists here, whose flags are false
// while missing.
inline constexpr Flag PROFILE_SORT_IN_REVERSE{ "default_profile_sort_in_reverse", POSTED, true };
inline constexpr SomeOf<UnitProfileBoxFilterType> PROFILE_FILTER_TYPES{ "default_profile_filter_types", POSTED };
inline constexpr DialogMenu PROFILE_DIALOG_MENU{ "default_profile_control_dialog_menu_type", POSTED };

// The artifact box
inline constexpr OneOf<UnitBoxSortType> ARTIFACT_SORT_TYPE{ "default_artifact_sort_type", POSTED };
// The artifact box shares the sort enum of the unit box, but its own keys keep the two orders
// independent.
inline constexpr Flag ARTIFACT_SORT_IN_REVERSE{ "default_artifact_sort_in_reverse", POSTED };

// The list of friends and supporters
inline constexpr OneOf<FriendBoxSortType> SUPPORTER_SORT_TYPE{ "default_supporter_sort_type", POSTED };
inline constexpr Flag SUPPORTER_SORT_IN_REVERSE{ "default_supporter_sort_in_reverse", POSTED };
inline constexpr SomeOf<FriendBoxFilterType> SUPPORTER_FILTER_TYPES{ "default_supporter_filter_types", POSTED };
inline constexpr DialogMenu SUPPORTER_DIALOG_MENU{ "default_supporter_control_dialog_menu_type", POSTED };

// The menu of invasion sections
inline constexpr OneOf<InvasionSectionSortType> INVASION_SECTION_SORT_TYPE{ "default_invasion_section_sort_type",
    POSTED };
inline constexpr Flag INVASION_SECTION_SORT_IN_REVERSE{ "default_invasion_section_sort_in_reverse", POSTED };
// Filters and sort order are separate settings, so changing one leaves the stored value of the
// other alone.
inline constexpr SomeOf<InvasionSectionFilterType> INVASION_SECTION_FILTER_TYPES{
    "default_invasion_section_filter_types", POSTED
};
inline constexpr DialogMenu INVASION_SECTION_DIALOG_MENU{ "default_invasion_section_menu_control_dialog_menu_type",
    POSTED };

// Stories that were shown
inline constexpr ShownStories READ_INVASION_TUTORIAL_NOVEL{ "read_invasion_tutorial_novel", AT_ONCE };
// Each tutorial has a key of its own, so marking one as shown leaves the others as they are.
// AT_ONCE matters when two changes to one record follow each other in a frame: the second must
// read the result of the first, or it would write that one away.
inline constexpr ShownStories READ_WORLD_SELECT_TUTORIAL_NOVEL{ "read_world_select_tutorial_novel", AT_ONCE };
inline constexpr ShownStories READ_NEW_STORY_TUTORIAL_NOVEL{ "read_new_story_tutorial_novel", AT_ONCE };
inline constexpr ShownStories READ_BIKE_GARAGE_TUTORIAL_NOVEL{ "read_bike_garage_tutorial_novel", AT_ONCE };
inline constexpr ShownStories READ_MULTI_PLAY_TUTORIAL_NOVEL{ "read_multi_play_tutorial_novel", AT_ONCE };
inline constexpr ShownStories READ_MULTI_PLAY_LOBBY_TUTORIAL_NOVEL{ "read_multi_play_lobby_tutorial_novel", AT_ONCE };
inline constexpr ShownStories READ_RENTAL_UNIT_TUTORIAL_NOVEL{ "read_rental_unit_tutorial_novel", AT_ONCE };
inline constexpr ShownStories READ_ARTIFACT_TUTORIAL_NOVEL{ "read_artifact_tutorial_novel", AT_ONCE };
inline constexpr ShownStories READ_HOME_ORDER_TUTORIAL_NOVEL{ "read_home_order_tutorial_novel", AT_ONCE };
inline constexpr ShownStories READ_RENEWAL_TUTORIAL_NOVEL{ "read_renewal_tutorial_novel", AT_ONCE };
inline constexpr ShownStories READ_DEATH_PARTY_GRADE_NOVEL{ "read_death_party_grade_novel", AT_ONCE };
inline constexpr ShownStories READ_DEATH_PARTY_RECEIVE_LETTER_NOVEL{ "read_death_party_receive_letter_novel", AT_ONCE };
inline constexpr ShownStories READ_DEATH_PARTY_OPEN_SECTION_NOVEL{ "read_death_party_open_section_novel", AT_ONCE };
// From here to RAID_STORY_CHAPTER_NOVEL the keys have no "read_" in front, unlike their
// neighbours. The names follow the keys.
inline constexpr ShownStories RAID_IDEA_NOVEL{ "raid_idea_novel", AT_ONCE };
inline constexpr ShownStories RAID_EVENT_NOVEL{ "raid_event_novel", AT_ONCE };
inline constexpr ShownStories RAID_SPOT_NOVEL{ "raid_spot_novel", AT_ONCE };
inline constexpr ShownStories RAID_INCUBATOR_NOVEL{ "raid_incubator_novel", AT_ONCE };
inline constexpr ShownStories RAID_STORY_CHAPTER_NOVEL{ "raid_story_chapter_novel", AT_ONCE };
inline constexpr ShownStories READ_CAMPAIGN_NOVEL{ "read_campaign_novel", AT_ONCE };

// The main story and the stories of units
inline constexpr Text ALREADY_READ_NOVEL_IDS{ "already_read_novel_ids", CACHED };
// The three parts of the last position are separate settings. Each is cached, so a screen opened
// in the same frame already sees the new values, but code that moves the position has to set all
// three.
inline constexpr Text LAST_PLAY_SCENARIO_ID{ "last_play_scenario_id", CACHED };
inline constexpr Text LAST_PLAY_CHAPTER_ID{ "last_play_chapter_id", CACHED };
inline constexpr Text LAST_PLAY_SECTION_ID{ "last_play_section_id", CACHED };
inline constexpr Text CURRENT_SHOWN_TITLE{ "current_shown_title", CACHED };
inline constexpr Text MAIN_STORY_NOVEL_ID{ "main_story_novel_id", CACHED };
// False while missing, so the story counts as not open until something sets it.
inline constexpr Flag STORY_OPEN{ "story_open", CACHED };
inline constexpr OneOf<UnitNovelReleaseStatusType> RELEASE_UNIT_NOVEL{ "release_unit_novel_{}", AT_ONCE,
    int(UnitNovelReleaseStatusType::NOT_RELEASED) };

// What the "new" badges have seen
inline constexpr IdList READ_FRIEND_IDS{ "read_friend_ids", POSTED };
// Written at once, so that ids added one after another in a frame build on each other.
inline constexpr IdList READ_GACHA_IDS{ "read_gacha_ids", AT_ONCE };
inline constexpr IdList READ_RING_SHOP_ITEM_IDS{ "read_ring_shop_item_ids", AT_ONCE };
inline constexpr Pairs READ_SPECIAL_QUEST_MAP{ "read_special_quest_map", AT_ONCE };
// One flag per id, each cached under its completed key: id "5" is kept as
// "music_option_is_play_5".
inline constexpr Flag MUSIC_OPTION_IS_PLAY{ "music_option_is_play_{}", CACHED };

// Quests and supporters
inline constexpr Number QUEST_DIFFICULTY{ "quest_difficulty_{}", AT_ONCE };
// A cached list is safe to extend twice in a frame, because the second read finds the first change
// in memory while the store still waits for its write.
inline constexpr IdList PROHIBITED_QUEST_ID_LIST{ "prohibited_quest_id_list", CACHED };
inline constexpr Flag IS_TRAINING_MODE_CONFIG{ "is_training_mode_config", POSTED };
inline constexpr Number RANKING_DIFFICULTY{ "ranking_difficulty", AT_ONCE };
inline constexpr Moment LAST_DROP_RANKING_DATA_AT{ "last_drop_ranking_data_at", POSTED };
// A room is public unless the player has chosen otherwise.
inline constexpr Flag IS_MULTIPLAY_ROOM_PUBLIC{ "is_multiplay_room_public", AT_ONCE, true };
inline constexpr Number MULTIPLAY_ROOM_MESSAGE_INDEX{ "multiplay_room_message_index", AT_ONCE };
inline constexpr Flag ROOM_QUEST_FILTER{ "key_multiplay_room_filter_{}", AT_ONCE };
// There is no underscore before the id, so "3" gives "key_multiplay_room_filter_message3". An id
// of ROOM_QUEST_FILTER must therefore not begin with "message", or the two settings would meet in
// one key.
inline constexpr Text ROOM_MESSAGE_FILTER{ "key_multiplay_room_filter_message{}", AT_ONCE };
inline constexpr Moment LAST_FRIEND_UPDATED_AT{ "last_friend_updated_at", POSTED };
inline constexpr Pairs LAST_SUPPORTED_AT{ "last_supported_at", AT_ONCE };

// Raids
inline constexpr Number RAID_IDEA_EVENT_ID{ "raid_idea_{}_event_id", CACHED };
// The id sits in the middle of the key. The event id, both flags and the schedule id belong
// together and must be read and written with the same id.
inline constexpr Flag RAID_IDEA_IS_APPEARED{ "raid_idea_{}_is_appeared", CACHED };
inline constexpr Flag RAID_IDEA_IS_PLAYED{ "raid_idea_{}_is_played", CACHED };
inline constexpr Text RAID_IDEA_SCHEDULE_ID{ "raid_idea_{}_schedule_id", CACHED };
// This one takes no id and is shared by all raid ideas.
inline constexpr Text RAID_IDEA_LAST_ACCESSED{ "raid_idea_last_accessed", CACHED };
inline constexpr Flag IS_FINISHED_RAID_TUTORIAL{ "is_finished_raid_tutorial_{}", POSTED };
// The key is little more than the id: "42" gives "raid_42". An id must not complete it to another
// row's key, as "badge_updated_at" would.
inline constexpr Flag RAID_START_FAILED{ "raid_{}", AT_ONCE };
inline constexpr IdList RESCUE_RAID_ID_LIST{ "rescue_raid_id_list", CACHED };
// While nothing is stored, rescue is on for all and the flag for friends is off.
inline constexpr Flag IS_RAID_RESCUE_ALL{ "is_raid_rescue_all", AT_ONCE, true };
inline constexpr Flag IS_RAID_RESCUE_FRIEND{ "is_raid_rescue_friend", AT_ONCE };
inline constexpr Number RAID_BADGE_UPDATED_AT{ "raid_badge_updated_at", POSTED };
inline constexpr Flag ENABLE_RAID_ANDROID_BACK_KEY_BUTTON{ "enable_raid_android_back_key_button", AT_ONCE };

// Options
inline constexpr Flag IS_MUTE_SE{ "is_mute_se", AT_ONCE };
// The mute flags are false while missing and the voice flags true, so a fresh installation plays
// every kind of sound.
inline constexpr Flag IS_MUTE_BGM{ "is_mute_bgm", AT_ONCE };
inline constexpr Flag IS_UNIT_VOICE_ENABLED{ "is_unit_voice_enabled", CACHED, true };
inline constexpr Text MUSIC_OPTION{ "music_option", AT_ONCE };
inline constexpr Flag KORVAN_OPTION_STORY_PLAY{ "korvan_option_story_play", CACHED };
// A write is visible at once here as for the cached flag above; the difference is that each read
// goes to the store.
inline constexpr Flag KORVAN_OPTION_STORY_SKIP{ "korvan_option_story_skip", AT_ONCE };
inline constexpr Flag IS_STORY_FULL_VOICE_ENABLED{ "is_story_full_voice_enabled", CACHED, true };
inline constexpr Flag IS_STORY_AUTO_SPEAK_ENABLED{ "is_story_auto_speak_enabled", AT_ONCE };
inline constexpr Flag SPLIT_SCREEN{ "split_screen", AT_ONCE };
inline constexpr Flag SPLIT_SCREEN_VERTICALJUMP{ "split_screen_verticaljump", AT_ONCE };
inline constexpr Flag SPLIT_SCREEN_LEFT_RIGHT_REVERSE{ "split_screen_left_right_reverse", AT_ONCE };
inline constexpr Flag IS_BATTLE_LIGHTWEIGHT_MODE{ "is_battle_lightweight_mode", CACHED };
inline constexpr Flag LOCAL_NOTIFICATION_ENABLED{ "local_notification_enabled", POSTED };
inline constexpr Number DEBUG_BIKE_MAGNET_PART_ONLY{ "debug_bike_magnet_part_only", CACHED };
inline constexpr Text HOME_IMAGE_UNIT_MASTER_ID{ "home_image_unit_master_id", AT_ONCE };
// The key really says "mater". Correcting the spelling would make existing installations lose the
// stored unit.
inline constexpr Text HOME_TRANSFORMATION_UNIT{ "home_image_transformation_unit_mater_id", CACHED };
inline constexpr Text HOME_UNIT_BEFORE_TRANSFORMATION{ "home_image_unit_before_transformation", CACHED };

// First start, opening and updates
inline constexpr Text LAST_APP_VERSION{ "last_app_version", AT_ONCE };
// A setting apart from LAST_APP_VERSION, with an upper-case key; writing one does not touch the
// other.
inline constexpr Text SAVED_VERSION_NAME{ "VERSION_NAME", AT_ONCE };
inline constexpr Number OPENING_STATE{ "OPENING_STATE", AT_ONCE };
inline constexpr Flag IS_START_SECRET_OPENING{ "is_start_secret_opening", CACHED };
// Unlike the start flag above, this is read from the store, so it turns true for readers only when
// the posted write has run.
inline constexpr Flag IS_FINISHED_SECRET_OPENING{ "is_finished_secret_opening", CACHED_WRITE };
inline constexpr Flag SKIP_SECRET_OPENING_NOVEL{ "skip_secret_opening_novel", CACHED };
inline constexpr Flag USER_SAW_LOST{ "user_saw_lost", AT_ONCE };

// Account, agreements and shop
inline constexpr Text TEMPORARY_USER_ID{ "temporary_user_id", AT_ONCE };
inline constexpr Text HOCKEY_USER_ID{ "hockey_user_id", AT_ONCE };
inline constexpr Text REFUSED_USER_ID{ "refused_user_id", AT_ONCE };
inline constexpr Flag USER_AGREED_TERM{ "user_agreed_term", AT_ONCE };
inline constexpr Flag USER_AGREED_PRIVACY_POLICY{ "user_agreed_privacy_policy", AT_ONCE };
inline constexpr Moment AGREE_RENEW_DATE{ "agree_renew_date", POSTED };
// Kept as the enum's number, so a missing value reads as whichever choice has the number 0.
inline constexpr OneOf<AgeVerification> USER_AGE_VERIFICATION{ "user_age_verification", POSTED };
inline constexpr Text PRODUCT_LIST_CACHE{ "product_list_cache", POSTED };
inline constexpr Flag IS_SUCCESS_QUERY_BALANCE{ "is_success_query_balance", AT_ONCE };

// Handed over by the host, from any thread
inline constexpr Text SERIAL_CODE{ "serial_code:{}", POSTED };
// POSTED lets a host thread merely queue the write; the store is changed on the main queue.
inline constexpr IdList FRIEND_REQUEST_IDS{ "friend_request_ids", POSTED };
inline constexpr Text DAVOZI_TOKEN_IN_THE_CLEAR{ "davozi_token", AT_ONCE };
// AT_ONCE for both forms of the token, because HostSettings.cpp writes one and then removes the
// other, and that order must hold in the store. The plain form is read first and, when found, is
// moved into this one.
inline constexpr Text DAVOZI_TOKEN_ENCRYPTED{ "davozi_token_encrypted", AT_ONCE };
inline constexpr Text DAVOZI_AUTH_STATUS{ "davozi_auth_status", POSTED };
inline constexpr Flag IGNORE_DAVOZI_CONNECT_DIALOG{ "ignore_davozi_connect_dialog", POSTED };

}
