#pragma once

#include "engine/graphics/nodes/SpriteBatchNode.h"
#include "game/battle/stages/field/NodePool.h"
#include "game/battle/stages/traps/TrapFrame.h"

namespace korvan {

class OneShotEffects;

// A bird, or a part of one that has burst.
struct PlumecrashTrapNode : engine::Sprite {
    enum class BirdState { WAITING, FLYING, STRUCK, KNOCKED };

    TrapMaster::Type type{};
    BirdState state = BirdState::WAITING;
    engine::Point velocity; // x is to the left
};

// The birds on the road, drawn in one batch. Each is flung so that it comes down on its cell as that passes the bike.
class PlumecrashFlock : public engine::SpriteBatchNode {
public:
    static bool isBird(TrapMaster::Type type);

    // Without the picture no bird is placed.
    PlumecrashFlock(const AssetToken& token, OneShotEffects& effects);

    void place(TrapMaster::Type type, engine::Point cell);
    void launch(const TrapApproach& approach);
    void update(float dt) override;
    void slide(float dx);
    void meet(TrapContact& contact);
    void clear() { spareBirds.putBackAll(*this); }

    PlumecrashTrapNode& getBird(size_t index) const { return static_cast<PlumecrashTrapNode&>(*getChildren()[index]); }

private:
    PlumecrashTrapNode& add(TrapMaster::Type type, const engine::Rect& picture, engine::Point position);
    void knock(PlumecrashTrapNode& bird);

    OneShotEffects& effects;
    NodePool<PlumecrashTrapNode> spareBirds;
};

}
