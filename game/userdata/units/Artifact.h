#pragma once

#include "game/master/units/ArtifactMaster.h"

struct json_t;

namespace korvan {

class Unit2;

// One artifact: either the player's own, from a row of the box, or one that is only shown, which has no id.
// Its stats are copies of its master's, so that long lists sort without look-ups. Setters only store.
class Artifact {
public:
    Artifact() = default;
    explicit Artifact(json_t* row);
    explicit Artifact(std::string masterId);

    static std::shared_ptr<Artifact> create(json_t* row) { return std::make_shared<Artifact>(row); }
    static std::shared_ptr<Artifact> create(const std::string& kind) { return std::make_shared<Artifact>(kind); }
    // Blank, never null, for an id that isn't in the box.
    static std::shared_ptr<Artifact> get(const std::string& id);

    const std::string& getID() const { return id; }
    void setID(std::string value) { id = std::move(value); }
    const std::string& getArtifactMasterId() const { return artifactMasterId; }
    void setArtifactMasterId(std::string value) { artifactMasterId = std::move(value); }
    bool getFavorite() const { return favorite; }
    void setFavorite(bool value) { favorite = value; }
    // Null, and all stats 0, for a kind that the tables don't know.
    const std::shared_ptr<ArtifactMaster>& getArtifactMaster() const { return artifactMaster; }
    void setArtifactMaster(std::shared_ptr<ArtifactMaster> value) { artifactMaster = std::move(value); }

    int getMaxHp() const { return maxHp; }
    int getAttack() const { return attack; }
    int getHeal() const { return heal; }
    Element getElement() const { return element; }
    int getRarity() const { return rarity; }
    void setRarity(int value) { rarity = value; }
    const std::vector<std::string>& getRaceMasterIds() const { return raceMasterIds; }
    const std::string& getSkillMasterId() const { return skillMasterId; }

    std::string getImagePath() const { return ArtifactMaster::getImagePath(artifactMasterId); }
    std::string getFrameImagePath() const { return ArtifactMaster::getFrameImagePath(artifactMasterId); }
    std::pair<std::string, std::string> getMagicCirclePath() const;

    // A unit may carry it when it has the artifact's element and, if there is a limit, one of its races.
    bool isCompatible(const std::shared_ptr<Unit2>& unit) const;
    bool isCompatible(const std::vector<Element>& elements, const std::vector<std::string>& raceIds) const;
    bool isCompatibleElement(const std::vector<Element>& elements) const;
    bool isCompatibleRace(const std::vector<std::string>& raceIds) const;
    bool hasRaceLimit() const;

private:
    std::string id;
    std::string artifactMasterId;
    bool favorite = false;
    std::shared_ptr<ArtifactMaster> artifactMaster;
    int maxHp = 0;
    int attack = 0;
    int heal = 0;
    Element element = Element::FIRE;
    int rarity = 0;
    std::vector<std::string> raceMasterIds;
    std::string skillMasterId;
};

}
