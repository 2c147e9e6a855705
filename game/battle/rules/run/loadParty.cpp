/*
 * Builds the party a run starts with and hands it to the run. loadParty leaves the opening and the
 * riding lesson to loadScriptedParty, which makes units from prepared rows, and otherwise uses the
 * deck chosen for the quest. Both need a run that already has its quest, seat the units before
 * anything else, and end with takeStockOfParty, after the leader skills.
 */
#include "game/battle/rules/run/loadParty.h"

#include "game/base/saturatingInt.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/decks/DeckInfoUtil.h"
#include "game/battle/rules/formulas/runRules.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/userdata/decks/Deck.h"
#include "game/userdata/opening/OpeningRun.h"

namespace korvan {

namespace {

// By the place in the party of the lesson in riding together.
constexpr int TUTORIAL_LEVELS[] = { 20, 30, 30, 30, 15 };
constexpr int TUTORIAL_SKILL_LEVELS[] = { 3, 1, 1, 1, 1 };

void changeWaitsForRaid(const BikeUnits& units)
{
    // Waits are shortened but stop at 0: with 2 turns, 5 becomes 3 and 1 becomes 0. Adding in
    // double avoids int overflow.
    if (const auto turns = runRules::findRaidAttribute(RaidAttributeMaster::SKILL_WAIT_DOWN))
        for (const int change = saturatingInt(-*turns); const auto& unit : units)
            unit->setSkillWait(saturatingInt(std::max(0.0, double(unit->getSkillWait()) + change)));
}

}

bool loadParty(BikeState& run)
{
    const BikeQuest& quest = *run.getQuest();
    const bool isOpening = OpeningRun::getInstance()->getIsOpeningPlaying();
    if (isOpening || quest.getQuestId() == UserData::MULTIPLAY_TUTORIAL_QUEST_ID)
        return loadScriptedParty(run, isOpening);

    const Deck deck = DeckInfoUtil::getDeckForQuest(*quest.getQuestMaster(), UserData::getInstance()->getCurrentDeck());
    if (!run.seatUnits(DeckInfoUtil::getUserBikeUnits(&deck, quest.isMultiplay()), quest))
        return false;

    changeWaitsForRaid(run.getUnits());
    // The index names the unit whose other form is to be in place, so this precedes the leader
    // skills.
    run.prepareTransformations(quest.isMultiplay(), run.getTransformedUnitIndex());
    run.setExistsTransformableUnit(!run.getAfterTransformationUnits().empty());
    run.setUpLeaderSkillList();
    run.setAfs(DeckInfoUtil::getUserBikeArtifacts(deck));
    run.takeStockOfParty();
    return true;
}

bool loadScriptedParty(BikeState& run, bool isOpening)
{
    const BikeQuest& quest = *run.getQuest();
    const Deck deck = isOpening ? OpeningRun::getInstance()->getDeck() : *BikeState::getMultiTutorialDeck();
    BikeUnits members;
    for (const auto& [slot, kind] : deck) {
        // Counts members made, not slots, so an empty slot or a failed unit leaves no gap in the
        // indices or the table entries used.
        const int index = static_cast<int>(members.size());
        if (kind.empty())
            continue;
        const JsonPtr row = isOpening
            ? OpeningRun::getUnitJson(kind, index)
            : BikeState::getMultiTutorialUnitJson(index, kind, TUTORIAL_LEVELS[index], TUTORIAL_SKILL_LEVELS[index]);
        if (auto unit = Unit2::create(row.get()))
            members.push_back(std::make_shared<BikeUnit>(std::move(unit), index, slot, false, quest.isMultiplay()));
    }
    if (!run.seatUnits(std::move(members), quest))
        return false;

    run.collectLeaderSkills(quest);
    run.takeStockOfParty();
    return true;
}

}
