#pragma once

#include "game/master/store/MasterGeneration.h"
#include "game/userdata/raids/RaidIdeaArea.h"

#include <map>

namespace korvan {

// The parts of the raids' introduction that are noted on the device.
enum class RaidTutorialPage : int { STORY_TOWER = 1, BATTLE_LIST };

// The building sites of the raids' map: which raid stands where, and which of them the player has yet to see. Each raid
// has its site for good; the master data only say whether it exists, and when it runs.
class RaidIdeaAreaController {
public:
    enum AREA { NO_AREA, AREA_1, AREA_2, AREA_3, AREA_4, STORY_TOWER };

    using Areas = std::map<std::string, std::shared_ptr<RaidIdeaArea>>; // by the raid's id, so from site 1 to 4

    static RaidIdeaAreaController* get();

    // Brings the areas in line with the master data and the clock; every screen does so before it reads them. True when
    // one of the raids runs now.
    bool updateIdeaAreaMap();
    Areas& getIdeaAreaMap() { return areas; }
    void resetIdeaAreaMap();

    // Where the map's opening animation starts; "" while no raid runs.
    std::string getTransitionLabel() const;

    // Whether the map has a raid that the player can enter.
    static bool hasArea();
    // Whether a raid has opened that the player hasn't entered yet.
    static bool hasNewArea();
    // Whether the area's raid runs, and the story that reveals it has been read.
    static bool isRevealed(const RaidIdeaArea& area);
    // Whether this story has revealed a raid that runs and hasn't been entered yet.
    static bool isRevealedBy(const std::string& storyMasterId);

    static AREA getArea(const std::string& eventMasterId);
    static std::string getEventMasterId(int area);

    // The lesson about the story tower is due after the first battle, while there is a main chapter to lead into; the
    // one about battles until that battle begins.
    static bool shouldStartTutorialStory();
    static bool shouldStartTutorialEmpress();
    // Whether the latter is given in this raid: only the first one teaches, while it runs.
    static bool isLessonDueIn(const std::string& eventMasterId);

private:
    void init();

    Areas areas;
    MasterGeneration generation;
};

}
