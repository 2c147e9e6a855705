/*
 * Goes through the duel screens and saves pictures of them, on a normal and on a wide display. The
 * fixture's constructor changes both riders' rows at the server and has them fetched before a test
 * body starts. A test then brings about a duel if it needs one, opens a layer or scene, and lets
 * time pass up to the moment that a picture is to hold.
 */
#include "game/screens/duel/DeathPartyManager.h"
#include "game/screens/duel/DeathPartyProfileScene.h"
#include "game/screens/duel/DeathPartySectionMenuLayer.h"
#include "game/screens/duel/DeathPartySendInviteLayer.h"
#include "game/screens/duel/DeathPartyTargetSelectLayer.h"
#include "game/screens/duel/standing/DeathPartyGradeRemunerationScene.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/screens/duel/DuelScreen.h"

using namespace korvan;

namespace {

// Looked at, not compared.
struct DuelTour : testing::TestWithParam<engine::Size> {
    // Long names, and rows full of medals.
    DuelTour()
    {
        // Only the first entry spells out std::tuple; the nested braces of the second take their
        // type from it.
        for (const auto& [rider, name, pieces] :
            { std::tuple(screen.getPlayer(), "WWWWWWWWWW", 10), { screen.rival, "ペンギン郵便局長代理", 23 } }) {
            rider.act([&](server::Call& call) {
                call.player.info().set("name", name);
                const server::Row standing = call.player.row("dp_status");
                standing.set("grade", 3);
                standing.set("silver_medal", pieces);
                standing.set("gold_medal", 2);
                standing.set("continuous_win_count", 12);
            });
            rider.call("user_data");
        }
        // The rows were changed at the server, so the game has to fetch them before a screen is
        // built from them.
        support::call("user_data");
    }

    support::DuelScreen screen{ GetParam() };

    // Waits add up over a test: the three pictures of the letter that goes out are taken after
    // 0.4, 1.8 and 3.8 in all.
    void look(const std::string& name, float after = 0.5f)
    {
        screen.wait(after);
        screen.savePicture("duel-" + name);
    }
    // Shows the menu as the duel stands now, so a challenge has to be made or accepted before this
    // call.
    void openMenu()
    {
        DeathPartySectionMenuLayer::create(screen.token())->showWithBlack();
        screen.wait(0.5f);
    }
};

}

TEST_P(DuelTour, Rivals)
{
    DeathPartyTargetSelectLayer::create(screen.token(), "1", "440101", "deck1", {})->show();
    screen.settle();
    look("rivals");
    screen.tapText("1W");
    screen.tap({ 760, 380 });
    look("challenge");
    screen.back();
    screen.wait(0.5f);
}

TEST_P(DuelTour, TheLetterThatGoesOut)
{
    DeathPartySendInviteLayer::create(screen.token())->show();
    look("sending-1", 0.4f);
    look("sending-2", 1.4f);
    look("sending-3", 2);
}

TEST_P(DuelTour, TheLetterThatComes)
{
    screen.beChallenged();
    UserSettings::setReadDeathPartyReceiveLetterNovel("400001");
    DeathPartyManager::getInstance()->showReceiveInvitationCard({});
    look("letter-1", 2.4f);
    look("letter-2", 1.1f);
    look("letter-3", 2);
    // The press begins at x 270, or at 394 on the wide display, and nothing releases it: the
    // pictures follow 0.1, 0.25 and 0.5 after the move.
    screen.press({ 270 + (GetParam() == support::WIDE_DISPLAY ? 124.f : 0.f), 315 });
    screen.moveTo({ 270, 200 });
    look("letter-burns-1", 0.1f);
    look("letter-burns-2", 0.15f);
    look("letter-burns-3", 0.25f);
}

TEST_P(DuelTour, TheLetterThatIsAccepted)
{
    screen.beChallenged();
    UserSettings::setReadDeathPartyReceiveLetterNovel("400001");
    DeathPartyManager::getInstance()->showReceiveInvitationCard({});
    screen.wait(5);
    screen.tap({ 270 + (GetParam() == support::WIDE_DISPLAY ? 124.f : 0.f), 560 });
    look("letter-opens-1", 0.5f);
    look("letter-opens-2", 0.4f);
    screen.settle();
}

TEST_P(DuelTour, TheMenuAndWhatItLeadsTo)
{
    openMenu();
    look("menu");
    screen.tap({ 300, 250 });
    screen.settle();
    look("profile");
    screen.tap({ 600, 600 });
    screen.wait(0.5f);
    screen.tapText("Grade rewards");
    screen.settle();
    look("rewards");
    screen.tapText("Receive");
    screen.settle();
    look("rewards-received");
}

TEST_P(DuelTour, TheMenuOfAHost)
{
    screen.challengeRival();
    openMenu();
    look("menu-host");
    DeathPartyProfileScene::open({});
    screen.settle();
    look("profile-rival");
}

TEST_P(DuelTour, TheMenuOfAGuest)
{
    screen.beChallenged();
    // Accepts by a bare call, so the guest's menu is reached without the letter and its motion.
    support::call("death_party/accept_invitation");
    openMenu();
    look("menu-guest");
    DeathPartyProfileScene::open({ .leadsToLimit = true });
    screen.settle();
    screen.tap({ 600, 600 });
    look("limit");
}

// The empty prefix leaves names such as DuelTour.Rivals/0, where 0 is the normal display and 1 the
// wide one.
INSTANTIATE_TEST_SUITE_P(, DuelTour, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY));
