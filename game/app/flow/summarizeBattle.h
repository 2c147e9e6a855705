#pragma once

#include "game/app/flow/RoadRecords.h"

namespace korvan {

// What the road from a battle's end needs of the parameters' quest and score. Either may be missing.
BattleSummary summarizeBattle(const SceneParams& params);

}
