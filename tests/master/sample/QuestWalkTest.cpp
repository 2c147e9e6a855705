/*
 * Reads the sample master data that a quest is built from: the story tree, quests with their rules
 * and difficulties, enemies, stages and bikes. Each test walks its tables with each<> and sorts
 * getter results into ALWAYS, SOMETIMES and FILES. Where a getter depends on another table, the
 * lambda follows the link, so a broken reference shows up at the row that holds it. Plain EXPECT
 * checks are added where two values must agree, such as parsed traps against raw ones. The tests
 * leave nothing behind for one another.
 */
#include "game/master/bikes/BikeMainPartsMaster.h"
#include "game/master/bikes/BikePartsGrowthMaster.h"
#include "game/master/bikes/BikePartsSkillConditionMaster.h"
#include "game/master/bikes/BikePartsSkillGrowthMaster.h"
#include "game/master/bikes/BikePartsSkillMaster.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/master/bikes/BikeSubPartsMaster.h"
#include "game/master/bikes/shop/BikeShopInformationMaster.h"
#include "game/master/bikes/shop/BikeShopPriceMaster.h"
#include "game/master/bikes/shop/BikeShopProductMaster.h"
#include "game/master/duels/DeathPartyMaster.h"
#include "game/master/enemies/EnemyGroupMaster.h"
#include "game/master/enemies/EnemyHpPhaseMaster.h"
#include "game/master/enemies/EnemyMaster.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/master/enemies/EnhanceEnemyMaster.h"
#include "game/master/enemies/OpticalCamouflageMaster.h"
#include "game/master/enemies/flow/EnemySkillFlowMaster.h"
#include "game/master/events/rankings/RankingMaster.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/quests/QuestMemoryMaster.h"
#include "game/master/quests/TreasureBoxMaster.h"
#include "game/master/quests/access/DeckRuleCompoundMaster.h"
#include "game/master/quests/access/DeckRuleMaster.h"
#include "game/master/quests/access/QuestFreeContinueMaster.h"
#include "game/master/quests/access/QuestLimitMaster.h"
#include "game/master/quests/access/QuestOpenMaster.h"
#include "game/master/quests/access/SpecificQuestTriggerMaster.h"
#include "game/master/quests/difficulty/DifficultyMessageMaster.h"
#include "game/master/quests/difficulty/QuestDifficultyChainBonusMaster.h"
#include "game/master/quests/difficulty/QuestDifficultyMaster.h"
#include "game/master/quests/difficulty/QuestDifficultyMessageMaster.h"
#include "game/master/quests/difficulty/QuestDifficultyScoreMaster.h"
#include "game/master/quests/missions/QuestMissionMaster.h"
#include "game/master/stages/ItemMaster.h"
#include "game/master/stages/SphereMaster.h"
#include "game/master/stages/StageFeverMaster.h"
#include "game/master/stages/StageMaster.h"
#include "game/master/stages/StagePartsMaster.h"
#include "game/master/stages/TrapMaster.h"
#include "game/master/stages/scenery/StageBackgroundMaster.h"
#include "game/master/stages/scenery/StageParticleMaster.h"
#include "game/master/stages/scenery/StageStepMaster.h"
#include "game/master/story/ChapterMaster.h"
#include "game/master/story/ExtendSectionTypeMaster.h"
#include "game/master/story/QuestStoryRecommendOrderMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/master/story/SectionMaster.h"
#include "tests/master/sample/Walk.h"

namespace {

using namespace korvan;

TEST_F(Walk, TheStoryTree)
{
    each<ScenarioMaster>([&](auto& row) {
        ALWAYS(row.getName());
        SOMETIMES(row.getChapters());
    });
    // Sections are optional for a chapter here, whereas a section further down has to lead on to
    // something playable.
    each<ChapterMaster>([&](auto& row) {
        ALWAYS(row.getName(), row.getTitle());
        SOMETIMES(row.getSections(), row.getDescription(), row.latestQuestDeckEnabled());
        FILES(row.getChapterBgPath());
    });
    // A section without quests is accepted if it has a death party: an empty quest list and a
    // death party give true, and neither of them gives false. The death party is listed again
    // under SOMETIMES because by itself it is optional.
    each<SectionMaster>([&](auto& row) {
        const bool leadsToQuests =
            !row.getQuests().empty() || row.getDeathPartyMaster(); // which has sections of its own
        ALWAYS(row.getName(), leadsToQuests);
        SOMETIMES(row.getNameShort(), row.getExtendSectionType(), row.getQuestOpenMaster(), row.getRanking(),
            row.getDeathPartyMaster(), row.isExistMultiplayQuest());
    });
    each<ExtendSectionTypeMaster>([&](auto& row) { ALWAYS(row.getType(), row.getMasterId()); });
    // The second argument replaces the rows that each<> would fetch by itself, so this walk covers
    // what getAllOrderByAsc returns, in its order.
    each<QuestStoryRecommendOrderMaster>(
        [&](auto& row) {
            ALWAYS(row.getQuestMasterId(), row.getScenarioMasterId());
            FILES(row.getWorldSelectImagePath());
        },
        QuestStoryRecommendOrderMaster::getAllOrderByAsc());
}

TEST_F(Walk, Quests)
{
    // ALWAYS resolves the linked treasure box, item and sphere rows, not just their IDs, so a
    // quest that names a missing row is caught here. The battles are read from the raw row.
    each<QuestMaster>([&](auto& row) {
        ALWAYS(row.getName(), row.getTreasureBoxMaster(), row.getItemMaster(), row.getSphereMaster(),
            row.getIsInSchedule(), row.getRow().quest_battles());
        // Rules, limits, missions and first-clear rewards are extras that a quest may go without.
        // The phase lookup with 2 belongs here too, since a quest may have nothing for that
        // number.
        SOMETIMES(row.getQuestMissionMasterList(), row.getQuestDifficultyMaster(), row.getDeckRuleMaster(),
            row.getDeckRuleCompoundMaster(), row.getQuestLimitMaster(), row.getQuestOpenMaster(),
            row.getQuestFreeContinueMaster(), row.getQuestNovelMaster(), row.getFirstClearUnitMaster(),
            row.getFirstClearGachaTicketMaster(), row.getFirstClearBikeSkinMasterIds(),
            row.getDefaultSupporterUnitLevel(), row.getEnemyHpPhaseMaster(2));
    });
    each<QuestMemoryMaster>([&](auto& row) {
        ALWAYS(row.getQuestMasterID(), row.getStamina());
        SOMETIMES(row.getFirstClearUnitMaster(), row.getQuestMissionMasterList());
    });
    // A mission may pay out in any of several currencies, units or tickets, so no single kind of
    // reward is required of it.
    each<QuestMissionMaster>([&](auto& row) {
        ALWAYS(row.getName(), row.getMissionType() != MissionType::UNKNOWN);
        SOMETIMES(
            row.getMissionValue(), row.getHc(), row.getSc1(), row.getSc2(), row.getUnits(), row.getGachaTickets());
    });
    each<TreasureBoxMaster>([&](auto& row) {
        ALWAYS(row.getTreasureBoxRate(), row.getMaxTreasureBoxCount(), row.getGoldRate(), row.getBronzeSC1());
    });
    each<DeckRuleMaster>([&](auto& row) {
        ALWAYS(row.getDeckRuleTypeEnum(), row.getDescription());
        SOMETIMES(row.getDeckRuleStringValues());
    });
    each<DeckRuleCompoundMaster>([&](auto& row) { ALWAYS(row.getDeckRuleMasterIds(), row.getDescription()); });
    each<QuestLimitMaster>([&](auto& row) { ALWAYS(row.getLimitTypeEnum(), row.getCount()); });
    each<QuestOpenMaster>([&](auto& row) { ALWAYS(row.getDailyLimit(), row.getKey()); });
    // Index 0 is the first entry, so a row needs at least one description and one novel ID.
    each<QuestFreeContinueMaster>([&](auto& row) { ALWAYS(row.getDescription(0), row.getNovelMasterID(0)); });
    each<SpecificQuestTriggerMaster>(
        [&](auto& row) { ALWAYS(row.getTriggerType(), row.getActionType(), row.getActionValue()); });
}

TEST_F(Walk, Difficulties)
{
    // Follows every level in the list to its detail row, and from there to the message and the
    // score row. The list and the details have to match: a list of 1, 2 and 3 needs three detail
    // rows, because each one is dereferenced without a check.
    each<QuestDifficultyMaster>([&](auto& row) {
        ALWAYS(row.getDifficultyList());
        for (const int level : row.getDifficultyList()) {
            const auto detail = row.getDifficultyDetailMasterByDifficulty(level);
            ALWAYS(detail->getQuestDifficultyMessage(), QuestDifficultyScoreMaster::get(detail->getScoreMasterId()));
            // Enemy IDs are strings. Only some details strengthen this enemy, so finding nothing
            // for it is a valid result.
            SOMETIMES(detail->getEnhanceEnemyMasterByEnemyMasterId("9"));
        }
    });
    each<QuestDifficultyMessageMaster>([&](auto& row) { ALWAYS(row.getMessage()); });
    each<DifficultyMessageMaster>([&](auto& row) { ALWAYS(row.getMessage()); });
    // The time bonus is worked out from its arguments rather than stored as one value, so it is
    // called with sample numbers that have to yield a bonus.
    each<QuestDifficultyScoreMaster>([&](auto& row) { ALWAYS(row.getBonusPoint(), row.getTimeBonus(100, 1000)); });
    each<QuestDifficultyChainBonusMaster>([&](auto& row) { ALWAYS(row.getValue()); });
}

TEST_F(Walk, Enemies)
{
    // An enemy needs its main skill flow, but the one for close range, the dropped unit and the
    // long-distance flag are optional. Its files come from assetsOf instead of from single path
    // getters.
    each<EnemyMaster>([&](auto& row) {
        ALWAYS(row.getUnitMaster(), row.getEnemySkillFlowMaster(), row.getMaxHp(), row.getMultiMaxHp());
        SOMETIMES(row.getDropUnitMaster(), row.getCloseEnemySkillFlowMaster(), row.getIsLongDistance());
        FILES(assetsOf(row));
    });
    each<EnemyGroupMaster>([&](auto& row) { ALWAYS(row.getRandomEnemy()); });
    each<EnemyHpPhaseMaster>([&](auto& row) { ALWAYS(row.getPhaseNum(), row.getEnemyId()); });
    each<EnhanceEnemyMaster>([&](auto& row) {
        ALWAYS(row.getMaxHp(), row.getAttack());
        SOMETIMES(row.getEnemySkillFlowMaster());
    });
    each<OpticalCamouflageMaster>([&](auto& row) { ALWAYS(row.getAvoidanceRate()); });
    // Three separate enums are checked against their own UNKNOWN, so a skill fails if just one of
    // its type, effect or target isn't recognised.
    each<EnemySkillMaster>([&](auto& row) {
        ALWAYS(row.getName(), row.getType() != EnemySkillType::UNKNOWN, row.getEffectType() != SkillEffectType::UNKNOWN,
            row.getTargetType() != SkillTargetType::UNKNOWN);
        SOMETIMES(row.getNovelId());
    });
    each<EnemySkillFlowMaster>([&](auto& row) {
        ALWAYS(row.getMain());
        SOMETIMES(row.getFirstStrike());
        // getExtraStagePartIDs adds to the set it is given and returns nothing that is used here.
        // The set is declared inside the lambda so that each flow starts empty and doesn't inherit
        // the parts of the one before. Being a set, it also keeps an ID that several skills name
        // only once.
        std::set<std::string> inserted;
        row.getExtraStagePartIDs(inserted);
        // The IDs are looked up as stage parts. A flow that inserts none gives an empty list,
        // which is why this is under SOMETIMES.
        SOMETIMES(getEach<StagePartsMaster>({ inserted.begin(), inserted.end() }));
        // At least one cycle needs a threshold of exactly 100, or the enemy has nothing to do
        // before it is hurt. Thresholds of 100 and 50 give a count of 1 and pass; 70 and 30 give 0
        // and fail.
        EXPECT_TRUE(std::ranges::count(row.getMain(), 100, &EnemySkillFlowCycle::hpThreshold)) << "idle at full HP";
    });
}

TEST_F(Walk, TheRoad)
{
    // Levels count from 0, so 0 and LEVELS - 1 are the two ends of the pool. A stage has to offer
    // fixed parts at the lowest level and random ones at the highest.
    each<StageMaster>([&](auto& row) {
        ALWAYS(row.getParts(0), row.getRandomMapParts(StagePool::LEVELS - 1));
        SOMETIMES(row.getContents().trapTypes, row.getContents().itemTypes);
    });
    each<StageFeverMaster>([&](auto& row) { ALWAYS(row.getParts(0), row.getRandomMapParts(StagePool::LEVELS - 1)); });
    each<StagePartsMaster>([&](auto& row) {
        ALWAYS(row.getSteps());
        SOMETIMES(row.getSphereGroups(), row.getItems(), row.getSafetyZones(), row.getContents().hasTreasureBox);
        // Compares the parsed traps with the raw ones, because a trap that is dropped while
        // parsing leaves no other sign: 5 raw traps and 4 parsed ones fail here.
        EXPECT_EQ(row.getTraps().size(), row.getRow().traps().size()) << "something lies off the grid";
    });
    each<ItemMaster>([&](auto& row) {
        ALWAYS(row.isGeneratedRandomly(), row.getRandomType() != ItemMaster::BikeMapItemType::RANDOM);
    });
    // The callback runs once for each type that the trap reports. EMPTY may be among them, so a
    // single type isn't held to being a real trap.
    each<TrapMaster>([&](auto& row) {
        row.iterateAvailableTrapTypes([&](auto type) { SOMETIMES(type != TrapMaster::Type::EMPTY); });
    });
    each<SphereMaster>([&](auto& row) {
        ALWAYS(row.getFire(), row.getWater(), row.getForest(), row.getLight(), row.getHeal());
        SOMETIMES(row.getDark()); // nobody in the first ride could use them
    });
    each<StageBackgroundMaster>([&](auto& row) {
        FILES(row.getTexturePaths());
        // Speeds and textures are parallel lists matched by position, so three textures need three
        // speeds.
        EXPECT_EQ(row.getRatioSpeeds().size(), row.getTexturePaths().size());
    });
    each<StageParticleMaster>([&](auto& row) {
        ALWAYS(row.getTextureNames(), row.getEmissionDirection().x);
        FILES(row.getPlistPath());
    });
    each<StageStepMaster>([&](auto& row) {
        ALWAYS(row.getStepTextureNames(), row.getEarthTextureName());
        FILES(row.getPlistPath());
    });
}

TEST_F(Walk, Bikes)
{
    each<BikeSkinMaster>([&](auto& row) {
        ALWAYS(row.getName(), row.getMiruPosition().y);
        SOMETIMES(row.getMiruPoseType());
        FILES(row.getBikeQAVPath(), row.getBikeSkinPath(), row.getThumbImagePath());
    });
    // The highest level of a part must be present in both of its tables, the one for growth and
    // the one for skill growth. With a highest level of 20, a table that stops at 19 gives a count
    // of 0 and fails. Both growth rows are dereferenced, so they have to exist as well.
    each<BikeMainPartsMaster>([&](auto& row) {
        ALWAYS(row.getName(), row.getBikePartsGrowthMaster()->getLevelTable().count(row.getMaxLevel()),
            row.getBikePartsSkillGrowthMaster()->getLevelTable().count(row.getMaxLevel()));
        FILES(row.getFrameImagePath());
    });
    // Sub parts keep the same rule as main parts: raising the highest level means extending both
    // tables.
    each<BikeSubPartsMaster>([&](auto& row) {
        ALWAYS(row.getName(), row.getBikePartsGrowthMaster()->getLevelTable().count(row.getMaxLevel()),
            row.getBikePartsSkillGrowthMaster()->getLevelTable().count(row.getMaxLevel()));
        FILES(row.getFrameImagePath());
    });
    // Asks at level 1, where there is still a next level to need parts for.
    each<BikePartsGrowthMaster>([&](auto& row) { ALWAYS(row.getLevelTable().at(1)->getNextRequiredParts()); });
    // Checks every level, not just the ends, so a gap in the descriptions or skills halfway up is
    // found too.
    each<BikePartsSkillGrowthMaster>([&](auto& row) {
        for (const auto& [number, level] : row.getLevelTable())
            ALWAYS(level->getDescription(), level->getBikePartsSkillMasterIdList());
    });
    each<BikePartsSkillMaster>([&](auto& row) {
        ALWAYS(row.getType() != BikePartsSkillType::UNKNOWN);
        SOMETIMES(row.getValue(), row.getLimitType(), row.getBikePartsSkillConditionMasterList());
    });
    each<BikePartsSkillConditionMaster>(
        [&](auto& row) { ALWAYS(row.getType() != BikePartsSkillConditionType::UNKNOWN); });
    // A product sells either a set or parts. The set is tried first, and without one the parts are
    // dereferenced, so a product must have at least one of the two, with a price list.
    each<BikeShopProductMaster>([&](auto& row) {
        ALWAYS(row.getBikeSet() ? row.getBikeSet()->getPriceList() : row.getBikeParts()->getPriceList());
        SOMETIMES(row.getSellType());
    });
    each<BikeShopPriceMaster>([&](auto& row) { ALWAYS(row.getPriceList()); });
    each<BikeShopInformationMaster>([&](auto& row) { ALWAYS(row.getNewsId(), row.getScheduleIds()); });
}

}
