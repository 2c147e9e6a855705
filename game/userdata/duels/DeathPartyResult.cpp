/*
 * Takes a snapshot of the player before the duel's result changes their numbers, and lets go of
 * the records afterwards.
 */
#include "game/userdata/duels/DeathPartyResult.h"

#include "game/userdata/UserData.h"
#include "game/userdata/decks/Deck.h"

namespace korvan {

void DeathPartyResult::setDeathPartyResultData()
{
    const UserData* player = UserData::getInstance();
    beforeSc1 = static_cast<int>(player->getSC());
    beforeRank = static_cast<int>(player->getLevel());
    beforeRankExp = static_cast<int>(player->getExperience());
    beforeUnits = player->getCurrentDeck().getUnits();
    beforeDpCurrent = player->getDeathPartyCurrent();
    beforeDpStatus = player->getDeathPartyStatus();
}

void DeathPartyResult::clear()
{
    // The units stay as well, until the next snapshot replaces them.
    beforeDpCurrent = nullptr;
    beforeDpStatus = nullptr;
}

}
