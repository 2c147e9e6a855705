#pragma once

#include "game/screens/home/HomeScene.h"
#include "game/screens/quest/world/StoryScene.h"

namespace support {

// Where the road from a battle ends: a quest of the story leads back to its map, any other to the home.
inline bool isAtHomeOrMap()
{
    return engine::runningSceneAs<korvan::HomeScene>() || engine::runningSceneAs<korvan::StoryScene>();
}

}
