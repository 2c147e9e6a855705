#include "game/net/identity/forgetPlayer.h"

#include "game/net/identity/RegisterUser.h"
#include "game/userdata/UserData.h"
#include "game/userdata/appdata/AppDataSnapshot.h"
#include "game/userdata/settings/boundAccount.h"

namespace korvan {

// The run goes first, so that a kill right here can't leave it to somebody else.
void forgetPlayer()
{
    AppData::getInstance()->deleteData(AppDataSnapshot::KEY_BATTLE);
    setBoundAccount("");
    RegisterUser::getInstance()->setRegistered(false);
    UserData::getInstance()->setID("");
}

}
