/*
 * Hands out pointers into the packed tables without building a typed object for the row. Each
 * getter names one flatc class and passes it to find, for one row by id, or to list, for the whole
 * table; both ask PackedTables, and the class decides which table is meant. The lookups have no
 * fields, so all instances read the same tables and none of them owns a row. Callers test the
 * pointer for null, read what they need and let it go.
 */
#pragma once

#include "game/master/store/PackedTables.h"

#include <flatbuffers/vector.h>

namespace korvan {

// The raw rows of the packed tables, as flatc's classes ("game/master/schema/<area>_generated.h", for source files
// only). A lookup gives null for an unknown id, and both kinds give null for a table that isn't loaded. What they
// point to stays readable until the game is next at the title; to keep a row for longer, keep a typed one.
class MasterLookups {
public:
    using Id = const std::string&;

    // Row alone decides the table, so asking with the wrong class still compiles and searches
    // another table for the id. The result is a plain pointer into the table and must not be
    // deleted.
    template <class Row>
    const Row* find(Id id) const
    {
        return PackedTables::find<Row>(id);
    }

    // The vector holds offsets, and flatbuffers turns each into a const Row* as it is walked. Test
    // the pointer before the loop, as in: if (rows) for (auto row : *rows).
    template <class Row>
    const flatbuffers::Vector<flatbuffers::Offset<Row>>* list() const
    {
        using Rows = flatbuffers::Vector<flatbuffers::Offset<Row>>;
        // The cast isn't checked at run time: it is right only as long as TableOf<Row>::INDEX
        // names the table whose rows are of class Row. A mismatch would read one class's fields
        // out of another's bytes.
        return static_cast<const Rows*>(PackedTables::getRows(TableOf<Row>::INDEX));
    }

    // Units
    auto getArtifact(Id id) const { return find<korvanfbs::Artifact>(id); }
    // The return type works out as const korvanfbs::LimitBreakUnitStat*. The body is compiled
    // wherever this header is included, so each class named in a getter must be at least declared
    // by then; calling its field accessors needs the full class.
    auto getLimitBreakUnitStat(Id id) const { return find<korvanfbs::LimitBreakUnitStat>(id); }
    auto getProfileVoice(Id id) const { return find<korvanfbs::ProfileVoice>(id); }
    auto getSpecialVoiceBattle(Id id) const { return find<korvanfbs::SpecialVoiceBattle>(id); }
    // A table with such a partner can be walked as a whole; one without it is reached here only by
    // an id that the caller already has. To walk another, add a getter over list beside its find.
    auto getAllSpecialVoiceBattle() const { return list<korvanfbs::SpecialVoiceBattle>(); }
    auto getSpecialVoiceUI(Id id) const { return find<korvanfbs::SpecialVoiceUI>(id); }
    auto getAllSpecialVoiceUI() const { return list<korvanfbs::SpecialVoiceUI>(); }
    auto getUnit(Id id) const { return find<korvanfbs::Unit>(id); }
    auto getAllUnit() const { return list<korvanfbs::Unit>(); }
    auto getUnitMultiEvolve(Id id) const { return find<korvanfbs::UnitMultiEvolve>(id); }
    auto getUnitMultiEvolveCompound(Id id) const { return find<korvanfbs::UnitMultiEvolveCompound>(id); }
    auto getUnitNovel(Id id) const { return find<korvanfbs::UnitNovel>(id); }
    auto getAllUnitNovel() const { return list<korvanfbs::UnitNovel>(); }
    auto getUnitNovelResolveReleaseCondition(Id id) const
    {
        return find<korvanfbs::UnitNovelResolveReleaseCondition>(id);
    }
    auto getUnitProfile(Id id) const { return find<korvanfbs::UnitProfile>(id); }
    auto getAllUnitProfile() const { return list<korvanfbs::UnitProfile>(); }
    auto getUnitTransformation(Id id) const { return find<korvanfbs::UnitTransformation>(id); }
    auto getAllUnitTransformation() const { return list<korvanfbs::UnitTransformation>(); }
    auto getUnitVoice(Id id) const { return find<korvanfbs::UnitVoice>(id); }
    auto getAllUnitVoice() const { return list<korvanfbs::UnitVoice>(); }

    // Skills
    auto getLeaderSkillCondition(Id id) const { return find<korvanfbs::LeaderSkillCondition>(id); }
    // The skill tables are looked up by id only. An id read from another raw row is a
    // flatbuffers::String, so turn it into a std::string with str() before passing it on.
    auto getSkill(Id id) const { return find<korvanfbs::Skill>(id); }
    auto getSkillComponent(Id id) const { return find<korvanfbs::SkillComponent>(id); }
    auto getSkillCondition(Id id) const { return find<korvanfbs::SkillCondition>(id); }

    // Quests
    auto getQuest(Id id) const { return find<korvanfbs::Quest>(id); }
    // Nothing is copied: this points at the table itself. With an id at hand getQuest is the
    // direct way, as this one leaves the search to the caller.
    auto getAllQuest() const { return list<korvanfbs::Quest>(); }
    // Among the quest tables only Quest, QuestMemory, QuestStoryRecommendOrder and
    // ScenarioCampaign can be walked; the others need an id.
    auto getQuestDifficultyChainBonus(Id id) const { return find<korvanfbs::QuestDifficultyChainBonus>(id); }
    auto getQuestDifficultyScore(Id id) const { return find<korvanfbs::QuestDifficultyScore>(id); }
    auto getQuestFreeContinue(Id id) const { return find<korvanfbs::QuestFreeContinue>(id); }
    auto getQuestLimit(Id id) const { return find<korvanfbs::QuestLimit>(id); }
    auto getQuestMemory(Id id) const { return find<korvanfbs::QuestMemory>(id); }
    // Null stands for a table that isn't loaded, so don't take it as proof that there are no rows.
    auto getAllQuestMemory() const { return list<korvanfbs::QuestMemory>(); }
    auto getQuestOpen(Id id) const { return find<korvanfbs::QuestOpen>(id); }
    auto getQuestSound(Id id) const { return find<korvanfbs::QuestSound>(id); }
    auto getQuestStoryRecommendOrder(Id id) const { return find<korvanfbs::QuestStoryRecommendOrder>(id); }
    auto getAllQuestStoryRecommendOrder() const { return list<korvanfbs::QuestStoryRecommendOrder>(); }
    auto getScenarioCampaign(Id id) const { return find<korvanfbs::ScenarioCampaign>(id); }
    auto getAllScenarioCampaign() const { return list<korvanfbs::ScenarioCampaign>(); }
    auto getSectionMap(Id id) const { return find<korvanfbs::SectionMap>(id); }
    auto getSpecificQuestTrigger(Id id) const { return find<korvanfbs::SpecificQuestTrigger>(id); }

    // Novels
    auto getNovel(Id id) const { return find<korvanfbs::Novel>(id); }
    auto getAllNovel() const { return list<korvanfbs::Novel>(); }
    auto getQuestNovel(Id id) const { return find<korvanfbs::QuestNovel>(id); }

    // Enemies
    auto getEnemy(Id id) const { return find<korvanfbs::Enemy>(id); }
    // EnemyHpPhase is the one enemy table with both a lookup and a list.
    auto getEnemyHpPhase(Id id) const { return find<korvanfbs::EnemyHpPhase>(id); }
    auto getAllEnemyHpPhase() const { return list<korvanfbs::EnemyHpPhase>(); }
    auto getEnemySkill(Id id) const { return find<korvanfbs::EnemySkill>(id); }
    auto getEnemySkillFlow(Id id) const { return find<korvanfbs::EnemySkillFlow>(id); }
    auto getOpticalCamouflage(Id id) const { return find<korvanfbs::OpticalCamouflage>(id); }
    auto getRankingEnemy(Id id) const { return find<korvanfbs::RankingEnemy>(id); }

    // Stages
    auto getSphereSet(Id id) const { return find<korvanfbs::SphereSet>(id); }
    // The groups come as stored. The rule of exactly ten groups, one for each level, is applied by
    // StagePool when a StageMaster is built and not here, so code that indexes the groups itself
    // must check their number first.
    auto getStage(Id id) const { return find<korvanfbs::Stage>(id); }
    // A list that a raw row leaves out reads as null; the converters of MasterDataUtil accept that
    // and give an empty list.
    auto getStageBackground(Id id) const { return find<korvanfbs::StageBackground>(id); }
    // The level rule described at getStage holds here as well, with StageFeverMaster as the typed
    // counterpart.
    auto getStageFever(Id id) const { return find<korvanfbs::StageFever>(id); }
    auto getStageParticle(Id id) const { return find<korvanfbs::StageParticle>(id); }
    // Slots and sphere rows are not tested on this way: StagePartsMaster does that while it builds
    // its lists. Nor is a short piece widened to 13 columns here, or given a step when it has
    // none.
    auto getStageParts(Id id) const { return find<korvanfbs::StageParts>(id); }
    auto getStageStep(Id id) const { return find<korvanfbs::StageStep>(id); }

    // Bikes
    auto getBikeMainParts(Id id) const { return find<korvanfbs::BikeMainParts>(id); }
    // Main parts, shop information, skins and sub parts have lists; growth, skills, prices and
    // products are found by id alone.
    auto getAllBikeMainParts() const { return list<korvanfbs::BikeMainParts>(); }
    auto getBikePartsGrowth(Id id) const { return find<korvanfbs::BikePartsGrowth>(id); }
    auto getBikePartsSkill(Id id) const { return find<korvanfbs::BikePartsSkill>(id); }
    auto getBikePartsSkillCondition(Id id) const { return find<korvanfbs::BikePartsSkillCondition>(id); }
    auto getBikePartsSkillGrowth(Id id) const { return find<korvanfbs::BikePartsSkillGrowth>(id); }
    auto getBikeShopInformation(Id id) const { return find<korvanfbs::BikeShopInformation>(id); }
    auto getAllBikeShopInformation() const { return list<korvanfbs::BikeShopInformation>(); }
    auto getBikeShopPrice(Id id) const { return find<korvanfbs::BikeShopPrice>(id); }
    auto getBikeShopProduct(Id id) const { return find<korvanfbs::BikeShopProduct>(id); }
    auto getBikeSkin(Id id) const { return find<korvanfbs::BikeSkin>(id); }
    auto getAllBikeSkin() const { return list<korvanfbs::BikeSkin>(); }
    // Main parts and sub parts are separate tables, so an id must be asked of the right one; a
    // null from here says nothing about getBikeMainParts.
    auto getBikeSubParts(Id id) const { return find<korvanfbs::BikeSubParts>(id); }
    auto getAllBikeSubParts() const { return list<korvanfbs::BikeSubParts>(); }

    // Music
    auto getMusicOption(Id id) const { return find<korvanfbs::MusicOption>(id); }
    // Rows come in the order in which the table stores them. For another order, sort a separate
    // list of pointers, since the table itself is const.
    auto getAllMusicOption() const { return list<korvanfbs::MusicOption>(); }

    // Gacha
    auto getGacha2(Id id) const { return find<korvanfbs::Gacha2>(id); }
    auto getAllGacha2() const { return list<korvanfbs::Gacha2>(); }
    auto getGacha2RateGroup(Id id) const { return find<korvanfbs::Gacha2RateGroup>(id); }
    auto getGachaItem(Id id) const { return find<korvanfbs::GachaItem>(id); }
    auto getAllGachaItem() const { return list<korvanfbs::GachaItem>(); }
    auto getGachaPlan(Id id) const { return find<korvanfbs::GachaPlan>(id); }
    auto getGachaReward(Id id) const { return find<korvanfbs::GachaReward>(id); }

    // Shops
    auto getMonthlyTicket(Id id) const { return find<korvanfbs::MonthlyTicket>(id); }
    // Copy out whatever must survive a return to the title, such as a text, because the vector and
    // its rows go together.
    auto getAllMonthlyTicket() const { return list<korvanfbs::MonthlyTicket>(); }
    auto getProduct(Id id) const { return find<korvanfbs::Product>(id); }
    auto getAllProduct() const { return list<korvanfbs::Product>(); }
    auto getPurchaseConfirm(Id id) const { return find<korvanfbs::PurchaseConfirm>(id); }
    auto getAllPurchaseConfirm() const { return list<korvanfbs::PurchaseConfirm>(); }
    auto getPurchaseConfirmDetail(Id id) const { return find<korvanfbs::PurchaseConfirmDetail>(id); }
    auto getRingShop(Id id) const { return find<korvanfbs::RingShop>(id); }
    // RingShop has a list while RingShopItem has none, so items are fetched one at a time by id.
    auto getAllRingShop() const { return list<korvanfbs::RingShop>(); }
    auto getRingShopItem(Id id) const { return find<korvanfbs::RingShopItem>(id); }

    // Events
    auto getEventPoint(Id id) const { return find<korvanfbs::EventPoint>(id); }
    // The four event point tables and the two league tables each have both getters; the two
    // ranking tables below have only the lookup by id.
    auto getAllEventPoint() const { return list<korvanfbs::EventPoint>(); }
    auto getEventPointDescription(Id id) const { return find<korvanfbs::EventPointDescription>(id); }
    auto getAllEventPointDescription() const { return list<korvanfbs::EventPointDescription>(); }
    auto getEventPointMission(Id id) const { return find<korvanfbs::EventPointMission>(id); }
    auto getAllEventPointMission() const { return list<korvanfbs::EventPointMission>(); }
    auto getEventPointReward(Id id) const { return find<korvanfbs::EventPointReward>(id); }
    auto getAllEventPointReward() const { return list<korvanfbs::EventPointReward>(); }
    auto getLeagueDefine(Id id) const { return find<korvanfbs::LeagueDefine>(id); }
    auto getAllLeagueDefine() const { return list<korvanfbs::LeagueDefine>(); }
    auto getLeagueSetting(Id id) const { return find<korvanfbs::LeagueSetting>(id); }
    auto getAllLeagueSetting() const { return list<korvanfbs::LeagueSetting>(); }
    auto getRankingDifficulty(Id id) const { return find<korvanfbs::RankingDifficulty>(id); }
    auto getRankingReward(Id id) const { return find<korvanfbs::RankingReward>(id); }

    // Raids
    auto getRaidAttribute(Id id) const { return find<korvanfbs::RaidAttribute>(id); }
    // Each raid table comes as a pair of getters, lookup and list. Both must name the same class,
    // or an id taken from the list would be searched for in another table.
    auto getAllRaidAttribute() const { return list<korvanfbs::RaidAttribute>(); }
    auto getRaidAttributeGroup(Id id) const { return find<korvanfbs::RaidAttributeGroup>(id); }
    auto getAllRaidAttributeGroup() const { return list<korvanfbs::RaidAttributeGroup>(); }
    auto getRaidCampaign(Id id) const { return find<korvanfbs::RaidCampaign>(id); }
    auto getAllRaidCampaign() const { return list<korvanfbs::RaidCampaign>(); }
    auto getRaidEnemy(Id id) const { return find<korvanfbs::RaidEnemy>(id); }
    auto getAllRaidEnemy() const { return list<korvanfbs::RaidEnemy>(); }
    auto getRaidEvent(Id id) const { return find<korvanfbs::RaidEvent>(id); }
    auto getAllRaidEvent() const { return list<korvanfbs::RaidEvent>(); }
    auto getRaidIdea(Id id) const { return find<korvanfbs::RaidIdea>(id); }
    auto getAllRaidIdea() const { return list<korvanfbs::RaidIdea>(); }
    auto getRaidIncubator(Id id) const { return find<korvanfbs::RaidIncubator>(id); }
    auto getAllRaidIncubator() const { return list<korvanfbs::RaidIncubator>(); }
    auto getRaidIncubatorMaterial(Id id) const { return find<korvanfbs::RaidIncubatorMaterial>(id); }
    auto getAllRaidIncubatorMaterial() const { return list<korvanfbs::RaidIncubatorMaterial>(); }
    auto getRaidItem(Id id) const { return find<korvanfbs::RaidItem>(id); }
    auto getAllRaidItem() const { return list<korvanfbs::RaidItem>(); }
    auto getRaidResist(Id id) const { return find<korvanfbs::RaidResist>(id); }
    auto getAllRaidResist() const { return list<korvanfbs::RaidResist>(); }
    auto getRaidResistGroup(Id id) const { return find<korvanfbs::RaidResistGroup>(id); }
    auto getAllRaidResistGroup() const { return list<korvanfbs::RaidResistGroup>(); }
    auto getRaidReward(Id id) const { return find<korvanfbs::RaidReward>(id); }
    auto getAllRaidReward() const { return list<korvanfbs::RaidReward>(); }
    auto getRaidScore(Id id) const { return find<korvanfbs::RaidScore>(id); }
    auto getAllRaidScore() const { return list<korvanfbs::RaidScore>(); }
    auto getRaidScoreGroup(Id id) const { return find<korvanfbs::RaidScoreGroup>(id); }
    auto getAllRaidScoreGroup() const { return list<korvanfbs::RaidScoreGroup>(); }
    auto getRaidShopItem(Id id) const { return find<korvanfbs::RaidShopItem>(id); }
    auto getAllRaidShopItem() const { return list<korvanfbs::RaidShopItem>(); }
    auto getRaidSpot(Id id) const { return find<korvanfbs::RaidSpot>(id); }
    auto getAllRaidSpot() const { return list<korvanfbs::RaidSpot>(); }
    auto getRaidStory(Id id) const { return find<korvanfbs::RaidStory>(id); }
    auto getAllRaidStory() const { return list<korvanfbs::RaidStory>(); }
    auto getRaidStoryChapter(Id id) const { return find<korvanfbs::RaidStoryChapter>(id); }
    auto getAllRaidStoryChapter() const { return list<korvanfbs::RaidStoryChapter>(); }
    auto getRaidStorySection(Id id) const { return find<korvanfbs::RaidStorySection>(id); }
    auto getAllRaidStorySection() const { return list<korvanfbs::RaidStorySection>(); }

    // Duels
    auto getDeathParty(Id id) const { return find<korvanfbs::DeathParty>(id); }
    // None of the duel tables has a list, so code that needs several of their rows must know the
    // ids beforehand.
    auto getDeathPartyCampaign(Id id) const { return find<korvanfbs::DeathPartyCampaign>(id); }
    auto getDeathPartyContinuousWinBonus(Id id) const { return find<korvanfbs::DeathPartyContinuousWinBonus>(id); }
    auto getDeathPartyContinuousWinnerStopBonus(Id id) const
    {
        return find<korvanfbs::DeathPartyContinuousWinnerStopBonus>(id);
    }
    auto getDeathPartyGrade(Id id) const { return find<korvanfbs::DeathPartyGrade>(id); }
    auto getDeathPartyGradeReward(Id id) const { return find<korvanfbs::DeathPartyGradeReward>(id); }
    auto getDeathPartyGradeRewardDescription(Id id) const
    {
        return find<korvanfbs::DeathPartyGradeRewardDescription>(id);
    }
    auto getDeathPartyTime(Id id) const { return find<korvanfbs::DeathPartyTime>(id); }

    // Home
    auto getCommonReward(Id id) const { return find<korvanfbs::CommonReward>(id); }
    auto getHomeOrder(Id id) const { return find<korvanfbs::HomeOrder>(id); }
    auto getHomeOrderGroup(Id id) const { return find<korvanfbs::HomeOrderGroup>(id); }

    // Schedules
    auto getSchedule(Id id) const { return find<korvanfbs::Schedule>(id); }

    // Tips
    auto getTips(Id id) const { return find<korvanfbs::Tips>(id); }
    // For a pick at random, test for null and for size 0 first, since size() is unsigned and 0 - 1
    // wraps round to a huge index.
    auto getAllTips() const { return list<korvanfbs::Tips>(); }

    // Social
    auto getRoomMessage(Id id) const { return find<korvanfbs::RoomMessage>(id); }
    auto getAllRoomMessage() const { return list<korvanfbs::RoomMessage>(); }
    auto getStamp(Id id) const { return find<korvanfbs::Stamp>(id); }
    auto getAllStamp() const { return list<korvanfbs::Stamp>(); }
    // StrongSupporter is the one social table without a list.
    auto getStrongSupporter(Id id) const { return find<korvanfbs::StrongSupporter>(id); }
};

}
