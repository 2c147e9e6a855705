#pragma once

#include "game/ui/scroll/ScrollViewBase.h"

namespace korvan {

// The vertical scroll view: it can be pulled past its ends, is flung, and springs back.
// The scroll layer's y is lowest, and negative, while the top of the content shows.
class FastScrollView : public ScrollViewBase {
public:
    // Told true while a drag moves, false when a glide ends or is stopped.
    using MoveCallback = std::function<void(bool isMoving)>;
    using HeightCallback = std::function<void(float height)>;

    static engine::Ref<FastScrollView> create() { return engine::make<FastScrollView>(); }

    void setScrollSize(engine::Size size) override;
    // Told the height of the content whenever it is set. The scroll bar beside the view listens here.
    void setHeightCallback(HeightCallback callback) { heightCallback = std::move(callback); }

    void scrollToTop();
    void stopScrollAction() override;

    // The glide to `distance` further, kept inside the range.
    engine::Ref<engine::Action> getScrollAction(float distance);

    // Where the layer was when a glide was last stopped, or after scrollToTop.
    engine::Point getCurrentScrollPosition() const { return currentScrollPosition; }

    const MoveCallback& getMoveCallback() const { return moveCallback; }
    void setMoveCallback(MoveCallback callback) { moveCallback = std::move(callback); }

    // Touches that begin in this rectangle, in view coordinates, are left to the scroll bar.
    const engine::Rect& getScrollBarRect() const { return scrollBarRect; }
    void setScrollBarRect(const engine::Rect& rect) { scrollBarRect = rect; }

    bool getIsIgnoreTouch() const { return isIgnoreTouch; }
    void setIsIgnoreTouch(bool ignore) { isIgnoreTouch = ignore; }

private:
    bool canScroll() const { return getEnableScroll() && getLowestPosition().y < 0; }
    bool acceptsTouch(const engine::Touch& touch) override;
    void onDragged(const engine::Touch& touch) override;
    void onReleased(engine::Point fling) override;

    MoveCallback moveCallback;
    HeightCallback heightCallback;
    engine::Rect scrollBarRect;
    engine::Point currentScrollPosition;
    bool isIgnoreTouch = false;
};

}
