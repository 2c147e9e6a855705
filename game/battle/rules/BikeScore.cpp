/*
 * Counts the score of a run while it is played and fixes it at the end. Each constructor sets its
 * masters, quest id and difficulty and then calls readRates, which depends on them. HP and chain
 * updates change the run and report the new raw score through onChanged. freezeScore copies the
 * results once, and from then on the score getters use that copy. For a saved run the fields are
 * written and read through one shared list.
 */
#include "game/battle/rules/BikeScore.h"

#include "game/base/saturatingInt.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/run/savedFields.h"
#include "game/master/events/rankings/RankingChainBonusMaster.h"
#include "game/master/events/rankings/RankingMaster.h"
#include "game/master/quests/difficulty/QuestDifficultyChainBonusMaster.h"
#include "game/master/quests/difficulty/QuestDifficultyScoreMaster.h"

namespace korvan {

// Reading and writing both go through this list, so they can't drift apart. The score is passed as
// auto& because toJson hands in a const object and the constructor one to be filled. The keys are
// the saved format: a renamed one no longer matches runs already saved.
void BikeScore::visitSavedFields(auto& score, auto visit)
{
    visit("questId", score.questId);
    visit("difficulty", score.difficulty);
    visit("damage", score.run.damage);
    visit("maxChain", score.run.maxChain);
    visit("damageReceived", score.run.damageReceived);
    visit("mistake", score.run.mistake);
    visit("gaveUp", score.run.gaveUp);
    visit("scoreFrozen", score.scoreFrozen);
    visit("frozenRawScore", score.frozen.rawScore);
    visit("frozenDamage", score.frozen.damage);
    visit("frozenFinalScore", score.frozen.finalScore);
    visit("frozenDifficultyBonus", score.frozen.difficultyBonus);
    visit("frozenClearTimeBonus", score.frozen.clearTimeBonus);
    visit("frozenNoMissBonus", score.frozen.noMissBonus);
    visit("frozenNoDamageBonus", score.frozen.noDamageBonus);
    visit("frozenClearTime", score.frozen.clearTime);
    visit("frozenMaxChain", score.frozen.maxChain);
}

BikeScore::BikeScore(std::shared_ptr<RankingMaster> ranking, std::string questId, int difficulty,
    const BikeState* state, ScoreChanged onChanged)
    : state(state)
    , onChanged(std::move(onChanged))
    , ranking(std::move(ranking))
    , questId(std::move(questId))
    , difficulty(difficulty)
{
    readRates();
}

BikeScore::BikeScore(std::shared_ptr<QuestDifficultyScoreMaster> scoreMaster, std::string questId, int difficulty,
    const BikeState* state, ScoreChanged onChanged)
    : state(state)
    , onChanged(std::move(onChanged))
    , scoreMaster(std::move(scoreMaster))
    , questId(std::move(questId))
    , difficulty(difficulty)
{
    readRates();
}

BikeScore::BikeScore(json_t* record, const BikeState* state, ScoreChanged onChanged)
    : state(state)
    , onChanged(std::move(onChanged))
{
    const JsonFields saved(record);
    ranking = getNamed<RankingMaster>(saved.text("ranking"));
    scoreMaster = getNamed<QuestDifficultyScoreMaster>(saved.text("scoreMaster"));
    visitSavedFields(*this, FieldReader{ saved });
    // The rates are not part of the record. They are read from the masters again, which needs the
    // quest id and difficulty restored just above.
    readRates();
}

JsonPtr BikeScore::toJson() const
{
    const JsonPtr saved = json::object();
    visitSavedFields(*this, FieldWriter{ saved });
    // Only the id is saved, and the constructor looks the master up by it.
    if (ranking)
        json::set(saved, "ranking", ranking->getId());
    if (scoreMaster)
        json::set(saved, "scoreMaster", scoreMaster->getId());
    return saved;
}

void BikeScore::readRates()
{
    // A ranking takes precedence if both masters are there. With neither, damageRatio stays 0 and
    // the rates keep their defaults.
    if (ranking) {
        damageRatio = ranking->getDamageBonusRatio();
        run.rates = readRankingRates();
    } else if (scoreMaster) {
        const auto chainBonus = QuestDifficultyChainBonusMaster::get(questId);
        damageRatio = scoreMaster->getDamageBonusRatio();
        run.rates = { chainBonus ? chainBonus->getValue() : 0, scoreMaster->getBonusPoint(),
            scoreMaster->getTimeBonusCurve(), scoreMaster->getNoMissBonusRatio(),
            scoreMaster->getNoDamageBonusRatio() };
    }
}

ScoreRates BikeScore::readRankingRates() const
{
    const auto chainBonus = RankingChainBonusMaster::get(questId);
    const auto levels = ranking->getRankingDifficulty();
    const auto level = levels ? levels->getDifficultyDetailMasterByDifficulty(difficulty) : nullptr;
    ScoreRates rates{
        .chainValue = chainBonus ? chainBonus->getValue() : 0,
        .difficultyBonus = level && ranking->isDifficultyAdjustable(questId) ? level->getBonusPoint() : 0,
        .noMissRatio = ranking->getNoMissBonusRatio(),
        .noDamageRatio = ranking->getNoDamageBonusRatio(),
    };
    // Below difficulty 1 the curve is the ranking's own, and from 1 on it is that of the level. If
    // the level isn't found, the time bonus keeps its default.
    if (difficulty < 1)
        rates.timeBonus = ranking->getTimeBonusCurve();
    else if (level)
        rates.timeBonus = level->getTimeBonusCurve();
    return rates;
}

RunScore BikeScore::getRunAsOfNow() const
{
    // The time goes into a copy and run itself stays without it. Until the freeze, two calls can
    // therefore give different time bonuses and final scores.
    RunScore now = run;
    now.clearSeconds = state->getTotalPlayTime();
    return now;
}

void BikeScore::updateEnemyHp(float previousHp, float currentHp)
{
    const int64_t before = getRawScore();
    // Only lost HP counts: a fall from 1000 to 400 passes 600 on to percentOf, and a rise adds no
    // damage.
    if (currentHp < previousHp)
        run.damage +=
            static_cast<double>(RunScore::percentOf(saturatingInt<int64_t>(previousHp - currentHp), damageRatio));
    // An equal score is announced too, with a change of 0, unlike in setMaxChain, where only a
    // rise is.
    if (getRawScore() >= before)
        announceChangeFrom(before);
}

void BikeScore::setMaxChain(int chain)
{
    const int64_t before = getRawScore();
    run.maxChain = chain;
    if (getRawScore() > before)
        announceChangeFrom(before);
}

void BikeScore::announceChangeFrom(int64_t rawBefore) const
{
    // A frozen score no longer changes for the listener, even though the run can still take new
    // values.
    if (onChanged && !scoreFrozen)
        onChanged(static_cast<float>(getRawScore() - rawBefore), static_cast<float>(getRawScore()));
}

void BikeScore::freezeScore()
{
    // This also holds for a run restored after its freeze: scoreFrozen comes from the record, and
    // the saved numbers stay.
    if (scoreFrozen)
        return;

    // One snapshot serves all the values below, so the time bonus, the final score and the clear
    // time belong to the same moment.
    const RunScore now = getRunAsOfNow();
    frozen = {
        .rawScore = now.getRawScore(),
        .damage = saturatingInt<int64_t>(now.damage),
        .finalScore = now.getFinalScore(),
        .difficultyBonus = now.getDifficultyBonus(),
        .clearTimeBonus = now.getClearTimeBonus(),
        .noMissBonus = now.getNoMissBonus(),
        .noDamageBonus = now.getNoDamageBonus(),
        .clearTime = now.clearSeconds,
        .maxChain = now.maxChain,
    };
    scoreFrozen = true;
}

}
