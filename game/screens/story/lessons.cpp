#include "game/screens/story/lessons.h"

#include "game/master/tutorial/TutorialContentMaster.h"
#include "game/screens/story/playStory.h"
#include "game/ui/ZOrder.h"
#include "game/ui/swallowTouches.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/userdata/UserData.h"

namespace korvan {

void lessons::playStory(SceneBase& scene, size_t index, std::function<void()> then)
{
    // Until the story has come and gone, the player can't tap past the lesson.
    const auto shield = engine::Node::create();
    swallowTouches(shield);
    scene.addChild(shield, ZOrder::LOADING);
    const auto goOn = [shield, then] {
        shield->removeFromParent();
        then();
    };

    const auto lesson = UserData::getInstance()->getCurrentTutorialContent();
    const auto ids = lesson ? lesson->getNovelMasterIds() : std::vector<std::string>();
    if (index < ids.size())
        return korvan::playStory(scene, ZOrder::LOADING, ids[index], { .onFinished = goOn });
    // By then the screen has slid in, and stands where the next step points.
    scene.scheduleOnce("lesson", 2 * SceneBase::SLIDE_SECONDS, goOn);
}

void lessons::pointAt(SceneBase& scene, const engine::Rect& target, std::function<void()> onTapped)
{
    const auto pointer = TutorialLayer::create(target);
    pointer->setCallback(std::move(onTapped));
    scene.addChild(pointer, ZOrder::LOADING);
}

}
