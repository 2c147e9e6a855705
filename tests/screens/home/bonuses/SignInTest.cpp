/*
 * Plays the sign-in calendar against a local server: signing today, paying for missed days,
 * claiming the month's rewards, and what happens on failures, late answers and a change of day or
 * month. A test sets the clock and the signed days first and then opens the scene, which fetches
 * its list from the server. After a tap it waits for texts or for the animation to rest, and
 * compares the screen, the shared state and the calls that reached the server.
 */
#include "game/base/StringResource.h"
#include "game/screens/home/signin/DailySignBonusMgr.h"
#include "game/screens/shop/ShopTierDialog.h"
#include "game/ui/header/HeaderNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "tests/screens/home/bonuses/Calendar.h"
#include "tests/support/GameCalls.h"
#include "tests/support/Masters.h"
#include "tests/support/OnlineScreen.h"

#include <gmock/gmock.h>

namespace {

using namespace korvan;
using namespace support;
using testing::HasSubstr;
using Cell = DailySignUnitNode;

// Missing are 7, 14, 20 and 21. On the 24th, signing today brings the count from 19 to the 20 that
// the rewards need.
const std::vector<int> NINETEEN_DAYS{ 1, 2, 3, 4, 5, 6, 8, 9, 10, 11, 12, 13, 15, 16, 17, 18, 19, 22, 23 };
constexpr int LEFT_GIFT = 5;

class SignIn : public testing::Test, public OnlineScreen {
protected:
    explicit SignIn(engine::Size display = NORMAL_DISPLAY)
        : OnlineScreen(display)
    {
        settle();
    }

    // Called again while the calendar is open, this lets a day or a month pass behind its back.
    void setDay(int day, int month = 3)
    {
        server.game.setTime(noonOf(day, month));
        call("time");
        Time::getInstance()->updateRebootTime();
    }

    void openOn(int day, const std::vector<int>& signedDays = {})
    {
        // The clock and the server's record must be in place before opening, because the scene
        // asks for them as it opens.
        setDay(day);
        signDays(server, signedDays);
        calendar.open();
    }

    // The names are joined in the order of the table, whatever the order on screen: a missed day
    // with a multiplier reads "resign times ->".
    std::string visibleParts(int day)
    {
        const std::pair<Cell::Tag, const char*> parts[] = { { Cell::CLICK_TO_SIGN, "sign " },
            { Cell::CLICK_TO_RESIGN, "resign " }, { Cell::SIGNED, "signed " }, { Cell::SIGNED_TODAY, "today " },
            { Cell::VIP_LABEL, "times " }, { Cell::LIGHT_ARROW, "=>" }, { Cell::DARK_ARROW, "->" } };
        std::string names;
        for (auto [tag, name] : parts)
            names += Calendar::cell(day)->getNode()->child(tag)->isVisible() ? name : "";
        return names;
    }

    bool waitForHint(const std::string& key) { return waitForText(tableText(key)); }
    size_t countCalls(const char* path) const { return server.arrivals(path).size(); }
    // Needs a running calendar, as the search looks into its contents.
    engine::Node* gift() const
    {
        return findFront([](engine::Node& node) { return isGift(node); });
    }
    static bool isGift(engine::Node& node)
    {
        // The tag alone would not do, since nodes elsewhere in the tree may carry the same number.
        return node.getTag() == LEFT_GIFT && node.getParent() == Calendar::scene()->getContents().front();
    }

    Calendar calendar{ *this };
    UserData& player = *UserData::getInstance();
    DailySignBonusMgr& state = *DailySignBonusMgr::getInstance();
};

TEST_F(SignIn, EachDayShowsWhereItStands)
{
    openOn(21, { 13, 18, 19 });
    // Day 13 is signed and lights its arrow, while 14 was missed and keeps a dark one. Days 18, 30
    // and 31 have no arrow at all. The multiplier is hidden once a day is signed.
    const std::pair<int, const char*> days[] = { { 13, "signed =>" }, { 14, "resign times ->" }, { 18, "signed " },
        { 21, "sign ->" }, { 25, "times ->" }, { 30, "" }, { 31, "" } };
    for (auto [day, parts] : days)
        EXPECT_EQ(visibleParts(day), parts) << day;
    EXPECT_TRUE(shows("x2") && shows("x3") && shows("3 / 20"));
    // Opening on a late day scrolls down to it, but must stop where the grid ends.
    EXPECT_FLOAT_EQ(Calendar::scene()->getDailySignBoxLayer()->getParent()->getPositionY(), 0) << "past the end";
}

TEST_F(SignIn, TodayIsSignedOnceAndItsRewardArrivesAsOftenAsItsBadgeSays)
{
    openOn(14);
    const long gems = player.getHC();
    EXPECT_EQ(state.getBadgeCount(), 1);

    calendar.tapDay(14);
    ASSERT_TRUE(waitForText("You got Gems x20!"));
    calendar.rest();
    EXPECT_EQ(player.getHC(), gems + 20);
    EXPECT_EQ(visibleParts(14), "today =>");
    EXPECT_TRUE(shows("1 / 20"));
    EXPECT_EQ(state.getBadgeCount(), 0);
    EXPECT_EQ(calendar.badgeChanges, 2);
    EXPECT_THAT(device.host.transcript("Analytics"), testing::Contains("Analytics.onReward(20, dailysign)"));

    // Today is already signed and tomorrow is still to come, so neither tap may reach the server.
    calendar.tapDay(14);
    calendar.tapDay(15);
    EXPECT_TRUE(waitForHint("dialog_daily_sign_message_future"));
    settle();
    EXPECT_EQ(countCalls("sign_in/sign"), 1u);
}

TEST_F(SignIn, AMissedDayCostsAGemAndIsAskedAbout)
{
    openOn(6);
    // Changes the device's copy alone. The server still holds 50 gems, and its answer brings the
    // device to 49.
    device.update("hard_currency", R"({"hc":1})");
    const long chips = player.getSC2();

    calendar.tapDay(2);
    ASSERT_TRUE(answer("dialog_daily_sign_message_confirm", "No"));
    EXPECT_EQ(countCalls("sign_in/resign"), 0u);

    calendar.tapDay(2);
    ASSERT_TRUE(answer("dialog_daily_sign_message_confirm", "Yes"));
    calendar.rest();
    // The price goes along with the day.
    EXPECT_EQ(server.arrivals("sign_in/resign").at(0).body, R"({"hc":1,"day":2})");
    EXPECT_EQ(player.getHC(), 49);
    EXPECT_EQ(player.getSC2(), chips + 200);
    EXPECT_EQ(visibleParts(2), "signed =>");
    EXPECT_THAT(device.host.transcript("Analytics"), testing::Contains(HasSubstr("onPurchase(dailyResign, 1, 1")));

    calendar.tapDay(3);
    // The gem disappears between the tap and the Yes, so the balance has to be checked after the
    // question. The shortage then leads to the shop without a call.
    device.update("hard_currency", R"({"hc":0})");
    ASSERT_TRUE(answer("dialog_daily_sign_message_confirm", "Yes"));
    ASSERT_TRUE(answer("dialog_error_hc_shortage"));
    EXPECT_TRUE(waitUntil([this] { return findFront<ShopTierDialog>(); }));
    EXPECT_EQ(countCalls("sign_in/resign"), 1u);
}

TEST_F(SignIn, ADayWhoseAnswerWasLostIsStampedAtTheNextCall)
{
    openOn(6);
    // The server signs day 2, but the device does not hear of it.
    server.script("sign_in/resign", fault::lostAnswer(), 1);
    calendar.tapDay(2);
    ASSERT_TRUE(answer("dialog_daily_sign_message_confirm", "Yes"));
    ASSERT_TRUE(answer("api_generic_error_communication_traffic"));
    settle();
    calendar.tapDay(3);
    ASSERT_TRUE(answer("dialog_daily_sign_message_confirm", "Yes"));
    calendar.rest();
    // The answer for day 3 lists both days, so the calendar catches up with day 2 as well.
    ASSERT_TRUE(waitForText("2 / 20"));
    wait(1);
    EXPECT_EQ(visibleParts(2) + visibleParts(3), "signed =>signed =>");
}

TEST_F(SignIn, TheMonthsRewardsNeedEnoughDaysAndComeOnce)
{
    openOn(24, NINETEEN_DAYS);
    // With 19 days the claim is turned down.
    tapText("Claim");
    ASSERT_TRUE(waitForHint("dialog_daily_sign_message_inactive"));
    calendar.rest();
    calendar.tapDay(24);
    settle();
    calendar.rest();
    // Today is done, so what is left is the month's reward.
    EXPECT_EQ(state.getBadgeCount(), 1);

    const int units = player.getUnitBoxSize();
    tapText("Claim");
    settle();
    wait(1);
    // The second claim comes while the first one's rewards are still being shown. It gets a hint,
    // and no second call is made.
    tapText("Claim");
    ASSERT_TRUE(waitForHint("dialog_daily_sign_message_present"));
    ASSERT_TRUE(waitForText("You got Sol the Night Caller x1!"));
    ASSERT_TRUE(waitForText("You got Gold Ticket x1!"));
    // Going back must wait until the rewards have been shown.
    tap(findFront<HeaderNode>()->getBackButton());
    wait(0.5f);
    ASSERT_TRUE(Calendar::scene()) << "left while busy";
    calendar.rest();

    EXPECT_EQ(player.getUnitBoxSize(), units + 1);
    EXPECT_TRUE(player.findByIdentifier(UserData::TYPE_GACHA_TICKET, "3"));
    // Gray marks a gift that has been taken.
    EXPECT_EQ(gift()->getColor(), (engine::Color{ 100, 100, 100 }));
    EXPECT_EQ(countCalls("sign_in/bonus"), 1u);
    EXPECT_EQ(state.getBadgeCount(), 0);
    EXPECT_EQ(calendar.badgeChanges, 3);
}

TEST_F(SignIn, AUnitWaitsWhileTheBoxIsFull)
{
    openOn(10);
    // A limit equal to the present size makes the box full without adding units.
    player.setLimitOfHoldingUnits(player.getUnitBoxSize());
    calendar.tapDay(10);
    settle();
    EXPECT_TRUE(shows("Your unit box is full"));
    // The player is told before the server is asked, so the day stays open for later.
    EXPECT_EQ(countCalls("sign_in/sign"), 0u);
}

TEST_F(SignIn, ALongPressShowsTheRewardAndIsNoTap)
{
    openOn(7);
    // Held long enough to count as a long press, so letting go must not sign the day.
    hold(Calendar::placeOf(7), 0.6f);
    EXPECT_TRUE(answer("dialog_daily_sign_item_description3"));
    tap(Calendar::placeOf(7) - engine::Point{ 0, 60 });
    // Lasts longer than a long press, but the finger moves, so the gift's details must stay
    // closed.
    drag(centerOf(*gift()), centerOf(*gift()) + engine::Point{ 30, 0 }, 0.7f);
    settle();
    EXPECT_FALSE(Calendar::scene()->isShowingDialog());
    EXPECT_EQ(countCalls("sign_in/sign"), 0u);

    hold(centerOf(*gift()), 0.6f);
    settle();
    // A long press on the gift opens another scene over the calendar.
    EXPECT_FALSE(Calendar::scene());
}

TEST_F(SignIn, StaysUsableWhenAFingerStopsTheGlideOrScrollsTheStampAway)
{
    setDay(31);
    // Opened without a callback for the badge, which has to be allowed.
    DailySignScene::open(nullptr);
    ASSERT_TRUE(waitUntil([] { return Calendar::scene() && Calendar::scene()->getAnimationState(); }));
    // Stops the opening glide before it reaches its day. If the animation state waited for the
    // arrival, the calendar would stay locked.
    tap({ 400, 300 });
    wait(1.1f);
    ASSERT_FALSE(Calendar::scene()->getAnimationState());

    calendar.tapDay(1);
    ASSERT_TRUE(answer("dialog_daily_sign_message_confirm", "Yes"));
    // The cell of day 1 leaves the view before its stamp is set. The signing must still come to
    // its end, or the back button would stay blocked.
    Calendar::scene()->getDailySignBoxLayer()->getScroll()->scrollToPoint({}, false);
    ASSERT_TRUE(waitForText("You got"));
    calendar.rest();
    tap(findFront<HeaderNode>()->getBackButton());
    step(2);
    EXPECT_FALSE(Calendar::scene());
}

TEST_F(SignIn, CellsOutOfUseIgnoreASign)
{
    openOn(1);
    auto* grid = Calendar::scene()->getDailySignBoxLayer();
    // The reference keeps the cell alive once the grid has no more use for it.
    engine::Ref<Cell> pooled = Calendar::cell(1);
    grid->getScroll()->scrollToPoint({}, false);
    step();
    grid->setData({});
    // Signing is announced to cells, and one without a day must not start its stamp.
    state.makeOneDaySigned(pooled->getTag());
    step(2);
    EXPECT_EQ(pooled->getNumberOfRunningActions(), 0);
}

TEST_F(SignIn, AfterMidnightTheServersDayIsSigned)
{
    openOn(5);
    // Midnight passes with the calendar open. The tap on the 5th asks to sign today, and for the
    // server that is the 6th.
    setDay(6);
    calendar.tapDay(5);
    settle();
    calendar.rest();
    // Indexes again: 4 is the 5th, 5 is the 6th. The 5th turns into a missed day.
    EXPECT_EQ(state.getSomeDayHasSigned(4), 0);
    EXPECT_EQ(state.getSomeDayHasSigned(5), 1);
    EXPECT_THAT(visibleParts(5), HasSubstr("resign"));
}

TEST_F(SignIn, AfterTheMonthsEndTheServersDayIsSignedAndItsCalendarCloses)
{
    openOn(31);
    setDay(1, 4);
    calendar.tapDay(31);
    ASSERT_TRUE(waitForHint("dialog_daily_sign_message_new_month"));
    // The state moves on to April while the scene still shows March, so the scene has to close.
    ASSERT_TRUE(waitUntil([this] { return !Calendar::scene() && state.getmonth() == 4; }));
    EXPECT_TRUE(state.isTodaySigned());
}

TEST_F(SignIn, AMissedDayOfAMonthThatIsOverCostsNothingAndTheCalendarCloses)
{
    openOn(31);
    // On April 30 the 29th is a missed day too. A call that names just the day would be accepted,
    // and the gem would be spent on the wrong month.
    setDay(30, 4);
    calendar.tapDay(29);
    ASSERT_TRUE(answer("dialog_daily_sign_message_confirm", "Yes"));
    ASSERT_TRUE(waitForHint("dialog_daily_sign_message_new_month"));
    EXPECT_EQ(countCalls("sign_in/resign"), 0u) << "the new month has such a day too";
    EXPECT_TRUE(waitUntil([] { return !Calendar::scene(); }));
}

TEST_F(SignIn, FailuresChangeNothingAndOpenNothing)
{
    // The date cannot be read, so a message takes the place of the calendar. The script is used up
    // after one call, and the next opening works.
    server.script("sign_in/list", fault::answer(R"({"date":"soon","signed_days":[]})"), 1);
    DailySignScene::open(nullptr);
    ASSERT_TRUE(answer("dialog_daily_sign_message_closed"));

    openOn(3);
    // The refusal is expected here, so it may appear in the log.
    allowInLog("sign_in/sign");
    server.script("sign_in/sign", fault::error(19110107));
    calendar.tapDay(3);
    EXPECT_TRUE(waitForHint("dialog_daily_sign_message_inactive"));
    EXPECT_EQ(state.getSignedDaysCount(), 0);
}

TEST_F(SignIn, AMonthWithFewRewardsOrNoRowStillOpens)
{
    // The row asks for no number of days, so the claim succeeds with nothing signed.
    Masters::put("daily_sign_bonus", R"([{ "id": "203103", "month_bonus_list": [{ "type": 3, "number": 4 }] }])");
    // The answer names no reward, so the text has to come from the row.
    server.script("sign_in/bonus", fault::answer("{}"));
    openOn(3);
    tapText("Claim");
    ASSERT_TRUE(waitForText("You got Gems x4!"));
    calendar.rest();
    back();
    step(2);

    // January 1999 has no row at all: the calendar opens, but without a gift.
    server.script("sign_in/list", fault::answer(R"({"date":"19990101","signed_days":[]})"));
    calendar.open();
    EXPECT_FALSE(gift()->isVisible());
}

TEST_F(SignIn, LateAnswersFindTheSceneGone)
{
    setDay(3);
    // Slow enough for each scene to be left before its answer arrives.
    server.script("sign_in/*", fault::slow(std::chrono::milliseconds(60)));
    DailySignScene::open(nullptr);
    // Another scene takes over while the list is on its way, and the late list must not bring the
    // calendar up.
    open(SceneBase::create());
    settle();
    EXPECT_FALSE(Calendar::scene());

    calendar.open();
    calendar.tapDay(3);
    // Leaves right after the tap. The answer finds no scene, but the shared state must still take
    // it in.
    engine::Director::getInstance().popScene();
    settle();
    EXPECT_EQ(countCalls("sign_in/sign"), 1u);
    EXPECT_TRUE(state.isTodaySigned()) << "the badge would go on asking";

    // Obtained outside the rounds, so that it is not counted among what they leave behind.
    const AssetToken granted = token();
    expectNothingLeftBehind(8, [&] {
        engine::Director::getInstance().pushScene(DailySignScene::create(granted));
        wait(0.3f);
        // The 4th is still to come, so this brings up a hint just as the scene is left.
        calendar.tapDay(4);
        back();
        step(2);
    });
}

class SignInPictures : public SignIn, public testing::WithParamInterface<bool> {
protected:
    SignInPictures()
        : SignIn(GetParam() ? WIDE_DISPLAY : NORMAL_DISPLAY)
    {
    }
};

TEST_P(SignInPictures, AreDrawn)
{
    openOn(24, NINETEEN_DAYS);
    // The call to sign changes its opacity, so the picture waits until it is nearly solid;
    // otherwise it would differ from run to run.
    ASSERT_TRUE(
        waitUntil([] { return Calendar::cell(24)->getNode()->child(Cell::CLICK_TO_SIGN)->getOpacity() > 240; }));
    savePicture("sign-in");
    // Makes 20 days, without which the later claim would be turned down.
    calendar.tapDay(24);
    ASSERT_TRUE(waitForText("You got"));
    wait(0.3f);
    savePicture("sign-in-reward");
    calendar.rest();

    hold(centerOf(*gift()), 0.6f);
    ASSERT_TRUE(waitForText("Sol the Night Caller"));
    settle();
    savePicture("sign-in-detail");
    back();
    settle();
    tapText("Claim");
    ASSERT_TRUE(waitForText("You got"));
    calendar.rest();
    savePicture("sign-in-claimed");
    // The 21st is among the missed days, so the picture shows the question about paying for it.
    calendar.tapDay(21);
    settle();
    savePicture("sign-in-missed-day");
}

INSTANTIATE_TEST_SUITE_P(, SignInPictures, testing::Bool());

}
