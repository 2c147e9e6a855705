/*
 * Carries plain values from the code that ends a battle, which fills them in through the setters,
 * to the flow that follows, which reads them. Nothing is checked or linked here: a flag and the
 * data that it concerns are set separately, so whoever sets the one has to see to the other. The
 * object is shared, so a setter called after the handover changes it for whoever holds the same
 * pointer.
 */
#pragma once

#include "game/userdata/raids/RaidScoreInfo.h"

#include <cstdint>
#include <memory>
#include <string>

namespace korvan {

// Declarations are enough, as the class holds only pointers to these types. Whoever looks inside
// the objects includes their headers.
class BikeQuest;
class BikeScore;
class DeathPartyCurrent;
class HomeLayerArgs;

// What a finished battle hands to SceneManager::startBattleEnd, to say which scenes follow and what they show.
class SceneParams {
public:
    // A new object has its flags false, its numbers 0 and its pointers null, so the caller sets
    // only what applies.
    static std::shared_ptr<SceneParams> create() { return std::make_shared<SceneParams>(); }

    // The special quests, invasions and duels: the home opens their quest lists itself.
    bool isSpecificScenario() const;
    // The scenarios that the story screens lead back to.
    bool isMainStoryScenario() const;
    bool isQuestMemoryScenario() const;
    // Takes both: a special scenario without a section id gives false, and so does a section id in
    // another scenario.
    bool isFromSpecificSection() const { return !sectionId.empty() && isSpecificScenario(); }

    // How the battle ended.
    bool getIsMultiLobby() const { return isMultiLobby; }
    void setIsMultiLobby(bool value) { isMultiLobby = value; }
    bool getIsRaid() const { return isRaid; }
    // The flags don't exclude one another here. Setting one leaves the others as they were, so an
    // object that is used again keeps its old answers.
    void setIsRaid(bool value) { isRaid = value; }
    bool getIsWin() const { return isWin; }
    void setIsWin(bool value) { isWin = value; }
    bool getIsResume() const { return isResume; }
    void setIsResume(bool value) { isResume = value; }
    bool getIsTutorial() const { return isTutorial; }
    void setIsTutorial(bool value) { isTutorial = value; }
    bool getIsTraining() const { return isTraining; }
    void setIsTraining(bool value) { isTraining = value; }
    bool getIsDeathParty() const { return isDeathParty; }
    void setIsDeathParty(bool value) { isDeathParty = value; }
    bool getIsSendDeathPartyInvitation() const { return isSendDeathPartyInvitation; }
    void setIsSendDeathPartyInvitation(bool value) { isSendDeathPartyInvitation = value; }
    bool getIsOpenMusic() const { return isOpenMusic; }
    void setIsOpenMusic(bool value) { isOpenMusic = value; }
    bool getIsFirstCleared() const { return isFirstCleared; }
    void setIsFirstCleared(bool value) { isFirstCleared = value; }

    // Where it belongs in the story.
    const std::string& getScenarioId() const { return scenarioId; }
    // The scenario tests above read this id at each call, so they follow a later change. As in the
    // other string setters, the value is moved in, and a temporary isn't copied.
    void setScenarioId(std::string value) { scenarioId = std::move(value); }
    const std::string& getChapterId() const { return chapterId; }
    void setChapterId(std::string value) { chapterId = std::move(value); }
    const std::string& getSectionId() const { return sectionId; }
    void setSectionId(std::string value) { sectionId = std::move(value); }
    const std::string& getQuestId() const { return questId; }
    void setQuestId(std::string value) { questId = std::move(value); }
    bool getIsLastChapter() const { return isLastChapter; }
    // Not derived from the chapter id, so it has to be set anew when that changes.
    void setIsLastChapter(bool value) { isLastChapter = value; }
    const std::string& getPlaybackNovelId() const { return playbackNovelId; }
    void setPlaybackNovelId(std::string value) { playbackNovelId = std::move(value); }
    const std::string& getEpilogueNovelId() const { return epilogueNovelId; }
    void setEpilogueNovelId(std::string value) { epilogueNovelId = std::move(value); }

    // Which results follow. Without ShowRanking, the ranking result shows zeros.
    bool getShowScore() const { return showScore; }
    void setShowScore(bool value) { showScore = value; }
    bool getShowRanking() const { return showRanking; }
    void setShowRanking(bool value) { showRanking = value; }
    bool getShowDeathPartyResult() const { return showDeathPartyResult; }
    void setShowDeathPartyResult(bool value) { showDeathPartyResult = value; }
    bool getShowRaidResult() const { return showRaidResult; }
    // Not implied by isRaid or by a score: setting those leaves this false.
    void setShowRaidResult(bool value) { showRaidResult = value; }
    int getRaidScore() const { return raidScore; }
    void setRaidScore(int value) { raidScore = value; }
    // A reference into this object: copy the map to keep it for longer, or past the next call of
    // the setter.
    const RaidScoreMap& getRaidScoreMap() const { return raidScoreMap; }
    void setRaidScoreMap(RaidScoreMap value) { raidScoreMap = std::move(value); }

    // The rival whom the player has passed, when RankChange is set.
    bool getRankChange() const { return rankChange; }
    // Neither fills nor clears the ranks and the rival's data below, which keep their defaults
    // until they are set.
    void setRankChange(bool value) { rankChange = value; }
    int getPlayerOldRank() const { return playerOldRank; }
    // For example, a player who goes from rank 8 to 7 past the rival has 8 and 7 as old and new
    // rank, and the rival has 7 and 8. Neither pair is computed from the other.
    void setPlayerOldRank(int value) { playerOldRank = value; }
    int getPlayerNewRank() const { return playerNewRank; }
    void setPlayerNewRank(int value) { playerNewRank = value; }
    int getOtherOldRank() const { return otherOldRank; }
    void setOtherOldRank(int value) { otherOldRank = value; }
    int getOtherNewRank() const { return otherNewRank; }
    void setOtherNewRank(int value) { otherNewRank = value; }
    const std::string& getOtherName() const { return otherName; }
    void setOtherName(std::string value) { otherName = std::move(value); }
    const std::string& getOtherLeaderUnit() const { return otherLeaderUnit; }
    void setOtherLeaderUnit(std::string value) { otherLeaderUnit = std::move(value); }
    const std::string& getOtherLeaderUnitImage() const { return otherLeaderUnitImage; }
    void setOtherLeaderUnitImage(std::string value) { otherLeaderUnitImage = std::move(value); }
    int64_t getOtherScore() const { return otherScore; }
    // Has 64 bits, so it takes values above 2147483647, while raidScore is an int.
    void setOtherScore(int64_t value) { otherScore = value; }

    // Records of other areas. The score belongs to the battle state; the road itself sets the home's arguments.
    const std::shared_ptr<BikeQuest>& getBikeQuest() const { return bikeQuest; }
    // Shares ownership, so the quest lives at least as long as these parameters.
    // SceneManager::getLastBikeQuest reads it after the battle.
    void setBikeQuest(std::shared_ptr<BikeQuest> value) { bikeQuest = std::move(value); }
    BikeScore* getBikeScore() const { return bikeScore; }
    // A plain pointer without ownership: it is neither deleted nor kept alive here, so it may be
    // read only while the battle state still has the score.
    void setBikeScore(BikeScore* value) { bikeScore = value; }
    const std::shared_ptr<DeathPartyCurrent>& getDeathPartyCurrent() const { return deathPartyCurrent; }
    void setDeathPartyCurrent(std::shared_ptr<DeathPartyCurrent> value) { deathPartyCurrent = std::move(value); }
    const std::shared_ptr<HomeLayerArgs>& getHomeArgs() const { return homeArgs; }
    void setHomeArgs(std::shared_ptr<HomeLayerArgs> value) { homeArgs = std::move(value); }

private:
    // The class has no constructor of its own, so a new field of a plain type needs an initialiser
    // here too.
    bool isMultiLobby = false;
    bool isRaid = false;
    bool isWin = false;
    bool isResume = false;
    bool isTutorial = false;
    bool isTraining = false;
    bool isDeathParty = false;
    bool isSendDeathPartyInvitation = false;
    bool isOpenMusic = false;
    bool isFirstCleared = false;
    std::string scenarioId;
    std::string chapterId;
    std::string sectionId;
    std::string questId;
    bool isLastChapter = false;
    std::string playbackNovelId;
    std::string epilogueNovelId;
    bool showScore = false;
    bool showRanking = false;
    bool showDeathPartyResult = false;
    bool showRaidResult = false;
    int raidScore = 0;
    RaidScoreMap raidScoreMap;
    bool rankChange = false;
    int playerOldRank = 0;
    int playerNewRank = 0;
    int otherOldRank = 0;
    int otherNewRank = 0;
    std::string otherName;
    std::string otherLeaderUnit;
    std::string otherLeaderUnitImage;
    int64_t otherScore = 0;
    // The pointers stay null until their setters run, so a reader has to check them first.
    std::shared_ptr<BikeQuest> bikeQuest;
    BikeScore* bikeScore = nullptr;
    std::shared_ptr<DeathPartyCurrent> deathPartyCurrent;
    std::shared_ptr<HomeLayerArgs> homeArgs;
};

}
