// What the road from a battle's end and the areas along it tell one another, through game/Openers.h.
#pragma once

#include "game/app/flow/SceneParams.h"

#include <functional>
#include <optional>
#include <vector>

struct json_t;

namespace korvan {

// A battle's score as it was frozen at the quest's end.
struct FrozenScore {
    int64_t raw = 0;
    int64_t difficultyBonus = 0;
    int64_t clearTimeBonus = 0;
    int64_t noMissBonus = 0;
    int64_t noDamageBonus = 0;
    int64_t total = 0;
    int difficulty = 0;
    float clearTime = 0;
    bool gaveUp = false;

    bool operator==(const FrozenScore&) const = default;
};

// All that the road needs of the parameters' BikeQuest and BikeScore.
struct BattleSummary {
    std::string questMasterId;
    int kiokuBefore = 0;
    std::string raidId;
    std::string raidBossUnitId;
    FrozenScore score;
};

struct NovelPlayback {
    std::string novelId;
    std::function<void()> onFinished;
};

struct RankingResult {
    struct RankChange {
        int playerOldRank;
        int playerNewRank;
        int otherOldRank;
        int otherNewRank;
        int64_t otherScore;
        std::string otherName;
    };

    static RankingResult of(const SceneParams& params, const BattleSummary& battle);

    FrozenScore score;
    std::shared_ptr<BikeQuest> quest; // for its name, its old high score and its ranking rewards
    bool isDeathParty = false;
    bool isTraining = false;
    std::optional<RankChange> rankChange;
    std::string otherLeaderUnitImage;
    std::function<void()> onFinished;
};

struct DuelResult {
    static DuelResult of(const json_t* answer);

    int bonusSc1 = 0;
    int bonusRankExp = 0;
    int bonusUnitExp = 0;
    std::vector<std::string> rewardIds;
    std::function<void()> onFinished;
};

// What a raid has earned.
struct RaidResult {
    static RaidResult of(const json_t* answer, bool isWin, std::string bossUnitId);
    // With the scores as the battle saw them last.
    static RaidResult of(const json_t* answer, const SceneParams& params, const BattleSummary& battle);

    bool isWin = false;
    std::string bossUnitId;
    std::vector<std::string> rewardIds;
    int totalScore = 0;
    int totalDefeat = 0;
    int raidPoint = 0;
    bool reachesScoreBorder = false;
    RaidScoreMap scores;
};

// The home is made under its black cover and out of the player's control. In its first frame it opens `questList`, if
// there is one; then it fades the cover out, starts its arrival sequence and calls `onArrived`.
struct HomeArrival {
    struct QuestList {
        std::string scenarioId;
        std::string chapterId;
        std::string sectionId;
    };

    std::shared_ptr<HomeLayerArgs> arguments;
    bool showsOpenMusicLineMessage = false;
    bool showsQuestSection = false;
    bool sendsDeathPartyInvitation = false;
    std::optional<QuestList> questList;
    std::function<void()> onArrived;
};

}
