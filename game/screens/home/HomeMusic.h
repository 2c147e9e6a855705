#pragma once

#include "game/assets/AssetToken.h"
#include "game/userdata/clock/Time.h"

#include <vector>

namespace korvan {

class MusicOptionMaster;

// Which music the home plays, and so which town it shows: the player's choice while that is in season, unless a
// campaign's music forces itself in, once or for as long as it runs.
class HomeMusic {
public:
    using Option = std::shared_ptr<MusicOptionMaster>;

    static void getRequiredAssets(AssetNames& files);
    // The music of every option that is open or will be, since the choice may change while the home stands.
    static void getRequiredContentAssets(AssetNames& files);
    // Of the stored choice, for a screen that the player leaves with it playing again.
    static void getChosenMusicAssets(AssetNames& files);

    // The options on offer, the most forceful first.
    static std::vector<Option> getForceSortedMusic(long time);

    // Stores the choice in the settings, where the player's own lies too.
    void choose();
    // The stored one, or null when it has no row.
    static Option getChosen();
    bool isScheduleOver() const { return scheduleEndTime < Time::now(); }

    // Nothing changes when the stored option has no row.
    static void play(const AssetToken& token, bool fade);

private:
    long scheduleEndTime = Time::NEVER;
};

}
