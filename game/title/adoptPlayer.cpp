#include "game/title/adoptPlayer.h"

#include "game/net/HttpHeaderUtil.h"
#include "game/net/identity/forgetPlayer.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/title/OpeningManager.h"
#include "game/userdata/UserData.h"
#include "game/userdata/events/EventPointData.h"
#include "game/userdata/player/OfPlayer.h"
#include "game/userdata/player/clearPlayersRows.h"
#include "game/userdata/settings/UserSettings.h"
#include "game/userdata/settings/forgetProgress.h"

namespace korvan {

namespace {

// What the server will tell anew of whoever comes.
void forgetState()
{
    forgetPlayer();
    clearPlayersRows();
    PlayersMemory::forget();
}

// What only the device knows.
void forgetMarks()
{
    forgetProgress();
    EventPointData().deleteData();
    OpeningManager::getInstance()->initialize();
    MainStoryManager::getInstance()->clearAllSettings();
}

}

void adoptPlayer(const std::string& id)
{
    if (UserData::getInstance()->getID() != id)
        forgetState();
    // A player whom the server has refused once may come back, and goes on where they were.
    const std::string earlier = UserSettings::getUserIdForHockey();
    if (!earlier.empty() && earlier != id)
        forgetMarks();

    UserData::getInstance()->setID(id);
    UserSettings::setUserIdForHockey(id);
    HttpHeaderUtil::setSessionId();
}

}
