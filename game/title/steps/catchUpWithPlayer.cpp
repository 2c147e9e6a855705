/*
 * Carries progress over in one direction: openings seen, the loss and the player's ID are
 * recorded, and no flag is cleared here. Without a player ID nothing is touched.
 */
#include "game/title/steps/catchUpWithPlayer.h"

#include "game/title/OpeningManager.h"
#include "game/title/opening/OpeningSettings.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

namespace {
constexpr int TUTORIAL_PROGRESS_AFTER_LOSS = 2;
}

void catchUpWithPlayer()
{
    const UserData* player = UserData::getInstance();
    if (player->getID().empty())
        return; // the rows are those of a player who has gone

    if (openingSettings::isSeen(openingSettings::OPENING))
        OpeningManager::getInstance()->saved(false);
    if (openingSettings::isSeen(openingSettings::SECRET_OPENING))
        OpeningManager::getInstance()->saved(true);

    // Progress 2 with a sequence ID is enough; with 1, only the finished opening can count.
    const bool isPastLoss =
        !player->getTutorialSequenceId().empty() && player->getTutorialProgress() >= TUTORIAL_PROGRESS_AFTER_LOSS;
    // Asked after the calls to saved above, so that isEnd can take them into account.
    const bool isPastOpening = UserSettings::getCurrentShownTitle().empty() && OpeningManager::getInstance()->isEnd();
    if ((isPastLoss || isPastOpening) && !UserSettings::sawLost())
        UserSettings::setUserSawLost(true);
    if (player->getID() != UserSettings::getUserIdForHockey())
        UserSettings::setUserIdForHockey(player->getID());
}

}
