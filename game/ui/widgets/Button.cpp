/*
 * A button that ignores touches for a while after a release and can be pressed by the visible
 * pixels of its picture alone. A release sets temporarilyDisabled and a scheduled call clears it;
 * the touch handlers ask isGuarded, which also heeds the switch for the prevention. The hit test
 * goes from the base class's bounds to a Shape, loaded when first needed and kept until the path
 * changes.
 */
#include "game/ui/widgets/Button.h"

#include "engine/graphics/Image.h"

namespace korvan {

using namespace engine;

namespace {
constexpr float GUARD_SECONDS = 1;
}

struct Button::Shape {
    std::optional<Image> picture;

    // `share` runs from (0, 0) at the bottom left to (1, 1). Without a picture, everything counts.
    bool covers(Point share) const
    {
        if (!picture)
            return true;
        // Rows count from the top but shares from the bottom, hence the flip: in a picture of 100
        // by 40, the share (0.25, 0.75) is column 25, row 10.
        int column = static_cast<int>(share.x * static_cast<float>(picture->getWidth()));
        int row = static_cast<int>((1 - share.y) * static_cast<float>(picture->getHeight()));
        return picture->getPixel(column, row).a != 0;
    }
};

Ref<Button> Button::create(Ref<NineSliceSprite> background)
{
    auto button = make<Button>();
    if (background)
        button->setBackground(ControlState::Normal, std::move(background));
    return button;
}

Button::~Button() = default;

void Button::disableButtonForWhile()
{
    temporarilyDisabled = true;
    scheduleOnce("updateTemporaryDisabled", GUARD_SECONDS, [this] { temporarilyDisabled = false; });
}

void Button::setBackgroundNormalSpritePath(const std::string& path)
{
    backgroundNormalSpritePath = path;
    shape = nullptr;
}

bool Button::isTouchInside(const Touch& touch) const
{
    if (!ControlButton::isTouchInside(touch))
        return false;
    Size size = getContentSize();
    // The check for an empty size also keeps the division below from dividing by zero.
    if (!customTouchInside || backgroundNormalSpritePath.empty() || size.isEmpty())
        return true;

    // The shape is kept even if it holds no picture, so a failed load isn't repeated at each
    // touch; the whole button counts then.
    if (!shape)
        shape = std::make_shared<Shape>(Image::load(backgroundNormalSpritePath));
    Point place = convertToNodeSpace(touch.location);
    return shape->covers({ place.x / size.width, place.y / size.height });
}

void Button::setHighlighted(bool highlight)
{
    bool applied = highlightFilter ? highlightFilter(this, highlight) : highlight;
    ControlButton::setHighlighted(applied);
    if (onHighlightChanged)
        onHighlightChanged(this, applied);
}

void Button::onEnter()
{
    ControlButton::onEnter();
    // A guard from before the button left the scene ends here, whatever became of its timer.
    temporarilyDisabled = false;
}

bool Button::onTouchBegan(const Touch& touch)
{
    return !isGuarded() && ControlButton::onTouchBegan(touch);
}

void Button::onTouchMoved(const Touch& touch)
{
    if (!isGuarded())
        ControlButton::onTouchMoved(touch);
}

void Button::onTouchEnded(const Touch& touch)
{
    // A touch may have begun before the guard went up. It is cancelled, not dropped, so that the
    // base class still learns of its end.
    if (isGuarded())
        return onTouchCancelled(touch);
    // The guard goes up first, so whatever the release sets off already finds the button guarded.
    disableButtonForWhile();
    ControlButton::onTouchEnded(touch);
}

}
