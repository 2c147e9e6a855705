#pragma once

#include "game/ui/scroll/ScrollViewBase.h"

namespace korvan {

// The horizontal scroll view. The scroll layer's x is 0 while the left end of the content shows, else negative.
class FastHorizontalScrollView : public ScrollViewBase {
public:
    // Told the scroll layer's x during drags and glides.
    using PositionCallback = std::function<void(float x)>;

    static engine::Ref<FastHorizontalScrollView> create() { return engine::make<FastHorizontalScrollView>(); }

    void scrollToCenter(float x, float width);
    void stopScrollAction() override;

    // The glide to `distance` further left, kept inside the range.
    engine::Ref<engine::Action> getScrollAction(float distance);

    float getLimitScrollPosX(float x) const;
    // Whether the layer has gone as far left, or right, as it can.
    bool isLeft() const { return getScrollLayer()->getPositionX() <= getLowestPosition().x; }
    bool isRight() const { return getScrollLayer()->getPositionX() >= 0; }

    // Whether the present touch is a drag and no longer a tap.
    bool getTouchMove() const { return touchMove; }

    const PositionCallback& getScrollPositionCallback() const { return scrollPositionCallback; }
    void setScrollPositionCallback(PositionCallback callback) { scrollPositionCallback = std::move(callback); }

    // With the limit on or the fling off, a drag can't pull the content past its ends.
    bool getLimitViewSize() const { return limitViewSize; }
    void setLimitViewSize(bool limit) { limitViewSize = limit; }
    bool getEnableFlickAction() const { return enableFlickAction; }
    void setEnableFlickAction(bool enable) { enableFlickAction = enable; }

private:
    bool canScroll() const { return getEnableScroll() && getLowestPosition().x <= 0; }
    void reportPosition();
    void onDragged(const engine::Touch& touch) override;
    void onReleased(engine::Point fling) override;

    PositionCallback scrollPositionCallback;
    bool touchMove = false;
    bool limitViewSize = false;
    bool enableFlickAction = true;
};

}
