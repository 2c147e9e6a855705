#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace korvan {

class HomeLayerArgs;

// How the player comes back from a battle. The home is made under its black cover and out of the player's control. In
// its first frame it opens `questList`, if there is one; then it fades the cover out, starts its arrival sequence and
// calls `onArrived`.
struct HomeArrival {
    struct QuestList {
        std::string scenarioId;
        std::string chapterId;
        std::string sectionId;
    };

    std::shared_ptr<HomeLayerArgs> arguments;
    bool showsOpenMusicLineMessage = false;
    bool showsQuestSection = false;
    bool sendsDeathPartyInvitation = false;
    std::optional<QuestList> questList;
    std::function<void()> onArrived;
};

}
