#pragma once

#include "game/app/unitbox/BoxControlable.h"
#include "game/screens/social/FriendBoxFilterType.h"
#include "game/screens/social/FriendBoxSortType.h"

namespace korvan {

// A list of friends or supporters, as its dialog drives it.
class FriendBoxControlable : public BoxControlable<FriendBoxSortType, FriendBoxFilterType> {};

}
