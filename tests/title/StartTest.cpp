/*
 * Takes the app from its splash towards the home, a ride or a lesson, mostly with some trouble on
 * the way, and compares what the player meets and what is left on the device. STARTS holds the
 * cases. For a phone that has been used, a child process first fills a folder; then Starting opens
 * a game over it, brings the trouble, lets a Player go on with a cure at each obstacle, and checks
 * the trail before the state. A last test watches the touches during a fetch in the background.
 */
#include "desktop/Folders.h"
#include "desktop/host/NativeCall.h"
#include "desktop/pilot/shortcuts.h"
#include "engine/base/Calendar.h"
#include "engine/files/Files.h"
#include "engine/input/Input.h"
#include "game/Openers.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/AssetPreloader.h"
#include "game/base/StringResource.h"
#include "game/master/MasterData.h"
#include "game/net/HttpHeaderUtil.h"
#include "game/net/identity/RegisterUser.h"
#include "game/platform/sdk/SdkEntries.h"
#include "game/title/MaintenanceManager.h"
#include "game/title/OpeningManager.h"
#include "game/title/SplashScene.h"
#include "game/title/opening/OpeningSettings.h"
#include "game/title/scene/OpeningScene.h"
#include "game/title/steps/Installation.h"
#include "game/userdata/UserData.h"
#include "game/userdata/appdata/AppDataSnapshot.h"
#include "game/userdata/appdata/AppDataVersion.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/ChildProcess.h"
#include "tests/title/Player.h"

#include <fmt/chrono.h>

using namespace korvan;
using namespace support;
namespace fs = std::filesystem;

namespace {

using Change = std::function<void(Game&)>;

constexpr char RETRY[] = "dialog_retry_minus_one";
constexpr char GIVE_UP[] = "dialog_back_to_title";
constexpr char NO_CONNECTION[] = "dialog_error_connect_failed";
constexpr char UNKNOWN_PHONE[] = "dialog_error_unknown_phone";
constexpr char UNKNOWN_ACCOUNT[] = "dialog_error_unknown_account";
constexpr char DOWNLOAD_FAILED[] = "dialog_error_asset_download";
constexpr char BROKEN_RUN[] = "dialog_error_unknown_back_to_title";
constexpr char FONT[] = "preload/files/fonts/num_distance02.fnt";

enum Phone { NEW, USED, LEFT_IN_A_RIDE }; // the others have been to the home scene before, in another process
// idOf() counts from FIRST_PLAYER, so the order matters. SECOND_PLAYER is expected where the
// device ends up with the ID after the first one.
enum Who { NOBODY, FIRST_PLAYER, SECOND_PLAYER };

// Rows fill this by position or by name, so the order and the defaults both count: a number after
// the trail is masterDownloads, then come player and hasSavedRun. masterDownloads takes its
// default from phone, which is declared before it: 1 for a new phone, 0 for the others.
struct Start {
    const char* name;
    Phone phone;
    Change trouble; // during the splash
    std::vector<std::string> trail; // what the player meets; see Player

    // What is on the device in the end
    int masterDownloads = phone == NEW;
    Who player = FIRST_PLAYER;
    // Left at false, it demands that a run which the trouble saved is gone by the end.
    bool hasSavedRun = false;

    // With nothing() in its place, the trouble stays until its own count of times runs out.
    Change cure = [](Game& game) { game.server.behave(); }; // at each dialog or page
    Change eachFrame = {};
    Change check = {};
    // A store that logs in by itself can get past the title before it is noted; the test then puts
    // the absent "title" in front of the trail.
    bool mayPassPrompt = false; // before the player sees it
};

// The default lasts until a cure; with a number the fault ends by itself after so many requests.
// The path is captured as a bare pointer, so it has to outlive the row, as a string literal does.
Change failing(const char* path, server::Fault fault, int times = server::Faults::ALWAYS)
{
    return [=](Game& game) { game.server.script(path, fault, times); };
}

// Runs the changes in the order given, and some rely on it. A failed assertion inside one of them
// ends just that one; the next still runs.
Change all(std::vector<Change> changes)
{
    return [=](Game& game) { std::ranges::for_each(changes, [&](const Change& change) { change(game); }); };
}

Change playerWith(const char* field, const json::Value& value)
{
    return [=](Game& game) {
        game.server.editPlayer([=](server::Player& player) { json::set(player.row("user_info"), field, value); });
    };
}

Change startAs(const char* starter)
{
    return [=](Game& game) { game.server.startAs(starter); };
}

void nothing(Game&) {}

void closeAccount(Game& game)
{
    game.server.editPlayer([](server::Player& player) { player.setPublicKey(""); });
}

// The trouble comes before the title has run, hence init(). An empty object is enough to count as
// a saved run, but it holds no quest to go on with: SavedRunThatIsUnreadable ends at BROKEN_RUN.
void saveRun(Game&)
{
    AppData::getInstance()->init();
    AppData::getInstance()->put(AppDataSnapshot::KEY_BATTLE, "{}");
}

// Changes the folder and the stored version together, so the device holds complete data that is
// merely one version old: 7 becomes 6. With just one of them changed, the version would point to a
// folder that isn't there.
void outdateMasterData(Game&)
{
    AppData::getInstance()->init();
    const long long version = AppDataVersion::getMasterDataVersion();
    fs::rename(MasterData::getFolderOfVersion(version), MasterData::getFolderOfVersion(version - 1));
    AppDataVersion::setMasterDataVersion(version - 1);
}

// The device holds an asset list that has gone from the content host, and none of its files.
void outdateAssets(Game&)
{
    // Doesn't call init() itself: in the rows it follows outdateMasterData(), which does.
    const std::string path = AssetFileUtils::getCurrentDefinitionPath();
    std::string list = engine::files::read(path).value();
    const std::string uuid = AppDataVersion::getAutoAssetDataVersion();
    // The list and the stored version get the same old ID, so that they still agree with each
    // other: 89abcdef-... becomes 01d01d01-... in both. If the list lacked the ID, find() would
    // give npos and replace() would throw.
    const std::string oldUuid = std::string(uuid).replace(0, 8, "01d01d01");
    ASSERT_TRUE(engine::files::write(path, list.replace(list.find(uuid), uuid.size(), oldUuid)));
    AppDataVersion::setAutoAssetDataVersion(oldUuid);
    AssetFileUtils::deleteDirectory(AssetFileUtils::getAutoAssetFilePath());
    AssetFileUtils::deleteFile(AssetFileUtils::getLocalStatePath());
}

// Plays an update that drops the quest: instead of the tables, the run is changed to name a quest
// that they don't have. It needs the run that leaveRide() left; the bare object of saveRun() has
// no quest to edit.
void dropQuestOfSavedRun(Game&)
{
    const JsonPtr run = json::parse(AppData::getInstance()->get(AppDataSnapshot::KEY_BATTLE));
    json::set(json_object_get(run.get(), "quest"), "questMasterId", "gone");
    AppData::getInstance()->put(AppDataSnapshot::KEY_BATTLE, json::dump(run));
}

// The file is still found and just its content is cut short, while loseRowTable() takes a whole
// file away. Both rows expect a dialog and then one new download.
void damageOneTable(Game&)
{
    AppData::getInstance()->init();
    fs::resize_file(fs::path(MasterData::getFolderOfVersion(AppDataVersion::getMasterDataVersion())) / "quest.dat", 9);
}

void loseRowTable(Game&)
{
    AppData::getInstance()->init();
    const fs::path folder = MasterData::getFolderOfVersion(AppDataVersion::getMasterDataVersion());
    ASSERT_TRUE(fs::remove(folder / "scenario_database"));
}

void damageAssetList(Game&)
{
    fs::resize_file(AssetFileUtils::getCurrentDefinitionPath(), 40);
}

// Works on a copy in the device's folder, so the built package keeps its font for restoreFont().
// The package folder is switched once the font is gone from the copy.
void loseFont(Game& game)
{
    const fs::path package = game.host.getDeviceRoot() + "/package";
    fs::copy(desktop::builtContentFolder() / "package", package, fs::copy_options::recursive);
    ASSERT_TRUE(fs::remove(package / FONT));
    engine::files::setPackageFolder(package);
}

void restoreFont(Game&)
{
    engine::files::setPackageFolder(desktop::builtContentFolder() / "package");
}

Change freeBytes(int64_t bytes)
{
    return [=](Game& game) { game.host.answer("KorvanActivity.getAvailableSize", bytes); };
}

// The new version is answered before setUp() runs again. The row expects the saved run to be
// dropped and the master data to be fetched once.
void updateApplication(Game& game)
{
    game.host.answer("KorvanActivity.getAppVersionName", "6.1.0");
    HttpHeaderUtil::setUp();
}

// A store with a login of its own; "2" is the publisher's.
Change store(const std::string& number, const std::string& account)
{
    // For "5" the channel becomes TD_PF_5_test. The strings are captured by value, as the login is
    // answered long after this call.
    return [=](Game& game) {
        game.host.answer("TDAdTracking.UseSDKLogin", true);
        game.host.answer("TDAdTracking.GetTDChannelID", "TD_PF_" + number + "_test");
        RegisterUser::getInstance()->getChannelIDStr();
        game.host.answer("SdkJniHelper.login", [=](const desktop::HostCall&) {
            // The result comes in while the game's own call of login is still running, so no row
            // has to deliver it.
            desktop::callNative(KORVAN_SDK_ENTRY(loginResult), "store", account, "Player", "token");
            return desktop::JavaValue();
        });
    };
}

void ownedByAnna(Game&)
{
    // The name is what the account of store() is held against: with "anna" the device stays with
    // FIRST_PLAYER, while "ben" ends as SECOND_PLAYER.
    UserData::getInstance()->init();
    UserData::getInstance()->setChannelUserName("anna");
}

// The server doesn't know yet that this device has played the opening.
void endOpening(Game& game)
{
    // Sets the two sides at odds: the server has the opening at status 0, the device at END. The
    // game then has to report it, and NoOpeningReport counts two requests, the one that failed and
    // the one after the cure.
    game.server.editPlayer([](server::Player& player) {
        player.find("user_setting", "setting_id", std::to_string(openingSettings::OPENING)).set("status", 0);
    });
    UserSettings::setOpeningState(OpeningManager::END);
}

void leaveAndReturn(Game& game)
{
    game.application.didEnterBackground();
    game.step(2);
    game.application.willEnterForeground();
}

void pressBack(Game& game)
{
    if (!game.title() || game.title()->getCurrentState() != TitleState::SHOW_START_BUTTON)
        engine::Input::getInstance().postKey(engine::Key::Back);
}

void tapWildly(Game&)
{
    engine::Input::getInstance().postTouch(engine::Input::TouchPhase::Began, 1, { 100, 300 });
    engine::Input::getInstance().postTouch(engine::Input::TouchPhase::Ended, 1, { 100, 300 });
}

Change expectCalls(const char* path, size_t count)
{
    // Counts the requests of the whole start, retries included, but not those of the child process
    // that prepared the phone. So zero assets for Return means that usePhone() had left nothing to
    // fetch.
    return [=](Game& game) { EXPECT_EQ(game.server.arrivals(path).size(), count) << path; };
}

// The SDK tells at the next launch of what was paid as the game was killed.
void tellOfPayment(Game&)
{
    desktop::callNative(KORVAN_SDK_ENTRY(payResult), R"({"isSuccessful": "true", "orderId": "1", "tradeId": "trade"})");
}

void expectCommit(Game& game)
{
    // The commit may still be on its way when the ride appears, so it is waited for.
    EXPECT_TRUE(game.waitUntil([&] { return !game.server.arrivals("payment/purchase_commit").empty(); }));
}

void alternateWithMaintenance(Game& game)
{
    // Picks the next answer from the number of logins so far. After the first, a refusal, 1 % 2
    // isn't 0, so a maintenance follows; after the second, 2 % 2 is 0, so a refusal follows. This
    // holds as long as one login comes before each obstacle.
    const bool wasMaintenance = game.server.arrivals("user/login").size() % 2 == 0;
    game.server.script("user/login", wasMaintenance ? fault::error(10100102) : fault::maintenance());
}

void expectBlankSignatureAtLogin(Game& game)
{
    EXPECT_EQ(game.server.arrivals("user/login").at(0).header("X-KORVAN-LAST-SIGNATURE"), "BLANK_SIGNATURE");
}

void expectNewDay(Game&)
{
    // The row ends in a lesson, not at home, so the home scene has to be feigned before the clock
    // is moved on by a day.
    openers::isHomeSceneRunning = [] { return true; };
    Time* clock = Time::getInstance();
    clock->setServerTime(std::to_string(clock->getCurrentTime(true) + Time::DAY));
    clock->notifyUpdate();
    EXPECT_TRUE(clock->shouldReboot());
}

const Change MAINTENANCE = failing("maintenance/maintenance.json", fault::answer(R"({"valid": true})"));

void closeGacha(Game&)
{
    // Gives the manager an old entry, so that NoMaintenanceFile can show that a file which isn't
    // found empties the list.
    MaintenanceManager::getInstance()->setMaintenanceJson(json::parse(R"({ "feature": [{ "type": "gacha" }] })"));
}

// The phone's clock is a day slow, and yesterday there was a maintenance.
void setBackClock(Game& game)
{
    // With now at 1000000 the maintenance lasts from 999400 to 1000600. The phone's clock is
    // inside, but the server's, moved on by a day, is past it, so a start that went by the phone
    // would stop at a page.
    const long now = engine::secondsSince1970();
    game.server.game.advanceTime(Time::DAY);
    const std::string body =
        fmt::format(R"({{"valid": true, "open_at": "{}", "close_at": "{}"}})", now - 600, now + 600);
    // Makes the answer look as if a cache had held it for a day: its date is the phone's now, and
    // date plus age gives the server's time.
    const std::string date = fmt::format("{:%a, %d %b %Y %H:%M:%S GMT}", fmt::gmtime(now));
    game.server.script("maintenance/maintenance.json", [=](auto&, auto&) {
        return server::Response{ .body = body, .headers = { { "date", date }, { "age", std::to_string(Time::DAY) } } };
    });
}

void saveProhibitedRun(Game&)
{
    // Comes after saveRun(), which calls init(), and replaces its empty run with one whose quest
    // is on the prohibited list. The row expects it to be dropped without a dialog.
    AppData::getInstance()->put(AppDataSnapshot::KEY_BATTLE, R"({ "quest": { "questMasterId": "10101" } })");
    UserSettings::saveProhibitedQuestIdList({ "10101" });
}

// The trail has to match in full, so a dialog that leads back to the title shows as another
// "title". Where a download is cut, both it and its repetition count: NoMasterData and
// FullDiskAtAnUpdate expect 2.
const Start STARTS[] = {
    { "First", NEW, nothing, { "title", "home" } },
    { .name = "Return",
        .phone = USED,
        .trouble = nothing,
        .trail = { "title", "home" },
        .check = all({ expectCalls("assets/*", 0), expectCalls("user/register", 0), expectBlankSignatureAtLogin }) },
    { "UpdatedApplication", USED, all({ saveRun, updateApplication }), { "title", "home" }, 1 },

    // Accounts
    { "SameAccount", USED, all({ ownedByAnna, store("5", "anna") }), { "title", "home" } },
    { "OtherAccount", USED, all({ ownedByAnna, saveRun, store("5", "ben") }), { "title", "home" }, 0, SECOND_PLAYER },
    { "PublisherFirst", NEW, store("2", "anna"), { "title", "home" } },
    { "PublisherSameAccount", USED, all({ ownedByAnna, store("2", "anna") }), { "title", "home" } },
    { "PublisherOtherAccount", USED, all({ ownedByAnna, store("2", "ben") }), { "title", "home" }, 0, SECOND_PLAYER },
    { "PublisherUnreachable", USED, all({ ownedByAnna, store("2", "anna"), failing("user/login", fault::noAnswer()) }),
        { "title", NO_CONNECTION, "title", "home" } },
    { "AccountGone", USED, all({ saveRun, closeAccount }), { "title", UNKNOWN_PHONE, "title", "home" }, 0,
        SECOND_PLAYER },
    { "AccountGoneAtAStoreWithALogin", USED, all({ ownedByAnna, store("5", "anna"), closeAccount }),
        { "title", UNKNOWN_ACCOUNT, "title", "home" }, 0, SECOND_PLAYER },
    { "PublisherAccountGone", USED, all({ ownedByAnna, store("2", "anna"), closeAccount }),
        { "title", UNKNOWN_ACCOUNT, "title", "home" }, 0, SECOND_PLAYER },
    { "LoginRefusedOnce", USED, all({ saveRun, failing("user/login", fault::error(10100201)) }),
        { "title", UNKNOWN_PHONE, "title", "home" } },
    { "LoginRefusedWithAnotherCodeAndStatus", USED,
        failing("user/login", fault::answer(R"({"error_list": [{"code": "10100202", "message": ""}]})", 500)),
        { "title", UNKNOWN_PHONE, "title", "home" } },
    { .name = "LoginRefusedForTheMoment",
        .phone = USED,
        .trouble = all({ saveRun, failing("user/login", fault::error(10100102)) }),
        .trail = { "title", "api_generic_error" },
        .hasSavedRun = true },
    { .name = "LoginRefusedTwice",
        .phone = USED,
        .trouble = all({ saveRun, failing("user/login", fault::error(10100102), 2) }),
        .trail = { "title", "api_generic_error", "title", UNKNOWN_PHONE, "title", "home" },
        .cure = nothing },
    { .name = "LoginRefusedWithoutAnError",
        .phone = USED,
        .trouble = failing("user/login", fault::answer(R"({"error_list": []})", 400)),
        .trail = { "title", NO_CONNECTION, "title", "home" } },
    { .name = "PublisherLoginRefusedBeforeAndAfterAMaintenance",
        .phone = USED,
        .trouble = all({ ownedByAnna, store("2", "anna"), failing("user/login", fault::error(10100102)) }),
        .trail = { "title", "api_generic_error", "title", "api_under_maintenance_error", "title", "api_generic_error" },
        .cure = alternateWithMaintenance },
    { .name = "LoginRefusedInAMaintenance",
        .phone = USED,
        .trouble = failing("user/login", fault::maintenance()),
        .trail = { "title", "home" },
        .check = expectCalls("user/register", 0) },
    { .name = "LoginAfterAnotherPhoneHasPlayed",
        .phone = USED,
        .trouble = failing("user/login", fault::error(10100204)),
        .trail = { "title", "home" },
        .check = expectCalls("user/register", 0) },
    { .name = "AccountMigrated",
        .phone = USED,
        .trouble = failing("user/login", fault::error(19130105)),
        .trail = { "title", "dialog_migration_error_12" },
        .player = NOBODY,
        .check = expectCalls("user/register", 0) },
    { "ServerFaultAtLogin", USED, all({ saveRun, failing("user/login", fault::answer(R"({"errors": []})", 500)) }),
        { "title", NO_CONNECTION }, 0, FIRST_PLAYER, true },

    // Versions and maintenance
    { .name = "OutdatedClient",
        .phone = USED,
        .trouble = [](Game& game) { game.server.game.setRequiredClientVersion("99"); },
        .trail = { "title", "api_client_update_required_error_android", "title" },
        .check = [](Game& game) { EXPECT_EQ(game.host.transcript("KorvanActivity.openGooglePlay").size(), 1u); } },
    { "OutdatedMasterData", USED, outdateMasterData, { "title", "home" }, 1 },
    { "Maintenance", NEW, MAINTENANCE, { "title", "page", "title", "home" } },
    { "MaintenanceOnlyByTheNewPhonesClock", NEW, setBackClock, { "title", "home" } },
    { "MaintenanceOnlyByThePhonesClock", USED, setBackClock, { "title", "home" } },
    { "MaintenanceWithBrokenPage", USED, all({ MAINTENANCE, failing("maintenance/html/*", fault::status(500)) }),
        { "title", "dialog_error_unknown_needs_restart", "title", "home" } },
    { .name = "NoMaintenanceFile",
        .phone = USED,
        .trouble = all({ closeGacha, failing("maintenance/*", fault::notFound()) }),
        .trail = { "title", "home" },
        .check =
            [](Game&) { EXPECT_THAT(MaintenanceManager::getInstance()->getMaintenanceList(), testing::IsEmpty()); } },

    // No network, at each step
    { "NoLogin", USED, failing("user/login", fault::noAnswer()), { "title", NO_CONNECTION, "title", "home" } },
    { "NoMaintenanceCheck", NEW, failing("maintenance/*", fault::noAnswer()), { "title", RETRY, "home" } },
    { "NoRegistration", NEW, failing("user/register", fault::noAnswer()), { "title", RETRY, "home" } },
    { "NoUserData", NEW, failing("user_data", fault::noAnswer(), 1), { "title", "title", "home" } },
    { "RefusedUserData", USED, failing("user_data", fault::error(10100202)),
        { "title", UNKNOWN_PHONE, "title", "home" } },
    { .name = "UserDataRefusedForTheMoment",
        .phone = USED,
        .trouble = failing("user_data", fault::error(10100102)),
        .trail = { "title", "api_generic_error", "title", "home" },
        .check = expectCalls("user/register", 0) },
    { .name = "NoUserDataAtTheStoreThatLogsInByItself",
        .phone = USED,
        .trouble = all({ ownedByAnna, store("16", "anna"), failing("user_data", fault::noAnswer()) }),
        .trail = { "title", RETRY, "title", "home" },
        .mayPassPrompt = true },
    { "NoMasterData", NEW, failing("masterdata/*", fault::cut()), { "title", RETRY, "home" }, 2 },
    { .name = "NoOpeningReport",
        .phone = NEW,
        .trouble = all({ endOpening, failing("user/setting", fault::noAnswer()) }),
        .trail = { "title", RETRY, "home" },
        .check = expectCalls("user/setting", 2) },
    { "NoAssets", NEW, failing("assets/*", fault::notFound()), { "title", DOWNLOAD_FAILED, "home" } },
    { "NoNetworkAtAll", NEW, [](Game& game) { game.server.goAway(); },
        { "title", RETRY, RETRY, RETRY, RETRY, GIVE_UP, "title", RETRY }, 0, NOBODY },

    // A device in a bad state
    { "UnreadableVersionCheck", USED, failing("user_data", fault::answer(R"({"version_check": 7})")),
        { "title", GIVE_UP, "title", "home" } },
    { "DamagedTable", USED, damageOneTable, { "title", "dialog_error_load_master_data", "title", "home" }, 1 },
    { "LostRowTable", USED, loseRowTable, { "title", "dialog_error_load_master_data", "title", "home" }, 1 },
    { "DamagedAssetList", USED, damageAssetList, { "title", RETRY, "home" }, 1 },
    { .name = "LostFont",
        .phone = USED,
        .trouble = loseFont,
        .trail = { "title", RETRY, "title", "home" },
        .masterDownloads = 1,
        .cure = restoreFont },
    { .name = "FullDisk",
        .phone = NEW,
        .trouble = freeBytes(1000),
        .trail = { "title", "dialog_error_asset_storage", "home" },
        .cure = freeBytes(1LL << 40) },
    { .name = "FullDiskAtAnUpdate",
        .phone = USED,
        .trouble = all({ outdateMasterData, freeBytes(3 << 20), failing("masterdata/*", fault::cut(), 1) }),
        .trail = { "title", "dialog_error_asset_storage", "home" },
        .masterDownloads = 2,
        .cure = freeBytes(1LL << 40) },
    { .name = "FullDiskForThePlayersRows",
        .phone = USED,
        .trouble = all({ freeBytes(1000), failing("user_data", fault::status(500), 1) }),
        .trail = { "title", "dialog_error_asset_storage", "title", "home" },
        .cure = freeBytes(1LL << 40) },

    // A saved run, and a tutorial
    { .name = "SavedRunThatIsUnreadable",
        .phone = USED,
        .trouble = saveRun,
        .trail = { "title", BROKEN_RUN },
        .check = all({ expectCalls("time", 1), expectCalls("user_data", 0) }) },
    { "SavedRunThatIsProhibited", USED, all({ saveRun, saveProhibitedRun }), { "title", "home" } },
    { "SavedRunWithoutNetwork", USED, all({ saveRun, failing("time", fault::noAnswer()) }),
        { "title", "api_generic_error_communication_traffic", GIVE_UP }, 0, FIRST_PLAYER, true },
    { .name = "RideAfterAPayment",
        .phone = LEFT_IN_A_RIDE,
        .trouble = tellOfPayment,
        .trail = { "title", "ride" },
        .hasSavedRun = true,
        .check = expectCommit },
    { "RideThatNewerDataOvertakes", LEFT_IN_A_RIDE, failing("time", fault::error(10100205), 1),
        { "title", GIVE_UP, "title", "ride" }, 0, FIRST_PLAYER, true },
    { "RideFromBeforeAnUpdate", LEFT_IN_A_RIDE, all({ outdateMasterData, outdateAssets }), { "title", "ride" }, 1,
        FIRST_PLAYER, true },
    { "RideWhoseQuestAnUpdateDropped", LEFT_IN_A_RIDE, all({ outdateMasterData, outdateAssets, dropQuestOfSavedRun }),
        { "title", BROKEN_RUN, "title", "home" }, 1 },
    { .name = "NewPlayer",
        .phone = NEW,
        .trouble = startAs("new"),
        .trail = { "title", "lesson" },
        .check = expectNewDay },
    { "NewPlayerWithoutNetwork", NEW, all({ startAs("new"), failing("quest/start", fault::noAnswer()) }),
        { "title", RETRY, "lesson" } },
    { "TrapLessonThatWaitsForItsQuest", NEW, all({ startAs("veteran"), playerWith("tutorial_progress", 9) }),
        { "title", "home" } },

    // A restless player, in every frame and so in every state
    { .name = "ToTheBackground",
        .phone = NEW,
        .trouble = nothing,
        .trail = { "title", "home" },
        .eachFrame = leaveAndReturn },
    { .name = "BackKey", .phone = NEW, .trouble = nothing, .trail = { "title", "home" }, .eachFrame = pressBack },
    { .name = "TapsAfterAnError",
        .phone = NEW,
        .trouble = failing("user/register", fault::status(500)),
        .trail = { "title", RETRY, "home" },
        .eachFrame =
            [](Game& game) {
                // The taps begin once the registration has been asked for, so that they fall on
                // its error. One maintenance check in the end means that none of them started the
                // title over behind the dialog.
                if (!game.server.arrivals("user/register").empty())
                    tapWildly(game);
            },
        .check = expectCalls("maintenance/*", 1) },
};

// Until the downloads in the background have ended too.
void usePhone(const TempFolder& folder)
{
    // Runs in a child process, so the singletons of this game end with it and just the files in
    // the folder reach the start under test.
    Game game(folder);
    ASSERT_TRUE(game.reachHome());
    game.open(SceneBase::create());

    AssetNames preloaded;
    // Counts through the enum up to WORLDS, so a set that is declared after it would be left out.
    for (int set = 0; set <= int(AssetPreloader::FileSet::WORLDS); ++set)
        preloaded.merge(AssetPreloader::getFiles(AssetPreloader::FileSet(set)));
    bool hasAll = false;
    // The flag is captured by reference, so the function has to stay until the callback has come.
    // Leaving sooner would also leave files for the tested start to fetch.
    OpeningManager::prepareAssets(preloaded, { .onReady = [&](AssetToken) { hasAll = true; } });
    ASSERT_TRUE(game.waitUntil([&] { return hasAll; }));
}

void leaveRide(const TempFolder& folder)
{
    // Ends the process with the quest still running, so the run stays saved in the folder for the
    // next start to pick up.
    Game game(folder);
    ASSERT_TRUE(game.reachHome());
    ASSERT_TRUE(desktop::startQuest(game, "10102"));
}

// FIRST_PLAYER gets FIRST_ID and SECOND_PLAYER, by 2 - 1, the ID after it. A device without an
// account has an empty ID.
std::string idOf(Who player)
{
    return player == NOBODY ? "" : std::to_string(server::Players::FIRST_ID + player - FIRST_PLAYER);
}

class Starting : public testing::TestWithParam<Start> {};

TEST_P(Starting, EndsAsItShould)
{
    const Start& start = GetParam();
    // Declared before the game, so it outlives it. The child process has to be done with the
    // folder before a game opens it here.
    TempFolder folder;
    if (start.phone == USED)
        ASSERT_TRUE(runInChildProcess([&] { usePhone(folder); }));
    if (start.phone == LEFT_IN_A_RIDE)
        ASSERT_TRUE(runInChildProcess([&] { leaveRide(folder); }));

    Game game(folder);
    if (start.trail.size() > 2 || start.trail.back() != "home")
        game.allowInLog("");
    // Comes before the opening, so the trouble is in place at the first request. The title hasn't
    // run by then, which is why several changes call init() themselves.
    start.trouble(game);
    SplashScene::goToOpeningScene();

    Player player(game);
    player.onObstacle = [&] { start.cure(game); };
    // An empty std::function throws when it is called, so the hook is set just for rows that have
    // one. At home the start is over and the changes stop.
    if (start.eachFrame)
        player.onFrame = [&] {
            if (!game.isAtHome())
                start.eachFrame(game);
        };
    std::vector<std::string> trail = player.play(start.trail.size());
    if (start.mayPassPrompt && trail.front() != "title")
        trail.insert(trail.begin(), "title");
    ASSERT_EQ(trail, start.trail);

    EXPECT_EQ(UserData::getInstance()->getID(), idOf(start.player));
    EXPECT_EQ(installation::hasSavedRun(), start.hasSavedRun);
    EXPECT_EQ(std::ssize(game.server.arrivals("masterdata/*")), start.masterDownloads);
    if (game.isAtHome()) {
        EXPECT_EQ(AppDataVersion::getMasterDataVersion(), AppDataVersion::getResponseMasterDataVersion());
        EXPECT_TRUE(MasterData::getInstance()->loadSucceeded());
        EXPECT_TRUE(fs::exists(AssetFileUtils::getCurrentDefinitionPath()));
        // A new list that is still there would mean that the update was left half done.
        EXPECT_FALSE(fs::exists(AssetFileUtils::getNewDefinitionPath()));
        EXPECT_GT(UserData::getInstance()->getUnitBoxSize(), 0);
        EXPECT_EQ(engine::Director::getInstance().getSceneCount(), 1);
        // The touches may still be locked when the home appears, so this waits.
        EXPECT_TRUE(game.waitUntil([] { return engine::Input::getInstance().isEnabled(); }));
    }
    if (start.check)
        start.check(game);
}

// The name of a row becomes part of the test's name, so it has to be unique and made of letters,
// digits or underscores.
INSTANTIATE_TEST_SUITE_P(Title, Starting, testing::ValuesIn(STARTS), [](const auto& row) { return row.param.name; });

TEST(Background, AFetchLeavesTheTouchesAloneAlsoWhenItIsTriedAgain)
{
    Game game;
    ASSERT_TRUE(game.reachHome());
    game.open(SceneBase::create());

    freeBytes(1000)(game);
    bool hasAll = false;
    OpeningManager::prepareAssets(AssetPreloader::getFiles(AssetPreloader::FileSet::INVASION_QUESTS),
        { .onReady = [&](AssetToken) { hasAll = true; } }, true);
    // The space is back at once, so the fetch must have noticed the lack within the call above;
    // the dialog that is tapped below depends on it.
    freeBytes(1LL << 40)(game);
    game.wait(0.4f);
    ASSERT_TRUE(game.tapText(tableText("dialog_retry_button")));

    bool wasLocked = false;
    EXPECT_TRUE(game.waitUntil([&] {
        // Looked at before hasAll is returned, so the last poll counts too; one locked poll is
        // enough to fail.
        wasLocked |= !engine::Input::getInstance().isEnabled();
        return hasAll;
    }));
    EXPECT_FALSE(wasLocked);
}

}
