/*
 * Drives the mail screen against a test server and checks what the player sees, owns and still has
 * unread. The fixture fetches the player's data, opens the screen and lets it settle; the helpers
 * then tap by text or position and wait for the screen to come to rest. The game holds its own
 * copy of the player, so a test that edits the player on the server calls `user_data` before it
 * goes on. The last two tests check a letter's stored form and the wording of its age.
 */
#include "game/userdata/mail/Mail.h"
#include "game/base/CurrencyUtil.h"
#include "game/base/StringResource.h"
#include "game/screens/social/MailScene.h"
#include "game/screens/social/mail/MailCell.h"
#include "game/screens/social/mail/MailReward.h"
#include "game/screens/social/mail/MailViewerDialog.h"
#include "game/userdata/UserData.h"
#include "tests/server/Riding.h"
#include "tests/support/GameCalls.h"
#include "tests/support/OnlineScreen.h"

namespace {

using namespace korvan;
using namespace support;

class MailScreens : public testing::Test, public OnlineScreen {
protected:
    explicit MailScreens(engine::Size display = NORMAL_DISPLAY)
        : OnlineScreen(display, "veteran")
    {
        // The letters come with this call, so it stands before the screen is made. Opening the
        // screen sends no `mail/get`, and AFailedRenewalLosesNoMail relies on that when it counts
        // a single one.
        call("user_data");
        MailScene::create(token())->show();
        settle();
        wait(0.5f);
    }

    void choose(const std::string& text)
    {
        EXPECT_TRUE(tapText(text)) << text;
        settle();
        wait(0.5f);
    }

    void renew()
    {
        // A tap here sends `mail/get`, which is how the tests list a letter that was posted after
        // the screen had opened.
        tap({ 1096, 606 });
        settle();
        wait(0.5f);
    }

    void takePictures()
    {
        savePicture("mail");
        choose("Minutes of the riders' assembly");
        savePicture("mail-long");
        choose("OK");
        choose("From the workshop's shelf");
        savePicture("mail-gifts");
        choose("OK");
        // Reading all comes after the single letters because it changes those that are still
        // unread; the last picture shows the list that this leaves.
        choose("Read all");
        savePicture("mail-rewards");
        choose("OK");
        savePicture("mail-read");
    }

    // Set after the OnlineScreen base and before the constructor's body. As a reference it shows
    // what later calls change, so a test must copy a value such as the rings to compare it
    // afterwards.
    UserData& player = *UserData::getInstance();
};

class WideMailScreens : public MailScreens {
protected:
    WideMailScreens()
        : MailScreens(WIDE_DISPLAY)
    {
    }
};

}

TEST_F(MailScreens, LookAsTheyShould)
{
    takePictures();
}

TEST_F(WideMailScreens, LookAsTheyShould)
{
    takePictures();
}

TEST_F(MailScreens, UnitsThatWaitedForRoomAreAllCounted)
{
    // One unit entry with a count of 2 must stay one reward that says 2, even in a letter whose
    // status is already read.
    const auto reward = MailReward::create(parseJson(R"({ "mail_box": [{ "data": { "id": "9", "status": "read",
        "units": [{ "unit_master_id": "39", "level": 1, "count": 2 }] } }] })"),
        {});
    ASSERT_EQ(reward->getDataList().size(), 1u);
    EXPECT_EQ(reward->getDataList().front().count, 2);
}

TEST_F(MailScreens, ALetterIsReadOnceAndTheRestTogether)
{
    const int rings = player.getRing();
    EXPECT_TRUE(shows("5 unread"));
    // The second round opens a letter that is already read. It still shows its dialog, but gives
    // no further 20 rings and sends no second `mail/read`.
    for (int time = 0; time < 2; ++time) {
        choose("What the river left");
        EXPECT_TRUE(findFront<MailViewerDialog>());
        choose("OK");
    }
    EXPECT_EQ(player.getRing(), rings + 20);
    EXPECT_EQ(server.arrivals("mail/read").size(), 1u);
    EXPECT_TRUE(shows("4 unread"));

    choose("Read all");
    EXPECT_TRUE(shows("Chips x40"));
    choose("OK");
    EXPECT_TRUE(shows("0 unread"));
    // With nothing unread the game answers by itself: the count of `mail/read` stays at 2, one for
    // the single letter and one for the first reading of all.
    choose("Read all");
    EXPECT_TRUE(answer("mail_READ_ALL_MAIL_NOTHING"));
    EXPECT_EQ(server.arrivals("mail/read").size(), 2u);
}

TEST_F(MailScreens, WhatAFullPurseHasNoRoomForWaitsInItsLetter)
{
    const auto setChips = [&](int chips) {
        server.editPlayer([=](server::Player& rider) { rider.info().set("sc2", chips); });
        call("user_data");
    };
    setChips(CurrencyUtil::MaxSc2());
    // The purse is full, so these 30 Chips are posted as a letter, the sixth unread one. Opening
    // it without room must leave it unread; once the purse is emptied, the same letter pays out
    // its 30 and the count falls back to 5.
    Rider::withId(server, player.getID()).act([](server::Call& call) { giveOrPost(call, { server::Good::Sc2, 30 }); });
    renew();
    EXPECT_TRUE(tapText("There was no room for it"));
    EXPECT_TRUE(waitForText(tableText("common_chip_is_over")));
    wait(0.4f);
    savePicture("mail-no-room");
    choose("OK");
    EXPECT_TRUE(shows("6 unread"));
    setChips(0);
    choose("There was no room for it");
    choose("OK");
    EXPECT_EQ(player.getSC2(), 30);
    EXPECT_TRUE(shows("5 unread"));

    server.editPlayer([](server::Player& rider) { rider.row("quest_open_key").set("count", CurrencyUtil::MAX_KEY); });
    call("user_data");
    Rider::withId(server, player.getID()).act([](server::Call& call) {
        giveOrPost(call, { server::Good::QuestKey, 2 });
    });
    renew();
    EXPECT_TRUE(tapText("There was no room for it"));
    EXPECT_TRUE(waitForText(tableText("common_key_is_over")));
    wait(0.4f);
    savePicture("mail-no-room-for-keys");
}

TEST_F(MailScreens, ReadingAllTellsWhatFitsIntoThePurseAndThatItIsFull)
{
    choose("What the river left");
    choose("OK");
    server.editPlayer([](server::Player& rider) { rider.info().set("sc2", CurrencyUtil::MaxSc2()); });
    call("user_data");
    choose("Read all");
    EXPECT_FALSE(shows("Chips x40"));
    choose("OK");
    // The gift is made while the purse is still full, so that it becomes a letter. Only then is
    // room made for 20 Chips, which is less than what waits: reading all must name just those 20
    // and also say that the purse is full.
    Rider::withId(server, player.getID()).act([](server::Call& call) { giveOrPost(call, { server::Good::Sc2, 30 }); });
    server.editPlayer([](server::Player& rider) { rider.info().set("sc2", CurrencyUtil::MaxSc2() - 20); });
    call("user_data");
    renew();
    EXPECT_TRUE(tapText("Read all"));
    EXPECT_TRUE(waitForText("Chips x20"));
    EXPECT_TRUE(waitForText(tableText("common_chip_is_over")));
    choose("OK");
    EXPECT_TRUE(shows("2 unread")) << "the first letter's Chips wait, too";
    choose("Read all");
    EXPECT_TRUE(shows(tableText("common_chip_is_over")));
}

TEST_F(MailScreens, ALetterThatComesWhileTheOthersAreReadIsStillToBeOpened)
{
    riding::ride(Rider::withId(server, player.getID()), riding::startOf("410201"),
        R"({"score": {"total_damage": 4000000, "clear_time": 300}})");
    server.game.advanceTime(3600); // the ranking closes
    // The game has not renewed its mail since the ranking closed. Reading all covers the letters
    // it knew, so the new one appears in the list as the only unread letter, and its Gems come
    // with the second reading.
    choose("Read all");
    EXPECT_FALSE(shows("Gems x20"));
    choose("OK");
    EXPECT_TRUE(shows("1 unread"));
    EXPECT_TRUE(shows("The ranking has closed"));
    choose("Read all");
    EXPECT_TRUE(shows("Gems x20"));
}

TEST_F(MailScreens, ALetterThatTakesAnothersPlaceIsListedAtOnce)
{
    const std::string gone = player.getMailBox().front()->getID();
    // One letter goes and another comes in the same answer, so the size of the mail box stays as
    // it was. A list that looked only for a changed size would keep showing the old letter.
    EXPECT_TRUE(device.receive(R"({ "mail_box": [{ "operation": "delete", "data": { "id": ")" + gone + R"(" } },
        { "operation": "update", "data": { "id": "999", "title": "Never mind the other one",
            "can_read_at": "4000000000" } }] })"));
    settle();
    EXPECT_TRUE(shows("Never mind the other one"));
}

TEST_F(MailScreens, AFailedRenewalLosesNoMail)
{
    const auto stored = player.getMailBox().size();
    // The error is scripted for one `mail/get` only. What was stored before must survive it, both
    // in the player's data and on the screen.
    server.script("mail/get", fault::error(10440101), 1);
    allowInLog("mail/get");
    renew();
    EXPECT_EQ(server.arrivals("mail/get").size(), 1u);
    EXPECT_EQ(player.getMailBox().size(), stored);
    EXPECT_TRUE(shows("What the river left"));
}

TEST(MailRecord, SurvivesItsWayThroughTheStore)
{
    const auto row = server::json::parse(R"({"id": "99999999999", "status": "READ", "sender_id": "gone", "units": {},
        "anima": -1, "sc1": 0, "gacha_tickets": [{"gacha_ticket_master_id": "2", "count": 3}]})");
    Mail mail(row.get());
    // The upper-case READ in this row is not taken as read, unlike the "read" in the row for
    // MailReward above, so the letter starts as unread.
    EXPECT_EQ(mail.getStatus(), Mail::UNREAD);
    // Only the tickets count as a reward here: an empty object for the units, -1 and 0 all stand
    // for nothing, so taking the tickets away leaves none.
    EXPECT_TRUE(mail.hasReward());
    mail.setRewardTickets({});
    EXPECT_FALSE(mail.hasReward());
    mail.setStatus(Mail::READ);
    const auto written = mail.toJson();
    EXPECT_EQ(Mail::getStatus(written.get()), Mail::READ);
    EXPECT_EQ(server::json::text(json_object_get(written.get(), "sender_id")), "gone");
    // The letter was marked as read, but the row from which it was built must not change with it.
    EXPECT_EQ(server::json::text(json_object_get(row.get(), "status")), "READ");
}

TEST_F(MailScreens, TheAgeOfALetterIsRoundedUpWithinItsUnit)
{
    // A part of a unit counts as a whole one, yet never reaches the next unit: 59 seconds give 1
    // min, 3601 give 2 h, while 3599 would round up to 60 min and stay at 59. Negative ages become
    // 0 min, and days stop at 999.
    const std::pair<long, std::string> AGES[] = { { -5, "0 min ago" }, { 59, "1 min ago" }, { 3599, "59 min ago" },
        { 3600, "1 h ago" }, { 3601, "2 h ago" }, { 86399, "23 h ago" }, { 86400, "1 d ago" },
        { 2000 * 86400L, "999 d ago" } };
    for (const auto& [seconds, text] : AGES)
        EXPECT_EQ(MailCell::describeAge(seconds), text);
}
