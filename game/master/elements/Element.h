#pragma once

namespace korvan {

// Units and enemies have one of the first five; the last three are kinds of sphere. A saved run holds their
// numbers; FlatBuffers rows have a numbering of their own: see ElementUtil::getElementFromFbsElement.
enum class Element { FIRE, WATER, FOREST, LIGHT, DARK, HEAL, RAINBOW, DAMAGE };

// The slot in which a rental unit is offered. A saved run holds its number.
enum class RentalUnitType { FIRE, WATER, FOREST, LIGHT, DARK, FREE };

}
