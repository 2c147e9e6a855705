/*
 * Compares screen captures to see what a displayed bike draws: whose rider it carries, whether it
 * holds still, and whether it fades as one. showBike puts the bike where countChangedPixels looks,
 * so a test takes one picture, changes a single thing, takes another and counts the difference.
 */
#include "game/battle/hud/BikeDisplayNode.h"

#include "engine/timeline/QAVNode.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "tests/support/Masters.h"
#include "tests/support/Screen.h"

using namespace engine;
using namespace korvan;

namespace {

constexpr int HEROINE_Z = 2;

Ref<BikeDisplayNode> showBike(support::Screen& screen, const char* skin, Point place = { 500, 300 })
{
    const auto bike = screen.add(BikeDisplayNode::create(screen.token(), BikeSkinMaster::get(skin)));
    bike->setPosition(place);
    return bike;
}

// Looks only at x 400 to 599 and y 200 to 499, around showBike's default place. A change elsewhere
// on the screen goes uncounted.
int countChangedPixels(const Image& before, const Image& after)
{
    int changed = 0;
    for (int y = 200; y < 500; ++y) {
        for (int x = 400; x < 600; ++x)
            changed += before.getPixel(x, y) != after.getPixel(x, y);
    }
    return changed;
}

}

TEST(BikeDisplayNode, CarriesTheRiderOfTheQuestUnlessItIsASkateboard)
{
    support::Screen screen;
    screen.allowInLog("BikeBaseSke"); // the sample has no such bike, only its rider
    support::Masters::put("bike_skin",
        R"([{ "id": "90", "name": "Board", "bike_qav_path": "bike_none_trim/qav/TypeSke/BikeBaseSke/BikeBaseSke.qav" }])");
    support::Masters::put("quest", R"([{ "id": "990", "character_type": "whiskerton" }])");

    const auto drawRider = [&](const char* skin, const char* questId) {
        BattleResultManager::getInstance()->setSelectedQuestId(questId);
        const auto bike = showBike(screen, skin);
        // A moving bike would make two pictures differ by their moment and not just by their
        // rider.
        bike->setDoUpdate(false);
        for (const auto& part : bike->getChildren())
            part->setVisible(part->getLocalZOrder() == HEROINE_Z);
        const Image picture = screen.capture();
        // Otherwise this bike would still be in the next picture.
        bike->removeFromParent();
        return picture;
    };
    const Image usual = drawRider("1", "");
    // An unknown quest must leave the usual rider, exactly as no quest does.
    EXPECT_EQ(countChangedPixels(usual, drawRider("1", "no such quest")), 0);
    EXPECT_GT(countChangedPixels(usual, drawRider("1", "990")), 100);
    const Image onBoard = drawRider("90", "");
    EXPECT_GT(countChangedPixels(usual, onBoard), 100);
    EXPECT_EQ(countChangedPixels(onBoard, drawRider("90", "990")), 0);
}

TEST(BikeDisplayNode, HoldsStillWhenToldToAndFadesAsAWhole)
{
    support::Screen screen;
    showBike(screen, "1", { 800, 300 })->setQavVisiblity(true, true, false, true);
    const auto bike = showBike(screen, "4");
    // Taken with the other bike still in place, so that it shows just what remains once this one
    // is gone.
    const Image empty = [&] {
        bike->setVisible(false);
        return screen.capture();
    }();
    bike->setVisible(true);
    bike->visibleShadow(true, 1);
    screen.wait(0.5f);
    screen.savePicture("bike-display");

    bike->setDoUpdate(false);
    const Image held = screen.capture();
    screen.wait(0.1f);
    EXPECT_EQ(countChangedPixels(held, screen.capture()), 0);
    bike->setDoUpdate(true);
    screen.wait(0.1f);
    EXPECT_GT(countChangedPixels(held, screen.capture()), 100);

    // Parts or a shadow that ignored the node's opacity would show up against the empty picture.
    bike->setOpacity(0);
    EXPECT_EQ(countChangedPixels(empty, screen.capture()), 0);
}
