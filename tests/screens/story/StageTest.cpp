/*
 * Plays short scripts on a real stage and checks where the pictures of the background and the
 * characters are drawn. Each test writes a scene, starts it and lets time pass where needed, then
 * finds pictures by a part of their file name. Positions are read from the sprites themselves, so
 * they show the camera and the slides at that very moment.
 */
#include "tests/screens/story/Reading.h"

using namespace engine;
using namespace korvan;

namespace {

struct StoryStage : testing::Test, Reading {
    // Where the picture of that file is drawn, or nothing when it isn't.
    std::optional<Point> placeOf(std::string_view file)
    {
        const Node* picture = findFront([&](Node& node) {
            const auto* sprite = dynamic_cast<Sprite*>(&node);
            return sprite && sprite->getTexture() && sprite->getTexture()->getPath().find(file) != file.npos;
        });
        return picture ? std::optional(picture->getPosition()) : std::nullopt;
    }
};

}

TEST_F(StoryStage, NearThingsFollowTheCameraMoreThanFarOnes)
{
    // At rest the x values are 568, -250 and 1386. The zoom scales their distances from x 886 by
    // 1.4: the background is 318 to the left of it, so it starts at 886 - 445.2 = 440.8. Reversing
    // the shoulder view swaps the shifts of 75 and 180 between the two sides.
    const struct {
        const char* scene;
        float background, left, right; // their x in the first frame
    } CASES[] = {
        { "over_shoulder fixed", 568, -250, 1386 },
        { "over_shoulder pan_left", 568 - 225, -250 - 75, 1386 - 180 },
        { "over_shoulder_reverse pan_right", 568 + 225, -250 + 180, 1386 + 75 },
        { "over_shoulder zoom_out", 886 - 318 * 1.4f, 886 - 1136 * 1.4f, 886 + 500 * 1.4f },
        { "side_by_side pan_right", 568 + 225, -250 + 75 - 910, 1386 + 75 - 1186 },
    };
    for (const auto& [scene, background, left, right] : CASES) {
        write(fmt::format(" scene harbour {}\n  set left pip_smile\n  set right otto_smile\n  wait", scene));
        const auto story = start();
        EXPECT_NEAR(placeOf("harbour")->x, background, 0.1) << scene;
        EXPECT_NEAR(placeOf("pip")->x, left, 0.1) << scene;
        EXPECT_NEAR(placeOf("otto")->x, right, 0.1) << scene;
        // The old story has to go, or the next case could find its pictures instead of its own.
        story->removeFromParent();
    }
}

TEST_F(StoryStage, ACharacterSlidesOutExceptAtTheEndOfAStillScene)
{
    write(R"( scene side_by_side fixed
        set left pip_smile
        set right otto_smile
        set left
        delay 1
        set right)");
    start();
    wait(0.45f);
    // Pip rests at x -250, so a place below -500 means that he is on his way out to the left.
    EXPECT_LT(placeOf("pip")->x, -500);
    wait(1.4f);
    EXPECT_FALSE(placeOf("pip"));
    // The script's last line clears otto too, but he stays at his resting place because the scene
    // ends there.
    EXPECT_EQ(placeOf("otto"), Point(1386, -250));
}

TEST_F(StoryStage, ANewFaceDoesntBringACharacterToTheFront)
{
    write(R"( scene side_by_side fixed
        set left pip_smile
        set right otto_smile
        delay 1
        set left pip_stern
        wait)");
    start();
    ASSERT_TRUE(waitUntil([&] { return placeOf("pip_stern").has_value(); }));
    // The last child is taken as the front one. Otto was set after pip and has to remain last when
    // pip's picture changes.
    const auto* inFront = dynamic_cast<Sprite*>(findFront<NovelSandboxView>()->getChildren().back().get());
    ASSERT_TRUE(inFront);
    EXPECT_THAT(inFront->getTexture()->getPath(), testing::HasSubstr("otto"));
}
