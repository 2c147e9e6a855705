#pragma once

#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"
#include "game/ui/animation/ActionSlot.h"

namespace korvan {

class QuestMaster;

// The heroine while she is off the bike: she flies up and back, hovers at the left edge, summons, and returns to her
// seat. `bike` is always the bike's position.
class SummonMiruNode : public engine::QAVNode {
public:
    enum class State { HIDDEN, FLYING_UP, IDLE, HOVERING, SUMMONING, RETURNING };

    static Resources::QAV getCharacterQav(const QuestMaster& quest);

    bool init(const AssetToken& token, const QuestMaster& quest);

    void playGoUp(engine::Point bike);
    void playSummon();
    void playGoDown();
    void showPoisonEffect();

    // True in the frame in which she is back on the bike.
    bool updateMiru(float dt, engine::Point bike);

    State getState() const { return state; }

private:
    void enter(State next);
    void flyUp(float dt);
    void moveToWaitingPosition(float dt, float targetY);
    bool flyBack(engine::Point seat);

    State state = State::HIDDEN;
    float elapsed = 0; // in this state
    float verticalSpeed = 0;
    engine::Point flightStart;
    ActionSlot tintAction;
};

}
