#pragma once

#include "engine/actions/RunningActions.h"
#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/frame/Agenda.h"
#include "engine/graphics/Blend.h"
#include "engine/input/Listener.h"

#include <cstdint>
#include <typeinfo>
#include <vector>

namespace engine {

class Program;
class Renderer;

// A place in the scene: a transform, a tint, children, and the actions, timers and listeners that work while it is on
// the stage. A parent holds its children. Callbacks that a node itself keeps (its actions, timers and listeners) end
// with it and may capture its `this`.
class Node : public RefCounted {
public:
    static constexpr int NO_TAG = -1;

    static Ref<Node> create() { return make<Node>(); }
    Node();

    // The tree. A child keeps its own z and tag unless they are given; one that has a parent moves over.
    virtual void addChild(Ref<Node> child);
    void addChild(Ref<Node> child, int localZOrder);
    void addChild(Ref<Node> child, int localZOrder, int tag);
    // The same for a child that somebody keeps: `title = add(Label::create(), TITLE_Z);`
    template <class T, class... Place>
    T* add(const Ref<T>& child, Place... place)
    {
        addChild(child, place...);
        return child.get();
    }

    // Removing also ends the subtree's actions and timers; detaching keeps them for another parent.
    void removeFromParent();
    void detachFromParent();
    void removeChild(Node* child);
    void removeChildByTag(int tag);
    virtual void removeAllChildren();

    Node* getParent() const { return parent; }
    const std::vector<Ref<Node>>& getChildren() const { return children; }

    // Among the direct children only. Null when there is none, or when it is no T.
    Node* getChildByTag(int tag) const;
    template <class T>
    T* getChildByTag(int tag) const
    {
        return dynamic_cast<T*>(getChildByTag(tag));
    }

    // This node and all below it, parents first.
    void forEachInSubtree(const std::function<void(Node&)>& call);

    int getTag() const { return tag; }
    void setTag(int newTag) { tag = newTag; }

    // Children are drawn by local z, ties in order of adding, those below 0 behind their parent.
    int getLocalZOrder() const { return localZOrder; }
    void setLocalZOrder(int z);
    // Outranks the tree, for drawing and for touches; children don't inherit it.
    float getGlobalZOrder() const { return globalZOrder; }
    void setGlobalZOrder(float z);
    // Whether all of the subtree is drawn at this node's global z instead.
    virtual bool imposesGlobalZOrder() const { return false; }

    // Placing. The anchor, a share of the content size, lands on the position; the node scales and turns about it.
    virtual Point getPosition() const { return position; }
    virtual void setPosition(Point newPosition);
    float getPositionX() const { return getPosition().x; }
    float getPositionY() const { return getPosition().y; }
    void setPositionX(float x) { setPosition({ x, getPositionY() }); }
    void setPositionY(float y) { setPosition({ getPositionX(), y }); }
    // A move that a running `moveTo` takes along instead of undoing it, and the sum of all such moves.
    void nudgeTo(Point newPosition);
    Point getNudges() const { return nudges; }

    Point getAnchorPoint() const { return anchorPoint; }
    void setAnchorPoint(Point anchor);
    // When ignored, the position places the bottom left corner.
    bool isIgnoringAnchorForPosition() const { return ignoresAnchor; }
    void setIgnoreAnchorForPosition(bool ignore);

    virtual Size getContentSize() const { return contentSize; }
    virtual void setContentSize(Size size);

    float getScaleX() const { return scale.x; }
    float getScaleY() const { return scale.y; }
    float getScale() const { return scale.x; }
    void setScale(float x, float y);
    void setScale(float both) { setScale(both, both); }
    void setScaleX(float x) { setScale(x, scale.y); }
    void setScaleY(float y) { setScale(scale.x, y); }

    // Degrees, clockwise.
    float getRotation() const { return rotation; }
    void setRotation(float degrees);

    const Transform& getNodeToParentTransform() const;
    Transform getNodeToWorldTransform() const;
    Point convertToWorldSpace(Point local) const { return getNodeToWorldTransform().apply(local); }
    Point convertToNodeSpace(Point world) const { return getNodeToWorldTransform().inverted().apply(world); }
    // The upright box around the content: in the node's own coordinates, in the parent's, in the world's.
    virtual Rect getContentBox() const { return { {}, getContentSize() }; }
    Rect getBoundingBox() const { return getNodeToParentTransform().apply(getContentBox()); }
    Rect getWorldBoundingBox() const { return getNodeToWorldTransform().apply(getContentBox()); }

    // Looks. Opacity and colour reach the children only where the cascade is switched on.
    bool isVisible() const { return visible; }
    virtual void setVisible(bool isVisible);
    // Whether this node and all above it are visible.
    bool isVisibleInTree() const;
    // What a person reads on this node itself.
    virtual std::string_view getReadableText() const { return {}; }

    uint8_t getOpacity() const { return opacity; }
    virtual void setOpacity(int newOpacity);
    Color getColor() const { return color; }
    virtual void setColor(Color newColor);
    uint8_t getDisplayedOpacity() const { return displayedTint.a; }
    Color getDisplayedColor() const { return displayedTint.rgb(); }
    Rgba getDisplayedTint() const { return displayedTint; }
    bool isCascadeOpacityEnabled() const { return cascadesOpacity; }
    void setCascadeOpacityEnabled(bool enable);
    bool isCascadeColorEnabled() const { return cascadesColor; }
    void setCascadeColorEnabled(bool enable);

    // How the node's own picture is drawn; children have theirs. Without a program, the default one draws.
    Program* getProgram() const { return program; }
    void setProgram(Program* newProgram);
    Blend getBlend() const { return blend; }
    void setBlend(Blend newBlend);

    // The stage. Both enter hooks come again after every pop, and at once for a node that is added late.
    // An override calls its base. Entering ends every pause of the node.
    virtual void onEnter();
    virtual void onEnterTransitionDidFinish();
    virtual void onExit();
    bool isOnStage() const { return onStage; }

    // Ends the actions and timers of the subtree.
    virtual void cleanUp();

    // Actions
    Action* runAction(Ref<Action> action);
    Action* runAction(Ref<Action> action, int tag);
    // All that carry the tag.
    void stopActionByTag(int tag);
    void stopAllActions() { runningActions.stopAll(); }
    Action* getActionByTag(int tag) const { return runningActions.findByTag(tag); }
    int getNumberOfRunningActions() const { return runningActions.count(); }

    // Frames and timers; Agenda tells their rules.
    virtual void update(float seconds);
    void scheduleUpdate(int priority = 0);
    void unscheduleUpdate();
    void schedule(std::string_view name, float interval, std::function<void()> call);
    void scheduleOnce(std::string_view name, float delay, std::function<void()> call);
    void scheduleEveryFrame(std::string_view name, std::function<void(float)> step, Phase phase = Phase::Updates);
    bool isScheduled(std::string_view name) const { return agenda.isScheduled(name); }
    void unschedule(std::string_view name) { agenda.cancel(name); }
    // The update too, but not the actions.
    void unscheduleAll() { agenda.cancelAll(); }

    // Input:  addListener({ .swallows = true, .onBegan = [](const Touch&) { return true; } });
    Ref<Listener> addListener(InputHandlers handlers);
    void removeAllListeners();
    const std::vector<Ref<Listener>>& getListeners() const { return listeners; }

    // Pauses, each by itself or all three.
    void setActionsPaused(bool pause);
    void setTimersPaused(bool pause);
    void setListenersPaused(bool pause);
    void setPaused(bool pause);
    // Also of what is added there later, except for what is laid right on the scene, as a dialog is.
    void setListenersPausedInSubtree(bool pause);
    bool areListenersPaused() const { return listenersPaused; }

    // Drawing. `visit` walks the subtree; `moved` says that the transform differs from the last visit's.
    virtual void visit(Renderer& renderer, const Transform& parentToWorld, bool parentMoved);
    virtual void draw(Renderer& renderer, const Transform& nodeToWorld, bool moved);
    // A visit from somewhere else than the parent: as a stencil, or into a texture.
    void visitElsewhere(Renderer& renderer, const Transform& parentToWorld);
    void sortChildren();
    // Makes the next visit place the node afresh.
    void markMoved();

    // Changes whenever the order of listeners may have.
    static uint64_t getTreeRevision();
    // How many nodes exist, for tests that look for leftovers.
    static int getLiveCount();

protected:
    ~Node() override;
    // On the engine thread, whichever thread let go last.
    void dispose() const final;

    // Called on attaching, before the node enters, and with null on leaving the parent.
    virtual void setParent(Node* newParent);

    // A direct child has been removed or detached.
    virtual void onChildRemoved(Node&) {}

    // The displayed opacity or colour has changed.
    virtual void onTintChanged() {}

    // The two halves of `visit`, for an override that wraps the second in a clip box or the like.
    bool placeInWorld(const Transform& parentToWorld, bool parentMoved);
    void visitSelfAndChildren(Renderer& renderer, bool moved);
    const Transform& getVisitedTransform() const { return nodeToWorld; }

    // A subtree in which nothing has changed isn't visited: the renderer repeats its quads of the last frame. A class
    // takes part by naming itself here and calling `markChanged` whenever its `draw` would give something else.
    // Subclasses don't inherit this, so their `visit` and `draw` run every frame.
    virtual const std::type_info& getRestingType() const { return typeid(Node); }
    void markChanged();

private:
    friend class Listener;

    void forgetListener(Listener* listener);
    void refreshTint();
    void applyPauses();
    size_t visitChildren(Renderer& renderer, size_t first, bool onlyBehind, bool moved);
    size_t repeatRestingChildren(Renderer& renderer, size_t first, bool onlyBehind);

    // What changes from frame to frame comes first and then what a visit reads, so that few cache lines are touched.
    Node* parent = nullptr;
    Point position;
    Color color;
    uint8_t opacity = 255;
    Rgba displayedTint;
    bool cascadesOpacity = false;
    bool cascadesColor = false;
    bool visible = true;
    bool hasMoved = true;
    bool childrenAreSorted = true;
    mutable bool nodeToParentIsStale = true;
    bool canRest = false;
    bool isResting = false;
    int localZOrder = 0;
    uint32_t drawnInPass = 0;
    uint32_t firstQuad = 0; // the subtree's quads in that pass
    uint32_t quadCount = 0;

    std::vector<Ref<Node>> children;
    float globalZOrder = 0;
    Blend blend;
    Ref<Program> program;
    Transform nodeToWorld;
    mutable Transform nodeToParent;
    Point anchorPoint;
    Point scale{ 1, 1 };
    Size contentSize;
    float rotation = 0;
    bool ignoresAnchor = false;

    bool onStage = false;
    bool hasFinishedEntering = false;
    bool actionsPaused = false;
    bool timersPaused = false;
    bool listenersPaused = false;
    bool pausesNewListeners = false;
    bool isLeaving = false;

    Point nudges;
    int tag = NO_TAG;
    uint64_t arrival = 0;
    std::vector<Ref<Listener>> listeners;
    RunningActions runningActions{ *this };
    Agenda agenda{ this };
};

}
