#pragma once

#include "game/master/gacha/GachaDetail.h"

namespace korvan {

// Draws from one pool. The player pays for each draw, so a multiple one takes as many as the purse allows.
class SimpleGacha : public GachaDetail {
public:
    using GachaDetail::GachaDetail;

    // An unknown id gives a blank record.
    static std::shared_ptr<SimpleGacha> get(const std::string& id)
    {
        return std::make_shared<SimpleGacha>(findMasterRow(MasterTypes::TYPE_SIMPLE_GACHA, id));
    }

    int getSpendUnitPrice() const { return static_cast<int>(number("spend_unit_price")); }
    int getPrice() const override { return getSpendUnitPrice(); }

    std::string getGachaId() const { return text("gacha_id"); } // the pool's
    int getMaxAcquirement() const { return integer("max_acquirement"); } // draws by one press
    int getMinAcquirement() const { return integer("min_acquirement"); }
};

}
