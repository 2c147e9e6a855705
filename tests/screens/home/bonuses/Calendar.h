/*
 * Lets tests set up and operate the sign-in calendar: the clock is chosen, signed days are planted
 * on the server, the scene is opened, and then cells are tapped by day number. Lookups go through
 * the running scene, so they need an open calendar.
 */
#pragma once

#include "desktop/pilot/Pilot.h"
#include "engine/graphics/nodes/Sprite.h"
#include "game/screens/home/signin/DailySignScene.h"
#include "game/screens/home/signin/DailySignUnitBoxLayer.h"
#include "tests/support/LocalServer.h"

#include <gtest/gtest.h>

namespace support {

// Noon of a day in the game's time zone. The sample's calendars reach from 2026 to 2037.
inline std::time_t noonOf(int day, int month = 3)
{
    std::tm fields{};
    fields.tm_year = 2031 - 1900;
    fields.tm_mon = month - 1;
    fields.tm_mday = day;
    // The zone is eight hours ahead of UTC, so its noon is 04:00 for timegm.
    fields.tm_hour = 12 - 8;
    return timegm(&fields);
}

// On the server, in March 2031.
inline void signDays(LocalServer& server, const std::vector<int>& days)
{
    namespace json = korvan::json;
    server.editPlayer([days](server::Player& player) {
        json::set(player.notes, "sign_in", json::object({ { "date", "20310301" }, { "signed_days", days } }));
    });
}

// The sign-in scene as a player's fingers find it.
class Calendar {
public:
    explicit Calendar(desktop::Pilot& pilot)
        : pilot(pilot)
    {
    }

    static korvan::DailySignScene* scene() { return engine::runningSceneAs<korvan::DailySignScene>(); }
    static korvan::DailySignUnitNode* cell(int day)
    {
        // Days count from 1, cells from 0: day 21 is cell 20.
        return static_cast<korvan::DailySignUnitNode*>(scene()->getDailySignBoxLayer()->getCell(day - 1));
    }
    static engine::Point placeOf(int day) { return desktop::Pilot::centerOf(*cell(day)->getSpriteNode()); }

    // The callback keeps a pointer to this object, which must therefore outlive the scene.
    void open()
    {
        korvan::DailySignScene::open([this] { ++badgeChanges; });
        ASSERT_TRUE(pilot.waitUntil(scene));
        pilot.wait(0.3f);
        rest();
    }

    void tapDay(int day) { pilot.tap(placeOf(day)); }
    void rest()
    {
        // A failed assertion leaves this helper but not the test that called it.
        ASSERT_TRUE(pilot.waitUntil([] { return !scene()->getAnimationState(); }));
    }

    int badgeChanges = 0;

private:
    desktop::Pilot& pilot;
};

}
