/*
 * Times filtering a list of lenders by a quest and several switches, and sorting the whole list,
 * for two sort orders. The lenders are made once from JSON, and each round works on copies of that
 * list, because filter and sort both change the list they are given.
 */
#include "bench/Comparison.h"
#include "game/master/quests/QuestMaster.h"
#include "game/screens/social/FriendFilter.h"
#include "game/screens/social/FriendSort.h"
#include "game/userdata/friends/Friend.h"
#include "game/userdata/quests/QuestSupporter.h"
#include "tests/support/Screen.h"

namespace {

using namespace korvan;

constexpr double BUDGET = 0.001;
constexpr int LENDERS = 100;
constexpr int ROUNDS = 20;

std::vector<std::shared_ptr<QuestSupporter>> makeLenders()
{
    std::vector<std::shared_ptr<QuestSupporter>> lenders;
    for (int index = 0; index < LENDERS; ++index) {
        // 37 and 100 share no factor, so every id from 0 to 99 comes once but jumbled: 0, 37, 74,
        // 11. Each of the 20 kinds comes five times.
        const auto row = support::parseJson(fmt::format(
            R"({{ "id": "{0}", "name": "Rider {0}", "rental_unit": {{ "rental_unit_free": {{ "a": "1", "g": "{1}", "b": 20 }} }} }})",
            index * 37 % LENDERS, index % 20 + 1));
        lenders.push_back(std::make_shared<QuestSupporter>(Friend::create(row.get())));
    }
    return lenders;
}

}

MEASUREMENT(Lenders)
{
    support::Screen screen;
    const auto lenders = makeLenders();
    const FriendFilter::Types types{ FriendBoxFilterType::ELEMENT_FIRE, FriendBoxFilterType::ELEMENT_WATER,
        FriendBoxFilterType::ELEMENT_FOREST, FriendBoxFilterType::ELEMENT_LIGHT, FriendBoxFilterType::ELEMENT_DARK,
        FriendBoxFilterType::RARE4, FriendBoxFilterType::RARE3 };
    const auto quest = QuestMaster::get("20004"); // it has a rule
    for (const auto type : { FriendBoxSortType::ATTACK, FriendBoxSortType::RACE }) {
        const double seconds = bench::fastestOf(ROUNDS, [&] {
            auto shown = lenders;
            FriendFilter::filter(shown, types, RentalUnitType::FREE, quest, nullptr);
            // Filled up again, so that the sort gets all 100 and not just those the filter left.
            shown = lenders;
            FriendSort::sort(shown, RentalUnitType::FREE, type, false);
        });
        bench::limit(
            "Filtering 100 lenders by a quest's rule and seven switches, and sorting them all", seconds, BUDGET);
    }
}
