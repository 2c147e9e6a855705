/*
 * Drives the garage and its shop by taps, swipes and typed text against a scripted server, then
 * checks the screen, the player's data and the requests that arrived. The Garage fixture gives
 * each test its own GarageScreen, and openTop goes through the menu to the player's bikes.
 * BIKE_CALLS feeds GarageCall, which puts each of its calls through the same three cases: refused,
 * answer lost, and screen gone before the answer. There, prepare leads from the first screen to
 * the last button and make presses it, so a call can be repeated once fail has returned to that
 * screen.
 */
#include "game/app/openScreen.h"
#include "game/battle/hud/BikeDisplayNode.h"
#include "game/net/GameServerRequest.h"
#include "game/screens/garage/shop/BikeShopScene.h"
#include "game/screens/garage/top/BikeCarousel.h"
#include "game/screens/story/NovelLayer.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/scroll/CyclicHorizontalScroll.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/userdata/bikes/BikePartsBox.h"
#include "game/userdata/bikes/BikeShopItem.h"
#include "game/userdata/decks/DeckBox.h"
#include "tests/screens/garage/GarageScreen.h"
#include "tests/support/HeldAnswer.h"
#include "tests/support/Masters.h"

using namespace korvan;

namespace {

constexpr int BAD_REQUEST = 10100102;
constexpr int PARTS_SORT = 12;
constexpr char RIDDEN_BIKE[] = "1"; // by all decks

struct Garage : testing::Test {
    GarageScreen screen;

    [[nodiscard]] bool openTop() { return screen.openFromMenu("Your bikes"); }

    // Reads the game's own copy of the data, so it tells what has reached the player's side and
    // not just what the server did.
    static int stock(const char* id)
    {
        return UserData::getInstance()->getBikeMainPartsBox(id)->getBikeMainParts()->getCount();
    }
    // Refused calls and those whose answer was lost count as well, since they did arrive.
    size_t countCalls(const char* path) const { return screen.server.arrivals(path).size(); }

    // The shop sells nothing else.
    void askAboutTheOnlyPart()
    {
        // The old goods must go before the scene is built, so that "Buy" can only mean the one
        // part. The scene is opened directly, as the menu would first ask the server for the
        // shop's list.
        UserData::getInstance()->deleteByType(UserData::TYPE_BIKE_SHOP_ITEM);
        screen.device.put(UserData::TYPE_BIKE_SHOP_ITEM, "4",
            R"({ "id": "4", "bike_shop_product_master_id": "4", "bike_main_parts_master_id": "2" })");
        openScreen<BikeShopScene>();
        ASSERT_TRUE(screen.arrive());
        screen.press("Parts");
        screen.press("Buy");
    }
};

// What the garage's first screen can ask of the server: the way to it, the button that does, and what the dialog says
// that follows, unless there is none.
struct BikeCall {
    const char* name;
    const char* path;
    const char* button;
    const char* outcome;
    // A plain function pointer, so the lambdas in the table can't capture anything and are handed
    // the screen instead.
    void (*prepare)(GarageScreen& screen);
};

const BikeCall BIKE_CALLS[] = {
    { "Strengthening", "bike/enhance", "Polish", "Good!", [](GarageScreen& screen) { screen.press("Polish"); } },
    { "Renaming", "bike/name", "Rename", "", [](GarageScreen& screen) { screen.press("Name"); } },
    { "Dressing", "bike/skin", "That one!", "",
        [](GarageScreen& screen) {
            // The looks are a scene of their own, so the grid can be searched only after it has
            // arrived.
            screen.press("Look");
            EXPECT_TRUE(screen.arrive());
            screen.tap(screen.findFront<GridBase>()->getCell(2));
        } },
    { "TakingApart", "bike/overhaul", "Yes", "Taken apart",
        [](GarageScreen& screen) {
            // Bike 1 is in use by the decks, so another has to be taken apart. When prepare runs a
            // second time, the carousel may already stand at another bike, and then no step is
            // needed.
            const auto isRidden = [&] { return screen.garage.getCurrentBikeBox()->getId() == RIDDEN_BIKE; };
            if (isRidden()) {
                screen.press(TopTag::NEXT);
                EXPECT_TRUE(screen.waitUntil([&] { return !isRidden(); }));
            }
            // The first tap is for the button on the screen, the second for the one in the dialog
            // that it opens. The "Yes" is left to make.
            screen.press("Take apart");
            screen.press("Take apart");
        } },
};

struct GarageCall : Garage, testing::WithParamInterface<BikeCall> {
    // A failed assertion here keeps the test's body from running, so the tests can rely on the
    // first screen being open.
    void SetUp() override { ASSERT_TRUE(openTop()); }

    void make()
    {
        GetParam().prepare(screen);
        screen.press(GetParam().button);
    }

    // Makes the call in vain, and goes back to where it began.
    void fail(const server::Fault& fault)
    {
        // The fault is good for one call, so the next make gets the usual answer.
        screen.server.script(GetParam().path, fault, 1);
        make();
        // This closes the error. What still lies open, such as the name dialog or the scene with
        // the looks, is closed by returnToTop, because prepare starts from the first screen.
        screen.press("OK");
        screen.returnToTop();
    }

    void expectDone()
    {
        const std::string outcome = GetParam().outcome;
        // Without an outcome, success shows only in the dialog's going away. So "Good!" is waited
        // for after strengthening, but an empty screen after renaming.
        EXPECT_TRUE(
            screen.waitUntil([&] { return outcome.empty() ? !screen.findFront<AbsDialog>() : screen.shows(outcome); }));
        // One call from fail and one from make, so this fits only after both.
        EXPECT_EQ(countCalls(GetParam().path), 2u);
    }
};

}

TEST_F(Garage, APartGrowsStrongerAndTheScreenKnowsIt)
{
    ASSERT_TRUE(openTop());
    // Taken before the call, because the strengthening uses up one copy of the part.
    const int before = stock("1");
    screen.press("Polish");
    ASSERT_TRUE(screen.shows("Polish Trusty Frame?"));
    screen.tapText("Polish"); // the dialog's
    screen.back(); // not while it is under way
    screen.settle();
    // The two waits catch the animation once on its way and once near its end for the pictures;
    // the result is waited for separately.
    screen.wait(0.4f);
    screen.savePicture("garage-strengthening");
    screen.wait(1.1f);
    screen.savePicture("garage-strengthened");
    ASSERT_TRUE(screen.waitForText("Good!"));
    EXPECT_EQ(GarageScreen::bike("1")->getBikeMainParts()->getLevel(), 2);
    EXPECT_EQ(stock("1"), before - 1);
    screen.press("Good!");
    EXPECT_TRUE(screen.shows("11/2"));
    // The back key during the call must neither break it off nor lead to a second one.
    EXPECT_EQ(countCalls("bike/enhance"), 1u);
}

TEST_F(Garage, ASecondSwipeDoesNotWaitForTheBikeOfTheFirst)
{
    ASSERT_TRUE(openTop());
    const auto* bikes = screen.findFront<BikeCarousel>();
    const int first = bikes->getCenterIndex();
    // Each swipe goes 200 to the left in a tenth of a second, and nothing settles in between, so
    // the second begins while the first bike still glides. From index 0 the carousel must reach 2;
    // if it dropped the second swipe, it would stop at 1.
    for (int swipe = 0; swipe < 2; ++swipe)
        screen.drag({ 668, 380 }, { 468, 380 }, 0.1f);
    screen.wait(0.5f);
    EXPECT_EQ(bikes->getCenterIndex(), first + 2);
}

TEST_F(Garage, AFingerTakesUpAGlidingBikeWhereItIs)
{
    ASSERT_TRUE(openTop());
    screen.tap(screen.find({ TopTag::NEXT }));
    // Long enough for the glide to begin and too short for it to end.
    screen.wait(0.1f);
    const auto* bike = screen.findFront<BikeDisplayNode>();
    const float place = bike->getPositionX();
    // GarageScreen has its own press for buttons, which hides the one of Pilot. This one puts the
    // finger down and leaves it there.
    screen.Pilot::press(engine::Point(668, 380));
    // The bike may drift a little until the touch is taken, but it mustn't jump.
    EXPECT_NEAR(bike->getPositionX(), place, 20);
}

TEST_F(Garage, ATouchBeyondTheBarsEndLeadsToTheLastBikeAndKeepsNoButtonWaiting)
{
    ASSERT_TRUE(openTop());
    screen.tap(engine::Point(890, 182));
    EXPECT_EQ(screen.garage.getCurrentBikeBox()->getId(), screen.garage.getBikeBoxList().back()->getId());
    // The dialog proves that the buttons answer again after the jump to the last bike.
    screen.press("Name");
    EXPECT_TRUE(screen.shows("Rename"));
}

TEST_F(Garage, AStrengtheningIsForTheBikeThatWasThereWhenItWasAskedFor)
{
    ASSERT_TRUE(openTop());
    screen.tap(screen.find({ TopTag::NEXT }));
    // A press would wait until all has settled, and the tap has to fall into the glide.
    screen.tapText("Polish"); // while the next bike is on its way
    // By the time the dialog is confirmed, the garage's current bike is another one. Only then
    // does the level of bike 1 show that the question kept the bike it was asked for.
    ASSERT_TRUE(screen.waitUntil([&] { return screen.garage.getCurrentBikeBox()->getId() != RIDDEN_BIKE; }));
    screen.settle();
    screen.tapText("Polish"); // the dialog's
    ASSERT_TRUE(screen.waitForText("Good!"));
    EXPECT_EQ(GarageScreen::bike(RIDDEN_BIKE)->getBikeMainParts()->getLevel(), 2);
}

TEST_F(Garage, OpensOnTheBikeThatWasLookedAtLast)
{
    ASSERT_TRUE(openTop());
    screen.press(TopTag::NEXT);
    ASSERT_TRUE(screen.waitUntil([&] { return screen.garage.getCurrentBikeBox()->getId() != RIDDEN_BIKE; }));
    const std::string last = screen.garage.getCurrentBikeBox()->getId();
    // Leaves the scene altogether, so the second openTop builds a new one and the place can only
    // come from what outlived the first.
    screen.tapText("Back");
    ASSERT_TRUE(screen.arrive());
    ASSERT_TRUE(openTop());
    EXPECT_EQ(screen.garage.getCurrentBikeBox()->getId(), last);
}

TEST_F(Garage, ItsStoryBeginsOnceAlsoWhenAnotherScreenComesAndGoesOverIt)
{
    screen.settle(); // until the settings know what the fixture has read
    UserSettings::resetBikeGarageTutorialNovelStatus();
    ASSERT_TRUE(openTop());
    engine::Director& director = engine::Director::getInstance();
    // When this scene goes, the garage is entered a second time, which must not start the story
    // again.
    director.pushScene(SceneBase::create());
    screen.step(2);
    director.popScene();
    screen.settle();
    const auto isStory = [](const auto& layer) { return dynamic_cast<NovelLayer*>(layer.get()) != nullptr; };
    // None would mean that the story never began, two that it began at each entry.
    EXPECT_EQ(std::ranges::count_if(director.getRunningScene()->getChildren(), isStory), 1);
}

TEST_F(Garage, EachTabOfThePartsKeepsItsPlace)
{
    // Forty more parts make the list longer than the screen, since a list that fits has no place
    // to keep.
    for (int kind = 100; kind < 140; ++kind)
        BikeMainPartsBox::create(json::object({ { BikeMainParts::KEY_ID, std::to_string(kind) } }).get())->save();
    ASSERT_TRUE(screen.openFromMenu("Bike parts"));
    const auto place = [&] { return screen.findFront<FastScrollView>()->getScrollLayer()->getPosition(); };
    const engine::Point top = place();
    // A default point is the origin, where the scroll layer stands at the end of the list. If the
    // top were there too, the comparisons below would prove nothing, hence the assertion.
    const engine::Point end;
    ASSERT_NE(top, end);
    screen.findFront<FastScrollView>()->scrollToPoint(end, false);
    screen.press("Sub");
    screen.press("Main");
    EXPECT_EQ(place(), end);
    // Another order rebuilds what the list shows, and that mustn't send it back to the top either.
    screen.press(PARTS_SORT);
    screen.press("Rarity");
    EXPECT_TRUE(screen.shows("Rarity"));
    EXPECT_EQ(place(), end);
}

TEST_F(Garage, AFingerThatSlipsOffAPictureStillMeansIt)
{
    ASSERT_TRUE(screen.openFromMenu("Bike parts"));
    const engine::Rect picture = screen.findFront<GridBase>()->getCell(1)->getWorldBoundingBox();
    // The finger goes down just inside the left edge and slips 19 to the left. With the edge at
    // 200 that is from 201 to 182, but the part under the first touch is still the one that opens.
    screen.Pilot::press(engine::Point(picture.minX() + 1, picture.center().y));
    screen.moveTo({ picture.minX() - 18, picture.center().y }); // on the one beside it
    screen.release();
    screen.settle();
    EXPECT_TRUE(screen.shows("Kettle Engine"));
}

TEST_F(Garage, ABikeTakesOnlyANameThatPassesAllChecks)
{
    // The last name has to be the one that is taken, as it is looked for on the screen after the
    // loop. Its braces and its tag would vanish or change if the name were treated as a format or
    // as markup.
    const struct {
        const char* typed;
        const char* note; // "" for a name that is taken
    } CASES[] = {
        { "", "dialog_modal25.not_input" },
        { "   ", "dialog_modal25.not_input" },
        { "gloomy", "dialog_modal25.3" },
        { "{0} [c=red]!", "" },
    };
    ASSERT_TRUE(openTop());
    for (const auto& each : CASES) {
        screen.press("Name");
        auto* box = screen.findFront<engine::EditBox>();
        ASSERT_TRUE(box);
        box->setText(each.typed);
        screen.press("Rename");
        screen.settle();
        // The dialog stays open exactly when there is a note. Only then must the back key close it
        // before the next round; after a name that was taken it would leave the screen.
        EXPECT_EQ(screen.shows("A name for your bike"), *each.note != '\0') << each.typed;
        if (*each.note) {
            EXPECT_TRUE(screen.shows(tableText(each.note))) << each.typed;
            screen.back();
            screen.settle();
        }
    }
    EXPECT_TRUE(screen.shows("{0} [c=red]!"));
    // The three refused names are stopped before anything is sent to the game's server.
    EXPECT_EQ(countCalls("bike/name"), 1u);
    screen.back();
    EXPECT_TRUE(screen.arrive()) << "the back key works again";
}

TEST_F(Garage, ANameThatCantBeCheckedCanBeTriedAgain)
{
    ASSERT_TRUE(openTop());
    using Host = desktop::Host;
    // A check that fails and one that never answers must both end in the same notice.
    for (const auto outcome : { Host::Outcome::FAILURE, Host::Outcome::NO_ANSWER }) {
        screen.device.host.script(Host::Service::MODERATION, outcome);
        screen.press("Name");
        screen.press("Rename");
        // Silence is noticed only when the game gives up waiting, so this has to outlast its
        // patience.
        screen.wait(16);
        EXPECT_TRUE(screen.shows(tableText("dialog_error_unknown_needs_retry", 3)));
        screen.press("OK");
        // The notice lay over the name dialog, which is still open and has to go before the next
        // round.
        screen.back();
        screen.settle();
    }
    // A name that couldn't be checked must not be sent.
    EXPECT_EQ(countCalls("bike/name"), 0u);
}

TEST_F(Garage, ANewLookLeadsBackToTheBikeThatWearsIt)
{
    ASSERT_TRUE(openTop());
    screen.press("Look");
    ASSERT_TRUE(screen.arrive());
    screen.tap(screen.findFront<GridBase>()->getCell(2));
    screen.press("That one!");
    // The way back is the game's own: nothing here presses a key for it.
    ASSERT_TRUE(screen.arrive());
    // Cells count from 0, so cell 2 holds the third look, which has the id 3.
    EXPECT_EQ(GarageScreen::bike("1")->getBikeSkinMaster()->getId(), "3");
    EXPECT_TRUE(screen.shows("Paper Crane"));
}

TEST_F(Garage, ASubPartIsFittedIntoAFreeSlot)
{
    ASSERT_TRUE(openTop());
    // While the first slot is empty, the second gives only a notice, and no scene opens.
    screen.tap(engine::Point(834, 80)); // the second slot
    screen.settle();
    EXPECT_TRUE(screen.shows("Fill the first slot first."));
    screen.press("OK");
    screen.tap(engine::Point(462, 80));
    ASSERT_TRUE(screen.arrive());
    screen.tap(screen.findFront<GridBase>()->getCell(0));
    screen.settle();
    screen.press("Yes");
    ASSERT_TRUE(screen.arrive());
    ASSERT_EQ(GarageScreen::bike("1")->getBikeSubPartsList().size(), 1u);
}

TEST_F(Garage, APartWhoseAnswerWasLostIsNotReplacedUnasked)
{
    ASSERT_TRUE(openTop());
    screen.tap(engine::Point(462, 80));
    ASSERT_TRUE(screen.arrive());
    // The server fits the part, but the game doesn't hear of it. The grid therefore still offers a
    // slot that is no longer free.
    screen.server.script("bike/enhance", support::fault::lostAnswer(), 1);
    // The first part meets the lost answer. The second is stopped by the game, which now knows
    // that the screen is outdated, so it never reaches the server and can't push out the first.
    for (const int part : { 0, 1 }) {
        screen.tap(screen.findFront<GridBase>()->getCell(part));
        screen.settle();
        screen.press("Yes"); // it goes into the free slot
        ASSERT_TRUE(screen.shows(
            tableText(part == 0 ? "api_generic_error_communication_traffic" : "api_outdated_screen_error")));
        screen.press("OK");
    }
    EXPECT_EQ(countCalls("bike/enhance"), 1u);
    // The part is known to the game although the answer that told of it was lost.
    EXPECT_EQ(GarageScreen::bike("1")->getBikeSubPartsList().size(), 1u);
}

TEST_F(Garage, ABikeThatTurnsOutToHaveGoneIsAskedForNothingMore)
{
    ASSERT_TRUE(openTop());
    // One round tries to rename the bike that has gone, the other to give it a new look.
    for (const bool getsName : { true, false }) {
        // Both rounds start by moving on, since the ridden bike can't be used for this.
        screen.press(TopTag::NEXT);
        ASSERT_TRUE(screen.waitUntil([&] { return screen.garage.getCurrentBikeBox()->getId() != RIDDEN_BIKE; }));
        // The bike is gone on the server, while the screen still shows it after the error.
        screen.server.script("bike/overhaul", support::fault::lostAnswer(), 1);
        for (const char* button : { "Take apart", "Take apart", "Yes", "OK", getsName ? "Name" : "Look" })
            screen.press(button);
        // A look has to be chosen before it can be confirmed; a name is already in its box.
        if (!getsName)
            screen.tap(screen.findFront<GridBase>()->getCell(2));
        screen.press(getsName ? "Rename" : "That one!");
        screen.tapText("OK");
        screen.settle();
        // After the notice no dialog may be left over, and the garage's first screen must be in
        // front again.
        EXPECT_FALSE(screen.findFront<AbsDialog>());
        EXPECT_TRUE(screen.shows("Take apart"));
    }
}

TEST_F(Garage, ABikeFromTheShopStandsInTheGarage)
{
    ASSERT_TRUE(screen.openFromMenu("Bike Shop"));
    // It opens with any of its bikes. The player has the first.
    screen.findFront<CyclicHorizontalScroll>()->moveToNode(0);
    // Gives the page time to come to rest, so that "Buy" belongs to the bike that was chosen.
    screen.wait(1.2f);
    const size_t before = UserData::getInstance()->getBikeBoxList().size();
    const long gems = UserData::getInstance()->getHC();
    // The page's button, then the dialog's. Because the player has this bike already, one more
    // question follows.
    screen.press("Buy");
    screen.press("Buy");
    ASSERT_TRUE(screen.shows("Another one?"));
    screen.press("Yes");
    EXPECT_TRUE(screen.shows("A new bike!"));
    screen.press("OK");
    EXPECT_EQ(UserData::getInstance()->getBikeBoxList().size(), before + 1);
    EXPECT_LT(UserData::getInstance()->getHC(), gems);
    EXPECT_EQ(countCalls("bike/shop/buy"), 1u);
}

TEST_F(Garage, ASwipeOverTheDetailsTurnsThePageAndAFingerThatSlipsStillBuys)
{
    ASSERT_TRUE(screen.openFromMenu("Bike Shop"));
    const auto* pages = screen.findFront<CyclicHorizontalScroll>();
    const int first = pages->getCurrentNodeIndex();
    const engine::Point buy = screen.centerOf(*screen.findText("Buy"));
    // Runs 260 to the left, well above the button, so it can't be taken for a tap on it.
    screen.drag(buy + engine::Point(0, 200), buy + engine::Point(-260, 200));
    screen.wait(1.2f);
    EXPECT_NE(pages->getCurrentNodeIndex(), first);

    // A slip of 10 is too little for a swipe and must count as a tap.
    screen.drag(buy, buy + engine::Point(10, 0));
    screen.settle();
    EXPECT_TRUE(screen.findFront<AbsDialog>());
}

TEST_F(Garage, TheShopListsItsGoodsInTheirOrder)
{
    ASSERT_TRUE(screen.openFromMenu("Bike Shop"));
    std::vector<int> places;
    for (const auto& item : UserData::getInstance()->getBikeShopItemList())
        places.push_back(item->getBikeShopProductMaster()->getOrder());
    // A single item would be in order whatever the shop did.
    EXPECT_GT(places.size(), 1u);
    EXPECT_TRUE(std::ranges::is_sorted(places));
}

// The list glides on under the question.
TEST_F(Garage, TheShopSellsThePartThatItAskedAbout)
{
    UserData::getInstance()->deleteByType(UserData::TYPE_BIKE_SHOP_ITEM);
    // The parts take turns: p0 has part 1, p1 part 2, p2 part 3 and p3 part 1 again. So neighbours
    // differ, and the wrong row would be a different offer.
    for (int number = 0; number < 20; ++number)
        screen.device.put(UserData::TYPE_BIKE_SHOP_ITEM, fmt::format("p{}", number),
            fmt::format(R"({{ "id": "p{}", "bike_shop_product_master_id": "4", "bike_main_parts_master_id": "{}",
                "due_timestamp": 2000000000 }})",
                number, 1 + number % 3));
    openScreen<BikeShopScene>();
    ASSERT_TRUE(screen.arrive());
    screen.press("Parts");
    // Taken from the list as the game orders it, since the third row needn't be p2. It is read
    // before the fling, while the row still stands where the tap will fall.
    const std::string asked = UserData::getInstance()->getBikeShopItemList()[2]->getId();
    const engine::Point buy = screen.centerOf(*screen.findFront<GridBase>()->getCell(2)) + engine::Point(372, 0);
    screen.drag(buy, buy + engine::Point(0, 18), 0.01f); // short enough for a tap, and quick enough for a fling
    // The list must have moved on before the purchase is confirmed; otherwise the row under the
    // finger would still be the right one.
    screen.wait(1.5f);
    ASSERT_TRUE(screen.shows("x1"));
    screen.press("Buy");
    screen.press("Yes");
    // The assertion comes first because back() needs at least one arrival.
    ASSERT_EQ(countCalls("bike/shop/buy"), 1u);
    const auto sent = screen.server.arrivals("bike/shop/buy").back().params();
    EXPECT_EQ(json::text(json_object_get(sent.get(), "bike_shop_item_id")), asked);
}

TEST_F(Garage, TheShopAsksAboutAPartWithoutPricesToo)
{
    // The prices must be gone before the shop is opened, and the question must still appear with
    // its count.
    support::Masters::put("bike_shop_price", R"([{ "id": "4", "price_list": [] }])");
    askAboutTheOnlyPart();
    EXPECT_TRUE(screen.shows("x1"));
}

TEST_F(Garage, TheShopWarnsOfAPartThatIsAtItsBestOnEveryBike)
{
    // The bike carries the very part that the shop sells, at level 3, so another copy can't
    // improve it.
    screen.device.put(UserData::TYPE_BIKE_BOX, "2",
        R"({ "id": "2", "bike_skin_master_id": "2", "bike_main_parts_master_id": "2", "bike_main_parts_level": 3 })");
    askAboutTheOnlyPart();
    screen.press("Buy");
    EXPECT_TRUE(screen.answer("bike_shop_purchase_confirm_dialog_not_set", "No"));
    // After the "No" nothing may have been sent.
    EXPECT_EQ(countCalls("bike/shop/buy"), 0u);
}

// As after a purchase, the look wasn't the player's when the menu opened.
TEST_F(Garage, TheMenuShowsTheRiddenBikeInItsNewLook)
{
    ASSERT_TRUE(screen.openFromMenu("Your bikes"));
    // If the menu's offer wears look 5, the ridden bike gets 6, so that the two can be told apart
    // in the picture. Some goods have no look, hence the check for null.
    const bool isFeatured = std::ranges::any_of(UserData::getInstance()->getBikeShopItemList(), [&](const auto& item) {
        const auto skin = item->getBikeSkinMaster();
        return item->getId() == screen.garage.getFeaturedShopItemId() && skin && skin->getId() == "5";
    });
    // The change is made on the server alone. The game learns of it from the request for the
    // player's data, while the menu lies beneath the open scene.
    screen.server.editPlayer([&](server::Player& player) {
        player.find("bike_box", "id", RIDDEN_BIKE).set("bike_skin_master_id", isFeatured ? "6" : "5");
    });
    LoadingLayer::send(std::make_shared<GameServerRequest>("user_data"), nullptr);
    screen.settle();
    screen.tapText("Back");
    ASSERT_TRUE(screen.arrive());
    screen.savePicture("garage-menu-new-look");
}

TEST_F(Garage, TheMenuShowsThePlainBikeOfADeckWithoutOne)
{
    const UserData* player = UserData::getInstance();
    // An empty id takes the bike out of the deck. The assertion makes sure of it, as the menu
    // would otherwise show a bike of the player's own.
    player->getDeckBox()->setBike(player->getCurrentDeckIndex(), "");
    ASSERT_FALSE(player->getCurrentBikeBox());
    ASSERT_TRUE(screen.openMenu());
    const engine::Node* banner = screen.findText("Your bikes")->getParent();
    // The menu can show other bikes too, so only one two levels below the parent of the "Your
    // bikes" text counts.
    EXPECT_TRUE(screen.findFront([&](engine::Node& node) {
        return dynamic_cast<BikeDisplayNode*>(&node) && node.getParent()->getParent() == banner;
    }));
    screen.savePicture("garage-menu-plain-bike");
}

// An update of the game's data does so.
TEST_F(Garage, TheMenuHasAnOfferAlsoAfterThePlayersDataWasFetchedAnew)
{
    ASSERT_TRUE(screen.openMenu());
    LoadingLayer::send(std::make_shared<GameServerRequest>("user_data"), nullptr);
    screen.settle();
    // The menu has to choose its offer again from the new data, as what it chose from before has
    // been replaced.
    ASSERT_TRUE(screen.openMenu());
    EXPECT_NE(screen.garage.getFeaturedShopItemId(), "");
}

TEST_F(Garage, CopiesOfAPartAreCountedByHoldingAndByTapping)
{
    ASSERT_TRUE(screen.openFromMenu("Bike Shop"));
    screen.press("Parts");
    // The button for buying stands 372 to the right of the cell's centre. Several rows have one,
    // so its text wouldn't tell them apart.
    screen.tap(screen.centerOf(*screen.findFront<GridBase>()->getCell(1)) + engine::Point(372, 0));
    screen.settle();
    ASSERT_TRUE(screen.shows("x1"));
    // Kept before the count changes, as "x1" can't be found afterwards. More is 120 to its right,
    // less as far to its left.
    const engine::Point count = screen.centerOf(*screen.findText("x1"));
    // Holding for a second takes the count from 1 to 10, and a single tap takes off just one.
    screen.hold(count + engine::Point(120, 0), 1);
    EXPECT_TRUE(screen.shows("x10"));
    screen.tap(count - engine::Point(120, 0));
    EXPECT_TRUE(screen.shows("x9"));
}

TEST_F(Garage, AMenuWithoutTheShopsListStaysAway)
{
    for (const auto& fault : { support::fault::error(BAD_REQUEST), support::fault::lostAnswer() }) {
        screen.server.script("bike/shop/list", fault, 1);
        screen.garage.showBikeGarageMenu();
        screen.settle();
        screen.press("OK");
        EXPECT_FALSE(screen.shows("Your bikes"));
    }
    // After two failures the list comes as usual, so neither may leave the menu blocked.
    EXPECT_TRUE(screen.openMenu());
}

TEST_P(GarageCall, CanBeMadeAgainAfterARefusal)
{
    fail(support::fault::error(BAD_REQUEST));
    make();
    expectDone();
}

TEST_P(GarageCall, CanBeMadeAgainWhenItsAnswerWasLost)
{
    fail(support::fault::lostAnswer());
    EXPECT_EQ(screen.trail, "");
    make();
    expectDone();
    EXPECT_EQ(screen.trail, "");
}

TEST_P(GarageCall, FindsTheScreenGoneAndDoesNothing)
{
    // Has to stand before the call is made, or the answer could slip through.
    support::HeldAnswer answer(screen.server, GetParam().path);
    GetParam().prepare(screen);
    // Not make, whose press would wait for the screen to settle while the answer is still held.
    screen.tapText(GetParam().button);
    // The call must have reached the server before its screen is taken away; otherwise it might
    // never be sent.
    EXPECT_TRUE(screen.waitUntil([&] { return answer.isAsked(); }));
    engine::Director::getInstance().popToRootScene();
    EXPECT_TRUE(screen.arrive());
    // The answer now comes to a screen that has gone. It may open no dialog over the root scene,
    // and the garage must still open afterwards.
    answer.letGo();
    screen.settle();
    EXPECT_FALSE(screen.findFront<AbsDialog>());
    EXPECT_TRUE(openTop());
}

// The name of the call becomes part of the test's name, so it may hold only letters and digits, as
// in "TakingApart".
INSTANTIATE_TEST_SUITE_P(
    All, GarageCall, testing::ValuesIn(BIKE_CALLS), [](const auto& call) { return std::string(call.param.name); });
