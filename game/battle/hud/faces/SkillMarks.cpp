/*
 * Switches the marks for a unit's skill and its lock by turning nodes of a loaded layout on and
 * off. attach must come first, since the other methods use the nodes it finds without a check.
 */
#include "game/battle/hud/faces/SkillMarks.h"

#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

using namespace engine;

namespace {
// The numbers are the tags of the children in the layout and have to agree with it.
enum Tag {
    COUNT = 1,
    READY = 7,
    COVER = 8,
    LOCK_ENDLESS = 10,
    TRANSFORMATION_READY = 15,
    TRANSFORMATION_WAITING = 17,
    LOCK_COUNT = 19,
    LOCK = 21,
};
}

void SkillMarks::attach(Node* group)
{
    count = childOf<Label>(group, COUNT);
    ready = childOf(group, READY);
    cover = childOf(group, COVER);
    transformationReady = childOf(group, TRANSFORMATION_READY);
    transformationWaiting = childOf(group, TRANSFORMATION_WAITING);
    // Forced, because the state is NONE from the start: without a change the count and the cover
    // would stay as the layout has them.
    show(SkillState::NONE, false, false, true);
}

void SkillMarks::show(SkillState newState, bool hasSkill, bool blinkPhase, bool isForced)
{
    // The exchange stands first so that the new state is stored even when forced; the other way
    // round, || would skip it.
    if (std::exchange(state, newState) != newState || isForced) {
        const bool canTransform =
            state == SkillState::TRANSFORMATION_READY || state == SkillState::TRANSFORMATION_BLOCKED;
        count->setVisible(state == SkillState::CHARGING || (canTransform && hasSkill));
        cover->setVisible(state == SkillState::BLOCKED);
    }
    // These follow the blink and are set in every call, whether or not the state has changed.
    ready->setVisible(blinkPhase && state == SkillState::READY);
    transformationReady->setVisible(blinkPhase && state == SkillState::TRANSFORMATION_READY);
    transformationWaiting->setVisible(blinkPhase && state == SkillState::TRANSFORMATION_BLOCKED);
}

void SkillLockMarks::attach(Node* group)
{
    icon = childOf(group, LOCK);
    endless = childOf(group, LOCK_ENDLESS);
    count = childOf<Label>(group, LOCK_COUNT);
    show(std::nullopt);
}

void SkillLockMarks::show(std::optional<int> remainingCount)
{
    // A count of 3 shows the lock and the number, ENDLESS the lock and its sign, and no value
    // hides all three. A count of 0 is still shown as a number.
    const bool isCounted = remainingCount && *remainingCount != ENDLESS;
    icon->setVisible(remainingCount.has_value());
    endless->setVisible(remainingCount && !isCounted);
    count->setVisible(isCounted);
    if (isCounted)
        count.set(*remainingCount);
}

}
