/*
 * Hands numeric repair codes to the scene manager, singly, in lists and through server answers,
 * and checks what gets lost and what is reported. The report callback made by noting() writes its
 * outcome to screen.trail. Reports come after execCsCode has returned, so the tests settle the
 * screen before they read the trail.
 */
#include "game/flow/SceneManager.h"
#include "game/master/MasterData.h"
#include "game/screens/other/CustomerServiceDialog.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/userdata/appdata/AppDataSnapshot.h"
#include "game/userdata/appdata/AppDataVersion.h"
#include "game/userdata/storage/LocalStorage.h"
#include "tests/support/GameCalls.h"
#include "tests/support/OnlineScreen.h"

namespace {

using namespace korvan;
using namespace support;

class SupportCodesTest : public testing::Test {
protected:
    // The kind is looked at before the flag, so an unknown code reads "unknown" whatever mayGoOn
    // says.
    SupportCodes::Report noting(const std::string& name)
    {
        return [=, this](bool mayGoOn, CsCode kind) {
            screen.note(name + (kind == CsCode::UNKNOWN ? "unknown" : mayGoOn ? "ok" : "restart"));
        };
    }

    OnlineScreen screen;
    SceneManager* manager = SceneManager::getInstance();
};

TEST_F(SupportCodesTest, EachRepairAnswersToBothOfItsNumbersAndDoesNothingElse)
{
    screen.allowInLog("master"); // the stored version has no tables
    // The root is watched apart from the download folder within it. Wiping the assets has to leave
    // the root standing, so "-folder" stands in no expected effect.
    const std::string assetRoot = LocalStorage::getInstance()->getAssetFilePath("");
    const std::string download = LocalStorage::getInstance()->getAssetFilePath("download");
    const std::string tables = MasterData::getFolderOfVersion(12);

    // The two numbers of a row must act alike. The effect is the report followed by the losses in
    // the order of the list below, so 9110050 gives "restart -tables -version". The last row tries
    // 0 and a number one off a real code.
    const std::pair<std::array<int, 2>, std::string> cases[] = {
        { { 9110010, 8059388 }, "ok" },
        { { 9110020, 2656448 }, "ok -snapshot" },
        { { 9110030, 5799916 }, "ok -story" },
        { { 9110040, 7055333 }, "restart -assets" },
        { { 9110050, 6672719 }, "restart -tables -version" },
        { { 0, 9110011 }, "unknown" },
    };
    for (const auto& [codes, effect] : cases) {
        for (int code : codes) {
            // Everything a repair might remove is put back before each code. Otherwise the assets
            // lost to 9110040 would also be charged to 9110050.
            screen.trail.clear();
            AppData::getInstance()->put(AppDataSnapshot::KEY_BATTLE, "half a race");
            AppDataVersion::setMasterDataVersion(12);
            MainStoryManager::getInstance()->setSelectChapterId("1");
            LocalStorage::createDirectory(download);
            LocalStorage::createDirectory(tables);

            manager->execCsCode(code, noting(""));
            screen.settle();
            // These conditions are evaluated here, once the repair has settled; built any earlier,
            // the list would describe the state before it. A version of 0 counts as lost.
            const std::pair<bool, const char*> losses[] = {
                { AppData::getInstance()->get(AppDataSnapshot::KEY_BATTLE).empty(), "-snapshot" },
                { MainStoryManager::getInstance()->getSelectChapterId().empty(), "-story" },
                { !LocalStorage::exists(download), "-assets" },
                { !LocalStorage::exists(assetRoot), "-folder" },
                { !LocalStorage::exists(tables), "-tables" },
                { AppDataVersion::getMasterDataVersion() == 0, "-version" },
            };
            for (auto [isLost, name] : losses) {
                if (isLost)
                    screen.note(name);
            }
            EXPECT_EQ(screen.trail, effect) << code;
        }
    }
}

TEST_F(SupportCodesTest, ListsReportOnceEachAndInTheirOrder)
{
    // An empty list gives no report at all, which is why "empty:" is missing from the final trail.
    manager->execCsCode(std::vector<int>{}, noting("empty:"));
    // A list is answered with a single report. The wipe's restart stands although a harmless code
    // follows it, and in the next list the unknown 99 does not spoil the "ok" of 9110010.
    manager->execCsCode({ 9110040, 9110010 }, noting("first:"));
    manager->execCsCode({ 9110010, 99 }, noting("second:"));
    EXPECT_EQ(screen.trail, "");
    screen.settle();
    EXPECT_EQ(screen.trail, "first:restart second:ok");
}

TEST_F(SupportCodesTest, AWipeThatTheServerOrdersEndsAtTheTitle)
{
    screen.server.script("time", fault::answer(R"({ "cs_code": [{ "code": 9110040 }] })"), 1);
    call("time");
    // The harmless second order arrives before the test lets the screen settle. It must neither
    // cancel the restart that the wipe calls for nor lead to the title twice.
    screen.server.script("time", fault::answer(R"({ "cs_code": [{ "code": 9110010 }] })"), 1);
    call("time");
    screen.settle();
    EXPECT_EQ(screen.trail, "title");
}

TEST_F(SupportCodesTest, ItsDialogOpensAboveTheTouchBlocker)
{
    // The blocker is there first, so the dialog has to be placed above it for the tap on its
    // cancel button to arrive. The back key alone must leave the dialog open.
    manager->createTouchAbsorbLayer();
    manager->showCustomerServiceDialog();
    screen.settle();
    screen.back();
    ASSERT_TRUE(screen.findFront<CustomerServiceDialog>());
    screen.tap(screen.findFront<CustomerServiceDialog>()->getCancelButton());
    screen.settle();
    EXPECT_FALSE(screen.findFront<CustomerServiceDialog>());
}

}
