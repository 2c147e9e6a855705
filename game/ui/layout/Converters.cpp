/*
 * Turns one object of a layout file into an engine node. A table leads from the object's class to
 * a converter, which builds the node, reads the settings of that class and finds pictures through
 * the loader's path rules. The loader then sets tag, z, position and anchor and adds the children,
 * so a converter has to return its outermost node. Missing settings and pictures give defaults and
 * empty pictures rather than failing the layout.
 */
#include "game/ui/layout/Converters.h"

#include "engine/controls/EditBox.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "engine/graphics/nodes/GradientLayer.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/ui/scroll/PagerNode.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/ui/widgets/Button.h"
#include "game/ui/widgets/ProgressBarNode.h"

namespace korvan {

using namespace engine;

namespace {

// Inside the containers of scroll views, each is both tag and z.
constexpr int SCROLL = 1;
constexpr int INDICATOR = 2;

std::string resolve(std::string_view name, const LayoutContext& context)
{
    return LayoutLoader::getFilePath(context.token, name, context.directory);
}

// Empty, so that the tree keeps its tags, when the picture is missing.
template <class Picture>
Ref<Picture> pictureAt(const std::string& path)
{
    Ref<Picture> picture = path.empty() ? nullptr : Picture::create(path);
    return picture ? picture : Picture::create();
}

// Shared pictures keep their insets in a file beside them: "common_frame.png" takes them from
// "common_frame.cap.txt", and the object's own "cap_insets" is ignored. An incomplete rectangle
// gives nothing, and the sprite keeps the insets it was made with.
std::optional<Rect> capInsetsOf(std::string_view name, LayoutObject source, const LayoutContext& context)
{
    if (!name.starts_with("common_"))
        return source["cap_insets"].asRect();
    std::string capFile = std::string(name.substr(0, name.rfind(".png"))) + ".cap.txt";
    // The parsed file is held until asRect has copied its numbers, since a LayoutObject only
    // points into it.
    return LayoutObject{ LayoutLoader::getInstance()->readJson(resolve(capFile, context)).get() }.asRect();
}

Ref<NineSliceSprite> nineSliceOf(std::string_view name, LayoutObject source, const LayoutContext& context)
{
    auto sprite = pictureAt<NineSliceSprite>(resolve(name, context));
    if (auto insets = capInsetsOf(name, source, context))
        sprite->setCapInsets(*insets);
    return sprite;
}

// Without an "opacity" the node becomes fully transparent, while without a whole "color" it keeps
// its own.
void tint(Node& node, LayoutObject source)
{
    node.setOpacity(source.opacity());
    if (auto color = source.color())
        node.setColor(*color);
}

// Stretches by scaling: a 200 by 50 picture with a "size" of 100 by 100 gets the scales 0.5 and 2.
// A node that is itself empty is left alone, as there is nothing to divide by.
void scaleToSize(Node& node, LayoutObject source)
{
    Size own = node.getContentSize();
    if (auto size = source.size(); size && !own.isEmpty())
        node.setScale(size->width / own.width, size->height / own.height);
}

Ref<Node> makeContainer()
{
    auto container = Node::create();
    container->setCascadeOpacityEnabled(true);
    return container;
}

Ref<Node> convertToPlainNode(LayoutObject source, const LayoutContext& context)
{
    // loadFromJson casts the root to LayoutLoaderNode, so a root has to be made here. One whose
    // class is in the table fails that cast and is replaced with an empty layout.
    Ref<Node> node = context.isRoot ? Ref<Node>(LayoutLoaderNode::create()) : Node::create();
    node->setCascadeOpacityEnabled(true);
    node->setContentSize(source.size().value_or(Size()));
    return node;
}

Ref<Node> convertToLayer(LayoutObject, const LayoutContext&)
{
    return Layer::create();
}

Ref<Node> convertToSprite(LayoutObject source, const LayoutContext& context)
{
    auto sprite = pictureAt<Sprite>(resolve(source.text("image"), context));
    tint(*sprite, source);
    scaleToSize(*sprite, source);
    return sprite;
}

Ref<Node> convertToScale9Sprite(LayoutObject source, const LayoutContext& context)
{
    auto sprite = nineSliceOf(source.text("image"), source, context);
    tint(*sprite, source);
    // The preferred size stretches the middle and keeps the corners as drawn, which scaling
    // wouldn't.
    if (auto size = source.size())
        sprite->setPreferredSize(*size);
    return sprite;
}

Ref<Node> convertToControlButton(LayoutObject source, const LayoutContext& context)
{
    constexpr std::pair<const char*, ControlState> STATES[] = {
        { "normal", ControlState::Normal },
        { "selected", ControlState::Selected },
        { "highlighted", ControlState::Highlighted },
        { "disabled", ControlState::Disabled },
    };

    auto button = Button::create();
    for (auto [key, state] : STATES) {
        std::string_view image = source["image"].text(key);
        // A button without a highlighted picture shows the selected one instead.
        if (image.empty() && state == ControlState::Highlighted)
            image = source["image"].text("selected");
        // A state without a path gets no background, not even an empty one, but its title is still
        // set.
        if (std::string path = resolve(image, context); !path.empty()) {
            button->setBackground(state, pictureAt<NineSliceSprite>(path));
            if (state == ControlState::Normal)
                button->setBackgroundNormalSpritePath(path);
        }
        if (std::string_view title = source["text"].text(key); !title.empty())
            button->setTitle(state, std::string(title));
    }
    if (auto size = source.size())
        button->setPreferredSize(*size);
    button->setOpacity(source.opacity());
    return button;
}

// The opacity goes into the colour's alpha, so without an "opacity" the layer is fully
// transparent.
Ref<Node> convertToLayerColor(LayoutObject source, const LayoutContext&)
{
    return ColorLayer::create(
        withAlpha(source.color().value_or(Color::WHITE), source.opacity()), source.size().value_or(Size()));
}

Ref<Node> convertToLayerGradient(LayoutObject source, const LayoutContext&)
{
    auto layer = GradientLayer::create(
        withAlpha(source.color("start_color").value_or(Color::WHITE), source.opacity("start_opacity")),
        withAlpha(source.color("end_color").value_or(Color::WHITE), source.opacity("end_opacity")));
    scaleToSize(*layer, source);
    return layer;
}

// The loader places the container, not the view, so the view gets a zero anchor to start at the
// container's origin. Within the container it has the tag SCROLL. "color" and "opacity" go to the
// scrolled layer, the padding ones to the background.
Ref<Node> convertToFastScrollView(LayoutObject source, const LayoutContext& context)
{
    auto view = FastScrollView::create();
    view->setAnchorPoint({});
    view->setContentSize(source.size().value_or(Size()));
    tint(*view->getScrollLayer(), source);
    view->getBackgroundLayer()->setColor(source.color("padding_color").value_or(Color::WHITE));
    view->getBackgroundLayer()->setOpacity(source.opacity("padding_opacity"));

    auto container = makeContainer();
    container->addChild(view, SCROLL, SCROLL);
    // Both groups have to be there for a bar, but an incomplete one just counts as zero.
    if (source["bar_size"] && source["bar_position"]) {
        auto bar = VerticalScrollBar::create(context.token, view);
        bar->setBarRect({ source.point("bar_position").value_or(Point()), source.size("bar_size").value_or(Size()) });
        container->addChild(bar, INDICATOR, INDICATOR);
    }
    return container;
}

Ref<Node> convertToCyclicHorizontalScroll(LayoutObject source, const LayoutContext& context)
{
    auto scroll = CyclicHorizontalScroll::create();
    if (auto size = source.size()) {
        scroll->setVisibleSize(*size);
        scroll->setAnchorPoint({});
    }

    auto container = makeContainer();
    container->addChild(scroll, SCROLL, SCROLL);
    if (!source["pager_size"] || !source["pager_position"])
        return container;

    auto pager = PagerNode::create(context.token);
    pager->setCyclicHorizontalScroll(scroll);
    pager->setCascadeOpacityEnabled(true);
    // The layout gives the pager's place in the coordinates of the container's parent, but the
    // pager is a child of the container, which the loader puts at "position". So (320, 40) with a
    // "position" of (120, 100) becomes (200, -60).
    if (auto inParent = source.point("pager_position"), origin = source.point("position"); inParent && origin)
        pager->setPosition(*inParent - *origin);
    if (auto size = source.size("pager_size"))
        pager->setPagerSize(*size);
    container->addChild(pager, INDICATOR, INDICATOR);
    return container;
}

Ref<Node> convertToEditBox(LayoutObject source, const LayoutContext& context)
{
    auto box =
        EditBox::create(source.size().value_or(Size()), nineSliceOf(source["image"].text("normal"), source, context));
    box->setText(std::string(source.text("text")));
    box->setPlaceholder(std::string(source.text("placeholder")));
    if (auto color = source.color("font_color"))
        box->setFontColor(*color);
    if (auto color = source.color("placeholder_font_color"))
        box->setPlaceholderColor(*color);
    // Only a whole number counts: 24.5 reads as 0 here, and the box keeps its own font size.
    if (int size = source["font_size"].integer("normal"); size > 0)
        box->setFontSize(static_cast<float>(size));
    return box;
}

Ref<Node> convertToProgressBarNode(LayoutObject source, const LayoutContext& context)
{
    auto bar = ProgressBarNode::create();
    bar->setForegroundSprite(pictureAt<Sprite>(resolve(source.text("foreground"), context)));
    // The follow-up sprite stays unset without a name, whereas the foreground is set even when its
    // picture is missing.
    if (std::string_view follow = source.text("follow"); !follow.empty())
        bar->setFollowupSprite(pictureAt<Sprite>(resolve(follow, context)));
    scaleToSize(*bar, source);
    return bar;
}

struct NodeClass {
    std::string_view name;
    Ref<Node> (*convert)(LayoutObject, const LayoutContext&);
};

constexpr NodeClass NODE_CLASSES[] = {
    { "Sprite", convertToSprite },
    { "LabelBMFont", convertToBMFLabel },
    { "Scale9Sprite", convertToScale9Sprite },
    { "ControlButton", convertToControlButton },
    { "LabelTTF", convertToTTFLabel },
    { "Layer", convertToLayer },
    { "LayerColor", convertToLayerColor },
    { "LayerGradient", convertToLayerGradient },
    { "ScrollView", convertToFastScrollView },
    { "CyclicHorizontalScroll", convertToCyclicHorizontalScroll },
    { "EditBox", convertToEditBox },
    { "ProgressBar", convertToProgressBarNode },
};

}

Ref<Node> convert(LayoutObject source, const LayoutContext& context)
{
    // An unknown class gives a plain node, under which the loader still builds the children, so it
    // loses its own look but not its subtree.
    auto* known = std::ranges::find(NODE_CLASSES, source.text("class"), &NodeClass::name);
    return known == std::end(NODE_CLASSES) ? convertToPlainNode(source, context) : known->convert(source, context);
}

}
