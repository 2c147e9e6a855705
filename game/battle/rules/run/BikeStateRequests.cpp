// What the server is told of a run.
#include "game/base/saturatingInt.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeScore.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/events/points/EventPointMissionMaster.h"
#include "game/master/events/rankings/RankingMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/skills/SkillMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/net/telemetry/battle/BikeLoggerManager.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/events/EventPointManager.h"
#include "game/userdata/events/RankingDetail.h"
#include "game/userdata/friends/rentalSlots.h"
#include "game/userdata/quests/QuestSupporter.h"
#include "game/userdata/rows/RowFields.h"

#include <algorithm>

namespace korvan {

namespace {

using Request = std::shared_ptr<GameServerRequest>;

// What the start announced goes back under the same keys.
struct Echo {
    const char* key;
    const JsonPtr& (BikeQuest::*value)() const;
};

// startReport walks this table and calls each getter on the quest, so a further value to send back
// takes one more row and no other code.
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

// One number for each ID, in the same order, with duplicates kept.
std::vector<int> asNumbers(const std::vector<std::string>& ids)
{
    std::vector<int> numbers;
    std::ranges::transform(ids, std::back_inserter(numbers), RowFields::leadingNumber);
    return numbers;
}

// The missions go into one of two lists, chosen by whether the quest counts for event points, and
// never into both. The other list is sent empty, so the report has both keys either way.
void addClearedMissions(GameServerRequest& request, const BikeQuest& quest)
{
    EventPointManager* points = EventPointManager::getInstance();
    std::vector<std::string> forPoints;
    std::vector<std::string> ofQuest;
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
    // The number of battles in the whole quest, which getQuestLoseRequest replaces with the battle
    // that was reached.
    request->addParam("battle_count", quest.getQuestMaster()->getFbsQuest().quest_battles().size());
    request->addParam("quest_reward_signature", UserData::getInstance()->getQuestRewardSignature());
    // Stays empty for a loss or a continue; getQuestWinRequest puts in the boxes gained.
    request->addParam("gained_treasure_box_list", json::array());
    for (auto [key, value] : ECHOES)
        request->addParam(key, (quest.*value)());
    // The log is built at this moment, so the tallies it holds have to be settled before
    // startReport is called, as startEndRequest does with the continue count.
    request->addParam("app_log", run.getTDLogJson());
    if (run.isDeathParty())
        request->addParam("is_death_party", true);
    return request;
}

void addPlace(GameServerRequest& request, const BikeQuest& quest)
{
    for (const auto& [key, id] : { std::pair("scenario_id", quest.getScenarioId()),
             { "chapter_id", quest.getChapterId() }, { "section_id", quest.getSectionId() } })
        if (!id.empty())
            request.addParam(key, id);
    // Difficulty 0 is sent for a ranking quest alone; for other quests the key is left out.
    if (quest.isRankingQuest() || quest.getDifficulty() != 0)
        request.addParam("difficulty", quest.getDifficulty());
    if (quest.getQuestMaster()->hasFixedParty())
        request.addParam("is_fixed_party", true);
}

void addSupporter(GameServerRequest& request, const BikeQuest& quest)
{
    // A leader or rental unit may be missing, and then goes out as an empty text under its key.
    const auto kindOf = [](const std::shared_ptr<Unit2>& unit) { return unit ? unit->getUnitMasterId() : ""; };
    const QuestSupporter& supporter = *quest.getSupporter();
    // A default supporter goes without an ID, though the units and flags below are still sent.
    if (!quest.getDefaultSupporter() && !supporter.getID().empty())
        request.addParam("supporter_id", supporter.getID());
    request.addParam("supporter_leader_unit_master_id", kindOf(supporter.getLeaderUnit()));
    request.addParam("supporter_rental_unit_target", rentalWordOf(supporter.getCurrentRentalUnitType()));
    request.addParam("supporter_rental_unit_master_id", kindOf(supporter.getCurrentRentalUnit()));
    request.addParam("supporter_is_friend", supporter.isFriend());
    request.addParam("supporter_is_strong", supporter.isStrongSupporter());
}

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
    // With scores of 90, 70, 70 and 40, a player at 70 has one better score and so rank 2, while a
    // player who isn't in the map takes the 40 and gets rank 4. An empty map gives 0, and has no
    // lowest score that could be read.
    if (scores.empty())
        return 0;
    const auto scoreOf = [](const auto& entry) { return entry.second.score; };
    const int own =
        scoreOf(scores.contains(userId) ? *scores.find(userId) : *std::ranges::min_element(scores, {}, scoreOf));
    return 1 + static_cast<int>(std::ranges::count_if(scores, [&](const auto& entry) { return scoreOf(entry) > own; }));
}

JsonPtr describeRaid(const BikeState& run)
{
    const std::string ownId = UserData::getInstance()->getID();
    // The player's own score alone, sent unless the run is set to send the whole list. The rank
    // below is taken from the full map in both cases.
    const RaidScoreMap own = { { ownId, { .userId = ownId, .score = run.getRaidScore() } } };
    const JsonPtr scores = json::array();
    for (const auto& [id, entry] : run.getIsSendRaidScoreList() ? run.getRaidScoreMap() : own)
        json::append(scores, json::object({ { "user_id", entry.userId }, { "score", entry.score } }));

    JsonPtr raid = json::object({
        { "raid_id", run.getQuest()->getRaidId() },
        { "raid_rank", findRaidRank(run.getRaidScoreMap(), ownId) },
        { "raid_score_list", scores },
        { "send_time", Time::getInstance()->getCurrentTime() },
    });
    // Present after a win only, so setIsWin has to come before this is called.
    if (run.getQuest()->getIsWin())
        json::set(raid, "enemy_hp", 0);
    return raid;
}

// Hands the same request back. It logs the parameters as they are now, so the builders call it
// last, after their final addParam.
Request logged(Request request, BikeLogTag tag)
{
    if (BikeLoggerManager* log = BikeLoggerManager::getInstance(); log->isEnable())
        log->pushBikeLogData(tag, json::dump(request->getParams()));
    return request;
}

}

// The shared part of a win and a loss. The order counts: the result is set early because
// describeRaid reads it back, and the cleared missions and the continue count are brought up to
// date before startReport writes them down.
Request BikeState::startEndRequest(bool isWin)
{
    EventPointManager::getInstance()->onBeforeQuestEnd();
    quest->setIsWin(isWin);
    if (isWin)
        updateClearMissionList();
    // With free continues the count drops to 0, so the log's retry_count is 0 however often the
    // player went on.
    if (quest->getQuestMaster()->getQuestFreeContinueMaster())
        tally.continueCount = 0;

    Request request = startReport(
        *this, quest->isMultiplay() ? "multi/quest/end" : "quest/end", isWin ? flow.winString : flow.loseString);
    addPlace(*request, *quest);
    if (isDeathParty()) {
        const auto duel = UserData::getInstance()->getDeathPartyCurrent();
        request->addParam("death_party_master_id", duel ? duel->getDeathPartyMasterId() : "");
    }
    if (quest->isRankingQuest())
        setRankingParameter(request, quest->getRankingMaster());
    else
        setScoreParameter(request, nullptr);
    if (quest->getSupporter())
        addSupporter(*request, *quest);
    if (quest->isRaid())
        request->addParam("raid", describeRaid(*this));
    return request;
}

// Replaces the empty box list of the shared report with the indices of the boxes gained, and adds
// the rewards. The partners are named only here, so a lost multiplayer run doesn't list them.
Request BikeState::getQuestWinRequest()
{
    Request request = startEndRequest(true);
    request->addParam("gained_treasure_box_list", quest->getGainedTreasureBoxIndexList());
    request->addParam("special_reward", quest->getSpecialRewardJson());
    request->addParam("special_material_reward", quest->getSpecialMaterialRewardJson());
    if (quest->isMultiplay())
        addPartners(*request);
    return logged(request, BikeLogTag::REQUEST_QUEST_END);
}

Request BikeState::getQuestLoseRequest()
{
    Request request = startEndRequest(false);
    // Battles are counted from 0 inside and from 1 in the report: a loss in battle 2 sends 3. A
    // count of -1, before the first battle, sends 1.
    request->addParam("battle_count", std::max(progress.battleCount + 1, 1));
    request->addParam("gave_up_from_pause_menu", flow.gaveUpFromPauseMenu);
    return logged(request, BikeLogTag::REQUEST_QUEST_END);
}

// Goes round startEndRequest, as the run isn't over: no win or loss is set, and no score, place or
// supporter is sent.
Request BikeState::getQuestRetryRequest()
{
    Request request = startReport(*this, "quest/retry", "retry");
    // The continue asked for isn't counted yet, since retryQuest raises the count. After two
    // continues this sends 3, while the log in the same report still says 2.
    request->addParam("retry_count", tally.continueCount + 1);
    return logged(request, BikeLogTag::REQUEST_QUEST_RETRY);
}

// The group is added only when the player's own entry in this ranking is found; without one the
// score goes out alone.
void BikeState::setRankingParameter(const Request& request, const std::shared_ptr<RankingMaster>& ranking)
{
    setScoreParameter(request, nullptr);
    if (const auto own = RankingDetail::get(ranking->getId(), UserData::getInstance()->getID()))
        request->addParam("group_id", own->getGroupId());
}

void BikeState::setScoreParameter(const Request& request, const std::shared_ptr<QuestDifficultyScoreMaster>&)
{
    // Without a score the report has no score key at all, rather than one filled with zeros.
    const BikeScore* score = getBikeScore();
    if (!score)
        return;

    const JsonPtr report = json::object({
        { "total_damage", score->getFrozenDamage() },
        { "difficulty", score->getDifficulty() },
        { "max_chain", score->getFrozenMaxChain() },
        { "clear_time", saturatingInt(score->getFrozenClearTime()) },
        { "has_no_damage", !score->getDamageReceived() },
        { "has_no_miss", !score->getMistake() },
        { "has_retried", score->getGaveUp() },
    });
    request->addParam("score", report);
}

// Takes the player's raid score over from the room. In a room that holds none yet, the entry is
// set up there and the run's own score stays as it was. Outside a room nothing changes.
void BikeState::updateRaidScoreFromRoomProperty()
{
    PhotonManager* raidRoom = PhotonManager::getInstance();
    if (!raidRoom->isInRoom())
        return;
    if (raidRoom->existsSelfRaidScore())
        room.raidScore = raidRoom->getSelfRaidScore();
    else
        raidRoom->initializeSelfRaidScore();
}

JsonPtr BikeState::getTDLogJson() const
{
    JsonPtr log = json::object({
        { "clear_time", saturatingInt(clocks.totalPlayTime) },
        { "retry_count", tally.continueCount },
        { "max_chain_count", vitals.maxChain },
        { "trap_count", tally.collisionCount },
        { "fall_count", tally.fallCount },
        { "mode_change_count", tally.modeChangeCount },
        { "item_magnet_count", tally.itemMagnetCount },
        { "item_flight_count", tally.itemFlightCount },
        { "item_flight_mini_count", tally.itemFlightMiniCount },
        { "item_invincible_count", tally.itemInvincibleCount },
        { "total_damage", tally.totalDamage },
        { "qsid", quest->getQsid() },
        { "invoked_skill_master_ids", asNumbers(actionQueue.getInvokedSkillMasterIds()) },
        { "wait_skill_master_ids", asNumbers(getWaitSkillMasterIds()) },
        { "defeat_enemy_lap_time", tally.defeatEnemyLapTimeList },
    });
    for (auto [key, element] : SPHERE_KEYS)
        json::set(log, key, getTotalSphereCount(element));
    return log;
}

std::vector<std::string> BikeState::getWaitSkillMasterIds() const
{
    std::vector<std::string> ids;
    for (const Unit& unit : party.units) {
        const auto& skill = unit->getSkill();
        // A skill counts when its wait has run down and it could be used at its present level. The
        // null check has to stand first. A skill that two units share is listed twice.
        if (skill && unit->getSkillWait() <= 0 && canExecSkill(unit, skill, unit->getUnit()->getSkillLevel()))
            ids.push_back(skill->getID());
    }
    return ids;
}

}
