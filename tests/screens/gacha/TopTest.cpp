/*
 * Tests the gacha pages, the ring shop and the menu that leads to them, mostly against a test
 * server that keeps its own player and master rows. openGacha goes to a page by its place in the
 * list, closeGacha puts one gacha under maintenance, and changeRow alters a row on both sides at
 * once, as when something ends while a question is open. A draw runs from a tap on the page
 * through the confirm dialog and the request to the movie, and the tests look at requests,
 * balances and the scene that is left running.
 */
#include "game/app/web/WebViewLayer.h"
#include "game/master/gacha/GachaUtil.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/screens/gacha/GachaConfirmDialog.h"
#include "game/screens/gacha/GachaMenuLayer.h"
#include "game/screens/gacha/GachaMovieScene.h"
#include "game/screens/gacha/GachaNextSceneParameters.h"
#include "game/screens/gacha/GachaScratchDetailScene.h"
#include "game/screens/gacha/GachaTopScene.h"
#include "game/screens/gacha/RingShopScene.h"
#include "game/screens/gacha/returnToGacha.h"
#include "game/screens/gacha/rings/RingShopExchangeConfirmDialog.h"
#include "game/screens/gacha/top/DrawOffer.h"
#include "game/screens/gacha/top/GachaDrawPanel.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "tests/support/GameCalls.h"
#include "tests/support/Masters.h"
#include "tests/support/OnlineScreen.h"

#include <fmt/format.h>

using namespace engine;
using namespace korvan;

namespace {

// The factory hands over the scene through a callback when it is ready, so the scene has to be
// waited for. The half second after that lets the page fade in, before which taps and pictures
// would come too early.
void openGacha(support::OnlineScreen& screen, int index)
{
    GachaTopSceneFactory::create(index, [](const auto& scene) { Director::getInstance().pushScene(scene); });
    ASSERT_TRUE(screen.waitUntil(runningSceneAs<GachaTopScene>));
    screen.wait(0.5f);
}

// Names one gacha in the maintenance notice that the server gives out. The callers do this before
// they open the page that is to be closed. A later call scripts another notice.
void closeGacha(support::OnlineScreen& screen, const std::string& id)
{
    screen.server.script("maintenance/maintenance.json",
        support::fault::answer(fmt::format(R"({{"feature": [{{"type": "gacha", "master_id": "{}"}}]}})", id)));
}

// On the device as well as on the server.
void changeRow(support::OnlineScreen& screen, const std::string& type, const std::string& id, const char* fields)
{
    screen.server.game.act("", [&](server::Call& call) {
        const server::Row row = call.tables.find(type, id);
        // Overwrites the given fields in the server's row and keeps the others, so the device then
        // receives the whole row and not just the change.
        json_object_update(row, support::parseJson(fields).get());
        support::Masters::put(type, "[" + json::dump(row) + "]");
    });
}

// Looked at, not compared.
struct GachaScreens : testing::TestWithParam<Size> {
    support::OnlineScreen screen{ GetParam(), "veteran" };
};

}

TEST_P(GachaScreens, HaveAPageForEachGacha)
{
    // The pages are opened by place, so the number of gachas available now sets the range.
    const int count = static_cast<int>(GachaUtil::getAvailableGachaList(Time::now()).size());
    for (int index = 0; index < count; ++index) {
        openGacha(screen, index);
        screen.savePicture(fmt::format("gacha-top-{}", index));
        screen.back();
        screen.wait(0.5f);
    }
}

// Its parts would stand there before their screen, and push it in.
TEST(GachaTop, FadesInAsAWhole)
{
    support::OnlineScreen screen{ support::NORMAL_DISPLAY, "veteran" };
    GachaTopSceneFactory::create(0, [](const auto& scene) { Director::getInstance().pushScene(scene); });
    ASSERT_TRUE(screen.waitUntil(runningSceneAs<GachaTopScene>));
    const Button* draw = screen.findFront<GachaDrawPanel>()->getStartButton();
    // Below 128 of 255 the button is less than half opaque when its scene has just started. The
    // button's own opacity would not tell, as the fade comes from what is above it.
    EXPECT_LT(draw->getDisplayedOpacity(), 128);
    screen.wait(0.3f);
    EXPECT_EQ(draw->getDisplayedOpacity(), 255);
}

TEST_P(GachaScreens, ShowThePlayersStampsAndWhatIsClosed)
{
    // No scratch is left and three of the nine stamps are open, while chance time has just begun.
    screen.device.update("scratch",
        fmt::format(R"({{ "scratch_master_id": "1", "rest_scratch_count": 0,
        "is_chance_time": true, "chance_time_started_at": {}, "scratch_card": [
        {{ "index": 0 }}, {{ "index": 1, "scratch_item_master_id": "1" }}, {{ "index": 2 }},
        {{ "index": 3, "scratch_item_master_id": "2" }}, {{ "index": 4 }}, {{ "index": 5 }}, {{ "index": 6 }},
        {{ "index": 7, "scratch_item_master_id": "4" }}, {{ "index": 8 }}] }})",
            Time::now()));
    openGacha(screen, 1);
    screen.wait(1);
    screen.savePicture("gacha-chance-time");
    screen.back();
    screen.wait(0.5f);

    closeGacha(screen, "1");
    openGacha(screen, 1);
    screen.savePicture("gacha-closed");
    // Gacha 5 is the one that the ring shop sells, so closing it has to show there.
    closeGacha(screen, "5");
    RingShopScene::enter("1", nullptr);
    ASSERT_TRUE(screen.waitUntil(runningSceneAs<RingShopScene>));
    screen.wait(0.5f);
    screen.savePicture("gacha-rings-closed");
}

TEST(GachaTop, ChanceTimePassesWhileThePlayerLooksAtTheCard)
{
    support::OnlineScreen screen{ support::NORMAL_DISPLAY, "veteran" };
    const long now = Time::now();
    screen.device.update("scratch",
        fmt::format(R"({{ "scratch_master_id": "1", "rest_scratch_count": 0, "is_chance_time": true,
            "chance_time_started_at": {}, "scratch_card": [{{ "index": 0 }}] }})",
            now));
    openGacha(screen, 1);
    GachaScratchDetailScene::open("1");
    ASSERT_TRUE(screen.waitUntil(runningSceneAs<GachaScratchDetailScene>));
    screen.wait(1);
    // Ten minutes pass on the server's clock while the details cover the page, which has to catch
    // up when it is seen again.
    Time::getInstance()->setServerTime(std::to_string(now + 10 * Time::MINUTE));
    screen.back();
    screen.wait(2);
    // Chance time lasts half an hour, so just under 20 minutes remain. The text stops at "19:5"
    // because a few seconds have gone by, and 19:50 to 19:59 all match.
    EXPECT_TRUE(screen.shows("19:5"));
}

// Those that the sample has would fill the row.
TEST_P(GachaScreens, SetThreeGachasApart)
{
    // Row 12 hides six other gachas, which leaves few enough to see the gap between pages.
    support::Masters::put("gacha2", R"([{ "id": "12", "hidden_gacha_master_ids": ["1", "2", "3", "4", "7", "13"],
        "name": "Curiosities", "gacha_image_path": "gacha/page/curiosities.png" },
        { "id": "14", "name": "Found Again", "gacha_image_path": "gacha/page/lost_property.png" }])");
    openGacha(screen, 0);
    screen.press(visibleSize().center());
    // The finger stays down, so the picture catches the row between two pages and not at rest.
    screen.moveTo(visibleSize().center() + Point(300, 0));
    screen.savePicture("gacha-three");
}

TEST_P(GachaScreens, ShowWhatRingsBuy)
{
    RingShopScene::enter("1", nullptr);
    ASSERT_TRUE(screen.waitUntil(runningSceneAs<RingShopScene>));
    screen.wait(0.5f);
    screen.savePicture("gacha-rings");
    runningSceneAs<RingShopScene>()->selectTab(RingShopScene::EXCHANGE);
    screen.wait(0.2f);
    screen.savePicture("gacha-rings-exchange");
}

TEST_P(GachaScreens, SaySoWhenRingsBuyNothing)
{
    // A shop row with nothing but its id has neither a gacha nor goods, and both tabs have to say
    // so without failing.
    support::Masters::put("ring_shop", R"([{ "id": "9" }])");
    RingShopScene::enter("9", nullptr);
    ASSERT_TRUE(screen.waitUntil(runningSceneAs<RingShopScene>));
    screen.wait(0.5f);
    screen.savePicture("gacha-rings-none");
    runningSceneAs<RingShopScene>()->selectTab(RingShopScene::EXCHANGE);
    screen.wait(0.2f);
    screen.savePicture("gacha-rings-exchange-none");
}

INSTANTIATE_TEST_SUITE_P(OnBoth, GachaScreens, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY));

TEST(RingShop, ExchangesForAFingerThatCameDownOnTheButtonAndSlipped)
{
    constexpr int EXCHANGE_BUTTON = 12;
    support::OnlineScreen screen(support::NORMAL_DISPLAY, "veteran");
    RingShopScene::enter("1", nullptr);
    ASSERT_TRUE(screen.waitUntil(runningSceneAs<RingShopScene>));
    runningSceneAs<RingShopScene>()->selectTab(RingShopScene::EXCHANGE);
    screen.wait(0.5f);
    const Rect button = screen.find({ EXCHANGE_BUTTON })->getWorldBoundingBox();
    // Comes down five units inside the left edge and goes up five units outside it. So small a
    // slip still counts as a press.
    screen.press({ button.minX() + 5, button.center().y });
    screen.moveTo({ button.minX() - 5, button.center().y });
    screen.release();
    screen.wait(0.5f);
    EXPECT_TRUE(screen.findFront<RingShopExchangeConfirmDialog>());
}

TEST(GachaMusic, IsHeardInTheNextGachaToo)
{
    support::OnlineScreen screen(support::NORMAL_DISPLAY, "veteran");
    BgmEngine* music = BgmEngine::getInstance();
    openGacha(screen, 0);
    EXPECT_TRUE(music->isSameMusic("bgm_gacha"));

    screen.back();
    // Asks for other music, but the gacha's is still fading out when the next page opens.
    music->playDefaultBGM(false); // as the home does
    screen.wait(0.5f);
    ASSERT_TRUE(music->isSameMusic("bgm_gacha")) << "it fades out";
    openGacha(screen, 0);
    // Waits out the whole fade, so that a change of music still pending from the home would be
    // heard by now.
    screen.wait(BgmEngine::USUAL_FADE_OUT);
    EXPECT_TRUE(music->isSameMusic("bgm_gacha"));
}

TEST(GachaMenu, OpensWhatWasTappedOrSaysThatItHasEnded)
{
    support::OnlineScreen screen(support::NORMAL_DISPLAY, "veteran");
    // The menu is built before the rows change, so it goes on listing gachas that are hidden
    // afterwards.
    GachaMenuLayer::create(screen.token())->showWithBlack();
    screen.settle();
    screen.wait(1);
    const auto hide = [](const char* ids) {
        support::Masters::put("gacha2",
            fmt::format(R"([{{ "id": "12", "hidden_gacha_master_ids": [{}], "name": "Curiosities",
                "gacha_image_path": "gacha/page/curiosities.png" }}])",
                ids));
    };
    // With gacha 1 gone the ones after it move up by one place. The tap must still open the gacha
    // that was tapped, and not the one now at its old place.
    hide(R"("1")");
    ASSERT_TRUE(screen.tapText("Lost Property"));
    ASSERT_TRUE(screen.waitUntil(runningSceneAs<GachaTopScene>));
    EXPECT_TRUE(screen.waitForText("Lanterns, buns, and things that bite."));

    screen.wait(0.5f);
    screen.back();
    screen.settle();
    screen.wait(1);
    // Now the tapped gacha itself is hidden. The menu has to say so, stay open, and drop the
    // entry.
    hide(R"("1", "2")");
    ASSERT_TRUE(screen.tapText("Lost Property"));
    EXPECT_TRUE(screen.answer("dialog_already_finished_item"));
    screen.wait(1);
    EXPECT_FALSE(runningSceneAs<GachaTopScene>());
    EXPECT_FALSE(screen.shows("Lost Property"));
}

TEST(GachaPlace, IsGoneWithItsGachaOrWithAnyOther)
{
    support::OnlineScreen screen(support::NORMAL_DISPLAY, "veteran");
    Scene* below = runningScene();
    const auto offered = GachaUtil::getSortedGachaList("", Time::now());
    const std::string drawn = offered.at(1)->getID();
    // A place is good while its gacha is still offered and no fewer gachas are offered than when
    // it was noted. With five now, a place noted among five or four is returned to, and one noted
    // among six is not, since one has gone in between.
    const struct {
        GachaPlace place;
        bool isThere;
    } CASES[] = {
        { { drawn, offered.size() }, true },
        { { drawn, offered.size() - 1 }, true },
        { { drawn, offered.size() + 1 }, false },
        { { "no such", offered.size() }, false },
        { { "", 0 }, false },
    };
    for (const auto& [place, isThere] : CASES) {
        SCOPED_TRACE(testing::Message() << place.gachaId << " of " << place.gachaCount);
        // A scene of its own for each case, as returnToGacha must leave it whatever the place is.
        const auto show = SceneBase::create();
        Director::getInstance().pushScene(show);
        screen.step(2);
        returnToGacha(place);
        ASSERT_TRUE(screen.waitUntil([&] { return runningScene() != show; }));
        EXPECT_EQ(runningSceneAs<GachaTopScene>() != nullptr, isThere);
        // When a gacha page was opened it lies on top of the first scene, and has to go before the
        // next case.
        if (runningScene() != below)
            Director::getInstance().popScene();
        screen.step(2);
    }
}

TEST(GachaDraw, IsSentOnceAndCanBeMadeAgainAfterItHasFailed)
{
    constexpr int YES = 33;
    constexpr Point DRAW_ONCE{ 428, 158 };
    support::OnlineScreen screen(support::NORMAL_DISPLAY, "veteran");
    openGacha(screen, 1);
    // Fails the first request alone, so the second round can go through.
    screen.server.script("gacha/v2", support::fault::error(10300113), 1);
    // Each round taps both buttons twice and then presses back, and must add exactly one request.
    // The totals are therefore 1 and then 2.
    for (const size_t sent : { 1, 2 }) {
        screen.tap(DRAW_ONCE);
        screen.tap(DRAW_ONCE);
        screen.wait(0.5f);
        // Noted before the first tap, which sends the request and closes the question.
        const Point yes = screen.centerOf(*screen.find({ YES }));
        screen.tap(yes);
        screen.tap(yes);
        // Back must not call off a request that is on its way, nor leave the page under it.
        screen.back();
        screen.settle();
        EXPECT_EQ(screen.server.arrivals("gacha/v2").size(), sent);
        if (sent == 1)
            EXPECT_TRUE(screen.answer("api_maintenance_gacha"));
        screen.wait(1.2f);
    }
    EXPECT_TRUE(screen.waitUntil(runningSceneAs<GachaMovieScene>));
}

TEST(GachaDraw, NeedsExactlyItsPrice)
{
    constexpr int YES = 33;
    constexpr Point DRAW_TEN{ 708, 158 };
    support::OnlineScreen screen(support::NORMAL_DISPLAY, "veteran");
    openGacha(screen, 1);
    // Sets the balance on the server and on the device, so that both judge the draw by the same
    // sum.
    const auto tapWith = [&](int gems) {
        screen.server.editPlayer([=](server::Player& player) { player.row("hard_currency").set("hc", gems); });
        UserData::getInstance()->setHC(gems);
        screen.tap(DRAW_TEN);
        screen.wait(0.5f);
    };
    tapWith(49);
    // One gem short, the player is told the balance and no draw is made.
    EXPECT_TRUE(screen.shows("You have 49"));
    screen.back();
    screen.wait(1.2f);

    tapWith(50);
    screen.tap(screen.find({ YES }));
    EXPECT_TRUE(screen.waitUntil(runningSceneAs<GachaMovieScene>));
    // Ten draws cost 50 gems, so the exact price is accepted and leaves nothing.
    EXPECT_EQ(UserData::getInstance()->getHC(), 0);
}

// Each ends while its question is open. Nothing is taken for what has ended.
TEST(GachaDraw, BringsTheStampsThatItsButtonPromisesOrIsRefused)
{
    constexpr int YES = 33;
    constexpr Point DRAW_TEN{ 708, 158 };
    support::OnlineScreen screen(support::NORMAL_DISPLAY, "veteran");
    const long gems = UserData::getInstance()->getHC();
    openGacha(screen, 1);
    // Opens the question first, then ends the given row on both sides, and agrees only after that.
    // The draw has to be refused although it was offered a moment ago.
    const auto draw = [&](const std::string& type, const char* fields) {
        screen.tap(DRAW_TEN);
        screen.wait(0.5f);
        changeRow(screen, type, "1", fields);
        screen.tap(screen.find({ YES }));
        EXPECT_TRUE(screen.answer("api_unscheduled_error"));
        screen.wait(1.2f);
    };
    draw("scratch", R"({ "display_schedule_ids": ["ended"] })");
    // Only the stamp card has ended, so the gacha's page stays and can be used again.
    EXPECT_TRUE(runningSceneAs<GachaTopScene>());
    screen.tap(DRAW_TEN);
    screen.wait(0.5f);
    screen.tap(screen.find({ YES }));
    EXPECT_TRUE(screen.waitUntil(runningSceneAs<GachaMovieScene>)) << "the button no longer promises any";
    // One price for two attempts: the refused draw took nothing.
    EXPECT_EQ(UserData::getInstance()->getHC(), gems - 50);

    // Leaves the movie, so that the page is built anew for the second half.
    Director::getInstance().popScene();
    screen.wait(0.5f);
    openGacha(screen, 1);
    draw("gacha2", R"({ "schedule_ids": ["ended"] })");
    EXPECT_FALSE(runningSceneAs<GachaTopScene>()) << "nothing is sold there any more";
    EXPECT_EQ(UserData::getInstance()->getHC(), gems - 50);
}

// Whatever its row says of several bags, of prices for beginners and of a stamp card. Another server may answer with
// the items alone.
TEST(RingGacha, IsOneDrawAtItsUsualPrice)
{
    constexpr int YES = 33;
    constexpr Point DRAW_ONCE{ 568, 78 };
    for (const bool isOurServer : { true, false }) {
        support::OnlineScreen screen(support::NORMAL_DISPLAY, "veteran");
        // Adds a stamp card to the draw, which the ring shop must not pass on to the movie.
        changeRow(screen, "gacha2", "5",
            R"({ "gacha_details": [{ "ui_type": "single", "type": "combination", "id": "4",
                "scratch_master_id": "1" }] })");
        // A first draw at the special price would cost 7 rings, while the shop has to go on asking
        // for 30.
        changeRow(screen, "combination_gacha", "4", R"({ "spend_unit": "ring", "special_price_sequence": [7] })");
        // Read after the screen has been made, which happens anew for each kind of server.
        const long rings = UserData::getInstance()->getRing();
        if (!isOurServer)
            screen.server.script("gacha/v2",
                support::fault::answer(R"({ "envelopes": [{ "type": "unit", "unit_id": "1", "new": true }] })"));

        RingShopScene::enter("1", nullptr);
        ASSERT_TRUE(screen.waitUntil(runningSceneAs<RingShopScene>));
        screen.wait(0.5f);
        EXPECT_TRUE(screen.shows("30 rings"));
        screen.tap(DRAW_ONCE);
        ASSERT_TRUE(screen.waitUntil([&] { return screen.findFront<GachaConfirmDialog>(); }));
        screen.wait(0.5f);
        screen.savePicture("gacha-ring-question");
        screen.tap(screen.find({ YES }));
        ASSERT_TRUE(screen.waitUntil(runningSceneAs<GachaMovieScene>));
        EXPECT_EQ(runningSceneAs<GachaMovieScene>()->getNextSceneParameters()->getScratchMasterId(), "");
        // The request names one draw for 30 rings, so neither the special price nor the number of
        // bags has slipped in.
        EXPECT_EQ(screen.server.arrivals("gacha/v2").at(0).body,
            R"({"id":"5","acquirement_number":1,"ring":30,"combination_gacha_id":"4","ui_type":"single"})");
        // The other server's answer holds envelopes and no balance, and the device does not
        // subtract the price by itself. With ours the 30 rings are gone.
        EXPECT_EQ(UserData::getInstance()->getRing(), isOurServer ? rings - 30 : rings);
    }
}

TEST(RingGacha, IsLeftWhenItHasEndedDuringItsQuestion)
{
    constexpr int YES = 33;
    constexpr Point DRAW_ONCE{ 568, 78 };
    support::OnlineScreen screen(support::NORMAL_DISPLAY, "veteran");
    RingShopScene::enter("1", nullptr);
    ASSERT_TRUE(screen.waitUntil(runningSceneAs<RingShopScene>));
    screen.wait(0.5f);
    // Used up by the first round, which is the one where the gacha still runs.
    screen.server.script("gacha/v2", support::fault::noAnswer(), 1);
    // After a lost connection the shop stays open and can be tried again, which the second round
    // does. When the gacha has ended, the shop is left.
    for (const bool hasEnded : { false, true }) {
        screen.tap(DRAW_ONCE);
        screen.wait(0.5f);
        // The change comes while the question is open, so the dialog was still filled from a
        // running gacha.
        if (hasEnded)
            changeRow(screen, "gacha2", "5", R"({ "schedule_ids": ["ended"] })");
        screen.tap(screen.find({ YES }));
        EXPECT_TRUE(screen.answer(hasEnded ? "api_unscheduled_error" : "api_generic_error_communication_traffic"));
        screen.wait(1.2f);
        EXPECT_EQ(runningSceneAs<RingShopScene>() == nullptr, hasEnded);
    }
}

TEST(GachaMaintenance, ClosesOnlyTheGachaThatItNames)
{
    support::OnlineScreen screen(support::NORMAL_DISPLAY, "veteran");
    closeGacha(screen, "1");
    openGacha(screen, 1);
    // On the closed page none of these buttons may open anything, neither a dialog nor a web page.
    for (const char* button : { "Draw 10", "Rates", "Details" }) {
        screen.tapText(button);
        screen.wait(0.5f);
        EXPECT_FALSE(screen.findFront<AbsDialog>()) << button;
        EXPECT_FALSE(screen.findFront<WebViewLayer>()) << button;
    }
    screen.back();
    screen.wait(0.5f);
    // The notice still stands, but it names another gacha, so this one asks its question as usual.
    openGacha(screen, 2);
    screen.tapText("Draw up to 10");
    screen.wait(0.5f);
    EXPECT_TRUE(screen.findFront<GachaConfirmDialog>());
}

TEST(GachaRow, ShowsTheRatesOfThePageInTheMiddleAtRest)
{
    // The neighbour's page can be seen at the side, and its button lies where this point is.
    constexpr Point NEIGHBOURS_RATES{ 200, 302 };
    constexpr Point RATES{ 762, 302 };
    support::OnlineScreen screen(support::NORMAL_DISPLAY, "veteran");
    openGacha(screen, 1);
    screen.tap(NEIGHBOURS_RATES);
    screen.wait(0.5f);
    EXPECT_FALSE(screen.findFront<AbsDialog>());
    // Starts right on the button and moves 200 to the left. The row has to take this as a turn to
    // the next page and keep the button from firing.
    screen.drag(RATES, RATES - Point(200, 0));
    screen.wait(1);
    EXPECT_FALSE(screen.findFront<AbsDialog>()) << "that was a swipe";
    EXPECT_TRUE(screen.shows("Lanterns, buns"));
    // The same point now belongs to the next gacha, whose page has come to rest in the middle.
    screen.tap(RATES);
    screen.wait(0.5f);
    EXPECT_TRUE(screen.findFront<AbsDialog>());
}

TEST(GachaDrawPanel, NamesTheDraw)
{
    using enum GachaUiType;
    support::Screen screen;
    // A single draw made twice before is announced as number 3. At 300 chips a draw, 299 are not
    // enough and 900 make "Draw 3". A multiple draw with a name of its own keeps it as it is,
    // without a number.
    const struct {
        GachaUiType type;
        const char* name;
        int drawnBefore;
        int chips;
        const char* title;
    } CASES[] = {
        { SINGLE, "One more", 0, 300, "One more" },
        { SINGLE, "One more", 2, 300, "One more (no. 3)" },
        { SINGLE, "One more", 2, 299, "Not enough Chips" },
        { MULTIPLE, "A handful", 2, 900, "A handful" },
        { MULTIPLE, "", 0, 900, "Draw 3" },
        { MULTIPLE, "", 2, 900, "Draw 3 (no. 3)" },
    };
    support::Masters::put(
        "simple_gacha", R"([{ "id": "x", "spend_unit": "sc2", "spend_unit_price": 300, "max_acquirement": 10 }])");
    for (const auto& [type, name, drawnBefore, chips, title] : CASES) {
        support::Masters::put("gacha2",
            fmt::format(R"([{{ "id": "x", "gacha_details": [
            {{ "ui_type": "{}", "type": "simple", "id": "x", "name": "{}" }}] }}])",
                type == SINGLE ? "single" : "multiple", name));
        // Both kinds get the same count, so the type of the case decides alone how it is used.
        screen.device.update("lottery_count",
            fmt::format(R"({{ "user_id": "{}", "lottery_count": [
            {{ "gacha_id": "x", "single": {}, "multiple": {} }}] }})",
                UserData::getInstance()->getID(), drawnBefore, drawnBefore));
        UserData::getInstance()->setSC2(chips);
        const auto panel = make<GachaDrawPanel>(screen.token(), type);
        panel->show(Gacha2::get("x"));
        // Compares the whole text, as "One more" would also be found within "One more (no. 3)".
        EXPECT_TRUE(screen.findFront([&](Node& node) { return node.getReadableText() == title; }, panel)) << title;
    }
}

TEST(DrawOffers, FollowThePriceListAndThePurse)
{
    support::Screen screen;
    support::Masters::put("simple_gacha", R"([
        { "id": "one", "spend_unit": "sc2", "spend_unit_price": 300, "special_price_sequence": [150, 200], "max_acquirement": 1 },
        { "id": "many", "spend_unit": "sc2", "spend_unit_price": 300, "max_acquirement": 10 },
        { "id": "free", "spend_unit": "sc2", "spend_unit_price": 0, "max_acquirement": 10 }])");
    support::Masters::put("gacha2", R"([
        { "id": "901", "gacha_details": [{ "ui_type": "single", "type": "simple", "id": "one" }, { "ui_type": "multiple", "type": "simple", "id": "many" }] },
        { "id": "902", "gacha_details": [{ "ui_type": "multiple", "type": "simple", "id": "free" }] }])");
    // The first two single draws cost 150 and 200 instead of 300, which is 50 and 33 percent off,
    // rounded down, and the third costs the full price. Of many draws as many are offered as the
    // purse allows: 2350 buys 7 for 2100, and 5000 stops at the limit of 10.
    const struct {
        const char* gacha;
        GachaUiType type;
        int drawnBefore;
        long purse;
        std::string offer; // price, count, discount, and whether it can be paid
    } CASES[] = {
        { "901", GachaUiType::SINGLE, 0, 150, "150 1 50 true" },
        { "901", GachaUiType::SINGLE, 1, 150, "200 1 33 false" },
        { "901", GachaUiType::SINGLE, 2, 300, "300 1 0 true" },
        { "901", GachaUiType::MULTIPLE, 0, 2350, "2100 7 0 true" },
        { "901", GachaUiType::MULTIPLE, 0, 5000, "3000 10 0 true" },
        { "901", GachaUiType::MULTIPLE, 0, 299, "0 0 0 true" },
        { "902", GachaUiType::MULTIPLE, 0, 0, "0 10 0 true" },
    };
    for (const auto& each : CASES) {
        // With 299 the offer is no draws for nothing, which counts as payable, so canPay alone
        // does not mean that there is something to draw. A price of zero offers the full 10 even
        // to an empty purse.
        const DrawOffer offer(*Gacha2::get(each.gacha)->getContent(each.type), each.drawnBefore, each.purse);
        EXPECT_EQ(fmt::format("{} {} {} {}", offer.price, offer.count, offer.discount, offer.canPay), each.offer);
    }
}
