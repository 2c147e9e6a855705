/*
 * Gives the rest of the game typed, named access to values kept under string keys on the device.
 * The class has no state of its own: its static methods pass each call on to setting constants
 * from SettingKeys.h, which carry the key and the type, or to the functions of lastSupported.
 * Callers with a key of their own, such as boundAccount.h, use the generic getters and setters,
 * which build a setting for that one call. The resets remove keys, and several then call back
 * through the private helper forget. forgetProgress.cpp works on the same constants without this
 * class, so a new key that belongs to a player's progress has to be listed there too.
 */
#pragma once

#include "game/base/callIfSet.h"
#include "game/userdata/settings/SettingKeys.h"
#include "game/userdata/settings/lastSupported.h"

#include <memory>
#include <set>

namespace korvan {
// The underlying type is part of this declaration and has to agree with the enum's definition, or
// the two do not compile together. The classes below are only declared because this header uses
// them through pointers; code that looks inside them needs their full headers.
enum class RaidTutorialPage : int;
class RaidDataObject;
class RaidIdeaArea;
}

namespace korvan::settings {

// The player's choices and progress marks that live on this device only. SettingKeys.h says of each when a new value
// becomes visible: many are written after the frame. Elsewhere the class is plainly korvan::UserSettings.
class UserSettings {
public:
    using Id = std::string;
    using Ids = std::vector<Id>;
    using Menu = UnitBoxControlDialogMenuType;
    using Done = std::function<void()>;

    // An id is text even where it consists of digits, so it compares with other ids as a string.
    // As a constexpr pointer it needs no construction at program start and turns into an Id where
    // one is wanted.
    static constexpr const char* DEFAULT_MUSIC_OPTION_MASTER_ID = "10012";
    // The product is 604800, seven days if the unit is seconds. It is worked out in int before it
    // becomes a long, and fits both even where long has 32 bits.
    static constexpr long DEFAULT_EXPIRE_CACHE_RANKING_DATA = 7 * 24 * 60 * 60;

    // Any key, through the cache
    static bool getBoolValue(std::string_view key, bool missing) { return Flag{ key, CACHED, missing }.get(); }
    // The value for a missing key matters only to reads, so it is left out here. The key is taken
    // as a view, so its characters must stay alive for the whole call.
    static void setBoolValue(std::string_view key, bool value) { Flag{ key, CACHED }.set(value); }
    // The caller chooses what a missing key reads as, and nothing ties two callers together: if
    // one passes 0 and another 1 for the same unwritten key, they see different values. Keep the
    // default for a key in one place.
    static int getIntValue(std::string_view key, int missing) { return Number{ key, CACHED, missing }.get(); }
    // Only an int fits through here: a long argument would be narrowed without an error. Times
    // that are kept as long have methods of their own further down.
    static void setIntValue(std::string_view key, int value) { Number{ key, CACHED }.set(value); }
    // Both parameters are views but the result is a string of its own, so it stays valid after the
    // buffers behind key and missing are gone. getBoundAccount relies on the default in this way:
    // it passes "" and so reads an unknown account as empty.
    static std::string getStringValue(std::string_view key, std::string_view missing)
    {
        return Text{ key, CACHED, missing }.get();
    }
    static void setStringValue(std::string_view key, const std::string& value) { Text{ key, CACHED }.set(value); }

    // The settings:: in front is needed. Inside the class a bare split would find this very method
    // and call itself without end, instead of the function in the namespace.
    static Ids split(const std::string& text, char separator) { return settings::split(text, separator); }

    // The unit box
    static UnitBoxSortType getDefaultSortType() { return SORT_TYPE.get(); }
    static void setDefaultSortType(UnitBoxSortType value) { SORT_TYPE.set(value); }
    static bool isDefaultSortInReverse() { return SORT_IN_REVERSE.get(); }
    // Direction and sort type are two separate values, so choosing another type keeps the
    // direction until this is called as well. forgetProgress removes the filters of the boxes but
    // leaves their sorting alone, since an order hides nothing from the player.
    static void setDefaultSortInReverse(bool value) { SORT_IN_REVERSE.set(value); }
    static std::vector<UnitBoxFilterType> getDefaultFilterTypes() { return FILTER_TYPES.get(); }
    // Takes the complete new choice, not an addition: to add one type, read the list, extend it
    // and write it back. An empty vector means that no filter is on.
    static void setDefaultFilterTypes(const std::vector<UnitBoxFilterType>& types) { FILTER_TYPES.set(types); }
    // Derived from the list on each call instead of being stored, so it cannot disagree with it:
    // two chosen types give true, an empty list gives false. The other boxes with filters answer
    // the same way. It builds the whole vector just to test it, so keep the result when asking in
    // a loop.
    static bool isUnitBoxFilter() { return !FILTER_TYPES.get().empty(); }
    static Menu getDefaultControlDialogMenuType() { return DIALOG_MENU.get(); }
    static void setDefaultControlDialogMenuType(Menu value) { DIALOG_MENU.set(value); }
    static std::vector<MaterialBoxFilterType> getDefaultMaterialFilterTypes() { return MATERIAL_FILTER_TYPES.get(); }
    static void setDefaultMaterialFilterTypes(const std::vector<MaterialBoxFilterType>& types)
    {
        MATERIAL_FILTER_TYPES.set(types);
    }
    static bool isMaterialBoxFilter() { return !MATERIAL_FILTER_TYPES.get().empty(); }
    // Goes by the key through getIntValue, because here the caller supplies the number for a
    // missing value in place of the constant's own. The setter writes through the constant, so
    // both must go on using the same key and an int; the value is a tab number, not a flag.
    static int getPrevChoiceTab(int missing) { return getIntValue(PREV_CHOICE_IS_MATERIAL_TAB.key, missing); }
    static void setPrevChoiceTab(int tab) { PREV_CHOICE_IS_MATERIAL_TAB.set(tab); }
    static bool isRentalUnitNew() { return IS_RENTAL_UNIT_NEW.get(); }
    // This class offers no way to write true. The mark can return only when the key is removed, as
    // forgetProgress does, and the setting then falls back to what it reads as when missing.
    static void hideRentalUnitNew() { IS_RENTAL_UNIT_NEW.set(false); }

    // The profile book
    static UnitProfileBoxSortType getDefaultProfileSortType() { return PROFILE_SORT_TYPE.get(); }
    static void setDefaultProfileSortType(UnitProfileBoxSortType value) { PROFILE_SORT_TYPE.set(value); }
    static bool isDefaultProfileSortInReverse() { return PROFILE_SORT_IN_REVERSE.get(); }
    static void setDefaultProfileSortInReverse(bool value) { PROFILE_SORT_IN_REVERSE.set(value); }
    static std::vector<UnitProfileBoxFilterType> getDefaultProfileFilterTypes() { return PROFILE_FILTER_TYPES.get(); }
    static void setDefaultProfileFilterTypes(const std::vector<UnitProfileBoxFilterType>& types)
    {
        PROFILE_FILTER_TYPES.set(types);
    }
    static bool isUnitProfileBoxFilter() { return !PROFILE_FILTER_TYPES.get().empty(); }
    static Menu getDefaultProfileControlDialogMenuType() { return PROFILE_DIALOG_MENU.get(); }
    static void setDefaultProfileControlDialogMenuType(Menu value) { PROFILE_DIALOG_MENU.set(value); }

    // The artifact box
    static UnitBoxSortType getDefaultArtifactSortType();
    // Uses the same enum as the unit box but a constant of its own, so the artifact box and the
    // unit box are sorted independently.
    static void setDefaultArtifactSortType(UnitBoxSortType value) { ARTIFACT_SORT_TYPE.set(value); }
    static bool isDefaultArtifactSortInReverse() { return ARTIFACT_SORT_IN_REVERSE.get(); }
    static void setDefaultArtifactSortInReverse(bool value) { ARTIFACT_SORT_IN_REVERSE.set(value); }

    // The list of friends and supporters
    static FriendBoxSortType getDefaultSupporterSortType() { return SUPPORTER_SORT_TYPE.get(); }
    static void setDefaultSupporterSortType(FriendBoxSortType value) { SUPPORTER_SORT_TYPE.set(value); }
    static bool isDefaultSupporterSortInReverse() { return SUPPORTER_SORT_IN_REVERSE.get(); }
    static void setDefaultSupporterSortInReverse(bool value) { SUPPORTER_SORT_IN_REVERSE.set(value); }
    static std::vector<FriendBoxFilterType> getDefaultSupporterFilterTypes() { return SUPPORTER_FILTER_TYPES.get(); }
    static void setDefaultSupporterFilterTypes(const std::vector<FriendBoxFilterType>& types)
    {
        SUPPORTER_FILTER_TYPES.set(types);
    }
    static bool isFriendBoxFilter() { return !SUPPORTER_FILTER_TYPES.get().empty(); }
    static Menu getDefaultSupporterControlDialogMenuType() { return SUPPORTER_DIALOG_MENU.get(); }
    static void setDefaultSupporterControlDialogMenuType(Menu value) { SUPPORTER_DIALOG_MENU.set(value); }

    // The menu of invasion sections
    static InvasionSectionSortType getDefaultInvasionSectionSortType() { return INVASION_SECTION_SORT_TYPE.get(); }
    static void setDefaultInvasionSectionSortType(InvasionSectionSortType value)
    {
        INVASION_SECTION_SORT_TYPE.set(value);
    }
    static bool isDefaultInvasionSectionSortInReverse() { return INVASION_SECTION_SORT_IN_REVERSE.get(); }
    static void setDefaultInvasionSectionSortInReverse(bool value) { INVASION_SECTION_SORT_IN_REVERSE.set(value); }
    static std::vector<InvasionSectionFilterType> getDefaultInvasionSectionFilterTypes()
    {
        return INVASION_SECTION_FILTER_TYPES.get();
    }
    static void setDefaultInvasionSectionFilterTypes(const std::vector<InvasionSectionFilterType>& types)
    {
        INVASION_SECTION_FILTER_TYPES.set(types);
    }
    static bool isInvasionSectionFilter() { return !INVASION_SECTION_FILTER_TYPES.get().empty(); }
    static Menu getDefaultInvasionSectionMenuControlDialogMenuType() { return INVASION_SECTION_DIALOG_MENU.get(); }
    static void setDefaultInvasionSectionMenuControlDialogMenuType(Menu value)
    {
        INVASION_SECTION_DIALOG_MENU.set(value);
    }

    // Stories that were shown. A list keeps its last ten ids, and takes a new one after the frame.
    static bool isReadNovel(std::string_view key, const Id& id) { return ShownStories{ key }.has(id); }
    // Because the id is taken in after the frame, isReadNovel may still answer false right after
    // this call. Code that must not show a story twice within one frame has to remember that
    // itself. An id that has dropped out of the list counts as not shown again.
    static void setReadNovel(std::string_view key, const Id& id) { ShownStories{ key }.add(id); }
    static bool isReadInvasionTutorialNovel(const Id& id) { return READ_INVASION_TUTORIAL_NOVEL.has(id); }
    static void setReadInvasionTutorialNovel(const Id& id) { READ_INVASION_TUTORIAL_NOVEL.add(id); }
    // The removal and the callback both happen inside this call, so done has run by the time it
    // returns. Without an argument done is an empty std::function, which must not be called
    // directly; forget hands it to callIfSet for that reason. The other resets written in this
    // form behave alike.
    static void resetInvasionTutorialNovelStatus(Done done = {}) { forget(done, READ_INVASION_TUTORIAL_NOVEL); }
    static bool isReadWorldSelectTutorialNovel(const Id& id) { return READ_WORLD_SELECT_TUTORIAL_NOVEL.has(id); }
    static void setReadWorldSelectTutorialNovel(const Id& id) { READ_WORLD_SELECT_TUTORIAL_NOVEL.add(id); }
    static void resetWorldSelectTutorialNovelStatus(Done done = {}) { forget(done, READ_WORLD_SELECT_TUTORIAL_NOVEL); }
    static bool isReadNewStoryTutorialNovel(const Id& id) { return READ_NEW_STORY_TUTORIAL_NOVEL.has(id); }
    static void setReadNewStoryTutorialNovel(const Id& id) { READ_NEW_STORY_TUTORIAL_NOVEL.add(id); }
    static void resetNewStoryTutorialNovelStatus(Done done = {}) { forget(done, READ_NEW_STORY_TUTORIAL_NOVEL); }
    static bool isReadBikeGarageTutorialNovel(const Id& id) { return READ_BIKE_GARAGE_TUTORIAL_NOVEL.has(id); }
    static void setReadBikeGarageTutorialNovel(const Id& id) { READ_BIKE_GARAGE_TUTORIAL_NOVEL.add(id); }
    static void resetBikeGarageTutorialNovelStatus(Done done = {}) { forget(done, READ_BIKE_GARAGE_TUTORIAL_NOVEL); }
    static bool isReadMultiPlayTutorialNovel(const Id& id) { return READ_MULTI_PLAY_TUTORIAL_NOVEL.has(id); }
    static void setReadMultiPlayTutorialNovel(const Id& id) { READ_MULTI_PLAY_TUTORIAL_NOVEL.add(id); }
    static void resetMultiPlayTutorialNovelStatus(Done done = {}) { forget(done, READ_MULTI_PLAY_TUTORIAL_NOVEL); }
    static bool isReadMultiPlayLobbyTutorialNovel(const Id& id) { return READ_MULTI_PLAY_LOBBY_TUTORIAL_NOVEL.has(id); }
    static void setReadMultiPlayLobbyTutorialNovel(const Id& id) { READ_MULTI_PLAY_LOBBY_TUTORIAL_NOVEL.add(id); }
    static void resetMultiPlayLobbyTutorialNovelStatus(Done done = {})
    {
        forget(done, READ_MULTI_PLAY_LOBBY_TUTORIAL_NOVEL);
    }
    static bool isReadRentalUnitTutorialNovel(const Id& id) { return READ_RENTAL_UNIT_TUTORIAL_NOVEL.has(id); }
    static void setReadRentalUnitTutorialNovel(const Id& id) { READ_RENTAL_UNIT_TUTORIAL_NOVEL.add(id); }
    static bool isReadArtifactTutorialNovel(const Id& id) { return READ_ARTIFACT_TUTORIAL_NOVEL.has(id); }
    static void setReadArtifactTutorialNovel(const Id& id) { READ_ARTIFACT_TUTORIAL_NOVEL.add(id); }
    static bool isReadHomeOrderTutorialNovel(const Id& id) { return READ_HOME_ORDER_TUTORIAL_NOVEL.has(id); }
    static void setReadHomeOrderTutorialNovel(const Id& id) { READ_HOME_ORDER_TUTORIAL_NOVEL.add(id); }
    static void resetHomeOrderTutorialNovelStatus(Done done = {}) { forget(done, READ_HOME_ORDER_TUTORIAL_NOVEL); }
    // There is a single renewal story, so the id is fixed and the caller passes none. It still
    // uses a list like the others, which means reader and writer must share the same constant.
    static bool isReadRenewalTutorialNovel() { return READ_RENEWAL_TUTORIAL_NOVEL.has(RENEWAL_NOVEL_ID); }
    static void setReadRenewalTutorialNovel() { READ_RENEWAL_TUTORIAL_NOVEL.add(RENEWAL_NOVEL_ID); }
    // Takes no callback, so it removes the key directly and does not need forget.
    static void resetReadRenewalTutorialNovel() { READ_RENEWAL_TUTORIAL_NOVEL.remove(); }
    static bool isReadDeathPartyGradeNovel(const Id& id) { return READ_DEATH_PARTY_GRADE_NOVEL.has(id); }
    static void setReadDeathPartyGradeNovel(const Id& id) { READ_DEATH_PARTY_GRADE_NOVEL.add(id); }
    static bool isReadDeathPartyReceiveLetterNovel(const Id& id)
    {
        return READ_DEATH_PARTY_RECEIVE_LETTER_NOVEL.has(id);
    }
    static void setReadDeathPartyReceiveLetterNovel(const Id& id) { READ_DEATH_PARTY_RECEIVE_LETTER_NOVEL.add(id); }
    static bool isReadDeathPartySectionOpenNovel(const Id& id) { return READ_DEATH_PARTY_OPEN_SECTION_NOVEL.has(id); }
    static void setReadDeathPartySectionOpenNovel(const Id& id) { READ_DEATH_PARTY_OPEN_SECTION_NOVEL.add(id); }
    static void resetDeathPartyNovelStatus(Done done = {});
    static bool isReadRaidIdeaNovel(const Id& id) { return RAID_IDEA_NOVEL.has(id); }
    static void setReadRaidIdeaNovel(const Id& id) { RAID_IDEA_NOVEL.add(id); }
    static bool isReadRaidEventNovel(const Id& id) { return RAID_EVENT_NOVEL.has(id); }
    static void setReadRaidEventNovel(const Id& id) { RAID_EVENT_NOVEL.add(id); }
    static bool isReadRaidSpotNovel(const Id& id) { return RAID_SPOT_NOVEL.has(id); }
    static void setReadRaidSpotNovel(const Id& id) { RAID_SPOT_NOVEL.add(id); }
    static bool isReadRaidIncubatorNovel(const Id& id) { return RAID_INCUBATOR_NOVEL.has(id); }
    static void setReadRaidIncubatorNovel(const Id& id) { RAID_INCUBATOR_NOVEL.add(id); }
    static bool isReadRaidStoryChapterNovel(const Id& id) { return RAID_STORY_CHAPTER_NOVEL.has(id); }
    static void setReadRaidStoryChapterNovel(const Id& id) { RAID_STORY_CHAPTER_NOVEL.add(id); }
    static void resetRaidStoryChapterNovelStatus(Done done = {}) { forget(done, RAID_STORY_CHAPTER_NOVEL); }
    static void resetRaidNovelStatus(Done done = {});

    // Campaign stories: twenty ids, of which the short campaigns are forgotten first.
    static void setReadHomeNovel(std::string_view key, const Id& novelId);
    static bool isReadCampaignNovel(const Id& id) { return READ_CAMPAIGN_NOVEL.has(id); }
    // Goes through setReadHomeNovel with the bare key, unlike the lists above, which call add
    // themselves. That method is where the rule for campaign stories belongs; adding to the list
    // directly would pass it by.
    static void setReadCampaignNovel(const Id& id) { setReadHomeNovel(READ_CAMPAIGN_NOVEL.key, id); }

    // The main story and the stories of units
    static std::string getAlreadyReadNovelIds() { return ALREADY_READ_NOVEL_IDS.get(); }
    // Although the parameter has the type Id, it is the whole text that getAlreadyReadNovelIds
    // returns, and it replaces what was stored. Passing one id here would lose the others; single
    // stories are marked with readNovelId and unreadNovelId.
    static void setAlreadyReadNovelIds(const Id& value) { ALREADY_READ_NOVEL_IDS.set(value); }
    static void readNovelId(const Id& novelId);
    static void unreadNovelId(const Id& novelId);
    static bool isReadNovelId(const Id& novelId);
    static std::string getLastPlayScenarioId() { return LAST_PLAY_SCENARIO_ID.get(); }
    static void setLastPlayScenarioId(const Id& value) { LAST_PLAY_SCENARIO_ID.set(value); }
    static std::string getLastPlayChapterId() { return LAST_PLAY_CHAPTER_ID.get(); }
    static void setLastPlayChapterId(const Id& value) { LAST_PLAY_CHAPTER_ID.set(value); }
    static std::string getLastPlaySectionId() { return LAST_PLAY_SECTION_ID.get(); }
    // Scenario, chapter and section are three independent values, and nothing here keeps them in
    // step. A caller that moves the player to another chapter has to write each part that changed,
    // or a later read combines the new place with the old one.
    static void setLastPlaySectionId(const Id& value) { LAST_PLAY_SECTION_ID.set(value); }
    static std::string getCurrentShownTitle() { return CURRENT_SHOWN_TITLE.get(); }
    static void setCurrentShownTitle(const std::string& value) { CURRENT_SHOWN_TITLE.set(value); }
    // The player has been told of the later worlds.
    static bool isStoryOpen() { return STORY_OPEN.get(); }
    static void setStoryOpen(bool value) { STORY_OPEN.set(value); }
    static std::string getMainStoryNovelId() { return MAIN_STORY_NOVEL_ID.get(); }
    static void setMainStoryNovelId(const Id& value) { MAIN_STORY_NOVEL_ID.set(value); }
    // Settings of this kind exist once per id: their key contains {} where the id goes. A key of
    // the form a{}b, for example, belongs to the id 7 as a7b, which is also how forgetProgress
    // cuts the ids back out when it removes them.
    static UnitNovelReleaseStatusType getUnitNovelReleaseStatus(const Id& id) { return RELEASE_UNIT_NOVEL.get(id); }
    static void setUnitNovelReleaseStatus(const Id& id, UnitNovelReleaseStatusType status)
    {
        // The setting takes the value first and the id second, the reverse of this method's own
        // parameters.
        RELEASE_UNIT_NOVEL.set(status, id);
    }
    static bool isReleasedUnitNovel(const Id& id)
    {
        // Compares by the order of the enum, so each status with a value above NOT_RELEASED counts
        // as released. A new status that should not count has to be given a value no higher than
        // NOT_RELEASED.
        return getUnitNovelReleaseStatus(id) > UnitNovelReleaseStatusType::NOT_RELEASED;
    }

    // What the "new" badges have seen
    static Ids getReadFriendIds() { return READ_FRIEND_IDS.get(); }
    // Replaces the list as a whole, so ids that are left out no longer count as seen. The ring
    // shop has a method that takes additions instead.
    static void setReadFriendIds(const Ids& ids) { READ_FRIEND_IDS.set(ids); }
    static Ids getReadGachaIds() { return READ_GACHA_IDS.get(); }
    static void readAllGacha();
    static void clearReadGachaNew(Done done = {});
    static Ids getReadRingShopItemIds() { return READ_RING_SHOP_ITEM_IDS.get(); }
    static void addReadRingShopItemIds(const Ids& ids);
    static std::map<Id, bool> getReadSpecialQuestMap();
    static void replaceReadSpecialQuestMap(const std::map<Id, bool>& seen);
    static void clearReadSpecialQuestMap(Done done = {});
    static bool getIsPlayMusic(const Id& optionId) { return MUSIC_OPTION_IS_PLAY.get(optionId); }
    static void setIsPlayMusic(const Id& optionId, bool value) { MUSIC_OPTION_IS_PLAY.set(value, optionId); }
    static int getUnplayMusicCount();

    // Quests and supporters
    static int getQuestDifficulty(const Id& questId) { return QUEST_DIFFICULTY.get(questId); }
    static void setQuestDifficulty(const Id& questId, int value) { QUEST_DIFFICULTY.set(value, questId); }
    static Ids getProhibitedQuestIdList() { return PROHIBITED_QUEST_ID_LIST.get(); }
    static void saveProhibitedQuestIdList(const Ids& ids);
    static bool isTrainingModeConfig() { return IS_TRAINING_MODE_CONFIG.get(); }
    static void setIsTrainingModeConfig(bool value) { IS_TRAINING_MODE_CONFIG.set(value); }
    static int getRankingDifficulty() { return RANKING_DIFFICULTY.get(); }
    static void setRankingDifficulty(int value) { RANKING_DIFFICULTY.set(value); }
    static long getLastDropRankingDataAt() { return LAST_DROP_RANKING_DATA_AT.get(); }
    static void setLastDropRankingDataAt(long time) { LAST_DROP_RANKING_DATA_AT.set(time); }
    static bool isMultiplayRoomPublic() { return IS_MULTIPLAY_ROOM_PUBLIC.get(); }
    static void setIsMultiplayRoomPublic(bool value) { IS_MULTIPLAY_ROOM_PUBLIC.set(value); }
    static int getMultiplayRoomMessageIndex() { return MULTIPLAY_ROOM_MESSAGE_INDEX.get(); }
    static void setMultiplayRoomMessageIndex(int value) { MULTIPLAY_ROOM_MESSAGE_INDEX.set(value); }
    static long getLastFriendUpdatedAt() { return LAST_FRIEND_UPDATED_AT.get(); }
    static void setLastFriendUpdatedAt(long time) { LAST_FRIEND_UPDATED_AT.set(time); }

    // When each supporter was last taken along; the refresh forgets those of an hour ago. Engine thread only.
    static long getLastSupportedAt(const Id& userId) { return lastSupported::get(userId); }
    // Does not use a setting constant like its neighbours but the functions of lastSupported,
    // which also have their own load and save. Keep access to these times on this route, so that
    // reads and writes meet in the same place.
    static void setLastSupportedAt(const Id& userId, long time) { lastSupported::set(userId, time); }
    // The map is returned by value and belongs to the caller; changing it does not change what is
    // kept. Use setLastSupportedAt or removeLastSupportedAt for that.
    static std::map<Id, long> getAllLastSupportedAt() { return lastSupported::getAll(); }
    static Ids getAllLastSupportedList();
    static void refreshLastSupportedAt(Done done = {});
    static void removeLastSupportedAt(const Ids& userIds, Done done = {});
    static void loadLastSupportedAt() { lastSupported::load(); }
    static void saveLastSupportedAt() { lastSupported::save(); }

    // Raids
    static std::string getLastAccessedRaidEvent() { return RAID_IDEA_LAST_ACCESSED.get(); }
    static void setLastAccessedRaidEvent(const Id& value) { RAID_IDEA_LAST_ACCESSED.set(value); }
    // Removes the key instead of storing "", so that a later read gets the setting's answer for a
    // missing value, as if no raid had been opened.
    static void resetLastAccessedRaidEvent() { RAID_IDEA_LAST_ACCESSED.remove(); }
    static bool getFinishedRaidTutorialPage(RaidTutorialPage page);
    static void setFinishedRaidTutorialPage(RaidTutorialPage page, bool finished);
    static void resetFinishedRaidTutorialPage();
    static bool getIsFailedRaidQuestStart(const Id& questId) { return RAID_START_FAILED.get(questId); }
    static void resetIsFailedRaidQuestStart(const Id& questId) { RAID_START_FAILED.remove(questId); }
    // Only true is ever written here, and resetIsFailedRaidQuestStart removes the key instead of
    // writing false. Stored keys therefore stand for quests whose start failed, and quests that
    // went well leave nothing behind.
    static void setIsFailedRaidQuestStart(const Id& questId) { RAID_START_FAILED.set(true, questId); }
    static std::set<Id> getRescueRaidIdList();
    static bool getIsRaidRescueAll() { return IS_RAID_RESCUE_ALL.get(); }
    static void setIsRaidRescueAll(bool value) { IS_RAID_RESCUE_ALL.set(value); }
    static bool getIsRaidRescueFriend() { return IS_RAID_RESCUE_FRIEND.get(); }
    // Independent of the flag for rescue by all: setting one does not clear the other, so both can
    // be true or both false, and the caller has to decide what each combination means.
    static void setIsRaidRescueFriend(bool value) { IS_RAID_RESCUE_FRIEND.set(value); }
    static long getRaidBadgeUpdatedAt() { return RAID_BADGE_UPDATED_AT.get(); }
    // This time is handed on as an int, while the other times in this class are passed as long,
    // hence the explicit cast. The value has to be at most 2147483647 to come back unchanged.
    static void setRaidBadgeUpdatedAt(long time) { RAID_BADGE_UPDATED_AT.set(int(time)); }
    static void resetRaidBadgeUpdatedAt() { RAID_BADGE_UPDATED_AT.remove(); }
    static bool getEnableRaidAndroidBackKeyButton() { return ENABLE_RAID_ANDROID_BACK_KEY_BUTTON.get(); }
    static void setEnableRaidAndroidBackKeyButton(bool value) { ENABLE_RAID_ANDROID_BACK_KEY_BUTTON.set(value); }
    static std::shared_ptr<RaidIdeaArea> getRaidIdeaArea(const Id& areaId);
    static void setRaidIdeaArea(const std::shared_ptr<RaidIdeaArea>& area);
    static void resetRaidIdeaArea(const Id& areaId);
    static void setRescueRaidIdList(const std::vector<std::shared_ptr<RaidDataObject>>* raids);

    // Options
    static bool isMuteSe() { return IS_MUTE_SE.get(); }
    static void setIsMuteSe(bool muted);
    static bool isMuteBgm() { return IS_MUTE_BGM.get(); }
    static void setIsMuteBgm(bool muted);
    static bool isUnitVoiceEnabled() { return IS_UNIT_VOICE_ENABLED.get(); }
    static void enableUnitVoice() { IS_UNIT_VOICE_ENABLED.set(true); }
    static void disableUnitVoice() { IS_UNIT_VOICE_ENABLED.set(false); }
    static std::string getMusicOptionMasterId();
    static void setMusicOptionMasterId(const Id& id);
    static bool enableStoryReplay() { return KORVAN_OPTION_STORY_PLAY.get(); }
    static void setStoryReplay(bool value) { KORVAN_OPTION_STORY_PLAY.set(value); }
    static bool isStorySkipEnabled() { return KORVAN_OPTION_STORY_SKIP.get(); }
    static void setStorySkipEnabled(bool value) { KORVAN_OPTION_STORY_SKIP.set(value); }
    static bool isStoryFullVoiceEnabled() { return IS_STORY_FULL_VOICE_ENABLED.get(); }
    static void setIsStoryFullVoiceEnabled(bool value) { IS_STORY_FULL_VOICE_ENABLED.set(value); }
    static bool isStoryAutoSpeakEnabled() { return IS_STORY_AUTO_SPEAK_ENABLED.get(); }
    static void setIsStoryAutoSpeakEnabled(bool value) { IS_STORY_AUTO_SPEAK_ENABLED.set(value); }
    static bool isSplitScreenMode() { return SPLIT_SCREEN.get(); }
    static void setIsSplitScreenMode(bool value) { SPLIT_SCREEN.set(value); }
    static bool isSplitScreenVerticalJumpMode() { return SPLIT_SCREEN_VERTICALJUMP.get(); }
    static void setIsSplitScreenVerticalJumpMode(bool value) { SPLIT_SCREEN_VERTICALJUMP.set(value); }
    static bool isSplicScreenLeftRightReverse() { return SPLIT_SCREEN_LEFT_RIGHT_REVERSE.get(); }
    static void setIsSplicScreenLeftRightReverse(bool value) { SPLIT_SCREEN_LEFT_RIGHT_REVERSE.set(value); }
    static bool isBattleLightweightMode() { return IS_BATTLE_LIGHTWEIGHT_MODE.get(); }
    static void setIsBattleLightweightMode(bool value) { IS_BATTLE_LIGHTWEIGHT_MODE.set(value); }
    static bool isLocalNotificationEnabled() { return LOCAL_NOTIFICATION_ENABLED.get(); }
    // Switching off takes back the one that the phone holds ready.
    static void setLocalNotificationEnabled(bool value);
    static int getBikeMagnetPartOnly() { return DEBUG_BIKE_MAGNET_PART_ONLY.get(); }
    static void setBikeMagnetPartOnly(int value) { DEBUG_BIKE_MAGNET_PART_ONLY.set(value); }
    static std::string getHomeImageUnitMasterId() { return HOME_IMAGE_UNIT_MASTER_ID.get(); }
    static void setHomeImageUnitMasterId(const Id& value) { HOME_IMAGE_UNIT_MASTER_ID.set(value); }
    // Clears only the chosen unit. The transformed unit and the one from before the transformation
    // have their own keys and stay, so a caller that wants the home back to its initial state has
    // to deal with those too, as forgetProgress does by removing all three.
    static void clearHomeImageUnitId() { HOME_IMAGE_UNIT_MASTER_ID.remove(); }
    static std::string getHomeImageTransformationUnitMasterId() { return HOME_TRANSFORMATION_UNIT.get(); }
    static void setHomeImageTransformUnitMasterId(const Id& value) { HOME_TRANSFORMATION_UNIT.set(value); }
    static void clearHomeImageTransformationUnitId() { HOME_TRANSFORMATION_UNIT.remove(); }
    // Which unit the chosen one was, before it changed its form on the home.
    static std::string getHomeImageUnitBeforeTransformation() { return HOME_UNIT_BEFORE_TRANSFORMATION.get(); }
    static void setHomeImageUnitBeforeTransformation(const Id& value) { HOME_UNIT_BEFORE_TRANSFORMATION.set(value); }

    // First start, opening and updates
    static bool getIsAppUpdated();
    // Takes an empty stored version as the sign of a first start, so it has to be asked before the
    // current version is saved; afterwards it answers false. forgetProgress does not touch this
    // key, so a player who starts over on the same device is not taken for a new installation.
    static bool getIsFirstInstall() { return LAST_APP_VERSION.get().empty(); }
    static void updateLastAppVersion();
    static std::string getSavedVersionName() { return SAVED_VERSION_NAME.get(); }
    // Kept apart from the version that getIsFirstInstall and updateLastAppVersion are about, so
    // writing this name does not end the first start.
    static void setCurrentVersionName(const std::string& value) { SAVED_VERSION_NAME.set(value); }
    static int getOpeningState() { return OPENING_STATE.get(); }
    static void setOpeningState(int value) { OPENING_STATE.set(value); }
    static bool isStartSecretOpening() { return IS_START_SECRET_OPENING.get(); }
    static void setStartSecretOpening(bool value) { IS_START_SECRET_OPENING.set(value); }
    static bool isFinishedSecretOpening() { return IS_FINISHED_SECRET_OPENING.get(); }
    static void setFinishedSecretOpening(bool value) { IS_FINISHED_SECRET_OPENING.set(value); }
    static bool getSkipSecretOpeningNovel() { return SKIP_SECRET_OPENING_NOVEL.get(); }
    static void setSkipSecretOpeningNovel(bool value) { SKIP_SECRET_OPENING_NOVEL.set(value); }
    static bool sawLost() { return USER_SAW_LOST.get(); }
    static void setUserSawLost(bool value) { USER_SAW_LOST.set(value); }

    // Account, agreements and shop
    static std::string getTemporaryUserId() { return TEMPORARY_USER_ID.get(); }
    static void setTemporaryUserId(const Id& value) { TEMPORARY_USER_ID.set(value); }
    static std::string getUserIdForHockey() { return HOCKEY_USER_ID.get(); }
    static void setUserIdForHockey(const Id& value) { HOCKEY_USER_ID.set(value); }
    // The player whose last login was refused without a word about them.
    static std::string getRefusedUserId() { return REFUSED_USER_ID.get(); }
    static void setRefusedUserId(const Id& value) { REFUSED_USER_ID.set(value); }
    static void removeRefusedUserId() { REFUSED_USER_ID.remove(); }
    static bool alreadyAgreed() { return USER_AGREED_TERM.get(); }
    // The agreements to the terms and the privacy policy are not in forgetProgress, so they
    // outlast a player who starts over.
    static void setAgreedUser(bool value) { USER_AGREED_TERM.set(value); }
    static bool getAgreedPrivacyPolicy() { return USER_AGREED_PRIVACY_POLICY.get(); }
    static void setAgreedPrivacyPolicy(bool value) { USER_AGREED_PRIVACY_POLICY.set(value); }
    static long getAgreeRenewDate() { return AGREE_RENEW_DATE.get(); }
    static void setAgreeRenewDate(long time) { AGREE_RENEW_DATE.set(time); }
    static AgeVerification getAgeVerification() { return USER_AGE_VERIFICATION.get(); }
    // Unlike the agreements, this is removed by forgetProgress, so the next player on the device
    // is asked for it again instead of inheriting the answer.
    static void setAgeVerification(AgeVerification value) { USER_AGE_VERIFICATION.set(value); }
    static std::string getProductListCache() { return PRODUCT_LIST_CACHE.get(); }
    static void setProductListCache(const std::string& value) { PRODUCT_LIST_CACHE.set(value); }
    static bool isSuccessQueryHardCurrency() { return IS_SUCCESS_QUERY_BALANCE.get(); }
    static void setSuccessQueryHardCurrency(bool value) { IS_SUCCESS_QUERY_BALANCE.set(value); }

    // Handed over by the host, from any thread
    static std::string getSerialCode(const std::string& name) { return SERIAL_CODE.get(name); }
    // The arguments change places on purpose: the setting wants the value first and then the name
    // that completes the key. Both are strings, so the compiler would accept them the wrong way
    // round, and the code would be filed under itself.
    static void setSerialCode(const std::string& name, const std::string& value) { SERIAL_CODE.set(value, name); }
    static void removeSerialCode(const std::string& name) { SERIAL_CODE.remove(name); }
    static Ids getFriendRequestIds() { return FRIEND_REQUEST_IDS.get(); }
    // Takes the text as the host delivers it, with commas between the ids, and passes it on
    // unsplit, while the getter returns a list. "12,34" is read back as the two ids 12 and 34.
    static void setFriendRequestIds(const std::string& commaList) { FRIEND_REQUEST_IDS.set(commaList); }
    static void removeFriendRequestIds() { FRIEND_REQUEST_IDS.remove(); }
    // The token has two keys, DAVOZI_TOKEN_IN_THE_CLEAR and DAVOZI_TOKEN_ENCRYPTED, where its
    // neighbours have one. Other code should therefore use the three token methods and not pick
    // one of the keys itself; forgetProgress removes both.
    static std::string getDavoziToken();
    static void setDavoziToken(const std::string& token);
    static void removeDavoziToken();
    static std::string getDavoziAuthStatus() { return DAVOZI_AUTH_STATUS.get(); }
    static void setDavoziAuthStatus(const std::string& value) { DAVOZI_AUTH_STATUS.set(value); }
    // Removes the status alone; the token is stored separately and has its own removal.
    static void removeDavoziAuthStatus() { DAVOZI_AUTH_STATUS.remove(); }
    static bool isIgnoreDavoziConnectDialog() { return IGNORE_DAVOZI_CONNECT_DIALOG.get(); }
    static void setIgnoreDavoziConnectDialog(bool value) { IGNORE_DAVOZI_CONNECT_DIALOG.set(value); }

private:
    // This id is what a device stores once the renewal story was shown. Changing it makes the
    // story count as unread for players who have already seen it.
    static constexpr char RENEWAL_NOVEL_ID[] = "t_home_second_00";

    // Removes the lists from left to right and then reports once: with lists A and B the order is
    // A, B, done. The callback comes first in the parameters because the compiler can deduce a
    // pack of any length only at the end.
    static void forget(const Done& done, const auto&... lists)
    {
        (lists.remove(), ...);
        // Must stay after the removals, since callers use it to go on once the lists were told to
        // forget. It runs on the calling thread before the reset returns, which is why a reference
        // to the callback is enough and no copy is kept.
        callIfSet(done);
    }
};

}

namespace korvan {
using settings::UserSettings;
}
