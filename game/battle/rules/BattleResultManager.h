#pragma once

#include "game/base/Json.h"
#include "game/battle/rules/BattleResultUser.h"
#include "game/battle/rules/MultiResultScoreParams.h"
#include "game/platform/Singleton.h"

#include <tuple>

namespace korvan {

class MissionData;
class QuestReward;

enum class AssistBonusType { HC };

// Collects what the result screens will show, as the battle and the room come to know it: missions, and each player's
// rewards and score. Once frozen it takes nothing more but missions, so a player who leaves then stays on the result.
class BattleResultManager : public Singleton<BattleResultManager> {
public:
    template <class Item>
    using List = std::vector<std::shared_ptr<Item>>;
    using SupporterSc2 = std::tuple<std::string, int>; // by user id
    using AssistBonus = std::tuple<AssistBonusType, int>;

    // Forgets what the room has told, but not where the run was started: a lost one leads back there, too. While a
    // result is being shown, nothing. With force, everything.
    void reset(bool force = false);
    void setIsResultRunning(bool value) { run.isResultRunning = value; }

    bool getFreezeData() const { return run.isFrozen; }
    void setFreezeData(bool value) { run.isFrozen = value; }
    bool getIsMultiplayLobby() const { return run.isMultiplayLobby; }
    void setIsMultiplayLobby(bool value) { run.isMultiplayLobby = value; }
    const std::string& getSelectedQuestId() const { return run.selectedQuestId; }
    void setSelectedQuestId(std::string value) { run.selectedQuestId = std::move(value); }
    int getDeckIndex() const { return run.deckIndex; }
    void setDeckIndex(int value) { run.deckIndex = value; }

    void pushMisson(std::shared_ptr<MissionData> mission);
    void clearMissions() { run.missions.clear(); }
    const List<MissionData>& getMissions() const { return run.missions; }

    // Of a player's rewards and scores, the first to arrive hold.
    void pushQuestReward(int playerNr, const JsonPtr& rewards);
    void pushMultiScore(std::shared_ptr<MultiResultScoreParams> score);
    void pushQuestFirstContactIds(const JsonPtr& userIds);
    void pushSuppotersSc2(SupporterSc2 gain);
    void pushAssistBonus(AssistBonus bonus);
    const List<QuestReward>& getQuestRewards() const { return run.questRewards; }
    const List<MultiResultScoreParams>& getMultiScores() const { return run.multiScores; }
    const std::vector<std::string>& getFirstContactIds() const { return run.firstContactIds; }
    const std::vector<SupporterSc2>& getSupportersSc2() const { return run.supportersSc2; }
    const std::vector<AssistBonus>& getAssistBonuses() const { return run.assistBonuses; }

    void addLocalResultUser(int playerIndex, int playerNr, const std::string& userName, const std::string& bikeSkinId,
        const std::string& userId, int userLevel, std::shared_ptr<BikeUnit> unit);
    // Takes the place of one with the same number, at the end of the list.
    void addResultUser(int playerIndex, int playerNr, const std::string& userName, const std::string& bikeSkinId,
        const std::string& userId, int userLevel, std::shared_ptr<BikeUnit> unit);
    void removeResultUser(int playerNr);
    // Gives the other players the leader and the bike that the room knows now.
    void checkAndCleanUpResultUser();
    // Forgets the other players, frozen or not.
    void disconnect() { run.resultUsers.clear(); }
    // Forgets all players.
    void resetData();
    const std::shared_ptr<BattleResultUser>& getLocalResultUser() const { return run.localResultUser; }
    const List<BattleResultUser>& getResultUsers() const { return run.resultUsers; }

private:
    struct Run {
        bool isResultRunning = false;
        bool isFrozen = false;
        bool isMultiplayLobby = false;
        std::string selectedQuestId;
        int deckIndex = 0;
        List<MissionData> missions;
        List<QuestReward> questRewards;
        List<MultiResultScoreParams> multiScores;
        std::vector<std::string> firstContactIds;
        std::vector<SupporterSc2> supportersSc2;
        std::vector<AssistBonus> assistBonuses;
        std::shared_ptr<BattleResultUser> localResultUser;
        List<BattleResultUser> resultUsers;
    };

    Run run;
};

}
