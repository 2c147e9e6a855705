#pragma once

#include "game/master/Vocabulary.h"
#include "game/master/elements/Element.h"

// How the tables spell the elements, where they don't take numbers.
namespace korvan::ElementUtil {

inline constexpr Word<Element> NAMES[] = {
    { "fire", Element::FIRE },
    { "water", Element::WATER },
    { "forest", Element::FOREST },
    { "light", Element::LIGHT },
    { "dark", Element::DARK },
    { "heal", Element::HEAL },
    { "rainbow", Element::RAINBOW },
    { "damage", Element::DAMAGE },
};

}
