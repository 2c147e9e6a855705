/*
 * Checks that nodes can be removed, released or moved to another parent at awkward moments: inside
 * their own hooks, during drawing, from an action's step or from another thread. Hooked offers a
 * function for each such moment, and the tests place the removal there. A removed node may have to
 * outlive the call in progress, and stage.step() then marks the point by which it must be gone.
 */
#include "engine/actions/Actions.h"
#include "engine/dispatch/Queue.h"
#include "engine/graphics/nodes/ClippingNode.h"
#include "tests/support/Stage.h"

using namespace engine;

// Most of these would fail in the address sanitizer.
namespace {

struct Hooked : Node {
    Hooked()
    {
        forEachInSubtree([](Node&) {});
    }
    ~Hooked() override { run(whenDying); }

    // The hook runs after the base class on entering but before it on leaving, so in both cases
    // the node is still part of the running scene.
    void onEnter() override { Node::onEnter(), run(whenEntering); }
    void onExit() override { run(whenLeaving), Node::onExit(); }
    void draw(Renderer&, const Transform&, bool) override { run(whenDrawn); }

    static void run(const std::function<void()>& hook)
    {
        if (hook)
            hook();
    }

    std::function<void()> whenEntering, whenLeaving, whenDrawn, whenDying;
};

struct Lifetime : testing::Test {
    Hooked& add(Node* parent = runningScene())
    {
        auto node = make<Hooked>();
        parent->addChild(node);
        return *node;
    }

    support::Stage stage;
};

}

TEST_F(Lifetime, HooksMayRemoveTheirNodeOrItsParent)
{
    Node& parent = add();
    auto child = make<Hooked>();
    // This fires inside parent.addChild() below, which has to finish although the parent has just
    // been removed.
    child->whenEntering = [&] { parent.removeFromParent(); };
    parent.addChild(child);

    Hooked& leaving = add();
    // The removal calls itself from its own exit hook and must not run in circles.
    leaving.whenLeaving = [&] { leaving.removeFromParent(); };
    leaving.removeFromParent();

    Hooked& drawn = add();
    drawn.whenDrawn = [&] { drawn.removeFromParent(); };
    int drawings = 0;
    // The sibling after the node that removes itself must still be drawn, and exactly once.
    add().whenDrawn = [&] { ++drawings; };
    stage.step();
    EXPECT_EQ(drawings, 1);
    EXPECT_EQ(runningScene()->getChildren().size(), 1u);
}

TEST_F(Lifetime, ANodeThatItsOwnStepRemovesLivesToTheFramesEnd)
{
    bool isDead = false;
    Hooked& node = add();
    node.whenDying = [&] { isDead = true; };
    const Ref<Action> action = actions::removeSelf();
    action->start(&node);
    action->step(0);
    EXPECT_FALSE(isDead);
    stage.step();
    EXPECT_TRUE(isDead);
}

TEST_F(Lifetime, ANodeDiesOnTheEngineThreadWhoeverLetsGoLast)
{
    std::optional<bool> diedOnEngineThread;
    auto node = make<Hooked>();
    node->whenDying = [&] { diedOnEngineThread = isEngineThread(); };
    // Joining makes sure that the last reference is dropped before the frame runs, which then
    // destroys the node.
    std::thread([&] { node = nullptr; }).join();
    stage.step();
    EXPECT_EQ(diedOnEngineThread, true);
}

TEST_F(Lifetime, AStencilThatGetsAParentLeavesBeforeItEntersAgain)
{
    std::string hooks;
    auto stencil = make<Hooked>();
    stencil->whenEntering = [&] { hooks += "in "; };
    stencil->whenLeaving = [&] { hooks += "out "; };
    stage.add(ClippingNode::create(stencil));
    stage.add(stencil);
    EXPECT_EQ(hooks, "in out in ");
    // The hooks write to a local string that is gone before the fixture's stage, so they are
    // cleared first.
    stencil->whenEntering = stencil->whenLeaving = nullptr;
}
