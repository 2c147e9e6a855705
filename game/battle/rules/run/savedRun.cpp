/*
 * Turns a run into JSON and rebuilds it from there. The party is loaded from the deck again, and
 * the saved patches are laid over its members by position. After that come the plain fields, the
 * battle, the HP, the clocks and lists, and last the random state. The order matters, since later
 * steps read what earlier ones have set. A restore that fails midway leaves the run partly filled,
 * so such a run must not be played on.
 */
#include "game/battle/rules/run/savedRun.h"

#include "game/base/saturatingInt.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeScore.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/buffs/BikeFieldBuff.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikePartsSkill.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/rules/run/savedFields.h"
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

// Through std::invoke, describe may be a free function or a member function, and the items may be
// pointers or values.
JsonPtr listOf(const auto& items, auto describe)
{
    JsonPtr list = json::array();
    for (const auto& item : items)
        json::append(list, std::invoke(describe, item));
    return list;
}

// Patches go to members by position, and a surplus on either side is ignored. A missing list
// counts as empty, since json_array_size gives 0 for it, so it succeeds. The first refusal ends
// the loop, with the members before it already patched.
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
    const auto& before = unit->getBeforeTransformationUnit();
    return (before ? before : unit)->getUnit()->getUnitMasterId();
}

// Decides whether describe lists the party's kinds for comparison with the deck. A fixed party,
// the multiplay tutorial and the opening get no such list.
bool ridesOwnDeck(const BikeQuest& quest)
{
    return !quest.getQuestMaster()->hasFixedParty() && quest.getQuestId() != UserData::MULTIPLAY_TUTORIAL_QUEST_ID
        && !OpeningRun::getInstance()->getIsOpeningPlaying();
}

JsonPtr describeSphereCount(const std::pair<const Element, int>& count)
{
    return json::array({ static_cast<int>(count.first), count.second });
}

JsonPtr describeItemSkill(const BikeState::QueuedSkill& skill)
{
    return json::object({ { "skillType", static_cast<int>(skill.skillType) }, { "param", skill.param },
        { "skillComponentId", skill.skillComponent ? skill.skillComponent->getID() : "" } });
}

BikeState::QueuedSkill readItemSkill(const JsonFields& saved)
{
    const auto type = static_cast<SkillComponentType>(saved.integer("skillType"));
    const std::string id = saved.text("skillComponentId");
    // A fever may be queued without a component, and describeItemSkill then writes an empty id. It
    // gets a component made from its type here; all others are looked up by id.
    const bool isPlainFever = id.empty() && type == SkillComponentType::ITEM_FEVER;
    return { type, static_cast<float>(saved.number("param")),
        isPlainFever ? SkillComponentMaster::create(type) : getNamed<SkillComponentMaster>(id) };
}

JsonPtr describePartsSkill(const std::shared_ptr<BikePartsSkill>& skill)
{
    return json::object({ { "bikePartsSkillMasterId", skill->getBikePartsSkillMaster()->getId() },
        { "bikePartsSkillRestCount", skill->getRestCount() } });
}

// An enumeration is listed with its last value.
template <class Field>
bool isKnown(const Field& value, auto... last)
{
    // Fails to compile when an enumeration is listed without its last value, or another type with
    // one.
    static_assert(sizeof...(last) == std::is_enum_v<Field>);
    // An enumeration whose last value is 5 passes with 0 to 5 and fails with 6 or -1. For other
    // types the pack is empty, and the fold gives true.
    return ((value >= Field() && value <= last) && ...);
}

template <class... Parts>
void visitFieldsOf(BikeState& run, auto visit)
{
    (static_cast<Parts&>(run).visitSavedFields(visit), ...);
}

// The fields that are saved as they are, each under its key. Every part of the run lists its own.
void visitSavedFields(BikeState& run, auto visit)
{
    // Both describe and restore go through this list, so a field that a part adds to its own visit
    // is saved and read back at once. A new part has to be added here.
    visitFieldsOf<QuestProgress, PartyVitals, PartyEffects, RunParty, SoulGauge, RunClocks, RunTally, SavedStageParts,
        BikePowers, SceneNotes, LastingNotes>(run, visit);
}

// They follow those of the deck, as they did when they were saved.
void restoreGeneratedAfs(const JsonFields& saved, BikeState& run)
{
    // An entry without an origin belongs to the deck and is already there. A generated one gets
    // the next free index: after three from the deck, the first becomes number 3. This has to come
    // before the patches for afStates, which would otherwise find no member at that position.
    for (const JsonFields& state : saved.objects("afStates")) {
        const std::string id = state.text(BikeAf::GENERATED_FROM);
        if (!id.empty() && ArtifactMaster::get(id))
            run.addAfFromGenerateAf(
                std::make_shared<BikeAf>(Artifact::create(id), static_cast<int>(run.getAfs().size())));
    }
    run.takeStockOfParty();
}

bool restoreParty(const JsonFields& saved, BikeState& run)
{
    // These and the buffs are in place before loadDeck runs, so that the party is built with them
    // present.
    run.setEnableNotFriendLeaderSkill(saved.flag("enableNotFriendLeaderSkill"));
    run.setTransformedUnitIndex(saved.integer("transformedUnitIndex"));
    BikeBuffs buffs;
    for (json_t* buff : json::items(saved.value("buffs")))
        buffs.push_back(BikeBuff::createFromJson(buff));
    // An entry that yields no buff is dropped, and the rest are kept.
    std::erase(buffs, nullptr);
    run.setBuffs(std::move(buffs));

    if (!run.loadDeck(true) || !applyPatches(run.getUnits(), saved.value("unitStates")))
        return false;
    restoreGeneratedAfs(saved, run);
    return applyPatches(run.getAfs(), saved.value("afStates"));
}

// Needs the saved clocks and HP to be in the run already: it adds to the former, and the latter
// decides about the limit clock.
void restoreClocks(BikeState& run)
{
    // Fever time that was still left counts as played. With 2.5 seconds left, 5.5 are added; with
    // none left or a negative rest, just the 3.
    const float added = std::max(run.getAddRemainingFeverTime(), 0.f) + SECONDS_ADDED_BY_A_RESUME;
    run.setTotalPlayTime(run.getTotalPlayTime() + added);
    run.setTotalPlayRaidLimitTime(run.getTotalPlayRaidLimitTime() + added);
    // Once a run is lost, this clock tells whether it was lost by time.
    if (run.getHp() > 0)
        run.setTotalPlayLimitTime(run.getTotalPlayLimitTime() + added);
    run.updateRemainingTime();
}

void restoreLists(const JsonFields& saved, BikeState& run)
{
    // Each pair is an element's number and its count, as describeSphereCount writes them. A part
    // that is missing or no integer reads as 0.
    for (json_t* pair : json::items(saved.value("totalSphereCounts"))) {
        const auto numberAt = [pair](size_t index) {
            return static_cast<int>(json_integer_value(json_array_get(pair, index)));
        };
        run.countSpheres(static_cast<Element>(numberAt(0)), numberAt(1));
    }

    std::vector<Element> spheres;
    for (const std::string& name : saved.texts("stagePartsSpheresElement", ONLY_TEXTS))
        spheres.push_back(ElementUtil::getElementFromString(name));
    run.setStagePartsSpheresElement(std::move(spheres));
    for (const std::string& id : saved.texts("prohibitedSkills", ONLY_TEXTS))
        run.addProhibitedSkillByType(id);
    // Queued again in the saved order, so they come up in the same sequence as before.
    for (const JsonFields& skill : saved.objects("queuedItemSkills")) {
        auto [type, param, component] = readItemSkill(skill);
        run.enqueueItemSkill(type, param, std::move(component));
    }
}

}

JsonPtr savedRun::describe(BikeState& run, const BattleRandom& random)
{
    const BikeQuest& quest = *run.getQuest();
    // The lists of units and AFs keep the run's order, because restore matches their patches by
    // position alone.
    JsonPtr saved = json::object({
        { "quest", quest.toJson() },
        { "hp", saturatingInt(run.getHp()) },
        { "unitStates", listOf(run.getUnits(), &BikeUnit::toStatePatchJson) },
        { "afStates", listOf(run.getAfs(), &BikeAf::toStatePatchJson) },
        { "buffs", listOf(run.getBuffs(), &BikeBuff::toJson) },
        { "totalSphereCounts", listOf(run.getTotalSphereCounts(), describeSphereCount) },
        { "stagePartsSpheresElement", listOf(run.getStagePartsSpheresElement(), ElementUtil::getStringFromElement) },
        { "prohibitedSkills", listOf(run.getProhibitedSkills(), &SkillProhibitionMaster::getId) },
        { "queuedItemSkills", listOf(run.getItemSkillQueue(), describeItemSkill) },
        { "unusedBikePartsSkills", listOf(run.getBikePartsSkillList(), describePartsSkill) },
        { "mt_state", random.toString() },
    });
    // The writer shares the object with saved, so its fields land beside the keys above. A part
    // must not use one of those keys, or it would replace the value.
    visitSavedFields(run, FieldWriter{ saved });
    run.getActionQueue().saveToJson(saved.get());
    // This key and the two after it may be absent. For the field buff and the score, restore then
    // leaves the run as it was reset.
    if (ridesOwnDeck(quest))
        json::set(saved, "deckUnitIDInfo", listOf(run.getUnits(), kindInDeck));
    if (run.getFieldBuff())
        json::set(saved, "fieldBuff", run.getFieldBuff()->toJson());
    if (run.getBikeScore())
        json::set(saved, "bikeScore", run.getBikeScore()->toJson());
    return saved;
}

bool savedRun::restore(const JsonFields& saved, BikeState& run, BattleRandom& random)
{
    if (!restoreParty(saved, run))
        return false;
    // Each field is assigned first and checked after, and the visit goes on past an unknown value.
    // The run is given up only once all have been read.
    bool areAllKnown = true;
    visitSavedFields(run, [&](const char* key, auto& field, auto... last) {
        FieldReader{ saved }(key, field);
        areAllKnown = areAllKnown && isKnown(field, last...);
    });
    if (!areAllKnown)
        return false;
    // With nobody to fight, it would count as won or never end.
    if (!run.resumeBattle())
        return false;

    // Has to come before restoreClocks, which asks whether the run still has HP.
    run.setHp(static_cast<float>(saved.integer("hp")));
    restoreClocks(run);
    restoreLists(saved, run);
    run.getActionQueue().loadFromJson(saved.getSource().get());

    if (json_t* field = saved.value("fieldBuff"); json_is_object(field))
        run.setFieldBuff(BikeFieldBuff::create(field));
    if (json_t* score = saved.value("bikeScore"); json_is_object(score))
        run.restoreScore(score, run);
    if (run.isDeathParty())
        run.loadDeathPartyLapTimes();
    // Coming last, this replaces whatever the steps above may have drawn. A text that is refused
    // leaves the generator as it was, and the restore still succeeds.
    random.restore(saved.text("mt_state"));
    return true;
}

}
