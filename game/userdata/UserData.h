#pragma once

#include "game/master/tutorial/TutorialType.h"
#include "game/userdata/UserDataTypes.h"
#include "game/userdata/player/UserInfoKeys.h"
#include "game/userdata/rows/DataStore.h"
#include "game/userdata/rows/RowFields.h"

#include <unordered_map>

namespace storvex {
class Ticket;
}

namespace korvan {

class Artifact;
class ArtifactBook;
class BikeBox;
class BikeMainPartsBox;
class BikeShopItem;
class BikeSkinBook;
class BikeSubPartsBox;
class ClearTimeRanking;
class Davozi;
class DeathPartyCurrent;
class DeathPartyStatus;
class Deck;
class DeckBox;
class DrewLotteryCount;
class Friend;
class FriendRequest;
class GachaTicketData;
class HomeOrder;
class HomeOrderGroup;
class LoginBonus2;
class Mail;
class MaterialUnit;
class MonthlyTicket;
class QuestBook;
class QuestDeckList;
class QuestDeckMultiList;
class QuestDifficultyAchievement;
class RaidCost;
class RentalUnit;
class Scratch;
class ScratchLotteryCount;
class SupportedUser;
class Supporter;
class TutorialContentMaster;
class Unit2;
class UnitBook;
class UnitNovelBook;
class UnitNovelMaster;
class UnlockSection;
class UserInfoLevelMaster;
class UserInfoMaster;
class UserSetting;

// The device's copy of the player's state on the server. Answers fill its rows (sections/Sections.h); screens read
// them through these getters, which answer from memory and never fail: what is missing gives -1 for the player's
// numbers, else 0, "", false, null or an empty list. Setters change one key ahead of the server's next word.
//
// It only says what is kept where; the getters that give records are defined in UserDataRecords.cpp, and rules belong
// to the records and to the folder `player`.
class UserData : public DataStore, public UserDataTypes, private UserInfoKeys {
public:
    template <class Record>
    using List = std::vector<std::shared_ptr<Record>>;

    static constexpr char MAIN_SCENARIO_CHAPTER_1_LAST_QUEST_ID[] = "10604";
    static constexpr char MAIN_SCENARIO_CHAPTER_2_LAST_QUEST_ID[] = "20605";
    static constexpr char MAIN_SCENARIO_CHAPTER_3_LAST_QUEST_ID[] = "30605";
    static constexpr char MAIN_SCENARIO_CHAPTER_4_LAST_QUEST_ID[] = "40605";
    static constexpr char MULTIPLAY_TUTORIAL_SECTION_ID[] = "7001";
    static constexpr char MULTIPLAY_TUTORIAL_QUEST_ID[] = "70001";
    static constexpr char BIKE_GARAGE_UNLOCK_QUEST_ID[] = "800403";
    static constexpr char UNIT_PROFILE_UNLOCK_QUEST_ID[] = "10103";

    static constexpr long STARTING_CACHE_LIMIT = 1024;

    static UserData* getInstance();

    // Registers and loads all types. The local storage must be set up.
    void init(long cacheLimit = STARTING_CACHE_LIMIT);

    // Replaces the player's row, adopting its "id" when none is known. False for a row of another player.
    bool updateInfos(const JsonPtr& data);

    // Whether the old state has been deleted and the whole of it is still being downloaded: the rows that arrive then
    // are no news to the player.
    bool getDeleted() const { return deleted; }
    void setDeleted(bool isDeleted) { deleted = isDeleted; }
    bool getReconstructRankingList() const { return reconstructRankingList; }
    void setReconstructRankingList(bool reconstructs) { reconstructRankingList = reconstructs; }

    // The account
    std::string getID() const { return row(ACCOUNT).text(KEY_ID); }
    bool setID(const std::string& id);
    std::string getChannelUserName() const { return row(ACCOUNT).text(CHANNEL_USERNAME); }
    bool setChannelUserName(const std::string& name);
    bool hasBuyMonthCard() const { return row(ACCOUNT).truth(HAS_USER_BUY_MONTH_CARD); }
    bool sethasBuyMonthCard(bool hasBought) { return write(ACCOUNT, HAS_USER_BUY_MONTH_CARD, hasBought); }
    int getMonthCardCount() const { return row(ACCOUNT).integer(MONTH_CARD_COUNT); }
    bool setMonthCardCount(int count) { return write(ACCOUNT, MONTH_CARD_COUNT, count); }
    std::string getMonthCardExpiredDate() const { return row(ACCOUNT).text(MONTH_CARD_EXPIRED_DATE); }
    bool setMonthCardExpiredDate(const std::string& date) { return write(ACCOUNT, MONTH_CARD_EXPIRED_DATE, date); }

    // The player. Times are epoch seconds of the server's clock.
    std::string getName() const { return row(PLAYER).text(KEY_NAME); }
    bool setName(const std::string& name) { return write(PLAYER, KEY_NAME, name); }
    std::string getInviteCode() const { return row(INVITATION).text(KEY_INVITE_CODE); }
    bool setInviteCode(const std::string& code) { return write(INVITATION, KEY_INVITE_CODE, code); }
    bool isInvited() const { return row(PLAYER).truth(KEY_INVITED); }
    bool setInvited(bool invited) { return write(PLAYER, KEY_INVITED, invited); }
    long getSC() const { return row(PLAYER).number(KEY_SC, UNKNOWN); }
    bool setSC(long amount) { return write(PLAYER, KEY_SC, amount); }
    long getSC2() const { return row(PLAYER).number(KEY_SC2, UNKNOWN); }
    bool setSC2(long amount) { return write(PLAYER, KEY_SC2, amount); }
    long getHC() const { return row(PAID_CURRENCY).number(KEY_HC, UNKNOWN); }
    bool setHC(long amount) { return write(PAID_CURRENCY, KEY_HC, amount); }
    long getLevel() const { return row(PLAYER).number(KEY_LEVEL, UNKNOWN); }
    bool setLevel(long level) { return write(PLAYER, KEY_LEVEL, level); }
    long getExperience() const { return row(PLAYER).number(KEY_EXPERIENCE, UNKNOWN); }
    bool setExperience(long experience) { return write(PLAYER, KEY_EXPERIENCE, experience); }
    long getStamina() const { return row(PLAYER).number(KEY_STAMINA, UNKNOWN); }
    bool setStamina(long stamina) { return write(PLAYER, KEY_STAMINA, stamina); }
    long getStaminaUpdatedAt() const { return row(PLAYER).time(KEY_STAMINA_UPDATED_AT); }
    bool setStaminaUpdatedAt(long time) { return write(PLAYER, KEY_STAMINA_UPDATED_AT, std::to_string(time)); }
    std::string getQuestRewardSignature() const { return row(PLAYER).text(KEY_QUEST_REWARD_SIGNATURE); }
    long getUserInfoRegistrationCreatedAt() const { return row(PLAYER).time(KEY_CREATED_AT); }
    long getLastQuestStartedAt() const { return row(PLAYER).time(KEY_LAST_QUEST_STARTED_AT); }
    long getLastAccessedAt() const { return row(PLAYER).time(KEY_LAST_ACCESSED_AT, UNKNOWN); }

    // For terms of use renewed at a time: 0 when there is no renewal, 1 when they count as agreed, else 2.
    int isRenewAgreed(long renewedAt) const;

    // Level and capacities
    std::string getUserInfoMasterId() const { return row(PLAYER).text(KEY_USER_INFO_MASTER_ID); }
    std::shared_ptr<UserInfoMaster> getUserInfoMaster() const;
    std::shared_ptr<UserInfoLevelMaster> getUserInfoLevelMaster() const;
    std::shared_ptr<UserInfoLevelMaster> getUserInfoLevelMasterAt(int level) const;
    long getLimitOfHoldingUnits() const { return row(PLAYER).number(KEY_LIMIT_OF_HOLDING_UNITS, UNKNOWN); }
    bool setLimitOfHoldingUnits(long limit) { return write(PLAYER, KEY_LIMIT_OF_HOLDING_UNITS, limit); }
    long getLimitOfHoldingArtifacts() const { return getLimitOfHoldingUnits(); }
    int getMaxFriendBoxSize() const; // with the slots that the player has added
    int getLimitFriendBoxSize() const; // with all slots that could be added
    int getMaxSupporterSize() const;

    // The tutorial. A local progress of 0 or more stands in for the server's, except in `isTutorialEnd`.
    std::string getTutorialSequenceId() const { return row(PLAYER).text(KEY_TUTORIAL_SEQUENCE_ID); }
    bool setTutorialSequenceId(const std::string& id) { return write(PLAYER, KEY_TUTORIAL_SEQUENCE_ID, id); }
    int getTutorialProgress() const { return row(PLAYER).integer(KEY_TUTORIAL_PROGRESS, UNKNOWN); }
    bool setTutorialProgress(int progress) { return write(PLAYER, KEY_TUTORIAL_PROGRESS, progress); }
    int getLocalTutorialProgress() const { return localTutorialProgress; }
    void setLocalTutorialProgress(int progress) { localTutorialProgress = progress; }
    int getTutorialPage() const { return tutorialPage; }
    void setTutorialPage(int page) { tutorialPage = page; }
    // The current lesson can't be given just now, so that there is none. What it opens stays open.
    bool isLessonPutOff() const { return lessonPutOff; }
    void setLessonPutOff(bool putOff) { lessonPutOff = putOff; }
    std::shared_ptr<TutorialContentMaster> getFirstTutorialContent() const;
    std::shared_ptr<TutorialContentMaster> getCurrentTutorialContent() const;
    TutorialType getCurrentTutorialType() const;
    int getTargetProgressByTutorialType(TutorialType type) const;
    bool isProgressUnlocked(int target) const;
    bool isTutorialEnd() const;
    void syncPushTutorailChannel() const;
    void syncPushQuestChannel() const;

    // Features that a tutorial step opens
    bool isDeckUnlocked() const { return hasReached(TutorialType::DECK); }
    bool isGachaUnlocked() const { return hasReached(TutorialType::GACHA); }
    bool isEnhanceUnlocked() const { return hasReached(TutorialType::ENHANCE); }
    bool isEvolveUnlocked() const { return hasReached(TutorialType::EVOLVE); }
    bool isSupporterAndSpecialQuestUnlocked() const { return hasReached(TutorialType::SUPPORTER); }
    bool isFriendUnlocked() const { return hasReached(TutorialType::FRIEND); }
    bool isShopUnlocked() const { return true; }

    // Features that a cleared quest opens
    bool isQuestCleared(const std::string& questId) const;
    bool isBikeGarageUnlocked() const { return isQuestCleared(BIKE_GARAGE_UNLOCK_QUEST_ID); }
    bool isUnitProfileUnlocked() const { return isQuestCleared(UNIT_PROFILE_UNLOCK_QUEST_ID); }
    bool isChapter1Cleared() const { return isQuestCleared(MAIN_SCENARIO_CHAPTER_1_LAST_QUEST_ID); }
    bool isInvasionQuestUnlocked() const { return isChapter1Cleared(); }
    bool isMultiPlayFeatureUnlocked() const { return isChapter1Cleared(); }
    bool isMultiPlayTutorialQuestCleared() const { return isQuestCleared(MULTIPLAY_TUTORIAL_QUEST_ID); }
    bool isMultiPlayUnlocked() const { return isChapter1Cleared() && isMultiPlayTutorialQuestCleared(); }
    bool isChapter2Cleared() const { return isQuestCleared(MAIN_SCENARIO_CHAPTER_2_LAST_QUEST_ID); }
    bool isMultiEvolveUnlocked() const { return isChapter2Cleared(); }
    bool isAbilityUnlocked() const { return isChapter2Cleared(); }
    bool isDeathPartyUnlocked() const { return isChapter2Cleared(); }
    bool isRaidQuestUnlocked() const { return isChapter2Cleared(); }
    bool isWorldAUnlocked() const { return isQuestCleared(MAIN_SCENARIO_CHAPTER_3_LAST_QUEST_ID); }
    bool isWorldCUnlocked() const { return isWorldAUnlocked(); }
    bool isWorldDUnlocked() const { return isQuestCleared(MAIN_SCENARIO_CHAPTER_4_LAST_QUEST_ID); }

    // Units, materials and artifacts. For an unknown id, `...ById` gives a blank record and `...OrNull` null.
    List<Unit2> getUnitBox() const;
    int getUnitBoxSize() const { return getNumberOfIdentifier(TYPE_UNIT); }
    std::shared_ptr<Unit2> getUnitById(const std::string& id) const;
    std::shared_ptr<Unit2> getUnitByIdOrNull(const std::string& id) const;
    int getGainedUnitProfileCountFromUnits(const List<Unit2>& units) const;
    std::unordered_map<std::string, int> getUnitCounts() const; // by unit master id
    List<MaterialUnit> getMaterialBox(bool sorted) const; // stacks that aren't empty; by element, race and id
    std::shared_ptr<MaterialUnit> getMaterialUnitById(const std::string& id) const;
    List<Unit2> getMaterialUnits() const;
    List<Artifact> getArtifactBox() const;
    std::shared_ptr<Artifact> getArtifactById(const std::string& id) const;
    std::shared_ptr<Artifact> getArtifactByIdOrNull(const std::string& id) const;
    std::shared_ptr<UnitBook> getUnitBookByUnitMasterId(const std::string& id) const;
    std::shared_ptr<ArtifactBook> getArtifactBookByArtifactMasterId(const std::string& id) const;

    // Unit stories: which are released is computed on the device and kept in its settings.
    std::shared_ptr<UnitNovelBook> getUnitNovelBookByUnitNovelMasterId(const std::string& id) const;
    void setupUnitNovelReleaseStatus();
    void calcUnitNovelReleaseStatus(const List<UnitNovelMaster>& stories);
    void setUnitNovelReleaseStatusByUnitMasterId(const std::string& id);
    void setUnitNovelReleaseStatusByArtifactMasterId(const std::string& id);
    void setUnitNovelReleaseStatusByUnitNovelMasterId(const std::string& id);
    void setUnitNovelReleaseStatusByQuestMasterId(const std::string& id);
    void setUnitNovelReleaseStatusByReleaseConditionQueue();

    // Marks the newly released stories as announced and hands them over; they are kept for one `pop`.
    void processNewReleaseUnitNovelMasters(const std::function<void(List<UnitNovelMaster>)>& announce);
    List<UnitNovelMaster> popNewReleaseUnitNovelMasters();

    // Decks
    std::string getCurrentDeckId() const { return row(PLAYER).text(KEY_CURRENT_DECK_ID); }
    bool setCurrentDeckId(const std::string& id) { return write(PLAYER, KEY_CURRENT_DECK_ID, id); }
    int getCurrentDeckIndex() const; // "deck3" is 2; 0 before a deck is known
    std::shared_ptr<DeckBox> getDeckBox() const;
    Deck getCurrentDeck() const;
    std::vector<std::string> getUnitIdsInCurrentDeck() const;
    JsonPtr getDeckJsonForRequest() const;
    bool hasCostOverDeck() const;
    std::shared_ptr<RentalUnit> getRentalUnit() const;

    // Bikes
    std::shared_ptr<BikeBox> getCurrentBikeBox() const;
    List<BikeBox> getBikeBoxList() const;
    List<BikeMainPartsBox> getBikeMainPartsBoxList() const;
    std::shared_ptr<BikeMainPartsBox> getBikeMainPartsBox(const std::string& id) const;
    List<BikeSubPartsBox> getBikeSubPartsBoxList() const;
    std::shared_ptr<BikeSubPartsBox> getBikeSubPartsBox(const std::string& id) const;
    List<BikeSkinBook> getBikeSkinBookList() const;
    std::shared_ptr<BikeSkinBook> getBikeSkinBook(const std::string& id) const;
    List<BikeShopItem> getBikeShopItemList() const;
    int getBikeShopSetCount(const std::string& productId) const;
    int getBikeShopPartsCount(const std::string& productId) const;

    // Quests
    std::shared_ptr<QuestBook> getQuestBookByQuestMasterId(const std::string& id) const;
    std::shared_ptr<QuestDifficultyAchievement> getQuestDifficultyAchievement(const std::string& questId) const;
    std::shared_ptr<QuestDeckList> getQuestDeckList(const std::string& questId) const;
    std::shared_ptr<QuestDeckMultiList> getQuestDeckMultiList(const std::string& questId) const;
    std::shared_ptr<ClearTimeRanking> getClearTimeRanking(const std::string& questId) const;
    std::shared_ptr<UnlockSection> getUnlockSection() const;
    int getKioku() const;
    int getQuestOpenKey() const;
    int getMultiQuestAssistBonusCurrentCount() const;
    int getMultiQuestAssistBonusMaxCount() const;

    // Friends and mail
    List<Friend> getFriendBox() const;
    bool hasFriendById(const std::string& id) const { return findByIdentifier(TYPE_FRIENDS, id) != nullptr; }
    std::shared_ptr<Friend> getFriendById(const std::string& id) const;
    List<FriendRequest> getFriendRequestBox() const;
    int getFriendRequestBoxSize() const { return getNumberOfIdentifier(TYPE_FRIEND_REQUEST); }
    List<Supporter> getSupporterBox() const;
    List<SupportedUser> getSupportedUserBox() const;
    std::shared_ptr<Davozi> getDavozi() const; // never null
    List<Mail> getMailBox() const;
    long getLatestMailReceivedAt() const;
    void updateMailCount();
    int getUnreadMailCount() const { return unreadMailCount; }
    void setUnreadMailCount(int count) { unreadMailCount = count; }
    int getTotalMailCount() const { return totalMailCount; }
    void setTotalMailCount(int count) { totalMailCount = count; }

    // The home: missions, bonuses, account settings
    List<HomeOrderGroup> getHomeOrderGroupList() const;
    std::shared_ptr<HomeOrderGroup> getHomeOrderGroup(const std::string& groupId) const;
    List<HomeOrder> getHomeOrderList() const;
    std::shared_ptr<HomeOrder> getHomeOrder(const std::string& groupId, const std::string& orderId) const;
    std::shared_ptr<LoginBonus2> getLoginBonus2() const; // never null
    std::shared_ptr<LoginBonus2> getMonthlyTicketLoginBonus() const; // never null
    std::shared_ptr<UserSetting> getSetting(const std::string& settingId) const;

    // Gacha and shops
    List<GachaTicketData> getCurrentGachaTicketList() const;
    std::shared_ptr<DrewLotteryCount> getDrewLotteryCount() const;
    std::shared_ptr<Scratch> getScratch(const std::string& scratchId) const; // never null
    std::shared_ptr<ScratchLotteryCount> getScratchLotteryCount(const std::string& scratchId) const;
    int getRing() const { return RowFields(findOwnRow(TYPE_RING)).number("amount"); }
    int getRingShopPurchaseCount(const std::string& itemId) const;
    List<MonthlyTicket> getAllMonthlyTicket(long now) const;
    std::shared_ptr<MonthlyTicket> getLatestMonthlyTicket(long now) const;
    std::shared_ptr<MonthlyTicket> getMonthlyTicket(const std::string& label) const;
    bool setMonthlyTicket(const storvex::Ticket& ticket);

    // Events, duels and raids
    std::string getCurrentEventPointId() const;
    int getCurretEventPointTotal() const { return RowFields(findOwnRow(TYPE_EVENT_POINT)).number("point"); }
    std::shared_ptr<DeathPartyStatus> getDeathPartyStatus() const;
    std::shared_ptr<DeathPartyCurrent> getDeathPartyCurrent() const;
    int getRaidTotalPoint() const { return RowFields(findOwnRow(TYPE_RAID_POINT)).integer("total"); }
    int getRaidFinishedCount() const { return RowFields(findOwnRow(TYPE_RAID_FINISHED)).integer("raid_finished"); }
    std::shared_ptr<RaidCost> getRaidCost() const;
    bool setRaidCost(int cost, long updatedAt);

    // Each ranking and each league has row types of its own, registered when first needed.
    static std::string getTypeOfRankingDetail(const std::string& id) { return TYPE_RANKING_DETAIL_PREFIX + id; }
    static std::string getTypeOfRankingTopDetail(const std::string& id) { return TYPE_RANKING_TOP_DETAIL_PREFIX + id; }
    static std::string getTypeOfLeague(const std::string& settingId) { return TYPE_LEAGUE_PREFIX + settingId; }
    bool registerCreaterAndCacheRankingDataByType(const std::string& type);
    void dropAllRankingData(const std::vector<std::string>& rankingIds);

    // Stores a record's own row. While the whole state is being downloaded anew, it leaves an existing row alone.
    bool saveRecord(std::string_view type, std::string_view identifier, const JsonPtr& row)
    {
        return deleted ? insertAndResize(type, identifier, row) : insertOrUpdateAndResize(type, identifier, row);
    }

    // The row of a type that keeps one, under the player's id.
    JsonPtr findOwnRow(std::string_view type) const { return findByIdentifier(type, getID()); }

    // Records built from their rows, which makes most record getters one line. No row gives null.
    template <class Record>
    static std::shared_ptr<Record> toRecord(const JsonPtr& row)
    {
        return row ? std::make_shared<Record>(row.get()) : nullptr;
    }

    template <class Record>
    static List<Record> toRecords(const std::vector<JsonPtr>& rows)
    {
        List<Record> records;
        records.reserve(rows.size());
        for (const JsonPtr& row : rows)
            records.push_back(toRecord<Record>(row));
        return records;
    }

private:
    static constexpr int UNKNOWN = -1;

    struct Place {
        const char* type;
        const char* identifier;
    };
    static constexpr Place PLAYER{ TYPE_INFO, ID_USER_INFO };
    static constexpr Place ACCOUNT{ TYPE_INFO, ID_USER_ID };
    static constexpr Place PAID_CURRENCY{ TYPE_HC, ID_USER_INFO };
    static constexpr Place INVITATION{ TYPE_INVITE_CODE, ID_USER_INFO };

    RowFields row(Place place) const { return RowFields(findEvenIfEvicted(place.type, place.identifier)); }
    bool write(Place place, const char* key, const json::Value& value);
    bool hasReached(TutorialType lesson) const { return isProgressUnlocked(getTargetProgressByTutorialType(lesson)); }

    std::atomic<int> tutorialPage = 0;
    std::atomic<int> localTutorialProgress = -1;
    std::atomic<bool> lessonPutOff = false;
    std::atomic<int> unreadMailCount = 0;
    std::atomic<int> totalMailCount = 0;
    std::atomic<bool> deleted = false;
    std::atomic<bool> reconstructRankingList = false;
    std::mutex rankingTypesMutex;
    List<UnitNovelMaster> newReleaseUnitNovelMasters; // engine thread only
};

}
