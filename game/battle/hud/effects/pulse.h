#pragma once

#include "engine/actions/Actions.h"

namespace korvan {

// The HUD's warning light: on and off once a second, for ever.
inline engine::Ref<engine::Action> createPulse()
{
    using namespace engine::actions;
    return forever(sequence({ fadeIn(0.5f), fadeOut(0.5f) }));
}

// Lights up at once and dies away slowly.
inline engine::Ref<engine::Action> createFlare()
{
    using namespace engine::actions;
    return sequence({ easeOut(fadeIn(0.1f), 2), easeIn(fadeOut(1), 3) });
}

}
