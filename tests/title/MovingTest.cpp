/*
 * Moves a player between phones and checks who owns the device afterwards and what is left of the
 * owner before. Phones are folders beside the server's data in one temporary folder, so they can
 * be swapped between two lives of the game while the server remembers everything. Lives share no
 * memory, so what one must tell the next goes through a small text file in the same folder. The
 * later tests build on the same fixture: one tries several ways to a new player, the other
 * disturbs the move at different calls.
 */
#include "game/base/StringResource.h"
#include "game/master/owned/Unit2.h"
#include "game/net/GameServerRequest.h"
#include "game/screens/multiplayer/lobby/RoomFilters.h"
#include "game/screens/other/MigrationVerifyDialog.h"
#include "game/screens/social/FriendBoxFilterType.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/events/LeagueData.h"
#include "game/userdata/player/AccountPasswordUtil.h"
#include "game/userdata/settings/UserSettings.h"
#include "game/userdata/settings/boundAccount.h"
#include "game/userdata/shop/ProductListCache.h"
#include "tests/support/ChildProcess.h"
#include "tests/support/Device.h"
#include "tests/support/GameCalls.h"
#include "tests/support/Rider.h"
#include "tests/support/findField.h"
#include "tests/title/Player.h"
#include "tests/title/expectOneMind.h"
#include "tests/title/trouble/CalmPlayer.h"
#include "tests/title/trouble/Trouble.h"

#include <fmt/format.h>

#include <fstream>
#include <set>

using namespace korvan;
using namespace support;
using namespace std::chrono_literals;
namespace fs = std::filesystem;

namespace {

constexpr int QUESTION_BUTTON = 11;
constexpr char ACCOUNT[] = "rider_one";
constexpr char PASSWORD[] = "Lantern24Orchid";

// Phones that take turns at one server. Each life of the game is a process of its own.
class Moving : public testing::Test {
public:
    // Puts the phone that was in use aside under this name, and takes out another one, or a new one.
    void changePhone(const std::string& from, const std::string& to) const
    {
        // The phone in use is the folder named "phone". After changePhone("first", "second") the
        // old one lies under "first"; if "second" exists it takes the free name, and if not, the
        // next game finds no folder and begins on a new phone. The phone must not be in use by a
        // running game, and the name it is put aside under must be free.
        fs::rename(folder.path("phone"), folder.path(from));
        if (fs::exists(folder.path(to)))
            fs::rename(folder.path(to), folder.path("phone"));
    }

    static void enterAccount(Game& game)
    {
        ASSERT_TRUE(game.reachTitle());
        // A device that already has a player is asked for a confirmation before the form opens;
        // one without an ID gets the form directly. Waiting for the question on an empty device
        // would fail.
        const bool hasPlayer = !UserData::getInstance()->getID().empty();
        game.tap(game.find({ QUESTION_BUTTON }));
        if (hasPlayer) {
            ASSERT_TRUE(game.waitForText(tableText("dialog_modal37.3_2")));
            game.wait(0.5f);
            EXPECT_TRUE(game.tapText("Yes"));
        }
        ASSERT_TRUE(game.waitUntil([&] { return game.findFront<MigrationVerifyDialog>(); }));
        game.wait(0.5f);
        findField(game, 7)->setText(ACCOUNT);
        findField(game, 11)->setText(PASSWORD);
        EXPECT_TRUE(game.tapText("Yes"));
    }

    // The home has to be reached before the account is opened, since the player's ID is known to
    // the device only after the login.
    static void startVeteranWithAccount(Game& game)
    {
        game.server.startAs("veteran");
        ASSERT_TRUE(game.reachHome());
        openAccount(Rider::withId(game.server, UserData::getInstance()->getID()));
    }

    // Registers at the server directly, without the screens, and sends the password in the
    // encrypted form. An error code other than 0 ends the setup.
    static void openAccount(const Rider& rider)
    {
        const auto account = server::json::object(
            { { "migration_account", ACCOUNT }, { "password", AccountPasswordUtil::encryptOriginPwd(PASSWORD) } });
        ASSERT_EQ(rider.call("migration/register", account).getErrorCode(), 0);
    }

    // An account must have been registered on this server by an earlier life, or the welcome never
    // comes.
    static void comeWithAccount(Game& game)
    {
        ASSERT_NO_FATAL_FAILURE(enterAccount(game));
        ASSERT_TRUE(game.waitForText("Welcome back!"));
        game.wait(0.5f);
        EXPECT_TRUE(game.tapText("OK"));
        game.wait(0.5f);
        ASSERT_TRUE(game.reachHome());
    }

    // What has been noted of a player, in a life before this one.
    static std::string readNote(const std::string& file)
    {
        // Just the first line is read, which is enough because the notes are written as one line;
        // a file that can't be opened gives an empty string.
        std::string line;
        std::getline(std::ifstream(file), line);
        return line;
    }

    static std::string describePlayer()
    {
        // The result is one line to compare as a whole, such as "7 Ann 5 gems 100 coins, units 11
        // 12". As the set sorts the IDs, the same units give the same text whatever their order in
        // the box.
        const UserData* player = UserData::getInstance();
        std::set<std::string> units; // the box has no order of its own
        for (const auto& unit : player->getUnitBox())
            units.insert(unit->getID());
        return fmt::format("{} {} {} gems {} coins, units {}", player->getID(), player->getName(), player->getHC(),
            player->getSC(), fmt::join(units, " "));
    }

    // Whether any file of the phones or the server holds this text.
    bool isStored(const std::string& text) const
    {
        for (const auto& file : fs::recursive_directory_iterator(folder.path())) {
            if (!file.is_regular_file())
                continue;
            // Read as binary and as a whole, so that no byte is changed and a text is found
            // wherever it lies in the file.
            std::ifstream input(file.path(), std::ios::binary);
            if (std::string(std::istreambuf_iterator<char>(input), {}).find(text) != std::string::npos)
                return true;
        }
        return false;
    }

    TempFolder folder;
};

}

TEST_F(Moving, APlayerComesToASecondPhoneWithEverythingAndTheFirstIsToldSo)
{
    const std::string notes = folder.path("owned.txt");
    ASSERT_TRUE(runInChildProcess([&] {
        Game game(folder);
        startVeteranWithAccount(game);
        std::ofstream(notes) << describePlayer();
    }));

    // There is no folder named "second" yet, so the next life starts on a new phone.
    changePhone("first", "second");
    ASSERT_TRUE(runInChildProcess([&] {
        Game game(folder);
        enterAccount(game);
        ASSERT_TRUE(game.waitForText("Welcome back!"));
        game.wait(0.5f);
        game.savePicture("account-welcome");
        // The back key must not close the welcome: the tap on OK after it needs the dialog to be
        // still there.
        game.back();
        game.wait(0.5f);
        EXPECT_TRUE(game.tapText("OK"));
        game.wait(0.5f);
        ASSERT_TRUE(game.reachHome());

        EXPECT_EQ(describePlayer(), readNote(notes));
    }));

    changePhone("second", "first");
    ASSERT_TRUE(runInChildProcess([&] {
        Game game(folder);
        comeWithAccount(game);
        EXPECT_EQ(describePlayer(), readNote(notes)) << "and back, at the first try";
    }));

    // The second phone comes back with the files it had before the player moved away from it. Its
    // login must be refused, which the trail shows as the title followed by the dialog, and the
    // device must then forget the player's ID.
    changePhone("first", "second");
    ASSERT_TRUE(runInChildProcess([&] {
        Game game(folder);
        game.allowInLog("");
        ASSERT_TRUE(game.reachTitle());
        EXPECT_EQ(Player(game).play(2), (std::vector<std::string>{ "title", "dialog_migration_error_12" }));
        EXPECT_EQ(UserData::getInstance()->getID(), "");
    }));

    EXPECT_TRUE(isStored(ACCOUNT)) << "the search must be able to find something";
    EXPECT_FALSE(isStored(PASSWORD));
    // The encrypted form must not be kept either, since it is what the server accepts in place of
    // the password.
    EXPECT_FALSE(isStored(AccountPasswordUtil::encryptOriginPwd(PASSWORD)));
}

TEST_F(Moving, AKillOnTheWayLeavesThePhoneToOneOfTheTwoWhole)
{
    const std::string arriving = folder.path("arriving.txt");
    const std::string present = folder.path("present.txt");
    ASSERT_TRUE(runInChildProcess([&] {
        Game game(folder);
        startVeteranWithAccount(game);
        std::ofstream(arriving) << describePlayer();
    }));
    changePhone("first", "second");
    ASSERT_TRUE(runInChildProcess([&] {
        Game game(folder);
        game.server.startAs("settled");
        ASSERT_TRUE(game.reachHome());
        std::ofstream(present) << describePlayer();
    }));

    // Declared outside the lambdas because two of them share it: one creates the game and brings
    // it to the right moment, the other keeps stepping it until the kill.
    std::optional<Game> game;
    const auto runOn = [&] { game->step(); };
    const auto hasAgreed = [&] { return !game->server.arrivals("migration/migrate").empty(); };
    ASSERT_TRUE(killChildProcessAfter(
        0ms,
        [&] {
            game.emplace(folder);
            // The server carries out the move but its answer is lost, so the kill falls between
            // the two sides: the server has agreed and the device doesn't know. The next life must
            // still find the player who was on the phone before.
            game->server.script("migration/migrate", fault::lostAnswer());
            enterAccount(*game);
            EXPECT_TRUE(game->waitUntil(hasAgreed));
        },
        runOn));
    ASSERT_TRUE(runInChildProcess([&] {
        Game next(folder);
        ASSERT_TRUE(next.reachHome());
        EXPECT_EQ(describePlayer(), readNote(present)) << "the phone never heard of the other one";
    }));

    // This time the kill comes after the welcome is shown, when the device has heard of the move,
    // so the next life must open with the arriving player and no second entry.
    ASSERT_TRUE(killChildProcessAfter(
        0ms,
        [&] {
            game.emplace(folder);
            enterAccount(*game);
            EXPECT_TRUE(game->waitForText("Welcome back!")) << "the account can be entered again";
        },
        runOn));
    Game last(folder);
    ASSERT_TRUE(last.reachHome());
    EXPECT_EQ(describePlayer(), readNote(arriving));
}

namespace {

// How a phone comes to its next player.
struct Road {
    // It becomes the last part of the test's name, so it must be unique and made of characters
    // that GoogleTest allows there.
    const char* name;
    // A plain function pointer, which is why the lambdas in the table capture nothing and get the
    // game as an argument.
    void (*take)(Game& game);
};

// Gives the player another key on the server, as if they had gone to another phone, so that this
// device is refused from its next call on. The device must be logged in or hold a player's ID, as
// that tells whom to move.
void moveAway(Game& game)
{
    Rider::withId(game.server, UserData::getInstance()->getID()).act([](server::Call& call) {
        call.world.players.move(call, call.player, "the key of another phone");
    });
}

void playAgainAsSomebodyNew(Game& game)
{
    Player player(game);
    // Goes one step at a time, because the number of steps to the home differs between the roads.
    while (!game.isAtHome())
        player.play(1);
}

const Road ROADS[] = {
    { "ByAnAccount", [](Game& game) { Moving::comeWithAccount(game); } },
    { "AfterARefusedLogin",
        [](Game& game) {
            ASSERT_TRUE(game.reachTitle());
            moveAway(game);
            playAgainAsSomebodyNew(game);
        } },
    { "AfterARefusedCall",
        [](Game& game) {
            ASSERT_TRUE(game.reachHome());
            game.settle();
            moveAway(game);
            // Any call to the server would do to meet the refusal. The dialog alone must not
            // remove the player: the ID is still there until the title has logged in again.
            LoadingLayer::send(std::make_shared<GameServerRequest>("friend/refresh"), nullptr);
            ASSERT_TRUE(game.waitForText(tableText("dialog_migration_error_12")));
            game.wait(0.5f);
            EXPECT_NE(UserData::getInstance()->getID(), "") << "the title's login decides";
            EXPECT_TRUE(game.tapText("OK"));
            ASSERT_TRUE(game.reachTitle());
            playAgainAsSomebodyNew(game);
        } },
    { "ByTheStoresLogin",
        [](Game& game) {
            // The answer has to be in place before the game starts its login, which happens on the
            // way to the home.
            game.host.answer("TDAdTracking.UseSDKLogin", true);
            ASSERT_TRUE(game.reachHome());
        } },
};

}

class NextPlayer : public Moving, public testing::WithParamInterface<Road> {};

TEST_P(NextPlayer, InheritsNothing)
{
    // The same ID as league_setting_id in the JSON below, so the first owner is in league "9" of
    // it and the next player must find an empty league there.
    constexpr char LEAGUE[] = "77";
    const std::string notes = folder.path("owner.txt");
    ASSERT_TRUE(runInChildProcess([&] {
        Game game(folder);
        game.server.startAs("veteran");
        openAccount(Rider(game.server, "veteran"));
        ASSERT_TRUE(game.reachHome());

        UserData* owner = UserData::getInstance();
        std::ofstream(notes) << owner->getID();
        Rider::withId(game.server, owner->getID()).act([](server::Call& call) {
            call.player.open("user_setting", "setting_id", "5").set("status", 10);
            call.player.open("user_ring_shop_purchase_count", "item_id", "1").set("count", 3);
        });
        // Fetches the player's data again, so that what was just changed on the server reaches the
        // device too and can be left behind there.
        call("user_data");
        // From here on the first owner leaves a trace in each place that the second life looks at:
        // the player's data, the bound account, the settings, the room filters and the product
        // cache. A new check there needs its counterpart here, or it passes without proving
        // anything.
        owner->sethasBuyMonthCard(true);
        owner->setMonthCardCount(20);
        owner->registerCreaterAndCacheRankingDataByType(UserData::getTypeOfLeague(LEAGUE));
        owner->insertOrUpdateAndResize(
            UserData::getTypeOfLeague(LEAGUE), "1", parseJson(R"({ "league_id": "9", "league_setting_id": "77" })"));
        setBoundAccount("an_account");
        UserSettings::readNovelId("seen_by_the_first");
        UserSettings::setIsSplitScreenMode(true);
        UserSettings::setDefaultSupporterFilterTypes({ FriendBoxFilterType::FAVORITE });
        RoomFilters::setQuestFilter(ROOM_FILTER_STORY, true);
        UserSettings::setIsMultiplayRoomPublic(false);
        ProductListCache({ "bought_by_the_first" }, Time::now()).save();
        game.settle();
    }));

    // No changePhone comes before this life: it opens the same phone with everything that the
    // first owner has left on it.
    ASSERT_TRUE(runInChildProcess([&] {
        Game game(folder);
        game.allowInLog("");
        game.server.startAs("settled");
        // Written in this life, but before the road is taken, so it still belongs to the time
        // before the new player.
        UserSettings::setLastSupportedAt("a_friend_of_the_first", 50);
        ASSERT_NO_FATAL_FAILURE(GetParam().take(game));
        game.settle();

        const UserData* player = UserData::getInstance();
        EXPECT_NE(player->getID(), readNote(notes));
        EXPECT_FALSE(player->hasBuyMonthCard());
        // Zero and a negative count both mean that no month card is left.
        EXPECT_LE(player->getMonthCardCount(), 0);
        EXPECT_EQ(LeagueData::get(LEAGUE)->getCurrentLeagueId(), "");
        EXPECT_EQ(getBoundAccount(), "");
        EXPECT_FALSE(UserSettings::isReadNovelId("seen_by_the_first"));
        EXPECT_FALSE(UserSettings::isSplitScreenMode()) << "the first lesson speaks of the usual way to steer";
        EXPECT_FALSE(UserSettings::isFriendBoxFilter()) << "a newcomer's first lenders would be hidden";
        EXPECT_FALSE(RoomFilters::isActiveQuestFilter()) << "and so would the rooms";
        EXPECT_TRUE(UserSettings::isMultiplayRoomPublic()) << "nobody could come to theirs";
        EXPECT_EQ(UserSettings::getLastSupportedAt("a_friend_of_the_first"), 0);
        EXPECT_FALSE(ProductListCache::load()) << "the home would hide a sale that the first has bought up";
        expectOneMind();
    }));
}

INSTANTIATE_TEST_SUITE_P(Moving, NextPlayer, testing::ValuesIn(ROADS), [](const auto& row) { return row.param.name; });

namespace {
// In the order in which a move makes them. The first is treated apart in the test, since it is
// made while the account is being entered.
constexpr const char* CALLS[] = { "migration/migrate", "user/login", "user_data" };
}

class TroubledMove : public Moving, public testing::WithParamInterface<std::tuple<const char*, Trouble>> {};

// The application is killed or an answer is lost, when the server has done its part, or new master data comes.
TEST_P(TroubledMove, LeavesDeviceAndServerOfOneMind)
{
    const auto [path, trouble] = GetParam();
    const std::string notes = folder.path("arriving.txt");
    ASSERT_TRUE(runInChildProcess([&] {
        Game game(folder);
        game.server.startAs("settled");
        const Rider arriving(game.server, "veteran");
        std::ofstream(notes) << arriving.id;
        openAccount(arriving);
        ASSERT_TRUE(game.reachHome());
    }));

    std::optional<Game> game;
    // Path and trouble are copied by name because they are structured bindings, which not every
    // compiler lets a lambda capture by default.
    const auto meetTrouble = [&, path = path, trouble = trouble] {
        game.emplace(folder);
        game->allowInLog("");
        // Login and player data are also asked for on the way to the title, so for these the fault
        // is set up only after the welcome; otherwise it would strike the old player's login
        // instead of the new one's. For the move itself it must be there before the account is
        // entered.
        if (std::string_view(path) != CALLS[0]) {
            enterAccount(*game);
            EXPECT_TRUE(game->waitForText("Welcome back!"));
        }
        game->server.script(path, faultOf(trouble), 1);
        // Earlier calls to the same path don't count: if a login has arrived once already, the
        // player goes on until there are two.
        const size_t before = game->server.arrivals(path).size();
        if (std::string_view(path) == CALLS[0])
            enterAccount(*game);
        EXPECT_TRUE(CalmPlayer(*game).playUntil([&] { return game->server.arrivals(path).size() > before; }));
    };
    // A killed game is gone with its process, so a new one is started on the same folder. After
    // the other troubles the same game plays on and has to recover by itself.
    if (trouble == Trouble::KILLED) {
        ASSERT_TRUE(killChildProcessAfter(0ms, meetTrouble, [&] { game->step(); }));
        game.emplace(folder);
    } else {
        meetTrouble();
    }
    ASSERT_TRUE(CalmPlayer(*game).comeHome());
    game->settle();
    // A trouble at the login or the player's data comes after the welcome, so the arriving player
    // must be there. At the move itself either player is right, as long as device and server
    // agree. Comparing pointers is enough here, because the parameters are taken from CALLS
    // itself.
    const bool hasArrived = UserData::getInstance()->getID() == readNote(notes);
    EXPECT_TRUE(hasArrived || path == CALLS[0]) << "only a device that never heard of the move keeps its player";
    expectOneMind();
}

// Three calls with three troubles each give nine tests.
INSTANTIATE_TEST_SUITE_P(Moving, TroubledMove,
    testing::Combine(testing::ValuesIn(CALLS), testing::Values(Trouble::KILLED, Trouble::LOST, Trouble::OUTDATED)));
