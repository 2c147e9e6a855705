#pragma once

namespace korvan {

struct BattleRun;

// Plays what fits the run now: the time limit's music, a boss's, a transformed unit's or the battle's own. Where a
// leader skill has chosen the music, that goes on.
void playBattleBgm(const BattleRun& run);

}
