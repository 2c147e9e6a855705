#pragma once

namespace korvan {

class BikeActionLayer;
class BikeMapSequence;
class BikeMotion;

// Lays the bike's shadow on the step under it: the smaller the higher the bike is, and cut off at the step's edge.
void updateShadow(BikeActionLayer& field, const BikeMapSequence& course, const BikeMotion& motion);

}
