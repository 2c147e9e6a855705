/*
 * Checks which rooms of the relay the lobby lists, in what order and how many. Lobby signs a
 * player in and opens quests for them; its list() turns offers into the relay's form, runs
 * listRooms and writes the names in one line, friends' rooms in brackets, so that the tests
 * compare plain text. The filters live in RoomFilters and not in Lobby, so a filter stays on until
 * the test switches it off.
 */
#include "game/screens/multiplayer/lobby/listRooms.h"

#include "game/screens/multiplayer/lobby/RoomFilters.h"
#include "game/userdata/UserData.h"
#include "tests/support/LobbyScreen.h"
#include "tests/support/Masters.h"

#include <fmt/format.h>

using namespace korvan;
using Offer = support::LobbyScreen::Offer;

namespace {

// A signed-in player who may ride a quest of each category. The quests' ids are these words.
struct Lobby {
    Lobby()
    {
        for (const char* category :
            { "story", "side_story", "special", "tensei_1", "kourin_2", "kourin_5", "kourin_9" }) {
            // Doubled braces are how fmt writes single ones. The word goes in three times, as id,
            // name and category.
            support::Masters::put(
                "quest", fmt::format(R"([{{ "id": "{0}", "name": "{0}", "category_value": "{0}" }}])", category));
            openQuest(category);
        }
    }

    // Adds to the quest book: the constructor calls this once per category and relies on the
    // earlier quests staying open.
    void openQuest(const std::string& id)
    {
        device.update("quest_book", fmt::format(R"([{{ "a": "not_played", "b": "{}" }}])", id));
    }

    // What the player has left is the difference: 1 used of 3 leaves 2.
    void setBonuses(int used, int most)
    {
        device.update("multi_quest_assist_bonus",
            fmt::format(R"({{ "current_count": {}, "max_count": {}, "date": "" }})", used, most));
    }

    static relay::RoomInfo make(const Offer& offer)
    {
        return { offer.number, offer.riders, support::LobbyScreen::describe(offer) };
    }

    // Needs no Lobby object to be called, but one has to be alive, for the player and the quests
    // come from it. A space follows each name, so an open "one" and a friend's "two" give "one
    // (two) ", with the space at the end.
    static std::string list(const std::vector<Offer>& offers, const std::string& onlyQuestId = "")
    {
        std::vector<relay::RoomInfo> rooms;
        std::ranges::transform(offers, std::back_inserter(rooms), make);
        const LobbyRooms listed = listRooms(rooms, onlyQuestId);
        std::string text;
        for (const auto& room : listed.open)
            text += room.name + " ";
        for (const auto& room : listed.ofFriends)
            text += "(" + room.name + ") ";
        return text;
    }

    // Has to stand before device, which is bound to a member of it; members are set up in the
    // order of their declaration.
    support::Screen screen;
    support::Device& device = screen.device;
};

}

TEST(RoomList, HasTheRoomsThatThePlayerMayJoin)
{
    Lobby lobby;
    lobby.device.put(UserData::TYPE_FRIENDS, "7", R"({ "id": "7" })");
    lobby.openQuest(UserData::MULTIPLAY_TUTORIAL_QUEST_ID);

    const std::string quest = "special";
    // Nine offers go in and three come out. The lesson's quest has been opened above, so that room
    // is missing for being the lesson and not for being locked, while 20001 was never opened. The
    // friend's room isn't public and is listed all the same.
    EXPECT_EQ(Lobby::list({
                  { .number = "one", .questId = quest },
                  { .number = "two", .questId = quest, .riders = 2 },
                  { .number = "full", .questId = quest, .riders = 3 },
                  { .number = "empty", .questId = quest, .riders = 0 },
                  { .number = "private", .questId = quest, .isPublic = false },
                  { .number = "own", .questId = quest, .hostId = UserData::getInstance()->getID() },
                  { .number = "lesson", .questId = UserData::MULTIPLAY_TUTORIAL_QUEST_ID },
                  { .number = "locked", .questId = "20001" },
                  { .number = "friend", .questId = quest, .hostId = "7", .isPublic = false },
              }),
        "one two (friend) ");
    EXPECT_EQ(
        Lobby::list({ { .number = "a", .questId = "story" }, { .number = "b", .questId = "special" } }, "story"), "a ");

    // Of 25 strangers' rooms 20 are listed. The friend's comes last, as the 26th, and still shows,
    // so it doesn't count towards that limit. "(friend) " has no x in it that could spoil the
    // count.
    std::vector<Offer> crowd(25, { .number = "x", .questId = quest });
    crowd.push_back({ .number = "friend", .questId = quest, .hostId = "7" });
    EXPECT_EQ(std::ranges::count(Lobby::list(crowd), 'x'), 20);
    EXPECT_TRUE(Lobby::list(crowd).ends_with("(friend) "));
}

TEST(RoomList, OffersNoMoreBonusesThanThePlayerHasLeft)
{
    Lobby lobby;
    const std::vector<Offer> offers(4, { .number = "x", .questId = "special", .hasBonus = true });
    // Two bonuses are left, so two of the four rooms are listed. With 3 of 3 used none is left,
    // and the four are back.
    lobby.setBonuses(1, 3);
    EXPECT_EQ(Lobby::list(offers), "x x ");
    lobby.setBonuses(3, 3);
    EXPECT_EQ(Lobby::list(offers), "x x x x ") << "they are rooms like any other then";
}

TEST(RoomList, EveryFilterLetsItsOwnThrough)
{
    Lobby lobby;
    std::vector<Offer> offers;
    for (const char* category : { "story", "side_story", "special", "tensei_1", "kourin_2", "kourin_5", "kourin_9" })
        offers.push_back({ .number = category, .questId = category, .messageId = "1" });
    // Shares its category with another offer but not its message, so it tells the two groups of
    // filters apart.
    offers.push_back({ .number = "chatty", .questId = "special", .messageId = "3" });

    const std::pair<RoomFilterType, const char*> KINDS[] = {
        { ROOM_FILTER_STORY, "story side_story " },
        { ROOM_FILTER_INVASION, "tensei_1 " },
        { ROOM_FILTER_SPECIAL, "special chatty " },
        { ROOM_FILTER_ADVENT123, "kourin_2 " },
        { ROOM_FILTER_ADVENT45, "kourin_5 " },
        { ROOM_FILTER_ADVENT_MORE, "kourin_9 " },
    };
    for (const auto& [filter, shown] : KINDS) {
        RoomFilters::setQuestFilter(filter, true);
        EXPECT_EQ(Lobby::list(offers), shown);
        EXPECT_EQ(Lobby::list(offers, "story"), "story ") << "a lobby for one quest has no use for it";
        // Off again before the next one, else the filters would add up and the list would grow
        // with each pass.
        RoomFilters::setQuestFilter(filter, false);
    }
    EXPECT_FALSE(RoomFilters::isActiveQuestFilter());

    RoomFilters::setMessageFilter("3", true);
    EXPECT_EQ(Lobby::list(offers), "chatty ");
    // Message 3 leaves only the chatty room, which is a special one, so with the story filter
    // nothing remains. Once message 1 is let through too, the two story rooms fit both groups.
    RoomFilters::setQuestFilter(ROOM_FILTER_STORY, true);
    EXPECT_EQ(Lobby::list(offers), "") << "both groups have to agree";
    RoomFilters::setMessageFilter("1", true);
    EXPECT_EQ(Lobby::list(offers), "story side_story ") << "within a group, one is enough";
}
