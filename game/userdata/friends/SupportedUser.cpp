/*
 * Builds the leader once, at construction, and only if the row holds an object for it.
 */
#include "game/userdata/friends/SupportedUser.h"

#include "game/master/owned/Unit2.h"

namespace korvan {

SupportedUser::SupportedUser(json_t* row)
    : UserRow(row)
{
    if (json_t* leader = json_object_get(row, "leader_unit"); json_is_object(leader))
        leaderUnit = Unit2::create(leader);
}

}
