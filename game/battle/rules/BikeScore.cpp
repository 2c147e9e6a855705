#include "game/battle/rules/BikeScore.h"

#include "game/battle/rules/BikeState.h"
#include "game/master/events/rankings/RankingChainBonusMaster.h"
#include "game/master/events/rankings/RankingMaster.h"
#include "game/master/quests/difficulty/QuestDifficultyChainBonusMaster.h"
#include "game/master/quests/difficulty/QuestDifficultyScoreMaster.h"
#include "game/userdata/events/RankingDetail.h"

#include <algorithm>

namespace korvan {

namespace {

constexpr int CHAIN_CAP = 100;

int64_t percentOf(int64_t amount, int percent)
{
    return saturatingInt<int64_t>(static_cast<double>(amount) * (percent / 100.0));
}

}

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

    damage = saved.number("damage");
    maxChain = saved.integer("maxChain");
    damageReceived = saved.flag("damageReceived");
    mistake = saved.flag("mistake");
    gaveUp = saved.flag("gaveUp");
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
        { "damageReceived", damageReceived },
        { "mistake", mistake },
        { "damage", damage },
        { "difficulty", difficulty },
        { "maxChain", maxChain },
        { "scoreFrozen", scoreFrozen },
        { "gaveUp", gaveUp },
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
    const auto ratesOf = [](const auto& master, const auto& chainBonus) {
        return Rates{ chainBonus ? chainBonus->getValue() : 0, master->getDamageBonusRatio(),
            master->getNoMissBonusRatio(), master->getNoDamageBonusRatio() };
    };
    if (ranking)
        rates = ratesOf(ranking, RankingChainBonusMaster::get(questId));
    else if (scoreMaster)
        rates = ratesOf(scoreMaster, QuestDifficultyChainBonusMaster::get(questId));
}

void BikeScore::updateEnemyHp(float previousHp, float currentHp)
{
    const int64_t before = getRawScore();
    if (currentHp < previousHp)
        damage += static_cast<double>(percentOf(saturatingInt<int64_t>(previousHp - currentHp), rates.damageRatio));
    if (getRawScore() >= before)
        announceChangeFrom(before);
}

void BikeScore::setMaxChain(int chain)
{
    const int64_t before = getRawScore();
    maxChain = chain;
    if (getRawScore() > before)
        announceChangeFrom(before);
}

void BikeScore::announceChangeFrom(int64_t rawBefore) const
{
    if (onChanged && !scoreFrozen)
        onChanged(static_cast<float>(getRawScore() - rawBefore), static_cast<float>(getRawScore()));
}

int64_t BikeScore::getRawScore() const
{
    if (scoreFrozen)
        return frozen.rawScore;
    const int64_t links = std::clamp(maxChain, 0, CHAIN_CAP);
    return saturatingInt<int64_t>(damage + static_cast<double>(rates.chainValue * (links * (links + 1) / 2)));
}

int64_t BikeScore::getDifficultyBonus() const
{
    if (scoreFrozen || gaveUp)
        return frozen.difficultyBonus;
    if (!ranking)
        return scoreMaster ? scoreMaster->getBonusPoint() : 0;

    const auto levels = ranking->getRankingDifficulty();
    const bool isAdjustable = std::ranges::count(ranking->getDifficultyAdjustableQuestIds(), questId) > 0;
    return levels && isAdjustable ? levels->getBonusPointBy(difficulty) : 0;
}

int64_t BikeScore::getClearTimeBonus() const
{
    if (scoreFrozen || gaveUp)
        return frozen.clearTimeBonus;

    const float seconds = state->getTotalPlayTime();
    if (!ranking)
        return scoreMaster ? scoreMaster->getTimeBonus(seconds, getRawScore()) : 0;
    if (difficulty < 1)
        return ranking->getTimeBonus(seconds, getRawScore());
    const auto levels = ranking->getRankingDifficulty();
    return levels ? levels->getTimeBonusByDifficulty(difficulty, seconds, getRawScore()) : 0;
}

int64_t BikeScore::getNoMissBonus() const
{
    return scoreFrozen || gaveUp || mistake ? frozen.noMissBonus : percentOf(getRawScore(), rates.noMissRatio);
}

int64_t BikeScore::getNoDamageBonus() const
{
    return scoreFrozen || gaveUp || damageReceived ? frozen.noDamageBonus
                                                   : percentOf(getRawScore(), rates.noDamageRatio);
}

int64_t BikeScore::getFinalScore() const
{
    if (scoreFrozen)
        return frozen.finalScore;
    return getRawScore() + getDifficultyBonus() + getClearTimeBonus() + getNoMissBonus() + getNoDamageBonus();
}

void BikeScore::freezeScore()
{
    if (scoreFrozen)
        return;

    frozen = {
        .rawScore = getRawScore(),
        .damage = saturatingInt<int64_t>(damage),
        .finalScore = getFinalScore(),
        .difficultyBonus = getDifficultyBonus(),
        .clearTimeBonus = getClearTimeBonus(),
        .noMissBonus = getNoMissBonus(),
        .noDamageBonus = getNoDamageBonus(),
        .clearTime = state->getTotalPlayTime(),
        .maxChain = maxChain,
    };
    scoreFrozen = true;
}

}
