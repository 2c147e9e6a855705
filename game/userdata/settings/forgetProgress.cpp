#include "game/userdata/settings/forgetProgress.h"

#include "engine/settings/Settings.h"
#include "game/userdata/settings/SettingKeys.h"

namespace korvan {

using namespace settings;

namespace {

// For each id, if it exists once per id.
template <class Value>
void forget(const Setting<Value>& setting)
{
    constexpr std::string_view PLACE_OF_ID = "{}";
    const size_t place = setting.key.find(PLACE_OF_ID);
    if (place == setting.key.npos)
        return setting.remove();

    const std::string_view ending = setting.key.substr(place + PLACE_OF_ID.size());
    for (const std::string& key : engine::Settings::getInstance()->findKeys(setting.key.substr(0, place))) {
        if (key.size() >= place + ending.size() && key.ends_with(ending))
            setting.remove(std::string_view(key).substr(place, key.size() - place - ending.size()));
    }
}

void forgetAll(const auto&... settings)
{
    (forget(settings), ...);
}

}

void forgetProgress()
{
    // The stories and lessons that were shown
    forgetAll(READ_INVASION_TUTORIAL_NOVEL, READ_WORLD_SELECT_TUTORIAL_NOVEL, READ_NEW_STORY_TUTORIAL_NOVEL,
        READ_BIKE_GARAGE_TUTORIAL_NOVEL, READ_MULTI_PLAY_TUTORIAL_NOVEL, READ_MULTI_PLAY_LOBBY_TUTORIAL_NOVEL,
        READ_RENTAL_UNIT_TUTORIAL_NOVEL, READ_ARTIFACT_TUTORIAL_NOVEL, READ_HOME_ORDER_TUTORIAL_NOVEL,
        READ_RENEWAL_TUTORIAL_NOVEL, READ_DEATH_PARTY_GRADE_NOVEL, READ_DEATH_PARTY_RECEIVE_LETTER_NOVEL,
        READ_DEATH_PARTY_OPEN_SECTION_NOVEL, RAID_IDEA_NOVEL, RAID_EVENT_NOVEL, RAID_SPOT_NOVEL, RAID_INCUBATOR_NOVEL,
        RAID_STORY_CHAPTER_NOVEL, READ_CAMPAIGN_NOVEL, ALREADY_READ_NOVEL_IDS, MAIN_STORY_NOVEL_ID, STORY_OPEN,
        RELEASE_UNIT_NOVEL, IS_FINISHED_RAID_TUTORIAL);

    // How a ride is steered, and whether for practice: the first lesson speaks of the usual way
    forgetAll(SPLIT_SCREEN, SPLIT_SCREEN_VERTICALJUMP, SPLIT_SCREEN_LEFT_RIGHT_REVERSE, IS_TRAINING_MODE_CONFIG);

    // What lists leave out: a newcomer's few lenders, units and rooms would be missing without a reason
    forgetAll(FILTER_TYPES, MATERIAL_FILTER_TYPES, PROFILE_FILTER_TYPES, SUPPORTER_FILTER_TYPES,
        INVASION_SECTION_FILTER_TYPES, ROOM_QUEST_FILTER, ROOM_MESSAGE_FILTER);

    // Whom they call, and who may join them: a newcomer has no friends yet, and a room for friends stays empty
    forgetAll(IS_MULTIPLAY_ROOM_PUBLIC, MULTIPLAY_ROOM_MESSAGE_INDEX, IS_RAID_RESCUE_ALL, IS_RAID_RESCUE_FRIEND);

    // The opening
    forgetAll(OPENING_STATE, IS_START_SECRET_OPENING, IS_FINISHED_SECRET_OPENING, SKIP_SECRET_OPENING_NOVEL,
        USER_SAW_LOST, CURRENT_SHOWN_TITLE);

    // Where the player was
    forgetAll(LAST_PLAY_SCENARIO_ID, LAST_PLAY_CHAPTER_ID, LAST_PLAY_SECTION_ID, QUEST_DIFFICULTY, RANKING_DIFFICULTY,
        RAID_IDEA_EVENT_ID, RAID_IDEA_IS_APPEARED, RAID_IDEA_IS_PLAYED, RAID_IDEA_SCHEDULE_ID, RAID_IDEA_LAST_ACCESSED,
        RAID_START_FAILED, RESCUE_RAID_ID_LIST, LAST_SUPPORTED_AT);

    // What the badges have seen, what is chosen from the player's own, what they can buy, and who they are elsewhere
    forgetAll(READ_FRIEND_IDS, READ_GACHA_IDS, READ_RING_SHOP_ITEM_IDS, READ_SPECIAL_QUEST_MAP, IS_RENTAL_UNIT_NEW,
        MUSIC_OPTION_IS_PLAY, MUSIC_OPTION, HOME_IMAGE_UNIT_MASTER_ID, HOME_TRANSFORMATION_UNIT,
        HOME_UNIT_BEFORE_TRANSFORMATION, USER_AGE_VERIFICATION, PRODUCT_LIST_CACHE, DAVOZI_TOKEN_IN_THE_CLEAR,
        DAVOZI_TOKEN_ENCRYPTED, DAVOZI_AUTH_STATUS, IGNORE_DAVOZI_CONNECT_DIALOG);
}

}
