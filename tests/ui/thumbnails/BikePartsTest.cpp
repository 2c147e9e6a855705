/*
 * Checks the thumbnail of bike skins, main parts and sub parts: the image files it asks for, the
 * layout parts it shows after each change, and what it reports of fingers. describe() turns the
 * visible parts into a string of tags, and touch() plays a finger and returns the trail that the
 * callbacks wrote.
 */
#include "engine/input/Input.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/ui/thumbnails/BikePartsThumbnailNode.h"
#include "tests/support/Ears.h"
#include "tests/ui/thumbnails/Thumbnails.h"

#include <gmock/gmock.h>

namespace {

using namespace korvan;
using namespace support;
using Thumbnail = BikePartsThumbnailNode;

class BikeThumbnail : public ThumbnailScreen {
protected:
    engine::Ref<Thumbnail> node = place(Thumbnail::createEmptyMainParts(token()));
};

TEST_F(BikeThumbnail, NamesThePictureOfEachKind)
{
    // A short id is padded to four digits, so 3 becomes main0003, while 12345 keeps its five. An
    // empty slot needs no picture, and neither does the sub part 9999.
    const std::pair<Thumbnail::Subject, AssetNames> cases[] = {
        { BikeSkinMaster::get("2"), { "bike/bike_skin/image/thumb/skin0002.png" } },
        { BikeMainParts::create("3", 1, 1), { "bike/bike_parts/image/frame/main/main0003.png" } },
        { { Thumbnail::SUB_PARTS, "12345" }, { "bike/bike_parts/image/frame/sub/sub12345.png" } },
        { BikeSubParts::create("9999", 1, 1), {} },
        { { Thumbnail::EMPTY_SUB_PARTS, "1" }, {} },
    };
    for (const auto& [subject, expected] : cases) {
        AssetNames files;
        Thumbnail::getRequiredContentAssets(files, subject);
        EXPECT_EQ(files, expected);
    }
    EXPECT_EQ(Thumbnail::getSkinThumbnailPath("9999"), "");
}

TEST_F(BikeThumbnail, ShowsWhatItWasLastGiven)
{
    // The owned count of 1200 is over the label's limit, so a later step expects x999.
    device.update("bike_sub_parts_box", R"({ "bike_sub_parts_master_id": "3", "bike_sub_parts_count": 1200 })");
    // Each step starts from the state the one before left. setEmpty() follows the kind shown last:
    // 3 11 after a sub part, unlike the 3 16 of an empty main part, and nothing after a skin.
    const std::pair<std::function<void()>, const char*> steps[] = {
        { [] {}, "3 16" },
        { [&] { node->setData(BikeMainParts::create("2", 2, 4)); }, "5:Lv 2 9 32" },
        { [&] { node->canNotSelect(true); }, "5:Lv 2 8 9 32" },
        { [&] { node->setData(BikeMainParts::create("3", 3, 7)); }, "5:Lv MAX 9 33" },
        { [&] { node->setCountVisiblity(true); }, "5:Lv MAX 9 10:x7 33" },
        { [&] { node->setData(BikeSubPartsMaster::get("3")); }, "5:Lv 1 9 10:x7 32" },
        { [&] { node->setupCountLayoutBySubParts("3"); }, "9 10:x999 32" },
        { [&] { node->setupCountLayoutByMainParts("3"); }, "8 9 32" },
        { [&] { node->setupCountLayoutBySubParts("1"); }, "7 9 32" },
        { [&] { node->setChoosing(true); }, "1 7 9 32" },
        { [&] { node->canNotSelect(false); }, "1 9 32" },
        { [&] { node->setEmpty(); }, "3 11" },
        { [&] { node->setData({ Thumbnail::SUB_PARTS, "1", 0, 0, 7 }); }, "9" },
        { [&] { node->setData(BikeSkinMaster::get("1")); }, "9" },
        { [&] { node->setEmpty(); }, "" },
    };
    for (const auto& [change, expected] : steps) {
        change();
        EXPECT_EQ(describe(*node), expected);
    }
}

TEST_F(BikeThumbnail, ATouchIsAPressOrALongPressOrADrag)
{
    node->setIndex(4);
    node->setPressedCallback([this](int index) { trail += fmt::format("press{}", index); });
    EXPECT_EQ(touch(0, 0.6f), "press4") << "nobody waits for a long one";
    EXPECT_THAT(Ears::hear(), testing::HasSubstr("decide01"));

    wait(1);
    node->setIsTouchSound(false);
    node->setLongPressedCallback([this](int index) { trail += fmt::format("long{}", index); });
    EXPECT_EQ(touch(19, 0.3f), "press4");
    EXPECT_EQ(Ears::hear(), "");
    EXPECT_EQ(touch(19, 1.2f), "long4");
    // At 19 the finger still counts as resting, at 20 it drags, and a drag reports neither a press
    // nor a long press.
    EXPECT_EQ(touch(20, 0.6f), "");

    press(THUMBNAIL_MIDDLE);
    // The touch before emptied the trail, so text in it now could only come from the cancelled
    // press.
    cancelTouch();
    wait(0.6f);
    EXPECT_EQ(trail, "");
    node->getParent()->setVisible(false);
    EXPECT_EQ(touch(0, 0), "");
}

TEST_F(BikeThumbnail, ASecondFingerCountsForNothing)
{
    engine::Input::getInstance().setMultiTouchEnabled(true);
    node->setPressedCallback([this](int) { trail += "press"; });
    press(THUMBNAIL_MIDDLE, 0);
    press(THUMBNAIL_MIDDLE, 1);
    release(1);
    EXPECT_EQ(trail, "");
    release(0);
    EXPECT_EQ(trail, "press");
}

}
