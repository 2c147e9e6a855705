#pragma once

#include "engine/base/Geometry.h"
#include "game/battle/ride/RideState.h"
#include "game/battle/rules/road/BikeBehavior.h"
#include "game/battle/rules/road/Road.h"

namespace korvan {

class BikeMapSequence;

// Where the bike is and how it moves over a course: jumps, drops, landings, the fall out of the picture and the way
// back. It knows no node. Its owner slides the course, and shows and sounds what it is told.
class BikeMotion {
public:
    enum class Event {
        Jumped,
        JumpedOffAStep, // a second jump so close above a step that it looks like a first
        JumpedInTheAir,
        Hovered,
        RolledOff,
        Landed,
        LandedFromAFall,
        FellOut,
        Reappeared,
        Recovered,
    };

    class Owner {
    public:
        virtual void onMotion(Event event) = 0;
        virtual bool isInvincible() const = 0;
        // For how long a slow drag downwards has held the first jump back.
        virtual float getJumpingStoppedTime() const = 0;
        // Whether the wall of a hole carries the bike back.
        virtual bool undergroundDragEnabled() const = 0;

    protected:
        ~Owner() = default;
    };

    // A floating bike can't fall through the bottom row.
    enum class FloatMode { None, Floating, UntilSolidGround };

    static constexpr int IN_THE_AIR = -1;
    static constexpr float HALF_WIDTH = 66.5f;
    static constexpr float HEIGHT = 128;

    BikeMotion(BikeMapSequence& course, const BikeBehavior& behavior, Owner& owner);
    // A ghost of it, to try a move out: it tells another owner.
    BikeMotion ghost(Owner& watcher) const;

    RideState getState() const { return state; }
    void setState(RideState next);
    float getStateTime() const { return stateTime; }
    void passTime(float dt) { stateTime += dt; }
    int getRow() const { return row; }
    bool isFalling() const;

    // Puts the bike at the left edge, on the lowest step.
    void placeAtStart();

    // What the player asks for. A jump that the state doesn't allow returns false.
    bool jump();
    void goDown(bool isForced);
    // Whether a drop that follows a jump after `delay` would find a step to land on.
    bool canGoDownAfterJumping(float delay) const;

    void executeFirstJump();
    void startFreeFall();

    // True once the bike has ridden in.
    bool updateEntering(float dt);
    void updateBikeOnGround();
    // These two return false when the bike has fallen out of the picture.
    bool updateBikeJumping(float dt);
    bool updateBikeGoingDownBlock(float dt);
    void updateBikeToDefaultPosition(float dt);
    void updateFloatingUpFromUnderground(float dt);

    void updateBikeFallenDownWait();
    // After the course has slid by the speed.
    void updateBikeSearchingForRecoveryPoint(float dt);
    void updateBikeWaitForRecovery();

    bool isBackWheelOnAStep() const;

    engine::Point position; // the middle of the wheels' line
    float speed = 0; // over the course; negative in a knock-back
    FloatMode floatMode = FloatMode::None;

private:
    bool isProtected() const { return floatMode != FloatMode::None || owner->isInvincible(); }
    bool isOverStep(int stepRow, float x) const;
    int findLowestStep() const;
    bool isInGraceAfterEdge() const;
    bool bikeIsInsideSwipeArea(float height) const;
    void executeSecondJump(bool isAerial);
    bool checkStepCollision(int rows, float nextY);
    bool checkFallenDown(float nextY);
    void accelerateDownwards(float gravity, float dt);

    BikeMapSequence& course;
    const BikeBehavior& behavior;
    Owner* owner;

    RideState state = RideState::Entering;
    float stateTime = 0;
    int row = IN_THE_AIR;
    float jumpStartY = 0;
    float verticalSpeed = 0; // downwards
    int goDownStartRow = IN_THE_AIR;
    bool secondJumpRequested = false;
    bool fellFromEdge = false;
    float recoveryDistance = 0; // still to go
};

}
