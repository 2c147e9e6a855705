#pragma once

#include "content/builder/drawing/Painter.h"
#include "content/builder/layouts/NodeLine.h"
#include "engine/base/Geometry.h"
#include "game/base/Json.h"

namespace content {

// What all the nodes of one layout are compiled with.
struct LayoutContext {
    Build& build;
    Painter& painter;
    const NodeLine::Styles& styles;
    std::string folder; // of the layout, which also holds its own pictures
};

// Turns one line of a layout, and those below it, into the node object that the game's loader reads. It writes what
// the loader needs and an author would forget, and undoes the loader's shifts, so that a node lands where it says.
class NodeCompiler {
public:
    static korvan::JsonPtr compile(const Line& line, engine::Size parentSize, const LayoutContext& context);

private:
    struct Kind;

    NodeCompiler(const Line& line, engine::Size parentSize, const LayoutContext& context);
    korvan::JsonPtr run();
    void place(const Kind& kind);

    void writeNode();
    void writeSprite();
    void writePanel();
    void writeLabel();
    void writeTrueTypeLabel();
    void writeButton();
    void writeFill();
    void writeGradient();
    void writeScroll();
    void writeEditBox();
    void writeBar();
    void writePager();

    void set(std::string_view key, const korvan::json::Value& value) { korvan::json::set(object, key, value); }
    void setColor(const std::string& color, const char* colorKey = "color", const char* opacityKey = "opacity");
    void setCapInsets(const std::string& picture);
    void setRectangle(const std::string& part, const std::string& rectangle, engine::Point origin);
    std::string takePicture(const char* ending = ".png");
    std::string findPicture(std::string name, const char* ending = ".png") const;
    std::string pathOf(const std::string& picture) const;
    std::string takeAlignment();
    double takeNumber(const char* option, const char* otherwise);
    engine::Size getSize() const { return size.value_or(parentSize); }

    const LayoutContext& context;
    const Scope& palette;
    NodeLine node;
    korvan::JsonPtr object = korvan::json::object();
    engine::Size parentSize;
    std::optional<engine::Size> size;
    std::optional<engine::Size> innerSize; // what the children see, where that isn't the size
    engine::Point anchor;
    engine::Point position;
};

}
