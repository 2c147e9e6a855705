/*
 * Builds an eased move whose duration follows from the distance.
 */
#include "game/battle/actions/swap/formChange.h"

#include "engine/actions/Actions.h"

namespace korvan::formChange {

namespace {
constexpr float SINKING_SPEED = 20; // points a second
constexpr float SINKING_EASE = 2.5f;
}

engine::Ref<engine::Action> sinkTo(engine::Point rest, float way)
{
    using namespace engine::actions;
    // A way of 10 takes 0.5 seconds, a negative one none.
    return easeInOut(moveTo(std::max(way, 0.f) / SINKING_SPEED, rest), SINKING_EASE);
}

}
