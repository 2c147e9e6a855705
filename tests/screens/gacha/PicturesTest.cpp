/*
 * Films the gacha movie and its result on a normal and a wide display, for people to look at. film
 * waits before each picture, so the first one shows the movie one interval after the call. Names
 * are the same on both displays as far as this code forms them, and the one thing that is checked
 * here is the number of units on a result of twelve.
 */
#include "game/ui/thumbnails/UnitNode.h"
#include "tests/screens/gacha/DrawnPost.h"

using namespace engine;
using namespace korvan;

namespace {

// Looked at, not compared.
struct GachaPictures : testing::TestWithParam<Size> {
    support::Screen screen{ GetParam() };

    void film(const std::string& name, int pictures, float seconds)
    {
        for (int next = 0; next < pictures; ++next) {
            screen.wait(seconds);
            screen.savePicture(fmt::format("gacha-{}-{:02}", name, next));
        }
    }
};

}

TEST_P(GachaPictures, OneEnvelope)
{
    for (const auto& [name, kind] :
        { std::pair("common", "26"), std::pair("rare", "22"), std::pair("art", "artifact1") }) {
        support::openPost(screen, { { kind, false } });
        film(std::string(name) + "-desk", 1, 0.1f);
        support::slidePost(screen);
        film(name, 12, 0.55f);
        // With the twelve pictures at 0.55 seconds this makes 10.6 seconds since the slide, time
        // for the movie to end before the next one is opened.
        screen.wait(4);
    }
}

TEST_P(GachaPictures, TenEnvelopes)
{
    support::openPost(screen,
        { { "1", false }, { "26", false }, { "22" }, { "6", false }, { "16", false }, { "26", false }, { "2", false },
            { "artifact1" }, { "3", false }, { "4", false } });
    support::slidePost(screen);
    film("ten", 16, 0.6f);
    // Goes on by hand after 9.6 seconds of undisturbed film.
    screen.tap(Point(300, 200));
    film("ten-next", 6, 0.4f);
    screen.tapText("Skip");
    film("ten-result", 1, 0.5f);
}

TEST_P(GachaPictures, TwelveEnvelopes)
{
    support::openPost(screen, std::vector<support::DrawnItem>(12, { "26" }));
    screen.tapText("Skip");
    film("twelve-result", 1, 0.5f);
    int shown = 0;
    // The comparison adds one for each unit thumbnail, so twelve equal units must have twelve
    // nodes of their own.
    runningScene()->forEachInSubtree([&](Node& node) { shown += dynamic_cast<UnitNode*>(&node) != nullptr; });
    EXPECT_EQ(shown, 12);
}

INSTANTIATE_TEST_SUITE_P(OnBoth, GachaPictures, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY));
