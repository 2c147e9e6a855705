#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

struct json_t;

namespace korvan {

class Artifact;
class BikeBox;
class Unit2;

// One party, by ids: the map leads from a slot to its unit. Slot 0 is the leader's; an empty slot may hold "".
// Units, artifacts and the bike are looked up anew at each call, and are null for an empty slot.
class Deck : public std::map<int, std::string> {
public:
    static constexpr int LEADER = 0;
    static constexpr int MEMBER_COUNT = 4;
    static constexpr int ARTIFACT_COUNT = 3;

    Deck() = default;
    explicit Deck(json_t* deck);
    // The party that a quest brings along. Its units and artifacts are made from the tables, not taken from the boxes.
    explicit Deck(const std::string& fixedPartyJson);

    std::shared_ptr<json_t> toJson() const;
    bool isFixedParty() const { return !fixedPartyUnits.empty(); }

    std::string getUnitId(int slot) const { return contains(slot) ? at(slot) : ""; }
    std::shared_ptr<Unit2> getUnit(int slot) const { return getUnit(getUnitId(slot)); }
    std::shared_ptr<Unit2> getUnit(const std::string& unitId) const;
    std::vector<std::shared_ptr<Unit2>> getUnits() const; // those that there are, in slot order
    std::vector<std::string> getUnitIds() const; // of all six places, the last of which is a supporter's
    int getCost() const;

    const std::map<int, std::string>& getArtifactIds() const { return artifactIds; }
    std::string getArtifactId(int slot) const { return artifactIds.contains(slot) ? artifactIds.at(slot) : ""; }
    void setArtifactId(int slot, std::string id) { artifactIds[slot] = std::move(id); }
    // Null too for one that the player no longer owns.
    std::shared_ptr<Artifact> getArtifact(int slot) const { return getArtifact(getArtifactId(slot)); }
    std::shared_ptr<Artifact> getArtifact(const std::string& artifactId) const;
    // Whether the slot holds an artifact that suits the leader, whose abilities have opened that slot.
    bool canLeaderCarry(int artifactSlot) const;

    // Whether the player still owns all that stands in it.
    bool isComplete() const;

    const std::string& getBikeBoxId() const { return bikeBoxId; }
    void setBikeBoxId(std::string id) { bikeBoxId = std::move(id); }
    std::shared_ptr<BikeBox> getBikeBox() const;

private:
    std::map<int, std::string> artifactIds;
    std::string bikeBoxId;
    std::map<std::string, std::shared_ptr<json_t>> fixedPartyUnits;
};

}
