/*
 * Builds the record of a run either from the server's start answer or from a saved run, and turns
 * it back into JSON. Both ways go through the constructor, fill in the announced values, then
 * build the enemies, and give null if that fails. ANNOUNCED_KEYS and `visitSavedFields` each serve
 * saving and loading alike, so a key is written down once for both. The other methods answer
 * questions about the run from its setup and the quest book, and hand out treasure boxes in the
 * order of the announced list.
 */
#include "game/battle/rules/BikeQuest.h"

#include "game/assets/AutoAsset.h"
#include "game/assets/BikeAssetFeature.h"
#include "game/base/LazyJSON.h"
#include "game/base/Random.h"
#include "game/battle/rules/TreasureBox.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/run/savedFields.h"
#include "game/master/enemies/EnemyMaster.h"
#include "game/master/events/rankings/RankingMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/platform/sound/BikeQuestSoundProxy.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/decks/Deck.h"
#include "game/userdata/opening/OpeningRun.h"
#include "game/userdata/quests/QuestDifficultyAchievement.h"
#include "game/userdata/quests/QuestSupporter.h"
#include "game/userdata/quests/SpecificQuestTriggerHelper.h"
#include "game/userdata/settings/UserSettings.h"

#include <algorithm>
#include <ranges>

namespace korvan {

// Each row ties a member to its key in the saved run, its path in the start answer and the type
// expected there. With a null path, `create` passes the row over and leaves the member null. A
// member without a row would be lost on saving.
const std::array<BikeQuest::AnnouncedKey, 15> BikeQuest::ANNOUNCED_KEYS = { {
    { &Announced::enemyList, "enemyList", "enemy_list", LazyJSON::TYPE_ARRAY },
    { &Announced::treasureBoxList, "treasureBoxList", "treasure_box_list", LazyJSON::TYPE_ARRAY },
    { &Announced::clearHc, "clearHc", "clear_hc", LazyJSON::TYPE_ANY },
    { &Announced::clearUnit, "clearUnit", "clear_unit", LazyJSON::TYPE_OBJECT },
    { &Announced::clearArtifact, "clearArtifact", "clear_artifact", LazyJSON::TYPE_OBJECT },
    { &Announced::clearGachaTicket, "clearGachaTicket", "clear_gacha_ticket", LazyJSON::TYPE_OBJECT },
    { &Announced::clearKioku, "clearKioku", "clear_kioku", LazyJSON::TYPE_ANY },
    { &Announced::specialReward, "specialReward", "special_reward", LazyJSON::TYPE_ARRAY },
    { &Announced::specialMaterialReward, "specialMaterialReward", "special_material_reward", LazyJSON::TYPE_OBJECT },
    { &Announced::clearReward, "clearReward", nullptr, LazyJSON::TYPE_ANY },
    { &Announced::multiClearReward, "multiClearReward", nullptr, LazyJSON::TYPE_ANY },
    { &Announced::clearBike, "clearBike", "clear_bike", LazyJSON::TYPE_OBJECT },
    { &Announced::clearBikeMainParts, "clearBikeMainParts", "clear_bike_main_parts", LazyJSON::TYPE_OBJECT },
    { &Announced::clearBikeSubParts, "clearBikeSubParts", "clear_bike_sub_parts", LazyJSON::TYPE_OBJECT },
    { &Announced::clearBikeSkinList, "clearBikeSkinList", "clear_bike_skin_master_ids", LazyJSON::TYPE_ARRAY },
} };

namespace {

bool endsItsSection(const std::string& questId, const std::string& sectionId)
{
    const auto quests = SectionMaster::get(sectionId)->getQuests();
    return !quests.empty() && quests.back()->getID() == questId;
}

JsonPtr saveEnemies(auto&& enemies)
{
    JsonPtr states = json::array();
    for (const auto& enemy : enemies)
        json::append(states, enemy->saveStateToJson());
    return states;
}

// States are matched by position, so the enemies must be built in the order in which they were
// saved. Past the end of the array `json_array_get` gives null and the enemy keeps its fresh
// values: with three enemies and two states, the third stays as built. The same goes for a missing
// array.
void restoreEnemies(auto&& enemies, json_t* states)
{
    for (size_t index = 0; const auto& enemy : enemies)
        if (json_t* state = json_array_get(states, index++))
            enemy->restoreSavedState(state);
}

// Fills what needs a lookup or a conversion; the plain values follow through `visitSavedFields`.
// Multiplay, `raidEnemyMaster` and the sound token stay at their defaults.
BikeQuest::Setup readSetup(const JsonFields& saved)
{
    json_t* supporter = saved.value("supporter");
    return {
        .questMaster = QuestMaster::get(saved.text("questMasterId")),
        .rankingMaster = getNamed<RankingMaster>(saved.text("rankingMasterId")),
        .scenarioMaster = ScenarioMaster::get(saved.text("scenarioMasterId")),
        .supporter = json_is_object(supporter) ? std::make_shared<QuestSupporter>(supporter) : nullptr,
        .scenarioId = saved.text("scenarioMasterId"),
        .beforeQuestBookStatus = QuestBook::getStatusByString(saved.text("beforeQuestBookStatus")),
    };
}

}

// Needs a quest master, which both factories check first. The initializers read `setup`, as
// `chosen` has been moved from; that works because `setup` is declared before the members built
// from it.
BikeQuest::BikeQuest(Setup chosen)
    : setup(std::move(chosen))
    , questId(setup.questMaster->getID())
    , defaultSupporter(QuestSupporter::createDefaultUnit(*setup.questMaster))
    , soundProxy(std::make_shared<BikeQuestSoundProxy>(setup.token, setup.questMaster->getSoundMasterId()))
{
    // Before any enemy is built, as those of the opening have values of their own.
    if (!OpeningRun::isOpeningQuest(questId))
        OpeningRun::getInstance()->setIsOpeningPlaying(false);
    loadBeforeUnits();
}

std::shared_ptr<BikeQuest> BikeQuest::create(Setup setup, const json_t* startAnswer)
{
    if (!setup.questMaster)
        return nullptr;

    std::shared_ptr<BikeQuest> quest(new BikeQuest(std::move(setup)));
    for (const AnnouncedKey& key : ANNOUNCED_KEYS)
        if (key.answer)
            quest->announced.*key.value = json::deepCopy(LazyJSON::getJsonByPath(startAnswer, key.answer, key.kind));
    quest->raid.id = LazyJSON::getStringByPath(startAnswer, "raid.raid_id");
    quest->questStartTimeStamp = static_cast<int>(Time::now());
    quest->isLastOfSection = endsItsSection(quest->questId, quest->getSectionId());
    quest->rememberPlayer();
    return quest->buildEnemies() ? quest : nullptr;
}

std::shared_ptr<BikeQuest> BikeQuest::createFromJson(json_t* record)
{
    const JsonFields saved(record);
    Setup setup = readSetup(saved);
    if (!setup.questMaster)
        return nullptr;

    std::shared_ptr<BikeQuest> quest(new BikeQuest(std::move(setup)));
    visitSavedFields(*quest, FieldReader{ saved });
    // `json_object_get` gives a borrowed reference, so the value is shared to outlive `record`.
    for (const AnnouncedKey& key : ANNOUNCED_KEYS)
        quest->announced.*key.value = json::share(json_object_get(record, key.saved));
    if (!quest->buildEnemies())
        return nullptr;

    quest->restoreProgress(saved);
    // Needs a shared owner, because of `weak_from_this`, so the constructor couldn't do this.
    quest->requestSounds();
    return quest;
}

// Runs for a fresh start only. A resumed run reads these values from the save, since the player
// may have changed in the meantime.
void BikeQuest::rememberPlayer()
{
    const UserData* player = UserData::getInstance();
    const auto achievement = QuestDifficultyAchievement::get(questId);
    before = {
        .level = static_cast<int>(player->getLevel()),
        .experience = static_cast<int>(player->getExperience()),
        .hc = static_cast<int>(player->getHC()),
        .sc1 = static_cast<int>(player->getSC()),
        .stamina = static_cast<int>(player->getStamina()),
        .clearedDifficulty = achievement ? achievement->getClearedDifficulty() : 0,
        .kioku = player->getKioku(),
    };
    wasUncleared = !QuestBook::isCleared(questId) && !QuestBook::isClearedIn(setup.scenarioId, questId);
}

void BikeQuest::loadBeforeUnits()
{
    // The units aren't saved: a resumed run gets those of the deck that is current as it is
    // loaded.
    beforeUnits =
        setup.questMaster->hasFixedParty() ? List<Unit2>() : UserData::getInstance()->getCurrentDeck().getUnits();
}

// One list serves both directions: `toJson` passes a const record and a writer, `createFromJson` a
// mutable one and a reader. A new plain field needs just one line in it.
void BikeQuest::visitSavedFields(auto& quest, auto visit)
{
    visit("chapterMasterId", quest.setup.chapterId);
    visit("sectionMasterId", quest.setup.sectionId);
    visit("difficulty", quest.setup.difficulty);
    // Keys stay spelled as they are: under another spelling, the value in a run saved before would
    // not be found.
    visit("isLastOfChapster", quest.setup.isLastOfChapter);
    visit("qsid", quest.setup.qsid);
    visit("beforeSc2", quest.setup.beforeSc2);
    visit("beforeUserLevel", quest.before.level);
    visit("beforeUserExp", quest.before.experience);
    visit("beforeKioku", quest.before.kioku);
    visit("beforeHc", quest.before.hc);
    visit("beforeSc1", quest.before.sc1);
    visit("beforeStamina", quest.before.stamina);
    visit("beforeClearedDifficulty", quest.before.clearedDifficulty);
    visit("isFirstClear", quest.wasUncleared);
    visit("raidId", quest.raid.id);
    visit("questStartTimeStamp", quest.questStartTimeStamp);
    visit("currentTreasureBoxIdx", quest.currentTreasureBoxIndex);
    visit("gainedTreasureBoxIndexList", quest.gainedBoxIndices);
    visit("clearedMissionIdList", quest.clearedMissionIds);
}

JsonPtr BikeQuest::toJson() const
{
    const JsonPtr boxes = json::array();
    for (const auto& box : gainedBoxes)
        json::append(boxes, box->toJson());

    // The two maps are walked in key order, so the same set of enemies gives the same positions
    // when `restoreProgress` walks them again.
    JsonPtr saved = json::object({
        { "questMasterId", questId },
        { "rankingMasterId", setup.rankingMaster ? setup.rankingMaster->getId() : "" },
        { "scenarioMasterId", setup.scenarioMaster ? setup.scenarioMaster->getID() : "" },
        { "supporter", setup.supporter ? setup.supporter->toJson() : nullptr },
        { "enemies", saveEnemies(enemies) },
        { "modeChangeEnemies", saveEnemies(modeChangeEnemies | std::views::values) },
        { "hpPhaseEnemies", saveEnemies(hpPhaseEnemies | std::views::values) },
        { "gainedTreasureBoxList", boxes },
        { "beforeQuestBookStatus", QuestBook::getStringByStatus(setup.beforeQuestBookStatus) },
    });
    visitSavedFields(*this, FieldWriter{ saved });
    for (const AnnouncedKey& key : ANNOUNCED_KEYS)
        if (announced.*key.value)
            json::set(saved, key.saved, announced.*key.value);
    if (endResponse)
        json::set(saved, "responseJson", endResponse);
    return saved;
}

void BikeQuest::restoreProgress(const JsonFields& saved)
{
    // A draw steps forward before it looks, so after -1 the next one starts at box 0. A saved
    // value such as -5 is raised to that.
    currentTreasureBoxIndex = std::max(currentTreasureBoxIndex, -1);
    restoreEnemies(enemies, saved.value("enemies"));
    restoreEnemies(modeChangeEnemies | std::views::values, saved.value("modeChangeEnemies"));
    restoreEnemies(hpPhaseEnemies | std::views::values, saved.value("hpPhaseEnemies"));

    for (json_t* box : json::items(saved.value("gainedTreasureBoxList")))
        gainedBoxes.push_back(std::make_shared<TreasureBox>(box));
    endResponse = json::share(saved.value("responseJson"));
}

// A resumed run has no screen before it whose token would grant them.
void BikeQuest::requestSounds()
{
    const std::string soundId = setup.questMaster->getSoundMasterId();
    AssetNames sounds;
    BikeQuestSoundProxy::getRequiredContentAssets(sounds, soundId);
    if (sounds.empty())
        return;

    // Holds the record weakly, so a pending request neither keeps it alive nor touches it once it
    // is gone.
    const auto useToken = [record = weak_from_this(), soundId](bool, AssetToken token) {
        if (const auto quest = record.lock())
            quest->soundProxy = std::make_shared<BikeQuestSoundProxy>(std::move(token), soundId);
    };
    auto* assets = autoasset::AutoAsset::getInstance();
    if (AssetToken token =
            assets->requestAssets(sounds, autoasset::Dispatcher::PRIORITY_UPCOMING, nullptr, {}, useToken))
        useToken(true, std::move(token));
}

bool BikeQuest::isFirstClear() const
{
    // `wasUncleared` is fixed at the start while the book is asked now, so this turns true only
    // once the book holds the clear.
    return wasUncleared && QuestBook::isCleared(questId);
}

bool BikeQuest::canContinue() const
{
    return !isRaid() && setup.questMaster->canContinue();
}

bool BikeQuest::shouldPlayNovel() const
{
    return wasUncleared || UserSettings::enableStoryReplay() || OpeningRun::isOpeningQuest(questId)
        || SpecificQuestTriggerHelper::isQuestToOpenAfterLose(questId);
}

std::shared_ptr<RankingDifficultyDetailRow> BikeQuest::getRankingDifficultyDetail() const
{
    const auto levels =
        setup.rankingMaster && setup.difficulty >= 1 ? setup.rankingMaster->getRankingDifficulty() : nullptr;
    return levels ? levels->getDifficultyDetailMasterByDifficulty(setup.difficulty) : nullptr;
}

std::shared_ptr<QuestDifficultyDetailMaster> BikeQuest::getQuestDifficultyDetail() const
{
    const auto levels = setup.difficulty >= 1 ? setup.questMaster->getQuestDifficultyMaster() : nullptr;
    // Asks whether the level exists first, so that one the quest lacks gives null without being
    // looked up.
    return levels && levels->hasDifficulty(setup.difficulty)
        ? levels->getDifficultyDetailMasterByDifficulty(setup.difficulty)
        : nullptr;
}

void BikeQuest::clearMission(const std::string& missionId)
{
    // A mission is known if this run or the book has it, and the book may be null. A second call
    // with the same id therefore changes nothing.
    const auto book = QuestBook::get(questId);
    const bool isKnown = std::ranges::count(clearedMissionIds, missionId) > 0
        || (book && std::ranges::count(book->getClearedMissionList(), missionId) > 0);
    if (!isKnown && !(setup.supporter && setup.supporter->isStrongSupporter()))
        clearedMissionIds.push_back(missionId);
}

void BikeQuest::preloadStageMasters()
{
    road = QuestRoad(*this);
}

std::shared_ptr<BikeAssetFeature> BikeQuest::getAssetFeature() const
{
    using enum BikeAssetFeature::Feature;
    auto features = std::make_shared<BikeAssetFeature>();
    road.enableFeatures(*features);
    // Asks the other forms and the boss phases too, not just the enemies that open a battle.
    for (const auto& enemy : getAllEnemies()) {
        enemy->getSrcEnemy()->updateAssetFeature(features);
        if (enemy->getSrcEnemy()->getIsLongDistance())
            features->enableFeature(LONG_DISTANCE);
    }
    if (setup.questMaster->getTimeLimit() >= 1)
        features->enableFeature(TIME_LIMIT);
    if (isRaid())
        features->enableFeature(RAID);
    return features;
}

std::pair<int, std::shared_ptr<TreasureBox>> BikeQuest::drawTreasureBox()
{
    const auto chances = setup.questMaster->getTreasureBoxMaster();
    // Kept within 0 to 100 so that neither weight goes negative: a rate of 30 gives 30 against 70,
    // a rate of 130 gives 100 against 0. Without a chance table the rate is 0.
    const int rate = chances ? std::clamp(chances->getTreasureBoxRate(), 0, 100) : 0;
    if (Random::getInstance()->drawByWeight({ rate, 100 - rate }) != 0)
        return { -1, nullptr };

    // Without a list the size is 0 and `last` is -1, so the loop is never entered.
    const int last = static_cast<int>(json_array_size(announced.treasureBoxList.get())) - 1;
    // Entries that aren't objects are passed over for good, as the index doesn't go back. With
    // boxes at 0 and 2 and a null at 1, a draw after box 0 returns 2. Draws lost to chance don't
    // move the index.
    while (currentTreasureBoxIndex < last)
        if (auto box = getTreasureBoxAt(++currentTreasureBoxIndex))
            return { currentTreasureBoxIndex, std::move(box) };
    return { -1, nullptr };
}

std::shared_ptr<TreasureBox> BikeQuest::getTreasureBoxAt(int index) const
{
    // A negative index turns into a huge one in the cast and lies past the end, which gives null
    // just as an entry that isn't an object does.
    json_t* box = json_array_get(announced.treasureBoxList.get(), static_cast<size_t>(index));
    return json_is_object(box) ? std::make_shared<TreasureBox>(box) : nullptr;
}

bool BikeQuest::gainTreasureBoxAt(int index)
{
    auto box = getTreasureBoxAt(index);
    if (!box)
        return false;
    // Both lists grow together, so the same place in each belongs to the same box.
    gainedBoxIndices.push_back(index);
    gainedBoxes.push_back(std::move(box));
    return true;
}

}
