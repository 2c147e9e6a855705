/*
 * Base for tests of the other menu: it signs in a player, loads the user data before the test body
 * runs, and offers steps that wait around each tap. The device's state is read through player, the
 * server's through look().
 */
#pragma once

#include "engine/controls/EditBox.h"
#include "game/base/StringResource.h"
#include "game/userdata/UserData.h"
#include "tests/support/GameCalls.h"
#include "tests/support/OnlineScreen.h"
#include "tests/support/Rider.h"

namespace support {

// A registered player in front of the other menu's screens.
class OtherScreen : public testing::Test, public OnlineScreen {
protected:
    explicit OtherScreen(engine::Size display = NORMAL_DISPLAY)
        : OnlineScreen(display, "veteran")
    {
        call("user_data");
        settle();
    }

    // Waits out the lock against double taps, and what the tap leads to.
    void choose(const std::string& text)
    {
        wait(1.1f);
        EXPECT_TRUE(tapText(text)) << text;
        settle();
        wait(0.3f);
    }

    void leave()
    {
        wait(0.3f);
        back();
        settle();
    }

    void write(const std::string& text, const std::string& button)
    {
        // An edit box must be in front, as the result is followed unchecked.
        findFront<engine::EditBox>()->setText(text);
        choose(button);
    }

    bool says(const char* textKey) const { return shows(korvan::tableText(textKey)); }
    size_t countCalls(const char* path) const { return server.arrivals(path).size(); }
    server::Player look() { return Rider::withId(server, player.getID()).look(); }

    korvan::UserData& player = *korvan::UserData::getInstance();
};

// Base needs a constructor that takes a display size and that a derived class may call.
template <class Base>
class Wide : public Base {
protected:
    Wide()
        : Base(WIDE_DISPLAY)
    {
    }
};

}
