#include "game/userdata/friends/SupportedUser.h"

#include "game/master/owned/Unit2.h"
#include "game/userdata/UserData.h"

namespace korvan {

SupportedUser::SupportedUser(json_t* row)
    : UserRow(row)
{
    if (json_t* leader = json_object_get(row, "leader_unit"); json_is_object(leader))
        leaderUnit = Unit2::create(leader);
}

UserData::List<SupportedUser> UserData::getSupportedUserBox() const
{
    return toRecords<SupportedUser>(findRows(TYPE_SUPPORTED_USER));
}

}
