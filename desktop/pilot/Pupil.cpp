/*
 * Plays a lesson by looking at the screen every half second and answering what it finds there.
 * `obey` waits for an idle moment, then has `doNextThing` try the possible prompts in a fixed
 * order, and gives up once the game has rested too long. A caller repeats it for as long as it is
 * true.
 */
#include "desktop/pilot/Pupil.h"

#include "desktop/pilot/readStory.h"
#include "engine/controls/EditBox.h"
#include "game/base/callIfSet.h"
#include "game/battle/scene/BikeScene.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/story/NovelLayer.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/ui/tutorial/TutorialFingerNode.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/userdata/UserData.h"

namespace desktop {

using namespace korvan;

namespace {

// Longer than a screen takes to slide in and, within a lesson, than any animation between two things to do.
constexpr float SECONDS_OF_REST = 2;
constexpr float SECONDS_OF_REST_IN_LESSON = 10;
constexpr float SECONDS_TO_LOOK = 0.5f;
constexpr char BUSY[] = "Connecting";
constexpr char SLIDE_HINT[] = "Slide it to the right";
constexpr engine::Point SLIDE{ 192, 0 };
constexpr const char* ANSWERS[] = { "Skip", "OK", "Yes", "Close", "Today's gift" };

// A home that doesn't take taps yet has more to tell, and may begin a lesson then.
float getLongestRest()
{
    const auto* home = engine::runningSceneAs<HomeScene>();
    const bool isArriving = home && !home->isHomeLayerTouchable();
    const bool isInLesson = UserData::getInstance()->getLocalTutorialProgress() >= 0;
    return isArriving || isInLesson ? SECONDS_OF_REST_IN_LESSON : SECONDS_OF_REST;
}

}

bool Pupil::obey()
{
    bool hasObeyed = false;
    const auto lookAndObey = [&, rested = 0.f]() mutable {
        pilot.wait(SECONDS_TO_LOOK);
        // Movement or a "Connecting" sets the count back, so only unbroken rest adds up: the limit
        // of 2 is passed at the fifth look, that of 10 at the twenty-first.
        rested = Pilot::isIdle() && !pilot.shows(BUSY) ? rested + SECONDS_TO_LOOK : 0;
        hasObeyed = rested > 0 && !BikeScene::getRunning() && doNextThing();
        return hasObeyed || BikeScene::getRunning() || rested > getLongestRest();
    };
    // The wait also succeeds for a ride or a long rest, and `hasObeyed` tells those from a step
    // taken.
    return pilot.waitUntil(lookAndObey) && hasObeyed;
}

bool Pupil::doNextThing()
{
    const engine::Point middle = engine::visibleSize().center();
    if (pilot.findFront<NovelLayer>())
        return readStory(pilot);

    if (auto* field = pilot.findFront<engine::EditBox>(); field && field->isEditing()) {
        pilot.type("Nora");
        pilot.pressKey(engine::Key::Enter);
        return true;
    }
    if (auto* pointer = pilot.findFront<TutorialLayer>()) {
        callIfSet(onPointedAt);
        pilot.tap(pointer->getFingerNode()->getPosition());
        return true;
    }
    if (pilot.shows(SLIDE_HINT)) {
        pilot.drag(middle, middle + SLIDE);
        return true;
    }
    // The order matters where several show at once: "Skip" is taken before "OK".
    for (const char* answer : ANSWERS) {
        if (pilot.tapText(answer))
            return true;
    }
    // Without a prompt, this is the one screen tapped blindly. Elsewhere false lets the rest add
    // up.
    if (!engine::runningSceneAs<UnitStatusScene>())
        return false;
    pilot.tap(middle);
    return true;
}

}
