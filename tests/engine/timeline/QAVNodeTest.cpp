/*
 * Checks animations as nodes in a scene: where they draw, how they are stepped, tapped, preloaded
 * and destroyed, and how bad files are reported. The fixture writes small animation files and
 * two-pixel pictures into a temporary folder, and the tests load them through QAVNode::create().
 * Drawing is judged by single pixels of a captured screen, whose y runs downwards while node
 * positions run upwards.
 */
#include "engine/timeline/QAVNode.h"
#include "desktop/Folders.h"
#include "engine/dispatch/Queue.h"
#include "engine/graphics/TextureCache.h"
#include "engine/timeline/TimelineCache.h"
#include "tests/support/LogCapture.h"
#include "tests/support/Stage.h"
#include "tests/support/TempFolder.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

constexpr Rgba RED{ 255, 0, 0, 255 };
constexpr Rgba GREEN{ 0, 255, 0, 255 };
constexpr Rgba BLUE{ 0, 0, 255, 255 };

struct TimelineNode : testing::Test {
    // The text goes right after the word "timeline", so it may begin with header settings or with
    // a line break. The file name is fixed, and a second call in the same test replaces the first
    // file.
    std::string writeAnimation(const std::string& lines)
    {
        return folder.write("a.qav", "timeline " + lines + "\nend");
    }

    // Two rows of pixels.
    std::string writePicture(const std::string& name, Rgba top, Rgba bottom)
    {
        Image image(1, 2, top);
        image.setPixel(0, 1, bottom);
        image.savePng(folder.path(name));
        return folder.path(name);
    }

    // Declared before the stage, so the files are still there while the stage is taken down.
    support::TempFolder folder;
    support::Stage stage;
};

}

TEST_F(TimelineNode, ItsOriginLandsOnItsPositionUprightWhateverTheAnchor)
{
    writePicture("flag.png", RED, GREEN);
    const std::string path =
        writeAnimation("stage=200x200 origin=center\nmovie m x=100 y=50\n image flag.png size=20x80");
    auto node = stage.add(QAVNode::create(path));
    node->setPosition({ 300, 340 });
    for (const Point anchor : { Point(0, 0), Point(1, 0.5) }) {
        node->setAnchorPoint(anchor);
        stage.step();
        const Image screen = stage.capture();
        // The origin is the stage's centre (100, 100) and lands on screen row 640 - 340 = 300. The
        // picture's centre lies 50 above it, at 250, and its 80 rows reach from 210 to 290. Row
        // 215 is thus in the red half, 285 in the green one, and 295 below the picture.
        EXPECT_EQ(screen.getPixel(300, 215), RED);
        EXPECT_EQ(screen.getPixel(300, 285), GREEN);
        EXPECT_NE(screen.getPixel(300, 295), GREEN);
    }
}

TEST_F(TimelineNode, AReplacedTextureConcernsOneNodeOnly)
{
    writePicture("body.png", RED, RED);
    const std::string path = writeAnimation("\nimage body.png size=20x20");
    auto skinned = stage.add(QAVNode::create(path));
    skinned->setPosition({ 100, 320 });
    skinned->replaceTexture("body.png", writePicture("skin.png", BLUE, BLUE));
    // The second node plays the same file, so a replacement stored with the shared timeline would
    // turn this one blue too.
    stage.add(QAVNode::create(path))->setPosition({ 200, 320 });
    stage.step();
    const Image screen = stage.capture();
    EXPECT_EQ(screen.getPixel(100, 320), BLUE);
    EXPECT_EQ(screen.getPixel(200, 320), RED);
}

TEST_F(TimelineNode, PlaysByItselfOrByHandAndMayBeRemovedByItsOwnEvent)
{
    const std::string path = writeAnimation("\nevent 0.5 end\nevent 0.5 late");
    int ends = 0;
    std::vector<WeakRef<QAVNode>> nodes;
    for (const bool isSteppedByOwner : { false, true }) {
        QAVNode* node = stage.add(QAVNode::create(path, isSteppedByOwner)).get();
        // Both events are due at 0.5, and the one for "end" removes the node, so "late" must not
        // be delivered any more.
        node->getAnimation().AddEventHandler("late", [] { FAIL(); });
        node->getAnimation().AddEventHandler("end", [&ends, node] {
            node->removeFromParent();
            ++ends;
        });
        nodes.push_back(node);
    }
    stage.wait(0.6f);
    // Only the node that plays by itself has moved on; the other waits for update().
    EXPECT_EQ(ends, 1);

    QAVNode* byHand = nodes[1].lock().get();
    byHand->update(1);
    EXPECT_EQ(ends, 2);
    stage.step();
    EXPECT_FALSE(nodes[0].lock() || nodes[1].lock());
}

TEST_F(TimelineNode, ATapOnItsButtonFiresTheEventUnlessSwitchedOff)
{
    auto node = stage.add(QAVNode::create(writeAnimation("\nrect 100x100 x=200 y=100 tap=poke")));
    // This puts the animation's origin in the upper left corner, so the button at 100 from the top
    // is at 640 - 100 = 540 for a tap. The first tap, at 100 from the bottom, misses.
    node->setPosition({ 0, 640 });
    int pokes = 0;
    node->getAnimation().AddEventHandler("poke", [&] { ++pokes; });
    stage.tap({ 200, 100 });
    stage.tap({ 200, 540 });
    node->setButtonsEnabled(false);
    stage.tap({ 200, 540 });
    EXPECT_EQ(pokes, 1);
}

TEST_F(TimelineNode, PreloadingAlwaysReportsAndUnloadingSparesWhatIsPlayed)
{
    const std::string picture = writePicture("a.png", RED, RED);
    const std::string path = writeAnimation("\nimage a.png\nimage missing.png");
    int reports = 0;
    // The first animation lacks one of its pictures and the second does not exist, but both must
    // report. A report from another thread would add 0 and leave the count short of 2.
    for (const std::string& each : { path, folder.path("missing.qav") })
        QAVNode::preload(each, [&] { reports += isEngineThread(); });
    ASSERT_TRUE(stage.waitUntil([&] { return reports == 2; }));
    EXPECT_TRUE(TextureCache::getInstance().find(picture));

    auto& cache = QAV::TimelineCache::getInstance();
    EXPECT_TRUE(cache.contains(path));
    auto node = QAVNode::create(path);
    // The node still plays the timeline, so it stays in the cache; once the node is gone, the same
    // call drops it.
    cache.removeUnused();
    EXPECT_TRUE(cache.contains(path));
    node = nullptr;
    cache.removeUnused();
    EXPECT_FALSE(cache.contains(path));
}

TEST_F(TimelineNode, ADamagedFileGivesNullAndOneLineThatNamesIt)
{
    std::string tooDeep = "timeline\n";
    for (int depth = 0; depth < 100; ++depth)
        tooDeep += std::string(depth, ' ') + "movie m\n";
    // Each text breaks one thing, for example a missing end line, an empty stage, a number that is
    // not finite or too large, a loop of no length, a repeated label, or a picture path that
    // leaves the folder. The explicit length keeps the zero bytes in the second text.
    const std::string damaged[] = {
        "",
        std::string("\x89PNG\0\0", 6),
        "timeline\nmovie scene\n  label 0 start",
        "timeline stage=0x0\nend",
        "timeline\nmovie m x=nan\nend",
        "timeline\nmovie m x=1e30\nend",
        "timeline\nloop 0\nend",
        "timeline\nloop 1 nowhere\nend",
        "timeline\nkey 0 x=1\nend",
        "timeline\nlabel 0 a\nlabel 1 a\nend",
        "timeline\nimage ../../secret.png\nend",
        "timeline\nrect 5\nend",
        tooDeep + "end",
    };
    for (const std::string& text : damaged) {
        // A new capture for each text, so the count concerns this one file.
        const support::LogCapture log;
        EXPECT_FALSE(QAVNode::create(folder.write("bad.qav", text))) << text;
        EXPECT_EQ(log.count("bad.qav"), 1) << text;
    }
    EXPECT_FALSE(QAVNode::create(folder.path("missing.qav")));
}

TEST_F(TimelineNode, EverySampleAnimationLoadsWithItsPicturesAndPlays)
{
    const support::LogCapture log;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(desktop::builtContentFolder() / "files")) {
        if (entry.path().extension() != ".qav")
            continue;
        // Stepped by hand, the node can play its ten seconds in one call and without being added
        // to a scene.
        const auto node = QAVNode::create(entry.path(), true);
        ASSERT_TRUE(node) << entry.path();
        node->update(10);
    }
    EXPECT_EQ(log.lines(), std::vector<std::string>());
}

TEST_F(TimelineNode, ItsBoxIsWhereItDrawsAndAMissingSkinLeavesItsOwnPicture)
{
    support::LogCapture log;
    writePicture("body.png", RED, RED);
    auto node = stage.add(QAVNode::create(writeAnimation("\nimage body.png size=100x100 x=50 y=50")));
    node->setPosition({ 0, 640 });
    // The file sets no stage size, so the box is the whole design area of 1136 x 640, hanging down
    // from the node's position.
    EXPECT_EQ(node->getBoundingBox(), Rect(0, 0, 1136, 640));

    node->replaceTexture("body.png", folder.path("missing.png"));
    EXPECT_EQ(stage.capture().getPixel(50, 50), RED);
}

TEST_F(TimelineNode, OneThatItsEndRemovesOutlivesItsOwnUpdate)
{
    auto made = QAVNode::create(writeAnimation("\nevent 0.1 end"), true);
    // The exchange empties the local Ref, so it cannot be what keeps the node alive during the
    // update.
    QAVNode* node = stage.add(std::exchange(made, nullptr)).get();
    const WeakRef<QAVNode> known(node);
    node->getAnimation().AddEventHandler("end", [node] { node->removeFromParent(); });
    node->update(1);
    // The handler has removed the node by now, yet it must last until the frame ends, because
    // update() was still running on it.
    EXPECT_TRUE(known.lock());
    stage.step();
    EXPECT_FALSE(known.lock());
}
