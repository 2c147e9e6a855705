#pragma once

#include "content/builder/drawing/Looks.h"

namespace content {

// A named picture of a sprite sheet.
struct SheetFrame {
    std::string name;
    Patch patch; // its elements stay empty until it is drawn
    Drawing drawing;
    Line blamed;
};

// Gives each frame its place, tallest first on shelves, and returns the size of the sheet.
PixelSize packFrames(std::vector<SheetFrame>& frames);

// The ".plist" file of a sheet whose picture lies beside it.
std::string describeSheet(const std::vector<SheetFrame>& frames, const std::string& pictureName, PixelSize size);

}
