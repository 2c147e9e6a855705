/*
 * Tries two building blocks of the result outside of it: a bike that shows stamps and jumps, and
 * the boxes that rewards come in. The boxes are made from the JSON of a reward, and data that the
 * game doesn't know must give no box. The pictures are taken at fixed moments, so the waits
 * between the calls are part of the test.
 */
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/screens/results/BikeWithStampNode.h"
#include "game/screens/results/rewards/GeekBoxNode.h"
#include "tests/support/Screen.h"

using namespace korvan;
using support::parseJson;
using support::Screen;

namespace {

void showThem(engine::Size display)
{
    Screen screen(display);
    AssetNames files;
    BikeWithStampNode::getRequiredAssets(files);
    BikeWithStampNode::getRequiredContentAssets(files);

    const auto bike = BikeWithStampNode::create(screen.token(), BikeSkinMaster::getAll().front());
    bike->setPosition({ 200, 100 });
    screen.add(bike);
    // An unknown stamp comes first and must do no harm; the two known ones follow with no frame
    // between them.
    bike->showStamp("from a newer version");
    bike->showStamp("1");
    bike->showStamp("2");

    float x = 500;
    int opened = 0;
    for (const char* reward : { R"({ "type": "unit", "unit_master_id": "1", "level": 30, "skill_level": 2 })",
             R"({ "type": "bike_main_parts", "bike_main_parts_master_id": "1", "is_multi": true })",
             R"({ "type": "bike_sub_parts", "bike_sub_parts_master_id": "2", "is_luck_reward": true })" }) {
        const auto box = GeekBoxNode::createFromJson(screen.token(), parseJson(reward).get());
        ASSERT_TRUE(box) << reward;
        // The boxes stand at x = 630, 760 and 890 and start to open 0.1 seconds apart.
        box->setPosition({ x += 130, 250 });
        box->visibleBonus(box->getIsLuckReward());
        screen.add(box);
        screen.wait(0.1f);
        box->openAnimation([&] { ++opened; });
    }
    engine::Point top;
    bike->jump([&](engine::Point place) { top = place; });
    screen.wait(0.15f);
    // The bike stands at y = 100, so the top of its jump must lie more than 150 above that.
    EXPECT_GT(top.y, 250);
    // A second jump during the first calls back at once, with the zero point in place of a top. No
    // frame passes before the check.
    bike->jump([&](engine::Point place) { top = place; });
    EXPECT_EQ(top, engine::Point());
    screen.savePicture("stamp-and-boxes-1");
    screen.wait(0.25f);
    screen.savePicture("stamp-and-boxes-2");
    // The last box has had about 0.4 seconds to open by now.
    EXPECT_EQ(opened, 3);
    screen.wait(0.9f);
    screen.savePicture("stamp-and-boxes-3");
    EXPECT_EQ(bike->getPosition(), engine::Point(200, 100));
    screen.wait(2);
    bike->showStamp("3");
    screen.wait(0.5f);
    screen.savePicture("stamp-and-boxes-4");
}

}

TEST(ResultPieces, BoxesOpenAndABikeJumpsAndSpeaks)
{
    showThem(support::NORMAL_DISPLAY);
}

TEST(ResultPieces, WhatAnOldVersionDoesNotKnowHasNoBox)
{
    Screen screen;
    for (const char* reward : { R"({ "type": "hat" })", R"({ "type": "unit", "unit_master_id": "none" })",
             R"({ "type": "bike_main_parts", "bike_main_parts_master_id": "none" })", "{}" })
        EXPECT_FALSE(GeekBoxNode::createFromJson(screen.token(), parseJson(reward).get())) << reward;
}
