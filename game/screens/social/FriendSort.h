#pragma once

#include "game/master/elements/Element.h"
#include "game/screens/social/FriendBoxSortType.h"

#include <memory>
#include <vector>

namespace korvan {

class Friend;
class QuestSupporter;

// The orders of friends and of supporters. Equal ones stand by name, and in reverse the list is the exact mirror image.
// A number that is no order leaves the list as it is.
class FriendSort {
public:
    // By their leaders.
    static void sort(std::vector<std::shared_ptr<Friend>>& friends, FriendBoxSortType type, bool inReverse);
    // By the units that they lend in a slot, which all of them must do. Strong supporters always come first.
    static void sort(std::vector<std::shared_ptr<QuestSupporter>>& supporters, RentalUnitType slot,
        FriendBoxSortType type, bool inReverse);
};

}
