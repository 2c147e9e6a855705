/*
 * Checks which units of the player's box a deck rule marks as unfit for one slot of the current
 * deck. Each case writes a rule and a quest that refers to it into the master tables, builds a
 * checker with a supporter, and compares the ids it reports. The tables have to be written before
 * the quest is looked up. A second test sets an HP limit from the total that DeckInfoUtil works
 * out, so that both ways of counting must agree to the point.
 */
#include "game/battle/rules/decks/CyclicDeckRuleChecker.h"
#include "game/userdata/decks/Deck.h"
#include "game/userdata/friends/Friend.h"
#include "game/userdata/quests/QuestSupporter.h"
#include "tests/battle/rules/OfflineRun.h"

#include <fmt/ranges.h>
#include <gtest/gtest.h>

using namespace korvan;
using support::Masters;
using support::parseJson;

namespace {

// The starting party, and at home a second Otto, a second Moss and the dear Cinder.
struct DeckCandidates : testing::Test, support::OfflineRun {
    DeckCandidates()
    {
        for (const char* kind : { "2", "3", "16" })
            device.put(UserData::TYPE_UNIT, std::string("x") + kind,
                fmt::format(R"({{"a":"x{0}","g":"{0}","b":20,"c":1}})", kind));
    }

    static CyclicDeckRuleChecker withRule(int type, std::string_view terms)
    {
        // Terms that begin with a quote go into the column for strings, others into the one for
        // numbers. Empty terms make an empty list.
        Masters::put("deck_rule",
            fmt::format(R"([{{ "id": "r", "deck_rule_type": "{}", "deck_rule_{}values": [{}] }}])", type,
                terms.starts_with('"') ? "string_" : "", terms));
        Masters::put("quest", R"([{ "id": "1", "deck_rule_master_id": "r" }])");
        const auto row = parseJson(
            R"({"id":"77","leader_unit":{"g":"2"},"rental_unit":{"rental_unit_free":{"a":"x","g":"11","b":1,"c":1}}})");
        return { nullptr, QuestMaster::get("1"), std::make_shared<QuestSupporter>(Friend::create(row.get())) };
    }

    static std::string findUnfit(const CyclicDeckRuleChecker& checker, int slot)
    {
        const UserData* player = UserData::getInstance();
        return fmt::format(
            "{}", fmt::join(checker.findUnfitUnits(player->getCurrentDeck(), slot, player->getUnitBox()), " "));
    }
};

}

TEST_F(DeckCandidates, AreMarkedOnlyForWhatTheirChoiceAloneDecides)
{
    constexpr char ALL[] = "u0 u1 u2 u3 u4 x16 x2 x3";
    // The limits come in pairs around an edge. Under rule 7 a value of 28 shuts out only x16,
    // while at 27 nobody fits, whoever is chosen.
    const struct {
        int type;
        const char* terms;
        int slot;
        const char* unfit;
    } cases[] = {
        { 2, "9", 2, "" },
        { 3, "", 2, "u0 u1 u3 u4 x2" }, // whoever leaves the slot is no double
        { 4, R"("3")", 2, "u2 x3" },
        { 7, "28", 2, "x16" },
        { 7, "27", 2, ALL },
        { 7, "", 2, "" },
        { 8, "6", 2, "" },
        { 8, "5", 2, ALL },
        { 9, R"("1")", 2, "" },
        { 9, R"("1")", 0, "u1 u2 u3 u4 x16 x2 x3" },
        { 10, R"("1")", 2, "" },
        { 13, "3", 2, "x16" },
        { 15, "1", 2, ALL },
        { 16, "1", 2, "" },
        { 17, "1", 2, ALL },
        { 23, R"("99")", 2, "" },
    };
    for (const auto& each : cases)
        EXPECT_EQ(findUnfit(withRule(each.type, each.terms), each.slot), each.unfit) << each.type << ": " << each.terms;
}

TEST_F(DeckCandidates, AreWeighedAsTheBattleWouldWeighThem)
{
    for (const int slot : { 0, 3 }) {
        // The deck is a copy, so the player's own still lacks x16 and the checker has to make the
        // swap itself.
        Deck deck = UserData::getInstance()->getCurrentDeck();
        deck[slot] = "x16";
        for (const int excess : { 0, 1 }) {
            // Its limit is of no account here, as only its quest and supporter are used. A limit
            // equal to the total still admits x16, and one point less shuts it out.
            const CyclicDeckRuleChecker any = withRule(15, "1");
            const int hp = DeckInfoUtil::getTotalMaxHpByLeaderSkill(deck, nullptr, any.getQuest(), any.getSupporter());
            const auto checker = withRule(15, std::to_string(hp - excess));
            EXPECT_EQ(findUnfit(checker, slot).find("x16") != std::string::npos, excess == 1) << slot;
        }
    }
}
