/*
 * Draws a push button from the current state and turns the touches that Control lets through into
 * events. Changes of state, title, background or preferred size end in `layOut`, which picks the
 * title and background and sizes everything anew. `setHighlighted` also starts the zoom, which
 * runs as a scheduled function and returns to the scale remembered in `unzoomedScale`. The touch
 * methods update the highlight before they send their event, so handlers see the new state.
 */
#include "engine/controls/ControlButton.h"

#include "engine/actions/Actions.h"

namespace engine {

namespace {
constexpr int BACKGROUND_Z = -1; // behind what users add, even when it is replaced later
constexpr int TITLE_Z = 1;
constexpr float TITLE_FONT_SIZE = 24;
constexpr Size TITLE_MARGINS{ 24, 8 };
constexpr std::string_view ZOOM = "zoom";
constexpr float ZOOM_SECONDS = 0.05f;
constexpr float ZOOM_RATIO = 1.1f;
}

Ref<ControlButton> ControlButton::create(Ref<NineSliceSprite> background)
{
    auto button = make<ControlButton>();
    button->setBackground(ControlState::Normal, std::move(background));
    return button;
}

void ControlButton::setBackground(ControlState state, Ref<NineSliceSprite> background)
{
    // One sprite may serve several states, so the old one leaves the tree only when no slot holds
    // it any more.
    Ref<NineSliceSprite> old = std::exchange(backgrounds[static_cast<int>(state)], background);
    if (std::ranges::find(backgrounds, old) == backgrounds.end())
        removeChild(old);
    // Taken before `layOut` stretches the sprite to the button's size; afterwards its natural size
    // could no longer be read from it.
    if (state == ControlState::Normal)
        normalBackgroundSize = background ? background->getContentSize() : Size();
    addChild(background, BACKGROUND_Z);
    layOut();
}

void ControlButton::setTitle(ControlState state, const std::string& title)
{
    titles[static_cast<int>(state)] = title;
    // The label is made with the first title that isn't empty. It stays when the titles are
    // emptied later.
    if (!titleLabel && !title.empty()) {
        titleLabel = Label::create();
        titleLabel->setTrueTypeFont("System", TITLE_FONT_SIZE);
        addChild(titleLabel, TITLE_Z);
    }
    layOut();
}

void ControlButton::setPreferredSize(Size size)
{
    preferredSize = size;
    layOut();
}

void ControlButton::layOut()
{
    // The order matters: the title's text decides the label's size, that may decide the button's
    // size, and the positions follow from it.
    ControlState state = getState();
    if (titleLabel)
        titleLabel->setString(getTitle(getTitle(state).empty() ? ControlState::Normal : state));

    Size size = preferredSize.isEmpty() ? getNaturalSize() : preferredSize;
    setContentSize(size);
    if (titleLabel)
        titleLabel->setPosition(size.center());

    NineSliceSprite* shown = getBackground(getBackground(state) ? state : ControlState::Normal);
    // Hidden backgrounds are sized as well.
    for (NineSliceSprite* background : backgrounds) {
        if (!background)
            continue;
        background->setVisible(background == shown);
        background->setAnchorPoint(ANCHOR_CENTER);
        background->setContentSize(size);
        background->setPosition(size.center());
    }
}

Size ControlButton::getNaturalSize() const
{
    if (!titleLabel)
        return getBackground(ControlState::Normal) ? normalBackgroundSize : getContentSize();
    // The title needs its margins, but never shrinks the button below its background. A title of
    // 100 x 30 on a background of 120 x 40 gives 124 x 40.
    Size title = titleLabel->getContentSize();
    return { std::max(normalBackgroundSize.width, title.width + TITLE_MARGINS.width),
        std::max(normalBackgroundSize.height, title.height + TITLE_MARGINS.height) };
}

void ControlButton::setHighlighted(bool highlight)
{
    Control::setHighlighted(highlight);
    bool grows = highlight && zooms && isEnabled();
    // Kept only when none is remembered: a press while the button still shrinks would otherwise
    // take a scale in between for the normal one, and the button would grow with every quick tap.
    if (grows && !unzoomedScale)
        unzoomedScale = Point(getScaleX(), getScaleY());
    if (unzoomedScale)
        zoomTo(grows ? ZOOM_RATIO : 1);
}

// Not among the button's actions, or a handler that stops all of those would leave it enlarged.
void ControlButton::zoomTo(float ratio)
{
    // Counted from the remembered scale, not the present one: a button at scale 2 goes to 2.2 and
    // back to exactly 2.
    const Point scale = *unzoomedScale * ratio;
    const Ref<Action> zoom = actions::scaleTo(ZOOM_SECONDS, scale.x, scale.y);
    zoom->start(this);
    unschedule(ZOOM);
    scheduleEveryFrame(ZOOM, [this, zoom, ratio](float seconds) {
        zoom->step(seconds);
        if (!zoom->isDone())
            return;
        // Forgotten only when the shrinking is done, so that the next highlight reads the scale
        // afresh.
        if (ratio == 1)
            unzoomedScale.reset();
        unschedule(ZOOM);
    });
}

// A tap often takes the button off the stage before it has shrunk again.
void ControlButton::onExit()
{
    // Stopped first, or a later step would overwrite the scale that is put back here.
    unschedule(ZOOM);
    if (auto scale = std::exchange(unzoomedScale, std::nullopt))
        setScale(scale->x, scale->y);
    Control::onExit();
}

bool ControlButton::onTouchBegan(const Touch& touch)
{
    if (!Control::onTouchBegan(touch))
        return false;
    isFingerInside = true;
    setHighlighted(true);
    sendEvent(ControlEvent::TouchDown);
    return true;
}

void ControlButton::onTouchMoved(const Touch& touch)
{
    // Disabled during the press, it drops the highlight and sends no drag event.
    if (!isEnabled())
        return setHighlighted(false);

    bool isInside = isTouchInside(touch);
    // Compares with the previous move: the first move outside sends DragExit, those after it
    // DragOutside, and the one that returns DragEnter.
    if (std::exchange(isFingerInside, isInside) == isInside)
        return sendEvent(isInside ? ControlEvent::DragInside : ControlEvent::DragOutside);
    setHighlighted(isInside);
    sendEvent(isInside ? ControlEvent::DragEnter : ControlEvent::DragExit);
}

void ControlButton::onTouchEnded(const Touch& touch)
{
    if (!isEnabled() || !isVisibleInTree())
        return onTouchCancelled(touch);

    bool isInside = isTouchInside(touch);
    setHighlighted(false);
    // Comes last, since the handler may remove the button.
    sendEvent(isInside ? ControlEvent::TouchUpInside : ControlEvent::TouchUpOutside);
}

void ControlButton::onTouchCancelled(const Touch&)
{
    setHighlighted(false);
    sendEvent(ControlEvent::TouchCancel);
}

}
