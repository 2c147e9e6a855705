/*
 * Keeps the other players' records and ranks everybody in the room by player number. Each change
 * to the list is followed by a refresh of the ranks, because one arrival or departure can shift
 * the others. The run's result learns of each change too. It takes a player's rank from the
 * record, so the refresh must come before addToResult.
 */
#include "game/battle/room/RoomPlayers.h"

#include "game/battle/rules/BattleResultManager.h"

namespace korvan {

namespace {

auto hasNumber(int playerNr)
{
    return [playerNr](const auto& player) { return player->playerNr == playerNr; };
}

void addToResult(const PhotonRemotePlayer& player)
{
    BattleResultManager::getInstance()->addResultUser(player.playerIndex, player.playerNr, player.name,
        player.bikeSkinId, player.userId, player.level, player.getBikeUnit(0));
}

}

std::shared_ptr<PhotonRemotePlayer> RoomPlayers::find(int playerNr) const
{
    const auto found = std::ranges::find_if(records, hasNumber(playerNr));
    return found == records.end() ? nullptr : *found;
}

int RoomPlayers::getIndex(int playerNr, int localPlayerNr) const
{
    if (playerNr != localPlayerNr && !find(playerNr))
        return -1;

    const auto isEarlier = [playerNr](const auto& player) { return player->playerNr < playerNr; };
    // The local player has no record here and is counted by the comparison, which adds 1 or 0:
    // with local number 2 and records 1 and 4, player 4 gets 1 + 1 + 1 = 3.
    return 1 + (localPlayerNr < playerNr) + static_cast<int>(std::ranges::count_if(records, isEarlier));
}

void RoomPlayers::push(const std::shared_ptr<PhotonRemotePlayer>& player)
{
    records.push_back(player);
    updateIndexes();
    addToResult(*player);
}

void RoomPlayers::update(const std::shared_ptr<PhotonRemotePlayer>& player)
{
    std::ranges::replace_if(records, hasNumber(player->playerNr), player);
    updateIndexes();
    addToResult(*player);
}

void RoomPlayers::remove(int playerNr)
{
    BattleResultManager::getInstance()->removeResultUser(playerNr);
    std::erase_if(records, hasNumber(playerNr));
    updateIndexes();
}

void RoomPlayers::updateIndexes() const
{
    std::ranges::for_each(records, &PhotonRemotePlayer::updatePlayerIndex);
}

bool RoomPlayers::areAllReadyForBattle(int battleCount) const
{
    // Also true with no records, so a player left alone waits for nobody.
    return std::ranges::all_of(
        records, [battleCount](const auto& player) { return player->readyForBattleCount >= battleCount; });
}

bool RoomPlayers::haveAllEndedQuest() const
{
    return std::ranges::all_of(records, &PhotonRemotePlayer::isQuestEndReceived);
}

bool RoomPlayers::isAnyReadingNovel() const
{
    return std::ranges::any_of(records, &PhotonRemotePlayer::isReadingNovel);
}

}
