#pragma once

#include "game/battle/hud/faces/NumberLabel.h"
#include "game/battle/rules/party/SkillState.h"

namespace korvan {

// What a unit's face says of its skill: the attacks until it is ready, or one mark for its state.
class SkillMarks {
public:
    // Finds its nodes in a face's unit group, and hides them.
    void attach(engine::Node* group);

    // A mark that blinks shows in one phase of two. A state that stays leaves the count alone, unless forced.
    void show(SkillState newState, bool hasSkill, bool blinkPhase, bool isForced);
    SkillState getState() const { return state; }

    void setCount(int attacks) { count.set(attacks); }

private:
    SkillState state = SkillState::NONE;
    NumberLabel count;
    engine::Node* ready = nullptr;
    engine::Node* cover = nullptr;
    engine::Node* transformationReady = nullptr;
    engine::Node* transformationWaiting = nullptr;
};

// The lock that an enemy has put on a unit's skill, with the uses that it lasts or the sign for "endless".
class SkillLockMarks {
public:
    static constexpr int ENDLESS = -1;

    void attach(engine::Node* group);

    // Nothing stands for no lock.
    void show(std::optional<int> remainingCount);
    bool isShown() const { return icon->isVisible(); }
    engine::Point getPosition() const { return icon->getPosition(); }

private:
    engine::Node* icon = nullptr;
    engine::Node* endless = nullptr;
    NumberLabel count;
};

}
