// How a run begins: its party, and its score.
#include "game/base/saturatingInt.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeScore.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/decks/DeckInfoUtil.h"
#include "game/battle/rules/formulas/BikeDamageCalculator.h"
#include "game/battle/rules/formulas/runRules.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeLeaderSkillComponent.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/master/quests/difficulty/QuestDifficultyScoreMaster.h"
#include "game/master/skills/SkillMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/userdata/decks/Deck.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/opening/OpeningRun.h"
#include "game/userdata/quests/QuestSupporter.h"
#include "game/userdata/units/Artifact.h"
#include "game/userdata/units/scriptedUnitRow.h"

#include <algorithm>

namespace korvan {

namespace {

// By the place in the party of the lesson in riding together.
constexpr int TUTORIAL_LEVELS[] = { 20, 30, 30, 30, 15 };
// Read with the same index as TUTORIAL_LEVELS: the first member gets level 20 and skill level 3,
// the fifth gets 15 and 1.
constexpr int TUTORIAL_SKILL_LEVELS[] = { 3, 1, 1, 1, 1 };

// How fast the unit's abilities let it take spheres of an element; 1 without one.
float findSphereAgility(const Unit2& unit, Element element)
{
    // Starting from 1 makes 1 the floor. Abilities do not add up, the best one counts: values of
    // 1.2 and 1.5 give 1.5, and a lone 0.8 still gives 1.
    float agility = 1;
    for (const auto& ability : unit.getAbilities()) {
        for (const auto& function : ability->getAbilityMaster()->getAbilityFunctionMasterList()) {
            if (function->getType() != AbilityFunctionType::STRENGTH_SPHERE
                || std::ranges::count(function->getTargetElementList(), element) == 0)
                continue;
            // A level without a growth row, or a row without sub values, is passed over, so
            // front() is never called on an empty list.
            const auto* numbers = function->getAbilityFunctionGrowthMaster()->findLevel(ability->getLevel());
            if (numbers && !numbers->getSubValueList().empty())
                agility = std::max(agility, numbers->getSubValueList().front());
        }
    }
    return agility;
}

// Combines all seated units, the supporter among them, into one entry for each element listed. The
// ratio is a product of what each unit leaves over: abilities of 0.1 and 0.2 give 0.9 * 0.8 =
// 0.72. The agility is the highest that any unit offers.
std::map<Element, runFields::SphereStrength> calcSphereStrengths(const BikeUnits& units)
{
    using enum Element;
    std::map<Element, runFields::SphereStrength> strengths;
    for (Element element : { FIRE, WATER, FOREST, LIGHT, DARK, HEAL, RAINBOW, DAMAGE }) {
        auto& strength = strengths[element] = { element, 1, 1 };
        for (const auto& unit : units) {
            strength.ratio *= 1 - unit->getUnit()->getAbilityValue(AbilityFunctionType::STRENGTH_SPHERE, element);
            strength.agility = std::max(strength.agility, findSphereAgility(*unit->getUnit(), element));
        }
    }
    return strengths;
}

}

// Begins a new run, while loadFromSnapshot takes up a saved one. A null quest still resets the run
// before this returns false. The flags are set after resetRun and, for the leader skill one,
// before loadDeck sets up the leader skills.
bool BikeState::initializeQuest(std::shared_ptr<BikeQuest> newQuest, bool isTrainingMode)
{
    quest = std::move(newQuest);
    resetRun();
    if (!quest)
        return false;

    party.enableNotFriendLeaderSkill =
        DeckInfoUtil::enablesStrangersLeaderSkill(ScenarioMaster::get(quest->getScenarioId()));
    flow.isTrainingMode = isTrainingMode;
    if (!loadDeck(false))
        return false;

    // Reads the leader skills of the party, so it has to follow loadDeck.
    setupMaxChainLimitCount();
    createScore();
    loadDeathPartyLapTimes();
    return true;
}

// Used for a new run and a resumed one. The opening takes precedence over the lesson when both
// conditions hold. The steps build on each other: units are seated first, and deriveFromParty
// comes last because maximum HP depends on units, artifacts and leader skills together.
bool BikeState::loadDeck(bool fromSnapshot)
{
    const bool isOpening = OpeningRun::getInstance()->getIsOpeningPlaying();
    if (isOpening || quest->getQuestId() == UserData::MULTIPLAY_TUTORIAL_QUEST_ID)
        return loadSpecificDeck(fromSnapshot, isOpening, !isOpening);

    const Deck deck =
        DeckInfoUtil::getDeckForQuest(*quest->getQuestMaster(), UserData::getInstance()->getCurrentDeck());
    if (!seatUnits(DeckInfoUtil::getUserBikeUnits(&deck, quest->isMultiplay())))
        return false;

    // The turns are taken off each unit's wait, which stops at 0: with 2 turns, a wait of 5
    // becomes 3 and a wait of 1 becomes 0. The sum is made in double, so that two large ints
    // cannot overflow.
    if (const auto turns = runRules::findRaidAttribute(RaidAttributeMaster::SKILL_WAIT_DOWN))
        for (const int change = saturatingInt(-*turns); const auto& unit : party.units)
            unit->setSkillWait(saturatingInt(std::max(0.0, double(unit->getSkillWait()) + change)));
    // May exchange a unit for its other form, so the leader skills and maximum HP are worked out
    // after it.
    prepareTransformations();
    setUpLeaderSkillList();
    // Must come after seatUnits, which empties this list.
    party.afs = DeckInfoUtil::getUserBikeArtifacts(deck);
    deriveFromParty();
    return true;
}

// Seats a party made from prepared rows instead of the player's own units. It returns false when
// neither flag is set, and the opening's deck is used when both are.
bool BikeState::loadSpecificDeck(bool, bool isOpening, bool isMultiTutorial)
{
    if (!isOpening && !isMultiTutorial)
        return false;

    const Deck deck = isOpening ? OpeningRun::getInstance()->getDeck() : *getMultiTutorialDeck();
    BikeUnits members;
    for (const auto& [slot, kind] : deck) {
        // Counts the members made so far, not the slots. With an empty second slot, the member in
        // the third gets index 1, and with it the second entry of the tables.
        const int index = static_cast<int>(members.size());
        if (kind.empty())
            continue;
        // Only the lesson reads the tables. Its deck names five kinds, so the index stays within
        // their five entries.
        const JsonPtr row = isOpening
            ? OpeningRun::getUnitJson(kind, index)
            : getMultiTutorialUnitJson(index, kind, TUTORIAL_LEVELS[index], TUTORIAL_SKILL_LEVELS[index]);
        if (auto unit = Unit2::create(row.get()))
            members.push_back(std::make_shared<BikeUnit>(std::move(unit), index, slot, false, quest->isMultiplay()));
    }
    if (!seatUnits(std::move(members)))
        return false;

    // This path loads no artifacts and prepares no other forms; the lists stay as seatUnits
    // emptied them.
    collectLeaderSkills();
    deriveFromParty();
    return true;
}

// The keys are the slots and the values are unit master ids, which loadSpecificDeck turns into
// units one by one.
std::shared_ptr<Deck> BikeState::getMultiTutorialDeck()
{
    const JsonPtr kinds =
        json::object({ { "leader", "89" }, { "unit1", "6" }, { "unit2", "16" }, { "unit3", "26" }, { "unit4", "31" } });
    return std::make_shared<Deck>(kinds.get());
}

JsonPtr BikeState::getMultiTutorialUnitJson(int index, const std::string& unitMasterId, int level, int skillLevel)
{
    return scriptedUnitRow(index, unitMasterId, level, skillLevel);
}

// The members and, after them, the supporter. False when that is nobody.
bool BikeState::seatUnits(BikeUnits members)
{
    // The supporter's index is the number of members, so it continues their numbering: after five
    // members with indices 0 to 4 it gets 5.
    party.supporterUnit = DeckInfoUtil::getSupporterBikeUnit(
        static_cast<int>(members.size()), quest->getQuestMaster(), quest->getSupporter());
    if (party.supporterUnit)
        members.push_back(party.supporterUnit);

    party.units = std::move(members);
    // The first unit leads. When there are no members but there is a supporter, the supporter
    // becomes the leader and the party counts as seated.
    party.leaderUnit = party.units.empty() ? nullptr : party.units.front();
    // These belonged to the party before. loadDeck fills them again for the new one.
    party.afs.clear();
    party.afterTransformationUnits.clear();
    return party.leaderUnit != nullptr;
}

// Makes the forms that the units can take, and puts the one in place that a saved run had taken.
void BikeState::prepareTransformations()
{
    // Walks over a copy of the list, because seatUnit may change party.units during the loop.
    for (const auto& unit : BikeUnits(party.units)) {
        auto form = BikeUnit::createAfterTransformUnit(unit, quest->isMultiplay());
        if (!form)
            continue;
        // The form is kept in this list even if it is not put in place, so it is copied here
        // before the move below.
        party.afterTransformationUnits.push_back(form);
        if (unit->getIndex() == soul.transformedUnitIndex)
            seatUnit(std::move(form));
    }
    // A resumed run later overwrites this with its saved value in restoreRun.
    soul.existsTransformableUnit = !party.afterTransformationUnits.empty();
}

// Works out the values that follow from the party, and has to run again when the party changes, as
// restoreGeneratedAfs does after adding artifacts. It fills HP to the maximum, so a saved HP must
// be put back afterwards.
void BikeState::deriveFromParty()
{
    party.bikePartsSkillList.clear();
    party.abilitySphereStrengths = calcSphereStrengths(party.units);
    vitals.maxHp = BikeDamageCalculator::calcMaxHp(party.units, party.afs, party.leaderSkillComponentList);
    vitals.hp = static_cast<float>(vitals.maxHp);
    vitals.maxHpLimitedAmount = 0;
    vitals.lastLeafCount = calcLastLeafCount();
    vitals.lastLeafCountSupporter = calcLastLeafCountSupporter();
    vitals.chainGuardCount = calcChainGuardCount();
}

void BikeState::setupMaxChainLimitCount()
{
    // An empty optional is less than any value, so the first component found always counts. Of
    // several the highest wins: 50 and 80 give 80. The normal limit applies only when no component
    // sets one, even if the one set is lower.
    std::optional<int> limit;
    for (const auto& component : party.leaderSkillComponentList)
        if (component->getType() == LeaderSkillType::CHANGE_CHAIN_LIMIT)
            limit = std::max(limit, std::optional(saturatingInt(component->getMaster()->getValue())));

    vitals.maxChainLimitCount = limit.value_or(runFields::NORMAL_CHAIN_LIMIT);
    // A chain already above the new limit is cut down to it.
    if (vitals.chain > vitals.maxChainLimitCount)
        setChain(vitals.maxChainLimitCount);
}

bool BikeState::isDeathParty() const
{
    return quest && quest->getScenarioId() == ScenarioMaster::DEATH_PARTY_SCENARIO_ID;
}

bool BikeState::isRanking() const
{
    // The section is looked up only for the special scenario.
    return quest && quest->getScenarioId() == ScenarioMaster::SPECIAL_SCENARIO_ID
        && SectionMaster::get(quest->getSectionId())->getRanking();
}

// The listener holds a plain pointer to this run, so it must not be called after the run is gone.
// Both a new score and a restored one get it, and its values are held within the range of int64_t.
std::function<void(float, float)> BikeState::makeScoreListener()
{
    return [this](float change, float score) {
        tally.scoreChanges.emplace_back(saturatingInt<int64_t>(change), saturatingInt<int64_t>(score));
    };
}

void BikeState::createScore()
{
    // Generic, because the ranking master and the difficulty's score master are passed through the
    // same code.
    const auto keepScoreBy = [this](const auto& master) {
        tally.bikeScore =
            std::make_shared<BikeScore>(master, quest->getQuestId(), quest->getDifficulty(), this, makeScoreListener());
    };
    // A ranking quest comes first. Otherwise a death party keeps score if its difficulty names a
    // score master. In other cases tally.bikeScore is left alone, and takeSnapshot then writes no
    // score if it is null.
    const auto duelLevel = isDeathParty() ? quest->getQuestDifficultyDetail() : nullptr;
    if (quest->isRankingQuest())
        keepScoreBy(quest->getRankingMaster());
    else if (duelLevel && !duelLevel->getScoreMasterId().empty())
        keepScoreBy(QuestDifficultyScoreMaster::get(duelLevel->getScoreMasterId()));
}

void BikeState::loadDeathPartyLapTimes()
{
    // Without a duel or the other side's parameters, the lap times stay as they are.
    const auto duel = isDeathParty() ? UserData::getInstance()->getDeathPartyCurrent() : nullptr;
    if (const auto rival = duel ? duel->getOtherActionParams() : nullptr)
        tally.deathPartyLapTimes = rival->getDefeatEnemyLapTimes();
}

}
