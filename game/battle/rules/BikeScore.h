/*
 * Holds the score of one run in two sets of numbers: the live run, which the setters change, and
 * the frozen copy. The plain score getters choose between them by scoreFrozen, so callers need not
 * know whether the run has ended. The masters give the rates, the state gives the time, and a
 * callback tells the listener about changes. toJson and the constructor that takes a saved record
 * carry the score over to a later session.
 */
#pragma once

#include "game/base/Json.h"
#include "game/battle/rules/formulas/RunScore.h"

#include <functional>

namespace korvan {

class BikeState;
class QuestDifficultyScoreMaster;
class RankingMaster;

// The score of the present run, in a ranking or a duel. It is frozen when the run ends, so that the request and the
// result screens read the same numbers.
class BikeScore {
public:
    using ScoreChanged = std::function<void(float change, float rawScore)>;

    // The state is asked for the play time.
    BikeScore(std::shared_ptr<RankingMaster> ranking, std::string questId, int difficulty, const BikeState* state,
        ScoreChanged onChanged);
    BikeScore(std::shared_ptr<QuestDifficultyScoreMaster> scoreMaster, std::string questId, int difficulty,
        const BikeState* state, ScoreChanged onChanged);
    // Takes what toJson wrote. The state and the callback are not in it and have to be passed in
    // anew.
    BikeScore(json_t* saved, const BikeState* state, ScoreChanged onChanged);
    JsonPtr toJson() const;

    void updateEnemyHp(float previousHp, float currentHp);
    void setMaxChain(int chain);
    // These flags go into the live run only. They announce nothing, and after the freeze they no
    // longer affect the score getters.
    void setDamageReceived(bool value) { run.damageReceived = value; }
    void setMistake(bool value) { run.mistake = value; }
    void setGaveUp(bool value) { run.gaveUp = value; }

    // These read the live run even after the freeze, so they can differ from the frozen values.
    double getDamage() const { return run.damage; }
    int getMaxChain() const { return run.maxChain; }
    int getDifficulty() const { return difficulty; }
    bool getDamageReceived() const { return run.damageReceived; }
    bool getMistake() const { return run.mistake; }
    bool getGaveUp() const { return run.gaveUp; }

    int64_t getRawScore() const { return scoreFrozen ? frozen.rawScore : run.getRawScore(); }
    int64_t getDifficultyBonus() const { return scoreFrozen ? frozen.difficultyBonus : run.getDifficultyBonus(); }
    int64_t getClearTimeBonus() const
    {
        // Like the final score, this depends on the play time and has to ask for it first. The
        // other bonuses are taken straight from the run.
        return scoreFrozen ? frozen.clearTimeBonus : getRunAsOfNow().getClearTimeBonus();
    }
    int64_t getNoMissBonus() const { return scoreFrozen ? frozen.noMissBonus : run.getNoMissBonus(); }
    int64_t getNoDamageBonus() const { return scoreFrozen ? frozen.noDamageBonus : run.getNoDamageBonus(); }
    int64_t getFinalScore() const { return scoreFrozen ? frozen.finalScore : getRunAsOfNow().getFinalScore(); }

    // Only the first call counts. Until then the frozen values are 0.
    void freezeScore();
    bool getScoreFrozen() const { return scoreFrozen; }
    int64_t getFrozenRawScore() const { return frozen.rawScore; }
    int64_t getFrozenDamage() const { return frozen.damage; }
    int64_t getFrozenFinalScore() const { return frozen.finalScore; }
    int64_t getFrozenDifficultyBonus() const { return frozen.difficultyBonus; }
    int64_t getFrozenClearTimeBonus() const { return frozen.clearTimeBonus; }
    int64_t getFrozenNoMissBonus() const { return frozen.noMissBonus; }
    int64_t getFrozenNoDamageBonus() const { return frozen.noDamageBonus; }
    double getFrozenClearTime() const { return frozen.clearTime; }
    int getFrozenMaxChain() const { return frozen.maxChain; }

private:
    // A new field also has to be filled in freezeScore and listed in visitSavedFields, or it would
    // be 0 in a restored run.
    struct Frozen {
        int64_t rawScore = 0;
        int64_t damage = 0;
        int64_t finalScore = 0;
        int64_t difficultyBonus = 0;
        int64_t clearTimeBonus = 0;
        int64_t noMissBonus = 0;
        int64_t noDamageBonus = 0;
        double clearTime = 0;
        int maxChain = 0;
    };

    // The auto parameters make this a template. Its body is in the .cpp, so it can only be used
    // there.
    static void visitSavedFields(auto& score, auto visit);
    void readRates();
    ScoreRates readRankingRates() const;
    RunScore getRunAsOfNow() const;
    void announceChangeFrom(int64_t rawBefore) const;

    // Not owned. It has to outlive the score, because the time bonus and the final score ask it
    // for the play time until the freeze.
    const BikeState* state;
    ScoreChanged onChanged;
    std::shared_ptr<RankingMaster> ranking;
    std::shared_ptr<QuestDifficultyScoreMaster> scoreMaster;
    std::string questId;
    int difficulty = 0;
    // Not saved. readRates sets it from the master in use, and updateEnemyHp applies it to the
    // lost HP.
    int damageRatio = 0;

    // Its clearSeconds is not kept up to date here; getRunAsOfNow fills it in on a copy.
    RunScore run;
    bool scoreFrozen = false;
    Frozen frozen;
};

}
