/*
 * Arranges pictures with captions in rows on one large sheet and rasterizes it as a single SVG.
 * Given picture files are laid out anew at smaller and smaller sizes until the sheet is low
 * enough. The catalogue of looks and icons has fixed sizes instead, and is laid out once, as tall
 * as it gets.
 */
#include "content/builder/drawing/ContactSheet.h"

#include "content/builder/drawing/Looks.h"

#include <fmt/core.h>

#include <algorithm>

namespace content {

namespace {

constexpr int SHEET_WIDTH = 1800;
constexpr int SHEET_HEIGHT = 4000; // at most
constexpr int GAP = 10;
constexpr int CAPTION_HEIGHT = 20;
constexpr int NARROWEST_CELL = 78;
constexpr double LARGEST_PICTURE = 430;
constexpr double SMALLEST_PICTURE = 60; // of the large ones, which shrink until all fit on the sheet
constexpr PixelSize LOOK_SIZE{ 168, 112 };
constexpr PixelSize ICON_SIZE{ 56, 56 };

// Cells in rows, from left to right.
class Sheet {
public:
    explicit Sheet(const Looks& looks)
        : looks(looks)
    {
    }

    // Puts a picture in the middle of its cell, with the caption below. A 56 wide icon gets a cell
    // of 78 and so moves 11 to the right. A cell that would cross the right edge starts a new row.
    void add(const std::string& picture, PixelSize size, const std::string& name, int nameWidth = 0)
    {
        const int width = std::max({ size.width, NARROWEST_CELL, nameWidth });
        if (x + width > SHEET_WIDTH) {
            x = GAP;
            y = bottom;
        }
        const Drawing caption{ { "", "text" }, { "", name }, { "size", "14" }, { "weight", "medium" } };
        elements += fmt::format(R"svg(<g transform="translate({} {})">{}</g><g transform="translate({} {})">{}</g>)svg",
            x + (width - size.width) / 2, y, picture, x, y + size.height,
            looks.draw(caption, { width, CAPTION_HEIGHT }, ""));
        x += width + GAP;
        // The tallest cell so far decides where the next row begins, and in the end how high the
        // sheet is.
        bottom = std::max(bottom, y + size.height + CAPTION_HEIGHT + GAP);
    }

    bool fits() const { return bottom <= SHEET_HEIGHT; }

    std::string finish() const
    {
        // SVG paints in document order, so the ground has to come before the elements.
        const std::string ground = looks.getPalette().fill(R"(<rect width="100%" height="100%" fill="{slate}"/>)");
        return rasterize(ground + elements, { SHEET_WIDTH, bottom }, "the sheet");
    }

private:
    // Only a reference: the looks must outlive the sheet.
    const Looks& looks;
    std::string elements;
    int x = GAP;
    int y = GAP;
    int bottom = GAP;
};

Sheet layOut(const Looks& looks, const std::vector<Path>& pictures, double largest)
{
    constexpr int WIDTH_PER_LETTER = 6;
    Sheet sheet(looks);
    for (const Path& picture : pictures) {
        const auto [width, height] = measurePicture(picture);
        // Pictures are never enlarged. With a limit of 430, one of 860x430 is halved to 430x215,
        // and one of 100x50 stays as it is.
        const double scale = std::min(1.0, largest / std::max(width, height));
        const PixelSize size{ static_cast<int>(width * scale), static_cast<int>(height * scale) };
        const std::string name = picture.stem();
        sheet.add(fmt::format(R"(<image href="file://{}" width="{}" height="{}"/>)", canonical(picture).string(),
                      size.width, size.height),
            size, name, WIDTH_PER_LETTER * static_cast<int>(name.size()));
    }
    return sheet;
}

}

std::string drawContactSheet(const Build& build, const std::vector<Path>& pictures)
{
    const Looks looks(build);
    // Tries 430, 344, 275.2 and so on down to about 72; the next step, about 58, is under the
    // limit and ends the loop.
    for (double largest = LARGEST_PICTURE; largest > SMALLEST_PICTURE; largest *= 0.8) {
        const Sheet sheet = layOut(looks, pictures, largest);
        if (sheet.fits())
            return sheet.finish();
    }
    throw std::runtime_error(fmt::format("{} pictures are too many for one sheet", pictures.size()));
}

std::string drawCatalogue(const Build& build)
{
    const Looks looks(build);
    Sheet sheet(looks);
    for (const Drawing& drawing : looks.getCatalogue()) {
        // The catalogue gives a look as one word, its name, and an icon as two, "icon" and its
        // name. The last word is thus the caption in both cases.
        const PixelSize size = drawing.size() == 1 ? LOOK_SIZE : ICON_SIZE;
        sheet.add(looks.draw(drawing, size, drawing.back().value), size, drawing.back().value);
    }
    return sheet.finish();
}

}
