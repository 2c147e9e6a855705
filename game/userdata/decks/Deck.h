#pragma once

#include <map>
#include <string>

struct json_t;

namespace korvan {

// One party, by ids: the map leads from a slot to its unit. Slot 0 is the leader's; an empty slot may hold "".
class Deck : public std::map<int, std::string> {
public:
    static constexpr int LEADER = 0;
    static constexpr int MEMBER_COUNT = 4;
    static constexpr int ARTIFACT_COUNT = 3;

    Deck() = default;
    explicit Deck(json_t* deck);

    std::string getUnitId(int slot) const { return contains(slot) ? at(slot) : ""; }
    std::string getArtifactId(int slot) const { return artifactIds.contains(slot) ? artifactIds.at(slot) : ""; }
    const std::string& getBikeBoxId() const { return bikeBoxId; }

private:
    std::map<int, std::string> artifactIds;
    std::string bikeBoxId;
};

}
