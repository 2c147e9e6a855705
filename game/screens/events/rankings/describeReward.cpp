/*
 * Flattens a reward's row into lines that a list can show. Both public lists go through
 * `describeReward`, which puts the coins first, in the order it is given, then units, then
 * tickets; they differ in that order and in the bike skin that only scores add.
 */
#include "game/screens/events/rankings/describeReward.h"

#include "game/master/events/rankings/RewardDescriptionMaster.h"

namespace korvan {

namespace {

using enum RewardLine::Kind;

// Spares the lookup for things that have no description.
std::string describe(const std::string& id)
{
    return id.empty() ? "" : RewardDescriptionMaster::getDescriptionFromId(id);
}

void appendCoins(std::vector<RewardLine>& lines, const rows::RankingReward& row, RewardLine::Kind kind)
{
    switch (kind) {
    case SC1: return RewardLine::append(lines, SC1, row.sc1(), describe(row.sc1_description_id()));
    case SC2: return RewardLine::append(lines, SC2, row.sc2(), describe(row.sc2_description_id()));
    case HC: return RewardLine::append(lines, HC, row.hc(), describe(row.hc_description_id()));
    // Quest keys land here, as the only other kind the lists below pass. A new kind needs its own
    // case, or it would show the amount of quest keys.
    default: return RewardLine::append(lines, kind, row.quest_key(), describe(row.quest_key_description_id()));
    }
}

std::vector<RewardLine> describeReward(const RankingRewardRow& reward, std::initializer_list<RewardLine::Kind> coins)
{
    const rows::RankingReward row = reward.getRow();
    std::vector<RewardLine> lines;
    for (const RewardLine::Kind kind : coins)
        appendCoins(lines, row, kind);
    for (const auto unit : row.units())
        RewardLine::append(lines, UNIT, unit.count(), describe(unit.description_id()), unit.unit_master_id());
    for (const auto ticket : row.tickets())
        RewardLine::append(
            lines, GACHA_TICKET, ticket.count(), describe(ticket.description_id()), ticket.gacha_ticket_master_id());
    return lines;
}

}

std::vector<RewardLine> describeScoreReward(const RankingRewardRow& reward)
{
    auto lines = describeReward(reward, { SC1, SC2, QUEST_KEY, HC });
    const rows::RankingReward row = reward.getRow();
    // An empty id means that no skin is given; the row has no amount for it, so it counts as one.
    if (const std::string skin = row.bike_skin_master_id(); !skin.empty())
        RewardLine::append(lines, BIKE_SKIN, 1, describe(row.bike_skin_description_id()), skin);
    return lines;
}

std::vector<RewardLine> describeRankReward(const RankingRewardRow& reward)
{
    return describeReward(reward, { SC1, SC2, HC, QUEST_KEY });
}

void addRewardAssets(AssetNames& files, const RankingRewardRow& reward)
{
    // The score's list names everything the rank's does and the skin besides, so it covers the
    // pictures of both.
    for (const RewardLine& line : describeScoreReward(reward))
        files.insert(line.imagePath);
}

}
