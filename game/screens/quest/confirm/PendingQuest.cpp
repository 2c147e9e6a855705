#include "game/screens/quest/confirm/PendingQuest.h"

#include "game/base/callIfSet.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/dialogs/CommonDialog.h"

namespace korvan {

void PendingQuest::refuse(const std::string& message, Callback then)
{
    MenuSound::play(MenuSound::DECIDE01);
    CommonDialog::createNotice(token, message, whileAlive(&screen, [then, free = lock.hold()] {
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
