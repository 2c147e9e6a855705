/*
 * Writes a level's limits as they now stand, changes by the setters included, under the keys that
 * the fields were read from.
 */
#include "game/master/player/UserInfoLevelMaster.h"

#include "game/base/Json.h"

namespace korvan {

JsonPtr UserInfoLevelMaster::toJson() const
{
    return json::object({
        { "level", level },
        { "max_stamina", maxStamina },
        { "max_number_of_friends", maxNumberOfFriends },
        { "max_cost", maxCost },
        { "next_experience", nextExperience },
        { "max_deck_box_size", maxDeckBoxSize },
    });
}

}
