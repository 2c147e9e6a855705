#pragma once

#include "game/master/stages/StagePartsMaster.h"

#include <array>

namespace korvan {

// The pieces from which a ride draws its road, in one list for each level. A level beyond the ends counts as the
// nearest one.
class StagePool {
public:
    using Parts = std::vector<std::shared_ptr<StagePartsMaster>>;

    static constexpr int LEVELS = 10;

    const Parts& getParts(int level) const;
    bool hasPartsAvailable(int level) const { return !getParts(level).empty(); }
    const RoadContents& getContents() const { return contents; }

    // Null when the level has none.
    std::shared_ptr<StagePartsMaster> getRandomMapParts(int level) const;

protected:
    // A row that hasn't exactly one group a level gives no pieces at all.
    template <class Group>
    explicit StagePool(RowList<Group> groups)
    {
        for (int level = 0; level < LEVELS && groups.size() == LEVELS; ++level)
            fill(level, groups[level].stage_parts_master_ids());
    }

private:
    void fill(int level, const std::vector<std::string>& ids);

    std::array<Parts, LEVELS> partsByLevel;
    RoadContents contents;
};

}
