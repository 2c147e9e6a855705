#pragma once

#include "game/userdata/settings/SettingKeys.h"

#include <cstdlib>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <vector>

namespace korvan {

// The screens that own these choices define them; the settings only keep their numbers.
enum class AgeVerification : int;
enum class FriendBoxFilterType : int;
enum class FriendBoxSortType : int;
enum class InvasionSectionFilterType : int;
enum class InvasionSectionSortType : int;
enum class MaterialBoxFilterType : int;
enum class RaidTutorialPage : int;
enum class UnitBoxControlDialogMenuType : int;
enum class UnitBoxFilterType : int;
enum class UnitBoxSortType : int;
enum class UnitProfileBoxFilterType : int;
enum class UnitProfileBoxSortType : int;
class RaidDataObject;
class RaidIdeaArea;

// The player's choices and progress marks that live on this device only. SettingKeys.h says of each when a new value
// becomes visible: many are written after the frame.
class UserSettings {
public:
    using Ids = std::vector<std::string>;
    using Done = std::function<void()>;

    static constexpr const char* DEFAULT_MUSIC_OPTION_MASTER_ID = "10012";
    static constexpr long DEFAULT_EXPIRE_CACHE_RANKING_DATA = 7 * 24 * 60 * 60;

    // Any key, through the cache
    static bool getBoolValue(std::string_view key, bool missing);
    static void setBoolValue(std::string_view key, bool value);
    static int getIntValue(std::string_view key, int missing);
    static void setIntValue(std::string_view key, int value);
    static std::string getStringValue(std::string_view key, const std::string& missing);
    static void setStringValue(std::string_view key, const std::string& value);

    // The pieces between separators. Unlike StringUtil::split it gives no empty piece at the end, and none for "".
    static std::vector<std::string> split(const std::string& text, char separator);

    // The unit box
    static UnitBoxSortType getDefaultSortType() { return UnitBoxSortType(settings::SORT_TYPE.get()); }
    static void setDefaultSortType(UnitBoxSortType value) { settings::SORT_TYPE.set(int(value)); }
    static bool isDefaultSortInReverse() { return settings::SORT_IN_REVERSE.get(); }
    static void setDefaultSortInReverse(bool value) { settings::SORT_IN_REVERSE.set(value); }
    static std::vector<UnitBoxFilterType> getDefaultFilterTypes()
    {
        return getChoices<UnitBoxFilterType>(settings::FILTER_TYPES);
    }
    static void setDefaultFilterTypes(const std::vector<UnitBoxFilterType>& types)
    {
        setChoices(settings::FILTER_TYPES, types);
    }
    static bool isUnitBoxFilter() { return !settings::FILTER_TYPES.get().empty(); }
    static UnitBoxControlDialogMenuType getDefaultControlDialogMenuType()
    {
        return UnitBoxControlDialogMenuType(settings::DIALOG_MENU.get());
    }
    static void setDefaultControlDialogMenuType(UnitBoxControlDialogMenuType value)
    {
        settings::DIALOG_MENU.set(int(value));
    }
    static std::vector<MaterialBoxFilterType> getDefaultMaterialFilterTypes()
    {
        return getChoices<MaterialBoxFilterType>(settings::MATERIAL_FILTER_TYPES);
    }
    static void setDefaultMaterialFilterTypes(const std::vector<MaterialBoxFilterType>& types)
    {
        setChoices(settings::MATERIAL_FILTER_TYPES, types);
    }
    static bool isMaterialBoxFilter() { return !settings::MATERIAL_FILTER_TYPES.get().empty(); }
    static int getPrevChoiceTab(int missing) { return getIntValue(settings::PREV_CHOICE_IS_MATERIAL_TAB.key, missing); }
    static void setPrevChoiceTab(int tab) { settings::PREV_CHOICE_IS_MATERIAL_TAB.set(tab); }
    static bool isRentalUnitNew() { return settings::IS_RENTAL_UNIT_NEW.get(); }
    static void hideRentalUnitNew() { settings::IS_RENTAL_UNIT_NEW.set(false); }

    // The profile book
    static UnitProfileBoxSortType getDefaultProfileSortType()
    {
        return UnitProfileBoxSortType(settings::PROFILE_SORT_TYPE.get());
    }
    static void setDefaultProfileSortType(UnitProfileBoxSortType value) { settings::PROFILE_SORT_TYPE.set(int(value)); }
    static bool isDefaultProfileSortInReverse() { return settings::PROFILE_SORT_IN_REVERSE.get(); }
    static void setDefaultProfileSortInReverse(bool value) { settings::PROFILE_SORT_IN_REVERSE.set(value); }
    static std::vector<UnitProfileBoxFilterType> getDefaultProfileFilterTypes()
    {
        return getChoices<UnitProfileBoxFilterType>(settings::PROFILE_FILTER_TYPES);
    }
    static void setDefaultProfileFilterTypes(const std::vector<UnitProfileBoxFilterType>& types)
    {
        setChoices(settings::PROFILE_FILTER_TYPES, types);
    }
    static bool isUnitProfileBoxFilter() { return !settings::PROFILE_FILTER_TYPES.get().empty(); }
    static UnitBoxControlDialogMenuType getDefaultProfileControlDialogMenuType()
    {
        return UnitBoxControlDialogMenuType(settings::PROFILE_DIALOG_MENU.get());
    }
    static void setDefaultProfileControlDialogMenuType(UnitBoxControlDialogMenuType value)
    {
        settings::PROFILE_DIALOG_MENU.set(int(value));
    }

    // The artifact box
    static UnitBoxSortType getDefaultArtifactSortType();
    static void setDefaultArtifactSortType(UnitBoxSortType value) { settings::ARTIFACT_SORT_TYPE.set(int(value)); }
    static bool isDefaultArtifactSortInReverse() { return settings::ARTIFACT_SORT_IN_REVERSE.get(); }
    static void setDefaultArtifactSortInReverse(bool value) { settings::ARTIFACT_SORT_IN_REVERSE.set(value); }

    // The list of friends and supporters
    static FriendBoxSortType getDefaultSupporterSortType()
    {
        return FriendBoxSortType(settings::SUPPORTER_SORT_TYPE.get());
    }
    static void setDefaultSupporterSortType(FriendBoxSortType value) { settings::SUPPORTER_SORT_TYPE.set(int(value)); }
    static bool isDefaultSupporterSortInReverse() { return settings::SUPPORTER_SORT_IN_REVERSE.get(); }
    static void setDefaultSupporterSortInReverse(bool value) { settings::SUPPORTER_SORT_IN_REVERSE.set(value); }
    static std::vector<FriendBoxFilterType> getDefaultSupporterFilterTypes()
    {
        return getChoices<FriendBoxFilterType>(settings::SUPPORTER_FILTER_TYPES);
    }
    static void setDefaultSupporterFilterTypes(const std::vector<FriendBoxFilterType>& types)
    {
        setChoices(settings::SUPPORTER_FILTER_TYPES, types);
    }
    static bool isFriendBoxFilter() { return !settings::SUPPORTER_FILTER_TYPES.get().empty(); }
    static UnitBoxControlDialogMenuType getDefaultSupporterControlDialogMenuType()
    {
        return UnitBoxControlDialogMenuType(settings::SUPPORTER_DIALOG_MENU.get());
    }
    static void setDefaultSupporterControlDialogMenuType(UnitBoxControlDialogMenuType value)
    {
        settings::SUPPORTER_DIALOG_MENU.set(int(value));
    }

    // The menu of invasion sections
    static InvasionSectionSortType getDefaultInvasionSectionSortType()
    {
        return InvasionSectionSortType(settings::INVASION_SECTION_SORT_TYPE.get());
    }
    static void setDefaultInvasionSectionSortType(InvasionSectionSortType value)
    {
        settings::INVASION_SECTION_SORT_TYPE.set(int(value));
    }
    static bool isDefaultInvasionSectionSortInReverse() { return settings::INVASION_SECTION_SORT_IN_REVERSE.get(); }
    static void setDefaultInvasionSectionSortInReverse(bool value)
    {
        settings::INVASION_SECTION_SORT_IN_REVERSE.set(value);
    }
    static std::vector<InvasionSectionFilterType> getDefaultInvasionSectionFilterTypes()
    {
        return getChoices<InvasionSectionFilterType>(settings::INVASION_SECTION_FILTER_TYPES);
    }
    static void setDefaultInvasionSectionFilterTypes(const std::vector<InvasionSectionFilterType>& types)
    {
        setChoices(settings::INVASION_SECTION_FILTER_TYPES, types);
    }
    static bool isInvasionSectionFilter() { return !settings::INVASION_SECTION_FILTER_TYPES.get().empty(); }
    static UnitBoxControlDialogMenuType getDefaultInvasionSectionMenuControlDialogMenuType()
    {
        return UnitBoxControlDialogMenuType(settings::INVASION_SECTION_DIALOG_MENU.get());
    }
    static void setDefaultInvasionSectionMenuControlDialogMenuType(UnitBoxControlDialogMenuType value)
    {
        settings::INVASION_SECTION_DIALOG_MENU.set(int(value));
    }

    // Stories that were shown. A list keeps its last ten ids, and takes a new one after the frame.
    static bool isReadNovel(std::string_view key, const std::string& novelId);
    static void setReadNovel(std::string_view key, const std::string& novelId);
    static bool isReadInvasionTutorialNovel(const std::string& id)
    {
        return isReadNovel(settings::READ_INVASION_TUTORIAL_NOVEL.key, id);
    }
    static void setReadInvasionTutorialNovel(const std::string& id)
    {
        setReadNovel(settings::READ_INVASION_TUTORIAL_NOVEL.key, id);
    }
    static void resetInvasionTutorialNovelStatus(const Done& done = {})
    {
        forget({ settings::READ_INVASION_TUTORIAL_NOVEL }, done);
    }
    static bool isReadWorldSelectTutorialNovel(const std::string& id)
    {
        return isReadNovel(settings::READ_WORLD_SELECT_TUTORIAL_NOVEL.key, id);
    }
    static void setReadWorldSelectTutorialNovel(const std::string& id)
    {
        setReadNovel(settings::READ_WORLD_SELECT_TUTORIAL_NOVEL.key, id);
    }
    static void resetWorldSelectTutorialNovelStatus(const Done& done = {})
    {
        forget({ settings::READ_WORLD_SELECT_TUTORIAL_NOVEL }, done);
    }
    static bool isReadNewStoryTutorialNovel(const std::string& id)
    {
        return isReadNovel(settings::READ_NEW_STORY_TUTORIAL_NOVEL.key, id);
    }
    static void setReadNewStoryTutorialNovel(const std::string& id)
    {
        setReadNovel(settings::READ_NEW_STORY_TUTORIAL_NOVEL.key, id);
    }
    static void resetNewStoryTutorialNovelStatus(const Done& done = {})
    {
        forget({ settings::READ_NEW_STORY_TUTORIAL_NOVEL }, done);
    }
    static bool isReadBikeGarageTutorialNovel(const std::string& id)
    {
        return isReadNovel(settings::READ_BIKE_GARAGE_TUTORIAL_NOVEL.key, id);
    }
    static void setReadBikeGarageTutorialNovel(const std::string& id)
    {
        setReadNovel(settings::READ_BIKE_GARAGE_TUTORIAL_NOVEL.key, id);
    }
    static void resetBikeGarageTutorialNovelStatus(const Done& done = {})
    {
        forget({ settings::READ_BIKE_GARAGE_TUTORIAL_NOVEL }, done);
    }
    static bool isReadMultiPlayTutorialNovel(const std::string& id)
    {
        return isReadNovel(settings::READ_MULTI_PLAY_TUTORIAL_NOVEL.key, id);
    }
    static void setReadMultiPlayTutorialNovel(const std::string& id)
    {
        setReadNovel(settings::READ_MULTI_PLAY_TUTORIAL_NOVEL.key, id);
    }
    static void resetMultiPlayTutorialNovelStatus(const Done& done = {})
    {
        forget({ settings::READ_MULTI_PLAY_TUTORIAL_NOVEL }, done);
    }
    static bool isReadMultiPlayLobbyTutorialNovel(const std::string& id)
    {
        return isReadNovel(settings::READ_MULTI_PLAY_LOBBY_TUTORIAL_NOVEL.key, id);
    }
    static void setReadMultiPlayLobbyTutorialNovel(const std::string& id)
    {
        setReadNovel(settings::READ_MULTI_PLAY_LOBBY_TUTORIAL_NOVEL.key, id);
    }
    static void resetMultiPlayLobbyTutorialNovelStatus(const Done& done = {})
    {
        forget({ settings::READ_MULTI_PLAY_LOBBY_TUTORIAL_NOVEL }, done);
    }
    static bool isReadRentalUnitTutorialNovel(const std::string& id)
    {
        return isReadNovel(settings::READ_RENTAL_UNIT_TUTORIAL_NOVEL.key, id);
    }
    static void setReadRentalUnitTutorialNovel(const std::string& id)
    {
        setReadNovel(settings::READ_RENTAL_UNIT_TUTORIAL_NOVEL.key, id);
    }
    static bool isReadArtifactTutorialNovel(const std::string& id)
    {
        return isReadNovel(settings::READ_ARTIFACT_TUTORIAL_NOVEL.key, id);
    }
    static void setReadArtifactTutorialNovel(const std::string& id)
    {
        setReadNovel(settings::READ_ARTIFACT_TUTORIAL_NOVEL.key, id);
    }
    static bool isReadHomeOrderTutorialNovel(const std::string& id)
    {
        return isReadNovel(settings::READ_HOME_ORDER_TUTORIAL_NOVEL.key, id);
    }
    static void setReadHomeOrderTutorialNovel(const std::string& id)
    {
        setReadNovel(settings::READ_HOME_ORDER_TUTORIAL_NOVEL.key, id);
    }
    static void resetHomeOrderTutorialNovelStatus(const Done& done = {})
    {
        forget({ settings::READ_HOME_ORDER_TUTORIAL_NOVEL }, done);
    }
    static bool isReadRenewalTutorialNovel();
    static void setReadRenewalTutorialNovel();
    static void resetReadRenewalTutorialNovel() { settings::READ_RENEWAL_TUTORIAL_NOVEL.remove(); }
    static bool isReadDeathPartyGradeNovel(const std::string& id)
    {
        return isReadNovel(settings::READ_DEATH_PARTY_GRADE_NOVEL.key, id);
    }
    static void setReadDeathPartyGradeNovel(const std::string& id)
    {
        setReadNovel(settings::READ_DEATH_PARTY_GRADE_NOVEL.key, id);
    }
    static bool isReadDeathPartyReceiveLetterNovel(const std::string& id)
    {
        return isReadNovel(settings::READ_DEATH_PARTY_RECEIVE_LETTER_NOVEL.key, id);
    }
    static void setReadDeathPartyReceiveLetterNovel(const std::string& id)
    {
        setReadNovel(settings::READ_DEATH_PARTY_RECEIVE_LETTER_NOVEL.key, id);
    }
    static bool isReadDeathPartySectionOpenNovel(const std::string& id)
    {
        return isReadNovel(settings::READ_DEATH_PARTY_OPEN_SECTION_NOVEL.key, id);
    }
    static void setReadDeathPartySectionOpenNovel(const std::string& id)
    {
        setReadNovel(settings::READ_DEATH_PARTY_OPEN_SECTION_NOVEL.key, id);
    }
    static void resetDeathPartyNovelStatus(const Done& done = {});
    static bool isReadRaidIdeaNovel(const std::string& id) { return isReadNovel(settings::RAID_IDEA_NOVEL.key, id); }
    static void setReadRaidIdeaNovel(const std::string& id) { setReadNovel(settings::RAID_IDEA_NOVEL.key, id); }
    static bool isReadRaidEventNovel(const std::string& id) { return isReadNovel(settings::RAID_EVENT_NOVEL.key, id); }
    static void setReadRaidEventNovel(const std::string& id) { setReadNovel(settings::RAID_EVENT_NOVEL.key, id); }
    static bool isReadRaidSpotNovel(const std::string& id) { return isReadNovel(settings::RAID_SPOT_NOVEL.key, id); }
    static void setReadRaidSpotNovel(const std::string& id) { setReadNovel(settings::RAID_SPOT_NOVEL.key, id); }
    static bool isReadRaidIncubatorNovel(const std::string& id)
    {
        return isReadNovel(settings::RAID_INCUBATOR_NOVEL.key, id);
    }
    static void setReadRaidIncubatorNovel(const std::string& id)
    {
        setReadNovel(settings::RAID_INCUBATOR_NOVEL.key, id);
    }
    static bool isReadRaidStoryChapterNovel(const std::string& id)
    {
        return isReadNovel(settings::RAID_STORY_CHAPTER_NOVEL.key, id);
    }
    static void setReadRaidStoryChapterNovel(const std::string& id)
    {
        setReadNovel(settings::RAID_STORY_CHAPTER_NOVEL.key, id);
    }
    static void resetRaidStoryChapterNovelStatus(const Done& done = {})
    {
        forget({ settings::RAID_STORY_CHAPTER_NOVEL }, done);
    }
    static void resetRaidNovelStatus(const Done& done = {});

    // Campaign stories: twenty ids, of which the short campaigns are forgotten first.
    static void setReadHomeNovel(std::string_view key, const std::string& novelId);
    static bool isReadCampaignNovel(const std::string& id)
    {
        return isReadNovel(settings::READ_CAMPAIGN_NOVEL.key, id);
    }
    static void setReadCampaignNovel(const std::string& id) { setReadHomeNovel(settings::READ_CAMPAIGN_NOVEL.key, id); }

    // The main story and the stories of units
    static std::string getAlreadyReadNovelIds() { return settings::ALREADY_READ_NOVEL_IDS.get(); }
    static void setAlreadyReadNovelIds(const std::string& value) { settings::ALREADY_READ_NOVEL_IDS.set(value); }
    static void readNovelId(const std::string& novelId);
    static void unreadNovelId(const std::string& novelId);
    static bool isReadNovelId(const std::string& novelId);
    static std::string getLastPlayScenarioId() { return settings::LAST_PLAY_SCENARIO_ID.get(); }
    static void setLastPlayScenarioId(const std::string& value) { settings::LAST_PLAY_SCENARIO_ID.set(value); }
    static std::string getLastPlayChapterId() { return settings::LAST_PLAY_CHAPTER_ID.get(); }
    static void setLastPlayChapterId(const std::string& value) { settings::LAST_PLAY_CHAPTER_ID.set(value); }
    static std::string getLastPlaySectionId() { return settings::LAST_PLAY_SECTION_ID.get(); }
    static void setLastPlaySectionId(const std::string& value) { settings::LAST_PLAY_SECTION_ID.set(value); }
    static std::string getCurrentShownTitle() { return settings::CURRENT_SHOWN_TITLE.get(); }
    static void setCurrentShownTitle(const std::string& value) { settings::CURRENT_SHOWN_TITLE.set(value); }
    // The player has been told of the later worlds.
    static bool isStoryOpen() { return settings::STORY_OPEN.get(); }
    static void setStoryOpen(bool value) { settings::STORY_OPEN.set(value); }
    static std::string getMainStoryNovelId() { return settings::MAIN_STORY_NOVEL_ID.get(); }
    static void setMainStoryNovelId(const std::string& value) { settings::MAIN_STORY_NOVEL_ID.set(value); }
    static UnitNovelReleaseStatusType getUnitNovelReleaseStatus(const std::string& novelId);
    static void setUnitNovelReleaseStatus(const std::string& novelId, UnitNovelReleaseStatusType status);
    static bool isReleasedUnitNovel(const std::string& novelId);

    // What the "new" badges have seen
    static Ids getReadFriendIds() { return split(settings::READ_FRIEND_IDS.get(), ','); }
    static void setReadFriendIds(const Ids& ids);
    static Ids getReadGachaIds() { return split(settings::READ_GACHA_IDS.get(), ','); }
    static void readAllGacha();
    static void clearReadGachaNew(const Done& done = {});
    static Ids getReadRingShopItemIds() { return split(settings::READ_RING_SHOP_ITEM_IDS.get(), ','); }
    static void addReadRingShopItemIds(const Ids& ids);
    static std::map<std::string, bool> getReadSpecialQuestMap();
    static void replaceReadSpecialQuestMap(const std::map<std::string, bool>& seen);
    static void clearReadSpecialQuestMap(const Done& done = {});
    static bool getIsPlayMusic(const std::string& optionId) { return settings::MUSIC_OPTION_IS_PLAY.get(optionId); }
    static void setIsPlayMusic(const std::string& optionId, bool value)
    {
        settings::MUSIC_OPTION_IS_PLAY.set(value, optionId);
    }
    static int getUnplayMusicCount();

    // Quests and supporters
    static int getQuestDifficulty(const std::string& questId) { return settings::QUEST_DIFFICULTY.get(questId); }
    static void setQuestDifficulty(const std::string& questId, int value)
    {
        settings::QUEST_DIFFICULTY.set(value, questId);
    }
    static Ids getProhibitedQuestIdList() { return split(settings::PROHIBITED_QUEST_ID_LIST.get(), ','); }
    static void saveProhibitedQuestIdList(const Ids& ids);
    static bool isTrainingModeConfig() { return settings::IS_TRAINING_MODE_CONFIG.get(); }
    static void setIsTrainingModeConfig(bool value) { settings::IS_TRAINING_MODE_CONFIG.set(value); }
    static int getRankingDifficulty() { return settings::RANKING_DIFFICULTY.get(); }
    static void setRankingDifficulty(int value) { settings::RANKING_DIFFICULTY.set(value); }
    static long getLastDropRankingDataAt() { return getTime(settings::LAST_DROP_RANKING_DATA_AT); }
    static void setLastDropRankingDataAt(long time) { settings::LAST_DROP_RANKING_DATA_AT.set(std::to_string(time)); }
    static bool isMultiplayRoomPublic() { return settings::IS_MULTIPLAY_ROOM_PUBLIC.get(); }
    static void setIsMultiplayRoomPublic(bool value) { settings::IS_MULTIPLAY_ROOM_PUBLIC.set(value); }
    static int getMultiplayRoomMessageIndex() { return settings::MULTIPLAY_ROOM_MESSAGE_INDEX.get(); }
    static void setMultiplayRoomMessageIndex(int value) { settings::MULTIPLAY_ROOM_MESSAGE_INDEX.set(value); }
    static long getLastFriendUpdatedAt() { return getTime(settings::LAST_FRIEND_UPDATED_AT); }
    static void setLastFriendUpdatedAt(long time) { settings::LAST_FRIEND_UPDATED_AT.set(std::to_string(time)); }

    // When each supporter was last taken along; the refresh forgets those of an hour ago. Engine thread only.
    static long getLastSupportedAt(const std::string& userId);
    static void setLastSupportedAt(const std::string& userId, long time);
    static std::map<std::string, long> getAllLastSupportedAt();
    static Ids getAllLastSupportedList();
    static void refreshLastSupportedAt(const Done& done = {});
    static void removeLastSupportedAt(const Ids& userIds, const Done& done = {});
    static void loadLastSupportedAt();
    static void saveLastSupportedAt();

    // Raids
    static void resetRaidIdeaArea(const std::string& areaId);
    static std::string getLastAccessedRaidEvent() { return settings::RAID_IDEA_LAST_ACCESSED.get(); }
    static void setLastAccessedRaidEvent(const std::string& value) { settings::RAID_IDEA_LAST_ACCESSED.set(value); }
    static void resetLastAccessedRaidEvent() { settings::RAID_IDEA_LAST_ACCESSED.remove(); }
    static bool getFinishedRaidTutorialPage(RaidTutorialPage page);
    static void setFinishedRaidTutorialPage(RaidTutorialPage page, bool finished);
    static void resetFinishedRaidTutorialPage();
    static bool getIsFailedRaidQuestStart(const std::string& questId)
    {
        return settings::RAID_START_FAILED.get(questId);
    }
    static void resetIsFailedRaidQuestStart(const std::string& questId) { settings::RAID_START_FAILED.remove(questId); }
    static void setIsFailedRaidQuestStart(const std::string& questId)
    {
        settings::RAID_START_FAILED.set(true, questId);
    }
    static std::set<std::string> getRescueRaidIdList();
    static bool getIsRaidRescueAll() { return settings::IS_RAID_RESCUE_ALL.get(); }
    static void setIsRaidRescueAll(bool value) { settings::IS_RAID_RESCUE_ALL.set(value); }
    static bool getIsRaidRescueFriend() { return settings::IS_RAID_RESCUE_FRIEND.get(); }
    static void setIsRaidRescueFriend(bool value) { settings::IS_RAID_RESCUE_FRIEND.set(value); }
    static long getRaidBadgeUpdatedAt() { return settings::RAID_BADGE_UPDATED_AT.get(); }
    static void setRaidBadgeUpdatedAt(long time) { settings::RAID_BADGE_UPDATED_AT.set(int(time)); }
    static void resetRaidBadgeUpdatedAt() { settings::RAID_BADGE_UPDATED_AT.remove(); }
    static bool getEnableRaidAndroidBackKeyButton() { return settings::ENABLE_RAID_ANDROID_BACK_KEY_BUTTON.get(); }
    static void setEnableRaidAndroidBackKeyButton(bool value)
    {
        settings::ENABLE_RAID_ANDROID_BACK_KEY_BUTTON.set(value);
    }

    // Defined beside the raid records that they read and write.
    static std::shared_ptr<RaidIdeaArea> getRaidIdeaArea(const std::string& areaId);
    static void setRaidIdeaArea(const std::shared_ptr<RaidIdeaArea>& area);
    static void setRescueRaidIdList(const std::vector<std::shared_ptr<RaidDataObject>>* raids);

    // Options
    static bool isMuteSe() { return settings::IS_MUTE_SE.get(); }
    static void setIsMuteSe(bool muted);
    static bool isMuteBgm() { return settings::IS_MUTE_BGM.get(); }
    static void setIsMuteBgm(bool muted);
    static bool isUnitVoiceEnabled() { return settings::IS_UNIT_VOICE_ENABLED.get(); }
    static void enableUnitVoice() { settings::IS_UNIT_VOICE_ENABLED.set(true); }
    static void disableUnitVoice() { settings::IS_UNIT_VOICE_ENABLED.set(false); }
    static std::string getMusicOptionMasterId();
    static void setMusicOptionMasterId(const std::string& id);
    static bool enableStoryReplay() { return settings::KORVAN_OPTION_STORY_PLAY.get(); }
    static void setStoryReplay(bool value) { settings::KORVAN_OPTION_STORY_PLAY.set(value); }
    static bool isStorySkipEnabled() { return settings::KORVAN_OPTION_STORY_SKIP.get(); }
    static void setStorySkipEnabled(bool value) { settings::KORVAN_OPTION_STORY_SKIP.set(value); }
    static bool isStoryFullVoiceEnabled() { return settings::IS_STORY_FULL_VOICE_ENABLED.get(); }
    static void setIsStoryFullVoiceEnabled(bool value) { settings::IS_STORY_FULL_VOICE_ENABLED.set(value); }
    static bool isStoryAutoSpeakEnabled() { return settings::IS_STORY_AUTO_SPEAK_ENABLED.get(); }
    static void setIsStoryAutoSpeakEnabled(bool value) { settings::IS_STORY_AUTO_SPEAK_ENABLED.set(value); }
    static bool isSplitScreenMode() { return settings::SPLIT_SCREEN.get(); }
    static void setIsSplitScreenMode(bool value) { settings::SPLIT_SCREEN.set(value); }
    static bool isSplitScreenVerticalJumpMode() { return settings::SPLIT_SCREEN_VERTICALJUMP.get(); }
    static void setIsSplitScreenVerticalJumpMode(bool value) { settings::SPLIT_SCREEN_VERTICALJUMP.set(value); }
    static bool isSplicScreenLeftRightReverse() { return settings::SPLIT_SCREEN_LEFT_RIGHT_REVERSE.get(); }
    static void setIsSplicScreenLeftRightReverse(bool value) { settings::SPLIT_SCREEN_LEFT_RIGHT_REVERSE.set(value); }
    static bool isBattleLightweightMode() { return settings::IS_BATTLE_LIGHTWEIGHT_MODE.get(); }
    static void setIsBattleLightweightMode(bool value) { settings::IS_BATTLE_LIGHTWEIGHT_MODE.set(value); }
    static bool isLocalNotificationEnabled() { return settings::LOCAL_NOTIFICATION_ENABLED.get(); }
    static void setLocalNotificationEnabled(bool value) { settings::LOCAL_NOTIFICATION_ENABLED.set(value); }
    static int getBikeMagnetPartOnly() { return settings::DEBUG_BIKE_MAGNET_PART_ONLY.get(); }
    static void setBikeMagnetPartOnly(int value) { settings::DEBUG_BIKE_MAGNET_PART_ONLY.set(value); }
    static std::string getHomeImageUnitMasterId() { return settings::HOME_IMAGE_UNIT_MASTER_ID.get(); }
    static void setHomeImageUnitMasterId(const std::string& value) { settings::HOME_IMAGE_UNIT_MASTER_ID.set(value); }
    static void clearHomeImageUnitId() { settings::HOME_IMAGE_UNIT_MASTER_ID.remove(); }
    static std::string getHomeImageTransformationUnitMasterId() { return settings::HOME_TRANSFORMATION_UNIT.get(); }
    static void setHomeImageTransformUnitMasterId(const std::string& value)
    {
        settings::HOME_TRANSFORMATION_UNIT.set(value);
    }
    static void clearHomeImageTransformationUnitId() { settings::HOME_TRANSFORMATION_UNIT.remove(); }

    // First start, opening and updates
    static bool getIsAppUpdated();
    static bool getIsFirstInstall() { return settings::LAST_APP_VERSION.get().empty(); }
    static void updateLastAppVersion();
    static std::string getSavedVersionName() { return settings::SAVED_VERSION_NAME.get(); }
    static void setCurrentVersionName(const std::string& value) { settings::SAVED_VERSION_NAME.set(value); }
    static int getOpeningState() { return settings::OPENING_STATE.get(); }
    static void setOpeningState(int value) { settings::OPENING_STATE.set(value); }
    static bool isStartSecretOpening() { return settings::IS_START_SECRET_OPENING.get(); }
    static void setStartSecretOpening(bool value) { settings::IS_START_SECRET_OPENING.set(value); }
    static bool isFinishedSecretOpening() { return settings::IS_FINISHED_SECRET_OPENING.get(); }
    static void setFinishedSecretOpening(bool value) { settings::IS_FINISHED_SECRET_OPENING.set(value); }
    static bool getSkipSecretOpeningNovel() { return settings::SKIP_SECRET_OPENING_NOVEL.get(); }
    static void setSkipSecretOpeningNovel(bool value) { settings::SKIP_SECRET_OPENING_NOVEL.set(value); }
    static bool sawLost() { return settings::USER_SAW_LOST.get(); }
    static void setUserSawLost(bool value) { settings::USER_SAW_LOST.set(value); }

    // Account, agreements and shop
    static std::string getTemporaryUserId() { return settings::TEMPORARY_USER_ID.get(); }
    static void setTemporaryUserId(const std::string& value) { settings::TEMPORARY_USER_ID.set(value); }
    static std::string getUserIdForHockey() { return settings::HOCKEY_USER_ID.get(); }
    static void setUserIdForHockey(const std::string& value) { settings::HOCKEY_USER_ID.set(value); }
    static bool alreadyAgreed() { return settings::USER_AGREED_TERM.get(); }
    static void setAgreedUser(bool value) { settings::USER_AGREED_TERM.set(value); }
    static bool getAgreedPrivacyPolicy() { return settings::USER_AGREED_PRIVACY_POLICY.get(); }
    static void setAgreedPrivacyPolicy(bool value) { settings::USER_AGREED_PRIVACY_POLICY.set(value); }
    static long getAgreeRenewDate() { return getTime(settings::AGREE_RENEW_DATE); }
    static void setAgreeRenewDate(long time) { settings::AGREE_RENEW_DATE.set(std::to_string(time)); }
    static AgeVerification getAgeVerification() { return AgeVerification(settings::USER_AGE_VERIFICATION.get()); }
    static void setAgeVerification(AgeVerification value) { settings::USER_AGE_VERIFICATION.set(int(value)); }
    static std::string getProductListCache() { return settings::PRODUCT_LIST_CACHE.get(); }
    static void setProductListCache(const std::string& value) { settings::PRODUCT_LIST_CACHE.set(value); }
    static bool isSuccessQueryHardCurrency() { return settings::IS_SUCCESS_QUERY_BALANCE.get(); }
    static void setSuccessQueryHardCurrency(bool value) { settings::IS_SUCCESS_QUERY_BALANCE.set(value); }

    // Handed over by the host, from any thread
    static std::string getSerialCode(const std::string& name) { return settings::SERIAL_CODE.get(name); }
    static void setSerialCode(const std::string& name, const std::string& value)
    {
        settings::SERIAL_CODE.set(value, name);
    }
    static void removeSerialCode(const std::string& name) { settings::SERIAL_CODE.remove(name); }
    static Ids getFriendRequestIds() { return split(settings::FRIEND_REQUEST_IDS.get(), ','); }
    static void setFriendRequestIds(const std::string& commaList) { settings::FRIEND_REQUEST_IDS.set(commaList); }
    static void removeFriendRequestIds() { settings::FRIEND_REQUEST_IDS.remove(); }
    static std::string getDavoziToken();
    static void setDavoziToken(const std::string& token);
    static void removeDavoziToken();
    static std::string getDavoziAuthStatus() { return settings::DAVOZI_AUTH_STATUS.get(); }
    static void setDavoziAuthStatus(const std::string& value) { settings::DAVOZI_AUTH_STATUS.set(value); }
    static void removeDavoziAuthStatus() { settings::DAVOZI_AUTH_STATUS.remove(); }
    static bool isIgnoreDavoziConnectDialog() { return settings::IGNORE_DAVOZI_CONNECT_DIALOG.get(); }
    static void setIgnoreDavoziConnectDialog(bool value) { settings::IGNORE_DAVOZI_CONNECT_DIALOG.set(value); }

private:
    static std::map<std::string, std::string> getPairs(const settings::Text& setting);
    static long getTime(const settings::Text& setting);
    static void changeList(std::string_view key, size_t mostIds, std::function<void(Ids&)> change);
    static void forget(std::initializer_list<settings::Text> lists, const Done& done);

    template <class Choice>
    static std::vector<Choice> getChoices(const settings::Text& setting)
    {
        std::vector<Choice> choices;
        for (const std::string& number : split(setting.get(), ','))
            choices.push_back(Choice(std::atoi(number.c_str())));
        return choices;
    }

    template <class Choice>
    static void setChoices(const settings::Text& setting, const std::vector<Choice>& choices)
    {
        std::string numbers;
        for (Choice choice : choices)
            numbers += (numbers.empty() ? "" : ",") + std::to_string(int(choice));
        setting.set(numbers);
    }
};

}
