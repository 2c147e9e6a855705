// The saved run.
#include "game/base/saturatingInt.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeScore.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/buffs/BikeFieldBuff.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikePartsSkill.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/elements/ElementUtil.h"
#include "game/master/owned/Unit2.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/row/Relations.h"
#include "game/master/skills/SkillComponentMaster.h"
#include "game/master/skills/SkillProhibitionMaster.h"
#include "game/userdata/opening/OpeningRun.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

namespace {

// Leaving the game is no way to stop the clock.
constexpr float SECONDS_ADDED_BY_A_RESUME = 3;

// JSON has no enums, so they are written as their numbers; read casts them back.
template <class Field>
json::Value toValue(const Field& field)
{
    if constexpr (std::is_enum_v<Field>)
        return static_cast<int>(field);
    else
        return field;
}

// The counterpart of toValue, choosing the reader by the type of the field. The last branch takes
// integers and enums alike and casts without a range check, which is why restoreRun tests its
// enums afterwards.
template <class Field>
void read(const JsonFields& saved, const char* key, Field& field)
{
    if constexpr (std::is_same_v<Field, bool>)
        field = saved.flag(key);
    else if constexpr (std::is_same_v<Field, float>)
        field = static_cast<float>(saved.number(key));
    else if constexpr (std::is_same_v<Field, std::string>)
        field = saved.text(key);
    else if constexpr (std::is_same_v<Field, std::vector<std::string>>)
        field = saved.texts(key, ONLY_TEXTS);
    else
        field = static_cast<Field>(saved.integer(key));
}

// Goes through std::invoke so that describe may be a free function or a pointer to a member
// function, which also works on shared pointers.
JsonPtr listOf(const auto& items, auto describe)
{
    JsonPtr list = json::array();
    for (const auto& item : items)
        json::append(list, std::invoke(describe, item));
    return list;
}

// Matches patches to members by position, so both must be in the order of the save. Surplus
// entries on either side are ignored: five members and four patches leave the fifth as it is, and
// a missing list counts as success. The first patch that fails ends the work.
bool applyPatches(const auto& members, json_t* patches)
{
    for (size_t index = 0; index < std::min(members.size(), json_array_size(patches)); ++index)
        if (!members[index]->applyStatePatchJson(json_array_get(patches, index)))
            return false;
    return true;
}

// The kind that stands in the player's deck, which the start-up compares it with.
std::string kindInDeck(const std::shared_ptr<BikeUnit>& unit)
{
    // A transformed unit has another kind than the deck, so the unit it was before is asked
    // instead.
    const auto& before = unit->getBeforeTransformationUnit();
    return (before ? before : unit)->getUnit()->getUnitMasterId();
}

// Decides whether the deck is worth comparing: a fixed party, the lesson and the opening do not
// ride with the player's own.
bool ridesOwnDeck(const BikeQuest& quest)
{
    return !quest.getQuestMaster()->hasFixedParty() && quest.getQuestId() != UserData::MULTIPLAY_TUTORIAL_QUEST_ID
        && !OpeningRun::getInstance()->getIsOpeningPlaying();
}

// A pair of element number and count; restoreLists reads them by the same positions, 0 and 1.
JsonPtr describeSphereCount(const std::pair<const Element, int>& count)
{
    return json::array({ static_cast<int>(count.first), count.second });
}

// A skill without a component is saved with an empty id, which readItemSkill has to tell apart.
JsonPtr describeItemSkill(const runFields::QueuedSkill& skill)
{
    return json::object({ { "skillType", static_cast<int>(skill.skillType) }, { "param", skill.param },
        { "skillComponentId", skill.skillComponent ? skill.skillComponent->getID() : "" } });
}

runFields::QueuedSkill readItemSkill(const JsonFields& saved)
{
    const auto type = static_cast<SkillComponentType>(saved.integer("skillType"));
    const std::string id = saved.text("skillComponentId");
    // A fever may have been queued without a named component. It has no id to look up, so its
    // component is made from the type again.
    const bool isPlainFever = id.empty() && type == SkillComponentType::ITEM_FEVER;
    return { type, static_cast<float>(saved.number("param")),
        isPlainFever ? SkillComponentMaster::create(type) : getNamed<SkillComponentMaster>(id) };
}

JsonPtr describePartsSkill(const std::shared_ptr<BikePartsSkill>& skill)
{
    return json::object({ { "bikePartsSkillMasterId", skill->getBikePartsSkillMaster()->getId() },
        { "bikePartsSkillRestCount", skill->getRestCount() } });
}

// Both ends are included, and Enum() is the value 0. If last is 4, then 0 to 4 pass while -1 and 5
// fail.
template <class Enum>
bool isUpTo(Enum value, Enum last)
{
    return value >= Enum() && value <= last;
}

}

// The fields that are saved as they are, each under its key.
void BikeState::forEachSavedField(auto visit)
{
    // One list serves both directions: takeSnapshot passes a writer and restoreRun a reader, so a
    // field added here is saved and restored under one key. Changing a key cuts off the value in
    // runs already saved.
    visit("battleCount", progress.battleCount);
    visit("isModeChangeEnemy", progress.isModeChangeEnemy);
    visit("modeChangeEnemyId", progress.modeChangeEnemyId);
    visit("isChangeHpPhaseEnemy", progress.isChangeHpPhaseEnemy);
    visit("phaseNum", progress.phaseNum);

    visit("chain", vitals.chain);
    visit("maxChain", vitals.maxChain);
    // loadFromSnapshot does not call setupMaxChainLimitCount, so a resumed run gets its limit from
    // here.
    visit("maxChainLimitCount", vitals.maxChainLimitCount);
    visit("chainGuardCount", vitals.chainGuardCount);
    visit("combo", vitals.combo);
    // deriveFromParty has set this and the next two from the party by the time a run is resumed;
    // the saved values then replace them.
    visit("lastLeafCount", vitals.lastLeafCount);
    visit("lastLeafCountSupporter", vitals.lastLeafCountSupporter);
    visit("maxHpLimitedAmount", vitals.maxHpLimitedAmount);
    // Also read earlier, in restoreParty, because the party is built before this list is visited.
    visit("enableNotFriendLeaderSkill", party.enableNotFriendLeaderSkill);

    visit("soulGaugeCount", soul.count);
    visit("soulGaugeState", soul.state);
    visit("existsTransformableUnit", soul.existsTransformableUnit);
    visit("transformationRemainSecond", soul.transformationRemainSecond);
    visit("transformationSecond", soul.transformationSecond);
    // Like the leader skill flag, restoreParty reads this ahead of time, so that
    // prepareTransformations can put the right form in place.
    visit("transformedUnitIndex", soul.transformedUnitIndex);

    // restoreClocks uses this, so it must be read before that runs.
    visit("addRemainingFeverTime", clocks.addRemainingFeverTime);
    visit("totalPlayTime", clocks.totalPlayTime);
    visit("totalPlayLimitTime", clocks.totalPlayLimitTime);
    visit("enemyWaitCountOnRetry", clocks.enemyWaitCountOnRetry);

    visit("sc1", tally.sc1);
    visit("unitNum", tally.unitNum);
    visit("treasureNum", tally.treasureNum);
    visit("usedFeverThreshold", tally.usedFeverThreshold);
    visit("damage_recieved", tally.damageRecieved);
    visit("max_damage", tally.maxDamage);
    visit("beforeEnemyDamage", tally.beforeEnemyDamage);
    visit("usedSkillIds", tally.usedSkillList);
    visit("fall_count", tally.fallCount);
    visit("collision_count", tally.collisionCount);
    visit("continue_count", tally.continueCount);
    visit("mode_change_count", tally.modeChangeCount);
    visit("item_flight_count", tally.itemFlightCount);
    visit("item_flight_mini_count", tally.itemFlightMiniCount);
    visit("item_magnet_count", tally.itemMagnetCount);
    visit("item_invincible_count", tally.itemInvincibleCount);

    // The elements of the part's spheres are not in this list. They are saved by name in
    // takeSnapshot and read in restoreLists.
    visit("savedStagePartsId", savedParts.id);
    visit("savedStagePartsSpeedRange", savedParts.speedRange);
    visit("savedStagePartsSlideSpeed", savedParts.slideSpeed);
    visit("savedStagePartsTrapDamage", savedParts.trapDamage);
    visit("savedStagePartsIsFever", savedParts.isFever);
    visit("savedStagePartsLeftPos", savedParts.leftPos);
    visit("savedStagePartsIsRemovedOnBattleProgression", savedParts.isRemovedOnBattleProgression);
    visit("insertedEnemyPart", ride.insertedEnemyPart);
    visit("isEnemySkillStageParts", ride.isEnemySkillStageParts);

    visit("isTrainingMode", flow.isTrainingMode);
    visit("prefferedBgmType", flow.prefferedBgmType);
    visit("savedBikeSceneState", lasting.savedBikeSceneState);
    visit("isHostQuest", lasting.isHostQuest);
}

// Needs a quest; toString and save check for one first. Lists and objects are described here one
// by one, while plain fields come from forEachSavedField.
JsonPtr BikeState::takeSnapshot()
{
    // HP is a float in the run but is saved as a whole number, so it stays out of
    // forEachSavedField.
    JsonPtr run = json::object({
        { "quest", quest->toJson() },
        { "hp", saturatingInt(vitals.hp) },
        { "unitStates", listOf(party.units, &BikeUnit::toStatePatchJson) },
        { "afStates", listOf(party.afs, &BikeAf::toStatePatchJson) },
        { "buffs", listOf(effects.buffs, &BikeBuff::toJson) },
        { "totalSphereCounts", listOf(tally.totalSphereCounts, describeSphereCount) },
        { "stagePartsSpheresElement", listOf(savedParts.spheresElement, ElementUtil::getStringFromElement) },
        { "prohibitedSkills", listOf(effects.prohibitedSkills, &SkillProhibitionMaster::getId) },
        { "queuedItemSkills", listOf(effects.itemSkillQueue, describeItemSkill) },
        { "unusedBikePartsSkills", listOf(party.bikePartsSkillList, describePartsSkill) },
        { "mt_state", random.toString() },
    });
    forEachSavedField([&](const char* key, const auto& field) { json::set(run, key, toValue(field)); });
    actionQueue.saveToJson(run.get());
    // Left out for parties that are not the player's own, so the key is present only when there is
    // a deck to compare.
    if (ridesOwnDeck(*quest))
        json::set(run, "deckUnitIDInfo", listOf(party.units, kindInDeck));
    // The field buff and the score are optional. Their keys are missing when there is none, and
    // restoreRun looks for an object before it creates either.
    if (effects.fieldBuff)
        json::set(run, "fieldBuff", effects.fieldBuff->toJson());
    if (tally.bikeScore)
        json::set(run, "bikeScore", tally.bikeScore->toJson());
    return run;
}

std::string BikeState::toString()
{
    return quest ? json::dump(takeSnapshot()) : "";
}

void BikeState::save()
{
    // The snapshot is taken now, in the capture, and only turning it into text is left for later.
    // Changes to the run's fields in between do not get into this save.
    if (quest)
        AppData::getInstance()->putLater(getIdentifier(), [run = takeSnapshot()] { return json::dump(run); });
}

// Returns true only when the whole run could be restored. If the text gives no JSON, it returns
// false before it touches the current run.
bool BikeState::loadFromSnapshot()
{
    const JsonFields saved(json::parse(load()));
    if (!saved.getSource())
        return false;

    // The quest comes first because seating the party asks it about multiplay, the supporter and
    // the deck.
    quest = BikeQuest::createFromJson(saved.value("quest"));
    resetRun();
    if (quest && restoreParty(saved) && restoreRun(saved))
        return true;

    // A run restored halfway is dropped as a whole. The scene state may already have been read
    // from the save, so it is set to Unknown by hand.
    quest = nullptr;
    resetRun();
    lasting.savedBikeSceneState = BikeSceneState::Unknown;
    return false;
}

// Restores the party in the order that its parts depend on: the values that loadDeck uses, the
// deck, the units' states, the generated artifacts, and then the states of all artifacts.
bool BikeState::restoreParty(const JsonFields& saved)
{
    party.enableNotFriendLeaderSkill = saved.flag("enableNotFriendLeaderSkill");
    soul.transformedUnitIndex = saved.integer("transformedUnitIndex");
    for (json_t* buff : json::items(saved.value("buffs")))
        effects.buffs.push_back(BikeBuff::createFromJson(buff));
    // Entries that gave no buff are removed, so the rest of the code finds no null in the list.
    std::erase(effects.buffs, nullptr);

    if (!loadDeck(true) || !applyPatches(party.units, saved.value("unitStates")))
        return false;
    // Has to come before the artifact patches, which go by position: without the generated ones,
    // their states would find no artifact.
    restoreGeneratedAfs(saved);
    return applyPatches(party.afs, saved.value("afStates"));
}

// They follow those of the deck, as they did when they were saved.
void BikeState::restoreGeneratedAfs(const JsonFields& saved)
{
    // Only states that name an existing artifact as their source add one. Its index is the length
    // of the list so far: after three from the deck, the first generated one gets 3.
    for (const JsonFields& state : saved.objects("afStates")) {
        const std::string id = state.text(BikeAf::GENERATED_FROM);
        if (!id.empty() && ArtifactMaster::get(id))
            party.afs.push_back(std::make_shared<BikeAf>(Artifact::create(id), static_cast<int>(party.afs.size())));
    }
    // The added artifacts count towards maximum HP, so it is worked out again. This also fills HP,
    // which restoreRun then sets to the saved value.
    deriveFromParty();
}

bool BikeState::restoreRun(const JsonFields& saved)
{
    forEachSavedField([&](const char* key, auto& field) { read(saved, key, field); });
    // Taken before the clamp. In a quest with no battles the clamp gives -1, and a run that had
    // begun would then look as if it had not.
    const bool hadBegun = progress.battleCount >= 0;
    // -1 means that no battle has begun. With three battles the range is -1 to 2, so a saved 7
    // becomes 2.
    progress.battleCount = std::clamp(progress.battleCount, -1, countBattles() - 1);
    // With nobody to fight, it would count as won or never end.
    if (hadBegun && !getCurrentEnemy())
        return false;

    // Must come before restoreClocks, which asks whether HP is above 0.
    vitals.hp = static_cast<float>(saved.integer("hp"));
    restoreClocks();
    restoreLists(saved);
    actionQueue.loadFromJson(saved.getSource().get());

    if (json_t* field = saved.value("fieldBuff"); json_is_object(field))
        effects.fieldBuff = BikeFieldBuff::create(field);
    if (json_t* score = saved.value("bikeScore"); json_is_object(score)) {
        tally.bikeScore = std::make_shared<BikeScore>(score, this, makeScoreListener());
        // Put in by hand with the restored raw score, next to the changes that the listener adds.
        tally.scoreChanges.emplace_back(-1, tally.bikeScore->getRawScore());
    }
    // The lap times are not in the save, so they are fetched from the current duel again.
    loadDeathPartyLapTimes();
    random.restore(saved.text("mt_state"));

    // These enums were cast from whatever number was saved. One out of range fails here, and
    // loadFromSnapshot then drops the run.
    return isUpTo(soul.state, SoulGaugeState::FINISHING) && isUpTo(flow.prefferedBgmType, PrefferedBgm::NONE)
        && isUpTo(lasting.savedBikeSceneState, BikeSceneState::ContinueNovel);
}

void BikeState::restoreClocks()
{
    // Fever time still to be added counts as played, and a negative rest counts as 0: 4.5 seconds
    // give 7.5, and -2 gives 3.
    const float added = std::max(clocks.addRemainingFeverTime, 0.f) + SECONDS_ADDED_BY_A_RESUME;
    clocks.totalPlayTime += added;
    clocks.totalPlayRaidLimitTime += added;
    // Once a run is lost, this clock tells whether it was lost by time.
    if (vitals.hp > 0)
        clocks.totalPlayLimitTime += added;
    // Follows the changes to the clocks, and is skipped when the run has no time limit.
    if (getTimeLimit() != 0)
        updateRemainingTime();
}

void BikeState::restoreLists(const JsonFields& saved)
{
    // A missing or non-integer entry reads as 0. If an element occurs twice, emplace keeps the
    // first count.
    for (json_t* pair : json::items(saved.value("totalSphereCounts"))) {
        const auto numberAt = [pair](size_t index) {
            return static_cast<int>(json_integer_value(json_array_get(pair, index)));
        };
        tally.totalSphereCounts.emplace(static_cast<Element>(numberAt(0)), numberAt(1));
    }
    // Saved as names, so they are turned back into elements here.
    for (const std::string& name : saved.texts("stagePartsSpheresElement", ONLY_TEXTS))
        savedParts.spheresElement.push_back(ElementUtil::getElementFromString(name));
    for (const std::string& id : saved.texts("prohibitedSkills", ONLY_TEXTS))
        addProhibitedSkillByType(id);
    // Appended in saved order, so the queue keeps its sequence.
    for (const JsonFields& skill : saved.objects("queuedItemSkills"))
        effects.itemSkillQueue.push_back(readItemSkill(skill));
}

}
