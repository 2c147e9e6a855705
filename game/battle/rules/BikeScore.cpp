#include "game/battle/rules/BikeScore.h"

#include "game/battle/rules/BikeState.h"
#include "game/master/events/rankings/RankingChainBonusMaster.h"
#include "game/master/events/rankings/RankingMaster.h"
#include "game/master/quests/difficulty/QuestDifficultyChainBonusMaster.h"
#include "game/master/quests/difficulty/QuestDifficultyScoreMaster.h"
#include "game/userdata/events/RankingDetail.h"

namespace korvan {

const std::array<BikeScore::FrozenKey, 7> BikeScore::FROZEN_KEYS = { {
    { "frozenRawScore", &Frozen::rawScore },
    { "frozenFinalScore", &Frozen::finalScore },
    { "frozenDifficultyBonus", &Frozen::difficultyBonus },
    { "frozenClearTimeBonus", &Frozen::clearTimeBonus },
    { "frozenNoMissBonus", &Frozen::noMissBonus },
    { "frozenNoDamageBonus", &Frozen::noDamageBonus },
    { "frozenDamage", &Frozen::damage },
} };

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
    questId = saved.text("questId");
    difficulty = saved.integer("difficulty");
    readRates();

    run.damage = saved.number("damage");
    run.maxChain = saved.integer("maxChain");
    run.damageReceived = saved.flag("damageReceived");
    run.mistake = saved.flag("mistake");
    run.gaveUp = saved.flag("gaveUp");
    scoreFrozen = saved.flag("scoreFrozen");
    for (auto [key, value] : FROZEN_KEYS)
        frozen.*value = readScore(saved.value(key));
    frozen.clearTime = saved.number("frozenClearTime");
    frozen.maxChain = saved.integer("frozenMaxChain");
}

JsonPtr BikeScore::toJson() const
{
    JsonPtr saved = json::object({
        { "questId", questId },
        { "damageReceived", run.damageReceived },
        { "mistake", run.mistake },
        { "damage", run.damage },
        { "difficulty", difficulty },
        { "maxChain", run.maxChain },
        { "scoreFrozen", scoreFrozen },
        { "gaveUp", run.gaveUp },
        { "frozenClearTime", frozen.clearTime },
        { "frozenMaxChain", frozen.maxChain },
    });
    for (auto [key, value] : FROZEN_KEYS)
        json::set(saved, key, frozen.*value);
    if (ranking)
        json::set(saved, "ranking", ranking->getId());
    if (scoreMaster)
        json::set(saved, "scoreMaster", scoreMaster->getId());
    return saved;
}

void BikeScore::readRates()
{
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
    if (difficulty < 1)
        rates.timeBonus = ranking->getTimeBonusCurve();
    else if (level)
        rates.timeBonus = level->getTimeBonusCurve();
    return rates;
}

RunScore BikeScore::getRunAsOfNow() const
{
    RunScore now = run;
    now.clearSeconds = state->getTotalPlayTime();
    return now;
}

void BikeScore::updateEnemyHp(float previousHp, float currentHp)
{
    const int64_t before = getRawScore();
    if (currentHp < previousHp)
        run.damage +=
            static_cast<double>(RunScore::percentOf(saturatingInt<int64_t>(previousHp - currentHp), damageRatio));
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
    if (onChanged && !scoreFrozen)
        onChanged(static_cast<float>(getRawScore() - rawBefore), static_cast<float>(getRawScore()));
}

void BikeScore::freezeScore()
{
    if (scoreFrozen)
        return;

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
