#pragma once

#include "game/screens/social/FriendBoxFilterType.h"
#include "game/screens/social/FriendBoxSortType.h"
#include "game/ui/unitbox/BoxControlable.h"

namespace korvan {

// A list of friends or supporters, as its dialog drives it.
class FriendBoxControlable : public BoxControlable<FriendBoxSortType, FriendBoxFilterType> {};

}
