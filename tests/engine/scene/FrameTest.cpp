/*
 * Pins down the order of work within one frame and the rules for work that is started, paused or
 * destroyed while a frame runs. Callbacks append their name to a string or raise a counter, and
 * the tests compare the result after a known number of frames. stage.step() runs frames of a
 * sixtieth of a second, while stage.runFrame() is given the length in seconds.
 */
#include "engine/actions/Actions.h"
#include "engine/dispatch/Queue.h"
#include "engine/frame/Scheduler.h"
#include "engine/input/Input.h"
#include "tests/support/Stage.h"

using namespace engine;

namespace {

struct Painter : Node {
    std::function<void()> onDraw;
    void draw(Renderer&, const Transform&, bool) override { onDraw(); }
};

}

TEST(Frame, RunsItsStepsInOrder)
{
    std::string order;
    support::Stage stage;
    // The returned lambda takes any arguments, so one helper serves callbacks of different
    // signatures.
    auto note = [&](const char* name) { return [&order, name](auto...) { order += std::string(name) + " "; }; };
    auto node = stage.add(make<Painter>());
    Agenda agenda;

    // The work is registered in another order than it runs in: "main" comes first here and last in
    // the frame, and priority 1 is added before priority -1.
    mainQueue().async(note("main"));
    node->onDraw = note("draw");
    agenda.everyFrame("binding", note("binding"), Phase::Bindings);
    node->runAction(actions::call(note("action")));
    node->scheduleOnce("timer", 0, note("timer"));
    agenda.everyFrame("late", note("late"), Phase::Updates, 1);
    agenda.everyFrame("early", note("early"), Phase::Updates, -1);
    agenda.everyFrame("animation", note("animation"), Phase::Animations);
    engineQueue().async(note("posted"));
    node->addListener({ .onKey = [&](Key) { return note("input")(), true; } });

    stage.back();
    EXPECT_EQ(order, "input posted animation early late timer action binding draw main ");
}

TEST(Frame, WhatIsStartedDuringAFrameFirstRunsInTheNext)
{
    support::Stage stage;
    auto node = stage.add(Node::create());
    int calls = 0;
    // Posted work runs ahead of timers and actions in the same frame, so the first count of 0
    // shows that new ones are held back until the next frame.
    engineQueue().async([&] {
        node->scheduleOnce("timer", 0, [&] { ++calls; });
        node->runAction(actions::call([&] { ++calls; }));
    });
    stage.step();
    EXPECT_EQ(calls, 0);
    stage.step();
    EXPECT_EQ(calls, 2);
}

TEST(Frame, ATimerKeepsItsPaceAndIsNotRestartedByASecondRequest)
{
    support::Stage stage;
    auto node = stage.add(Node::create());
    int ticks = 0;
    // 600 frames last 10 s, and 10 / 0.025 gives 400 ticks. One tick is due every 1.5 frames, so
    // the remainder has to be carried over. If each repeated request restarted the timer, it would
    // never reach 0.025 s.
    for (int frame = 0; frame < 600; ++frame) {
        node->schedule("tick", 0.025f, [&] { ++ticks; });
        stage.step();
    }
    EXPECT_EQ(ticks, 400);
}

TEST(Frame, ATaskMayDestroyItsOwnerAndItsNeighbours)
{
    support::Stage stage;
    auto first = std::make_unique<Agenda>();
    auto second = std::make_unique<Agenda>();
    // The text is read after the task's owner is gone, so the running closure must outlive its
    // Agenda.
    first->everyFrame("quit", [&, text = std::string(100, 'x')](float) {
        first = nullptr;
        second = nullptr;
        EXPECT_EQ(text.size(), 100u);
    });
    second->everyFrame("never", [](float) { FAIL(); });
    Node* node = stage.add(Node::create()).get();
    node->scheduleOnce("leave", 0, [node] {
        node->removeFromParent();
        node->setTag(1);
    });
    stage.step(2);
    EXPECT_EQ(Scheduler::getInstance().getTaskCount(), 0);
}

TEST(Frame, ActionsAndTimersPauseSeparately)
{
    support::Stage stage;
    auto node = stage.add(Node::create());
    int ticks = 0;
    node->schedule("tick", 0, [&] { ++ticks; });
    node->runAction(actions::moveBy(1, { 60, 0 }));
    node->setActionsPaused(true);
    stage.step(3);
    node->setActionsPaused(false);
    node->setTimersPaused(true);
    stage.step(5);
    EXPECT_EQ(ticks, 3);
    // The move covers 60 units in a second, so the five frames in which actions run bring it to 5.
    EXPECT_NEAR(node->getPositionX(), 5, 0.001f);
}

TEST(Frame, TheFirstAfterASceneChangeOrTheBackgroundIsShort)
{
    support::Stage stage;
    Director& director = Director::getInstance();
    std::vector<float> frames;
    stage.step();
    Agenda agenda;
    agenda.everyFrame("watch", [&](float seconds) { frames.push_back(seconds); });

    director.stopAnimation();
    // Nothing is recorded while stopped. The next 9 s frame counts as FRAME_SECONDS, and so does
    // the one after the frame that pushed the scene; the 2 s and 3 s frames keep their length.
    stage.runFrame(9);
    director.startAnimation();
    stage.runFrame(9);
    engineQueue().async([&] { director.pushScene(Scene::create()); });
    stage.runFrame(2);
    stage.runFrame(9);
    stage.runFrame(3);
    EXPECT_EQ(frames, (std::vector{ Director::FRAME_SECONDS, 2.f, Director::FRAME_SECONDS, 3.f }));
}
