/*
 * Keeps the parts of the tally that need more than a plain setter. A mistake or damage is noted in
 * the tally first and then passed to the score, if there is one. The score comes from startScore
 * for a new run or from restoreScore for a saved one, and both give it the same listener, which
 * queues changes for getScoreChanges. At the run's end the request is filled from the score and
 * from the ranking group that startScore looked up.
 */
#include "game/battle/rules/state/RunTally.h"

#include "game/base/saturatingInt.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeScore.h"
#include "game/battle/rules/BikeState.h"
#include "game/master/events/rankings/RankingMaster.h"
#include "game/master/quests/difficulty/QuestDifficultyDetailMaster.h"
#include "game/master/quests/difficulty/QuestDifficultyScoreMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/events/RankingDetail.h"

#include <algorithm>

namespace korvan {

void RunTally::addTotalDamage(int damage)
{
    // The sum is made in double, which holds any sum of two ints exactly: 2147483647 + 1 reaches
    // saturatingInt as 2147483648 and not as a signed overflow.
    totalDamage = saturatingInt(static_cast<double>(totalDamage) + damage);
}

void RunTally::countFall()
{
    ++fallCount;
    noteMistake();
}

void RunTally::countCollision()
{
    ++collisionCount;
    noteMistake();
}

void RunTally::noteMistake()
{
    if (bikeScore)
        bikeScore->setMistake(true);
}

void RunTally::noteDamageReceived()
{
    damageRecieved = true;
    if (bikeScore)
        bikeScore->setDamageReceived(true);
}

int RunTally::getTotalSphereCount(Element element) const
{
    // An element that was never counted has no entry and gives 0. operator[] would insert one, and
    // a const map does not allow it.
    const auto found = totalSphereCounts.find(element);
    return found == totalSphereCounts.end() ? 0 : found->second;
}

void RunTally::pushUsedSkillList(const std::string& skillId)
{
    // Keeps the order of first use: A, B, A leaves A, B.
    if (std::ranges::count(usedSkillList, skillId) == 0)
        usedSkillList.push_back(skillId);
}

void RunTally::loadDeathPartyLapTimes()
{
    // Without a duel or a rival's data, the former list stays as it is.
    const auto duel = UserData::getInstance()->getDeathPartyCurrent();
    if (const auto rival = duel ? duel->getOtherActionParams() : nullptr)
        deathPartyLapTimes = rival->getDefeatEnemyLapTimes();
}

std::function<void(float, float)> RunTally::listenToScore()
{
    // Holds a bare `this`, so the tally must stay where it is for as long as the score may call
    // the listener.
    return [this](float change, float score) {
        scoreChanges.emplace_back(saturatingInt<int64_t>(change), saturatingInt<int64_t>(score));
    };
}

void RunTally::startScore(const BikeState& run)
{
    const BikeQuest& quest = *run.getQuest();
    const auto keepScoreBy = [&](const auto& master) {
        bikeScore =
            std::make_shared<BikeScore>(master, quest.getQuestId(), quest.getDifficulty(), &run, listenToScore());
    };
    // Looked up for a duel only. A ranking quest takes precedence below, and a quest that is
    // neither ranked nor scored by its duel level gets no score here.
    const auto duelLevel = run.isDeathParty() ? quest.getQuestDifficultyDetail() : nullptr;
    if (quest.isRankingQuest()) {
        keepScoreBy(quest.getRankingMaster());
        // A player without a row gets an empty group, for which setRankingParameter sends no
        // group_id.
        const auto own = RankingDetail::get(quest.getRankingMaster()->getId(), UserData::getInstance()->getID());
        rankingGroup = own ? own->getGroupId() : "";
    } else if (duelLevel && !duelLevel->getScoreMasterId().empty()) {
        keepScoreBy(QuestDifficultyScoreMaster::get(duelLevel->getScoreMasterId()));
    }
}

void RunTally::restoreScore(json_t* saved, const BikeState& run)
{
    bikeScore = std::make_shared<BikeScore>(saved, &run, listenToScore());
    // Queues the restored total, so that the next getScoreChanges reports it. The -1 stands where
    // the size of a change would.
    scoreChanges.emplace_back(-1, bikeScore->getRawScore());
}

void RunTally::setRankingParameter(
    const std::shared_ptr<GameServerRequest>& request, const std::shared_ptr<RankingMaster>&) const
{
    // The second argument is not read there, so null will do.
    setScoreParameter(request, nullptr);
    if (!rankingGroup.empty())
        request->addParam("group_id", rankingGroup);
}

void RunTally::setScoreParameter(
    const std::shared_ptr<GameServerRequest>& request, const std::shared_ptr<QuestDifficultyScoreMaster>&) const
{
    // A run without a score adds nothing to the request.
    if (!bikeScore)
        return;

    const JsonPtr report = json::object({
        { "total_damage", bikeScore->getFrozenDamage() },
        { "difficulty", bikeScore->getDifficulty() },
        { "max_chain", bikeScore->getFrozenMaxChain() },
        { "clear_time", saturatingInt(bikeScore->getFrozenClearTime()) },
        { "has_no_damage", !bikeScore->getDamageReceived() },
        { "has_no_miss", !bikeScore->getMistake() },
        { "has_retried", bikeScore->getGaveUp() },
    });
    request->addParam("score", report);
}

}
