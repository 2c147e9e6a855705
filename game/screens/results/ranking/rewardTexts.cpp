/*
 * Turns ranking reward rows into lines of news, row by row: first the currencies, then units,
 * tickets and the skin. The lines pass through one helper that drops an empty gain, so a missing
 * name leaves no line behind.
 */
#include "game/screens/results/ranking/rewardTexts.h"

#include "game/base/CurrencyUtil.h"
#include "game/base/StringResource.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/master/gacha/GachaTicketMaster.h"
#include "game/master/units/UnitMaster.h"

namespace korvan {

namespace {

constexpr int ANNOUNCED = 1; // also where nothing is said

}

std::vector<std::string> getRewardStrings(const std::vector<std::shared_ptr<RankingRewardRow>>& rewards)
{
    std::vector<std::string> texts;
    for (const auto& reward : rewards) {
        const rows::RankingReward row = reward->getRow();
        const auto announce = [&](const char* key, const std::string& gain) {
            if (!gain.empty())
                texts.push_back(tableText(key, row.border(), gain));
        };
        // An amount of 0 or less stops here, before it is formatted; otherwise it would be
        // announced as a gain of nothing. The formatters' flag for a capped amount isn't wanted,
        // hence the null.
        const auto announceAmount = [&](const char* key, int64_t amount, auto format) {
            if (amount > 0)
                announce(key, format(static_cast<int>(amount), nullptr));
        };
        // Rows with 0 or 1 count. Another value, 2 for example, leaves out the whole row with its
        // units, tickets and skin.
        if (row.value_1() != 0 && row.value_1() != ANNOUNCED)
            continue;
        announceAmount("bike_bike_ranking_reward_hc", row.hc(), CurrencyUtil::getFormatedHc);
        announceAmount("bike_bike_ranking_reward_sc1", row.sc1(), CurrencyUtil::getFormatedSc1);
        announceAmount("bike_bike_ranking_reward_sc2", row.sc2(), CurrencyUtil::getFormatedSc2);
        announceAmount("bike_bike_ranking_reward_key", row.quest_key(), CurrencyUtil::getFormatedKey);
        for (const auto entry : row.units())
            announce("bike_bike_ranking_reward_unit", rows::Unit::find(entry.unit_master_id()).name());
        for (const auto entry : row.tickets())
            announce(
                "bike_bike_ranking_reward_unit", GachaTicketMaster::get(entry.gacha_ticket_master_id())->getName());
        announce("bike_bike_ranking_reward_skin", rows::BikeSkin::find(row.bike_skin_master_id()).name());
    }
    return texts;
}

}
