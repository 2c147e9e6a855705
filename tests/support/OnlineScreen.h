#pragma once

#include "tests/support/LocalServer.h"
#include "tests/support/Screen.h"

namespace support {

// A Screen whose player is registered with a local server, for whatever sends calls and shows their failures.
// Going to the title or home is only noted, in `trail`, to which a test may add what else it watches.
class OnlineScreen : public Screen {
public:
    // `player` is whom the server lets the player start as.
    explicit OnlineScreen(engine::Size display = NORMAL_DISPLAY, const std::string& player = "graduate");
    ~OnlineScreen() override;

    void note(const std::string& event) { trail += (trail.empty() ? "" : " ") + event; }

    // Runs frames until no call is under way, and then until dialogs have opened or closed.
    void settle();

    // Waits for a dialog with this entry of the text table, or this text, and presses one of its buttons.
    testing::AssertionResult answer(const std::string& textKey, const std::string& button = "OK");

    LocalServer server;
    std::string trail;
};

}
