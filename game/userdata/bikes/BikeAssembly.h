#pragma once

#include "game/master/bikes/BikeSkinMaster.h"
#include "game/userdata/bikes/BikeParts.h"

namespace korvan {

// What a bike is made of: a skin, a main part and its sub parts. The skin is null for an unknown kind.
class BikeAssembly {
public:
    using SubPartsList = std::vector<std::shared_ptr<BikeSubParts>>;

    const std::shared_ptr<BikeSkinMaster>& getBikeSkinMaster() const { return skin; }
    const std::shared_ptr<BikeMainParts>& getBikeMainParts() const { return mainParts; }
    const SubPartsList& getBikeSubPartsList() const { return subParts; }
    int getTotalPartsLevel() const;

protected:
    BikeAssembly() = default;
    explicit BikeAssembly(const JsonFields& bike);
    BikeAssembly(std::shared_ptr<BikeSkinMaster> skin, std::shared_ptr<BikeMainParts> mainParts, SubPartsList subParts);

    // The object, with the assembly's keys added.
    JsonPtr withAssembly(JsonPtr bike) const;

private:
    std::string skinId;
    std::shared_ptr<BikeSkinMaster> skin;
    std::shared_ptr<BikeMainParts> mainParts;
    SubPartsList subParts;
};

}
