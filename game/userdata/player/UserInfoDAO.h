#pragma once

#include "game/userdata/player/UserInfoKeys.h"
#include "game/userdata/player/UserSimpleDAO.h"

namespace korvan {

// The table of the two rows that describe the player.
class UserInfoDAO : public UserSimpleDAO, public UserInfoKeys {
public:
    UserInfoDAO()
        : UserSimpleDAO("user_info_data")
    {
    }
};

using UserInfoDAOCreater = UserDAOCreater<UserInfoDAO>;

}
