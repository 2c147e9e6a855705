#include "game/flow/storingBalance.h"

#include "game/userdata/UserData.h"

namespace korvan {

std::function<void(const storvex::Balance&)> storingBalance()
{
    UserData* player = UserData::getInstance();
    return [player, id = player->getID(), known = player->getHC()](const storvex::Balance& balance) {
        if (player->getID() == id && player->getHC() == known)
            player->setHC(balance.total());
    };
}

}
