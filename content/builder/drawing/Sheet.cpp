/*
 * Packs the frames of a sprite sheet into rows and describes the result as a property list.
 * packFrames comes first: it sorts the vector and fills in the places that describeSheet then
 * reads. The places leave room for the bleed on all sides, while the description names only the
 * picture itself.
 */
#include "content/builder/drawing/Sheet.h"

#include "content/builder/PropertyList.h"

#include <algorithm>
#include <cmath>

namespace content {

namespace {

PixelSize roomFor(const SheetFrame& frame)
{
    return { frame.patch.size.width + 2 * PATCH_BLEED, frame.patch.size.height + 2 * PATCH_BLEED };
}

// About square, unless a frame is wider.
int chooseShelfWidth(const std::vector<SheetFrame>& frames)
{
    double area = 0;
    int widest = 0;
    for (const SheetFrame& frame : frames) {
        const PixelSize room = roomFor(frame);
        area += double(room.width) * room.height;
        widest = std::max(widest, room.width);
    }
    // Four frames of 96x96 need 100x100 each: the root of 40000 is 200, and a fifth more gives
    // 240, so two stand on a shelf.
    return std::max(widest, static_cast<int>(std::sqrt(area) * 1.2));
}

}

PixelSize packFrames(std::vector<SheetFrame>& frames)
{
    // Equal heights keep their order, so the same list gives the same sheet.
    std::ranges::stable_sort(frames, std::greater(), [](const SheetFrame& frame) { return frame.patch.size.height; });
    const int shelfWidth = chooseShelfWidth(frames);
    PixelSize sheet;
    int x = 0;
    int y = 0;
    for (SheetFrame& frame : frames) {
        const PixelSize room = roomFor(frame);
        // The shelf is at least as wide as the widest frame, so this can't happen at x = 0. The
        // new shelf starts below everything placed so far.
        if (x + room.width > shelfWidth) {
            x = 0;
            y = sheet.height;
        }
        frame.patch.x = x + PATCH_BLEED;
        frame.patch.y = y + PATCH_BLEED;
        x += room.width;
        sheet = { std::max(sheet.width, x), std::max(sheet.height, y + room.height) };
    }
    return sheet;
}

std::string describeSheet(const std::vector<SheetFrame>& frames, const std::string& pictureName, PixelSize size)
{
    const auto pair = [](int first, int second) { return fmt::format("{{{},{}}}", first, second); };
    PropertyList list;
    for (const SheetFrame& frame : frames) {
        const std::string extent = pair(frame.patch.size.width, frame.patch.size.height);
        const std::string rect = "{" + pair(frame.patch.x, frame.patch.y) + "," + extent + "}";
        list.add(frame.name, PropertyList().add("frame", rect).add("offset", "{0,0}").add("sourceSize", extent));
    }
    const PropertyList metadata =
        PropertyList().add("format", 2).add("textureFileName", pictureName).add("size", pair(size.width, size.height));
    return PropertyList().add("frames", list).add("metadata", metadata).getDocument();
}

}
