#pragma once

#include "engine/scene/Window.h"
#include "game/ui/gesture/SwipeGestureRecognizer.h"

#include <map>

namespace korvan {

// A row of pages, one of them centred in a window: banners, decks, shop sets. It is dragged and swiped, and a page that
// leaves one end comes back at the other. The pages, numbered from 0, are laid out when the scene has entered; who
// adds or replaces some later calls setUpNodes.
class CyclicHorizontalScroll : public SwipeGestureRecognizer, public engine::Window {
public:
    using TouchFilter = std::function<bool(const engine::Touch&)>;
    using TouchCallback = std::function<void(const engine::Touch&)>;
    using PageCallback = std::function<void(int index)>;
    using ArrowCallback = std::function<void(bool isNext)>;

    static engine::Ref<CyclicHorizontalScroll> create() { return engine::make<CyclicHorizontalScroll>(); }
    CyclicHorizontalScroll();

    void setVisibleSize(engine::Size size) { setContentSize(size); }
    // A row as wide as its layout reaches from edge to edge of a wider display as well.
    void spanDisplay();
    // The window, in world coordinates.
    engine::Rect getViewRect() const { return getWorldBoundingBox(); }

    // Pages
    void addChildWithIndex(engine::Ref<engine::Node> page, int index);
    void addChildWithIndex(engine::Ref<engine::Node> page, int zOrder, int index);
    void addChildWithIndex(engine::Ref<engine::Node> page, int zOrder, int tag, int index);
    // Only the pages; other children stay.
    void removeAllChildren() override;
    void setFirstViewIndex(int index) { currentNodeIndex = index; }
    void setUpNodes();

    int getNodeCount() const { return static_cast<int>(nodes.size()); }
    int getCurrentNodeIndex() const { return currentNodeIndex; }
    int getNextNodeIndex() const { return currentNodeIndex + 1 < getNodeCount() ? currentNodeIndex + 1 : 0; }
    int getPrevNodeIndex() const { return (currentNodeIndex > 0 ? currentNodeIndex : getNodeCount()) - 1; }

    // Null when there is no such page.
    engine::Node* getNodeByIndex(int index) const;
    engine::Node* getChildByIndex(int index) const { return getNodeByIndex(index); }
    engine::Node* getCurrentNode() const { return getNodeByIndex(currentNodeIndex); }
    engine::Node* getNextNode() const { return getNodeByIndex(getNextNodeIndex()); }
    engine::Node* getPrevNode() const { return getNodeByIndex(getPrevNodeIndex()); }

    // Whether the numbers have no gap, and whether the pages suffice to fill the window all the way round.
    bool checkChildrenIndex() const;
    bool checkChildrenWidth() const;

    // Glides. False while another one runs.
    bool moveToNode(int index);
    bool goNextNode() { return goToNeighbor(getNextNodeIndex(), 1); }
    bool goPrevNode() { return goToNeighbor(getPrevNodeIndex(), -1); }
    bool goCurrentNode() { return moveToNode(currentNodeIndex); }
    bool isMoving() const { return dragged || isGliding(); }
    bool isDragged() const { return dragged; }

    // Two pictures that turn the page and swing to say so. They may stand beside the window as well as over it, and a
    // touch on one is none on the row. `onTouched` takes the place of the turn and its click.
    void setArrows(engine::Node* previous, engine::Node* next, ArrowCallback onTouched = {});

    // Shifts the row at once, as a drag does.
    void moveEachNode(float shift);

    // A row that isn't cyclic neither wraps nor follows the finger, but still takes swipes.
    bool getIsCyclic() const { return isCyclic; }
    void setIsCyclic(bool cyclic) { isCyclic = cyclic; }
    // The seconds of a glide over the window's width.
    float getBaseDuration() const { return baseDuration; }
    void setBaseDuration(float seconds) { baseDuration = seconds; }
    // The number of dots, where the pages repeat to fill the row. 0 means one for each page.
    int getPagerCount() const { return pagerCount; }
    void setPagerCount(int count) { pagerCount = count; }

    // A flag for each page, true unless set.
    void setDeckRuleStatusByIndex(int index, bool status) { deckRuleStatus[index] = status; }
    bool getDeckRuleStatusByCurrentNodeIndex() const;

    // Asked first for a touch inside the window: true keeps it from the row.
    const TouchFilter& getOnTouchBegin() const { return onTouchBegin; }
    void setOnTouchBegin(TouchFilter filter) { onTouchBegin = std::move(filter); }
    const TouchCallback& getOnTouchMove() const { return onTouchMove; }
    void setOnTouchMove(TouchCallback callback) { onTouchMove = std::move(callback); }
    // A touch was a tap if the row isn't moving now. For a cancelled one it always is.
    const TouchCallback& getOnTouchEnd() const { return onTouchEnd; }
    void setOnTouchEnd(TouchCallback callback) { onTouchEnd = std::move(callback); }
    // Told the new page when a glide starts, and once more when the first glide after a touch has settled.
    const PageCallback& getOnFinishMoveToCallback() const { return onFinishMoveToCallback; }
    void setOnFinishMoveToCallback(PageCallback callback) { onFinishMoveToCallback = std::move(callback); }

    void setRecognizing(bool recognizing) { isRecognizing = recognizing; }
    void updateTouchableFrame() { frame = getViewRect(); }

    void onEnterTransitionDidFinish() override;
    void visit(engine::Renderer& renderer, const engine::Transform& parentToWorld, bool parentMoved) override;

protected:
    void setParent(engine::Node* newParent) override { Layer::setParent(newParent); }

    bool onTouchBegan(const engine::Touch& touch) override;
    void onTouchMoved(const engine::Touch& touch) override;
    void onTouchEnded(const engine::Touch& touch) override;
    void onTouchCancelled(const engine::Touch& touch) override;

private:
    float getWindowWidth() const { return getContentSize().width; }
    float calcNodesWidth() const;
    float limitToEnds(float shift) const;
    float getWrap(const engine::Node& page, float x) const;
    bool isInWindow(const engine::Node& page, float x) const;

    bool touchArrow(engine::Point location) const;
    bool isGliding() const;
    bool goToNeighbor(int index, int side);
    void finishGlide(int index);
    void stopPages();
    void didRecognizeGesture(const SwipeGesture& swipe);
    void settleAfterTouch();

    std::map<int, engine::Ref<engine::Node>> nodes;
    std::map<int, bool> deckRuleStatus;
    engine::Ref<engine::Node> previousArrow;
    engine::Ref<engine::Node> nextArrow;
    ArrowCallback onArrowTouched;
    TouchFilter onTouchBegin;
    TouchCallback onTouchMove;
    TouchCallback onTouchEnd;
    PageCallback onFinishMoveToCallback;
    int currentNodeIndex = 0;
    int touchedNodeIndex = 0; // the current one when the finger came down
    float touchedNodeX = 0; // where it has been dragged, though it may have gone round the row since
    int pagerCount = 0;
    float nodesWidth = 0;
    float baseDuration = 0.5f;
    bool isCyclic = true;
    bool dragged = false;
    bool settled = false; // a swipe has handled this touch, or the last glide has had its follow-up
};

}
