#pragma once

#include "engine/scene/Scene.h"
#include "engine/scene/Transition.h"

#include <memory>

namespace engine {

class SceneChange;

// Keeps the stack of scenes and runs the frames. Each stack call sees what the last one left; the running scene
// follows the top of the stack before the next input or drawing, never inside the call.
class Director {
public:
    static constexpr float FRAME_SECONDS = 1.f / 60;

    static Director& getInstance();

    // On an empty stack, both start the first scene. A null scene is ignored.
    void replaceScene(Ref<Scene> scene, Transition transition = {});
    void pushScene(Ref<Scene> scene, Transition transition = {});
    // Popping the last scene ends the application.
    void popScene();
    void popToRootScene();
    // The scene in front leaves and enters once more, as if another had lain over it.
    void enterAgain();

    // Null before the first scene has entered.
    Scene* getRunningScene() const { return runningScene; }
    // The top of the stack, which the running scene follows.
    Scene* getFrontScene() const { return stack.empty() ? nullptr : stack.back().get(); }
    int getSceneCount() const { return static_cast<int>(stack.size()); }
    bool isInTransition() const { return change != nullptr; }

    // One frame: input, the engine queue, the scheduler's phases, drawing, the main queue.
    void runFrame(float seconds);

    // Only the drawing of a frame, for a picture of it.
    void draw();

    // While stopped, as in the background, frames do nothing.
    void stopAnimation() { animating = false; }
    void startAnimation();
    bool isAnimating() const { return animating; }

    // Lets go of all scenes and tells the host to close.
    void end();
    bool hasEnded() const { return ended; }

private:
    Director();
    ~Director();

    void dropTop();
    void followStack();
    void stepChange(float seconds);
    void dismissDropped();

    std::vector<Ref<Scene>> stack;
    std::vector<Ref<Scene>> dropped; // kept until they are off the stage, since the call may have come from one
    Ref<Scene> runningScene;
    Transition nextTransition;
    std::unique_ptr<SceneChange> change;
    bool wasCovered = false; // since the last frame; then the scene enters again, even if it is the same
    bool nextFrameIsShort = false;
    bool animating = true;
    bool ended = false;
};

inline Scene* runningScene()
{
    return Director::getInstance().getRunningScene();
}

// Where to show something new. The running scene may have been left in this very frame, and would take it along unseen.
inline Scene* frontScene()
{
    return Director::getInstance().getFrontScene();
}

// The running scene if it is a T, else null.
template <class T>
T* runningSceneAs()
{
    return dynamic_cast<T*>(runningScene());
}

}
