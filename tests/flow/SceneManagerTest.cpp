/*
 * Drives the scene manager through a simulated online screen and checks day changes, the name
 * check, one-line messages and the touch blocker. Callbacks made by noting() append words to
 * screen.trail, so comparing the trail proves both which callbacks ran and in which order. Game
 * time moves on through wait, step and settle, and the checks are placed between those calls. The
 * fixture builds a new screen for each test, but the manager is a singleton that outlives them.
 */
#include "game/flow/SceneManager.h"
#include "game/Openers.h"
#include "game/app/SceneBase.h"
#include "game/net/KeywordsList.h"
#include "game/ui/widgets/LineMessageNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "tests/support/OnlineScreen.h"

#include "engine/controls/EditBox.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "engine/text/Label.h"

namespace {

using namespace korvan;
using namespace support;

class SceneManagerTest : public testing::Test {
protected:
    std::function<void()> noting(const std::string& event)
    {
        // The lambda owns a copy of the event text but refers to the fixture, so it has to run
        // before the fixture is destroyed.
        return [=, this] { screen.note(event); };
    }

    // Finds out whether something swallows touches by tapping a node added for the purpose. The
    // node is removed before returning because its listener refers to the local isTouched, which
    // is gone afterwards.
    bool isTouchable()
    {
        bool isTouched = false;
        auto node = screen.add(engine::Node::create());
        node->addListener({ .onBegan = [&](auto&) { return isTouched = true; } });
        screen.tap(engine::Point{ 100, 100 });
        node->removeFromParent();
        return isTouched;
    }

    OnlineScreen screen;
    SceneManager* manager = SceneManager::getInstance();
};

TEST_F(SceneManagerTest, ASceneThatEntersOnANewDayLeadsToTheTitleUnlessItSkipsTheCheck)
{
    // 1'800'000'000 is 08:00 UTC, so 20 hours later it is 04:00 UTC, which is noon at UTC+8. The
    // short waits below stay far from midnight there.
    constexpr long NOON = 1'800'000'000 + 20 * Time::HOUR;
    openers::isHomeSceneRunning = [] { return true; };
    Time::getInstance()->setServerTime(std::to_string(NOON));
    screen.wait(1.1f);
    // Makes the present server time the one that later day checks compare with. Without it, the
    // expected false below would rest on whatever an earlier test left in the singleton.
    Time::getInstance()->updateRebootTime();
    EXPECT_FALSE(manager->isDayToDay(true));
    Time::getInstance()->setServerTime(std::to_string(NOON + Time::DAY));
    screen.wait(1.1f);
    EXPECT_TRUE(manager->isDayToDay(false));

    auto novel = SceneBase::create();
    // The day has already changed here, so the missing dialog is due to this flag alone. The plain
    // scene opened next does get the dialog.
    novel->setSkipReboot(true);
    EXPECT_FALSE(screen.open(novel)->isShowingDialog());

    screen.open(SceneBase::create());
    screen.settle();
    screen.savePicture("day-change");
    // The back key must not close the dialog: answer() has to find it still open afterwards.
    screen.back();
    ASSERT_TRUE(screen.answer("dialog_date_is_changed"));
    EXPECT_EQ(screen.trail, "title");

    Time::getInstance()->updateRebootTime();
    // The baseline was just renewed and the day is the same again, so a true result can come from
    // the forced reboot alone.
    manager->setForceReboot(true);
    EXPECT_TRUE(manager->isDayToDay(false));
}

TEST_F(SceneManagerTest, AsksForANameUntilItHasNoLineBreak)
{
    KeywordsList::UpdateKeywordsList();
    screen.settle();
    // ASSERT_TRUE needs a function that returns void, and on failure it leaves this lambda, not
    // the test around it.
    const auto rename = [&](const std::string& name) {
        ASSERT_TRUE(screen.answer("dialog_line_code_msg"));
        screen.back();
        screen.findFront<engine::EditBox>()->setText(name);
        ASSERT_TRUE(screen.tapText("Rename"));
        screen.settle();
    };
    const std::string broken = "Ri\nder";
    UserData::getInstance()->setName(broken);
    manager->checkUserName(noting("sound"));
    screen.savePicture("name-check");
    rename("Corvin");
    // Spoils the name again after the first rename. Answering the "Corvin" dialog then meets a
    // broken name, so the manager asks once more and the trail stays empty.
    UserData::getInstance()->setName(broken);
    ASSERT_TRUE(screen.answer("Corvin"));
    EXPECT_EQ(screen.trail, "");

    rename("Wick");
    ASSERT_TRUE(screen.answer("Wick"));
    EXPECT_EQ(screen.trail, "sound");
    // The callback is dropped once it has run, so a later name check cannot set it off again.
    EXPECT_FALSE(manager->getUserNameCheckCallback());
}

TEST_F(SceneManagerTest, PlaysMessagesInTurnBehindABlockerAndKeepsThoseThatComeMeanwhile)
{
    // The empty text must not hold up the queue: "First" is up at 0.4 s, "Second" at 1.5 s, and
    // the end is reported by 1.9 s.
    for (const char* text : { "First", "", "Second" })
        manager->pushOneLineMessage(text);
    manager->playOneLineMessage(noting("played"));
    screen.wait(0.4f);
    EXPECT_TRUE(screen.shows("First") && !screen.shows("Second"));
    EXPECT_FALSE(isTouchable());

    manager->pushOneLineMessage("Third");
    // A play call during playback reports at once and leaves the running messages and their
    // callback alone. "Third" is not drawn into the current run and is still queued at the end.
    manager->playOneLineMessage(noting("atOnce"));
    screen.wait(1.1f);
    EXPECT_TRUE(screen.shows("Second") && !screen.shows("First"));
    EXPECT_EQ(screen.trail, "atOnce");

    screen.wait(0.4f);
    EXPECT_EQ(screen.trail, "atOnce played");
    EXPECT_TRUE(isTouchable());
    EXPECT_EQ(manager->getOneLineMessages(), std::vector<std::string>{ "Third" });
}

TEST_F(SceneManagerTest, MessagesCutOffByASceneChangeDoNotSilenceLaterOnes)
{
    screen.expectNothingLeftBehind(1000, [&] {
        manager->pushOneLineMessage("News");
        manager->playOneLineMessage(nullptr);
        // Two steps bring the message node up but do not finish it, so the new scene cuts the
        // playback short. If the manager still took itself to be playing, a repeat of this block
        // would find no message node.
        screen.step(2);
        EXPECT_TRUE(screen.findFront<LineMessageNode>());
        screen.open(SceneBase::create());
    });
}

TEST_F(SceneManagerTest, OneRemovalEndsTheTouchBlocker)
{
    manager->createTouchAbsorbLayer();
    // Blockers are not counted: a second request adds nothing that would need a second removal.
    manager->createTouchAbsorbLayer();
    EXPECT_FALSE(isTouchable());
    manager->removeTouchAbsorbLayer();
    EXPECT_TRUE(isTouchable());
}

TEST(LineMessageNode, SlidesThroughItsPlaceAndCanBePlayedAgain)
{
    Screen screen(WIDE_DISPLAY);
    screen.add(engine::ColorLayer::create({ 120, 170, 220, 255 }));
    auto message = screen.add(LineMessageNode::create(screen.token()));
    message->setPosition({ WIDE_DISPLAY.width / 2, WIDE_DISPLAY.height / 2 });
    auto* label = screen.findFront<engine::Label>();
    ASSERT_TRUE(label);
    const float place = label->getPositionX();

    // The counter is declared in the loop header so that it lasts over both rounds. The second
    // round starts with the label faded out on the left, which shows that playing resets position
    // and opacity.
    for (int round = 0, ends = 0; round < 2; ++round) {
        // Sliding in, resting and sliding out take 0.2 + 1 + 0.2 = 1.4 s. The checks fall at 1 s
        // (at rest), 1.35 s (still leaving, callback not yet run) and 1.45 s (over).
        message->playShowAndHideAnimation("New music is ready for your home.", 0.2f, 1, 0.2f, [&] { ++ends; });
        EXPECT_NEAR(label->getPositionX(), place + 200, 0.01f);
        screen.wait(1);
        EXPECT_NEAR(label->getPositionX(), place, 0.01f);
        EXPECT_EQ(label->getOpacity(), 255);
        screen.savePicture("line-message");
        screen.wait(0.35f);
        EXPECT_LT(label->getPositionX(), place - 100);
        EXPECT_EQ(ends, round);
        screen.wait(0.1f);
        EXPECT_EQ(ends, round + 1);
        EXPECT_EQ(label->getOpacity(), 0);
    }
}

}
