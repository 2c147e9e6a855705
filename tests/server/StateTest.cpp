/*
 * Starts servers one after another on the same state file and checks what is still there: runs,
 * players and a device's session. It also damages the file, makes a save fail and locks a device
 * folder twice. A server holds its file while it lives, so a test has to end one before it starts
 * the next. The last two tests need no file: one loads the veteran player into the game, the other
 * sends a body that is too long.
 */
#include "desktop/DeviceLock.h"
#include "game/userdata/UserData.h"
#include "server/ReadFile.h"
#include "tests/server/Riding.h"
#include "tests/support/Device.h"
#include "tests/support/GameCalls.h"
#include "tests/support/TempFolder.h"

#include <httplib.h>
#include <sys/resource.h>

#include <csignal>

namespace {

using namespace riding;
using testing::HasSubstr;
namespace fs = std::filesystem;

class State : public testing::Test {
protected:
    // "" when a server starts on the file.
    static std::string complaintAbout(const fs::path& stateFile)
    {
        try {
            // Gone again on return, so the check doesn't keep the file in use.
            support::LocalServer server(stateFile);
            return "";
        } catch (const std::runtime_error& failure) {
            return failure.what();
        }
    }

    support::TempFolder folder;
    const fs::path file = folder.path("server.sqlite");
};

}

TEST_F(State, ARunOutlivesTheServerAndIsPaidOnce)
{
    const Row start = startOf("10102");
    // Kept outside the block, whose end stops the first server and frees the file for the next.
    std::string id;
    {
        support::LocalServer server(file);
        const Rider rider(server);
        id = rider.id;
        rider.call("quest/start", start);
        rider.call("quest/retry", endOf(rider, start, R"({"retry_count": 2})"));
    }
    for (int life = 0; life < 2; ++life) {
        support::LocalServer server(file);
        const Rider rider = Rider::withId(server, id);
        // The first life finds the 2 retries in the file. Its end closes the run, so the second
        // life finds 0.
        EXPECT_EQ(rider.call("quest/retry_count").integer("retry_count"), life == 0 ? 2 : 0);
        // The same end is accepted again in the second life, but the 50 gems below don't grow.
        EXPECT_EQ(rider.call("quest/end", endOf(rider, start)).getErrorCode(), 0);
        EXPECT_EQ(rider.count(Good::Hc), 50) << "a continue and a first clear";
        // A new player after a restart must not get an id that is already taken.
        EXPECT_NE(Rider(server).id, id);
    }
}

TEST_F(State, ADeviceGoesOnWithItsChainAfterARestart)
{
    std::optional<support::LocalServer> server(file);
    support::Device device;
    support::signUp();
    // A refused call just before the restart, so the call after it has to get over both.
    EXPECT_FALSE(support::call("no/such/path")->isSuccess());
    // emplace destroys the old server before it builds the new one, so the file is free by then.
    server.emplace(file);
    EXPECT_TRUE(support::call("quest/retry_count")->isSuccess());
}

TEST_F(State, AFileThatCannotBeUsedIsRefusedAndLeftAsItIs)
{
    {
        support::LocalServer server(file);
        const Rider veteran(server, "veteran");
        // The refused second server must not disturb the first, which still answers.
        EXPECT_THAT(complaintAbout(file), HasSubstr("in use"));
        EXPECT_EQ(veteran.call("user_data").status, 200);
    }
    const std::string sound = server::readFile(file).value();
    std::string scribbled = sound;
    // Overwrites 20 bytes with as many others. The file keeps its size, but the JSON in it can't
    // be parsed.
    scribbled.replace(sound.find("\"user_info\""), 20, 20, '}');

    // Cut short by a few bytes, cut by 4096, which is SQLite's usual page size, no database at
    // all, and one with broken content.
    for (const std::string& damaged : { sound.substr(0, sound.size() - 20), sound.substr(0, sound.size() - 4096),
             std::string(4096, 'x'), scribbled }) {
        ASSERT_TRUE(engine::files::write(file, damaged));
        EXPECT_THAT(complaintAbout(file), HasSubstr("damaged"));
        // A plain comparison, since EXPECT_EQ would print both binary files on a failure.
        EXPECT_TRUE(server::readFile(file) == damaged);
    }
    EXPECT_THAT(complaintAbout(folder.path("missing/server.sqlite")), HasSubstr("can't be opened"));
}

TEST_F(State, ACallThatCannotBeSavedHasNotHappened)
{
    support::LocalServer server(file);
    const Rider rider(server);
    const std::string before = stateOf(rider);

    // A write beyond the file size limit raises this signal, which would end the whole test
    // program. Ignored, it lets the write fail with an error that the server can handle.
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit usual{};
    getrlimit(RLIMIT_FSIZE, &usual);
    // Lowers just the soft limit. A lowered hard limit couldn't be raised again without
    // privileges.
    const rlimit full{ 0, usual.rlim_max };
    setrlimit(RLIMIT_FSIZE, &full);
    // Kept in a variable so that the limit, which holds for the whole process, is lifted before
    // anything is checked or printed.
    const int status = rider.call("sign_in/sign").status;
    setrlimit(RLIMIT_FSIZE, &usual);

    EXPECT_EQ(status, 500);
    EXPECT_EQ(stateOf(rider), before);
    EXPECT_EQ(rider.call("sign_in/sign").status, 200);
}

TEST_F(State, ADeviceFolderHoldsOneGame)
{
    std::optional<desktop::DeviceLock> first(folder.path("device"));
    EXPECT_TRUE(first->isHeld());
    // The second lock fails even within the same process, and a new one succeeds once the first is
    // released.
    EXPECT_FALSE(desktop::DeviceLock(folder.path("device")).isHeld());
    first.reset();
    EXPECT_TRUE(desktop::DeviceLock(folder.path("device")).isHeld());
}

TEST(Veteran, HasEverythingUnlockedAndRowsThatADeviceTakes)
{
    support::LocalServer server;
    support::Device device;
    // Comes before signUp, which makes the player.
    server.startAs("veteran");
    support::signUp();

    using korvan::UserData;
    const UserData& player = *UserData::getInstance();
    EXPECT_TRUE(player.isMultiPlayUnlocked() && player.isRaidQuestUnlocked() && player.isWorldDUnlocked()
        && player.isBikeGarageUnlocked());
    for (const char* type : { UserData::TYPE_FRIENDS, UserData::TYPE_MAIL, UserData::TYPE_MATERIAL_UNIT,
             UserData::TYPE_ARTIFACT, UserData::TYPE_BIKE_SUB_PARTS_BOX, UserData::TYPE_GACHA_TICKET })
        EXPECT_GE(player.getNumberOfIdentifier(type), 3) << type;
    for (const char* deck : { "deck1", "deck2", "deck3" }) {
        const Row start = startOf("40605");
        start.set("deck_id", deck);
        EXPECT_TRUE(support::call("quest/start", json::dump(start.get()))->isSuccess()) << deck;
    }
}

TEST(Listener, StopsReadingABodyThatHasNoLengthAtTheLimit)
{
    support::LocalServer server;
    // Writing to a connection that the server has closed would otherwise end the process.
    std::signal(SIGPIPE, SIG_IGN);
    httplib::Client client("http://" + korvan::Deployment::current().gameHost);
    const std::string megabyte(1 << 20, ' ');
    int sent = 0;
    client.Post(
        "/game_client/api/time",
        [&](size_t, httplib::DataSink& sink) {
            // Counts before it writes, so 33 means that 32 writes of a megabyte went through. If
            // the server is still reading after 33, the body ends here by itself instead of going
            // on forever.
            if (++sent > 33)
                sink.done();
            return sent > 33 || sink.write(megabyte.data(), megabyte.size());
        },
        "application/json");
    EXPECT_GT(sent, 32);
    // The body was given up before it became a call.
    EXPECT_TRUE(server.arrivals("time").empty());
}
