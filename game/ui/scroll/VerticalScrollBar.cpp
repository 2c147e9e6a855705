/*
 * Draws a track and a knob that mirror a vertical scroll view, and moves the view when the knob is
 * dragged. The view's height callback leads to setScrollHeight, which builds the parts the first
 * time and sizes them. From then on update reads the layer's position every frame and places the
 * knob. Dragging doesn't move the knob itself: it scrolls the view, and the knob follows at the
 * next update.
 */
#include "game/ui/scroll/VerticalScrollBar.h"

#include "game/assets/AutoAsset.h"
#include "game/base/Resources.h"

namespace korvan {

using namespace engine;

namespace {

constexpr float SHORTEST_KNOB = 40;
constexpr float GRAB_MARGIN = 20;
constexpr int TRACK_Z = 50;
constexpr int KNOB_Z = 51;

Ref<NineSliceSprite> makePart(const AssetToken& token, Resources::Image image)
{
    auto part =
        NineSliceSprite::create(autoasset::AutoAsset::getInstance()->getAssetPath(token, Resources::getPath(image)));
    // An empty sprite stands in when the image gives none, so that the callers can use the part
    // without a check.
    if (!part)
        part = NineSliceSprite::create();
    part->setAnchorPoint({ 0.5, 0 });
    return part;
}

void setHeight(NineSliceSprite& part, float height)
{
    part.setPreferredSize({ part.getContentSize().width, height });
}

}

Ref<VerticalScrollBar> VerticalScrollBar::create(const AssetToken& token, FastScrollView* view)
{
    return make<VerticalScrollBar>(token, view);
}

Ref<VerticalScrollBar> VerticalScrollBar::create(const AssetToken& token, FastScrollView* view, float scrollHeight)
{
    auto bar = create(token, view);
    bar->setScrollHeight(scrollHeight);
    return bar;
}

void VerticalScrollBar::getRequiredAssets(AssetNames& files)
{
    files.insert(Resources::getPath(Resources::Image::ScrollBar01Bar));
    files.insert(Resources::getPath(Resources::Image::ScrollBar01Button));
}

VerticalScrollBar::VerticalScrollBar(AssetToken token, FastScrollView* view)
    : token(std::move(token))
    , scrollView(view)
    , barHeight(view ? view->getContentSize().height : 0)
{
    setCascadeOpacityEnabled(true);
    // The view holds one height callback, so a second bar on the same view would take this one's
    // place. The guard keeps the view from calling a bar that is gone.
    if (scrollView)
        scrollView->setHeightCallback(whileAlive(this, [this](float height) { setScrollHeight(height); }));
}

void VerticalScrollBar::setBarRect(const Rect& rect)
{
    // The knob takes up the new height at its next update, the track at the next setScrollHeight.
    barHeight = rect.size.height;
    setAnchorPoint({ 0.5, 0 });
    setPosition({ rect.center().x, rect.minY() });
}

void VerticalScrollBar::setScrollHeight(float height)
{
    scrollHeight = height;
    // Without a view the height is just stored, and no parts are built for update to work on.
    if (!scrollView)
        return;
    if (!scrollBarBg)
        build();
    setHeight(*scrollBarBg, barHeight);
    update(0);
}

float VerticalScrollBar::getScrollBarButtonHeight() const
{
    float viewHeight = scrollView ? scrollView->getContentSize().height : 0;
    // The knob's share of the bar is the window's share of the content: a window of 400 on content
    // of 1600 gives a knob of 100 on a bar of 400. Content that fits fills the bar.
    return scrollHeight > viewHeight ? viewHeight / scrollHeight * barHeight : barHeight;
}

void VerticalScrollBar::update(float)
{
    float height = getScrollBarButtonHeight();
    // The layer's y runs against the knob: in that example the top of the content has y at -1200
    // and the knob's bottom at 300, while y at 0 puts it at 0.
    float bottom = height < barHeight ? -barHeight / scrollHeight * scrollView->getScrollLayer()->getPositionY() : 0;

    // Pulled past an end, the knob is squeezed against it. One that is made longer than its share grows downwards.
    float top = std::min(bottom + height, barHeight);
    // Pulled 100 past the top, that knob would span 325 to 425 and is cut to 75. A share of 20
    // from 300 to 320 is drawn 40 high, from 280.
    float shown = std::min(std::max(top - std::max(bottom, 0.f), SHORTEST_KNOB), barHeight);
    setHeight(*scrollBarButton, shown);
    scrollBarButton->setPositionY(std::max(top - shown, 0.f));
}

void VerticalScrollBar::build()
{
    scrollBarBg = add(makePart(token, Resources::Image::ScrollBar01Bar), TRACK_Z);
    scrollBarButton = add(makePart(token, Resources::Image::ScrollBar01Button), KNOB_Z);
    // After the frame's actions, which glide the view.
    scheduleEveryFrame("knob", [this](float seconds) { update(seconds); }, Phase::Bindings);
    addListener({
        .onBegan = [this](const Touch& touch) { return grabsKnob(touch); },
        .onMoved = [this](const Touch& touch) { dragKnob(touch.getDelta().y); },
    });
}

bool VerticalScrollBar::grabsKnob(const Touch& touch) const
{
    Rect knob = scrollBarButton->getWorldBoundingBox();
    // The knob can be caught from a little outside its edges. One that fills the bar can't be
    // caught, as there is nothing to scroll.
    Rect reach{ knob.minX() - GRAB_MARGIN, knob.minY() - GRAB_MARGIN, knob.size.width + 2 * GRAB_MARGIN,
        knob.size.height + 2 * GRAB_MARGIN };
    return !isIgnoreTouch && isVisibleInTree() && getScrollBarButtonHeight() < barHeight
        && reach.contains(touch.location);
}

void VerticalScrollBar::dragKnob(float distance)
{
    Point position = scrollView->getScrollLayer()->getPosition();
    float lowest = scrollView->getContentSize().height - scrollHeight;
    // The finger's way is scaled up from bar to content and turned round: 10 up on a bar of 400
    // for content of 1600 lowers y by 40. Taking the minimum with 0 last keeps y from going above
    // 0 even when the content is shorter than the window.
    position.y = std::min(std::max(position.y - distance * scrollHeight / barHeight, lowest), 0.f);
    scrollView->yieldTouch(); // the knob's reach may overlap the view, which would pull the other way
    scrollView->scrollToPoint(position, false);
}

}
