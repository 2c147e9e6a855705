/*
 * Slides the opening's ice to several road distances and checks that some child of the background
 * reaches the bottom edge at each hundred units of width.
 */
#include "game/title/opening/OpeningBattle.h"

#include "tests/support/Screen.h"

using namespace korvan;

TEST(OpeningBattle, IceStandsAllAlongTheRoadAlsoWhenAHitThrowsTheBikeBack)
{
    support::Screen screen;
    const auto background = screen.add(engine::Node::create());
    OpeningBattle battle;
    // The negative distances are a road that runs backwards.
    for (const float distance : { 0.f, 40000.f, -90000.f, -900.f }) {
        battle.slidePillars(screen.token(), *background, distance);
        for (float x = 0; x < engine::visibleSize().width; x += 100) {
            const auto isHere = [x](const auto& ice) { return ice->getBoundingBox().contains({ x, 1 }); };
            EXPECT_TRUE(std::ranges::any_of(background->getChildren(), isHere)) << distance << " " << x;
        }
    }
}
