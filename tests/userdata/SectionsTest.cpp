/*
 * Sends answers in JSON through applySections(), directly or by way of Device, and reads the rows
 * back from the database, the cache or a table's own DAO. An answer is a set of sections, most of
 * them lists of entries that pair an operation with its data. It ends as Applied, as PartlyApplied
 * when a malformed section was rolled back, or as Refused when nothing of it is stored. The later
 * tests follow what else an answer sets off, such as queued stories, openers, mail counts and
 * analytics.
 */
#include "game/userdata/sections/Sections.h"
#include "engine/files/Files.h"
#include "game/Openers.h"
#include "game/userdata/UserData.h"
#include "game/userdata/events/LeagueManager.h"
#include "game/userdata/player/UserSimpleDAO.h"
#include "game/userdata/stories/UnitNovelReleaseConditionQueue.h"
#include "tests/support/Device.h"
#include "tests/support/LogCapture.h"
#include "tests/support/Pump.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

using namespace korvan;
using support::Device;
using support::parseJson;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {
// Puts data in as raw JSON and not as a string, so entry("5") gives
// {"operation":"update","data":5}. This lets a test send data of the wrong type. The doubled
// braces are how fmt writes a literal one.
std::string entry(std::string_view data, std::string_view operation = "update")
{
    return fmt::format(R"({{"operation":"{}","data":{}}})", operation, data);
}

std::string section(std::string_view key, std::initializer_list<std::string> entries)
{
    return fmt::format(R"({{"{}":[{}]}})", key, fmt::join(entries, ","));
}

std::string ranking(std::string_view list, std::initializer_list<std::string> entries)
{
    return fmt::format(R"({{"ranking":{}}})", section(list, entries));
}

// Holds every member that some section takes its identifier from, each with a value of its own.
constexpr char UNIVERSAL_ROW[] = R"({
    "id": "me", "a": "unit", "b": "quest", "unit_master_id": "master", "user_id": "user", "quest_id": "hard quest",
    "gacha_ticket_master_id": "ticket", "collaboration_master_id": "guest", "scratch_master_id": "card",
    "setting_id": "setting", "item_id": "item", "quest_master_id": "quest master", "amenity_label": "label",
    "artifact_master_id": "artifact", "unit_novel_master_id": "story", "bike_shop_product_master_id": "product",
    "bike_skin_master_id": "skin", "bike_main_parts_master_id": "main", "bike_sub_parts_master_id": "sub",
    "home_order_group_master_id": "3", "home_order_master_id": "12", "raid_shop_item_master_id": "ware",
    "raid_incubator_master_id": "egg", "raid_event_master_id": "raid", "raid_item_master_id": "loot",
    "raid_story_master_id": "tale", "lottery_count": [], "count": 1
})";

// Tells where UNIVERSAL_ROW must end up when it is sent in a section: in which table and under
// which identifier. Where deletes is false, the row must still be there after an entry with the
// operation delete.
struct Destination {
    const char* section;
    const char* table;
    const char* identifier;
    bool deletes = true;
};

// The identifier shows which member of the row a section reads. Some come from elsewhere:
// user_info, hard_currency and invite_code share a fixed one, and the two login bonuses, which
// share a table, are told apart by their section names. For home_order two members, 3 and 12, are
// joined to 3_12.
constexpr Destination DESTINATIONS[] = {
    { "user_info", "user_info_data", "user_info", false },
    { "hard_currency", "user_hc", "user_info", false },
    { "invite_code", "user_invite_code", "user_info", false },
    { "unit_box", "user_unit_data", "unit" },
    { "deck_box", "user_deck_data", "me", false },
    { "unit_book", "user_unit_book_data", "master" },
    { "quest_book", "user_quest_book_data", "quest" },
    { "mail_box", "user_mail_data", "me", false },
    { "supporter_box", "user_supporter_data", "me" },
    { "supported_user_box", "user_supported_user_data", "me" },
    { "friend_request_box", "user_friend_request_data", "me" },
    { "friend_box", "user_friends_data", "me" },
    { "gacha_ticket", "user_gacha_ticket_data", "ticket" },
    { "collaboration", "user_collaboration_data", "guest" },
    { "quest_difficulty_achievement", "user_quest_difficulty_achievement", "hard quest" },
    { "lottery_count", "user_lottery_count", "user" },
    { "dp_status", "user_dp_status", "me" },
    { "dp_current", "user_dp_current", "me" },
    { "user_setting", "user_setting", "setting" },
    { "unlock_section", "user_unlock_section", "me" },
    { "user_kioku", "user_kioku", "me" },
    { "user_ring", "user_ring", "me" },
    { "davozi", "user_davozi", "me" },
    { "user_ring_shop_purchase_count", "user_ring_shop_purchase_count", "item" },
    { "clear_time_ranking", "user_clear_time_ranking", "quest master" },
    { "quest_deck_multi_list", "user_quest_deck_multi_list", "quest master" },
    { "quest_deck_list", "user_quest_deck_list", "quest master" },
    { "monthly_ticket", "user_monthly_ticket", "label" },
    { "artifact_box", "user_artifact", "me" },
    { "quest_open_key", "user_quest_open_key", "me" },
    { "artifact_book", "user_artifact_book", "artifact" },
    { "unit_novel_book", "user_unit_novel_book", "story" },
    { "bike_shop_count", "user_bike_shop_count", "product" },
    { "bike_box", "user_bike_box", "me" },
    { "bike_skin_book", "user_bike_skin_book", "skin" },
    { "bike_main_parts_box", "user_bike_main_parts_box", "main" },
    { "bike_sub_parts_box", "user_bike_sub_parts_box", "sub" },
    { "multi_quest_assist_bonus", "multi_quest_assist_bonus", "me" },
    { "quest_mission_event", "quest_mission_event", "me" },
    { "home_order_group", "user_home_order_group", "3" },
    { "home_order", "user_home_order", "3_12" },
    { "rental_unit", "user_rental_unit", "me" },
    { "material_box", "user_material_unit", "master" },
    { "raid_shop_item", "user_raid_shop_item", "ware", false },
    { "raid_point", "user_raid_point", "me", false },
    { "raid_incubator", "user_raid_incubator", "egg", false },
    { "raid_event", "user_raid_event", "raid", false },
    { "raid_battle", "user_raid_battle", "me", false },
    { "raid_rescue", "user_raid_rescue", "me", false },
    { "raid_item", "user_raid_item", "loot", false },
    { "raid_cost", "user_raid_cost", "me", false },
    { "raid_finished", "user_raid_finished", "me", false },
    { "raid_story_book", "user_raid_story_book", "tale", false },
    { "raid_battle_count", "user_raid_battle_count", "raid", false },
    { "raid_incubator_earn_count", "user_raid_incubator_earn_count", "egg", false },
    { "scratch", "user_scratch", "card" },
    { "login_bonus2", "user_login_bonus", "loginbonus2" },
    { "monthly_ticket_login_bonus", "user_login_bonus", "monthly_ticket_login_bonus" },
};

// Members are made in the order written and destroyed in reverse, so quiet is in place before
// device starts and outlasts it, and UserData is first asked for once device exists.
struct Sections : testing::Test {
    std::string rowsOf(std::string_view type) { return json::dump(user.findByTypeFromDB(type)); }

    support::LogCapture quiet;
    Device device;
    UserData& user = *UserData::getInstance();
};
}

TEST_F(Sections, EverySectionLandsInItsFileOnceOnANewDeviceAndAtEveryDownload)
{
    auto answerWith = [](std::string_view operation) {
        JsonPtr answer = json::object();
        for (const Destination& each : DESTINATIONS)
            json::set(answer, each.section, json::array({ parseJson(entry(UNIVERSAL_ROW, operation)) }));
        return answer;
    };
    // Reads the table through a DAO of its own, whatever UserData holds in memory. Counting, and
    // not just searching, catches a row that was stored twice.
    auto copiesOf = [](const Destination& destination) {
        std::vector<std::string> identifiers;
        EXPECT_TRUE(UserSimpleDAO(destination.table).getAllIdentifier(identifiers)) << destination.section;
        return std::ranges::count(identifiers, destination.identifier);
    };

    // The first round fills empty tables, the second repeats the download over existing rows, and
    // the third is an ordinary answer. A count of 1 after each means that the row was replaced and
    // not added again.
    for (bool isDownload : { true, true, false }) {
        user.setDeleted(isDownload);
        ASSERT_EQ(applySections(answerWith("update")), SectionsResult::Applied);
        for (const Destination& each : DESTINATIONS)
            EXPECT_EQ(copiesOf(each), 1) << each.section;
    }
    ASSERT_EQ(applySections(answerWith("delete")), SectionsResult::Applied);
    for (const Destination& each : DESTINATIONS)
        EXPECT_EQ(copiesOf(each), each.deletes ? 0 : 1) << each.section;
}

// Each answer pairs a malformed section with a good user_ring. The first must leave no trace, not
// even of its good entries, while the ring must be stored.
TEST_F(Sections, AMalformedEntryUndoesItsSectionAndNoOther)
{
    device.signIn();
    // These rows give a rollback something to restore: removal deletes the unit, and the shop and
    // ranking rows belong to lists that a new answer replaces as a whole.
    device.update("unit_box", R"({"a":"old"})");
    device.receive(R"({"bike_shop_item":[{"id":"old"}]})");
    device.receive(ranking("list", { entry(R"({"ranking_id":"1","user_id":"old"})") }));

    const std::string unit = entry(R"({"a":"new"})");
    const std::string removal = entry(R"({"a":"old"})", "delete");
    const std::string me = fmt::format(R"({{"id":"{}","level":99}})", Device::PLAYER_ID);
    // Apart from the general faults, some sections have rules of their own. user_info takes only
    // the player's id, as a string, and a stranger's entry spoils the section whether it comes
    // before or after a good one. A count of 1.0 is no integer, home_order needs both halves of
    // its identifier, and scratch_lottery_count wants a list as its data.
    const std::string answers[] = {
        section("unit_box", { unit, removal, entry(R"({"a":12})") }),
        section("unit_box", { unit, removal, entry("{}") }),
        section("unit_box", { unit, removal, entry("[]") }),
        section("unit_box", { unit, removal, entry(R"({"a":"x"})", "Update") }),
        section("unit_box", { unit, removal, R"({"data":{"a":"x"}})" }),
        section("unit_box", { unit, removal, "7" }),
        section("unit_box", { unit, removal, "null" }),
        section("user_info", { entry(R"({"id":"a stranger"})") }),
        section("user_info", { entry(R"({"id":100000001})") }),
        section("user_info", { entry(me), entry(R"({"id":"a stranger"})") }),
        section("user_info", { entry(R"({"id":"a stranger"})"), entry(me) }),
        section("hard_currency", { entry(R"({"hc":5})"), entry("5") }),
        section("lottery_count", { entry(R"({"user_id":"1","lottery_count":{}})") }),
        section("user_ring_shop_purchase_count", { entry(R"({"item_id":"1","count":1.0})") }),
        section("home_order", { entry(R"({"home_order_group_master_id":"3"})") }),
        section("login_bonus2", { entry("{}"), entry("5") }),
        section("login_bonus2", { entry("{}"), R"({"operation":"update"})" }),
        section("scratch_lottery_count", { entry("{}", "delete") }),
        section("scratch_lottery_count", { entry(R"([{"scratch_master_id":"1","single":"1","multiple":1}])") }),
        section("sign_in", { entry("[]") }),
        section("bike_shop_item", { R"({"id":"new"})", R"({"id":5})" }),
        section("user_ranking_league", { entry(R"({"league_setting_id":"../../x"})") }),
        ranking("list", { entry(R"({"ranking_id":"1","user_id":"new"})"), entry(R"({"ranking_id":"1"})") }),
    };

    // Goes up with each answer, so the amount read back must come from the answer just applied.
    int rings = 0;
    for (const std::string& text : answers) {
        JsonPtr before = user.findAllFromDB();
        JsonPtr answer = parseJson(text);
        json::set(answer, "user_ring", json::array({ parseJson(entry(fmt::format(R"({{"amount":{}}})", ++rings))) }));
        EXPECT_EQ(applySections(answer), SectionsResult::PartlyApplied) << text;
        EXPECT_EQ(user.getRing(), rings) << text;

        user.deleteByType(UserData::TYPE_RING);
        EXPECT_TRUE(json_equal(before.get(), user.findAllFromDB().get())) << text;
        // The cache is compared too, since a rollback in the database alone would leave rows in
        // memory that are no longer stored.
        EXPECT_TRUE(json_equal(before.get(), user.findAllFromCache().get())) << text;
    }
}

// Draws the line between wrong and merely empty. A section of the wrong shape, such as unit_box as
// an object or ranking as a list, is passed over. A mail without an id is skipped, whereas a unit
// without one is a fault in the test above.
TEST_F(Sections, WhatIsNoSectionOrHasNothingToStoreIsNoFault)
{
    const std::string answers[] = {
        "{}",
        R"({"unit_box":{"a":"1"},"ranking":[],"user_info":[],"prohibited_quest_id_list":["1"]})",
        section("mail_box", { entry(R"({"title":"without an id"})") }),
        section("login_bonus2", { entry("null") }),
        section("quest_deck_list", { entry(R"({"quest_master_id":"1"})", "delete") }),
        section("user_ranking_league", { entry("{}") }),
    };
    for (const std::string& text : answers)
        EXPECT_TRUE(device.receive(text)) << text;
    EXPECT_EQ(json::dump(user.findAllFromDB()), "{}");
    EXPECT_EQ(applySections(nullptr), SectionsResult::Refused);
}

// A ranking id becomes part of a table's name, as in user_ranking_detail_7_data, and so reaches
// the file system. A bad one therefore refuses the whole answer, including the good unit_box sent
// along, and not just its own section.
TEST_F(Sections, RankingIdsThatAreSqlOrPathsMakeNoFileAndStopTheAnswer)
{
    auto filesBefore = engine::files::list(device.host.getJsonFolder());
    // The last three are less plain: the empty text names nothing, 12 is a number and not a
    // string, and the 300 digits fail only by their length.
    const json::Value ids[] = { "1; DROP TABLE x", "x\" --", "../../escape", "a/b", "", 12, std::string(300, '1') };
    for (const json::Value& id : ids) {
        JsonPtr row = json::object({ { "ranking_id", id }, { "user_id", "1" } });
        JsonPtr answer = parseJson(ranking("top_list", { entry(json::dump(row)) }));
        json::set(answer, "unit_box", json::array({ parseJson(entry(R"({"a":"1"})")) }));
        EXPECT_EQ(applySections(answer), SectionsResult::Refused) << json::dump(row);
    }
    EXPECT_EQ(user.getUnitBoxSize(), 0);
    EXPECT_EQ(engine::files::list(device.host.getJsonFolder()), filesBefore);
}

TEST_F(Sections, ARankingListReplacesEvenRowsOfAnEarlierRunWhileATopListAdds)
{
    // Written through a DAO and not by an answer, these rows lie on disk without UserData having
    // handled them in this run.
    for (const char* table : { "user_ranking_detail_7_data", "user_ranking_top_detail_7_data" }) {
        UserSimpleDAO earlier(table);
        ASSERT_TRUE(earlier.createTable() && earlier.insert("stale", json::object()));
    }
    const std::string fresh = entry(R"({"ranking_id":"7","user_id":"fresh"})");
    EXPECT_TRUE(device.receive(ranking("list", { fresh })));
    EXPECT_TRUE(device.receive(ranking("top_list", { fresh })));
    // Both lists got the same fresh row. The list was emptied first and holds only that one, while
    // the top list holds stale and fresh.
    EXPECT_EQ(user.getNumberOfIdentifier("user_ranking_detail_7"), 1);
    EXPECT_EQ(user.getNumberOfIdentifier("user_ranking_top_detail_7"), 2);
    EXPECT_TRUE(user.isInitialized());

    user.dropAllRankingData({ "7" });
    EXPECT_FALSE(user.isRegistered("user_ranking_detail_7"));
    EXPECT_EQ(json::dump(UserSimpleDAO("user_ranking_top_detail_7_data").findAll()), "{}");
}

TEST_F(Sections, ADamagedRankingFileDoesNotFailEveryAnswerThatNamesIt)
{
    support::LogCapture log;
    // Replaces the file with 8192 bytes that are no database. What is checked is that the answer
    // still counts as applied.
    engine::files::write(UserSimpleDAO("user_ranking_detail_7_data").getDatabasePath(), std::string(8192, 'x'));
    EXPECT_TRUE(device.receive(ranking("list", { entry(R"({"ranking_id":"7","user_id":"fresh"})") })));
}

TEST_F(Sections, BooksQueueOnlyWhatIsNewAndNothingDuringADownload)
{
    auto* queue = UnitNovelReleaseConditionQueue::getInstance();
    std::vector<std::string> opened;
    openers::setNextMainStory = [&](const openers::Rows& rows) {
        for (const JsonPtr& row : rows)
            opened.push_back(json::dump(row));
    };

    // Sets what is known beforehand. As this is a download, the cleared quest 1 may not be queued,
    // nor the open quest 3 be handed to setNextMainStory.
    user.setDeleted(true);
    device.update("quest_book", R"([{"b":"1","a":"cleared"},{"b":"2","a":"played"},{"b":"3","a":"open"}])");
    user.setDeleted(false);
    // Quest 1 was cleared before and is left out, 2 goes from played to cleared and is queued, and
    // 4 is new and open, so its row is handed over.
    device.update("quest_book", R"([{"b":"1","a":"cleared"},{"b":"2","a":"cleared"},{"b":"4","a":"open"}])");
    // Each book has its own mark for what counts: gained for a unit, 2 for an artifact or a unit
    // novel. Unit 6 and artifact 8 must stay out.
    device.update("unit_book", R"([{"unit_master_id":"5","status":"gained"},{"unit_master_id":"6","status":"seen"}])");
    device.update("artifact_book", R"([{"artifact_master_id":"7","status":2},{"artifact_master_id":"8","status":1}])");
    device.update("unit_novel_book", R"({"unit_novel_master_id":"9","status":2})");
    support::pump();

    EXPECT_THAT(queue->dequeueConditionQuestMasterIdAll(), ElementsAre("2"));
    EXPECT_THAT(queue->dequeueConditionUnitMasterIdAll(), ElementsAre("5"));
    EXPECT_THAT(queue->dequeueConditionArtifactMasterIdAll(), ElementsAre("7"));
    EXPECT_THAT(queue->dequeueConditionUnitNovelMasterIdAll(), ElementsAre("9"));
    EXPECT_THAT(opened, ElementsAre(R"({"b":"4","a":"open"})"));
}

TEST_F(Sections, ScreensHearOfLeaguesFriendsAndSignInsOnTheEngineThread)
{
    std::vector<std::string> news;
    auto hear = [&](std::string what) {
        EXPECT_TRUE(engine::isEngineThread());
        news.push_back(what);
    };
    openers::markRentalUnitsForRefresh = [&] { hear("rentals"); };
    openers::initDailySignBonus = hear;

    // These sections are looser about operations than unit_box: a league accepts refresh, and
    // sign_in comes with none. The rentals are expected although friend_box is empty.
    EXPECT_TRUE(device.receive(R"({
        "user_ranking_league": [{ "operation": "refresh", "data": { "league_setting_id": "5", "time": "theirs" } }],
        "next_league_list": [{}, {}], "friend_box": [], "sign_in": [{ "data": { "day": 3 } }]
    })"));
    support::pump();

    std::string standing = json::dump(user.findByIdentifierFromDB("user_league_5", "user_league_5"));
    // The answer's own time, theirs, has no digits, so a match means that a number was stored in
    // its place.
    EXPECT_THAT(standing, testing::ContainsRegex(R"("time":"[0-9]+")"));
    EXPECT_THAT(news, testing::UnorderedElementsAre("rentals", R"({"day":3})"));
    EXPECT_EQ(LeagueManager::getInstance()->getNextLeagueData().size(), 2u);
    EXPECT_GT(LeagueManager::getInstance()->getUserLeagueData("5")->getTime(), 0);
    EXPECT_EQ(LeagueData::get("5")->getLeagueSettingId(), "5");
}

TEST_F(Sections, MailIsCounted)
{
    // Mail 2 has no status and counts as unread, which makes 2 with mail 3. The latest time is the
    // 70 of mail 1, although that one is read.
    device.update("mail_box", R"([{"id":"1","status":"read","can_read_at":"70"},{"id":"2","can_read_at":"50"},
                                  {"id":"3","status":"unread"}])");
    EXPECT_EQ(user.getUnreadMailCount(), 2);
    EXPECT_EQ(user.getTotalMailCount(), 3);
    EXPECT_EQ(user.getLatestMailReceivedAt(), 70);
    user.init();
    EXPECT_EQ(user.getUnreadMailCount(), 2) << "at a start that downloads none";

    // The second argument names mail as a type that came, though the answer has no mail_box. That
    // must be taken as an empty list and not as no news.
    applySections(json::object(), { UserData::TYPE_MAIL });
    EXPECT_EQ(user.getUnreadMailCount(), 0) << "the list that came is empty";
}

TEST_F(Sections, TheMonthCardIsStoredReportedAndWithdrawn)
{
    device.signIn();
    // With an hc of 0 the card counts as bought, but there is no reward to report.
    device.update("month_card_bonus", R"({"hc":0,"expire_date":"May"})");
    EXPECT_TRUE(user.hasBuyMonthCard());
    EXPECT_THAT(device.host.transcript("Analytics"), IsEmpty());

    // All three withdraw the card. Unlike the sections above, a malformed month card doesn't bring
    // back the earlier state.
    for (const char* withdrawal : { "[]", R"([{"data":5}])", R"([{"data":{"expire_date":5}}])" }) {
        device.update("month_card_bonus", R"({"hc":30,"expire_date":"June"})");
        EXPECT_TRUE(user.hasBuyMonthCard());
        // The second character is ] only in the empty list, the one withdrawal without a fault.
        // For the other two receive() must return false.
        EXPECT_EQ(device.receive(fmt::format(R"({{"month_card_bonus":{}}})", withdrawal)), withdrawal[1] == ']');
        EXPECT_FALSE(user.hasBuyMonthCard());
    }
    // Withdrawing ends only the possession of the card: the last count and date can still be read.
    EXPECT_EQ(user.getMonthCardCount(), 30);
    EXPECT_EQ(user.getMonthCardExpiredDate(), "June");
    EXPECT_EQ(user.getID(), Device::PLAYER_ID);
    EXPECT_THAT(device.host.transcript("Analytics"), testing::Contains(HasSubstr("onReward(30, 月卡每日)")).Times(3));
}

TEST_F(Sections, ScratchCountsAndTheShopsLineUpAreEmptiedAsAWhole)
{
    const std::string count = R"({"scratch_master_id":"1","single":1,"multiple":2})";
    device.update("scratch", R"({"scratch_master_id":"1"})");
    EXPECT_TRUE(device.receive(section("scratch_lottery_count", { entry("[" + count + "]") })));
    EXPECT_EQ(rowsOf(UserData::TYPE_SCRATCH_LOTTERY_COUNT), R"({"1":)" + count + "}");
    EXPECT_TRUE(device.receive(R"({"bike_shop_item":[{"id":"old"}]})"));
    EXPECT_TRUE(device.receive(R"({"bike_shop_item":[{"id":"new"}]})"));
    EXPECT_EQ(rowsOf(UserData::TYPE_BIKE_SHOP_ITEM), R"({"new":{"id":"new"}})");

    EXPECT_TRUE(device.receive(section("scratch_lottery_count", { entry("[]", "delete") })));
    EXPECT_TRUE(device.receive(R"({"bike_shop_item":[]})"));
    // Nothing is left, not even the scratch row stored at the start, which no entry names for
    // deletion.
    EXPECT_EQ(json::dump(user.findAllFromDB()), "{}");
    EXPECT_EQ(json::dump(user.findAllFromCache()), "{}");
}
