#include "game/base/StringResource.h"
#include "game/master/owned/Unit2.h"
#include "game/screens/other/MigrationVerifyDialog.h"
#include "game/title/AccountPasswordUtil.h"
#include "game/userdata/UserData.h"
#include "tests/support/ChildProcess.h"
#include "tests/support/Rider.h"
#include "tests/support/findField.h"
#include "tests/title/Player.h"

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
protected:
    // Puts the phone that was in use aside under this name, and takes out another one, or a new one.
    void changePhone(const std::string& from, const std::string& to) const
    {
        fs::rename(folder.path("phone"), folder.path(from));
        if (fs::exists(folder.path(to)))
            fs::rename(folder.path(to), folder.path("phone"));
    }

    static void enterAccount(Game& game)
    {
        ASSERT_TRUE(game.reachTitle());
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

    static void startVeteranWithAccount(Game& game)
    {
        game.server.startAs("veteran");
        ASSERT_TRUE(game.reachHome());
        const auto account = server::json::object({ { "migration_account", ACCOUNT },
            { "password", AccountPasswordUtil::encryptOriginPwd(PASSWORD) } });
        const Rider rider = Rider::withId(game.server, UserData::getInstance()->getID());
        ASSERT_EQ(rider.call("migration/register", account).getErrorCode(), 0);
    }

    // What has been noted of a player, in a life before this one.
    static std::string readNote(const std::string& file)
    {
        std::string line;
        std::getline(std::ifstream(file), line);
        return line;
    }

    static std::string describePlayer()
    {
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

    changePhone("first", "second");
    ASSERT_TRUE(runInChildProcess([&] {
        Game game(folder);
        enterAccount(game);
        ASSERT_TRUE(game.waitForText("Welcome back!"));
        game.wait(0.5f);
        game.savePicture("account-welcome");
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
        game.allowInLog("");
        ASSERT_TRUE(game.reachTitle());
        EXPECT_EQ(Player(game).play(2), (std::vector<std::string>{ "title", "dialog_migration_error_12" }));
        EXPECT_EQ(UserData::getInstance()->getID(), "");
    }));

    EXPECT_TRUE(isStored(ACCOUNT)) << "the search must be able to find something";
    EXPECT_FALSE(isStored(PASSWORD));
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

    std::optional<Game> game;
    const auto runOn = [&] { game->step(); };
    const auto hasAgreed = [&] { return !game->server.arrivals("migration/migrate").empty(); };
    ASSERT_TRUE(killChildProcessAfter(
        0ms,
        [&] {
            game.emplace(folder);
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
