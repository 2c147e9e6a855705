#pragma once

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"

// How a long-distance enemy looks from afar. `farness` is 0 at its nearest distance and 1 at its farthest.
namespace korvan {

class EnemyMaster;

float getFarness(const EnemyMaster& enemy, float distance);

// On the enemy's layer: it comes in from the horizon on a curve.
engine::Point getEnemyPositionFromDistance(float farness);

// For the contrast shader, which makes a farther enemy paler.
engine::Color getEnemyContrastColorFromDistance(float farness);

}
