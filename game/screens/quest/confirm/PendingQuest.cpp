/*
 * Handles a start that can't go on, either with a message or by leaving the screen.
 */
#include "game/screens/quest/confirm/PendingQuest.h"

#include "game/base/callIfSet.h"
#include "game/ui/dialogs/CommonDialog.h"

namespace korvan {

void PendingQuest::refuse(const std::string& message, Callback then)
{
    CommonDialog::create(token, message, whileAlive(&screen, [then, free = lock.hold()] {
        // The lock is released first, so that what follows can take it again.
        free();
        callIfSet(then);
    }))->show();
}

void PendingQuest::leaveEndedRaid()
{
    isExpired = true;
    screen.onAndroidBackKeyPressed();
}

}
