#pragma once

#include "engine/actions/Action.h"
#include "engine/graphics/nodes/ClipBoxNode.h"
#include "engine/graphics/nodes/ColorLayer.h"

namespace korvan {

// What the vertical and the horizontal scroll view share: a window onto a layer that follows one finger.
// Content goes into the scroll layer, whose origin is the content's bottom left corner.
class ScrollViewBase : public engine::ClipBoxNode {
public:
    engine::Layer* getScrollLayer() const { return scrollLayer; }
    engine::Layer* getBackgroundLayer() const { return backgroundLayer; }

    engine::Size getScrollSize() const { return scrollLayer->getContentSize(); }
    virtual void setScrollSize(engine::Size size) { scrollLayer->setContentSize(size); }

    bool getEnableScroll() const { return enableScroll; }
    void setEnableScroll(bool enable) { enableScroll = enable; }

    // In world coordinates.
    engine::Rect getViewRect() const { return { convertToWorldSpace({}), getContentSize() }; }

    // Moves the scroll layer to a position, at once or gliding. The callback follows only a glide.
    void scrollToPoint(engine::Point position, bool animated, float seconds = 1, std::function<void()> onArrived = {});
    virtual void stopScrollAction() = 0;

    // The finger that is down moves the view no further: something else has taken it over.
    void yieldTouch() { touching = false; }

    // Until its glide has all but ended.
    bool isRushing() const override;

    void setContentSize(engine::Size size) override;
    void onEnter() override;

protected:
    static constexpr int SCROLL_ACTION = 1;
    static constexpr float GLIDE_SECONDS = 0.8f;

    ScrollViewBase();

    virtual bool acceptsTouch(const engine::Touch&) { return true; }
    virtual void onDragged(const engine::Touch& touch) = 0;
    // `fling` is how much further the finger's speed would carry the layer; a cancelled touch has none.
    virtual void onReleased(engine::Point fling) = 0;

    // Where the finger would have the scroll layer.
    engine::Point getDraggedPosition(const engine::Touch& touch) const;
    // The lowest position of the scroll layer; the highest is (0, 0).
    engine::Point getLowestPosition() const;
    engine::Ref<engine::Action> glideTo(engine::Point position);
    // Whether a glide was running.
    bool stopGlide();

private:
    bool beginTouch(const engine::Touch& touch);
    void endTouch(engine::Point lastWay);

    engine::Ref<engine::Layer> backgroundLayer = engine::ColorLayer::create();
    engine::Ref<engine::Layer> scrollLayer = engine::ColorLayer::create();
    engine::Point scrollLayerStartPosition;
    engine::Point glideEnd;
    bool enableScroll = true;
    bool touching = false;
};

}
