/*
 * Gathers what the battle and the room report into one Run record, from which the result is read.
 * Once frozen, the push, add and remove calls leave the record as it is, missions apart. Players
 * are told apart by number when they are added, removed or rewarded, but by user id when the
 * room's present data is copied onto them. A reset without force lifts the freeze too, but does
 * nothing while a result is running.
 */
#include "game/battle/rules/BattleResultManager.h"

#include "game/battle/room/PhotonManager.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/net/telemetry/battle/BikeLoggerManager.h"
#include "game/userdata/quests/QuestReward.h"

#include <algorithm>

namespace korvan {

namespace {

std::shared_ptr<BattleResultUser> makeUser(int playerIndex, int playerNr, const std::string& userName,
    const std::string& bikeSkinId, const std::string& userId, int userLevel, std::shared_ptr<BikeUnit> unit)
{
    auto user = BattleResultUser::create();
    user->setPlayerIndex(playerIndex);
    user->setPlayerNr(playerNr);
    user->setUserName(userName);
    user->setBikeSkin(BikeSkinMaster::get(bikeSkinId));
    user->setUserID(userId);
    user->setUserLevel(userLevel);
    user->setBikeUnit(std::move(unit));
    return user;
}

}

void BattleResultManager::reset(bool force)
{
    // The new Run is built in full before it is assigned, so the lobby flag can still be read from
    // the old one. All else falls back to its default, the freeze and the selected quest included.
    if (force)
        run = {};
    else if (!run.isResultRunning)
        run = { .isMultiplayLobby = run.isMultiplayLobby };
}

void BattleResultManager::pushMisson(std::shared_ptr<MissionData> mission)
{
    if (mission)
        run.missions.push_back(std::move(mission));
}

void BattleResultManager::pushQuestReward(int playerNr, const JsonPtr& rewards)
{
    if (run.isFrozen)
        return;

    // Logged before the check for repeats, so the log also shows a delivery that isn't kept.
    BikeLoggerManager::getInstance()->pushBikeLogData(BikeLogTag::MULTI_REWARD_NUMBER, std::to_string(playerNr));
    BikeLoggerManager::getInstance()->pushBikeLogData(BikeLogTag::MULTI_REWARD_JSON, json::dump(rewards));
    // One call can yield several rewards, so the player is looked for before any of them is added.
    // If player 2 already has one, the whole new set is dropped.
    if (std::ranges::count(run.questRewards, playerNr, &QuestReward::getPlayerNr) == 0)
        std::ranges::move(QuestReward::create(playerNr, rewards), std::back_inserter(run.questRewards));
}

void BattleResultManager::pushMultiScore(std::shared_ptr<MultiResultScoreParams> score)
{
    // Past the freeze, the score must not be null, as its player number is read.
    if (!run.isFrozen && std::ranges::count(run.multiScores, score->playerNr, &MultiResultScoreParams::playerNr) == 0)
        run.multiScores.push_back(std::move(score));
}

void BattleResultManager::pushQuestFirstContactIds(const JsonPtr& userIds)
{
    if (run.isFrozen || !userIds)
        return;

    BikeLoggerManager::getInstance()->pushBikeLogData(BikeLogTag::FIRST_CONTACT, json::dump(userIds));
    for (json_t* id : json::items(userIds))
        run.firstContactIds.emplace_back(json::text(id));
}

void BattleResultManager::pushSuppotersSc2(SupporterSc2 gain)
{
    if (!run.isFrozen)
        run.supportersSc2.push_back(std::move(gain));
}

void BattleResultManager::pushAssistBonus(AssistBonus bonus)
{
    if (!run.isFrozen)
        run.assistBonuses.push_back(bonus);
}

void BattleResultManager::addLocalResultUser(int playerIndex, int playerNr, const std::string& userName,
    const std::string& bikeSkinId, const std::string& userId, int userLevel, std::shared_ptr<BikeUnit> unit)
{
    if (!run.isFrozen)
        run.localResultUser = makeUser(playerIndex, playerNr, userName, bikeSkinId, userId, userLevel, std::move(unit));
}

void BattleResultManager::addResultUser(int playerIndex, int playerNr, const std::string& userName,
    const std::string& bikeSkinId, const std::string& userId, int userLevel, std::shared_ptr<BikeUnit> unit)
{
    if (run.isFrozen)
        return;
    // Removing first keeps one entry per number: with players 1, 2 and 3, adding 2 again leaves 1,
    // 3, 2.
    removeResultUser(playerNr);
    run.resultUsers.push_back(
        makeUser(playerIndex, playerNr, userName, bikeSkinId, userId, userLevel, std::move(unit)));
}

void BattleResultManager::removeResultUser(int playerNr)
{
    if (!run.isFrozen)
        std::erase_if(run.resultUsers, [playerNr](const auto& user) { return user->getPlayerNr() == playerNr; });
}

void BattleResultManager::checkAndCleanUpResultUser()
{
    // Runs even when frozen. A result user whom the room no longer lists keeps the unit and the
    // skin they had.
    for (const auto& player : PhotonManager::getInstance()->getRemotePlayers()) {
        for (const auto& user : run.resultUsers) {
            if (user->getUserID() != player->userId)
                continue;
            user->setBikeUnit(player->getBikeUnit(0));
            user->setBikeSkin(BikeSkinMaster::get(player->bikeSkinId));
        }
    }
}

void BattleResultManager::resetData()
{
    if (run.isFrozen)
        return;
    run.localResultUser = nullptr;
    run.resultUsers.clear();
}

}
