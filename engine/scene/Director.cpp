/*
 * Keeps a stack of scenes and brings the stage into line with it once a frame has begun. The stack
 * calls only record what is wanted; `followStack` later makes the old scene exit and the new one
 * enter, and cleans up what was dropped. It runs twice a frame, before input and after the phases,
 * so that changes made by input, queued work or timers take effect before drawing.
 */
#include "engine/scene/Director.h"

#include "engine/dispatch/Queue.h"
#include "engine/frame/Scheduler.h"
#include "engine/graphics/Renderer.h"
#include "engine/input/Input.h"
#include "engine/scene/SceneChange.h"

namespace engine {

Director::Director() = default;
Director::~Director() = default;

Director& Director::getInstance()
{
    // It is never deleted, so it can still be reached while static objects are destroyed.
    static auto* director = new Director;
    return *director;
}

void Director::replaceScene(Ref<Scene> scene, Transition transition)
{
    if (!scene)
        return;
    // Dropping resets the next transition, so it must come before the push that sets it.
    dropTop();
    pushScene(std::move(scene), transition);
}

void Director::pushScene(Ref<Scene> scene, Transition transition)
{
    if (!scene)
        return;
    stack.push_back(std::move(scene));
    nextTransition = transition;
    ended = false;
    wasCovered = true;
    Input::getInstance().stopDispatch();
}

void Director::popScene()
{
    dropTop();
    ended = stack.empty();
}

void Director::popToRootScene()
{
    while (stack.size() > 1)
        dropTop();
}

void Director::enterAgain()
{
    wasCovered = true;
    Input::getInstance().stopDispatch();
}

void Director::end()
{
    while (!stack.empty())
        dropTop();
    ended = true;
}

void Director::startAnimation()
{
    animating = true;
    nextFrameIsShort = true;
}

void Director::runFrame(float seconds)
{
    if (!animating)
        return;

    Scheduler& scheduler = Scheduler::getInstance();
    scheduler.beginFrame();

    // The time that building a scene took, or that was spent in the background, isn't played.
    bool isShort = std::exchange(nextFrameIsShort, false);
    followStack();
    // `followStack` sets the flag again when it changes the scene. This frame and the next then
    // both count as 1/60 s, however long the change took.
    if (isShort || nextFrameIsShort)
        seconds = FRAME_SECONDS;

    // While a transition runs, no scene is given the input.
    Input::getInstance().dispatch(change ? nullptr : runningScene.get());
    engineQueue().drain();
    scheduler.runPhases(seconds);
    stepChange(seconds);
    followStack();
    scheduler.runBindings(seconds);
    draw();
    mainQueue().drain();
    scheduler.endFrame();
}

void Director::draw()
{
    View& view = View::getInstance();
    Renderer& renderer = Renderer::getInstance();
    renderer.beginFrame(view.getViewport(), view.getVisibleSize());
    if (runningScene)
        runningScene->visit(renderer, {}, false);
    if (change)
        change->draw(renderer);
    renderer.endFrame();
}

void Director::dropTop()
{
    if (stack.empty())
        return;
    dropped.push_back(std::move(stack.back()));
    stack.pop_back();
    nextTransition = {};
    Input::getInstance().stopDispatch();
}

void Director::followStack()
{
    Ref<Scene> next = stack.empty() ? nullptr : stack.back();
    // The flag is reset even when the scene differs. A scene that was covered and uncovered within
    // one frame doesn't return here, but exits and enters again.
    if (!std::exchange(wasCovered, false) && next == runningScene)
        return dismissDropped();

    Transition transition = std::exchange(nextTransition, {});
    bool isShown = runningScene && transition.kind != Transition::Kind::Cut && transition.seconds > 0;
    // The transition is built before the old scene exits, while that scene is still on stage.
    change = isShown ? std::make_unique<SceneChange>(transition, *runningScene) : nullptr;
    nextFrameIsShort = true;

    if (runningScene)
        runningScene->onExit();
    runningScene = next;
    dismissDropped();
    if (!next)
        return;

    next->onEnter();
    if (!change)
        next->onEnterTransitionDidFinish();
}

void Director::stepChange(float seconds)
{
    if (!change)
        return;
    change->step(seconds);
    if (!change->isDone())
        return;
    // Cleared before the hook, which thus finds the director no longer in transition.
    change = nullptr;
    runningScene->onEnterTransitionDidFinish();
}

void Director::dismissDropped()
{
    // The list is taken out first, since cleaning up may drop more scenes. One that is still on
    // the stack, or back on it, isn't cleaned up.
    for (auto& scene : std::exchange(dropped, {})) {
        if (std::ranges::find(stack, scene) == stack.end())
            scene->cleanUp();
        scene = nullptr; // here, since containers differ in which element they destroy first
    }
}

}
