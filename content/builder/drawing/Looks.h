#pragma once

#include "content/builder/Build.h"
#include "content/builder/drawing/Raster.h"
#include "content/builder/source/Line.h"
#include "content/builder/source/Scope.h"

#include <map>
#include <set>

namespace content {

// The words that say what a picture shows: looks with their settings, bottom first, with "+" between them.
using Drawing = std::vector<Word>;

// The palette, the looks and the icons of content/: turns a drawing into SVG. Any thread may use it.
class Looks {
public:
    explicit Looks(const Build& build);

    // The SVG elements of a drawing. What is random in it follows from `pictureName`, unless it names a seed.
    std::string draw(const Drawing& drawing, PixelSize size, const std::string& pictureName) const;

    // A text that changes with the drawing and with every look, icon and file that it may use.
    std::string recipeOf(const Drawing& drawing) const;

    const Scope& getPalette() const { return palette; }

    // Drawings that show every look and icon.
    std::vector<Drawing> getCatalogue() const;

private:
    struct Look {
        std::vector<Word> settings; // with their defaults; one in quotes takes a word, the others a number or colour
        std::vector<Line> body; // SVG elements and other looks
        bool isPart = false; // only there for other looks
    };

    std::string drawLayers(const Drawing& drawing, const Scope& caller, int depth) const;
    std::string drawLayer(const Drawing& layer, const Scope& caller, int depth) const;
    std::string drawLook(const std::string& name, const Scope& settings, int depth) const;
    const Look& getLook(const std::string& name) const;
    void addToRecipe(const Drawing& drawing, std::set<std::string>& seen, std::string& recipe) const;

    Path folder;
    Scope palette;
    std::map<std::string, Look> looks;
    std::map<std::string, Drawing> icons; // the words `fill=` and `line=`
};

}
