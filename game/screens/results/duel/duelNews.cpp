/*
 * Puts the outcome of a duel into lines of text for the player. getDuelNews picks the silver line
 * from WON or LOST by two things, the way the silver goes and how the loser has lost. Gold comes
 * before it, a tie after it. The rewards of a grade come last, through addReward, and only for a
 * winner when one of the two grades has gone up. Nothing here keeps state or changes the records.
 */
#include "game/screens/results/duel/duelNews.h"

#include "game/base/StringResource.h"
#include "game/master/duels/grades/DeathPartyGradeRewardMaster.h"
#include "game/userdata/duels/DeathPartyCurrent.h"

#include <span>

namespace korvan {

namespace {

using Silver = DuelVerdict::Silver;

// For one way of the silver, by how the loser has lost. A result of -1 stands for any.
struct Line {
    Silver silver;
    int loserResult;
    const char* key;
};

constexpr int ANY = -1;

constexpr Line WON[] = {
    { Silver::GET_ONE, DuelRecords::LOSE, "death_Death_Party_Result_Win" },
    { Silver::GET_ONE, DuelRecords::TIME_UP, "death_Death_Party_Result_Win_Timeup" },
    { Silver::GET_ONE, DuelRecords::GAVE_UP, "death_Death_Party_Result_Win_Giveup" },
    { Silver::GET_PIECE, DuelRecords::CLOSED, "death_Death_Party_Result_Win_Unopened" },
    { Silver::GET_PIECE, DuelRecords::DECLINED, "death_Death_Party_Result_Win_Rejected" },
    { Silver::SNATCH, ANY, "death_Death_Party_Result_Win" },
    { Silver::REVERSE, ANY, "death_Death_Party_Result_Win_Reverse" },
};

// No row has GET_PIECE, so a loser of that kind gets no silver line. SNATCH is listed result by
// result instead of with ANY, so other results stay silent here too.
constexpr Line LOST[] = {
    { Silver::GET_ONE, DuelRecords::LOSE, "death_Death_Party_Result_Lose" },
    { Silver::GET_ONE, DuelRecords::TIME_UP, "death_Death_Party_Result_Lose_Timeup" },
    { Silver::GET_ONE, DuelRecords::GAVE_UP, "death_Death_Party_Result_Lose_Giveup" },
    { Silver::SNATCH, DuelRecords::LOSE, "death_Death_Party_Result_Snatch_Lose" },
    { Silver::SNATCH, DuelRecords::TIME_UP, "death_Death_Party_Result_Snatch_Lose" },
    { Silver::SNATCH, DuelRecords::GAVE_UP, "death_Death_Party_Result_Snatch_Lose" },
    { Silver::REVERSE, ANY, "death_Death_Party_Result_Lose_Reverse" },
};

void addReward(std::vector<std::string>& news, const DeathPartyGradeRewardMaster& reward)
{
    // An amount of zero or less gives no line, so a reward shows just what it really holds.
    const auto addAmount = [&](const char* key, int amount) {
        if (amount > 0)
            news.push_back(tableText(key, amount));
    };
    addAmount("death_Death_Party_Result_Grade_Reward_sc1", reward.getSc1());
    addAmount("death_Death_Party_Result_Grade_Reward_sc2", reward.getSc2());
    addAmount("death_Death_Party_Result_Grade_Reward_quest_open_key", reward.getQuestOpenKey());
    addAmount("death_Death_Party_Result_Grade_Reward_hc", reward.getHc());

    // Generic, because tickets and units have different master types. An entry whose master is not
    // found is passed over.
    const auto addNamed = [&](const auto& item) {
        if (item)
            news.push_back(tableText("death_Death_Party_Result_Grade_Reward_Unit", item->getName()));
    };
    for (const auto& ticket : reward.getGachaTickets())
        addNamed(ticket->getGachaTicketMaster());
    for (const auto& unit : reward.getUnits())
        addNamed(unit->getUnitMaster());
}

}

std::vector<std::string> getDuelNews(
    const DuelRecords& duel, const DuelVerdict& verdict, const std::vector<std::string>& rewardIds)
{
    const bool isWin = verdict.isWin;
    // Discarded silver replaces the whole news of a winner: gold and grade rewards are not told
    // either. A loser goes on to the usual lines.
    if (isWin && verdict.discardsSilver)
        return { tableText("death_Death_Party_Result_Discard_Silver") };

    std::vector<std::string> news;
    if (verdict.snatchesGold)
        news.push_back(tableText(isWin ? "death_Death_Party_Result_Win_Gold" : "death_Death_Party_Result_Lose_Gold"));
    const int loserResult = isWin ? duel.current->getOtherResult() : duel.current->getMyResult();
    for (const Line& line : isWin ? std::span<const Line>(WON) : std::span<const Line>(LOST)) {
        // No two rows of a table fit the same pair, so at most one line is added. A won SNATCH
        // with TIME_UP, for example, fits the ANY row alone.
        if (line.silver == verdict.silver && (line.loserResult == ANY || line.loserResult == loserResult))
            news.push_back(tableText(line.key, 1));
    }
    // Comes in addition to the silver line, not in its place.
    if (loserResult == DuelRecords::LOSE && duel.current->getMyScore() == duel.current->getOtherScore())
        news.push_back(tableText("death_Death_Party_Result_Tie"));
    if (!isWin || !(verdict.isUserGradeUp || verdict.isEnemyGradeUp))
        return news;
    for (const std::string& id : rewardIds) {
        if (const auto reward = getNamed<DeathPartyGradeRewardMaster>(id))
            addReward(news, *reward);
    }
    return news;
}

}
