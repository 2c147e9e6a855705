#pragma once

#include "game/base/Json.h"
#include "game/master/bikes/BikeMainPartsMaster.h"
#include "game/master/bikes/BikeSubPartsMaster.h"
#include "game/master/row/JsonFields.h"

#include <algorithm>

namespace korvan {

// A part of a bike at a level, and how many copies of it are held. Its master is null for an unknown kind, which
// can't grow and has no skills.
template <class Self, class Master>
class BikeParts {
public:
    static constexpr int HIGHEST_SHOWN_COUNT = 999;

    BikeParts() = default;
    BikeParts(std::string masterId, int level, int count = 0)
        : master(Master::get(masterId))
        , masterId(std::move(masterId))
        , level(level)
        , count(count)
    {
    }

    static std::shared_ptr<Self> create(const std::string& masterId, int level, int count)
    {
        return std::make_shared<Self>(masterId, level, count);
    }

    static std::shared_ptr<Self> create(json_t* part)
    {
        const JsonFields fields(part);
        return create(fields.text(Self::KEY_ID), fields.integer(Self::KEY_LEVEL), fields.integer(Self::KEY_COUNT));
    }

    // Parts in stock, and those given as a reward, are at level 1.
    static std::shared_ptr<Self> createSpare(const JsonFields& row)
    {
        return create(row.text(Self::KEY_ID), 1, row.integer(Self::KEY_COUNT));
    }

    JsonPtr toJson() const
    {
        return json::object({ { Self::KEY_ID, masterId }, { Self::KEY_LEVEL, level }, { Self::KEY_COUNT, count } });
    }
    JsonPtr toSpareJson() const
    {
        return json::object({ { Self::KEY_ID, masterId }, { Self::KEY_COUNT, getCount() } });
    }

    const std::string& getMasterId() const { return masterId; }
    int getLevel() const { return level; }
    int getCount() const { return std::min(count, HIGHEST_SHOWN_COUNT); }
    bool isMaxLevel() const { return !master || level >= master->getMaxLevel(); }

    // The copies that the next level takes; and those absorbed so far, with the part itself.
    int getNextCount() const { return isMaxLevel() ? 0 : countCopies(std::equal_to()); }
    int getSpentCount() const { return 1 + countCopies(std::less()); }

    std::vector<std::string> getCurrentBikePartsSkillMasterIds() const
    {
        const auto skills = master ? master->getBikePartsSkillGrowthMaster() : nullptr;
        if (!skills || !skills->getLevelTable().contains(level))
            return {};
        return skills->getLevelTable().at(level)->getBikePartsSkillMasterIdList();
    }

protected:
    std::shared_ptr<Master> master;

private:
    // Over the levels that compare so with the part's own.
    int countCopies(auto compare) const
    {
        const auto growth = master ? master->getBikePartsGrowthMaster() : nullptr;
        if (!growth)
            return 0;

        int copies = 0;
        for (const auto& [rowLevel, row] : growth->getLevelTable())
            copies += compare(rowLevel, level) ? row->getNextRequiredParts() : 0;
        return copies;
    }

    std::string masterId;
    int level = 0;
    int count = 0;
};

class BikeMainParts : public BikeParts<BikeMainParts, BikeMainPartsMaster> {
public:
    static constexpr char KEY_ID[] = "bike_main_parts_master_id";
    static constexpr char KEY_LEVEL[] = "bike_main_parts_level";
    static constexpr char KEY_COUNT[] = "bike_main_parts_count";

    using BikeParts::BikeParts;

    const std::shared_ptr<BikeMainPartsMaster>& getBikeMainPartsMaster() const { return master; }
};

class BikeSubParts : public BikeParts<BikeSubParts, BikeSubPartsMaster> {
public:
    static constexpr char KEY_ID[] = "bike_sub_parts_master_id";
    static constexpr char KEY_LEVEL[] = "bike_sub_parts_level";
    static constexpr char KEY_COUNT[] = "bike_sub_parts_count";

    using BikeParts::BikeParts;

    const std::shared_ptr<BikeSubPartsMaster>& getBikeSubPartsMaster() const { return master; }
};

}
