/*
 * Works out which stages a quest rides over and which assets they call for. The constructor
 * gathers a stage, a close stage and a fever stage for each battle, then the stage parts that a
 * lesson or an enemy's skills can insert, and merges the contents of them all. enableFeatures
 * later compares the merged contents with the tables of needs, so a source that the constructor
 * doesn't add can be left without its features.
 */
#include "game/battle/rules/road/QuestRoad.h"

#include "game/assets/BikeAssetFeature.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/master/enemies/EnemyMaster.h"
#include "game/master/enemies/flow/EnemySkillFlow.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/stages/StageFeverMaster.h"
#include "game/master/stages/StageMaster.h"
#include "game/master/tutorial/TutorialContentMaster.h"

namespace korvan {

namespace {

using Feature = BikeAssetFeature::Feature;
using Item = ItemMaster::BikeMapItemType;
using Trap = TrapMaster::Type;

// Any type from the first to the last needs the feature.
template <class Type>
struct Need {
    Feature feature;
    Type first;
    Type last = first;
};

// A pair spans every enumerator between its two ends, so the order in TrapMaster::Type matters: a
// type placed inside a pair comes under that feature, and one placed outside needs a row of its
// own.
constexpr Need<Trap> TRAP_NEEDS[] = {
    { Feature::TRAP_FIRE, Trap::FIRE, Trap::FIRE_ALT },
    { Feature::TRAP_WATER, Trap::WATER, Trap::WATER_ALT },
    { Feature::TRAP_FOREST, Trap::FOREST, Trap::FOREST_ALT },
    { Feature::TRAP_LIGHT, Trap::LIGHT, Trap::LIGHT_ALT },
    { Feature::TRAP_DARK, Trap::DARK, Trap::DARK_ALT },
    { Feature::TRAP_LASER, Trap::LASER },
    { Feature::TRAP_GRAVITY, Trap::GRAVITATIONAL_FIELD },
    { Feature::TRAP_PLUMECRASH, Trap::PLUMECRASH_RED, Trap::PLUMECRASH_BLUE },
    { Feature::TRAP_WHISKERTON, Trap::WHISKERTON_FIRE, Trap::WHISKERTON_CLUB },
    { Feature::TRAP_RUBBLE, Trap::RUBBLE },
    { Feature::TRAP_MORROWGILD, Trap::MORROWGILD_FOREST },
};

constexpr Need<Item> ITEM_NEEDS[] = {
    { Feature::ITEM_INVINCIBLE, Item::INVINCIBLE },
    { Feature::ITEM_MAGNET, Item::MAGNET },
    { Feature::ITEM_WING, Item::FLIGHT },
    { Feature::ITEM_MINI_WING, Item::MINI_FLIGHT },
    { Feature::ITEM_FEVER, Item::FEVER },
    { Feature::ITEM_SKILL_TURN, Item::SKILL_WAIT_DOWN },
    { Feature::SPHERE_CHANGE_FIRE, Item::SPHERE_CHANGE_FIRE },
    { Feature::SPHERE_CHANGE_WATER, Item::SPHERE_CHANGE_WATER },
    { Feature::SPHERE_CHANGE_FOREST, Item::SPHERE_CHANGE_FOREST },
    { Feature::SPHERE_CHANGE_LIGHT, Item::SPHERE_CHANGE_LIGHT },
    { Feature::SPHERE_CHANGE_DARK, Item::SPHERE_CHANGE_DARK },
    { Feature::SPHERE_CHANGE_RAINBOW, Item::SPHERE_CHANGE_RAINBOW },
};

constexpr Need<BikeMapStepType> STEP_NEEDS[] = {
    { Feature::PULSAR_STEPS, BikeMapStepType::PULSAR_ON, BikeMapStepType::PULSAR_ALT_OFF },
};

template <class Type, size_t COUNT>
void enableNeeds(BikeAssetFeature& features, const Need<Type> (&needs)[COUNT], const std::set<Type>& used)
{
    // The two bounds differ only when a used type lies in the range. For a range of 4 to 5, the
    // set {2, 5, 9} gives 5 and 9, which enables the feature, while {2, 9} gives 9 twice.
    for (const Need<Type>& need : needs)
        if (used.lower_bound(need.first) != used.upper_bound(need.last))
            features.enableFeature(need.feature);
}

// Only an enemy marked as long distance has a second stage, named by its own row; for the others
// this is null.
std::shared_ptr<StageMaster> findCloseStage(const BikeEnemy& enemy)
{
    const auto& row = enemy.getSrcEnemy();
    return row->getIsLongDistance() ? getNamed<StageMaster>(row->getFbsEnemyMaster().stage_master_id()) : nullptr;
}

// Those with which the road begins, while the quest teaches the player's lesson.
std::vector<std::string> findLessonParts(const std::string& questId)
{
    const auto lesson = UserData::getInstance()->getCurrentTutorialContent();
    return lesson && lesson->getQuestId() == questId ? lesson->getStagePartsIds() : std::vector<std::string>();
}

void addContents(RoadContents& all, const auto& sources)
{
    for (const auto& source : sources)
        if (source)
            all.add(source->getContents());
}

}

QuestRoad::QuestRoad(const BikeQuest& quest)
{
    const auto& enemies = quest.getEnemies();
    for (rows::QuestBattle battle : quest.getQuestMaster()->getFbsQuest().quest_battles()) {
        // Taken before the push, the size is the number of this battle. The three lists grow
        // together, and a battle beyond the end of the enemy list gets a null close stage, which
        // keeps the entries aligned.
        const size_t index = stages.size();
        stages.push_back(StageMaster::get(battle.stage_master_id()));
        closeStages.push_back(index < enemies.size() ? findCloseStage(*enemies[index]) : nullptr);
        feverStages.push_back(getNamed<StageFeverMaster>(battle.stage_fever_master_id()));
    }
    if (quest.isRaid() && quest.getIsRaidBoostTime())
        boostFeverStage = StageFeverMaster::get(quest.getRaidBoostStageFeverMasterId());

    // A set, so that a part named by the lesson and by several enemies is looked up once.
    const auto lessonIds = findLessonParts(quest.getQuestId());
    std::set<std::string> insertedIds(lessonIds.begin(), lessonIds.end());
    for (const auto& enemy : quest.getAllEnemies())
        for (const auto& flow : { enemy->getEnemySkillFlow(), enemy->getEnemySkillFlowCloseMode() })
            if (flow)
                flow->getMaster()->getExtraStagePartIDs(insertedIds);

    // addContents skips null entries, so a battle without a close or fever stage, or a quest
    // without a boost, adds nothing.
    addContents(contents, stages);
    addContents(contents, closeStages);
    addContents(contents, feverStages);
    addContents(contents, std::array{ boostFeverStage });
    addContents(contents, getExisting<StagePartsMaster>({ insertedIds.begin(), insertedIds.end() }));
}

void QuestRoad::enableFeatures(BikeAssetFeature& features) const
{
    enableNeeds(features, TRAP_NEEDS, contents.trapTypes);
    enableNeeds(features, ITEM_NEEDS, contents.itemTypes);
    enableNeeds(features, STEP_NEEDS, contents.stepTypes);
    if (contents.hasTreasureBox)
        features.enableFeature(Feature::TREASURE_BOX);
}

}
