/*
 * Takes 24 pictures of the running game at even intervals and lays them on one sheet, each shrunk
 * to a third. `film` lets the game run on between captures, while `average` makes one dot of the
 * sheet from a square of the screen. Rasterizing stays on throughout and is then put back as it
 * was.
 */
#include "desktop/pilot/film.h"

#include "desktop/pilot/Pilot.h"
#include "engine/graphics/Renderer.h"

namespace desktop {

using namespace engine;

namespace {

constexpr int COLUMNS = 4;
constexpr int ROWS = 6;
constexpr int SHRINKING = 3; // dots of the screen to one of the sheet, each way
constexpr int GAP = 4;

Rgba average(const Image& picture, int left, int top)
{
    int sums[3] = {};
    for (int row = top; row < top + SHRINKING; ++row) {
        const uint8_t* dot = picture.getRow(row) + left * sizeof(Rgba);
        for (int column = 0; column < SHRINKING; ++column, dot += sizeof(Rgba)) {
            for (int part = 0; part < 3; ++part)
                sums[part] += dot[part];
        }
    }
    constexpr int DOTS = SHRINKING * SHRINKING;
    return { uint8_t(sums[0] / DOTS), uint8_t(sums[1] / DOTS), uint8_t(sums[2] / DOTS), 255 };
}

}

Image film(Pilot& pilot, float seconds)
{
    // A fade between scenes takes its picture of the old one only where pixels are painted.
    Renderer& renderer = Renderer::getInstance();
    const bool wasRasterizing = renderer.isRasterizing();
    renderer.setRasterizing(true);
    Image sheet;
    for (int number = 0; number < COLUMNS * ROWS; ++number) {
        const Image picture = pilot.capture();
        // Whole division drops up to two dots at the edges, so no square reaches past the picture:
        // a width of 1136 gives 378, whose last square ends at dot 1133.
        const int width = picture.getWidth() / SHRINKING;
        const int height = picture.getHeight() / SHRINKING;
        if (sheet.isEmpty())
            sheet = Image(COLUMNS * (width + GAP), ROWS * (height + GAP), { 255, 255, 255, 255 });
        // Picture 5, for example, lands in column 1 of row 1, counted from 0.
        const int left = number % COLUMNS * (width + GAP);
        const int top = number / COLUMNS * (height + GAP);
        for (int row = 0; row < height; ++row) {
            for (int column = 0; column < width; ++column)
                sheet.setPixel(left + column, top + row, average(picture, column * SHRINKING, row * SHRINKING));
        }
        // Over 6 seconds, the pictures are 0.25 apart.
        pilot.wait(seconds / (COLUMNS * ROWS));
    }
    renderer.setRasterizing(wasRasterizing);
    return sheet;
}

}
