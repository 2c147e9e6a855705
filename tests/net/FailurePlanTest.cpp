/*
 * Checks what the player gets to see after a failed call and where the game goes from there. Most
 * tests script a fault on the server, make a real call and compare what FailurePlan::decide makes
 * of the request with the expected dialogs and ending. The last two ask ServerErrorRule directly
 * for its texts and side effects. Earlier calls influence later plans, so the order of the calls
 * within a test matters.
 */
#include "game/net/errors/FailurePlan.h"
#include "game/Openers.h"
#include "game/base/StringResource.h"
#include "game/net/errors/ServerErrorRule.h"
#include "game/userdata/UserData.h"
#include "game/userdata/appdata/AppData.h"
#include "tests/net/Online.h"

using namespace korvan;
using namespace support;
using Dialogs = FailurePlan::Dialogs;
using enum FailurePlan::Finish;

using Failure = Online;

TEST_F(Failure, TheFifthUnansweredCallInARowGivesUpAndAnyAnswerStartsTheCountAgain)
{
    // Makes a new call each time, so every use counts as one more in the row.
    auto planOfNext = [](bool hasCallback = true, bool silent = false) {
        return FailurePlan::decide(*call("time"), hasCallback, silent);
    };
    auto expectFourOrdinaryDialogs = [&] {
        for (int count = 0; count < 4; ++count)
            EXPECT_EQ(planOfNext(), (FailurePlan{ Dialogs::NoConnection, ReportFailure }));
    };

    server.script("time", fault::noAnswer());
    expectFourOrdinaryDialogs();
    // One status 500 between the silent calls gets the same dialog but counts as an answer.
    // Without it the next call would be the fifth; with it, four more ordinary dialogs follow
    // before the game gives up.
    server.script("time", fault::status(500), 1);
    EXPECT_EQ(planOfNext().dialogs, Dialogs::NoConnection);
    expectFourOrdinaryDialogs();
    EXPECT_EQ(planOfNext(), (FailurePlan{ Dialogs::GivingUp, ReturnToTitle }));

    EXPECT_EQ(planOfNext(true, true), (FailurePlan{ Dialogs::None, ReportFailure }));
    EXPECT_EQ(planOfNext(false, true).dialogs, Dialogs::NoConnection) << "nobody would hear of a silent failure";
}

TEST_F(Failure, TheMostUrgentCodeAndTheSceneDecideHowItEnds)
{
    enum Scene { HOME, TITLE, DOWNLOAD };
    struct Case {
        std::vector<int> codes;
        Scene scene;
        FailurePlan plan;
        bool hasCallback = true;
    };
    // All rows are decided as silent, yet errors with a code mostly show their dialogs. 10300113
    // alone leads home, but together with 10100101 it leads to the title, and 10100205 in turn
    // outweighs 10100101. The same 10100205 only reports the failure when the title or the
    // download is running.
    const Case cases[] = {
        { { 10380101 }, HOME, { Dialogs::EachError, ReportFailure } },
        { { 10300113 }, HOME, { Dialogs::EachError, ReturnToHome } },
        { { 10300113, 10100101 }, HOME, { Dialogs::EachError, ReturnToTitle } },
        { { 10100101, 10100205 }, HOME, { Dialogs::EachError, UpdateMasterData } },
        { { 10100205, 10100203 }, TITLE, { Dialogs::EachError, ReportFailure } },
        { { 10100206 }, TITLE, { Dialogs::None, ReportUpdated } },
        { { 10100205 }, DOWNLOAD, { Dialogs::None, ReportFailure } },
        { { 10100205 }, DOWNLOAD, { Dialogs::None, ReportFailure }, false },
        { { 10100206 }, DOWNLOAD, { Dialogs::EachError, UpdateMasterData } },
    };
    for (const Case& tried : cases) {
        openers::isTitleSceneRunning = [&] { return tried.scene == TITLE; };
        openers::isDownloadSceneRunning = [&] { return tried.scene == DOWNLOAD; };
        server.script("time", fault::error(tried.codes));
        EXPECT_EQ(FailurePlan::decide(*call("time"), tried.hasCallback, true), tried.plan) << &tried - cases;
    }
}

TEST_F(Failure, ARefusalOfWhatWasAskedOnAnOutdatedScreenKeepsThePlayerThere)
{
    constexpr int NONSENSE = 10100102;
    constexpr int RUN_IS_GONE = 10390101;
    const struct {
        int code;
        FailurePlan plan;
    } cases[] = {
        { NONSENSE, { Dialogs::Outdated, ReportFailure } },
        { RUN_IS_GONE, { Dialogs::EachError, ReportFailure } },
        { GameServerError::UNDER_MAINTENANCE, { Dialogs::EachError, ReturnToTitle } },
    };
    for (const auto& [code, plan] : cases) {
        // The lost answer leaves the player's data in doubt, so the next call fetches it anew
        // before it is sent. A refusal right after that may be due to the old screen.
        server.script("user/setting", fault::lostAnswer(), 1);
        call("user/setting");
        // Twice, once for each plan: the first may blame the outdated screen, the second comes
        // when the data is up to date and shows the error itself.
        server.script("mail/get", fault::error(code), 2);
        EXPECT_EQ(FailurePlan::decide(*call("mail/get"), true, false), plan) << code;
        EXPECT_EQ(FailurePlan::decide(*call("mail/get"), true, false).dialogs, Dialogs::EachError) << code;
    }
}

TEST_F(Failure, ACodeChoosesItsTextAndAStrayBraceDoesNoHarm)
{
    // "{0}" takes the code, "{{box}}" is an escaped "{box}", and the lone brace of the last text
    // can't be formatted, so that text is shown as it stands. 19150108 has no text of its own here
    // and falls back to the generic one.
    JsonPtr texts = parseJson(R"({
        "api_generic_error": { "text": "Error {0}" },
        "api_unit_bag_is_full_error": { "text": "Full {{box}}" },
        "api_locked_quest_error": { "text": "Locked {" }
    })");
    StringResource::getInstance()->init(texts.get());

    EXPECT_EQ(ServerErrorRule::of(10310111).getText(), "Full {box}");
    EXPECT_EQ(ServerErrorRule::of(10380103).getText(), "Locked {");
    EXPECT_EQ(ServerErrorRule::of(19150108).getText(), "Error 19150108");
    EXPECT_TRUE(ServerErrorRule::of(19150108).has(ServerErrorRule::OK_TO_TITLE));
}

TEST_F(Failure, OnlyARefusedRunOrLoginCostsTheSavedRunAndOnlyTheLoginTheUserId)
{
    struct Case {
        int code;
        bool keepsRun;
        bool keepsId;
    };
    // The first element has to be spelled out as Case to give the list its type. 10100201 must
    // stay last: it clears the user id, which nothing in the loop sets again.
    for (auto [code, keepsRun, keepsId] : { Case{ 12345678, true, true }, { 19130105, true, true },
             { 10390101, false, true }, { 10100201, false, false } }) {
        AppData::getInstance()->put("BikeState", "a run");
        ServerErrorRule::of(code).runSideEffects();
        EXPECT_EQ(AppData::getInstance()->get("BikeState").empty(), !keepsRun) << code;
        EXPECT_EQ(UserData::getInstance()->getID().empty(), !keepsId) << code;
    }
}
