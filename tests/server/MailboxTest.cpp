/*
 * Checks that goods which don't fit wait in a letter until there is room, and that nothing is lost
 * or given twice on the way. The tests set the purse directly through rider.act, then fetch
 * letters with "mail/get" and open them with "mail/read" as a game would. A letter opened too
 * early hands over what fits and stays unread with the rest, so the same letter can be opened
 * again and again.
 */
#include "server/game/goods/Mail.h"
#include "tests/server/Riding.h"

using namespace riding;

TEST(Mailbox, BringsWhatAFullPurseHadNoRoomFor)
{
    support::LocalServer server;
    const Rider rider(server);
    rider.act([](server::Call& call) {
        // There is room for 100 of the 250 chips, so the other 150 go into a letter.
        call.player.info().set("sc2", 9'900);
        giveAllOrPost(call, json::parse(R"({ "sc1": 10, "sc2": 250, "quest_open_key": 2 })"));
        EXPECT_EQ(countHeld(call, Good::Sc2), 10'000);
        take(call, { Good::Sc2, 1000 });
        // A plain give stops at the limit and posts nothing, so the last letter is still the one
        // with the chips.
        EXPECT_EQ(give(call, { Good::RaidPoint, 200'000 }).count, 99'999);
    });
    const auto letters = rider.call("mail/get").list("mail_box");
    const Row letter = letters.back().object("data");
    EXPECT_EQ(letter.integer("sc2"), 150);
    EXPECT_FALSE(letter.has("sc1") || letter.has("quest_open_key")) << "there was room for those";

    // Opened too early, it keeps what still doesn't fit.
    const auto open = [&] {
        const Row answer =
            rider.call("mail/read", json::object({ { "mail_ids", json::array({ letter.text("id") }) } }));
        return answer.list("mail_box").front().object("data");
    };
    // With no room the letter keeps all 150 chips. With room for 100 it keeps 50, and the end of
    // its body names the new remainder each time.
    for (const int room : { 0, 100 }) {
        rider.act([=](server::Call& call) { call.player.info().set("sc2", 10'000 - room); });
        const Row kept = open();
        EXPECT_EQ(rider.count(Good::Sc2), 10'000);
        EXPECT_EQ(kept.integer("sc2"), 150 - room);
        EXPECT_TRUE(kept.text("body").ends_with(fmt::format("\n\nEnclosed: Chips x{}", 150 - room)));
        EXPECT_EQ(kept.text("status"), "unread");
    }
    // The purse drops to 9,000, the last 50 chips go in, and only now is the letter read.
    rider.act([](server::Call& call) { take(call, { Good::Sc2, 1000 }); });
    EXPECT_EQ(open().text("status"), "read");
    EXPECT_EQ(rider.count(Good::Sc2), 9'050);
}

TEST(Mailbox, BringsWhatMissionsStoriesAndLettersPayBeyondAFullPurse)
{
    support::LocalServer server;
    const Rider rider(server, "veteran");
    const auto countChipsInUnread = [&] {
        auto letters = rider.call("mail/get").list("mail_box");
        // Letters that were read are dropped, so the sum is of chips still waiting. The tests
        // compare it with the count from before, as the veteran may have letters already.
        std::erase_if(letters, [](const Row& letter) { return letter.text("data.status") == "read"; });
        return sumOf(letters, "data.sc2");
    };
    const int before = countChipsInUnread();
    std::string several;
    rider.act([&](server::Call& call) {
        // The veteran's record of this novel and of the missions of 10101 is wiped so that both
        // pay once more.
        call.player.remove("unit_novel_book", "unit_novel_master_id", "5");
        server::findBook(call.player, "10101").erase(server::book::MISSIONS);
        several = postMail(call, json::parse(R"({ "title": "Both", "hc": 1, "sc2": 30 })")).text("id");
        // The purse has room for 10 chips. The reward brings 50, so 40 are posted beside the 30 of
        // the letter above.
        call.player.info().set("sc2", 9'990);
        giveCommonReward(call, "1003");
    });
    EXPECT_EQ(countChipsInUnread() - before, 30 + 40);
    rider.call("unit_novel/read", json::object({ { "unit_novel_master_id", "5" } }));
    ride(rider, startOf("10101"), R"({ "cleared_mission_list": ["2"] })");
    // This letter gives its gem but not its 30 chips, which go on counting as unread. The novel
    // and the mission found a full purse and added 50 + 20.
    rider.call("mail/read", json::object({ { "mail_ids", json::array({ several }) } }));
    EXPECT_EQ(rider.count(Good::Sc2), 10'000);
    EXPECT_EQ(countChipsInUnread() - before, 30 + 40 + 50 + 20);
}

TEST(Mailbox, KeepsUnitsUntilTheirStackHasRoom)
{
    support::LocalServer server;
    const Rider rider(server);
    const server::Item lanterns{ Good::Unit, 3, "34" };
    rider.act([&](server::Call& call) {
        give(call, { Good::Unit, 9'998, "34" });
        // The stack ends at 9,999, so one of the three goes in and two are posted.
        EXPECT_EQ(giveOrPost(call, lanterns).count, 1);
    });
    const auto open = [&] {
        const Row letter = rider.call("mail/get").list("mail_box").back().object("data");
        rider.call("mail/read", json::object({ { "mail_ids", json::array({ letter.text("id") }) } }));
        return rider.count(Good::Unit, "34");
    };
    EXPECT_EQ(open(), 9'999);
    // Taking three leaves 9,996. The letter then adds its two, and opening it once more adds none.
    rider.act([&](server::Call& call) { take(call, lanterns); });
    EXPECT_EQ(open(), 9'998);
    EXPECT_EQ(open(), 9'998);
}

TEST(Mailbox, GivesWhatIsEnclosedOnceAndTellsItAgainAfterALostAnswer)
{
    support::LocalServer server;
    const Rider rider(server);
    rider.act([](server::Call& call) {
        postMail(
            call, json::parse(R"({"title": "Gifts", "hc": 3, "anima": 1500, "artifacts": [{"artifact_master_id": "2"}],
            "gacha_tickets": [{"gacha_ticket_master_id": "3", "count": 2}]})"));
        // A letter that can't be read before tomorrow must not show up as the last one in the list
        // below.
        postMail(
            call, json::object({ { "title", "Tomorrow's" }, { "can_read_at", std::to_string(call.now + 86400) } }));
    });
    const auto mails = rider.call("mail/get").list("mail_box");
    const Row mail = mails.back().object("data");
    ASSERT_EQ(mail.text("title"), "Gifts");
    EXPECT_TRUE(mail.text("body").ends_with("Gems x3, Raid points x1,500, Ferry Bell x1, Gold Ticket x2"));
    const int gems = rider.count(Good::Hc);

    // An unknown id beside a good one is passed over. Alone, it is refused at the end of the test.
    const Row ids = json::object({ { "mail_ids", json::array({ mail.text("id"), "none" }) } });
    const auto first = rider.call("mail/read", ids);
    EXPECT_EQ(first.list("mail_box").front().text("data.status"), "read");
    EXPECT_EQ(rider.count(Good::Hc), gems + 3);
    const std::string state = stateOf(rider);

    // The repeat changes nothing on the server but still lists each kind of good, so a game that
    // lost the first answer can catch up.
    const auto again = rider.call("mail/read", ids);
    EXPECT_EQ(stateOf(rider), state);
    for (const char* section : { "mail_box", "hard_currency", "raid_point", "gacha_ticket", "artifact_box" })
        EXPECT_FALSE(again.list(section).empty()) << section;
    EXPECT_EQ(first.list("gacha_ticket").size(), 1u);

    const Row unknown = json::object({ { "mail_ids", json::array({ "none" }) } });
    EXPECT_EQ(rider.call("mail/read", unknown).getErrorCode(), 10440101);
}
