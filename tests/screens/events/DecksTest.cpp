// Which of the decks that have cleared a quest are shown.
#include "game/master/quests/QuestMaster.h"
#include "game/screens/events/decks/chooseDecks.h"
#include "tests/support/Device.h"
#include "tests/support/Masters.h"

#include <fmt/format.h>

namespace {

using namespace korvan;

// "difficulty run seat" of a deck, such as "1 a 2"; alone, just the difficulty.
std::string rowOf(const std::string& text)
{
    if (text.size() == 1)
        return fmt::format(R"({{ "difficulty": {} }})", text);
    // Reads fixed places, so each part is one character with one blank between: "1 a 2" becomes
    // difficulty 1, token a, seat 2 and damage 9, while "3 - 1" has an empty token, and damage 5
    // because of its seat 1.
    return fmt::format(R"({{ "difficulty": {}, "multi_token": "{}", "player_number": {}, "total_damage": {} }})",
        text[0], text[2] == '-' ? "" : text.substr(2, 1), text[4], text[4] == '1' ? 5 : 9);
}

// Writes decks back in the short form without blanks, such as "2b1 2b3"; a deck with neither token
// nor seat is just its difficulty.
std::string describe(const QuestDecks& decks)
{
    std::string all;
    for (const auto& deck : decks)
        all += fmt::format("{}{}{}{}", all.empty() ? "" : " ", deck->getDifficulty(), deck->getMultiToken(),
            deck->getPlayerNumber() ? std::to_string(deck->getPlayerNumber()) : "");
    return all;
}

class ClearDecks : public testing::Test {
protected:
    ClearDecks()
    {
        support::Masters::loadSample();
        device.signIn();
    }

    // The section decides whether the decks count as ridden alone or together. Publishing to the
    // same section again replaces the list, so an empty one leaves nothing to choose.
    InvasionInfoSceneParams publish(const std::string& section, const std::vector<std::string>& decks)
    {
        std::string rows;
        for (const std::string& deck : decks)
            rows += (rows.empty() ? "" : ",") + rowOf(deck);
        device.update(section, fmt::format(R"({{ "quest_master_id": "430101", "deck_list": [{}] }})", rows));
        return InvasionInfoSceneParams::of(QuestMaster::get("430101")); // which has three difficulties
    }

    support::Device device;
};

TEST_F(ClearDecks, GrowWithThePlayer)
{
    const auto alone = publish("quest_deck_list", { "2", "2", "3" });
    EXPECT_EQ(describe(chooseSoloDeck(alone, false)), "2");
    EXPECT_EQ(describe(chooseSoloDeck(alone, true)), "3");
    EXPECT_EQ(describe(chooseSoloDeck(publish("quest_deck_list", {}), true)), "");

    // With false, the decks of difficulty 2 come in the order of their seats, though they mix runs
    // b and c. With true, run b is left: c has no seat 1, and the deck of difficulty 3 has no
    // token.
    const auto together = publish("quest_deck_multi_list", { "1 a 2", "2 b 3", "2 b 1", "2 c 2", "3 - 1" });
    EXPECT_EQ(describe(chooseParty(together, false)), "2b1 2c2 2b3") << "without a first rider there is no party";
    EXPECT_EQ(describe(chooseParty(together, true)), "2b1 2b3") << "nor without the mark of its run";
}

TEST_F(ClearDecks, AreListedByRunWithItsStrongestRider)
{
    // Only difficulty 1 is asked for below, which leaves "2 a 1" out. Within run b the seats are
    // put in order, although they are published as 2, 1, 3.
    const auto quest = publish("quest_deck_multi_list", { "1 b 2", "1 a 1", "1 b 1", "2 a 1", "1 b 3" });
    const auto parties = listParties(quest.getDecks(InvasionInfoType::MULTI), 1);
    ASSERT_EQ(parties.size(), 2u);
    EXPECT_EQ(describe(parties[0]), "1b1 1b2 1b3");
    EXPECT_EQ(describe(parties[1]), "1a1");
    // Seat 1 has done 5 damage and the other two 9 each, so both of them share rank 1 and seat 1
    // gets 0.
    EXPECT_EQ(parties[0][0]->getDamageRank(), 0);
    EXPECT_EQ(parties[0][1]->getDamageRank(), 1);
    EXPECT_EQ(parties[0][2]->getDamageRank(), 1) << "as much as the other";
}

}
