#pragma once

namespace korvan {

struct BattleRun;

enum class Saving { Queued, Waited }; // waited for where the process may be about to end

// Saves where the run stands, if it is one that the title can resume.
void saveBikeState(const BattleRun& run, Saving saving = Saving::Queued);
// At a moment from where a ranking must not be tried again.
void saveUnlessRanking(const BattleRun& run, Saving saving = Saving::Queued);

}
