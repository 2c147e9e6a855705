/*
 * Gives the drawing tests a stage, named colours and small pictures whose pixels can be told in
 * advance. A test builds nodes with the helpers, adds them to the stage and reads colours back at
 * world points; each reading captures the screen anew. Points count upwards from the bottom left
 * while image rows count downwards from the top, and the fixture turns one into the other.
 */
#pragma once

#include "desktop/Folders.h"
#include "engine/graphics/nodes/Sprite.h"
#include "tests/support/Stage.h"
#include "tests/support/TempFolder.h"

#include <gmock/gmock.h>

namespace engine {

inline void PrintTo(Rgba color, std::ostream* out)
{
    *out << fmt::format("({}, {}, {}, {})", color.r, color.g, color.b, color.a);
}

inline void PrintTo(Size size, std::ostream* out)
{
    *out << size.width << " x " << size.height;
}

constexpr Rgba RED{ 255, 0, 0 };
constexpr Rgba GREEN{ 0, 255, 0 };
constexpr Rgba BLUE{ 0, 0, 255 };
constexpr Rgba WHITE{ 255, 255, 255 };
constexpr Rgba BLACK{ 0, 0, 0 };
constexpr Rgba CLEAR{ 0, 0, 0, 0 };

// Blending rounds, so each channel may be off by 2: 126 to 130 pass for 128, but 131 does not.
MATCHER_P(IsAbout, color, "")
{
    auto isClose = [](int first, int second) { return std::abs(first - second) <= 2; };
    return isClose(arg.r, color.r) && isClose(arg.g, color.g) && isClose(arg.b, color.b) && isClose(arg.a, color.a);
}

inline std::string sampleFile(const std::string& name)
{
    return desktop::builtContentFolder() / "files" / name;
}

// Red and green above, blue and `last` below.
inline Image fourColors(int width, int height, Rgba last = WHITE)
{
    // `2 * row / height` is 0 in the upper half and 1 in the lower, so a height of 4 gives 0, 0,
    // 1, 1; of an odd height the middle row counts as upper.
    const Rgba quarters[2][2] = { { RED, GREEN }, { BLUE, last } };
    Image image(width, height);
    for (int row = 0; row < height; ++row) {
        for (int column = 0; column < width; ++column)
            image.setPixel(column, row, quarters[2 * row / height][2 * column / width]);
    }
    return image;
}

inline Ref<Sprite> block(const Rect& box, Rgba color)
{
    auto sprite = Sprite::createWithRect({ Point(), box.size });
    sprite->setPosition(box.center());
    // The colour goes in without its alpha, which has to follow as opacity.
    sprite->setColor(color.rgb());
    sprite->setOpacity(color.a);
    return sprite;
}

// A stage whose pixels can be asked for.
class Drawing : public testing::Test {
protected:
    // The colours on the screen at these world points.
    std::vector<Rgba> colorsAt(const std::vector<Point>& places)
    {
        // One capture serves all the points, so their colours belong to the same frame.
        Image screen = stage.capture();
        std::vector<Rgba> colors;
        for (Point place : places)
            colors.push_back(screen.getPixel(place.x, screen.getHeight() - 1 - place.y));
        return colors;
    }

    Rgba colorAt(Point place) { return colorsAt({ place }).front(); }

    // With its bottom left corner at the place.
    template <class T>
    Ref<T> put(Ref<T> node, Point corner = {})
    {
        node->setAnchorPoint({ 0, 0 });
        node->setPosition(corner);
        return stage.add(node);
    }

    support::Stage stage;
    support::TempFolder folder;
};

}
