#include "game/flow/storingBalance.h"

#include "game/userdata/UserData.h"

#include <memory>

namespace korvan {

std::function<void(const storvex::Balance&)> storingBalance()
{
    UserData* player = UserData::getInstance();
    // The answer to an earlier question may come first, and then this one's own.
    const auto known = std::make_shared<long>(player->getHC());
    return [player, id = player->getID(), known](const storvex::Balance& balance) {
        if (player->getID() == id && player->getHC() == *known)
            player->setHC(*known = balance.total());
    };
}

}
