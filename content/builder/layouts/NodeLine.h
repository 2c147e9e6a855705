#pragma once

#include "content/builder/drawing/Looks.h"
#include "content/builder/source/Options.h"

namespace content {

// A line of a layout, with its styles written out and its words sorted by their shape:
//
//     KIND  tag  x,y  WIDTHxHEIGHT  "text"  anchor  picture  key=value  = drawing
//
// Each becomes the option of its name ("tag", "at", "extent", "text", "anchor", "image"), so the last one holds.
struct NodeLine {
    using Styles = std::map<std::string, Line>; // "KIND words", by the style's name

    NodeLine(const Line& line, const Styles& styles);

    const Line& line;
    std::string kind;
    Options options;
    Drawing drawing;
    std::vector<Line> children;

private:
    void read(const Line& source, const Styles& styles, size_t depth);
};

// "left", "topright" and the like as "x,y"; anything else as it is.
std::string spellOutAnchor(const std::string& anchor);

}
