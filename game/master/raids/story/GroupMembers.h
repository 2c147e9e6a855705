#pragma once

#include "game/master/row/MasterCache.h"

#include <algorithm>
#include <vector>

namespace korvan {

// The ids of the rows that carry one group number, in the order of their own numbers. The home asks again and again
// for its new-story mark, so a table is walked once a group and version.
template <class View>
std::vector<std::string> getGroupMembers(int group, int (View::*groupOf)() const, int (View::*numberOf)() const)
{
    static MasterCache<std::vector<std::string>> groups;
    return *groups.get(std::to_string(group), [&](const std::string&) {
        std::vector<View> members;
        for (const View row : View::all()) {
            if ((row.*groupOf)() == group)
                members.push_back(row);
        }
        std::ranges::stable_sort(members, {}, numberOf);

        auto ids = std::make_shared<std::vector<std::string>>();
        for (const View& member : members)
            ids->push_back(member.id());
        return ids;
    });
}

}
