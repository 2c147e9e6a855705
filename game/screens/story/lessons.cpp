/*
 * Plays a lesson's stories, waits for a screen to settle, and points at what is to be tapped next.
 * Each step is given what follows it as a callback, so a lesson is a chain of such calls. A shield
 * goes up as soon as a story or a wait is asked for, and comes down just before the chain goes on.
 */
#include "game/screens/story/lessons.h"

#include "game/master/tutorial/TutorialContentMaster.h"
#include "game/screens/story/playStory.h"
#include "game/ui/ZOrder.h"
#include "game/ui/swallowTouches.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/userdata/UserData.h"

namespace korvan {

namespace {

// Until it goes on, the player can't tap past the lesson.
std::function<void()> behindShield(SceneBase& scene, std::function<void()> then)
{
    const auto shield = engine::Node::create();
    swallowTouches(shield);
    scene.addChild(shield, ZOrder::LOADING);
    // The shield goes first, so that it doesn't lie over whatever `then` puts up.
    return [shield, then = std::move(then)] {
        shield->removeFromParent();
        then();
    };
}

}

void lessons::playStory(SceneBase& scene, size_t index, std::function<void()> then)
{
    const auto lesson = UserData::getInstance()->getCurrentTutorialContent();
    const auto ids = lesson ? lesson->getNovelMasterIds() : std::vector<std::string>();
    // With two stories, index 2 is the first to be passed over; without a current lesson, index 0
    // already is.
    if (index >= ids.size())
        return waitForScreen(scene, std::move(then));
    korvan::playStory(scene, ZOrder::LOADING, ids[index], { .onFinished = behindShield(scene, std::move(then)) });
}

void lessons::waitForScreen(SceneBase& scene, std::function<void()> then)
{
    scene.scheduleOnce("lesson", 2 * SceneBase::SLIDE_SECONDS, behindShield(scene, std::move(then)));
}

void lessons::pointAt(engine::Node& host, const engine::Rect& target, std::function<void()> onTapped)
{
    const auto pointer = TutorialLayer::create(target);
    pointer->setCallback(std::move(onTapped));
    host.addChild(pointer, ZOrder::MODAL);
}

}
