#pragma once

#include "game/ui/gesture/SwipeGestureRecognizer.h"

namespace korvan {

// The base of a layer whose pages are turned by swipes. The pages are its children, tagged with their numbers. The
// subclass hides and shows them: `show` sets `currentPage`, and clears `moving` once the page has appeared.
class HorizontalGestureLayer : public SwipeGestureRecognizer {
public:
    bool init() { return true; }

    virtual void showFirstView(int page) = 0;
    virtual void show(int page, bool isForward) = 0;
    virtual void hide(int page, bool isForward) = 0;
    virtual void exitAnimation(std::function<void()> onDone) = 0;
    virtual bool canMoveTo(bool previous) = 0;
    virtual void flickButtonStopAction() {}

    // False while a page turns, and ahead of page 0. A refusal by canMoveTo counts as handled.
    bool moveTo(bool previous);
    bool isMoving() const { return moving; }

    // Null before the first page is shown.
    engine::Node* getCurrentTargetLayer() const { return currentPage < 0 ? nullptr : getChildByTag(currentPage); }

    int getPageNum() const { return pageNum; }
    void setPageNum(int number) { pageNum = number; }

protected:
    HorizontalGestureLayer();

    bool moving = false;
    int currentPage = -1;

private:
    void didRecognizeGesture(const SwipeGesture& swipe);

    int pageNum = 0;
};

}
