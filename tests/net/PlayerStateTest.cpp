// The whole road of the player's state: from the local server, over the network, onto the disk and back.

#include "desktop/Folders.h"
#include "game/base/LazyJSON.h"
#include "game/master/units/UnitMaster.h"
#include "game/userdata/UserData.h"
#include "tests/net/Online.h"
#include "tests/support/ChildProcess.h"
#include "tests/support/LogCapture.h"
#include "tests/support/Masters.h"

#include <fmt/format.h>

#include <fstream>

using namespace korvan;
using namespace support;
using namespace testing;

namespace {

// clang-format off
constexpr const char* LISTED_SECTIONS[] = {
    "user_info", "hard_currency", "invite_code", "unit_box", "deck_box", "unit_book", "quest_book", "mail_box",
    "supporter_box", "supported_user_box", "friend_request_box", "friend_box", "gacha_ticket", "collaboration",
    "login_bonus2", "monthly_ticket_login_bonus", "quest_difficulty_achievement", "lottery_count", "scratch",
    "dp_status", "user_setting", "unlock_section", "user_kioku", "user_ring", "davozi",
    "user_ring_shop_purchase_count", "clear_time_ranking", "quest_deck_multi_list", "quest_deck_list",
    "monthly_ticket", "artifact_box", "quest_open_key", "artifact_book", "unit_novel_book", "bike_shop_count",
    "bike_box", "bike_skin_book", "bike_main_parts_box", "bike_sub_parts_box", "multi_quest_assist_bonus",
    "quest_mission_event", "home_order_group", "home_order", "rental_unit", "material_box", "raid_shop_item",
    "raid_point", "raid_incubator", "raid_event", "raid_battle", "raid_rescue", "raid_item", "raid_cost",
    "raid_finished", "raid_story_book", "raid_battle_count", "raid_incubator_earn_count",
};

// Every key gets the player's id, so whichever of them a section uses to identify its rows, the
// row has it.
constexpr const char* ID_KEYS[] = {
    "a", "b", "id", "user_id", "item_id", "quest_id", "setting_id", "amenity_label", "unit_master_id",
    "quest_master_id", "gacha_ticket_master_id", "collaboration_master_id", "scratch_master_id", "artifact_master_id",
    "unit_novel_master_id", "bike_shop_product_master_id", "bike_skin_master_id", "bike_main_parts_master_id",
    "bike_sub_parts_master_id", "home_order_group_master_id", "home_order_master_id", "raid_shop_item_master_id",
    "raid_incubator_master_id", "raid_event_master_id", "raid_item_master_id", "raid_story_master_id",
};
// clang-format on

// The sections that have a form of their own, and those that the server makes anew: by the calendar, or of a duel.
constexpr char OTHER_SECTIONS[] = R"({
    "bike_shop_item": [{ "id": "1", "from": "bike_shop_item" }],
    "scratch_lottery_count": [{ "operation": "update",
        "data": [{ "scratch_master_id": "1", "single": 1, "multiple": 0, "from": "scratch_lottery_count" }] }],
    "user_ranking_league": [{ "operation": "update", "data": { "league_setting_id": "5", "from": "league" } }],
    "ranking": { "list": [{ "operation": "update", "data": { "ranking_id": "3", "user_id": "9", "from": "ranking" } }] },
    "login_bonus2": [{ "operation": "update", "data": { "from": "login_bonus2" } }],
    "dp_current": [{ "operation": "update", "data": { "id": "1", "from": "dp_current" } }],
    "sign_in": [{ "data": {} }],
    "month_card_bonus": [{ "data": { "hc": 0, "expire_date": "2040-01-01" } }]
})";

// Gives each section a row that fits any of them and says where it came from.
void fillEverySection(server::Player& player)
{
    for (const char* section : LISTED_SECTIONS) {
        // "from" names the section, which lets originsOfStoredRows() tell later which sections
        // reached the store.
        JsonPtr row = json::object({ { "from", section }, { "count", 1 }, { "lottery_count", json::array() } });
        for (const char* key : ID_KEYS)
            json::set(row, key, player.id);
        // This overwrites equal keys and keeps the others, so a field such as the player's name
        // survives in user_info.
        json_object_update(player.row(section), row.get());
    }
}

// Lets the server answer as usual and then lays OTHER_SECTIONS over the result. A section present
// in both, such as login_bonus2, is replaced as a whole and not merged.
server::Response withOtherSections(const server::Request&, const std::function<server::Response()>& usual)
{
    JsonPtr answer = json::parse(usual().body);
    json_object_update(answer.get(), parseJson(OTHER_SECTIONS).get());
    return { .body = json::dump(answer) };
}

// The finder is a parameter so that the same collection can be made from findByType() or from
// findByTypeFromDB(), and the two results compared with json_equal().
JsonPtr rowsByType(decltype(&DataStore::findByType) find = &DataStore::findByType)
{
    JsonPtr all = json::object();
    for (const std::string& type : UserData::getInstance()->getTypes())
        json::set(all, type, std::invoke(find, UserData::getInstance(), type));
    return all;
}

// Rows without a "from" are passed over, so rows that did not come from the prepared sections do
// not disturb the comparison.
std::vector<std::string> originsOfStoredRows()
{
    std::vector<std::string> origins;
    for (auto [type, rows] : json::members(rowsByType())) {
        for (auto [id, row] : json::members(rows)) {
            if (json_t* origin = json_object_get(row, "from"))
                origins.emplace_back(json::text(origin));
        }
    }
    return origins;
}

// Wraps a row in the envelope of an update. The row goes in as raw text, so a test can also pass
// something that is no object, such as "[]".
std::string update(std::string_view row)
{
    return fmt::format(R"({{"operation": "update", "data": {}}})", row);
}

// Reads the peak resident memory of this process from Linux's procfs, which gives it in kB: 204800
// becomes 200. The peak does not fall when memory is freed, so only the difference between two
// readings says something about the work in between.
long peakMegabytes()
{
    std::ifstream status("/proc/self/status");
    std::string word;
    long kilobytes = 0;
    // Stops at the label, leaving its number as the next word. If the file or the label is absent,
    // the stream has failed, kilobytes stays 0 and so does the result.
    while (status >> word && word != "VmHWM:") {}
    status >> kilobytes;
    return kilobytes / 1024;
}

using HostileAnswer = Online;

}

TEST(PlayerState, IsDownloadedWithEverySectionAndReadsBackAfterARestart)
{
    LocalServer server;
    // Declared outside the child process, so the folder outlives the first device and is handed to
    // the second.
    TempFolder phone;
    server.editPlayer(fillEverySection);
    server.script("user_data", withOtherSections);

    // The download happens in a process of its own, whose memory is gone when it ends. What the
    // second device knows of these rows must therefore come from the phone's folder.
    ASSERT_TRUE(runInChildProcess([&] {
        Device device(phone);
        registerPlayer();
        JsonPtr login = call("user/login")->getResponse();
        EXPECT_EQ(LazyJSON::getStringByPath(login.get(), "user_id"), UserData::getInstance()->getID());
        UserData::getInstance()->setDeleted(true);
        EXPECT_TRUE(call("user_data")->isSuccess());
    }));

    Device device(phone);
    UserData* player = UserData::getInstance();
    // Ranking types carry an id in their name, here league 5 and ranking 3 from OTHER_SECTIONS.
    // They are registered before originsOfStoredRows() walks over the types.
    player->registerCreaterAndCacheRankingDataByType("user_league_5");
    player->registerCreaterAndCacheRankingDataByType("user_ranking_detail_3");
    // The matcher counts duplicates, so each origin must turn up exactly as often as listed.
    // login_bonus2 is there once, through LISTED_SECTIONS, and sign_in and month_card_bonus are
    // missing because their data has no "from".
    std::vector<std::string> expected = { "bike_shop_item", "scratch_lottery_count", "league", "ranking",
        "dp_current" };
    expected.insert(expected.end(), std::begin(LISTED_SECTIONS), std::end(LISTED_SECTIONS));
    EXPECT_THAT(originsOfStoredRows(), UnorderedElementsAreArray(expected));
    EXPECT_EQ(player->getName(), "Rider");
    EXPECT_EQ(player->getMonthCardExpiredDate(), "2040-01-01");

    // The key and the chain have outlasted the restart too.
    EXPECT_TRUE(call("friend/refresh")->isSuccess());
    // Each request names the signature of the one before it. The last call before the restart was
    // user_data, so friend/refresh must name that one.
    EXPECT_EQ(server.arrivals().back().header("X-KORVAN-LAST-SIGNATURE"),
        server.arrivals("user_data").at(0).header("X-KORVAN-SIGNATURE"));
}

TEST(PlayerState, LosesItsOldRowsToAWholeAnswerAndNoneToALostOne)
{
    LogCapture log;
    LocalServer server;
    Device device;
    signUp();
    UserData* player = UserData::getInstance();
    // "gone" is a row planted on the phone alone. The server never sends it, so it shows whether a
    // type's old rows were cleared.
    const auto isKept = [&](const std::string& type) { return player->findByIdentifier(type, "gone") != nullptr; };

    const std::pair<const char*, std::vector<std::string>> calls[] = {
        { "user_data",
            { UserData::TYPE_UNIT, UserData::TYPE_KIOKU, UserData::TYPE_SCRATCH, UserData::TYPE_SCRATCH_LOTTERY_COUNT,
                UserData::TYPE_BIKE_SHOP_ITEM } },
        { "friend/refresh", { UserData::TYPE_FRIENDS } },
        { "ranking/list", { UserData::getTypeOfRankingDetail("1"), UserData::getTypeOfRankingTopDetail("1") } },
    };
    for (const auto& [path, types] : calls) {
        for (const std::string& type : types) {
            player->registerCreaterAndCacheRankingDataByType(type);
            ASSERT_TRUE(player->insertAndResize(type, "gone", json::object())) << type;
        }
        // The fault holds for one call: the first call below loses its answer, and the second gets
        // a whole one.
        server.script(path, fault::lostAnswer(), 1);
        // The id matches the ranking types made with "1" above; the other paths are simply sent
        // the same body.
        call(path, R"({"ranking_id": "1"})");
        // Without an answer there is nothing to put in place of the old rows, so clearing them
        // before the answer has arrived would fail here.
        EXPECT_TRUE(std::ranges::all_of(types, isKept)) << path;
        EXPECT_TRUE(call(path, R"({"ranking_id": "1"})")->isSuccess()) << path;
        EXPECT_TRUE(std::ranges::none_of(types, isKept)) << path;
    }
}

TEST(PlayerState, OutlastsARestartOfTheServerWhenItHasAStateFile)
{
    // Folder and device outlive both servers: the state file links the two runs, and the player
    // stays signed in without registering again.
    TempFolder folder;
    Device device;
    auto withServer = [&folder](const std::function<void()>& play) {
        Deployment settings = Deployment::current();
        // Lives only as long as this call, so the second run gets a new server that can know the
        // player only from state.json.
        server::Server server({ settings, desktop::projectFolder() / "server/data", folder.path("state.json") });
        // Port 0 lets the system choose a free port. The second server may get another one, so the
        // address is read back and installed before play() makes any call.
        ASSERT_TRUE(server.start(0));
        settings.gameHost = "127.0.0.1:" + std::to_string(server.getPort());
        Deployment::install(settings);
        play();
    };

    withServer([] {
        registerPlayer();
        call("user/setting", R"({"setting_list": [{"setting_id": 14, "status": 1}]})");
    });
    // The id was sent as the number 14 and comes back as the string "14", so the expected text
    // differs from the request.
    withServer(
        [] { EXPECT_THAT(call("user_data")->getResponseData(), HasSubstr(R"({"setting_id":"14","status":1})")); });
}

TEST_F(Online, TheNewPlayerFitsTheSampleMasterData)
{
    Masters::loadSample();
    UserData* player = UserData::getInstance();
    EXPECT_NE(player->getUserInfoLevelMaster(), nullptr);
    EXPECT_TRUE(player->isTutorialEnd());

    auto units = player->findRows(UserData::TYPE_UNIT);
    // Without this check an empty unit box would let the loop below pass without looking at
    // anything.
    EXPECT_THAT(units, Not(IsEmpty()));
    for (const JsonPtr& unit : units) {
        std::string masterId = LazyJSON::getStringByPath(unit.get(), UserData::KEY_UNITBOX_UNIT_MASTER_ID);
        EXPECT_NE(UnitMaster::get(masterId), nullptr) << masterId;
    }
}

TEST_F(HostileAnswer, IsAServerErrorAndLeavesNoSectionHalfApplied)
{
    // Puts a valid row, 900, ahead of the bad entry. If rows were applied one by one as they are
    // read, 900 would remain after the refusal and the comparison with the earlier rows would
    // fail.
    auto afterAGoodUnit = [](const std::string& entry) {
        return fmt::format(R"({{"unit_box": [{}, {}]}})", update(R"({"a": "900"})"), entry);
    };
    // The ranking id becomes part of a type's name, so these cases try ids that would do harm
    // inside a table or file name.
    auto ranking = [](std::string_view id) {
        std::string row = fmt::format(R"({{"ranking_id": "{}", "user_id": "1"}})", id);
        return fmt::format(R"({{"ranking": {{"list": [{}]}}}})", update(row));
    };
    // The cases are, in order: an id that is a number, data that is no object, an unknown
    // operation, an entry that is no object, an integer beyond 64 bits, a real beyond a double,
    // another player's user_info, two ranking ids that are no plain number, and nesting 100000
    // levels deep.
    const std::string bodies[] = {
        afterAGoodUnit(update(R"({"a": 901})")),
        afterAGoodUnit(update("[]")),
        afterAGoodUnit(R"({"operation": "merge", "data": {"a": "901"}})"),
        afterAGoodUnit("7"),
        afterAGoodUnit(update(R"({"a": "901", "b": 99999999999999999999999})")),
        afterAGoodUnit(update(R"({"a": "901", "b": 1e999})")),
        R"({"user_info": [)" + update(R"({"id": "999", "name": "Stranger"})") + "]}",
        ranking("1; DROP TABLE user_unit_data"),
        ranking("../../outside"),
        std::string(100000, '['),
    };

    // Taken from the database but compared with the rows from findByType() in the loop and with
    // the database after it, so neither may change and the two must agree from the start.
    JsonPtr before = rowsByType(&DataStore::findByTypeFromDB);
    // A refused answer must not move the chain of signatures on, or the next request would name a
    // predecessor that was never accepted.
    std::string signature = GameServerRequest::getLastSignature();
    for (const std::string& body : bodies) {
        // Cut to 200 characters because the last body has 100000.
        SCOPED_TRACE(body.substr(0, 200));
        server.script("time", fault::answer(body));
        auto request = call("time");
        EXPECT_EQ(request->getStatus(), HttpRequest::STATUS_SERVER_ERROR);
        EXPECT_EQ(request->getResponse(), nullptr);
        EXPECT_TRUE(json_equal(rowsByType().get(), before.get()));
    }
    EXPECT_TRUE(json_equal(rowsByType(&DataStore::findByTypeFromDB).get(), before.get()));
    EXPECT_EQ(GameServerRequest::getLastSignature(), signature);
}

TEST_F(HostileAnswer, CannotMakeARowIdRunAsSqlOrANumberOverflow)
{
    // Pasted into a statement, the quote would close the literal and the rest would run as SQL.
    // Finding the row under exactly this id, and unit 1 beside it, shows that the text was stored
    // as data and the table still stands.
    std::string id = "x'); DROP TABLE user_unit_data; --";
    // Uses the player's own id, since a user_info with another id is refused as a whole. 1e300
    // exceeds an int, and the digits of created_at exceed 64 bits.
    std::string info = fmt::format(
        R"({{"id": "{}", "level": 1e300, "created_at": "99999999999999999999999"}})", UserData::getInstance()->getID());
    server.script("time",
        fault::answer(fmt::format(
            R"({{"unit_box": [{}], "user_info": [{}]}})", update(R"({"a": ")" + id + "\"}"), update(info))));
    server.script("friend/refresh", fault::header("X-KORVAN-SERVER-TIMESTAMP", "99999999999999999999999"));

    EXPECT_TRUE(call("time")->isSuccess());
    EXPECT_NE(UserData::getInstance()->findByIdentifierFromDB(UserData::TYPE_UNIT, id), nullptr);
    EXPECT_NE(UserData::getInstance()->findByIdentifierFromDB(UserData::TYPE_UNIT, "1"), nullptr);
    // Either -1 or a value held at the top of the range will do; a wrapped or cut-off number
    // fails.
    EXPECT_THAT(UserData::getInstance()->getLevel(), AnyOf(-1, Ge(INT_MAX)));
    EXPECT_GE(UserData::getInstance()->getUserInfoRegistrationCreatedAt(), 0);
    EXPECT_TRUE(call("friend/refresh")->isSuccess());
    // One more call after the oversized timestamp shows that it does not spoil the requests that
    // follow.
    EXPECT_TRUE(call("time")->isSuccess());
}

TEST_F(HostileAnswer, ThatIsHugeOrEndlessIsBrokenOffBeforeMemoryRunsAway)
{
    // Parsed, these empty objects would take several gigabytes.
    std::string huge = "[{},";
    // Copying from position 1 leaves out the bracket, so whole "{}," groups are added: the length
    // goes 4, 7, 13, 25 and so on. The cap of 3,000,000 is a multiple of 3 and keeps the groups
    // whole. The text ends with over 16 million objects.
    while (huge.size() < 50'000'000)
        huge.append(huge, 1, std::min<size_t>(huge.size() - 1, 3'000'000));
    // The text ends in a comma, so a last object is needed before the bracket to keep the JSON
    // valid; the refusal is then not due to a syntax error.
    huge += "{}]";

    // Earlier tests in this process may already have raised the peak, so it is read first and only
    // the growth is judged.
    long before = peakMegabytes();
    for (const auto& fault : { fault::neverEnding(), fault::answer(std::move(huge)) }) {
        server.script("time", fault);
        auto request = call("time");
        EXPECT_EQ(request->getStatus(), HttpRequest::STATUS_SERVER_ERROR);
        EXPECT_EQ(request->getResponse(), nullptr);
    }
    EXPECT_LT(peakMegabytes() - before, 1000) << "the server's copies of the body count too";
}
