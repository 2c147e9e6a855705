#include "desktop/pilot/AutoRider.h"

#include "engine/graphics/TextureCache.h"
#include "game/battle/hud/BikeFaceNode.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/scene/BikeScene.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeTrapLayer.h"
#include "game/master/tutorial/TutorialEventMaster.h"
#include "game/screens/story/NovelLayer.h"

#include <thread>

namespace desktop {

using namespace korvan;

namespace {

constexpr float FRAME = engine::Director::FRAME_SECONDS;
constexpr engine::Point ON_THE_ROAD{ 700, 330 };
constexpr engine::Point SWIPED{ 700, 270 };
constexpr int FRAMES_BETWEEN_TAPS = 15; // on a story, a hint or a face
constexpr int FRAMES_BEFORE_AN_EDGE = 6;
constexpr int FRAMES_FOR_A_SKILL = 12; // of safe road
constexpr float TRAP_SECONDS = 0.3f; // ahead

// Rides on ahead of the bike without a touch.
class Ghost : BikeMotion::Owner {
public:
    explicit Ghost(const BikeMotion& bike)
        : motion(bike.ghost(*this))
    {
    }

    Ghost& jumping()
    {
        motion.jump();
        return *this;
    }

    // Whether it is on a step after these frames, or lands on one.
    bool survives(int frames = 0)
    {
        for (; frames > 0 || motion.getState() != RideState::OnGround; --frames) {
            motion.passTime(FRAME);
            motion.position.x += motion.speed * FRAME;
            if (motion.getState() == RideState::OnGround)
                motion.updateBikeOnGround();
            else if (!motion.updateBikeJumping(FRAME))
                return false;
        }
        return true;
    }

private:
    void onMotion(BikeMotion::Event) override {}
    bool isInvincible() const override { return false; }
    float getJumpingStoppedTime() const override { return 0; }
    bool undergroundDragEnabled() const override { return false; }

    BikeMotion motion;
};

bool isTrapAhead(const BikeScene& scene)
{
    const BikeMotion& bike = scene.getActionController().getMotion();
    bool isAhead = false;
    scene.getLayers().action->getTrapLayer()->forEachTrap([&](TrapMaster::Type type, const engine::Node& trap) {
        const engine::Point away = trap.getPosition() - bike.position;
        const bool isInTheWay = away.y > -30 && away.y < 170 && type != TrapMaster::Type::LASER;
        isAhead = isAhead || (isInTheWay && trap.isVisible() && away.x > 0 && away.x < 50 + bike.speed * TRAP_SECONDS);
    });
    return isAhead;
}

bool mustJump(const BikeScene& scene)
{
    const BikeMotion& bike = scene.getActionController().getMotion();
    switch (bike.getState()) {
    case RideState::OnGround:
        return !Ghost(bike).survives(FRAMES_BEFORE_AN_EDGE) || (isTrapAhead(scene) && Ghost(bike).jumping().survives());
    case RideState::Jump1:
    case RideState::FreeFall: return bike.isFalling() && !Ghost(bike).survives() && Ghost(bike).jumping().survives();
    default: return false;
    }
}

// Any jump that doesn't save the bike keeps it away from the spheres.
bool mayHop(const BikeScene& scene)
{
    const BikeMotion& bike = scene.getActionController().getMotion();
    constexpr int FRAMES_OF_A_JUMP = 40;
    return bike.getState() == RideState::OnGround && !scene.getActionController().mapIsFlatten()
        && (!Ghost(bike).jumping().survives() || Ghost(bike).survives(FRAMES_OF_A_JUMP));
}

// A story does, and the stranger whom the riding lesson introduces.
bool waitsForATap(const BikeScene& scene)
{
    const BikeSceneState state = scene.getSceneState();
    return (scene.getNovelLayer() && !scene.getNovelLayer()->getIsDetached())
        || (state == BikeSceneState::FirstTutorialParts && scene.getActionController().mapIsFlatten());
}

bool waitsForServer(BikeSceneState state)
{
    using enum BikeSceneState;
    return (state >= SendingTutorialAPI && state <= WaitForRemotePlayerQuestCleared) || state == SendingContinue
        || state == WaitForBattle;
}

}

AutoRider::Outcome AutoRider::rideFor(float seconds)
{
    std::ignore = rideUntil([] { return false; }, seconds);
    return outcome;
}

AutoRider::Outcome AutoRider::rideToLose()
{
    wantsToLose = true;
    ride();
    wantsToLose = false;
    return outcome;
}

bool AutoRider::rideUntil(const Pilot::Condition& holds, float seconds)
{
    outcome = Outcome::RIDING;
    bool hasHeld = holds();
    for (const int last = frames + static_cast<int>(seconds / FRAME); !hasHeld && frames < last; hasHeld = holds()) {
        if (outcome != Outcome::RIDING || !BikeScene::getRunning())
            break;
        rideFrame();
    }
    if (std::exchange(finger, Finger::UP) != Finger::UP)
        pilot.release();
    return hasHeld;
}

void AutoRider::rideFrame()
{
    const engine::Ref scene = BikeScene::getRunning();
    ++frames;
    // Or a story would last more frames on a slow disk, and the run would differ.
    if (scene && scene->getNovelLayer())
        engine::TextureCache::waitForDecoding();
    if (finger == Finger::SWIPING) {
        finger = Finger::DOWN;
        pilot.moveTo(SWIPED);
    } else if (std::exchange(finger, Finger::UP) == Finger::DOWN) {
        pilot.release();
    } else if (scene) {
        steer(*scene);
    } else {
        pilot.step();
    }

    if (!scene)
        return;
    if (waitsForServer(scene->getSceneState()))
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    else if (scene->getSceneState() == BikeSceneState::Result)
        outcome = Outcome::WON;
    else if (scene->sceneIsLoseState())
        outcome = Outcome::LOST;
}

void AutoRider::steer(const BikeScene& scene)
{
    const bool mayTap = frames % FRAMES_BETWEEN_TAPS == 0;
    if (waitsForATap(scene))
        return mayTap ? press(ON_THE_ROAD) : pilot.step();
    if (scene.getActionController().getTutorialEvent()) {
        if (!mayTap || !answerLesson(scene))
            pilot.step();
        return;
    }

    if (wantsToLose ? mayHop(scene) : mustJump(scene))
        return press(ON_THE_ROAD);
    const BikeMotion& bike = scene.getActionController().getMotion();
    const bool hasTime = mayTap && bike.getState() == RideState::OnGround && Ghost(bike).survives(FRAMES_FOR_A_SKILL);
    if (!(hasTime && usesSkills && !wantsToLose && tapSkill(scene)))
        pilot.step();
}

void AutoRider::press(engine::Point place)
{
    finger = Finger::DOWN;
    pilot.press(place);
}

bool AutoRider::answerLesson(const BikeScene& scene)
{
    const auto trigger = scene.getActionController().getTutorialEvent()->getTrigger();
    if (trigger == TutorialEventMaster::SKILL)
        return tapSkill(scene);
    press(ON_THE_ROAD);
    if (trigger == TutorialEventMaster::SWIPE)
        finger = Finger::SWIPING;
    return true;
}

bool AutoRider::tapSkill(const BikeScene& scene)
{
    if (scene.getSceneState() != BikeSceneState::Idle && !scene.getActionController().getTutorialEvent())
        return false;
    for (const BikeFaceNode* face : scene.getLayers().hud->getFaceNodes()) {
        const SkillState state = face->getUnit() ? face->getUnit()->getSkillState() : SkillState::NONE;
        if (state == SkillState::READY || state == SkillState::TRANSFORMATION_READY) {
            press(Pilot::centerOf(*face));
            return true;
        }
    }
    return false;
}

}
