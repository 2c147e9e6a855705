/*
 * Compiles a line and the lines below it into the JSON object of a node. Each line gets a compiler
 * of its own, whose members hold the size, anchor and position while the steps of run work on
 * them: place computes them, the writer of the kind adds its fields and may correct them, and the
 * children are compiled last, against the size that results. Options are taken as they are read,
 * so those left over are errors.
 */
#include "content/builder/layouts/NodeCompiler.h"

#include <fmt/core.h>

#include <algorithm>
#include <cmath>

namespace content {

using namespace korvan;
using engine::Point;
using engine::Size;

namespace {

constexpr int NO_TAG = -1;

// What the loader does to labels.
constexpr double FONT_BASE_SIZE = 38;
// This is 8 at the base size; writeLabel scales it with the font.
constexpr double UI_FONT_DROP = (54 - FONT_BASE_SIZE) / 2;
constexpr double TRUE_TYPE_LIFT = 0.1;
const std::set<std::string> TINTED_FONTS = { "UI", "UI_Stroke", "Map", "Map_Stroke" };
// Among the bitmap fonts only these take a size; for another one the option is left over and
// refused.
const std::map<std::string, double> SIZE_OF_SCALED_FONTS = {
    { "UI", FONT_BASE_SIZE },
    { "UI_Stroke", FONT_BASE_SIZE },
    { "Map", FONT_BASE_SIZE },
    { "Map_Stroke", FONT_BASE_SIZE },
    { "UI_Stroke_Unit_Thumbnail", FONT_BASE_SIZE },
    { "num02", 48 },
    { "num03", 128 },
    { "num04", 44 },
};

JsonPtr toJson(Point point)
{
    return json::object({ { "x", point.x }, { "y", point.y } });
}

JsonPtr toJson(Size size)
{
    return json::object({ { "width", size.width }, { "height", size.height } });
}

JsonPtr toJson(engine::Rgba color)
{
    return json::object({ { "r", color.r }, { "g", color.g }, { "b", color.b } });
}

template <class Pair>
Pair pairAt(const std::vector<double>& numbers, size_t index = 0)
{
    return { static_cast<float>(numbers[index]), static_cast<float>(numbers[index + 1]) };
}

}

struct NodeCompiler::Kind {
    enum Placing {
        ByCentre,
        ByCorner,
        AlwaysByCorner, // the node ignores its anchor, so another one is worked into its position
    };

    std::string_view name;
    const char* className;
    Placing placing;
    void (NodeCompiler::*write)();
};

JsonPtr NodeCompiler::compile(const Line& line, Size parentSize, const LayoutContext& context)
{
    JsonPtr object;
    line.blame([&] { object = NodeCompiler(line, parentSize, context).run(); });
    return object;
}

NodeCompiler::NodeCompiler(const Line& line, Size parentSize, const LayoutContext& context)
    : context(context)
    , palette(context.painter.getPalette())
    , node(line, context.styles)
    , parentSize(parentSize)
{
}

JsonPtr NodeCompiler::run()
{
    static constexpr Kind KINDS[] = {
        { "node", "Node", Kind::ByCorner, &NodeCompiler::writeNode },
        { "layer", "Layer", Kind::AlwaysByCorner, &NodeCompiler::writeNode },
        { "sprite", "Sprite", Kind::ByCentre, &NodeCompiler::writeSprite },
        { "panel", "Scale9Sprite", Kind::ByCentre, &NodeCompiler::writePanel },
        { "label", "LabelBMFont", Kind::ByCentre, &NodeCompiler::writeLabel },
        { "ttf", "LabelTTF", Kind::ByCentre, &NodeCompiler::writeTrueTypeLabel },
        { "button", "ControlButton", Kind::ByCentre, &NodeCompiler::writeButton },
        { "fill", "LayerColor", Kind::AlwaysByCorner, &NodeCompiler::writeFill },
        { "gradient", "LayerGradient", Kind::AlwaysByCorner, &NodeCompiler::writeGradient },
        { "scroll", "ScrollView", Kind::AlwaysByCorner, &NodeCompiler::writeScroll },
        { "edit", "EditBox", Kind::ByCentre, &NodeCompiler::writeEditBox },
        { "bar", "ProgressBar", Kind::ByCentre, &NodeCompiler::writeBar },
        { "pager", "CyclicHorizontalScroll", Kind::AlwaysByCorner, &NodeCompiler::writePager },
    };
    const Kind* kind = std::ranges::find(KINDS, node.kind, &Kind::name);
    if (kind == std::end(KINDS))
        throw std::runtime_error(node.kind + " is no kind of node and no style");

    const auto tag = node.options.take("tag");
    set("class", kind->className);
    set("tag", tag ? std::lround(palette.number(*tag)) : NO_TAG);
    set("z", std::lround(takeNumber("z", "0")));
    // The writers need the size, anchor and position that place finds. Position and anchor go out
    // only after the writer, because a label moves its position.
    place(*kind);
    (this->*kind->write)();
    set("position", toJson(position));
    set("anchor_point", toJson(anchor));
    // Each kind has taken its own options by now, and takePicture has emptied the drawing, so
    // anything left doesn't suit this kind.
    node.options.refuseTheRest();
    if (!node.drawing.empty())
        throw std::runtime_error("a " + node.kind + " shows no drawing");

    const JsonPtr children = json::array();
    // A sprite of a 200x100 picture with an extent of 400x200 still places its children within
    // 200x100, so a centred child goes to 100,50. This loop follows the writer, since a button
    // adds its caption to the children.
    for (const Line& child : node.children)
        json::append(children, compile(child, innerSize.value_or(getSize()), context));
    if (!node.children.empty())
        set("childs", children);
    return object;
}

// Without a position, a node's anchor lies on the same point of its parent: centre on centre, corner on corner.
void NodeCompiler::place(const Kind& kind)
{
    const std::vector<double> parent{ parentSize.width, parentSize.height };
    // Without an extent the size stays unset, and a writer may take the picture's instead.
    if (const auto extent = node.options.take("extent"))
        size = pairAt<Size>(palette.numbers(*extent, parent, 'x'));

    const std::string anchorName =
        node.options.take("anchor", kind.placing == Kind::ByCentre ? "center" : "bottomleft");
    anchor = pairAt<Point>(palette.numbers(spellOutAnchor(anchorName), { 1, 1 }));
    position = { anchor.x * parentSize.width, anchor.y * parentSize.height };
    if (const auto at = node.options.take("at"))
        position = pairAt<Point>(palette.numbers(*at, parent));

    if (kind.placing == Kind::AlwaysByCorner) {
        // A fill of 100x40 with its centre at 200,100 gets the position 150,80 and the anchor 0,0.
        position = position - Point{ anchor.x * getSize().width, anchor.y * getSize().height };
        anchor = {};
    }
}

void NodeCompiler::writeNode()
{
    if (size)
        set("size", toJson(*size));
}

void NodeCompiler::writeSprite()
{
    set("image", takePicture());
    setColor(node.options.take("color", "white"));
    writeNode();
}

void NodeCompiler::writePanel()
{
    // A panel stretches its picture, so its size is settled before takePicture puts the picture's
    // into innerSize. That one is dropped again to place the children within the stretched panel.
    size = getSize();
    const std::string picture = takePicture();
    innerSize.reset();
    set("image", picture);
    setCapInsets(picture);
    setColor(node.options.take("color", "white"));
    writeNode();
}

void NodeCompiler::writeLabel()
{
    const std::string font = node.options.take("font", "UI");
    if (!context.build.has("fonts/" + font + ".fnt"))
        throw std::runtime_error("there is no font " + font);
    set("font", font + ".fnt");
    set("text", node.options.take("text", ""));
    set("alignment", json::object({ { "horizontal", takeAlignment() } }));
    // In the other fonts a color option isn't taken and so is refused.
    setColor(TINTED_FONTS.contains(font) ? node.options.take("color", font == "UI" ? "ink" : "white") : "white");

    double scale = 1;
    if (const auto scaled = SIZE_OF_SCALED_FONTS.find(font); scaled != SIZE_OF_SCALED_FONTS.end()) {
        const double points = takeNumber("size", "24");
        set("font_size", points);
        // UI at size 19 has the scale 0.5: it moves up by 4, and a width of 200 is written as 400,
        // because the dimension is given before scaling.
        scale = points / scaled->second;
    }
    if (font == "UI" || font == "UI_Stroke")
        position.y += static_cast<float>(UI_FONT_DROP * scale);
    if (const auto width = node.options.take("width"))
        set("dimension", json::object({ { "width", palette.number(*width, parentSize.width) / scale } }));
}

void NodeCompiler::writeTrueTypeLabel()
{
    const double points = std::floor(takeNumber("size", "24"));
    set("font", node.options.take("font", "Arial"));
    set("font_size", points);
    set("text", node.options.take("text", ""));
    set("alignment", json::object({ { "horizontal", takeAlignment() }, { "vertical", "top" } }));
    setColor(node.options.take("color", "ink"));
    position.y -= static_cast<float>(points * TRUE_TYPE_LIFT);
}

void NodeCompiler::writeButton()
{
    constexpr std::string_view NORMAL = ".normal.png";
    const std::string normal = takePicture(NORMAL.data());
    // Without an extent the button takes its picture's size. innerSize is cleared so that the
    // caption lies within the button and not within the picture's pixels.
    size = size ? size : innerSize;
    innerSize.reset();

    const JsonPtr pictures = json::object({ { "normal", normal } });
    for (const char* state : { "selected", "highlighted", "disabled" }) {
        // From "ok.normal.png" comes "ok.selected.png". A picture without that ending keeps its
        // whole name in front of the state.
        const std::string sibling = fmt::format("{}.{}.png", normal.substr(0, normal.rfind(NORMAL)), state);
        const auto given = node.options.take(state);
        // A state named on the line must have its picture, a sibling is used if it exists, and
        // "none" leaves the state out even then.
        if (given == "none")
            continue;
        if (given)
            json::set(pictures, state, findPicture(*given));
        else if (context.build.has(pathOf(sibling)))
            json::set(pictures, state, sibling);
    }
    set("image", pictures);
    set("opacity", std::lround(takeNumber("opacity", "255")));
    writeNode();

    // The caption is a label among the button's children.
    Line caption{ node.line.place, "label color=white" };
    // These options belong to the label, so they pass into its line; "caption" becomes its tag,
    // since "tag" is the button's own. With size=30 and caption=5 the line is "label color=white
    // size=30 tag=5".
    for (const std::string option : { "font", "size", "color", "caption" }) {
        if (const auto value = node.options.take(option))
            caption.text += fmt::format(" {}={}", option == "caption" ? "tag" : option, *value);
    }
    if (const auto text = node.options.take("text")) {
        // Quoting keeps a text with blanks one word. Without a text there is no caption.
        caption.text += fmt::format(" {:?}", *text);
        node.children.push_back(caption);
    }
}

void NodeCompiler::writeFill()
{
    setColor(node.options.take("color", "white"));
    set("size", toJson(getSize()));
}

void NodeCompiler::writeGradient()
{
    setColor(node.options.take("color", "white"), "start_color", "start_opacity");
    setColor(node.options.take("to", "white/0"), "end_color", "end_opacity");
    set("size", toJson(getSize()));
}

void NodeCompiler::writeScroll()
{
    setColor(node.options.take("color", "white/0"));
    setColor(node.options.take("padding", "white/0"), "padding_color", "padding_opacity");
    set("size", toJson(getSize()));
    if (const auto bar = node.options.take("bar"))
        setRectangle("bar", *bar, {});
}

void NodeCompiler::writeEditBox()
{
    // The image that this writes as a plain string is wrapped into an object below.
    writePanel();
    set("image", json::object({ { "normal", json_object_get(object.get(), "image") } }));
    set("text", node.options.take("text", ""));
    set("placeholder", node.options.take("placeholder", ""));
    set("font_color", toJson(palette.color(node.options.take("textColor", "ink"))));
    set("placeholder_font_color", toJson(palette.color("mist")));
    set("font_size", json::object({ { "normal", std::lround(takeNumber("size", "24")) } }));
}

void NodeCompiler::writeBar()
{
    set("foreground", takePicture());
    if (const auto follow = node.options.take("follow"))
        set("follow", findPicture(*follow));
    writeNode();
}

void NodeCompiler::writePager()
{
    set("size", toJson(getSize()));
    // The dots are placed in the coordinates of the parent: in a pager at 100,50, dots at 10,5 go
    // to 110,55. The bar of a scroll view counts from the view's own corner instead.
    if (const auto dots = node.options.take("dots"))
        setRectangle("pager", *dots, position);
}

void NodeCompiler::setColor(const std::string& color, const char* colorKey, const char* opacityKey)
{
    const engine::Rgba value = palette.color(color);
    // The option is named like the key it fills and wins over the colour's own alpha.
    const auto opacity = node.options.take(opacityKey);
    set(colorKey, toJson(value));
    set(opacityKey, opacity ? std::lround(palette.number(*opacity, 255)) : value.a);
}

// A shared picture brings its insets along, in a file of their own.
void NodeCompiler::setCapInsets(const std::string& picture)
{
    // A cap option for a shared picture isn't taken and so is refused.
    const auto margins = picture.starts_with("common_") ? std::nullopt : node.options.take("cap");
    if (!margins)
        return;
    // The margins are measured on the picture's own pixels, not on the stretched size.
    const auto [x, y, width, height] = CapInsets::inside(context.painter.measure(pathOf(picture)), *margins);
    set("cap_insets", json::object({ { "x", x }, { "y", y }, { "width", width }, { "height", height } }));
}

void NodeCompiler::setRectangle(const std::string& part, const std::string& rectangle, Point origin)
{
    const auto [width, height] = getSize();
    // The size is passed twice, for the corner and for the extent.
    const auto numbers = palette.numbers(rectangle, { width, height, width, height });
    set(part + "_position", toJson(origin + pairAt<Point>(numbers)));
    set(part + "_size", toJson(pairAt<Size>(numbers, 2)));
}

// The picture that the line names, or draws after its "=". An unnamed drawing is named after what it shows.
std::string NodeCompiler::takePicture(const char* ending)
{
    auto name = node.options.take("image");
    // Taking the drawing out of the node tells run that it has been shown.
    if (const Drawing drawing = std::exchange(node.drawing, {}); !drawing.empty()) {
        const PixelSize pixels{ static_cast<int>(getSize().width), static_cast<int>(getSize().height) };
        // A name that starts with "common_" gives way to one made from the drawing, since pathOf
        // would put it into the shared folder.
        const bool isNamed = name && !name->starts_with("common_");
        if (!isNamed)
            name = nameAfter(drawing, pixels);

        const std::string path = pathOf(name->ends_with(".png") ? *name : *name + ending);
        // The same drawing at the same size has the same name, so a second use finds the file of
        // the first.
        const bool isDrawnAlready = !isNamed && context.build.has(path);
        // This holds only for a name that got the button's ending; then the pictures of its states
        // are painted together.
        if (!isDrawnAlready && path == pathOf(*name) + ".normal.png")
            context.painter.paintButton(pathOf(*name), pixels, drawing, node.line);
        else if (!isDrawnAlready)
            context.painter.paint(path, pixels, drawing, node.line);
    }
    if (!name)
        throw std::runtime_error("a " + node.kind + " needs a picture, or a drawing after a lone =");

    const std::string picture = findPicture(*name, ending);
    const auto [width, height] = context.painter.measure(pathOf(picture));
    innerSize = Size{ static_cast<float>(width), static_cast<float>(height) };
    return picture;
}

std::string NodeCompiler::findPicture(std::string name, const char* ending) const
{
    // The name as it stands wins, then the one with the ending, then the plain PNG.
    for (const std::string& candidate : { name, name + ending, name + ".png" }) {
        if (context.build.has(pathOf(candidate)))
            return candidate;
    }
    throw std::runtime_error("there is no picture " + pathOf(name));
}

std::string NodeCompiler::pathOf(const std::string& picture) const
{
    return (picture.starts_with("common_") ? "common/image" : context.folder) + "/" + picture;
}

// Lines gather on the side of the anchor, unless the label says otherwise.
std::string NodeCompiler::takeAlignment()
{
    // This needs the anchor that place has set.
    return node.options.take("align", anchor.x == 0 ? "left" : anchor.x == 1 ? "right" : "center");
}

double NodeCompiler::takeNumber(const char* option, const char* otherwise)
{
    return palette.number(node.options.take(option, otherwise));
}

}
