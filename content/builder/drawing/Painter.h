#pragma once

#include "content/builder/drawing/Sheet.h"

#include <memory>

namespace content {

// Makes the picture files of a step: those of the lists, and those that layouts, particles and animations draw on
// their own lines.
class Painter {
public:
    explicit Painter(Build& build)
        : build(build)
        , looks(std::make_shared<Looks>(build))
    {
    }

    // One PNG or JPEG file. `line` is blamed for a fault in the drawing.
    void paint(const std::string& assetName, PixelSize size, const Drawing& drawing, const Line& line);

    // The pictures of a button: NAME.normal.png, a darker NAME.selected.png and a grey NAME.disabled.png.
    void paintButton(const std::string& name, PixelSize size, const Drawing& drawing, const Line& line);

    // A line "NAME WIDTHxHEIGHT DRAWING" of a list, from its words on. The name may also be that of a sheet of one
    // picture ("x.jpg.plist") or of a button's pictures ("x.*.png").
    void paintEntry(const std::string& folder, std::vector<Word> words, const Line& line);

    // A line "sheet NAME.plist", with a line "FRAME WIDTHxHEIGHT DRAWING" below it for each of its frames.
    void paintSheet(const std::string& folder, const Line& line);

    // The size of a picture of this step or an earlier one.
    PixelSize measure(const std::string& assetName);

    const Scope& getPalette() const { return looks->getPalette(); }

private:
    PixelSize readSize(const std::vector<Word>& words, const Line& line) const;
    std::vector<SheetFrame> readFrames(const Line& sheetLine) const;
    void writeCapInsets(const std::string& assetName, PixelSize size, const std::string& margins);

    Build& build;
    std::shared_ptr<const Looks> looks;
    std::map<std::string, PixelSize> sizes;
};

// The middle that stretches, as the game reads it, of a picture with margins of "all" or "sides,ends" pixels.
struct CapInsets {
    double x, y, width, height;

    static CapInsets inside(PixelSize size, const std::string& margins);
};

// A file name, without an ending, for a drawing that has none: the same for the same drawing.
std::string nameAfter(const Drawing& drawing, PixelSize size);

// Cuts a line's words at the lone "=" and returns the drawing after it.
Drawing takeDrawing(std::vector<Word>& words);

}
