#pragma once

namespace korvan {

class PauseMenu;
struct BattleRun;

// A raid's time, which stops for nobody.
class RaidTime {
public:
    RaidTime(BattleRun& run, PauseMenu& pause)
        : run(run)
        , pause(pause)
    {
    }

    // False when the frame ends here: the time is up, or the room is being joined again.
    bool update(float seconds, float realSeconds);
    // This player rides no more.
    void stop() { isStopped = true; }

private:
    void onTimeUp();

    BattleRun& run;
    PauseMenu& pause;
    bool isStopped = false;
};

}
