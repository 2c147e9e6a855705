#include "tests/support/OnlineScreen.h"

#include "engine/dispatch/Queue.h"
#include "game/Openers.h"
#include "game/base/StringResource.h"
#include "tests/support/GameCalls.h"

namespace support {

using namespace korvan;

namespace {
constexpr int SETTLING_FRAMES = 62; // longer than a dialog opens, and than a tapped button stays deaf
}

OnlineScreen::OnlineScreen(engine::Size display, const std::string& player)
    : Screen(display)
{
    server.startAs(player);
    signUp();
    openers::returnToTitle = [this] { note("title"); };
    openers::returnToHome = [this] { note("returnToHome"); };
}

// A call that is still under way fails while the screen closes, and leads to the title.
OnlineScreen::~OnlineScreen()
{
    openers::returnToTitle = openers::returnToHome = [] {};
}

void OnlineScreen::settle()
{
    int quietFrames = 0;
    EXPECT_TRUE(waitUntil([&] {
        bool isBusy = engine::hasBackgroundWork() || !engine::mainQueue().isEmpty();
        quietFrames = isBusy ? 0 : quietFrames + 1;
        return quietFrames > SETTLING_FRAMES;
    }));
}

testing::AssertionResult OnlineScreen::answer(const std::string& textKey, const std::string& button)
{
    settle();
    std::string text = tableText(textKey);
    if (!waitForText(text.empty() ? textKey : text))
        return testing::AssertionFailure() << "No dialog says " << textKey;
    if (!tapText(button))
        return testing::AssertionFailure() << "No button says " << button;
    settle();
    return testing::AssertionSuccess();
}

}
