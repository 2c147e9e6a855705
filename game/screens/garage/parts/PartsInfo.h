#pragma once

#include "game/ui/thumbnails/BikePartsThumbnailNode.h"
#include "game/userdata/bikes/BikeParts.h"

namespace korvan {

// The player's stock of a kind of part; the count can be more than is ever shown.
int countInStock(bool isMain, const std::string& masterId);

// A part as the garage shows it, whether it is a main or a sub part and whether the player owns it or it is only for
// sale, which gives one of level 1.
struct PartsInfo {
    template <class Parts>
    PartsInfo(const std::shared_ptr<Parts>& parts)
        : PartsInfo(*parts, getMaster(*parts))
    {
        thumbnail = parts;
    }
    static PartsInfo forSale(const std::shared_ptr<BikeMainPartsMaster>& master)
    {
        return BikeMainParts::create(master->getId(), 1, 1);
    }

    // "" where the tables tell nothing of that level.
    std::string describeSkill(int atLevel) const;
    bool isMaxLevel() const { return level >= maxLevel; }
    int countInStock() const { return korvan::countInStock(isMain, masterId); }

    // The same kind as so many copies.
    PartsInfo asCopies(int copies) const;

    bool isMain = false;
    std::string masterId;
    std::string name;
    std::string hint;
    int level = 0;
    int maxLevel = 0;
    int nextCount = 0; // the copies that the next level takes
    int spentCount = 0; // those that the part has absorbed, with itself
    BikePartsThumbnailNode::Subject thumbnail{ BikePartsThumbnailNode::EMPTY_SUB_PARTS };

private:
    static auto getMaster(const BikeMainParts& parts) { return parts.getBikeMainPartsMaster(); }
    static auto getMaster(const BikeSubParts& parts) { return parts.getBikeSubPartsMaster(); }

    template <class Parts, class Master>
    PartsInfo(const Parts& parts, const std::shared_ptr<Master>& master)
        : isMain(std::is_same_v<Parts, BikeMainParts>)
        , masterId(parts.getMasterId())
        , level(parts.getLevel())
        , nextCount(parts.getNextCount())
        , spentCount(parts.getSpentCount())
    {
        if (!master)
            return;
        name = master->getName();
        hint = master->getHint();
        maxLevel = master->getMaxLevel();
        skills = master->getBikePartsSkillGrowthMaster();
    }

    std::shared_ptr<BikePartsSkillGrowthMaster> skills;
};

}
