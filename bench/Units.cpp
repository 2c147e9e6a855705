/*
 * Times how long two kinds of page take to open: the status page of a single unit, for two kinds
 * of unit, and the book of 1,500 profiles. Each measurement prepares its data first and puts the
 * creation and opening of the scene in the timed call, keeping the fastest of ROUNDS openings.
 */
#include "bench/Comparison.h"
#include "engine/graphics/TextureCache.h"
#include "game/master/owned/Unit2.h"
#include "game/screens/units/UnitProfileTopScene.h"
#include "game/screens/units/UnitStatusScene.h"
#include "tests/support/Masters.h"
#include "tests/support/Screen.h"

namespace {

constexpr double OPENING_BUDGET = 0.02;
constexpr int ROUNDS = 10;

}

MEASUREMENT(UnitStatus)
{
    support::Screen screen;
    const std::pair<const char*, const char*> units[] = { { "a unit", "17" }, { "a unit that transforms", "21" } };
    for (const auto& [what, kind] : units) {
        // Made outside the timed call and shared by the ten openings, so its construction doesn't
        // count.
        const auto unit = std::make_shared<korvan::Unit2>(kind, 40, 3, 1);
        // With its picture read anew, as for a unit that is looked at for the first time.
        const double seconds = bench::fastestOf(
            ROUNDS, [&] { screen.open(korvan::UnitStatusScene::create(screen.token(), unit, false, false, false)); });
        bench::limit(fmt::format("Opening the page about {}, up to its first frame", what), seconds, OPENING_BUDGET);
    }
}

MEASUREMENT(ProfileBook)
{
    // Hides the constant of the same name above: the book may take 0.03 seconds, not 0.02.
    constexpr double OPENING_BUDGET = 0.03;
    constexpr int PROFILES = 1500;
    support::Screen screen;
    std::string units = "[", profiles = "[", books = "[";
    for (int index = 0; index < PROFILES; ++index) {
        const char* comma = index == 0 ? "" : ",";
        const int id = index + 1; // those in sight at first have pictures
        units += fmt::format(R"({}{{ "id": "{}", "name": "Extra", "element": "Fire", "race_master_id": "1", "rarity": 3,
            "max_level": 30, "growth_master_id": "1", "skill_master_id": "101", "ability_master_id_list": ["2"] }})",
            comma, id);
        profiles += fmt::format(R"({}{{ "id": "{}", "profile": "Extra" }})", comma, id);
        books += fmt::format(R"({}{{ "unit_master_id": "{}", "status": "gained" }})", comma, id);
    }
    // The three lists name the same ids, 1 to 1500, so an entry of the book has both its unit and
    // its profile. The closing bracket is added here.
    support::Masters::put("unit", units + "]");
    support::Masters::put("unit_profile", profiles + "]");
    screen.device.update("unit_book", books + "]");
    const double seconds =
        bench::fastestOf(ROUNDS, [&] { screen.open(korvan::UnitProfileTopScene::create(screen.token())); });
    bench::limit(
        fmt::format("Opening the book of {} profiles, up to its first frame", PROFILES), seconds, OPENING_BUDGET);
}
