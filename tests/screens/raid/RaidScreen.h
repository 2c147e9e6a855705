#pragma once

#include "game/userdata/settings/UserSettings.h"
#include "tests/support/OnlineScreen.h"

// For somebody who has had the raids' first lesson, and reads no more stories of the first raid. On either display.
class RaidScreen : public testing::TestWithParam<engine::Size>, protected support::OnlineScreen {
protected:
    RaidScreen()
        : OnlineScreen(GetParam(), "veteran")
    {
        device.update("quest_book", R"({ "a": "played", "b": "450101", "c": [] })");
        korvan::UserSettings::setReadRaidEventNovel("400002");
    }
};
