#pragma once

namespace korvan {

class BikeEnemy;

// For an enemy that has just been delayed: its whole wait grows, and what it has waited already still counts.
void lengthenWait(BikeEnemy& enemy);

}
