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

    // Goes on. True when the frame ends with that: the time is up, or the room is being joined again.
    bool holdFrame();
    // This player rides no more.
    void stop() { isStopped = true; }

private:
    void onTimeUp();

    BattleRun& run;
    PauseMenu& pause;
    bool isStopped = false;
};

}
