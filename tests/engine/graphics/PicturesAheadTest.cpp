/*
 * Checks that pictures announced in advance load just as they would directly, a damaged one
 * included. Each picture's width is its number, so a mix-up would show. The two announcements
 * overlap in the first and last path, and loading still works after both are gone.
 */
#include "engine/graphics/PicturesAhead.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TempFolder.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(PicturesAhead, GiveEachPictureOnceAndWhatADirectLoadWouldGive)
{
    const support::TempFolder folder;
    std::vector<std::string> paths;
    for (int width = 1; width <= 40; ++width) {
        paths.push_back(folder.path(std::to_string(width) + ".png"));
        ASSERT_TRUE(Image(width, 2, { 200, 100, 50, 128 }).savePng(paths.back()));
    }
    const std::string damaged = folder.write("damaged.png", "no picture");
    paths.push_back(damaged);
    // Listens before any loading ahead starts. The damaged file is announced twice and asked for
    // once, yet may be logged only once.
    support::LogCapture log;
    {
        const PicturesAhead outer(paths);
        const PicturesAhead inner({ paths.front(), paths.back() });
        for (int width = 1; width <= 40; ++width) {
            const auto image = PicturesAhead::load(paths[width - 1]);
            ASSERT_TRUE(image) << width;
            EXPECT_EQ(image->getWidth(), width);
            EXPECT_EQ(image->getPixel(0, 1), (Rgba{ 200, 100, 50, 128 }));
        }
        EXPECT_FALSE(PicturesAhead::load(damaged));
        EXPECT_EQ(log.count("damaged.png"), 1);
        EXPECT_TRUE(PicturesAhead::load(paths.front())) << "a second load reads the file again";
    }
    EXPECT_TRUE(PicturesAhead::load(paths.front()));
}
