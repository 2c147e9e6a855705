#pragma once

namespace korvan {

// What the hub's mission button tells about the groups that are on schedule and not finished.
struct HomeOrderBadge {
    static HomeOrderBadge current();

    int count = 0; // of the rewards that wait
    bool hasLimitedGroup = false;
};

}
