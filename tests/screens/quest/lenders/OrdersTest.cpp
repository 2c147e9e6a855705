/*
 * Checks how lenders are sorted and filtered and how their time left is told, on lists built by
 * hand and without opening the screens that show them. fourLenders() gives a fresh list,
 * FriendFilter and FriendSort change it in place, and initials() turns the result into a short
 * word to compare.
 */
#include "game/master/quests/QuestMaster.h"
#include "game/screens/quest/lenders/SupporterRow.h"
#include "game/screens/social/FriendFilter.h"
#include "game/screens/social/FriendSort.h"
#include "game/userdata/friends/Friend.h"
#include "game/userdata/friends/StrongSupporter.h"
#include "game/userdata/friends/Supporter.h"
#include "game/userdata/quests/QuestSupporter.h"
#include "tests/support/Masters.h"
#include "tests/support/Screen.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

namespace {

using namespace korvan;
using namespace support;

using Lender = std::shared_ptr<QuestSupporter>;
using Filter = FriendBoxFilterType;
using Sort = FriendBoxSortType;

constexpr RentalUnitType SLOT = RentalUnitType::FREE;

// Ann and Bob are friends, and Ann is a favourite. The units: Ember (fire, 3 stars, race 1), Otto (water, 4, race 2),
// Moss (forest, 4, race 3) and Luna (dark, 3, race 3).
template <class Source>
Lender lender(const char* name, int rank, int lastPlayed, int kind, int level, bool isFavorite = false)
{
    // Braces are doubled because fmt reads single ones as places to fill. A bool prints as true or
    // false, which is valid JSON without quotes. Only the free slot gets a unit, so a filter for
    // another slot leaves nobody.
    const auto row = parseJson(fmt::format(
        R"({{ "id": "{0}", "name": "{0}", "level": {1}, "last_accessed_at": "{2}", "favorite": {5},
              "rental_unit": {{ "rental_unit_free": {{ "a": "{0}", "g": "{3}", "b": {4}, "c": 1 }} }} }})",
        name, rank, lastPlayed, kind, level, isFavorite));
    return std::make_shared<QuestSupporter>(Source::create(row.get()));
}

// They come as D, B, C, A, an order that no sort below yields but type 14, so an untouched list
// can't pass for a sorted one.
std::vector<Lender> fourLenders()
{
    return {
        lender<Supporter>("Dot", 20, 300, 5, 20),
        lender<Friend>("Bob", 5, 50, 7, 5),
        lender<Supporter>("Cid", 5, 200, 8, 30),
        lender<Friend>("Ann", 9, 100, 1, 10, true),
    };
}

std::string initials(const std::vector<Lender>& lenders)
{
    std::string letters;
    for (const auto& each : lenders)
        letters += each->getName().front();
    return letters;
}

class Orders : public testing::Test {
protected:
    Screen screen;
};

}

TEST_F(Orders, SupportersStandByTheirKeyAndThenByName)
{
    // By rank Dot has 20 and Ann 9, while Bob and Cid share 5 and stand by name: DABC. Reversed is
    // that word read backwards, ties included: CBAD. Type 14 leaves the order of fourLenders(),
    // and reversed turns it round.
    const struct {
        Sort type;
        const char* order;
        const char* reversed;
    } CASES[] = {
        { Sort::FAVORITE, "ABCD", "DCBA" },
        { Sort::PLAY, "DCAB", "BACD" },
        { Sort::RARITY, "BCAD", "DACB" },
        { Sort::COST, "BCAD", "DACB" },
        { Sort::ELEMENT, "ABCD", "DCBA" },
        { Sort::LEVEL, "CDAB", "BADC" },
        { Sort::REG, "ABCD", "DCBA" },
        { Sort::RANK, "DABC", "CBAD" },
        { Sort::SKILL, "ABDC", "CDBA" },
        { Sort(14), "DBCA", "ACBD" },
    };
    for (const auto& [type, order, reversed] : CASES) {
        auto lenders = fourLenders();
        FriendSort::sort(lenders, SLOT, type, false);
        EXPECT_EQ(initials(lenders), order) << int(type);
        // Built anew, since the first sort has changed the list and its order could hide what the
        // second one does.
        lenders = fourLenders();
        FriendSort::sort(lenders, SLOT, type, true);
        EXPECT_EQ(initials(lenders), reversed) << int(type);
    }
}

TEST_F(Orders, FiltersOfOneGroupWidenTheListAndGroupsNarrowIt)
{
    // Water or fire leaves Bob and Ann; with four stars added only Bob fits both groups, for Ember
    // has three. Seven stars alone fit nobody, but three stars beside them bring in Dot and Ann.
    // Those who stay keep their order.
    const std::pair<FriendFilter::Types, const char*> CASES[] = {
        { {}, "DBCA" },
        { { Filter::FAVORITE }, "A" },
        { { Filter::ELEMENT_WATER, Filter::ELEMENT_FIRE }, "BA" },
        { { Filter::ELEMENT_WATER, Filter::ELEMENT_FIRE, Filter::RARE4 }, "B" },
        { { Filter::RARE7 }, "" },
        { { Filter::RARE7, Filter::RARE3 }, "DA" },
        { { Filter::RACE_ID3 }, "DC" },
        { { Filter(19) }, "DBCA" },
    };
    for (const auto& [types, left] : CASES) {
        auto lenders = fourLenders();
        FriendFilter::filter(lenders, types, SLOT, nullptr, nullptr);
        EXPECT_EQ(initials(lenders), left) << testing::PrintToString(types.size());
    }
    auto lenders = fourLenders();
    FriendFilter::filter(lenders, {}, RentalUnitType::FIRE, nullptr, nullptr);
    EXPECT_TRUE(lenders.empty()) << "nobody lends in that slot";
}

TEST_F(Orders, AStrongSupporterHeadsTheListWhateverIsAskedFor)
{
    auto lenders = fourLenders();
    const auto quest = QuestMaster::get("20405");
    const auto strong = StrongSupporter::get(quest->getStrongSupporterMasterId());
    // It joins at the end and must still outlast a filter for favourites, which leaves Ann beside
    // it, and then stand before her.
    lenders.push_back(std::make_shared<QuestSupporter>(strong));
    FriendFilter::filter(lenders, { Filter::FAVORITE }, SLOT, nullptr, nullptr);
    FriendSort::sort(lenders, SLOT, Sort::REG, false);
    ASSERT_EQ(lenders.size(), 2u);
    EXPECT_TRUE(lenders.front()->isStrongSupporter());
}

// Of Ember, who costs 4.
TEST_F(Orders, AQuestsRulesKeepUnitsOutThatCouldNeverRide)
{
    // Rule 7 bars a unit whose cost reaches its number: with 4 Ember stays out, with 5 she gets
    // in. Rule 21 with the same 4 lets her in.
    const struct {
        int rule;
        const char* terms;
        bool mayRide;
    } CASES[] = {
        { 1, "\"2\"", false },
        { 7, "4", false },
        { 7, "5", true },
        { 21, "4", true },
        { 8, "1", false },
        { 8, "2", true },
        { 10, "\"2\"", false },
        { 10, "\"1\"", true },
        { 15, "10", false },
        { 15, "90000", true },
        { 2, "9", true },
    };
    for (const auto& [rule, terms, mayRide] : CASES) {
        // Terms that open with a quote go into deck_rule_string_values, the others into
        // deck_rule_values.
        const char* list = terms[0] == '"' ? "string_" : "";
        Masters::put("deck_rule",
            fmt::format(R"([{{ "id": "r", "deck_rule_type": "{}", "deck_rule_{}values": [{}] }}])", rule, list, terms));
        Masters::put("quest", R"([{ "id": "1", "deck_rule_master_id": "r" }])");
        std::vector<Lender> lenders{ lender<Friend>("Ann", 9, 100, 1, 10) };
        FriendFilter::filter(lenders, {}, SLOT, QuestMaster::get("1"), nullptr);
        EXPECT_EQ(!lenders.empty(), mayRide) << rule << ' ' << terms;
    }
}

TEST_F(Orders, TheTimeLeftIsToldInHoursAndThenInMinutes)
{
    // Whole units are told, rounded down: 3599 seconds are 59 minutes, and 75660, a minute over 21
    // hours, are 21 h. Below a minute it says 1 and not 0, and 0 seconds give no text.
    const std::pair<long, const char*> CASES[] = {
        { 0, "" },
        { 30, "1 min left" },
        { 3599, "59 min left" },
        { 3600, "1 h left" },
        { 75660, "21 h left" },
    };
    for (const auto& [seconds, text] : CASES)
        EXPECT_EQ(SupporterRow::getRemainTime(seconds), text);
}
