#include "engine/scene/View.h"
#include "game/screens/home/HomeScene.h"
#include "game/ui/dialogs/AbsDialog.h"
#include "game/ui/widgets/Button.h"
#include "tests/title/Player.h"

#include <random>

using namespace engine;
using namespace korvan;
using namespace support;

namespace {

constexpr int MOVES = 300;

// Somebody who presses everything, with two fingers, and never waits for an animation or an answer.
class RestlessPlayer : public testing::TestWithParam<int> {
protected:
    void makeMove()
    {
        switch (roll(16)) {
        case 0: return game.tap(anyPlace());
        case 1: return game.drag(anyPlace(), anyPlace(), 0.1f);
        case 2: return game.hold(anyPlace(), 0.7f);
        case 3: return pressTwoButtons();
        case 4: return leaveAndReturn();
        case 5:
        case 6: return game.back();
        case 7:
        case 8:
        case 9: return game.wait(0.4f);
        default: return game.tap(anyButton());
        }
    }

    // One step of what a calm player does to get back to the board. True once there.
    bool calmDown()
    {
        game.wait(0.5f);
        auto* home = runningSceneAs<HomeScene>();
        if (home && !home->isBoardCovered() && !home->getTopBackableLayer() && home->isHomeLayerTouchable())
            return true;

        if (game.title())
            Player(game).play();
        else if (Ref<AbsDialog> dialog = game.findFront<AbsDialog>())
            dialog->onOkClicked();
        else if (SceneBase* scene = SceneBase::getRunning(); scene && (!home || scene->getTopBackableLayer()))
            game.back();
        game.tap(Point(visibleSize().width / 2, 2));
        return false;
    }

    Game game;

private:
    size_t roll(size_t sides) { return random() % sides; }
    Point anyPlace() { return Point(roll(visibleSize().width), roll(visibleSize().height)); }

    Point anyButton()
    {
        std::vector<Point> places{ anyPlace() };
        runningScene()->forEachInSubtree([&](Node& node) {
            if (dynamic_cast<Button*>(&node) && node.isVisible())
                places.push_back(Game::centerOf(node));
        });
        return places[roll(places.size())];
    }

    void pressTwoButtons()
    {
        game.press(anyButton(), 0);
        game.press(anyButton(), 1);
        game.release(0);
        roll(2) ? game.release(1) : game.cancelTouch(1);
    }

    void leaveAndReturn()
    {
        game.application.didEnterBackground();
        game.application.willEnterForeground();
    }

    std::mt19937 random{ static_cast<unsigned>(GetParam()) };
};

TEST_P(RestlessPlayer, NeverBreaksTheHomeNorLocksItUp)
{
    ASSERT_TRUE(game.reachHome());
    const bool hasBadLine = GetParam() % 2;
    if (hasBadLine) {
        game.allowInLog("");
        game.server.script("*", fault::noAnswer(), server::Faults::ALWAYS, 4);
    }

    for (int move = 0; move < MOVES; ++move) {
        if (game.title())
            ASSERT_EQ(Player(game).play().back(), "home");
        makeMove();
    }

    game.server.behave();
    ASSERT_TRUE(game.waitUntil([this] { return calmDown(); }, 2 * Game::PATIENCE));
    game.wait(1);
    ASSERT_TRUE(game.tapText("Menu"));
    EXPECT_TRUE(game.waitForText("Friends"));
}

INSTANTIATE_TEST_SUITE_P(Home, RestlessPlayer, testing::Range(0, 8));

}
