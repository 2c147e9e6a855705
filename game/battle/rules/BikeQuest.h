#pragma once

#include "game/assets/AssetToken.h"
#include "game/base/Json.h"
#include "game/battle/rules/road/QuestRoad.h"
#include "game/userdata/quests/QuestBook.h"

#include <array>
#include <map>

namespace korvan {

class ArtifactMaster;
class BattleScript;
class BikeAssetFeature;
class BikeEnemy;
class BikeQuestSoundProxy;
class BikeSkinMaster;
class GachaTicketMaster;
class JsonFields;
class QuestDifficultyDetailMaster;
class QuestMaster;
class QuestSupporter;
class RaidAttribute;
class RaidEnemyMaster;
class RankingDifficultyDetailRow;
class RankingMaster;
class RankingRewardRow;
class ScenarioMaster;
class StageFeverMaster;
class StageMaster;
class TreasureBox;
class Unit2;
class UnitMaster;
struct RoomPropertyEnemyData;

// The record of one run of a quest: what was chosen, what the server announced at the start and answered at the end,
// the enemies, and the player as they were before. The battle and the result screens share it, and it travels in the
// saved run. Each group of members below has a source file of its own.
class BikeQuest : public std::enable_shared_from_this<BikeQuest> {
public:
    template <class Item>
    using List = std::vector<std::shared_ptr<Item>>;

    // What was settled before the run began.
    struct Setup {
        std::shared_ptr<QuestMaster> questMaster;
        std::shared_ptr<RankingMaster> rankingMaster;
        std::shared_ptr<ScenarioMaster> scenarioMaster;
        int difficulty = 0; // from 1; 0 when the quest has no levels
        bool isMultiplay = false;
        std::shared_ptr<QuestSupporter> supporter;
        bool isLastOfChapter = false;
        std::string scenarioId;
        std::string chapterId;
        std::string sectionId;
        int beforeSc2 = 0;
        std::string qsid;
        std::shared_ptr<RaidEnemyMaster> raidEnemyMaster;
        QuestBook::STATUS beforeQuestBookStatus = QuestBook::STATUS_NOT_PLAYED;
        AssetToken token; // for the quest's own sounds
    };

    // Making and saving: BikeQuest.cpp

    // From the answer of "quest/start", or an object of its form. Null when the tables lack the quest or an enemy.
    static std::shared_ptr<BikeQuest> create(Setup setup, const json_t* startAnswer);
    // From what `toJson` gave, under the same condition. The run goes on as a solo run.
    static std::shared_ptr<BikeQuest> createFromJson(json_t* saved);
    JsonPtr toJson() const;

    const std::shared_ptr<QuestMaster>& getQuestMaster() const { return setup.questMaster; }
    const std::string& getQuestId() const { return questId; }
    const std::shared_ptr<RankingMaster>& getRankingMaster() const { return setup.rankingMaster; }
    const std::shared_ptr<ScenarioMaster>& getScenarioMaster() const { return setup.scenarioMaster; }
    void setScenarioMaster(std::shared_ptr<ScenarioMaster> value) { setup.scenarioMaster = std::move(value); }
    const std::shared_ptr<QuestSupporter>& getSupporter() const { return setup.supporter; }
    const std::shared_ptr<Unit2>& getDefaultSupporter() const { return defaultSupporter; }
    int getDifficulty() const { return setup.difficulty; }
    bool getIsLastOfChapter() const { return setup.isLastOfChapter; }
    bool getIsLastOfSection() const { return isLastOfSection; }
    const std::string& getScenarioId() const { return setup.scenarioId; }
    const std::string& getChapterId() const { return setup.chapterId; }
    const std::string& getSectionId() const { return setup.sectionId; }
    const std::string& getQsid() const { return setup.qsid; }
    int getQuestStartTimeStamp() const { return questStartTimeStamp; }
    const std::shared_ptr<BikeQuestSoundProxy>& getSoundProxy() const { return soundProxy; }
    // Null for an ordinary run.
    const std::shared_ptr<BattleScript>& getScript() const { return script; }
    void setScript(std::shared_ptr<BattleScript> value) { script = std::move(value); }

    bool isMultiplay() const { return setup.isMultiplay; }
    bool isRaid() const { return !raid.id.empty(); }
    bool isRankingQuest() const { return setup.rankingMaster != nullptr; }
    bool isFirstClear() const; // this run has cleared it, for the first time
    bool canContinue() const;
    bool shouldPlayNovel() const;
    bool getIsWin() const { return isWin; }
    void setIsWin(bool value) { isWin = value; }

    // Null without a level, and for one that the ranking or the quest doesn't offer.
    std::shared_ptr<RankingDifficultyDetailRow> getRankingDifficultyDetail() const;
    std::shared_ptr<QuestDifficultyDetailMaster> getQuestDifficultyDetail() const;

    // Notes a mission that is new to the player. With a strong supporter none counts.
    void clearMission(const std::string& missionId);
    const std::vector<std::string>& getClearedMissionIdList() const { return clearedMissionIds; }

    // The player before the run
    int getBeforeUserLevel() const { return before.level; }
    int getBeforeUserExperience() const { return before.experience; }
    int getBeforeHc() const { return before.hc; }
    void setBeforeHc(int value) { before.hc = value; }
    int getBeforeSc1() const { return before.sc1; }
    int getBeforeSc2() const { return setup.beforeSc2; }
    int getBeforeStamina() const { return before.stamina; }
    int getBeforeClearedDifficulty() const { return before.clearedDifficulty; }
    int getBeforeKioku() const { return before.kioku; }
    QuestBook::STATUS getBeforeQuestBookStatus() const { return setup.beforeQuestBookStatus; }
    const List<Unit2>& getBeforeUnits() const { return beforeUnits; } // none for a fixed party
    void loadBeforeUnits();

    // What the start announced, as it came; null for what it left out.
    const JsonPtr& getEnemyListJson() const { return announced.enemyList; }
    const JsonPtr& getTreasureBoxListJson() const { return announced.treasureBoxList; }
    const JsonPtr& getClearHcJson() const { return announced.clearHc; }
    const JsonPtr& getClearUnitJson() const { return announced.clearUnit; }
    const JsonPtr& getClearArtifactJson() const { return announced.clearArtifact; }
    const JsonPtr& getClearGachaTicketJson() const { return announced.clearGachaTicket; }
    const JsonPtr& getClearKiokuJson() const { return announced.clearKioku; }
    const JsonPtr& getSpecialRewardJson() const { return announced.specialReward; }
    const JsonPtr& getSpecialMaterialRewardJson() const { return announced.specialMaterialReward; }
    const JsonPtr& getClearRewardJson() const { return announced.clearReward; }
    const JsonPtr& getMultiClearRewardJson() const { return announced.multiClearReward; }
    const JsonPtr& getClearBike() const { return announced.clearBike; }
    const JsonPtr& getClearBikeMainParts() const { return announced.clearBikeMainParts; }
    const JsonPtr& getClearBikeSubParts() const { return announced.clearBikeSubParts; }
    const JsonPtr& getClearBikeSkinListJson() const { return announced.clearBikeSkinList; }

    // The road, and the treasure boxes on it

    // Looks up the road. The four getters and `getAssetFeature` need it done.
    void preloadStageMasters();
    const List<StageMaster>& getStageMasters() const { return road.stages; }
    const List<StageMaster>& getCloseStageMaster() const { return road.closeStages; }
    const List<StageFeverMaster>& getStageFeverMasters() const { return road.feverStages; }
    const std::shared_ptr<StageFeverMaster>& getBoostStageFeverMaster() const { return road.boostFeverStage; }
    std::shared_ptr<BikeAssetFeature> getAssetFeature() const;

    // By the quest's chance, the next box of the list and its index; else -1 and null.
    std::pair<int, std::shared_ptr<TreasureBox>> drawTreasureBox();
    std::shared_ptr<TreasureBox> getTreasureBoxAt(int index) const;
    bool gainTreasureBoxAt(int index);
    const List<TreasureBox>& getGainedTreasureBoxList() const { return gainedBoxes; }
    const std::vector<int>& getGainedTreasureBoxIndexList() const { return gainedBoxIndices; }

    // Enemies: BikeQuestEnemies.cpp

    const List<BikeEnemy>& getEnemies() const { return enemies; } // one for each battle
    // The forms that they can change into, by enemy master id; and the phases of a boss, by number.
    const std::map<std::string, std::shared_ptr<BikeEnemy>>& getModeChangeEnemies() const { return modeChangeEnemies; }
    const std::map<int, std::shared_ptr<BikeEnemy>>& getHpPhaseEnemies() const { return hpPhaseEnemies; }
    List<BikeEnemy> getAllEnemies() const; // of all three kinds
    int getEnemyPhaseTotalHp() const { return enemyPhaseTotalHp; }

    // Gives an enemy the values of the run's difficulty, or of multiplayer.
    void overWriteEnemyParams(const std::shared_ptr<BikeEnemy>& enemy) const;
    // Builds the forms that its skills lead to, up to the first that is known already. False for an unknown one.
    bool addModeChangeEnemy(const std::shared_ptr<BikeEnemy>& enemy);

    // Raids: BikeQuestRaid.cpp

    const std::string& getRaidId() const { return raid.id; }
    const std::shared_ptr<RaidEnemyMaster>& getRaidEnemyMaster() const { return setup.raidEnemyMaster; }
    const List<RaidAttribute>& getRaidAttributeList() const { return raid.attributes; }
    void setRaidAttributeList(List<RaidAttribute> value) { raid.attributes = std::move(value); }
    bool getIsRaidBoostTime() const { return raid.isBoostTime; }
    void setIsRaidBoostTime(bool value) { raid.isBoostTime = value; }
    const std::string& getRaidBoostStageFeverMasterId() const { return raid.boostStageFeverMasterId; }
    void setRaidBoostStageFeverMasterId(std::string value) { raid.boostStageFeverMasterId = std::move(value); }

    // Gives the boss the HP, the debuffs and the hit counts that the room shares.
    void updateRaidParam();
    void updateRaidParam(const RoomPropertyEnemyData& shared);

    // The outcome: BikeQuestOutcome.cpp. Before the end's answer, all that is read from it is empty.

    void setQuestEndResponse(JsonPtr answer) { endResponse = std::move(answer); }
    const JsonPtr& getQuestEndResponse() const { return endResponse; }
    // A training run is never reported: these stand in for the answer.
    void setQuestEndTrainingResponse();
    void setQuestEndTrainingResponseFromScore(int64_t score);

    // Of all the quest's enemies, beaten or not.
    int getTotalGainedSc1() const;
    int getTotalGainedUserExperience() const;
    int getTotalGainedUnitExperience() const;
    // What the player has more than before the run, across levels.
    int getGainedExp() const;

    int64_t getFirstClearHc() const;
    std::shared_ptr<UnitMaster> getFirstClearUnit() const;
    std::shared_ptr<ArtifactMaster> getFirstClearArtifact() const;
    std::shared_ptr<GachaTicketMaster> getFirstClearGachaTicket() const;
    int getFirstClearGachaTicketCount() const;
    int64_t getFirstClearKioku() const;
    List<BikeSkinMaster> getFirstClearBikeSkinList() const;

    // An entry is null for a unit that the player's boxes don't hold.
    List<Unit2> getDropUnits() const;
    List<Unit2> getMissionUnits() const;
    List<Unit2> getSpecialRewardUnits() const;
    bool isFirstGained(const std::shared_ptr<Unit2>& unit) const;
    // The array that reward boxes are made from, or null.
    JsonPtr getQuestRewardJson() const;

    bool getRankingResultAvailable() const;
    int64_t getOldHighscore() const;
    List<RankingRewardRow> getRankingRewards() const; // the lowest score first
    // False, and nothing written, when the player has passed nobody.
    bool getRankChange(int& oldRank, int& newRank, int& ownRank, int& otherRank, std::string& otherName,
        std::string& otherLeaderUnitMasterId, int64_t& otherScore) const;

    std::shared_ptr<QuestBook> getNewUnlockedQuestBook() const;
    bool isNewChapterUnlocked() const;
    bool isNewSectionUnlocked() const;
    bool hasFriendBoxSpace() const; // on both sides
    bool hasSupportersFriendBoxSpace() const;

private:
    struct Announced {
        JsonPtr enemyList, treasureBoxList;
        JsonPtr clearHc, clearUnit, clearArtifact, clearGachaTicket, clearKioku;
        JsonPtr specialReward, specialMaterialReward, clearReward, multiClearReward;
        JsonPtr clearBike, clearBikeMainParts, clearBikeSubParts, clearBikeSkinList;
    };

    struct AnnouncedKey {
        JsonPtr Announced::* value;
        const char* saved;
        const char* answer;
        std::string_view kind;
    };
    static const std::array<AnnouncedKey, 15> ANNOUNCED_KEYS;

    struct PlayerBefore {
        int level = 0;
        int experience = 0;
        int hc = 0;
        int sc1 = 0;
        int stamina = 0;
        int clearedDifficulty = 0;
        int kioku = 0;
    };

    struct Raid {
        std::string id;
        List<RaidAttribute> attributes;
        bool isBoostTime = false;
        std::string boostStageFeverMasterId;
    };

    explicit BikeQuest(Setup setup);

    void rememberPlayer();
    static void visitSavedFields(auto& quest, auto visit);
    void restoreProgress(const JsonFields& saved);
    void requestSounds();
    bool buildEnemies();
    bool buildHpPhaseEnemies();
    std::shared_ptr<BikeEnemy> spreadOverPhases(int sharedHp);

    Setup setup;
    std::string questId;
    std::shared_ptr<Unit2> defaultSupporter;
    std::shared_ptr<BikeQuestSoundProxy> soundProxy;
    std::shared_ptr<BattleScript> script;
    int questStartTimeStamp = 0;
    bool isLastOfSection = false;
    bool wasUncleared = false;
    PlayerBefore before;
    List<Unit2> beforeUnits;
    Announced announced;
    Raid raid;

    List<BikeEnemy> enemies;
    std::map<std::string, std::shared_ptr<BikeEnemy>> modeChangeEnemies;
    std::map<int, std::shared_ptr<BikeEnemy>> hpPhaseEnemies;
    int enemyPhaseTotalHp = 0;

    QuestRoad road;
    int currentTreasureBoxIndex = -1; // the last that a draw has looked at
    List<TreasureBox> gainedBoxes;
    std::vector<int> gainedBoxIndices;

    std::vector<std::string> clearedMissionIds;
    bool isWin = false;
    JsonPtr endResponse;
};

}
