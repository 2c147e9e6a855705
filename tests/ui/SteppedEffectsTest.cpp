/*
 * Checks effects and actions that advance only when their owner is stepped. EffectList, EffectSlot
 * and ActionSlot are driven by hand with chosen times, while callbacks append to a shared trail
 * that shows what was reported and in which order. Several callbacks change the very list or slot
 * that is calling them.
 */
#include "engine/actions/Actions.h"
#include "game/ui/animation/ActionSlot.h"
#include "game/ui/animation/EffectList.h"
#include "game/ui/animation/EffectSlot.h"
#include "tests/support/TempFolder.h"

#include <fstream>
#include <gtest/gtest.h>

using namespace engine;
using namespace korvan;

namespace {

class SteppedEffects : public testing::Test {
protected:
    // The hit comes at 0.5 and the end at 1, so a step of 2 passes both.
    SteppedEffects() { std::ofstream(folder.path("a.qav")) << "timeline\n  event 0.5 hit\n  event 1 end\nend\n"; }

    Ref<QAVNode> effect() { return QAVNode::create(folder.path("a.qav"), true); }

    support::TempFolder folder;
    Ref<Node> parent = Node::create();
    std::string trail;
};

}

TEST_F(SteppedEffects, AListReportsTheSameEventsWithAndWithoutTheFile)
{
    // The second round plays a null node, and the given events must still be reported.
    for (const Ref<QAVNode>& node : { effect(), Ref<QAVNode>() }) {
        EffectList list;
        trail.clear();
        list.play(*parent, node, {}, 0, { "hit", "end" }, [&](const std::string& event) { trail += event + " "; });
        EXPECT_EQ(trail, "");
        list.step(2);
        list.step(2);
        EXPECT_EQ(trail, "hit end ");
        EXPECT_TRUE(list.isEmpty() && parent->getChildren().empty());
    }
}

TEST_F(SteppedEffects, AHandlerMayClearTheListAndFillItAgain)
{
    EffectList list;
    const auto note = [&](const std::string& event) { trail += event; };
    list.play(*parent, effect(), {}, 0, { "hit" }, [&](const std::string&) {
        // This runs inside the list's own step, so the list is emptied and grown while it is being
        // walked through.
        list.clear();
        for (int count = 0; count < 20; ++count)
            list.play(*parent, effect(), {});
    });
    list.play(*parent, effect(), {}, 0, { "end" }, note);
    list.play(*parent, nullptr, {}, 0, { "end" }, note);

    list.step(2);
    // The two effects behind the first were cleared before their turn, so neither reports its end.
    EXPECT_EQ(trail, "");
    // The new effects last 1 second but survive this step of 2, because they get no time from the
    // step that added them.
    EXPECT_EQ(parent->getChildren().size(), 20u);
    list.step(2);
    EXPECT_TRUE(parent->getChildren().empty());
}

TEST_F(SteppedEffects, ASlotReportsOnlyTheEndOfItsLastEffectAndMayBeRefilledThen)
{
    EffectSlot slot;
    // The next play replaces this effect, whose callback then never runs.
    slot.play(*parent, effect(), {}, 0, [&] { trail += "replaced "; });
    slot.play(*parent, effect(), {}, 0, [&] { slot.play(*parent, nullptr, {}, 0, [&] { trail += "missing "; }); });
    slot.step(1);
    EXPECT_TRUE(slot.isPlaying() && parent->getChildren().empty());
    // A missing effect has no length, so a step of no time ends it, though not within the step
    // that started it.
    slot.step(0);
    EXPECT_EQ(trail, "missing ");
    EXPECT_FALSE(slot.isPlaying());
}

TEST_F(SteppedEffects, AnActionMayStartTheNextInItsOwnSlot)
{
    ActionSlot slot;
    slot.start(parent, actions::after(1, [&] { slot.start(parent, actions::moveBy(1, { 10, 0 })); }));
    // The first action has ended, but its callback refilled the slot, so the slot is not finished
    // yet.
    EXPECT_FALSE(slot.step(1));
    EXPECT_TRUE(slot.step(1));
    EXPECT_EQ(parent->getPositionX(), 10);
}
