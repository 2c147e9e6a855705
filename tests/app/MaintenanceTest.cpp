/*
 * Runs the maintenance check of a scene against scripted server files, and notes both the callback
 * it chooses and what it puts on the screen. The fixture's check method does one such run and
 * returns the trail, first the callback, then the page or dialog. The tests cover the file and its
 * page, the way out of that page, and renewed terms that wait for the player's consent.
 */
#include "engine/settings/Settings.h"
#include "game/Openers.h"
#include "game/app/SceneBase.h"
#include "game/app/web/WebViewLayer.h"
#include "game/base/StringResource.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/OnlineScreen.h"

#include <fmt/format.h>

namespace {

using namespace korvan;
using namespace support;

class MaintenanceTest : public testing::Test {
protected:
    // What a check reports and shows, on a scene of its own.
    std::string check(server::Fault file, bool askForRenewal = true)
    {
        screen.trail.clear();
        // Scripted for a single request, so that each check meets the file it was given and leaves
        // nothing for the next.
        screen.server.script("maintenance/maintenance.json", std::move(file), 1);
        auto noting = [this](const char* event) { return [=, this] { screen.note(event); }; };
        screen.open(SceneBase::create())
            ->checkMaintenanceWithUpdate(noting("continue"), noting("maintenance"), noting("failure"), askForRenewal);
        screen.settle();

        // Looked for after settling, so the page's path follows the callback's name. The server's
        // address is cut off the front, which leaves a path such as "own.html".
        if (auto* page = screen.findFront<WebViewLayer>())
            screen.note(page->getUrl().substr(screen.server.contentUrl().size()));
        if (screen.shows(tableText("dialog_error_unknown_needs_restart")))
            screen.note("restart");
        return screen.trail;
    }

    OnlineScreen screen;
    // Taken once the screen is built. The windows in the table are offsets from this moment.
    const long now = Time::getInstance()->getCurrentTime(true);
};

TEST_F(MaintenanceTest, TheFileAndThePagesDecideWhatThePlayerSees)
{
    const server::Fault page = fault::answer("<p>Back soon</p>");
    const std::string defaultPage = "maintenance maintenance/html/index.html";
    // Offsets are in seconds: (-3600, -1) closed a second ago and (0, 3600) has just opened. The
    // doubled braces are how fmt writes a single one.
    auto window = [&](long from, long to) {
        return fault::answer(
            fmt::format(R"({{ "valid": true, "open_at": "{}", "close_at": "{}" }})", now + from, now + to));
    };
    auto withPage = [](const char* path) {
        return fault::answer(fmt::format(R"({{ "valid": true, "file_path": "{}" }})", path));
    };
    struct Case {
        server::Fault file;
        std::string outcome;
        server::Fault defaultPage = {};
    };
    // Types matter: a "valid" that is text does not count, and times given as bare numbers set no
    // limits, so 1 to 2 still means maintenance. A named page that cannot be had gives way to the
    // default one. If that is missing or silent too, the player goes on, and only a server error
    // asks for a restart.
    const Case cases[] = {
        { fault::notFound(), "continue" },
        { fault::status(503), "failure" },
        { fault::noAnswer(), "failure" },
        { fault::answer("<html>"), "continue" },
        { fault::answer(""), "continue" },
        { fault::answer(R"({ "valid": false })"), "continue" },
        { fault::answer(R"({ "valid": "true" })"), "continue" },
        { window(-3600, -1), "continue" },
        { window(3600, 7200), "continue" },
        { window(0, 3600), defaultPage },
        { fault::answer(R"({ "valid": true, "open_at": 1, "close_at": 2 })"), defaultPage },
        { withPage("own.html"), "maintenance own.html" },
        { withPage("gone.html"), defaultPage },
        { withPage("gone.html"), "maintenance continue", fault::notFound() },
        { withPage(""), "maintenance continue", fault::noAnswer() },
        { withPage(""), "maintenance restart", fault::status(500) },
    };
    screen.server.script("own.html", page);
    for (const Case& each : cases) {
        // Set again for each row, since some rows make the default page fail.
        screen.server.script("maintenance/html/index.html", each.defaultPage ? each.defaultPage : page);
        EXPECT_EQ(check(each.file), each.outcome) << "row " << &each - cases;
    }
}

TEST_F(MaintenanceTest, ClosingThePageLeadsToTheTitle)
{
    screen.server.script("maintenance/html/index.html", fault::answer("<p>Back soon</p>"));
    check(fault::answer(R"({ "valid": true })"));
    screen.savePicture("maintenance-page");
    // Drops what the check noted, so that the trail shows only where closing the page leads.
    screen.trail.clear();
    screen.back();
    screen.settle();
    EXPECT_EQ(screen.trail, "title");
}

TEST_F(MaintenanceTest, RenewedTermsHoldThePlayerUntilAcceptedWhereTheCallerAsks)
{
    // Keeps the answer back, so the test can see that the check does not go on before it is given.
    std::function<void(bool)> answerTerms;
    openers::askToAcceptRenewedTerms = [&](auto onAnswer) {
        screen.note("terms");
        answerTerms = onAnswer;
    };
    // The last visit at 2000 is the measure: terms renewed at 1500 were already in force then, and
    // those of 3000 are new.
    screen.device.signIn(R"({ "created_at": "1000", "last_accessed_at": "2000" })");
    auto renewedAt = [](long time) { return fault::answer(fmt::format(R"({{ "agree_renew_date": {} }})", time)); };

    EXPECT_EQ(check(renewedAt(1500)), "continue");
    EXPECT_EQ(check(renewedAt(3000), false), "continue");
    EXPECT_EQ(UserSettings::getAgreeRenewDate(), 3000);

    // The date was stored by the check before, which did not ask. Storing it does not count as
    // consent, so the same date asks now.
    ASSERT_EQ(check(renewedAt(3000)), "terms");
    answerTerms(true);
    EXPECT_EQ(screen.trail, "terms continue");
    // Consent has been given for this date, so it does not ask twice.
    EXPECT_EQ(check(renewedAt(3000)), "continue");

    EXPECT_EQ(check(fault::answer("{}")), "continue");
    // A file without a date resets the stored one.
    EXPECT_EQ(UserSettings::getAgreeRenewDate(), 0);
}

}
