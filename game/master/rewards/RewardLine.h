#pragma once

#include <string>
#include <vector>

namespace korvan {

// One of the things that a reward gives, as lists of rewards and their details tell of it.
struct RewardLine {
    enum Kind { SC1, SC2, HC, QUEST_KEY, UNIT, GACHA_TICKET, BIKE_SKIN };

    Kind kind;
    int count = 0;
    std::string name;
    std::string imagePath; // an asset name
    std::string description;

    // Appends the line of so many units, tickets or whatever it is; `id` says which. None at all, and an id that the
    // tables don't know, get no line.
    static void append(std::vector<RewardLine>& lines, Kind kind, long long count, std::string description,
        const std::string& id = "");
};

}
