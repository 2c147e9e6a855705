/*
 * Decides when a battle counts as over, and puts the rows of one tab in order. init sorts the
 * battles it is given, adds the hint row and passes all to the base class. The asset method reads
 * the user data instead and covers both tabs, whichever is open.
 */
#include "game/screens/raid/battles/RaidBattleListScrollLayer.h"

#include "game/screens/raid/shared/secondsUntil.h"
#include "game/userdata/raids/RaidBattle.h"
#include "game/userdata/raids/RaidRescue.h"

namespace korvan {

// With 500 HP left, a battle is over at 0 seconds but not at 1; with 0 HP it is over whatever the
// time.
bool isRaidOver(const RaidDataObject& battle)
{
    return battle.getHp() < 1 || secondsUntil(battle.getBattleExpiredAt()) <= 0;
}

void RaidBattleListScrollLayer::getRequiredContentAssets(AssetNames& files)
{
    if (const auto own = RaidBattle::get()) {
        for (const auto& battle : own->battleList)
            RaidBattleListContentNode::getRequiredContentAssets(files, *battle);
    }
    if (const auto calls = RaidRescue::get()) {
        for (const auto& battle : calls->rescueList)
            RaidBattleListContentNode::getRequiredContentAssets(files, *battle);
    }
}

bool RaidBattleListScrollLayer::init(const AssetToken& granted, const Items& battles, long time)
{
    if (!RaidListLayer::init(granted, Resources::Layout::RaidBattleListInfo))
        return false;
    listTime = time;
    if (battles.empty())
        return true;
    // The first element's type decides for the whole list, so the two kinds mustn't be mixed.
    // front() needs the check for an empty list above.
    const bool areOwn = std::dynamic_pointer_cast<RaidBattle::Battle>(battles.front()) != nullptr;
    Items rows = areOwn ? sortBattleList(battles) : sortRescueList(battles);
    // Added after the sorting, so that the hint stays last.
    rows.push_back(std::make_shared<RaidDataObject>());
    rows.back()->setIsDescription(true);
    setData(std::move(rows));
    return true;
}

// The times are compared as the texts that the server sends.
RaidBattleListScrollLayer::Items RaidBattleListScrollLayer::sortRescueList(Items calls)
{
    std::ranges::stable_sort(calls, {}, [](const auto& battle) { return battle->getBattleExpiredAt(); });
    return calls;
}

RaidBattleListScrollLayer::Items RaidBattleListScrollLayer::sortBattleList(Items battles)
{
    // Running battles that end at 10:00 and 09:00 and ended ones of 07:00 and 08:00 become 09:00,
    // 10:00, 08:00, 07:00.
    const auto firstOver =
        std::ranges::stable_partition(battles, [](const auto& battle) { return !isRaidOver(*battle); }).begin();
    const auto endOf = [](const auto& battle) { return battle->getBattleExpiredAt(); };
    std::ranges::stable_sort(battles.begin(), firstOver, std::ranges::less(), endOf);
    std::ranges::stable_sort(firstOver, battles.end(), std::ranges::greater(), endOf);
    return battles;
}

}
