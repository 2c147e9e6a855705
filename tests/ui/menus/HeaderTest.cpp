/*
 * Tests the header bar that shows a player's rank, stamina, experience and currencies and that
 * leads to other screens. The fixture sets the clock, gives the player known amounts and replaces
 * the openers with functions that write a word into opened, so a test reads there which screens
 * were asked for and in what order. Tests then add a header in some mode, change the player, the
 * clock or the master data, let frames pass and compare labels, bars or visible nodes.
 */
#include "engine/actions/Actions.h"
#include "game/Openers.h"
#include "game/app/SceneBase.h"
#include "game/app/web/WebViewLayer.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/header/HeaderNode.h"
#include "game/userdata/UserData.h"
#include "tests/ui/menus/SampleMenus.h"

namespace menus {
namespace {

// The player is of level 1, with 20 stamina at most and 60 experience to go.
class Header : public testing::Test {
protected:
    Header()
    {
        setClock();
        player.setStamina(20);
        player.setStaminaUpdatedAt(NOW);
        player.setHC(11);
        player.setSC(2222);
        player.setSC2(33);
        openers::isHomeSceneRunning = [this] { return isHome; };
        openers::returnToHome = [this] { opened += "home "; };
        openers::returnToTitle = [this] { opened += "title "; };
        openers::openShopTierDialog = [this] { opened += "shop "; };
        openers::openStaminaRecoverDialog = [this](auto) { opened += "stamina "; };
    }

    Ref<HeaderNode> add(HeaderNode::CurrencyMode mode)
    {
        auto header = screen.add(HeaderNode::create(token));
        header->setCurrencyMode(mode);
        return header;
    }

    // Of the main bar, as far as they can be seen.
    static std::string getAmounts(const HeaderNode& header)
    {
        std::string shown;
        // The order of the tags is the order of the amounts in the result: in SC1_AND_RING, 2,222
        // comes out before the rings.
        for (int tag : { 3, 22, 12, 15, 10 }) {
            if (auto* label = header.getMainNode()->child<Label>(tag); label->isVisible())
                shown += label->getString() + " ";
        }
        return shown;
    }

    // schedules is pasted between the brackets as it stands, so an id in it needs its own quotes;
    // left empty, it gives a rate without a schedule. The doubled braces are how fmt writes single
    // ones.
    void setRate(long seconds, const std::string& schedules = "")
    {
        support::Masters::put("stamina_recovery",
            fmt::format(R"([{{ "id": "1", "recovery_time": {}, "schedule_ids": [{}] }}])", seconds, schedules));
    }

    // Has to come before token, which is taken from it in the initializers; both are ready when
    // the constructor's body runs.
    support::Screen screen;
    AssetToken token = screen.token();
    UserData& player = *UserData::getInstance();
    std::string opened;
    bool isHome = false;
};

TEST_F(Header, StaminaComesBackAndKeepsTheSecondsOver)
{
    // A point takes 600 s here. 1250 s give 2 points and leave 50 s, which are kept, so the next
    // is due in 550 s, shown as 09:10. On reaching 20 the rest is dropped and the time moves up to
    // now (1850 s: 3 points, the 50 s over are lost). A full player's time stays as it is after 30
    // s but moves up after 700 s. Points above 20 are left alone, and a time 100 s ahead only
    // lengthens the wait to 700 s, or 11:40.
    const struct {
        long points, secondsAgo;
        long thenPoints, thenSecondsAgo;
        const char* label;
        const char* time;
    } cases[] = {
        { 17, 0, 17, 0, "17/20", "10:00" },
        { 17, 599, 17, 599, "17/20", "00:01" },
        { 17, 600, 18, 0, "18/20", "10:00" },
        { 17, 1250, 19, 50, "19/20", "09:10" },
        { 17, 1850, 20, 0, "20/20", "00:00" },
        { 0, NOW, 20, 0, "20/20", "00:00" },
        { 20, 30, 20, 30, "20/20", "00:00" },
        { 20, 700, 20, 0, "20/20", "00:00" },
        { 35, 5000, 35, 5000, "35/20", "00:00" },
        { 5, -100, 5, -100, "5/20", "11:40" },
    };
    for (auto& row : cases) {
        SCOPED_TRACE(fmt::format("{} points, {} s ago", row.points, row.secondsAgo));
        player.setStamina(row.points);
        player.setStaminaUpdatedAt(NOW - row.secondsAgo);
        auto header = add(HeaderNode::USER_INFO);
        EXPECT_EQ(player.getStamina(), row.thenPoints);
        EXPECT_EQ(NOW - player.getStaminaUpdatedAt(), row.thenSecondsAgo);
        EXPECT_EQ(header->getInfoStaminaLabel()->getString(), row.label);
        EXPECT_EQ(header->getInfoStaminaTimeLabel()->getString(), row.time);
        EXPECT_FLOAT_EQ(header->getInfoStaminaBar()->getValue(), std::min(row.thenPoints * 5, 100L));
        header->removeFromParent();
    }
}

TEST_F(Header, WithoutARateStaminaIsFullAtOnce)
{
    setRate(0);
    player.setStamina(3);
    player.setStaminaUpdatedAt(NOW - 1);
    add(HeaderNode::SC1);
    EXPECT_EQ(player.getStamina(), 20);
}

TEST_F(Header, FollowsThePlayerUntilItIsGivenValues)
{
    player.setStamina(3);
    // 598 s gone leave 2 until the next point, so it arrives within the wait of 3.1 s.
    player.setStaminaUpdatedAt(NOW - 598);
    auto header = add(HeaderNode::USER_INFO);
    player.setHC(777);
    screen.wait(3.1f);
    EXPECT_TRUE(screen.shows("777"));
    EXPECT_TRUE(screen.shows("4/20"));

    header->showInfo(1, 30, -5, 8, 9999, 6);
    // A wait in which the player's own stamina could come back over the given -5, which shows as
    // 0.
    screen.wait(1.1f);
    EXPECT_TRUE(screen.shows("0/20"));
    EXPECT_EQ(header->getInfoHcLabel()->getString(), "8");
    // Neither 9999 nor 6 reaches this label, which keeps the player's own 2222.
    EXPECT_EQ(header->getInfoSc1Label()->getString(), "2,222");
    EXPECT_FLOAT_EQ(header->getInfoExpBar()->getValue(), 50);

    header->showInfo(30, 30, 0, 0, 0, 0); // the top level, which has no next
    EXPECT_FLOAT_EQ(header->getInfoExpBar()->getValue(), 100);
    header->showLatestInfo();
    EXPECT_TRUE(screen.shows("Rank 1"));
}

TEST_F(Header, ANewRateStopsStaminaAndLeadsFromTheHomeToTheTitle)
{
    support::Masters::put("schedule", fmt::format(R"([{{ "id": "fast", "open_at": {} }}])", NOW - 100));
    setRate(60, R"("fast")");
    player.setStamina(3);
    // The new rate opened 100 s ago, after this last update 2000 s ago. Either rate would by now
    // have given points (2000 / 60 is 33), so a stamina still at 3 shows that the counting has
    // stopped.
    player.setStaminaUpdatedAt(NOW - 2000);
    add(HeaderNode::USER_INFO);
    screen.step(2);
    EXPECT_EQ(player.getStamina(), 3);
    EXPECT_FALSE(screen.findFront<CommonDialog>());

    isHome = true;
    screen.wait(0.3f);
    screen.back();
    screen.wait(0.3f);
    auto isDialog = [](auto& node) { return dynamic_cast<CommonDialog*>(node.get()) != nullptr; };
    // One still stands after the back key, and the header has not stacked a second one on it.
    EXPECT_EQ(std::ranges::count_if(runningScene()->getChildren(), isDialog), 1);
    screen.tapText("OK");
    screen.step();
    EXPECT_EQ(opened, "title ");
}

TEST_F(Header, EachModeShowsItsAmounts)
{
    using enum HeaderNode::CurrencyMode;
    auto header = add(NONE);
    // One header passes through all the modes, so an amount that a mode failed to hide would turn
    // up in its row.
    for (auto [mode, amounts] :
        { std::pair(SC1, "2,222 "), { SC2, "33 " }, { RING, "0 " }, { SC1_AND_RING, "2,222 0 " }, { NONE, "" },
            { HC, "11 " }, { NO_HOME, "11 " }, { USER_INFO, "" }, { RESULT, "" } }) {
        header->setCurrencyMode(mode);
        EXPECT_EQ(getAmounts(*header), amounts) << mode;
        EXPECT_EQ(header->getUserInfoNode()->isVisible(), mode == USER_INFO || mode == RESULT) << mode;
    }
    EXPECT_FALSE(header->getHomeButton()->isVisible());
}

TEST_F(Header, ItsAmountsFollowThePlayer)
{
    using enum HeaderNode::CurrencyMode;
    const std::pair<HeaderNode::CurrencyMode, const char*> cases[] = { { HC, "56 " }, { SC1, "1,234 " }, { SC2, "78 " },
        { RING, "90 " }, { SC1_AND_RING, "1,234 90 " } };
    std::vector<Ref<HeaderNode>> headers;
    for (const auto& [mode, amounts] : cases)
        headers.push_back(add(mode));

    player.setHC(56);
    player.setSC(1234);
    player.setSC2(78);
    screen.device.put(UserData::TYPE_RING, player.getID(), R"({ "amount": 90 })");
    screen.step();
    for (size_t index = 0; index < headers.size(); ++index)
        EXPECT_EQ(getAmounts(*headers[index]), cases[index].second) << cases[index].first;
}

TEST_F(Header, BackPopsTheSceneUnlessItMovesOrItsOwnerAnswers)
{
    Scene* first = runningScene();
    Director::getInstance().pushScene(SceneBase::create());
    screen.step();
    auto header = add(HeaderNode::NONE);
    header->setBackStoryVisibility(true);
    int asked = 0;
    // True means that the owner has dealt with the press and the scene stays; false lets the
    // header pop it. So the second press changes nothing and the third pops.
    header->setOnBackButtonClicked([&] { return ++asked == 1; });
    // Keeps the scene moving for 1 s, so the first press comes too early and asked stays 0; the
    // wait of 1.1 s outlasts it.
    runningScene()->runAction(actions::delay(1));

    for (int expected : { 0, 1, 2 }) {
        EXPECT_NE(runningScene(), first);
        screen.tapText("Story"); // the first time, the scene still moves
        screen.wait(1.1f);
        EXPECT_EQ(asked, expected);
    }
    EXPECT_EQ(runningScene(), first);
}

TEST_F(Header, ButtonsLeadOnExceptOnResultsAndAHomeThatIsBusy)
{
    auto pressAll = [&](HeaderNode::CurrencyMode mode) {
        auto header = add(mode);
        screen.wait(0.3f);
        for (Node* target : { header->getHomeButton(), header->getInfoHcButton(), header->getInfoStaminaButton() })
            screen.tap(target);
        // Must not add a second "shop ": the finger ends on the button but began elsewhere.
        screen.drag({ 500, 200 }, screen.centerOf(*header->getInfoHcButton())); // as when a list is flung
        header->removeFromParent();
        return std::exchange(opened, "");
    };
    EXPECT_EQ(pressAll(HeaderNode::USER_INFO), "home shop stamina ");
    EXPECT_EQ(pressAll(HeaderNode::RESULT), "");
    EXPECT_EQ(pressAll(HeaderNode::SC1), "home ");
    isHome = true;
    openers::isHomeLayerTouchable = [] { return false; };
    EXPECT_EQ(pressAll(HeaderNode::USER_INFO), "home ");
}

TEST_F(Header, DimmedPlusButtonsOpenNothing)
{
    auto header = add(HeaderNode::USER_INFO);
    header->disablePlusButtons();
    screen.wait(0.3f);
    for (Node* plus : { header->getInfoHcButton(), header->getInfoStaminaButton() })
        screen.tap(plus);
    EXPECT_EQ(opened, "");
}

TEST_F(Header, TheStatusShowsWhileAFingerIsOnTheName)
{
    auto header = add(HeaderNode::USER_INFO);
    Point name = screen.centerOf(*header->getInfoExpBar());
    screen.press(name);
    EXPECT_FALSE(screen.shows("EXP to the next rank"));
    screen.release();

    header->setNeedShowUserInfoStatus(true);
    // Default arguments do not reach through a member pointer, so the finger, 0, is named in the
    // call.
    for (auto lift : { &desktop::Pilot::release, &desktop::Pilot::cancelTouch }) {
        screen.press(name);
        EXPECT_TRUE(screen.shows("60 EXP to the next rank"));
        (screen.*lift)(0);
        EXPECT_FALSE(screen.shows("EXP to the next rank"));
    }
}

TEST_F(Header, TheTicketMarkCountsDownAndOpensItsPage)
{
    support::Masters::put("monthly_ticket", R"([{ "id": "new", "detail_path": "web/new.html" }])");
    // Both tickets run until the same time; the one that started later, new, has to win.
    screen.device.update("monthly_ticket",
        fmt::format(R"([{{ "amenity_label": "old", "ticket_start_datetime": 1, "ticket_end_datetime": {0} }},
            {{ "amenity_label": "new", "ticket_start_datetime": 2, "ticket_end_datetime": {0} }}])",
            NOW + 2 * Time::HOUR));
    auto header = add(HeaderNode::USER_INFO);
    header->setAndVisibleMonthlyTicketPosition({ 100, 400 });
    EXPECT_TRUE(screen.shows("2 h left"));

    auto pageBehindMark = [&] {
        screen.tap({ 100, 400 });
        // The Ref keeps the page alive after it leaves its parent, so its URL can still be read.
        Ref<WebViewLayer> page = screen.findFront<WebViewLayer>();
        if (page)
            page->removeFromParent();
        return page ? page->getUrl() : "";
    };
    EXPECT_TRUE(pageBehindMark().ends_with("/web/new.html"));

    setClock(NOW + Time::DAY);
    screen.wait(1.1f);
    EXPECT_EQ(header->getMonthlyTicketLabel()->getString(), "");
    EXPECT_TRUE(pageBehindMark().ends_with("/web/html/premiumpass/premiumpass.html"));
}

TEST_F(Header, AThousandLeaveNothingBehind)
{
    screen.expectNothingLeftBehind(1000, [&] {
        auto header = add(HeaderNode::USER_INFO);
        header->fadeOut();
        screen.step();
        header->removeFromParent();
        screen.step();
    });
}

}
}
