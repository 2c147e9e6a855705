/*
 * Passes the view's calls on to the engine and the game, and puts the launch off until the surface
 * has turned or the wait is over. Either surfaceChanged or drawFrame launches, whichever finds its
 * condition met first. Until then isLaunched makes drawFrame show black, and pause and resume do
 * nothing.
 */
#include "phone/ViewEntries.h"

#include "engine/device/Jni.h"
#include "engine/dispatch/Queue.h"
#include "engine/files/Files.h"
#include "engine/frame/FramePace.h"
#include "engine/graphics/gl/Name.h"
#include "engine/input/Input.h"
#include "engine/scene/Director.h"
#include "engine/scene/View.h"
#include "engine/settings/Settings.h"
#include "game/app/AppDelegate.h"
#include "game/base/Deployment.h"

#include <thread>

using namespace engine;
using engine::jni::toString;

namespace {

using Clock = FramePace::Clock;
using TouchPhase = Input::TouchPhase;

// A phone that is held upright shows the game so before it turns it on its side, and what is laid out for that stays
// small for good. But some displays and windows never turn.
constexpr auto TURNING_TIME = std::chrono::seconds(1);

// The numbers of Android's MotionEvent and KeyEvent.
constexpr std::pair<int, TouchPhase> ACTIONS[] = {
    { 0, TouchPhase::Began },
    { 1, TouchPhase::Ended },
    { 2, TouchPhase::Moved },
    { 3, TouchPhase::Cancelled },
    { 5, TouchPhase::Began }, // of a second finger
    { 6, TouchPhase::Ended },
};
constexpr std::pair<int, Key> KEYS[] = {
    { 4, Key::Back },
    { 66, Key::Enter },
    { 67, Key::Backspace },
};

// Never destroyed: the process ends under the threads that still use it.
korvan::AppDelegate& game = *new korvan::AppDelegate;
bool isLaunched = false;
Clock::time_point lastMomentToTurn;
FramePace pace;
Clock::time_point lastFrame;

bool launch()
{
    game.initialize();
    // The first frame's length is counted from here; unset, it would be counted from the clock's
    // epoch.
    lastFrame = Clock::now();
    // A launch that fails leaves isLaunched false, and the host gets that false as its answer.
    return isLaunched = game.didFinishLaunching();
}

}

jboolean KORVAN_VIEW_ENTRY(open)(JNIEnv* env, jclass, jstring deployment, jstring package, jstring settings)
{
    // The order counts: the folder is set before the deployment is loaded, and the settings are
    // opened only if that load succeeds.
    files::setPackageFolder(toString(env, package));
    return korvan::Deployment::load(toString(env, deployment))
        && Settings::getInstance()->open(toString(env, settings));
}

void KORVAN_VIEW_ENTRY(surfaceCreated)(JNIEnv*, jclass, jfloat dotsPerInch)
{
    becomeEngineThread();
    gl::contextChanged();
    View::getInstance().setDotsPerInch(dotsPerInch);
}

jboolean KORVAN_VIEW_ENTRY(surfaceChanged)(JNIEnv*, jclass, jint width, jint height)
{
    View::getInstance().setFrameSize({ width, height });
    // Each change of size starts the wait anew: one that comes after 0.8 s moves the end to 1.8 s.
    lastMomentToTurn = Clock::now() + TURNING_TIME;
    // True can also mean that the game still waits: 1080 by 1920 does, while 1920 by 1080 or a
    // square launches at once.
    return isLaunched || width < height || launch();
}

jboolean KORVAN_VIEW_ENTRY(drawFrame)(JNIEnv*, jclass)
{
    const auto start = pace.begin(Clock::now());
    std::this_thread::sleep_until(start);
    if (!isLaunched) {
        Director::getInstance().draw(); // black
        return start < lastMomentToTurn || launch();
    }
    // Measured between the starts that the pace gives, not the moments at which the thread wakes,
    // so a late wake-up doesn't show in it. Starts 20 ms apart give 0.02.
    const std::chrono::duration<float> seconds = start - std::exchange(lastFrame, start);
    Director::getInstance().runFrame(seconds.count());
    return !Director::getInstance().hasEnded();
}

void KORVAN_VIEW_ENTRY(touch)(JNIEnv*, jclass, jint action, jint finger, jfloat x, jfloat y, jlong milliseconds)
{
    // An action that isn't in the table posts nothing. The time goes on in seconds: 1500 ms
    // becomes 1.5.
    for (const auto& [known, phase] : ACTIONS) {
        if (known == action)
            Input::getInstance().postTouch(
                phase, finger, View::getInstance().pixelToWorld({ x, y }), static_cast<double>(milliseconds) / 1000);
    }
}

void KORVAN_VIEW_ENTRY(releaseKey)(JNIEnv*, jclass, jint code)
{
    for (const auto& [known, key] : KEYS) {
        if (known == code)
            Input::getInstance().postKey(key);
    }
}

void KORVAN_VIEW_ENTRY(type)(JNIEnv* env, jclass, jstring text)
{
    Input::getInstance().postText(toString(env, text));
}

void KORVAN_VIEW_ENTRY(pause)(JNIEnv*, jclass)
{
    // A second pause in a row does nothing, just as resume does nothing while the game is
    // animating.
    if (!isLaunched || !Director::getInstance().isAnimating())
        return;
    Input::getInstance().cancelAllTouches();
    game.didEnterBackground();
}

void KORVAN_VIEW_ENTRY(resume)(JNIEnv*, jclass)
{
    if (isLaunched && !Director::getInstance().isAnimating())
        game.willEnterForeground();
}
