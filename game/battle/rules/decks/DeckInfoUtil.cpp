/*
 * Turns a deck into the units, artifacts and leader skill components that the battle formulas
 * take, and gets the deck's totals from those. Units come in the deck's order with the supporter's
 * last, and later steps lean on that: the front unit is taken for the leader, and the back one is
 * asked whether it is the supporter's. Totals that start from a deck go through DeckParty, which
 * calls back into the list builders here, while those that start from units use lists the caller
 * has built.
 */
#include "game/battle/rules/decks/DeckInfoUtil.h"

#include "game/battle/rules/decks/DeckParty.h"
#include "game/battle/rules/formulas/BikeDamageCalculator.h"
#include "game/battle/rules/formulas/measures.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/campaigns/ScenarioCampaignMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/master/quests/QuestMaster.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/Deck.h"
#include "game/userdata/quests/QuestSupporter.h"
#include "game/userdata/units/Artifact.h"

#include <algorithm>

namespace korvan {

namespace {

using Formulas = BikeDamageCalculator;

// Both leader skill lists below come out empty when this is true. Without a quest nothing is
// silenced.
bool silencesLeaders(const DeckInfoUtil::Quest& quest)
{
    return quest && quest->getFbsQuest().is_leader_skill_invalid();
}

}

Deck DeckInfoUtil::getDeckForQuest(const QuestMaster& quest, const Deck& chosen)
{
    return quest.hasFixedParty() ? Deck(quest.getSpecificDeck()) : chosen;
}

BikeUnits DeckInfoUtil::getUserBikeUnits(const Deck* deck, bool forMultiplayer)
{
    BikeUnits units;
    for (int position = 0; const auto& [slot, unitId] : *deck) {
        // The index counts the units found, the position the entries of the deck. With three
        // entries of which the second has no unit, the third gets index 1 but position 2.
        if (auto unit = deck->getUnit(unitId))
            units.push_back(std::make_shared<BikeUnit>(
                std::move(unit), static_cast<int>(units.size()), position, false, forMultiplayer));
        ++position;
    }
    return units;
}

std::shared_ptr<BikeUnit> DeckInfoUtil::getSupporterBikeUnit(int index, const Quest& quest, const Helper& supporter)
{
    // The quest's default unit is tried only when there is no supporter at all, not when a
    // supporter turns out to have no unit to lend.
    auto unit = supporter ? supporter->getCurrentRentalUnit()
        : quest           ? QuestSupporter::createDefaultUnit(*quest)
                          : nullptr;
    // A unit without its master counts as no unit, so callers need to test only for null.
    return unit && unit->getUnitMaster() ? std::make_shared<BikeUnit>(std::move(unit), index, SUPPORTER_POSITION, true)
                                         : nullptr;
}

BikeUnits DeckInfoUtil::getBikeUnits(const Deck* deck, const Quest& quest, const Helper& supporter)
{
    BikeUnits units = getUserBikeUnits(deck);
    // The lent unit's index follows on from the player's, while its position is fixed: behind
    // three units it gets index 3 and position 5.
    if (auto lent = getSupporterBikeUnit(static_cast<int>(units.size()), quest, supporter))
        units.push_back(std::move(lent));
    return units;
}

BikeAfs DeckInfoUtil::getUserBikeArtifacts(const Deck& deck)
{
    BikeAfs afs;
    // Artifacts that can't be found are skipped, and the index counts only those kept, as with the
    // units.
    for (const auto& [slot, artifactId] : deck.getArtifactIds())
        if (auto artifact = deck.getArtifact(artifactId))
            afs.push_back(std::make_shared<BikeAf>(std::move(artifact), static_cast<int>(afs.size())));
    return afs;
}

bool DeckInfoUtil::enablesStrangersLeaderSkill(const Scenario& scenario)
{
    return scenario
        && std::ranges::count(ScenarioCampaignMaster::getEnableCampaigns(scenario),
               ScenarioCampaignMaster::ENABLE_LEADER_SKILL, &ScenarioCampaignMaster::getContentsType)
        > 0;
}

bool DeckInfoUtil::countsLeaderSkillOf(const Helper& supporter, const Quest& quest, const Scenario& scenario)
{
    // Any one of the three grounds is enough. The second looks only at the quest, so a stranger's
    // skill counts too where the quest names a default supporter.
    return (supporter && supporter->isFriend()) || (quest && !quest->getDefaultSupporterUnitId().empty())
        || enablesStrangersLeaderSkill(scenario);
}

BikeLeaderSkillComponents DeckInfoUtil::getUserBikeLeaderSkillComponentList(const BikeUnits& units, const Quest& quest)
{
    // The test for an empty list has to come first, as front() needs an element.
    return units.empty() || silencesLeaders(quest) ? Components() : units.front()->getLeaderSkillComponents();
}

BikeLeaderSkillComponents DeckInfoUtil::getSupporterBikeLeaderSkillComponentList(
    const std::shared_ptr<BikeUnit>& supporterUnit, const Scenario& scenario, const Quest& quest,
    const Helper& supporter)
{
    // These bars outrank every ground in countsLeaderSkillOf: even a friend's skill is left out
    // while supporters are locked.
    if (!supporterUnit || silencesLeaders(quest) || !UserData::getInstance()->isSupporterAndSpecialQuestUnlocked())
        return {};
    return countsLeaderSkillOf(supporter, quest, scenario) ? supporterUnit->getLeaderSkillComponents() : Components();
}

BikeLeaderSkillComponents DeckInfoUtil::getBikeLeaderSkillComponentList(
    const BikeUnits& units, const Scenario& scenario, const Quest& quest, const Helper& supporter)
{
    Components components = getUserBikeLeaderSkillComponentList(units, quest);
    // Looking at the last unit is enough because getBikeUnits appends the lent one. A list that
    // ends in one of the player's own units yields the leader's components alone.
    if (!units.empty() && units.back()->getIsSupporter())
        std::ranges::copy(getSupporterBikeLeaderSkillComponentList(units.back(), scenario, quest, supporter),
            std::back_inserter(components));
    return components;
}

int DeckInfoUtil::getTotalMaxHpByLeaderSkill(
    const Deck& deck, const Scenario& scenario, const Quest& quest, const Helper& supporter)
{
    // Each call gathers the whole party anew. A caller that wants several totals can build one
    // DeckParty and ask that.
    return DeckParty(deck, scenario, quest, supporter).getMaxHp();
}

int DeckInfoUtil::getTotalMaxHpByLeaderSkill(const BikeUnits& units, const Components& components)
{
    // No artifacts are passed on, so unlike the overload for a deck this one leaves them out.
    return Formulas::calcMaxHp(units, {}, components);
}

int DeckInfoUtil::getTotalHealByLeaderSkill(
    const Deck& deck, const Scenario& scenario, const Quest& quest, const Helper& supporter)
{
    return DeckParty(deck, scenario, quest, supporter).getHeal();
}

int DeckInfoUtil::getTotalAttackByLeaderSkill(
    const Deck& deck, const Scenario& scenario, const Quest& quest, const Helper& supporter)
{
    return DeckParty(deck, scenario, quest, supporter).getAttack();
}

float DeckInfoUtil::getAttackRatio(
    const BikeUnits& units, const std::shared_ptr<BikeUnit>& unit, const Components& components)
{
    // The ratios multiply, each taken as at the start of a run: chain 0, HP 100 of 100, combo 0.
    // Ratios of 2, 1, 1.5 and 1 would give 3.
    return Formulas::calcLeaderSkillBuffAttackRatio(units, unit, components, {}, {})
        * Formulas::calcLeaderSkillBuffAttackRatablyChainRatio(unit, components, 0)
        * Formulas::calcLeaderSkillBuffAttackRatablyHpRatio(unit, components, 100, 100)
        * Formulas::calcLeaderAndAfSkillBuffAttackRatablyComboRatio(unit, components, {}, 0);
}

int DeckInfoUtil::getTotalCostByBikeUnits(const BikeUnits& units)
{
    return measures::cost(units);
}

std::vector<std::string> DeckInfoUtil::getUnitMasterIdListByBikeUnits(const BikeUnits& units)
{
    std::vector<std::string> ids;
    for (const auto& unit : units)
        ids.push_back(unit->getUnit()->getUnitMasterId());
    return ids;
}

std::vector<std::string> DeckInfoUtil::getSkillMasterIdListByBikeUnits(const BikeUnits& units)
{
    std::vector<std::string> ids;
    for (const auto& unit : units)
        ids.push_back(unit->getUnit()->getUnitMaster()->getSkillMasterId());
    // The result can be shorter than `units`, so an index into one doesn't fit the other.
    std::erase(ids, "");
    return ids;
}

std::vector<Element> DeckInfoUtil::getElementListByBikeUnits(const BikeUnits& units)
{
    std::vector<Element> elements;
    for (const auto& unit : units) {
        // Each unit's main element comes right before its sub-elements, but nothing marks where
        // the next unit begins.
        elements.push_back(unit->getElement());
        std::ranges::copy(unit->getSubElements(), std::back_inserter(elements));
    }
    return elements;
}

}
