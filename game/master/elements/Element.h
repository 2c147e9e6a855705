#pragma once

namespace korvan {

// Units and enemies have one of the first five; the last three are kinds of sphere. FlatBuffers rows store elements in
// a numbering of their own: see ElementUtil::getElementFromFbsElement.
enum class Element { FIRE, WATER, FOREST, LIGHT, DARK, HEAL, RAINBOW, DAMAGE };

// The slot in which a rental unit is offered.
enum class RentalUnitType { FIRE, WATER, FOREST, LIGHT, DARK, FREE };

}
