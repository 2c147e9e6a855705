#include "game/base/StringResource.h"
#include "game/master/owned/Unit2.h"
#include "game/screens/other/MigrationVerifyDialog.h"
#include "game/title/AccountPasswordUtil.h"
#include "game/userdata/UserData.h"
#include "tests/support/ChildProcess.h"
#include "tests/support/Rider.h"
#include "tests/support/findField.h"
#include "tests/title/Player.h"

#include <fstream>

using namespace korvan;
using namespace support;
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

    static std::string describePlayer()
    {
        const UserData* player = UserData::getInstance();
        std::string all = fmt::format("{} {} {} gems {} coins, units", player->getID(), player->getName(),
            player->getHC(), player->getSC());
        for (const auto& unit : player->getUnitBox())
            all += " " + unit->getID();
        return all;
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
        ASSERT_TRUE(game.reachTitle());
        game.tap(game.find({ QUESTION_BUTTON }));
        enterAccount(game);
        ASSERT_TRUE(game.waitForText("Welcome back!"));
        game.wait(0.5f);
        game.savePicture("account-welcome");
        game.back();
        game.wait(0.5f);
        EXPECT_TRUE(game.tapText("OK"));
        game.wait(0.5f);
        ASSERT_TRUE(game.reachHome());

        std::string owned;
        std::getline(std::ifstream(notes), owned);
        EXPECT_EQ(describePlayer(), owned);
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
