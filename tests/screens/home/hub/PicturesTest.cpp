/*
 * Saves pictures of the home screen and its side menu in both display sizes, for a new player, one
 * in the first lesson, one with everything unlocked and one during an event. Each test first sets
 * up the player, settings and master tables, then enters the whole home and calls save, which
 * waits for the same moment every time so that pictures can be compared.
 */
#include "game/screens/home/hub/menu/SmartphoneMenuLayer.h"
#include "game/ui/header/HeaderNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/HubScreen.h"
#include "tests/support/Masters.h"

using namespace korvan;
using namespace korvan::homeTags;
using namespace support;

namespace {

class Pictures : public testing::TestWithParam<engine::Size> {
protected:
    // Late enough for clouds and sparks, and between two turns of the marks.
    void save(const std::string& name)
    {
        town.settle();
        town.wait(3.8f);
        town.savePicture("hub-" + name);
    }

    HubScreen town{ GetParam() };
};

}

INSTANTIATE_TEST_SUITE_P(Hub, Pictures, testing::Values(NORMAL_DISPLAY, WIDE_DISPLAY));

TEST_P(Pictures, NewPlayer)
{
    town.enterWholeHome();
    save("new-player");

    // The place is counted from the middle, so it is the same spot of the layout at either width.
    // The finger stays down until the picture is saved, since release comes only after it.
    town.press({ GetParam().width / 2 - 400, 605 });
    town.wait(1);
    town.savePicture("hub-status");
    town.release();

    town.push(SMARTPHONE);
    town.savePicture("hub-menu-new-player");
}

TEST_P(Pictures, BeforeTheGachaIsTaught)
{
    town.setTutorialStep(0);
    town.enterWholeHome();
    save("first-lesson");
}

TEST_P(Pictures, EverythingUnlocked)
{
    town.unlockEverything();
    UserSettings::setHomeImageUnitMasterId("21");
    town.enterWholeHome();
    save("unlocked");
}

TEST_P(Pictures, DuringAnEvent)
{
    town.unlockEverything();
    town.startFestival();
    town.putSchedule("400001", -60, 3600);
    town.putDuel(DeathPartyCurrent::RUNNING, 5000);
    town.setFinishedRaids(2);
    UserSettings::setHomeImageUnitMasterId("7");
    UserData::getInstance()->setUnreadMailCount(12);
    // The message names gacha 4, whose row follows below; both are put before the home is entered.
    Masters::put("home_campaign_message", R"([{ "id": "9", "type": "gacha", "message": "Welcome Draw is on!",
        "visible_gacha_master_id_list": ["4"], "gacha_balloon_string_type": "count" }])");
    Masters::put("gacha2", R"([{ "id": "4", "lottery_count": 1 }])");
    town.putFriendRequests(3);
    town.releaseStories({ "1", "2", "3", "4" });

    town.enterWholeHome();
    save("event");
    // The points change while the home is already open, so the second picture also shows how it
    // takes up a new total.
    town.setEventPoints(9000);
    town.wait(1.9f);
    town.savePicture("hub-event-next-turn");

    town.push(SMARTPHONE);
    town.savePicture("hub-menu");
}
