#pragma once

#include "game/userdata/bikes/BikeParts.h"

struct json_t;

namespace korvan {

// The player's stock of one kind of spare main part. Spare parts are at level 1.
class BikeMainPartsBox {
public:
    explicit BikeMainPartsBox(json_t* row);

    const std::shared_ptr<BikeMainParts>& getBikeMainParts() const { return parts; }
    int getUpdatedAt() const { return updatedAt; }

private:
    std::shared_ptr<BikeMainParts> parts;
    int updatedAt = 0;
};

// The same for a sub part.
class BikeSubPartsBox {
public:
    explicit BikeSubPartsBox(json_t* row);

    const std::shared_ptr<BikeSubParts>& getBikeSubParts() const { return parts; }
    int getUpdatedAt() const { return updatedAt; }

private:
    std::shared_ptr<BikeSubParts> parts;
    int updatedAt = 0;
};

}
