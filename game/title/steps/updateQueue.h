#pragma once

#include "engine/dispatch/Queue.h"

namespace korvan {

// Where the title and the download scene leave what blocks. Neither begins an update while one that the player has left
// is still at it.
inline engine::Queue& updateQueue()
{
    return engine::serialQueue("OpeningScene");
}

}
