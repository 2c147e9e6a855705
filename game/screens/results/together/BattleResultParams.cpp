/*
 * Gathers from the battle's result manager what the screens of a shared run show, as one object
 * that is read-only once it is handed out. The local rider is put first, and scores, rewards and
 * partners are then collected in the order of the riders. The screens rely on that order, and ask
 * getLeader and getSkin for what belongs to a single rider.
 */
#include "game/screens/results/together/BattleResultParams.h"

#include "game/battle/rules/BattleResultManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/formulas/damageRank.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/master/quests/QuestMaster.h"
#include "game/userdata/quests/QuestReward.h"

#include <algorithm>

namespace korvan {

namespace {

BattleResultParams::Scores rankScores(
    const BattleResultManager& battle, const std::vector<BattleResultParams::Rider>& riders)
{
    BattleResultParams::Scores scores;
    // Going rider by rider puts the scores in the riders' order, whatever order the battle keeps
    // them in, and leaves out those of anyone not listed.
    for (const auto& rider : riders) {
        std::ranges::copy_if(battle.getMultiScores(), std::back_inserter(scores),
            [&](const auto& score) { return score->playerNr == rider->getPlayerNr(); });
    }
    // A pass of its own, because a rank depends on the complete list.
    for (const auto& score : scores)
        score->damageRank = getTotalDamageRank(scores, score->playerNr);
    return scores;
}

FriendInfoParams describe(const BattleResultUser& rider, const BattleResultManager& battle)
{
    FriendInfoParams partner{ rider.getUserID(), rider.getUserName(), rider.getUserLevel(),
        BattleResultParams::getLeader(rider) };
    partner.isFirstContact = std::ranges::count(battle.getFirstContactIds(), partner.id) > 0;
    // A partner without an entry keeps the initial sum; with several entries, the last one counts.
    for (const auto& [userId, sc2] : battle.getSupportersSc2()) {
        if (userId == partner.id)
            partner.sc2 = sc2;
    }
    return partner;
}

}

std::shared_ptr<const BattleResultParams> BattleResultParams::gather(const SharedResult& run)
{
    const BattleResultManager& battle = *BattleResultManager::getInstance();
    // Without a local rider there is no result to gather, and the caller gets null.
    if (!battle.getLocalResultUser())
        return nullptr;

    auto params = std::make_shared<BattleResultParams>();
    params->run = run;
    params->riders = battle.getResultUsers();
    // The first place marks the local rider: the loop below uses it to keep the player out of the
    // partners.
    params->riders.insert(params->riders.begin(), battle.getLocalResultUser());
    params->scores = rankScores(battle, params->riders);
    for (const auto& rider : params->riders) {
        // Only rewards of the shared kind are taken. Their order by rider is what lets the reward
        // layer treat neighbouring boxes as one turn.
        std::ranges::copy_if(battle.getQuestRewards(), std::back_inserter(params->rewards),
            [&](const auto& reward) { return reward->getIsMulti() && reward->getPlayerNr() == rider->getPlayerNr(); });
        // A user id that occurs twice makes only one partner.
        const bool isListed = std::ranges::count(params->partners, rider->getUserID(), &FriendInfoParams::id) > 0;
        if (rider != params->riders.front() && !isListed)
            params->partners.push_back(describe(*rider, battle));
    }
    // This needs the finished list of partners. If one supporter brought 5 and is a partner, and
    // another brought 3 and is not, only the 3 is added here.
    for (const auto& [userId, sc2] : battle.getSupportersSc2())
        params->sc2OfGone += std::ranges::count(params->partners, userId, &FriendInfoParams::id) == 0 ? sc2 : 0;
    params->firstContacts = static_cast<int>(battle.getFirstContactIds().size());
    // Only the first bonus is read, and without one assistHc keeps its initial value.
    if (!battle.getAssistBonuses().empty())
        params->assistHc = std::get<int>(battle.getAssistBonuses().front());
    return params;
}

std::shared_ptr<Unit2> BattleResultParams::getLeader(const BattleResultUser& rider)
{
    // Null for a rider without a bike unit, so callers have to allow for it.
    return rider.getBikeUnit() ? rider.getBikeUnit()->getUnit() : nullptr;
}

// A quest may put everybody on the same bike.
std::shared_ptr<BikeSkinMaster> BattleResultParams::getSkin(const BattleResultUser& rider) const
{
    if (const auto fixed = getNamed<BikeSkinMaster>(run.quest->getQuestMaster()->getFixedBikeSkinMasterId()))
        return fixed;
    // A skin with an empty id counts as none, and the rider is then shown on the local rider's
    // bike.
    const auto& skin = rider.getBikeSkin();
    return skin && !skin->getId().empty() ? skin : getLocalRider().getBikeSkin();
}

}
