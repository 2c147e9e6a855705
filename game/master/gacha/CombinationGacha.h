#pragma once

#include "game/master/gacha/GachaDetail.h"

namespace korvan {

// Draws from several pools at one price. The second pool, if any, is the decided spot: it gives the last items, and
// better ones.
class CombinationGacha : public GachaDetail {
public:
    class Bag : protected JsonFields {
    public:
        explicit Bag(Source row)
            : JsonFields(std::move(row))
        {
        }

        std::string getGachaId() const { return text("gacha_id"); } // the pool's
        int getAcquirement() const { return integer("acquirement"); }
    };

    using GachaDetail::GachaDetail;

    // An unknown id gives a blank record.
    static std::shared_ptr<CombinationGacha> get(const std::string& id)
    {
        return std::make_shared<CombinationGacha>(findMasterRow(MasterTypes::TYPE_COMBINATION_GACHA, id));
    }

    int getSpendPrice() const { return static_cast<int>(number("spend_price")); }
    int getPrice() const override { return getSpendPrice(); }

    std::vector<std::shared_ptr<Bag>> getBags() const { return children<Bag>("bags"); }
    std::vector<int> getBagsAcquisitions() const;
    int getTotalAcquirement() const;

    bool hasDecidedSpot() const { return getBags().size() >= 2; }
    // The ids of the pools. "" for a missing bag.
    std::string getNormalSpotGachaContentId() const { return getPoolId(0); }
    std::string getDecidedSpotGachaContentId() const { return getPoolId(1); }

private:
    std::string getPoolId(size_t bag) const;
};

}
