/*
 * Walks through the event, duel, raid and room masters and calls their getters on one row after
 * another. For each master type, each<> hands the rows to a lambda, which sorts what it reads into
 * ALWAYS for values that a row is expected to have, SOMETIMES for those that it may lack, and
 * FILES for asset paths. Lookups are mostly fed with keys taken from the row itself, so they ask
 * for something that the data claims to contain. Walk is the fixture that all tests here share. A
 * new getter belongs in the group that matches how optional its value is.
 */
#include "game/master/duels/DeathPartyCampaignMaster.h"
#include "game/master/duels/DeathPartyMaster.h"
#include "game/master/duels/DeathPartyTimeMaster.h"
#include "game/master/duels/grades/DeathPartyGradeMaster.h"
#include "game/master/duels/grades/DeathPartyGradeRewardDescriptionMaster.h"
#include "game/master/duels/grades/DeathPartyGradeRewardMaster.h"
#include "game/master/duels/streaks/DeathPartyContinuousWinBonusMaster.h"
#include "game/master/duels/streaks/DeathPartyContinuousWinnerStopBonusMaster.h"
#include "game/master/events/invasions/InvasionBannerMaster.h"
#include "game/master/events/invasions/InvasionSectionMaster.h"
#include "game/master/events/points/EventPointDescriptionMaster.h"
#include "game/master/events/points/EventPointMaster.h"
#include "game/master/events/points/EventPointMissionMaster.h"
#include "game/master/events/points/EventPointRewardMaster.h"
#include "game/master/events/rankings/LeagueDefineMaster.h"
#include "game/master/events/rankings/LeagueSettingMaster.h"
#include "game/master/events/rankings/RankingChainBonusMaster.h"
#include "game/master/events/rankings/RankingDifficultyMaster.h"
#include "game/master/events/rankings/RankingEnemyMaster.h"
#include "game/master/events/rankings/RankingMaster.h"
#include "game/master/events/rankings/RankingRewardRow.h"
#include "game/master/events/rankings/RewardDescriptionMaster.h"
#include "game/master/raids/RaidAttributeGroupMaster.h"
#include "game/master/raids/RaidAttributeMaster.h"
#include "game/master/raids/RaidCampaignMaster.h"
#include "game/master/raids/RaidCostRecoveryMaster.h"
#include "game/master/raids/RaidEventMaster.h"
#include "game/master/raids/RaidIdeaMaster.h"
#include "game/master/raids/RaidItemMaster.h"
#include "game/master/raids/RaidSpotMaster.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/master/raids/bosses/RaidResistGroupMaster.h"
#include "game/master/raids/bosses/RaidResistMaster.h"
#include "game/master/raids/bosses/RaidScoreGroupMaster.h"
#include "game/master/raids/bosses/RaidScoreMaster.h"
#include "game/master/raids/goods/RaidIncubatorMaster.h"
#include "game/master/raids/goods/RaidIncubatorMaterialMaster.h"
#include "game/master/raids/goods/RaidRewardMaster.h"
#include "game/master/raids/goods/RaidShopItemMaster.h"
#include "game/master/raids/story/RaidStoryChapterMaster.h"
#include "game/master/raids/story/RaidStoryMaster.h"
#include "game/master/raids/story/RaidStorySectionMaster.h"
#include "game/master/rooms/RoomMessageMaster.h"
#include "game/master/rooms/StampMaster.h"
#include "tests/master/sample/Walk.h"

namespace {

using namespace korvan;

TEST_F(Walk, Rankings)
{
    // The rank passed to the reward lookup is the row's own first one, so a reward is expected for
    // it. at(0) also makes a ranking without any ranks fail here instead of passing unnoticed.
    each<RankingMaster>([&](auto& row) {
        ALWAYS(row.getScheduleIds(), row.getSortedRankingList(),
            row.getRankingRewardByRanking(row.getSortedRankingList().at(0)));
        // Optional by nature: a ranking may go without difficulties, a league or score rewards,
        // and then these give nothing.
        SOMETIMES(row.getRankingDifficulty(), row.getLeagueSettingId(), row.getSortedScoreList(),
            row.getScoreToNextReward(0), row.getTimeBonus(1, 1000));
    });
    each<RankingDifficultyMaster>([&](auto& row) {
        ALWAYS(row.getDifficultyList());
        // The levels come from the row's own list, so the bonus lookups are not tried with a
        // difficulty that the ranking does not offer.
        for (const int level : row.getDifficultyList())
            SOMETIMES(row.getBonusPointBy(level), row.getTimeBonusByDifficulty(level, 1, 1000));
    });
    each<RankingEnemyMaster>([&](auto& row) {
        ALWAYS(row.getMaxHp(), row.getAttack());
        SOMETIMES(row.getEnemySkillFlowMaster());
    });
    each<RankingRewardRow>([&](auto& row) { ALWAYS(row.getBorder()); });
    each<RankingChainBonusMaster>([&](auto& row) { SOMETIMES(row.getValue()); });
    // Sends the row's id back through the lookup by id, which tests the lookup as well as the
    // text.
    each<RewardDescriptionMaster>([&](auto& row) { ALWAYS(row.getDescriptionFromId(row.getId())); });
    each<LeagueSettingMaster>([&](auto& row) { ALWAYS(row.getScheduleID(), row.getLeagueIDs()); });
    each<LeagueDefineMaster>([&](auto& row) {
        ALWAYS(row.getName());
        // Rewards are the optional part of a league; its name and badge are not.
        SOMETIMES(row.getRewardIDs());
        FILES(row.getBadgePath());
    });
}

TEST_F(Walk, PointsAndInvasions)
{
    each<EventPointMaster>([&](auto& row) {
        ALWAYS(row.getName(), row.getQuestIDs(), row.getRewardIDs());
        FILES(row.getHomeImagePath(), row.getModalImagePath());
    });
    // The comparison turns the type into a yes or no: a mission whose type reads as UNKNOWN yields
    // false, which ALWAYS does not expect of any row.
    each<EventPointMissionMaster>(
        [&](auto& row) { ALWAYS(row.getName(), row.getPointValue(), row.getMissionType() != MissionType::UNKNOWN); });
    each<EventPointRewardMaster>([&](auto& row) {
        ALWAYS(row.getPoint());
        // A reward may consist of units or of tickets, so neither list can be demanded of each
        // row.
        SOMETIMES(row.getRewardUnitList(), row.getRewardGachaTicketList());
    });
    each<EventPointDescriptionMaster>([&](auto& row) { ALWAYS(row.getDescription()); });
    each<InvasionBannerMaster>([&](auto& row) { FILES(row.getBannerPath()); });
    each<InvasionSectionMaster>([&](auto& row) {
        ALWAYS(row.getType());
        FILES(row.getBannerPath());
    });
}

TEST_F(Walk, Duels)
{
    each<DeathPartyMaster>([&](auto& row) {
        // Sections, grades, times and both streak bonuses are separate masters that a duel refers
        // to. Asking for them here checks that the references lead somewhere.
        ALWAYS(row.getSections(), row.getDeathPartyGradeMaster(), row.getDeathPartyTimeMaster(),
            row.getDeathPartyContinuousWinBonusMaster(), row.getDeathPartyContinuousWinnerStopBonusMaster());
        // Campaigns for the sender and the receiver are extras that a duel can do without.
        SOMETIMES(row.getSenderDeathPartyCampaignMasterList(), row.getReceiverDeathPartyCampaignMasterList());
    });
    each<DeathPartyCampaignMaster>([&](auto& row) { ALWAYS(row.getDescription()); });
    each<DeathPartyTimeMaster>(
        [&](auto& row) { ALWAYS(row.getReceiveLimitTime(), row.getQuestLimitTime(), row.getPartyLimitTime()); });
    each<DeathPartyGradeMaster>([&](auto& row) {
        ALWAYS(row.getGrades());
        // isMaxGrade is false for any grade below the top, so its answer cannot be demanded of
        // each grade. The medal condition is looked up by the row's id together with the grade.
        for (const auto& grade : row.getGrades())
            SOMETIMES(grade->getGradeRewardMaster(), row.isMaxGrade(grade->getGrade()),
                row.getSilverMedalCondition(row.getId(), grade->getGrade()));
    });
    each<DeathPartyGradeRewardMaster>([&](auto& row) {
        // Either list may be empty. The loops below then simply do not run, so the strict checks
        // apply to the entries that exist.
        SOMETIMES(row.getGachaTickets(), row.getUnits());
        // Each listed unit must be found in its own master table and be able to describe itself;
        // the tickets below are held to the same.
        for (const auto& unit : row.getUnits())
            ALWAYS(unit->getUnitMaster(), unit->getDescription());
        for (const auto& ticket : row.getGachaTickets())
            ALWAYS(ticket->getGachaTicketMaster(), ticket->getDescription());
    });
    each<DeathPartyGradeRewardDescriptionMaster>([&](auto& row) { ALWAYS(row.describe(row.getId())); });
    each<DeathPartyContinuousWinBonusMaster>([&](auto& row) {
        // The win count is read from the first bonus and then looked up again under the row's id,
        // so a match is known to exist. A row without bonuses fails at at(0).
        ALWAYS(row.getByContinuousWinCount(row.getId(), row.getBonusList().at(0)->getContinuousWinCount()));
    });
    each<DeathPartyContinuousWinnerStopBonusMaster>(
        [&](auto& row) { ALWAYS(row.getBonusList().at(0)->getContinuousWinCount()); });
}

TEST_F(Walk, Raids)
{
    each<RaidEventMaster>([&](auto& row) {
        ALWAYS(row.getEventName(), row.getSpotMasterIdList());
        FILES(row.getBackgroundImagePath(), row.getIconImagePath());
    });
    each<RaidSpotMaster>([&](auto& row) { ALWAYS(row.getSpotName(), row.getRaidEnemyId()); });
    // The rows are passed in as a second argument, taken from getAll(true), because this master's
    // getAll is called with a flag. Each row is then fetched once more by its id.
    each<RaidIdeaMaster>([&](auto& row) { ALWAYS(row.get(row.getId())); }, RaidIdeaMaster::getAll(true));
    each<RaidEnemyMaster>([&](auto& row) {
        ALWAYS(row.getEnemyName(), row.getUnitMasterId(), row.getQuestId());
        // An enemy may have no resistances or score groups, but it does need a name, a unit, a
        // quest and a face image.
        SOMETIMES(row.getRaidResistGroupMaster(), row.getRaidScoreGroupMaster());
        FILES(row.getFaceImagePath());
    });
    each<RaidResistGroupMaster>([&](auto& row) {
        // Asks the group about the type of its own first member, which haveResist has to confirm.
        // This needs a group with at least one member.
        ALWAYS(row.getRaidResistMasterList(), row.haveResist(row.getRaidResistMasterList().at(0)->getResistType()));
    });
    // OTHER_RESIST would mean that the type was not one of the named ones, so a row that yields it
    // counts as missing its type.
    each<RaidResistMaster>([&](auto& row) { ALWAYS(row.getResistType() != ResistType::OTHER_RESIST); });
    // The score is looked up by the skill type of the group's first entry, so the group must find
    // its own member again.
    each<RaidScoreGroupMaster>(
        [&](auto& row) { ALWAYS(row.getScore(row.getRaidScoreMasterList().at(0)->getDebuffSkillType())); });
    // The skill type is checked as well as the score, since a row of UNKNOWN type could not be
    // matched with a debuff.
    each<RaidScoreMaster>(
        [&](auto& row) { ALWAYS(row.getDebuffSkillType() != SkillComponentType::UNKNOWN, row.getScore()); });
    each<RaidAttributeGroupMaster>([&](auto& row) { ALWAYS(row.getRaidAttributeMasterIdList()); });
    each<RaidAttributeMaster>(
        [&](auto& row) { ALWAYS(row.getName(), row.getAttributeType() != RaidAttributeMaster::OTHER_ATTRIBUTE); });
    each<RaidCampaignMaster>([&](auto& row) { ALWAYS(row.getType(), row.getDescription()); });
    each<RaidCostRecoveryMaster>([&](auto& row) { ALWAYS(row.getRecoveryTime()); });
}

TEST_F(Walk, RaidGoodsAndStories)
{
    each<RaidItemMaster>([&](auto& row) {
        ALWAYS(row.getName());
        FILES(row.getImagePath());
    });
    each<RaidRewardMaster>([&](auto& row) {
        // The kind of reward has to be a named one. What it hands out may be a unit or a raid
        // item, so the two masters below are each optional.
        ALWAYS(row.getRewardType() != RaidRewardMaster::OTHER_REWARD);
        SOMETIMES(row.getUnitMaster(), row.getRaidItemMaster());
    });
    each<RaidShopItemMaster>([&](auto& row) {
        ALWAYS(row.getName());
        // A shop item sells a unit, a ticket or a raid item, so each of these is empty for items
        // of another kind.
        SOMETIMES(row.getUnit(), row.getGachaTicket(), row.getRaidItem());
    });
    // The reward unit is used without a null check, so an incubator without one would break the
    // walk here, not just fail an expectation.
    each<RaidIncubatorMaster>([&](auto& row) { ALWAYS(row.getTitle(), row.getRewardUnit()->getUnitMasterId()); });
    // Materials are found by incubator and lap together; the row passes its own pair and should be
    // found under it.
    each<RaidIncubatorMaterialMaster>(
        [&](auto& row) { ALWAYS(row.getByIncubatorIdAndLap(row.getRaidIncubatorMasterId(), row.getLapNumber())); });
    each<RaidStoryChapterMaster>([&](auto& row) {
        ALWAYS(row.getTitle(), row.getSectionMasterIdList());
        // Yes or no answers, for which false is just as valid, so they are called but not
        // demanded.
        SOMETIMES(row.isReadRequiredStory(), row.hasNewSectionStory());
    });
    each<RaidStorySectionMaster>([&](auto& row) {
        ALWAYS(row.getTitle(), row.getStoryMasterIdList());
        SOMETIMES(row.hasNewStory());
    });
    // A story has to name the novel that it plays; chapters and sections above have to list their
    // parts in the same way.
    each<RaidStoryMaster>([&](auto& row) { ALWAYS(row.getTitle(), row.getNovelMasterId()); });
}

TEST_F(Walk, Rooms)
{
    each<RoomMessageMaster>([&](auto& row) { ALWAYS(row.getRoomMessage()); });
    // Takes the files from assetsOf, which gathers them from the whole row, instead of asking for
    // single paths.
    each<StampMaster>([&](auto& row) { FILES(assetsOf(row)); });
}

}
