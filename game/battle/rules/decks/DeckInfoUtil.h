#pragma once

#include "game/battle/rules/BattleRecords.h"
#include "game/master/elements/Element.h"

#include <string>

namespace korvan {

class Deck;
class QuestMaster;
class QuestSupporter;
class ScenarioMaster;

// What a deck is worth in a quest, by the battle's own formulas at the start of a run: full HP, no chain, no buffs.
// The scenario, the quest and the supporter may each be null.
class DeckInfoUtil {
public:
    using Scenario = std::shared_ptr<ScenarioMaster>;
    using Quest = std::shared_ptr<QuestMaster>;
    using Helper = std::shared_ptr<QuestSupporter>;
    using Components = BikeLeaderSkillComponents;

    static constexpr int SUPPORTER_POSITION = 5;

    // The quest's own party, if it has one.
    static Deck getDeckForQuest(const QuestMaster& quest, const Deck& chosen);

    static BikeUnits getUserBikeUnits(const Deck* deck, bool forMultiplayer = false);
    // The supporter's unit, or without a supporter the quest's own; else null.
    static std::shared_ptr<BikeUnit> getSupporterBikeUnit(int index, const Quest& quest, const Helper& supporter);
    static BikeUnits getBikeUnits(const Deck* deck, const Quest& quest, const Helper& supporter);
    static BikeAfs getUserBikeArtifacts(const Deck& deck);

    // Whether a campaign lets the leader skill of a supporter count who is no friend.
    static bool enablesStrangersLeaderSkill(const Scenario& scenario);
    static bool countsLeaderSkillOf(const Helper& supporter, const Quest& quest, const Scenario& scenario);
    static Components getUserBikeLeaderSkillComponentList(const BikeUnits& units, const Quest& quest);
    static Components getSupporterBikeLeaderSkillComponentList(const std::shared_ptr<BikeUnit>& supporterUnit,
        const Scenario& scenario, const Quest& quest, const Helper& supporter);
    static Components getBikeLeaderSkillComponentList(
        const BikeUnits& units, const Scenario& scenario, const Quest& quest, const Helper& supporter);

    static int getTotalMaxHpByLeaderSkill(
        const Deck& deck, const Scenario& scenario, const Quest& quest, const Helper& supporter);
    static int getTotalMaxHpByLeaderSkill(const BikeUnits& units, const Components& components);
    static int getTotalHealByLeaderSkill(
        const Deck& deck, const Scenario& scenario, const Quest& quest, const Helper& supporter);
    static int getTotalAttackByLeaderSkill(
        const Deck& deck, const Scenario& scenario, const Quest& quest, const Helper& supporter);
    static float getAttackRatio(
        const BikeUnits& units, const std::shared_ptr<BikeUnit>& unit, const Components& components);
    static int getTotalCostByBikeUnits(const BikeUnits& units);

    static std::vector<std::string> getUnitMasterIdListByBikeUnits(const BikeUnits& units);
    static std::vector<std::string> getSkillMasterIdListByBikeUnits(const BikeUnits& units); // of those that have one
    static std::vector<Element> getElementListByBikeUnits(const BikeUnits& units); // with sub-elements and repeats
};

}
