#pragma once

#include "game/master/bikes/BikeMainPartsMaster.h"
#include "game/master/bikes/BikeSubPartsMaster.h"

#include <algorithm>

namespace korvan {

// A part of a bike at a level, and how many copies of it are held. Its master is null for an unknown kind.
template <class Self, class Master>
class BikeParts {
public:
    static constexpr int HIGHEST_SHOWN_COUNT = 999;

    BikeParts() = default;
    BikeParts(const std::string& masterId, int level, int count = 0)
        : master(Master::get(masterId))
        , level(level)
        , count(count)
    {
    }

    static std::shared_ptr<Self> create(const std::string& masterId, int level, int count)
    {
        return std::make_shared<Self>(masterId, level, count);
    }

    int getLevel() const { return level; }
    int getCount() const { return std::min(count, HIGHEST_SHOWN_COUNT); }

protected:
    std::shared_ptr<Master> master;
    int level = 0;
    int count = 0;
};

class BikeMainParts : public BikeParts<BikeMainParts, BikeMainPartsMaster> {
public:
    using BikeParts::BikeParts;

    const std::shared_ptr<BikeMainPartsMaster>& getBikeMainPartsMaster() const { return master; }
};

class BikeSubParts : public BikeParts<BikeSubParts, BikeSubPartsMaster> {
public:
    using BikeParts::BikeParts;

    const std::shared_ptr<BikeSubPartsMaster>& getBikeSubPartsMaster() const { return master; }
};

}
