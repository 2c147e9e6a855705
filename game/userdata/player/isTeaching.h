#pragma once

#include "game/master/tutorial/TutorialType.h"
#include "game/userdata/UserData.h"

#include <concepts>

namespace korvan {

// Whether one of these lessons is the player's next, or under way.
template <std::same_as<TutorialType>... Lessons>
bool isTeaching(Lessons... lessons)
{
    const TutorialType current = UserData::getInstance()->getCurrentTutorialType();
    return ((current == lessons) || ...);
}

}
