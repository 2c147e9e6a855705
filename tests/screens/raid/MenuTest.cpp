/*
 * Gives a raid menu two header, two middle and three footer texts, lays it out on the running
 * scene and taps the places where they should lie. A callback adds its letter to one string, so
 * that string proves both the places and the order.
 */
#include "game/screens/raid/menu/RaidMenuUtility.h"
#include "tests/support/Screen.h"

using korvan::RaidHeaderType;
using korvan::RaidMenuUtility;

TEST(RaidMenu, LaysItsTextsInThreeGroupsAndPressesThoseWithACallback)
{
    support::Screen screen;
    std::string pressed;
    const auto noting = [&](const char* name) { return [&pressed, name] { pressed += name; }; };
    RaidMenuUtility menu;
    menu.addHeaderButton("left", RaidHeaderType::LEFT, noting("l"));
    menu.addHeaderButton("right", RaidHeaderType::RIGHT, noting("r"));
    menu.addButton("first", {});
    menu.addButton("second", noting("2"));
    for (const char* text : { "a", "b", "c" })
        menu.addFooterButton(text, noting(text));
    menu.makeMenu(engine::runningScene());
    screen.step();
    screen.savePicture("raid-menu");

    const engine::Size size = engine::visibleSize();
    screen.tap({ 0.25f * size.width, size.height - 50 });
    screen.tap({ 0.75f * size.width, size.height - 50 });
    // The text here has an empty callback, so this tap must add nothing.
    screen.tap({ 0.5f * size.width, size.height - 100 });
    screen.tap({ 0.5f * size.width, size.height - 150 });
    for (const int place : { 0, 1, 2 })
        screen.tap({ (size.width - 100) / 3 * static_cast<float>(place) + 10, 20 });
    EXPECT_EQ(pressed, "lr2abc");
}
