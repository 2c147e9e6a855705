/*
 * Checks what the hub shows for a limited time: the turning banners, campaign pictures and
 * messages, the gacha balloon and the event point banner. Most tests write rows into the masters
 * or move a schedule, let a HubScreen run on simulated time and compare the names of pictures or
 * the texts of labels. The length of a wait matters, since some parts follow within about a second
 * while others need the refresh that comes once a minute. Things must also vanish again when their
 * campaign, schedule or stock ends, without leaving nodes behind.
 */
#include "game/app/SceneBase.h"
#include "game/app/web/WebViewLayer.h"
#include "game/assets/AutoAsset.h"
#include "game/base/StringResource.h"
#include "game/master/gacha/Gacha2.h"
#include "game/screens/events/EventPointRewardListDialog.h"
#include "game/screens/home/hub/HomeEventPointBannerNode.h"
#include "game/ui/scroll/CyclicHorizontalScroll.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "tests/support/Game.h"
#include "tests/support/HubScreen.h"
#include "tests/support/Masters.h"

#include <fmt/format.h>

using namespace engine;
using namespace korvan;
using namespace korvan::homeTags;
using namespace support;

namespace {

// Looks the strip up anew on each call and dereferences it unchecked, so a board with banners must
// be on stage. Don't keep the reference across a new entry.
CyclicHorizontalScroll& stripOf(HubScreen& town)
{
    return *town.findFront<CyclicHorizontalScroll>();
}

std::string shownBanner(HubScreen& town)
{
    return town.pictureOf(stripOf(town).getCurrentNode());
}

void endBanners(std::initializer_list<const char*> ids)
{
    // A row with nothing but its id takes the place of the full one, which is enough to end the
    // banner.
    for (const char* id : ids)
        Masters::put("home_banner", fmt::format(R"([{{ "id": "{}" }}])", id));
}

// The first comes with the gacha.
void reachBanners(HubScreen& town)
{
    town.device.update("quest_book", R"({ "b": "10103" })");
}

// In front of the sample's own message, and about gacha 4, which has this limit.
void startWelcomeDraw(const std::string& balloon, const std::string& limit)
{
    // Clears the offer first, so that gacha 4 is the one the board finds.
    HubScreen::offerGachas({});
    // `limit` is pasted in as a raw JSON member, name and value, such as "lottery_count": 2. It
    // must be valid in that place and bring no comma of its own.
    Masters::put("gacha2", fmt::format(R"([{{ "id": "4", {} }}])", limit));
    Masters::put("home_campaign_message",
        fmt::format(R"([{{ "id": "9", "type": "gacha", "message": "Welcome!", "visible_gacha_master_id_list": ["4"],
            "gacha_balloon_string_type": "{}", "gacha_banner_image_path2": "gacha/banner/welcome.png" }}])",
            balloon));
}

}

TEST(HubBanners, TurnEveryFiveSecondsButNotUnderAFingerNorRightAfterOne)
{
    HubScreen town;
    reachBanners(town);
    town.enter();
    EXPECT_EQ(shownBanner(town), "night_shift");
    town.wait(5.1f);
    EXPECT_EQ(shownBanner(town), "welcome");
    // 11.1 seconds have passed by now, so the second turn, due after ten, is done.
    town.wait(6);
    EXPECT_EQ(shownBanner(town), "festival");

    town.press(town.centerOf(*town.node(BANNER_AREA)));
    // Long enough for two turns, had the finger not held the strip.
    town.wait(11);
    EXPECT_EQ(shownBanner(town), "festival");
    // Ends the touch without making a tap of it, hence no web view at the end.
    town.cancelTouch();
    town.wait(5);
    EXPECT_EQ(shownBanner(town), "festival");
    // Five seconds after the touch nothing has moved, but after ten the strip has turned, from the
    // third banner round to the first.
    town.wait(5);
    EXPECT_EQ(shownBanner(town), "night_shift");
    EXPECT_FALSE(town.findFront<WebViewLayer>());
}

TEST(HubBanners, ARefreshLeavesThemAloneUntilTheyChange)
{
    HubScreen town;
    reachBanners(town);
    town.enter();
    // Holding the page keeps its address from being used again, so the comparison below cannot
    // mistake a rebuilt page for the old one.
    Ref<Node> firstPage = stripOf(town).getNodeByIndex(0);
    town.wait(0.3f); // until the scene takes touches
    const int nodeCount = Node::getLiveCount();
    // One second more than the minute between refreshes, so one has surely run.
    town.wait(61);
    EXPECT_EQ(stripOf(town).getNodeByIndex(0), firstPage);
    EXPECT_EQ(Node::getLiveCount(), nodeCount);

    endBanners({ "1" });
    town.wait(60);
    EXPECT_EQ(stripOf(town).getNodeCount(), 2);
    endBanners({ "2", "3" });
    town.wait(60);
    // Without banners the frame and the arrows go too, and the area they leave behind must not
    // react to a tap.
    EXPECT_FALSE(town.isShown(BANNER_FRAME) || town.isShown(BANNER_INDICATOR));
    town.push(BANNER_AREA);
    EXPECT_EQ(town.trail, "");
}

TEST(HubBanners, ATapLeadsToTheGachaOrTheNewsAndASwipeOnlyTurns)
{
    HubScreen town;
    reachBanners(town);
    town.offerGachas({ "2", "1" });
    town.enter();
    town.push(BANNER_AREA);
    town.settle();
    // The banner belongs to gacha 1, which is offered second, so the description checked below
    // shows that its own gacha was opened and not the first in the list.
    EXPECT_EQ(town.trail, "gacha");
    EXPECT_TRUE(town.shows(Gacha2::get("1")->getDescription()));

    Director::getInstance().popScene();
    town.step();
    // A move of 140 to the left within 0.15 seconds turns one page. It begins and ends on the
    // banner, so it could be mistaken for a tap.
    town.drag({ 300, 68 }, { 160, 68 }, 0.15f);
    town.wait(1);
    EXPECT_EQ(shownBanner(town), "welcome");
    EXPECT_FALSE(town.findFront<WebViewLayer>());
    town.push(BANNER_AREA);
    EXPECT_TRUE(town.findFront<WebViewLayer>());
}

TEST(HubBanners, TheirArrowsTurnThem)
{
    HubScreen town;
    reachBanners(town);
    town.enter();
    town.wait(0.3f); // until the scene takes touches
    const auto& arrows = town.node(BANNER_INDICATOR)->getChildren();
    // The arrows are the last and the first child of the indicator. The second tap undoes the
    // first and returns to the banner at the start.
    for (const auto& [arrow, shown] : { std::pair(arrows.back(), "welcome"), { arrows.front(), "night_shift" } }) {
        town.tap(town.centerOf(*arrow));
        town.wait(1);
        EXPECT_EQ(shownBanner(town), shown);
    }
    EXPECT_FALSE(town.findFront<WebViewLayer>());
}

TEST(HubBanners, OneWithoutItsPictureIsLeftOutAndASingleOneCanBeTapped)
{
    HubScreen town;
    reachBanners(town);
    town.allowInLog("lost.png");
    endBanners({ "2", "3" });
    // Its high priority would put this banner in front if the missing picture did not rule it out.
    Masters::put("home_banner", R"([{ "id": "5", "priority": 99, "image_path": "lost.png" }])");
    town.enter();
    EXPECT_EQ(stripOf(town).getNodeCount(), 1);
    // With one page there is nothing to turn, but the tap must still get through.
    town.push(BANNER_AREA);
    town.settle();
    EXPECT_EQ(town.trail, "gacha");
}

TEST(HubCampaigns, WhatTheyPutUpGoesWithThem)
{
    HubScreen town;
    town.unlockEverything();
    town.startFestival();
    Masters::put("home_campaign_message",
        R"([{ "id": "3", "type": "story", "text_image_path": "ui/home/campaign/half_stamina.png" }])");
    // Joins five marks into one string, so a failure shows the whole board at once. An empty field
    // means that nothing is shown there.
    auto art = [&] {
        return fmt::format("{}|{}|{}|{}|{}", town.pictureOf(STORY_NEW), town.pictureOf(SPECIAL_CAMPAIGN),
            town.pictureOf(INVASION), town.pictureOf(SALE_ICON), town.textOf(GACHA_MESSAGE));
    };
    town.enter();
    EXPECT_EQ(art(), "half_stamina|half_stamina|invasion_fog|gem|Five-star rates are up!");
    // The campaign picture stands in for the plain INVASION button, and its usual decoration steps
    // aside until the campaign ends.
    EXPECT_FALSE(town.isShown(INVASION_DECORATION));

    // Rows with the bare ids end the three messages, the schedules are moved into the past and the
    // chapter loses its campaign. The wait then covers one refresh.
    Masters::put("home_campaign_message", R"([{ "id": "1" }, { "id": "2" }, { "id": "3" }])");
    for (const char* schedule : { "400000", "270001" })
        town.putSchedule(schedule, -200, -100);
    Masters::put("chapter", R"([{ "id": "4" }])");
    town.wait(61);
    EXPECT_EQ(art(), "||home_diamondbutton.normal||");
    EXPECT_TRUE(town.isShown(INVASION_DECORATION));
}

TEST(HubCampaigns, ALongMessageStaysInItsBalloon)
{
    HubScreen town;
    Masters::put("home_campaign_message", R"([{ "id": "1", "type": "gacha",
        "message": "Five-star rates are up until Sunday evening, and each first draw costs only half!" }])");
    town.startFestival();
    town.enter();
    ASSERT_TRUE(town.isShown(GACHA_MESSAGE));
    // World boxes include any scaling of the label, so shrinking the text to fit counts as staying
    // inside.
    const engine::Rect balloon = town.node(GACHA_MESSAGE_FRAME)->getWorldBoundingBox();
    const engine::Rect message = town.node(GACHA_MESSAGE)->getWorldBoundingBox();
    EXPECT_LE(message.size.width, balloon.size.width);
    EXPECT_LE(message.size.height, balloon.size.height);
}

TEST(HubCampaigns, AGachaCampaignGivesWayToTheNextWithinASecondAndOnlyOnce)
{
    HubScreen town;
    town.unlockEverything();
    startWelcomeDraw("count", R"("lottery_count": 2)");
    town.enter();
    EXPECT_EQ(town.textOf(GACHA_MESSAGE), "Welcome!");
    EXPECT_EQ(town.textOf(GACHA_COUNT), "2");
    EXPECT_EQ(town.pictureOf(GACHA), "welcome");

    // Two draws of the two allowed are now used up, so the campaign has lost its gacha.
    town.device.update("lottery_count",
        fmt::format(R"({{ "user_id": "{}", "lottery_count": [{{ "gacha_id": "4", "count": 2 }}] }})",
            UserData::getInstance()->getID()));
    town.wait(1.1f);
    EXPECT_EQ(town.textOf(GACHA_MESSAGE), "Five-star rates are up!");
    EXPECT_FALSE(town.isShown(GACHA_COUNT_FRAME));
    EXPECT_EQ(town.pictureOf(GACHA), "gachabutton_base");

    // The next refresh, a minute later, would find it.
    Masters::put("home_campaign_message", R"([{ "id": "10", "type": "gacha", "message": "One more!" }])");
    town.wait(5);
    // The end of the first campaign caused one look at the tables. A second look within these five
    // seconds would have brought up the message put in above.
    EXPECT_EQ(town.textOf(GACHA_MESSAGE), "Five-star rates are up!");
}

TEST(HubCampaigns, APassThatIsBoughtFromTheHeaderEndsItsSale)
{
    HubScreen town;
    town.putSchedule("270001", -200, -100); // that of the gems
    town.enter();
    EXPECT_EQ(town.pictureOf(SALE_ICON), "ticket");
    // The pass runs from now for one day, so it is valid while the board looks, and the sale has
    // nothing left to sell.
    town.device.put(UserData::TYPE_MONTHLY_TICKET, "season_pass",
        fmt::format(R"({{ "amenity_label": "season_pass", "ticket_start_datetime": {}, "ticket_end_datetime": {} }})",
            Time::now(), Time::now() + Time::DAY));
    town.wait(1.1f);
    EXPECT_EQ(town.pictureOf(SALE_ICON), "");
}

TEST(HubCampaigns, TheSecondsTickOnWithoutTheTables)
{
    HubScreen town;
    town.putDuel(DeathPartyCurrent::RUNNING, 5000);
    startWelcomeDraw("period", R"("period_after_registration": 72)");
    town.enter();
    const std::string gachaTime = town.textOf(GACHA_TIME);
    // Of a period of 72 a moment may already be gone, so both 72 and 71 are accepted.
    EXPECT_THAT(gachaTime, testing::StartsWith("7"));
    const std::string duelTime = town.textOf(DUEL_HOLDER);

    // Empties the masters under the standing board. The countdowns have to go on from what was
    // read on entry, as a lookup now would find nothing.
    Masters::loadEmpty();
    town.wait(3);
    EXPECT_EQ(town.textOf(GACHA_MESSAGE), "Welcome!");
    // The times are compared as text, which works while their digits keep the same width. The
    // duel's 5000 seconds are 1 hour, 23 minutes and 20 seconds, far from losing a digit in three
    // seconds.
    EXPECT_LT(town.textOf(GACHA_TIME), gachaTime);
    EXPECT_LT(town.textOf(DUEL_HOLDER), duelTime);
}

TEST(HubCampaigns, LessonsAreNotDisturbedByThem)
{
    constexpr int GACHA_LESSON = 2, SUPPORTER_LESSON = 3;
    HubScreen town;
    town.startFestival();
    town.setTutorialStep(GACHA_LESSON);
    town.enter();
    EXPECT_FALSE(town.isShown(GACHA_MESSAGE) || town.isShown(GACHA_NEW) || town.isShown(SPECIAL_NEW));

    town.setTutorialStep(SUPPORTER_LESSON);
    town.enter();
    // The next lesson brings back the message and the new marks, but the campaign picture on
    // SPECIAL stays away.
    EXPECT_TRUE(town.isShown(GACHA_MESSAGE) && town.isShown(GACHA_NEW) && town.isShown(SPECIAL_NEW));
    EXPECT_FALSE(town.isShown(SPECIAL_CAMPAIGN));
}

TEST(HubCampaigns, AGachaIsNewUntilItsMenuHasBeenOpened)
{
    HubScreen town;
    town.offerGachas({ "1" });
    town.enter();
    EXPECT_TRUE(town.isShown(GACHA_NEW));
    town.push(GACHA);
    // The mark goes as soon as the menu opens, and the visit below shows that this is remembered.
    EXPECT_FALSE(town.isShown(GACHA_NEW));
    town.enter();
    EXPECT_FALSE(town.isShown(GACHA_NEW));

    // A gacha not seen before lights the mark again, although gacha 1 is already known.
    town.offerGachas({ "1", "2" });
    town.enter();
    EXPECT_TRUE(town.isShown(GACHA_NEW));
}

TEST(EventPointBanner, TellsTheTimeInItsLargestUnit)
{
    // Each unit is rounded down: 119 seconds are 1 minute, and 86399 are 23 hours. Below a minute
    // the text stays at 1 and does not fall to 0.
    const std::pair<long, const char*> CASES[] = { { 59, "1 min left" }, { 119, "1 min left" }, { 120, "2 min left" },
        { 3599, "59 min left" }, { 3600, "1 h left" }, { 86399, "23 h left" }, { 86400, "1 d left" } };
    Screen screen;
    for (auto [seconds, text] : CASES)
        EXPECT_EQ(HomeEventPointBannerNode::getTimeString(seconds), text);
}

TEST(EventPointBanner, ComesWithTheCampaignAndCountsToTheNextReward)
{
    HubScreen town;
    town.putSchedule("400000", -200, -100);
    town.enter();
    EXPECT_EQ(town.textOf(EVENT_BANNER), "");
    // The comma makes the wait run first and hands back the text that is read after it.
    auto textAfterASecond = [&] { return town.wait(1.1f), town.textOf(EVENT_BANNER); };

    town.startFestival();
    EXPECT_EQ(textAfterASecond(), "3 d left 500 pt");
    town.setEventPoints(1500);
    EXPECT_EQ(textAfterASecond(), "3 d left 1500 pt");
    town.setEventPoints(9000);
    // With 9000 points the label gives MAX in place of a number.
    EXPECT_EQ(textAfterASecond(), "3 d left MAX");
}

TEST(EventPointBanner, HoldsOnToItsPictureWhichAnUpdateThenKeeps)
{
    // Runs the whole game up to the home screen instead of the HubScreen used elsewhere, as this
    // is about the files the game reports as in use.
    Game game;
    game.server.startAs("veteran");
    ASSERT_TRUE(game.reachHome());
    game.settle();
    EXPECT_TRUE(autoasset::AutoAsset::getInstance()->getFilesInUse().contains("event/home/lantern_festival.png"));
}

TEST(EventPointBanner, OpensOneRewardListAtATimeAndOnlyOnAFreeBoard)
{
    HubScreen town;
    town.startFestival();
    town.enter();
    // Gives null when no list has opened, so the result serves both as a yes or no and as the list
    // itself.
    auto listAfterTap = [&] {
        town.tapText("500 pt");
        town.wait(1.1f);
        return town.findFront<EventPointRewardListDialog>();
    };

    town.layer->setEnable(false);
    EXPECT_FALSE(listAfterTap());
    town.layer->setEnable(true);
    auto* list = listAfterTap();
    ASSERT_TRUE(list);
    // The same pointer means that the second tap neither stacked another list nor replaced the
    // first.
    EXPECT_EQ(listAfterTap(), list);
    town.tap(list->getCancelButton());
    town.wait(0.5f);
    EXPECT_FALSE(town.findFront<EventPointRewardListDialog>());
    EXPECT_TRUE(listAfterTap());
}

TEST(EventPointBanner, AnnouncesTheEndWhileTheBoardWaits)
{
    HubScreen town;
    town.startFestival();
    town.enter();
    town.tapText("500 pt");
    town.wait(0.5f);
    ASSERT_TRUE(town.findFront<EventPointRewardListDialog>());
    // Ends the festival while its list is open. The notice has to appear, and the list has to
    // close without being touched.
    town.putSchedule("festival", -200, -100);
    ASSERT_TRUE(town.waitForText("The Lantern Festival has ended."));
    EXPECT_TRUE(town.waitUntil([&] { return !town.findFront<EventPointRewardListDialog>(); }));
    town.tap(town.node(SHOP));
    // The banner outlasts the notice for a moment and goes during the wait that follows.
    EXPECT_TRUE(town.shows("500 pt"));

    town.wait(3);
    EXPECT_EQ(town.textOf(EVENT_BANNER), "");
    town.push(STORY);
    // The trail holds the story alone, so the tap on SHOP above came to nothing while the board
    // was waiting, and the board is free again now.
    EXPECT_EQ(town.trail, "story");
}
