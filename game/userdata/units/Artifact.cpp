/*
 * Builds an artifact from a row or from its kind alone, and judges which units may carry it. The
 * constructor for a row hands over to the one for a kind, which copies the master's stats once. A
 * unit must pass both the element and the race check.
 */
#include "game/userdata/units/Artifact.h"

#include "game/base/LazyJSON.h"
#include "game/master/owned/Unit2.h"
#include "game/userdata/UserData.h"

#include <algorithm>

namespace korvan {

namespace {
constexpr char EVERY_RACE[] = "1"; // only where it stands alone
}

Artifact::Artifact(json_t* row)
    : Artifact(LazyJSON::getStringByPath(row, "artifact_master_id"))
{
    id = LazyJSON::getStringByPath(row, "id");
    favorite = LazyJSON::getBoolByPath(row, "favorite");
}

Artifact::Artifact(std::string masterId)
    : artifactMasterId(std::move(masterId))
    , artifactMaster(ArtifactMaster::get(artifactMasterId))
{
    // An unknown kind keeps the fields' defaults, among them FIRE as its element and no race
    // limit.
    if (!artifactMaster)
        return;
    maxHp = artifactMaster->getHp();
    attack = artifactMaster->getAttack();
    heal = artifactMaster->getHeal();
    element = artifactMaster->getElement();
    rarity = artifactMaster->getRarity();
    raceMasterIds = artifactMaster->getRaceMasterIds();
    skillMasterId = artifactMaster->getSkillMasterId();
}

std::shared_ptr<Artifact> Artifact::get(const std::string& id)
{
    // The row's owner is a temporary that lives until the end of this statement, long enough for
    // the constructor to read it.
    return create(UserData::getInstance()->findByIdentifier(UserData::TYPE_ARTIFACT, id).get());
}

std::pair<std::string, std::string> Artifact::getMagicCirclePath() const
{
    return artifactMaster ? artifactMaster->getMagicCirclePath() : std::pair<std::string, std::string>();
}

bool Artifact::isCompatible(const std::shared_ptr<Unit2>& unit) const
{
    if (!unit || !unit->getUnitMaster())
        return false;
    // This is a copy, so adding the main element leaves the master's list as it was.
    std::vector<Element> elements = unit->getUnitMaster()->getSubElements();
    elements.push_back(unit->getUnitMaster()->getElement());
    return isCompatible(elements, unit->getRaceMasterIdList());
}

bool Artifact::isCompatible(const std::vector<Element>& elements, const std::vector<std::string>& raceIds) const
{
    return isCompatibleElement(elements) && isCompatibleRace(raceIds);
}

bool Artifact::isCompatibleElement(const std::vector<Element>& elements) const
{
    return std::ranges::find(elements, element) != elements.end();
}

bool Artifact::isCompatibleRace(const std::vector<std::string>& raceIds) const
{
    return !hasRaceLimit() || std::ranges::find_first_of(raceIds, raceMasterIds) != raceIds.end();
}

bool Artifact::hasRaceLimit() const
{
    // Both an empty list and a lone "1" mean no limit, while "1" beside "3" is a limit to those
    // two.
    return raceMasterIds.size() == 1 ? raceMasterIds.front() != EVERY_RACE : !raceMasterIds.empty();
}

}
