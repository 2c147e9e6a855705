/*
 * Builds the requests that report a won, lost or continued quest, and a separate log of figures
 * from the ride. Each request begins in startReport with the shared parameters; wins and losses
 * reach it through startEnd, which first settles the outcome on the quest and the run. The
 * builders then set their own values over the shared ones and pass the request to logged last.
 * Everything here reads the quest through the run, so the run must have one.
 */
#include "game/battle/rules/run/questReports.h"

#include "game/base/leadingNumber.h"
#include "game/base/saturatingInt.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/master/events/points/EventPointMissionMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/master/quests/QuestMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/net/telemetry/battle/BikeLoggerManager.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/events/EventPointManager.h"
#include "game/userdata/friends/rentalSlots.h"
#include "game/userdata/quests/QuestSupporter.h"

#include <algorithm>

namespace korvan {

namespace {

using Request = std::shared_ptr<GameServerRequest>;

// What the start announced goes back under the same keys.
struct Echo {
    // A key paired with a pointer to the BikeQuest getter that supplies its value, so that
    // startReport can send all of them in one loop.
    const char* key;
    const JsonPtr& (BikeQuest::*value)() const;
};

// To send back another value, add a row here; the getter must return a JsonPtr by const reference.
constexpr Echo ECHOES[] = {
    { "enemy_list", &BikeQuest::getEnemyListJson },
    { "treasure_box_list", &BikeQuest::getTreasureBoxListJson },
    { "clear_hc", &BikeQuest::getClearHcJson },
    { "clear_unit", &BikeQuest::getClearUnitJson },
    { "clear_artifact", &BikeQuest::getClearArtifactJson },
    { "clear_gacha_ticket", &BikeQuest::getClearGachaTicketJson },
    { "clear_kioku", &BikeQuest::getClearKiokuJson },
    { "clear_bike", &BikeQuest::getClearBike },
    { "clear_bike_main_parts", &BikeQuest::getClearBikeMainParts },
    { "clear_bike_sub_parts", &BikeQuest::getClearBikeSubParts },
    { "clear_bike_skin_master_ids", &BikeQuest::getClearBikeSkinListJson },
};

// The keys under which buildLog writes the count of spheres for each element.
constexpr std::pair<const char*, Element> SPHERE_KEYS[] = {
    { "sphere_fire_count", Element::FIRE },
    { "sphere_water_count", Element::WATER },
    { "sphere_forest_count", Element::FOREST },
    { "sphere_light_count", Element::LIGHT },
    { "sphere_dark_count", Element::DARK },
    { "sphere_heal_count", Element::HEAL },
    { "sphere_damage_count", Element::DAMAGE },
    { "sphere_rainbow_count", Element::RAINBOW },
};

// Keeps order and duplicates: one number for each id.
std::vector<int> asNumbers(const std::vector<std::string>& ids)
{
    std::vector<int> numbers;
    std::ranges::transform(ids, std::back_inserter(numbers), leadingNumber<int>);
    return numbers;
}

void addClearedMissions(GameServerRequest& request, const BikeQuest& quest)
{
    EventPointManager* points = EventPointManager::getInstance();
    std::vector<std::string> forPoints;
    std::vector<std::string> ofQuest;
    // Only one of the two lists is filled, depending on whether the quest counts for event points.
    // The other is sent empty, so both keys are always present.
    if (points->isEventPointQuest(quest.getQuestId(), quest.getSectionId(), true))
        std::ranges::transform(
            points->getCleardEventPointMissonList(), std::back_inserter(forPoints), &EventPointMissionMaster::getID);
    else
        ofQuest = quest.getClearedMissionIdList();
    request.addParam("cleared_event_point_mission_list", forPoints);
    request.addParam("cleared_mission_list", ofQuest);
}

// What every report holds. Where a win, a loss or a continue differs, its builder replaces the value.
Request startReport(const BikeState& run, const std::string& path, const std::string& result)
{
    const BikeQuest& quest = *run.getQuest();
    auto request = std::make_shared<GameServerRequest>(path);
    request->addParam("quest_id", quest.getQuestId());
    request->addParam("result_type", result);
    addClearedMissions(*request, quest);
    // The number of battles in the whole quest, which suits a win. buildLoss replaces it with the
    // battle reached.
    request->addParam("battle_count", quest.getQuestMaster()->getFbsQuest().quest_battles().size());
    request->addParam("quest_reward_signature", UserData::getInstance()->getQuestRewardSignature());
    // Empty unless the quest is won, when buildWin puts in the boxes gained.
    request->addParam("gained_treasure_box_list", json::array());
    for (auto [key, value] : ECHOES)
        request->addParam(key, (quest.*value)());
    request->addParam("app_log", run.getTDLogJson());
    if (run.isDeathParty())
        request->addParam("is_death_party", true);
    return request;
}

void addPlace(GameServerRequest& request, const BikeQuest& quest)
{
    // An id that is empty is left out rather than sent as an empty text.
    for (const auto& [key, id] : { std::pair("scenario_id", quest.getScenarioId()),
             { "chapter_id", quest.getChapterId() }, { "section_id", quest.getSectionId() } })
        if (!id.empty())
            request.addParam(key, id);
    // Difficulty 0 is normally left out, but a ranking quest sends it too.
    if (quest.isRankingQuest() || quest.getDifficulty() != 0)
        request.addParam("difficulty", quest.getDifficulty());
    if (quest.getQuestMaster()->hasFixedParty())
        request.addParam("is_fixed_party", true);
}

// Needs a supporter; startEnd checks that there is one.
void addSupporter(GameServerRequest& request, const BikeQuest& quest)
{
    // A missing unit gives an empty id, so the keys below are sent even when there is no leader or
    // rental unit.
    const auto kindOf = [](const std::shared_ptr<Unit2>& unit) { return unit ? unit->getUnitMasterId() : ""; };
    const QuestSupporter& supporter = *quest.getSupporter();
    // The id is sent only for a supporter who has one and is not the quest's default. The other
    // details are sent in either case.
    if (!quest.getDefaultSupporter() && !supporter.getID().empty())
        request.addParam("supporter_id", supporter.getID());
    request.addParam("supporter_leader_unit_master_id", kindOf(supporter.getLeaderUnit()));
    request.addParam("supporter_rental_unit_target", rentalWordOf(supporter.getCurrentRentalUnitType()));
    request.addParam("supporter_rental_unit_master_id", kindOf(supporter.getCurrentRentalUnit()));
    request.addParam("supporter_is_friend", supporter.isFriend());
    request.addParam("supporter_is_strong", supporter.isStrongSupporter());
}

// Takes the partners from the room as it is at this moment, so it must be called while the remote
// players are still listed there.
void addPartners(GameServerRequest& request)
{
    const PhotonManager* room = PhotonManager::getInstance();
    std::vector<std::string> userIds;
    for (const auto& player : room->getRemotePlayers())
        userIds.push_back(player->userId);
    request.addParam("other_user_ids", userIds);
    request.addParam("player_number", room->getPlayerIndex());
}

// Equal scores share a rank. A player without a score has that of the lowest.
int findRaidRank(const RaidScoreMap& scores, const std::string& userId)
{
    // 0 stands for no ranking, since real ranks begin at 1. It also keeps min_element from being
    // asked about an empty map.
    if (scores.empty())
        return 0;
    const auto scoreOf = [](const auto& entry) { return entry.second.score; };
    const int own =
        scoreOf(scores.contains(userId) ? *scores.find(userId) : *std::ranges::min_element(scores, {}, scoreOf));
    // One more than the number of higher scores. With 300, 200, 200 and 100, both players at 200
    // are second and the one at 100 is fourth, as is a player who is not in the map.
    return 1 + static_cast<int>(std::ranges::count_if(scores, [&](const auto& entry) { return scoreOf(entry) > own; }));
}

JsonPtr describeRaid(const BikeState& run)
{
    const std::string ownId = UserData::getInstance()->getID();
    // A map with just the player, in the shape of the full one, so that the loop below can send
    // either. The rank is taken from the full map even when only this score is sent.
    const RaidScoreMap own = { { ownId, { .userId = ownId, .score = run.getRaidScore() } } };
    const JsonPtr scores = json::array();
    for (const auto& [id, entry] : run.getIsSendRaidScoreList() ? run.getRaidScoreMap() : own)
        json::append(scores, json::object({ { "user_id", entry.userId }, { "score", entry.score } }));

    JsonPtr raid = json::object({
        { "raid_id", run.getQuest()->getRaidId() },
        { "raid_rank", findRaidRank(run.getRaidScoreMap(), ownId) },
        { "raid_score_list", scores },
        { "send_time", Time::now() },
    });
    // The enemy's HP is reported only for a win, as 0. This relies on startEnd having set the
    // outcome before.
    if (run.getQuest()->getIsWin())
        json::set(raid, "enemy_hp", 0);
    return raid;
}

// Writes down the parameters as they are now, so it has to be the last step: a parameter added
// later would be sent but not logged. The request itself is passed on unchanged.
Request logged(Request request, BikeLogTag tag)
{
    if (BikeLoggerManager* log = BikeLoggerManager::getInstance(); log->isEnable())
        log->pushBikeLogData(tag, json::dump(request->getParams()));
    return request;
}

// Changes the quest and the run before it builds anything, because the report reads what is set
// here. Calling it is therefore part of ending the quest, not just a description of it.
Request startEnd(BikeState& run, bool isWin)
{
    BikeQuest& quest = *run.getQuest();
    EventPointManager::getInstance()->onBeforeQuestEnd();
    quest.setIsWin(isWin);
    // Must come before startReport, which copies the list of cleared missions into the request.
    if (isWin)
        run.updateClearMissionList();
    // With free continues the count is set to 0, so a log built after this reports a retry_count
    // of 0.
    if (quest.getQuestMaster()->getQuestFreeContinueMaster())
        run.setContinueCount(0);

    Request request = startReport(
        run, quest.isMultiplay() ? "multi/quest/end" : "quest/end", isWin ? run.getWinString() : run.getLoseString());
    addPlace(*request, quest);
    if (run.isDeathParty()) {
        const auto duel = UserData::getInstance()->getDeathPartyCurrent();
        // Sent as an empty text when there is no current duel, so a death party always has this
        // key.
        request->addParam("death_party_master_id", duel ? duel->getDeathPartyMasterId() : "");
    }
    if (quest.isRankingQuest())
        run.setRankingParameter(request, quest.getRankingMaster());
    else
        run.setScoreParameter(request, nullptr);
    if (quest.getSupporter())
        addSupporter(*request, quest);
    // Only raids carry this object; describeRaid asks the quest for its raid id.
    if (quest.isRaid())
        request->addParam("raid", describeRaid(run));
    return request;
}

}

// Marks the quest as won through startEnd, then adds the rewards. The partners of a multiplayer
// quest are named only in this report, not in that of a loss.
Request questReports::buildWin(BikeState& run)
{
    const BikeQuest& quest = *run.getQuest();
    Request request = startEnd(run, true);
    request->addParam("gained_treasure_box_list", quest.getGainedTreasureBoxIndexList());
    request->addParam("special_reward", quest.getSpecialRewardJson());
    request->addParam("special_material_reward", quest.getSpecialMaterialRewardJson());
    if (quest.isMultiplay())
        addPartners(*request);
    return logged(request, BikeLogTag::REQUEST_QUEST_END);
}

Request questReports::buildLoss(BikeState& run)
{
    Request request = startEnd(run, false);
    // The run counts battles from 0 and holds -1 before the first. The report counts from 1 and
    // never goes below it: -1 and 0 both give 1, and 2 gives 3.
    request->addParam("battle_count", std::max(run.getBattleCount() + 1, 1));
    request->addParam("gave_up_from_pause_menu", run.getGaveUpFromPauseMenu());
    return logged(request, BikeLogTag::REQUEST_QUEST_END);
}

// Does not go through startEnd, so the outcome of the quest and the continue count stay as they
// are.
Request questReports::buildRetry(const BikeState& run)
{
    Request request = startReport(run, "quest/retry", "retry");
    // Includes the continue being asked for: with none used so far, this sends 1.
    request->addParam("retry_count", run.getContinueCount() + 1);
    return logged(request, BikeLogTag::REQUEST_QUEST_RETRY);
}

// Returns plain JSON and sends nothing. It reads the run as it stands, so the figures depend on
// whether it is called before or after startEnd has changed the continue count.
JsonPtr questReports::buildLog(const BikeState& run)
{
    // The play time is a float in the run and is reported as a whole number.
    JsonPtr log = json::object({
        { "clear_time", saturatingInt(run.getTotalPlayTime()) },
        { "retry_count", run.getContinueCount() },
        { "max_chain_count", run.getMaxChain() },
        { "trap_count", run.getCollisionCount() },
        { "fall_count", run.getFallCount() },
        { "mode_change_count", run.getModeChangeCount() },
        { "item_magnet_count", run.getItemMagnetCount() },
        { "item_flight_count", run.getItemFlightCount() },
        { "item_flight_mini_count", run.getItemFlightMiniCount() },
        { "item_invincible_count", run.getItemInvincibleCount() },
        { "total_damage", run.getTotalDamage() },
        { "qsid", run.getQuest()->getQsid() },
        { "invoked_skill_master_ids", asNumbers(run.getActionQueue().getInvokedSkillMasterIds()) },
        { "wait_skill_master_ids", asNumbers(run.getWaitSkillMasterIds()) },
        { "defeat_enemy_lap_time", run.getDefeatEnemyLapTimeList() },
    });
    // Adds one count for each row of SPHERE_KEYS.
    for (auto [key, element] : SPHERE_KEYS)
        json::set(log, key, run.getTotalSphereCount(element));
    return log;
}

}
