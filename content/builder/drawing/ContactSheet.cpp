#include "content/builder/drawing/ContactSheet.h"

#include "content/builder/drawing/Looks.h"

#include <fmt/core.h>

#include <algorithm>

namespace content {

namespace {

constexpr int SHEET_WIDTH = 1800;
constexpr int GAP = 10;
constexpr int CAPTION_HEIGHT = 20;
constexpr int NARROWEST_CELL = 78;
constexpr double LARGEST_PICTURE = 430;
constexpr PixelSize LOOK_SIZE{ 168, 112 };
constexpr PixelSize ICON_SIZE{ 56, 56 };

// Cells in rows, from left to right.
class Sheet {
public:
    explicit Sheet(const Looks& looks)
        : looks(looks)
    {
    }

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
        bottom = std::max(bottom, y + size.height + CAPTION_HEIGHT + GAP);
    }

    std::string finish() const
    {
        const std::string ground = looks.getPalette().fill(R"(<rect width="100%" height="100%" fill="{slate}"/>)");
        return rasterize(ground + elements, { SHEET_WIDTH, bottom }, "the sheet");
    }

private:
    const Looks& looks;
    std::string elements;
    int x = GAP;
    int y = GAP;
    int bottom = GAP;
};

}

std::string drawContactSheet(const Build& build, const std::vector<Path>& pictures)
{
    constexpr int WIDTH_PER_LETTER = 6;
    const Looks looks(build);
    Sheet sheet(looks);
    for (const Path& picture : pictures) {
        const auto [width, height] = measurePicture(picture);
        const double scale = std::min(1.0, LARGEST_PICTURE / std::max(width, height));
        const PixelSize size{ static_cast<int>(width * scale), static_cast<int>(height * scale) };
        const std::string name = picture.stem();
        sheet.add(fmt::format(R"(<image href="file://{}" width="{}" height="{}"/>)", canonical(picture).string(),
                      size.width, size.height),
            size, name, WIDTH_PER_LETTER * static_cast<int>(name.size()));
    }
    return sheet.finish();
}

std::string drawCatalogue(const Build& build)
{
    const Looks looks(build);
    Sheet sheet(looks);
    for (const Drawing& drawing : looks.getCatalogue()) {
        const PixelSize size = drawing.size() == 1 ? LOOK_SIZE : ICON_SIZE;
        sheet.add(looks.draw(drawing, size, drawing.back().value), size, drawing.back().value);
    }
    return sheet.finish();
}

}
