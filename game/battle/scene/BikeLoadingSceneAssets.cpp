/*
 * Gathers the names of the files that a battle needs, for a battle about to load, for a picked
 * quest that hasn't started and for quests that may come next. The public methods wrap the
 * caller's AssetNames in a Collection and pass it through the helpers above them. Sources such as
 * units and enemies both add their own files and update a shared BikeAssetFeature. The scene and
 * the stage then choose files by those features, so riders go in first, then the normal attacks of
 * their elements, then what the quest brings.
 */
#include "game/battle/scene/BikeLoadingScene.h"

#include "game/assets/BikeAssetFeature.h"
#include "game/assets/assetPath.h"
#include "game/battle/hud/TutorialPartner.h"
#include "game/battle/ride/TutorialManager.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/decks/DeckInfoUtil.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikePartsSkill.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/scene/BikeScene.h"
#include "game/battle/scene/lessons/storyIds.h"
#include "game/battle/stages/StageCatalogue.h"
#include "game/master/bikes/BikePartsSkillMaster.h"
#include "game/master/enemies/EnemyGroupMaster.h"
#include "game/master/enemies/EnemyHpPhaseMaster.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/master/events/rankings/RankingDifficultyDetailRow.h"
#include "game/master/events/rankings/RankingEnemyMaster.h"
#include "game/master/music/MusicMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/rooms/StampMaster.h"
#include "game/master/schema/tips_rows.h"
#include "game/master/skills/SkillMaster.h"
#include "game/master/tutorial/TutorialEventMaster.h"
#include "game/master/units/ArtifactMaster.h"
#include "game/master/units/UnitTransformationMaster.h"
#include "game/platform/sound/voices/BattleVoiceEngine.h"
#include "game/screens/results/BikeBattleResultLayer.h"
#include "game/screens/story/NovelLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/Deck.h"
#include "game/userdata/opening/OpeningRun.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

namespace {

using Features = std::shared_ptr<BikeAssetFeature>;
using Sound = Resources::Sound;

// The files of a run, and the features by which the layers will add theirs.
struct Collection {
    AssetNames& names;
    // Shared, so that what one source switches on is seen by the steps after it. A step that reads
    // this too early misses the features of later sources.
    Features features;
    std::set<Element> elements; // of all parties, for their normal attacks

    // Takes a pointer to whatever has both methods: units, master rows, enemies, skill flows. Null
    // is passed over, so callers can hand in the result of a lookup unchecked.
    void add(const auto& source)
    {
        if (!source)
            return;
        source->getRequiredAssets(names);
        source->updateAssetFeature(features);
    }

    // For a unit that is known by its master row and not as a member of a party: the lesson's
    // partner, the opening's riders, and the form that a unit can change into.
    void addUnitRow(const std::shared_ptr<UnitMaster>& row)
    {
        add(row);
        if (row)
            row->getElementAndSubElements(elements);
    }

    // A unit can be drawn in more than one form during a run, so its present form, the one before
    // a transformation and the one it can still take are gathered together.
    void addUnit(const std::shared_ptr<BikeUnit>& unit)
    {
        if (!unit)
            return;
        add(unit);
        add(unit->getBeforeTransformationUnit());
        unit->getUnit()->getUnitMaster()->getElementAndSubElements(elements);
        // The new form can bring an element that nobody else in the party has. Without its row
        // here, the normal attack of that element would be missing from the set.
        if (unit->getUnit()->getCanTransform())
            addUnitRow(unit->getUnit()->getUnitTransformationMaster()->getAfterTransformationUnitMaster());
    }

    void addAf(const std::shared_ptr<BikeAf>& af)
    {
        if (af)
            add(af->getAf()->getArtifactMaster());
    }

    // Empty slots may stay in both lists, as addUnit and addAf skip null.
    void addParty(const auto& units, const auto& afs)
    {
        for (const auto& unit : units)
            addUnit(unit);
        for (const auto& af : afs)
            addAf(af);
    }

    // Must follow the last party, since it reads the set that addUnit and addUnitRow fill. The set
    // holds an element once: five riders of two elements lead to two lookups. An element without a
    // normal attack adds nothing.
    void addNormalAttacks()
    {
        for (const Element element : elements) {
            if (const auto attack = BikeUnit::getNormalAttackSkill(element))
                attack->getRequiredAssets(names);
        }
    }
};

// A file that a source doesn't have comes as an empty path, which must not end up as a name to
// load. From { "a", "", "b" } two names are added.
void addFiles(AssetNames& names, const std::vector<std::string>& files)
{
    std::ranges::copy_if(files, std::inserter(names, names.end()), [](const auto& file) { return !file.empty(); });
}

// An id isn't a file itself: NovelLayer turns it into the files of that story. Empty ids mean that
// no story is set at that point.
void addStories(AssetNames& names, const std::vector<std::string>& ids)
{
    for (const std::string& id : ids) {
        if (!id.empty())
            NovelLayer::getRequiredContentAssets(names, id);
    }
}

void addRoom(Collection& run)
{
    // The other players' parties go in before the check for TRANSFORMATION below, as their units
    // may be the ones that switch it on.
    for (const auto& player : PhotonManager::getInstance()->getRemotePlayers())
        run.addParty(player->units, player->afs);
    for (const auto& stamp : StampMaster::getAll())
        stamp->getRequiredAssets(run.names);
    addAssets(run.names, Sound::AttMulti, Sound::StampMulti, Sound::SkillCutinMulti);
    // Also depends on the player's own party, which both callers of addOthers have added by now.
    if (run.features->getFeatureAvailable(BikeAssetFeature::TRANSFORMATION))
        addAssets(run.names, Sound::TranceMulticutin);
    run.features->enableFeature(BikeAssetFeature::MULTIPLAYER);
}

void addMultiplayerLesson(Collection& run)
{
    addFiles(
        run.names, { TutorialEventMaster::get(TutorialEventMaster::MULTI_TUTORIAL_PLAYER_SKILL)->getSpritePath() });
    addStories(run.names, { MULTI_SKILL_STORY_ID });
    // The partner comes from a fixed table and not from the room, so there are no BikeUnits to ask
    // and the rows have to do.
    for (const auto& member : TutorialPartner::PARTY)
        run.addUnitRow(UnitMaster::get(member.unitMasterId));
}

// Who rides beside the player.
void addOthers(Collection& run, const std::string& questId, bool isShared)
{
    // The caller says whether the run is shared: a running battle asks its quest, a picked one
    // asks whether the player is in a room. The lesson is tested on its own, so a run can get
    // both.
    if (isShared)
        addRoom(run);
    if (questId == UserData::MULTIPLAY_TUTORIAL_QUEST_ID)
        addMultiplayerLesson(run);
}

// The opening has a party of its own; else the player's rides, or the one that the quest lends.
void addRiders(Collection& run, const BikeQuest& quest, const std::shared_ptr<QuestSupporter>& supporter)
{
    // Leaves early, so neither the player's saved deck nor the supporter plays a part in the
    // opening.
    if (OpeningRun::isOpeningQuest(quest.getQuestId())) {
        for (const std::string& unitId : OpeningRun::makeParty().getUnitIds())
            run.addUnitRow(getNamed<UnitMaster>(unitId));
        return;
    }
    const auto& row = quest.getQuestMaster();
    // Units and artifacts are both read from this deck, so that they belong together even when the
    // quest has replaced the player's own. The supporter joins through the units.
    const Deck deck = DeckInfoUtil::getDeckForQuest(*row, UserData::getInstance()->getCurrentDeck());
    run.addParty(DeckInfoUtil::getBikeUnits(&deck, row, supporter), DeckInfoUtil::getUserBikeArtifacts(deck));
}

// The flows that the run's difficulty puts in the place of an enemy's own.
std::vector<std::shared_ptr<EnemySkillFlowMaster>> getReplacedFlows(const BikeQuest& quest, const BikeEnemy& enemy)
{
    const std::string id = enemy.getEnemyMasterId();
    const auto ranking = quest.getRankingDifficultyDetail();
    const auto difficulty = quest.getQuestDifficultyDetail();
    const auto ranked = ranking ? RankingEnemyMaster::get(ranking->getRankingEnemyMasterId(id)) : nullptr;
    const auto enhanced = difficulty ? difficulty->getEnhanceEnemyMasterByEnemyMasterId(id) : nullptr;

    // Gives none, one or two flows. With a difficulty detail but no ranking the list starts as {
    // null, flow } and ends as { flow }. If both exist both are kept, so the caller gathers files
    // for either.
    std::vector flows{ ranked ? ranked->getEnemySkillFlowMaster() : nullptr,
        enhanced ? enhanced->getEnemySkillFlowMaster() : nullptr };
    std::erase(flows, nullptr);
    return flows;
}

// Goes by the enemy groups of the quest's battles, so it works without a started quest. A group
// that two battles use is listed twice.
std::vector<std::shared_ptr<EnemyMaster>> getPossibleEnemies(const QuestMaster& quest)
{
    std::vector<std::shared_ptr<EnemyMaster>> enemies;
    for (const auto battle : quest.getFbsQuest().quest_battles())
        std::ranges::copy(
            EnemyGroupMaster::get(battle.enemy_group_master_id())->getEnemies(), std::back_inserter(enemies));
    return enemies;
}

void addPhaseChange(AssetNames& names, const std::string& phaseId)
{
    const auto phase = EnemyHpPhaseMaster::get(phaseId);
    // Null when the phase is unknown as well as when it names no known skill, so the one check
    // below covers both.
    const auto skill = phase ? EnemySkillMaster::get(phase->getModeChangeEnemySkillId()) : nullptr;
    if (!skill)
        return;
    // These lists may each be empty, and so may single paths in them. addFiles copes with both.
    for (const auto& files : { skill->getQavPathList(), skill->getQavSubjectPathList(), skill->getQavBulletPathList(),
             skill->getQavTargetPathList(), skill->getParticlePathList(), skill->getParticleSubjectPathList(),
             skill->getParticleBulletPathList(), skill->getParticleTargetPathList(), skill->getSoundPathList() })
        addFiles(names, files);
    addFiles(names, { skill->getEnemyVoicePath() });
    addStories(names, { skill->getNovelId() });
}

// The phases are named by the quest's battles and not by the enemies, which is why run.add(enemy)
// doesn't replace this walk.
void addPhaseChanges(AssetNames& names, const QuestMaster& quest)
{
    for (const auto battle : quest.getFbsQuest().quest_battles()) {
        for (const std::string& phaseId : battle.enemy_hp_phase_ids())
            addPhaseChange(names, phaseId);
    }
}

void addMusic(AssetNames& names, const QuestMaster& quest)
{
    for (const auto battle : quest.getFbsQuest().quest_battles()) {
        const auto music = getNamed<MusicMaster>(battle.music_master_id());
        // The path in the battle itself counts only when its music id leads to no row. If that is
        // empty too, addFiles drops it.
        addFiles(names, { music ? music->getPath() : battle.bgm_path() });
    }
}

// Reads the features as they stand at the moment of the call, so it belongs after the sources that
// may switch some on.
void addScene(AssetNames& names, const Features& features)
{
    BattleVoiceEngine::getRequiredAssets(names);
    BikeScene::getRequiredAssets(names);
    BikeScene::getRequiredContentAssets(names, *features);
}

std::vector<std::string> getNextQuestIds(const BikeQuest& quest)
{
    std::vector<std::string> ids = quest.getQuestMaster()->getFbsQuest().next_quest_master_ids();
    // A tutorial quest gets the second quest on top of whatever its row lists. For other quests
    // the list may be empty, and getQuestAssets then adds nothing.
    if (TutorialManager::isTutorialQuest(quest.getQuestId()))
        ids.push_back(TutorialManager::SECOND_QUEST_ID);
    return ids;
}

// What most roads and parties have.
Features makeUsualFeatures()
{
    using enum BikeAssetFeature::Feature;
    auto features = std::make_shared<BikeAssetFeature>();
    // Rests on the order of the enumerators: from TRAP_FIRE to TRAP_DARK and from ITEM_INVINCIBLE
    // to SPHERE_CHANGE_RAINBOW are on, and what lies between the two ranges is left off. A new
    // enumerator is therefore on or off by where it is inserted.
    for (int feature = TRAP_FIRE; feature <= SPHERE_CHANGE_RAINBOW; ++feature) {
        if (feature <= TRAP_DARK || feature >= ITEM_INVINCIBLE)
            features->enableFeature(BikeAssetFeature::Feature(feature));
    }
    features->enableFeature(TREASURE_BOX);
    return features;
}

// What the quest itself brings to a run, once the features of all who ride it are known.
void addQuest(Collection& run, const BikeQuest& quest)
{
    // Enemies and their replaced flows can switch on features as well, so they come before
    // addScene and the stage, which read them.
    for (const auto& enemy : quest.getAllEnemies()) {
        run.add(enemy);
        for (const auto& flow : getReplacedFlows(quest, *enemy))
            run.add(flow);
    }
    const QuestMaster& row = *quest.getQuestMaster();
    addPhaseChanges(run.names, row);
    addMusic(run.names, row);
    addScene(run.names, run.features);
    StageCatalogue::getRequiredStageAssets(row, run.names, *run.features);
}

void addMiscAssets(AssetNames& names, const BikeQuest& quest)
{
    std::vector<std::string> ids = getNextQuestIds(quest);
    // With its own id added, the current quest is treated like the next ones: its possible enemies
    // and the stories of its free continue are gathered in the same loop.
    ids.push_back(quest.getQuestId());
    for (const auto& row : getExisting<QuestMaster>(ids)) {
        for (const auto& enemy : getPossibleEnemies(*row))
            enemy->getRequiredMiscAssets(names);
        if (const auto free = row->getQuestFreeContinueMaster())
            addStories(names, free->getNovelMasterIds());
    }

    // The loop above knows enemies by quest row alone. This one takes those of the actual run,
    // together with the flows that its difficulty or ranking gives them.
    for (const auto& enemy : quest.getAllEnemies()) {
        enemy->getSrcEnemy()->getRequiredMiscAssets(names);
        for (const auto& flow : getReplacedFlows(quest, *enemy))
            flow->getRequiredMiscAssets(names);
    }
}

void addTips(AssetNames& names, const QuestMaster& quest)
{
    for (const std::string& id : quest.getTipsMasterIdList()) {
        // An id without a row is skipped, and so is a tip without a picture.
        if (const auto tip = rows::Tips::find(id))
            addFiles(names, { tip.image_path() });
    }
}

// The quest as the server may start it, with every enemy that can appear.
std::shared_ptr<BikeQuest> foreseeStart(const std::string& questId)
{
    const auto row = getNamed<QuestMaster>(questId);
    if (!row)
        return nullptr;

    // Imitates the part of a start response that lists the enemies, so that BikeQuest::create can
    // be used as it is. Two battles with groups of 2 and 3 enemies give an enemy_list of 5
    // entries.
    const JsonPtr enemies = json::array();
    for (const auto& enemy : getPossibleEnemies(*row))
        json::append(enemies, json::object({ { "enemy_master_id", enemy->getID() } }));
    const auto quest = BikeQuest::create({ .questMaster = row }, json::object({ { "enemy_list", enemies } }).get());
    if (quest)
        quest->preloadStageMasters();
    return quest;
}

}

// Expects BikeState to hold a quest already. Party, parts skills and other players come first,
// because the normal attacks need their elements and addQuest needs their features.
void BikeLoadingScene::getRequiredAssets(AssetNames& names)
{
    const BikeState& battle = *BikeState::getInstance();
    const BikeQuest& quest = *battle.getQuest();
    Collection run{ names, quest.getAssetFeature() };
    run.features->enableFeature(BikeAssetFeature::ITEM_INVINCIBLE);

    run.addParty(battle.getUnits(), battle.getAfs());
    // Parts skills switch on features here but add no files of their own, so this has to precede
    // the steps that read the features.
    for (const auto& skill : battle.getBikePartsSkillList())
        skill->getBikePartsSkillMaster()->updateAssetFeature(run.features);
    addOthers(run, quest.getQuestId(), quest.isMultiplay());
    if (quest.isRaid())
        addAssets(names, Sound::RaidBattleJoin);
    run.addNormalAttacks();
    addQuest(run, quest);
}

void BikeLoadingScene::getRequiredNovelAssets(AssetNames& names, const QuestMaster& quest)
{
    // Stands before the early return because it is kept apart from the quest's other stories: a
    // quest without those can still have this one.
    addStories(names, { quest.getStrongSupporterNovelMasterId() });
    const auto stories = quest.getQuestNovelMaster();
    if (!stories)
        return;
    addStories(
        names, { stories.before_novel_id(), stories.novel_id_2(), stories.novel_id_3(), stories.after_novel_id() });
    // Stories for a won and for a failed battle are both taken, as the outcome isn't known when
    // files are gathered.
    for (const auto battle : stories.battle_values())
        addStories(names,
            { battle.after_enemy_appearance_novel_id(), battle.after_battle_novel_id(),
                battle.after_failed_battle_novel_id() });
}

void BikeLoadingScene::getQuestMiscAssets(AssetNames& names)
{
    addMiscAssets(names, *BikeState::getInstance()->getQuest());
}

void BikeLoadingScene::getNextQuestAssets(AssetNames& names)
{
    getQuestAssets(getNextQuestIds(*BikeState::getInstance()->getQuest()), names);
}

void BikeLoadingScene::getQuestAssets(const std::vector<std::string>& questIds, AssetNames& names)
{
    if (questIds.empty())
        return;

    // Nobody knows yet who will ride these quests, so the usual features stand in for those of a
    // party. One Collection serves all the quests.
    Collection runs{ names, makeUsualFeatures() };
    for (const auto& quest : getExisting<QuestMaster>(questIds)) {
        addTips(names, *quest);
        getRequiredNovelAssets(names, *quest);
        StageCatalogue::getRequiredStageAssets(*quest, names, *runs.features);
        addMusic(names, *quest);
        for (const auto& enemy : getPossibleEnemies(*quest))
            runs.add(enemy);
    }
    // After the loop, so that features from the enemies of each quest count, and once for the
    // whole list.
    addScene(names, runs.features);
    BikeBattleResultLayer::getRequiredAssets(names);
}

// Does for a quest that hasn't started what getRequiredAssets does for a running one, in the same
// order, and adds tips, stories, misc files and the result screen. It asks foreseeStart for the
// quest, and adds nothing if that fails.
void BikeLoadingScene::getPickedQuestAssets(
    AssetNames& names, const std::string& questId, const std::shared_ptr<QuestSupporter>& supporter)
{
    const auto quest = foreseeStart(questId);
    if (!quest)
        return;

    const QuestMaster& row = *quest->getQuestMaster();
    Collection run{ names, quest->getAssetFeature() };
    run.features->enableFeature(BikeAssetFeature::ITEM_INVINCIBLE);
    addRiders(run, *quest, supporter);
    addOthers(run, questId, PhotonManager::getInstance()->isInRoom());
    run.addNormalAttacks();
    addQuest(run, *quest);
    addTips(names, row);
    addMiscAssets(names, *quest);
    getRequiredNovelAssets(names, row);
    BikeBattleResultLayer::getRequiredAssets(names);
}

}
