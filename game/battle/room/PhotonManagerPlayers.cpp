/*
 * Keeps the list of remote players in step with their indexes and with the battle result. Each
 * change to the list recomputes the indexes of all players in it, as one arrival or departure can
 * shift the others. An added or updated player is entered in the result only after that, because
 * the entry includes the index.
 */
#include "game/battle/room/PhotonManager.h"

#include "game/battle/room/RoomConnection.h"
#include "game/battle/rules/BattleResultManager.h"

namespace korvan {

namespace {

auto hasNumber(int playerNr)
{
    return [playerNr](const auto& player) { return player->playerNr == playerNr; };
}

void updateIndexes(const PhotonManager::RemotePlayers& players)
{
    for (const auto& player : players)
        player->updatePlayerIndex();
}

void addToResult(const PhotonRemotePlayer& player)
{
    BattleResultManager::getInstance()->addResultUser(player.playerIndex, player.playerNr, player.name,
        player.bikeSkinId, player.userId, player.level, player.getBikeUnit(0));
}

}

std::shared_ptr<PhotonRemotePlayer> PhotonManager::getRemotePlayer(int playerNr) const
{
    const auto found = std::ranges::find_if(remotePlayers, hasNumber(playerNr));
    return found == remotePlayers.end() ? nullptr : *found;
}

void PhotonManager::pushRemotePlayer(std::shared_ptr<PhotonRemotePlayer> player)
{
    remotePlayers.push_back(player);
    updateIndexes(remotePlayers);
    addToResult(*player);
}

// Swaps the whole object, so a pointer obtained earlier from `getRemotePlayer` stays valid but no
// longer shows what is in the list.
void PhotonManager::updateRemotePlayer(std::shared_ptr<PhotonRemotePlayer> player)
{
    std::ranges::replace_if(remotePlayers, hasNumber(player->playerNr), player);
    updateIndexes(remotePlayers);
    addToResult(*player);
}

// Matches by number, not by pointer, so another object for the same player will do.
void PhotonManager::removeRemotePlayer(std::shared_ptr<PhotonRemotePlayer> player)
{
    BattleResultManager::getInstance()->removeResultUser(player->playerNr);
    std::erase_if(remotePlayers, hasNumber(player->playerNr));
    updateIndexes(remotePlayers);
}

void PhotonManager::countAsGone(int playerNr)
{
    if (connection)
        connection->client.countAsGone(playerNr);
}

// Ranks all players by number, starting at 1, with the local player counted in. If the local
// player is 2 and the others are 1 and 4, then 4 gets 1 + 1 + 1 = 3, and 2 gets 1 + 0 + 1 = 2. An
// unknown number gives -1.
int PhotonManager::getPlayerIndex(int playerNr) const
{
    const int localNr = getLocalPlayerNr();
    if (playerNr != localNr && std::ranges::none_of(remotePlayers, hasNumber(playerNr)))
        return -1;

    const auto isEarlier = [playerNr](const auto& player) { return player->playerNr < playerNr; };
    return 1 + (localNr < playerNr) + static_cast<int>(std::ranges::count_if(remotePlayers, isEarlier));
}

// A player who is already ahead, at battle 3 when 2 is asked, counts as ready. With no remote
// players the answer is true, so nobody waits alone.
bool PhotonManager::allRemotePlayersReadyForBattle(int battleCount) const
{
    return std::ranges::all_of(
        remotePlayers, [battleCount](const auto& player) { return player->readyForBattleCount >= battleCount; });
}

bool PhotonManager::allRemotePlayersFinishedQuestEndApi() const
{
    return std::ranges::all_of(remotePlayers, &PhotonRemotePlayer::isQuestEndReceived);
}

bool PhotonManager::isReadingNovelFromRemotePlayers() const
{
    return std::ranges::any_of(remotePlayers, &PhotonRemotePlayer::isReadingNovel);
}

}
