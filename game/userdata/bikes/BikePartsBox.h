/*
 * Wraps a stock row around a part: the row supplies the fields when the object is built, and from
 * then on the part supplies the id and count that are written back.
 */
#pragma once

#include "game/userdata/bikes/BikeParts.h"
#include "game/userdata/rows/UserRow.h"

namespace korvan {

// The player's stock of one kind of spare part.
template <class Self, class Parts, const char* TYPE>
class BikePartsStock : public UserRow<Self, TYPE> {
public:
    using UserRow<Self, TYPE>::UserRow;

    int getUpdatedAt() const { return this->integer("updated_at"); }

    // Leaves out `updated_at` and the level, and writes a count above 999 as 999.
    JsonPtr toJson() const { return parts->toSpareJson(); }
    bool save() const { return this->saveAs(parts->getMasterId()); }

protected:
    // Reads the row through `this`, which works because the base class is built before this
    // member.
    std::shared_ptr<Parts> parts = Parts::createSpare(*this);
};

class BikeMainPartsBox : public BikePartsStock<BikeMainPartsBox, BikeMainParts, UserData::TYPE_BIKE_MAIN_PARTS_BOX> {
public:
    using BikePartsStock::BikePartsStock;

    const std::shared_ptr<BikeMainParts>& getBikeMainParts() const { return parts; }
};

class BikeSubPartsBox : public BikePartsStock<BikeSubPartsBox, BikeSubParts, UserData::TYPE_BIKE_SUB_PARTS_BOX> {
public:
    using BikePartsStock::BikePartsStock;
    using BikePartsStock::create;

    // A stock that no row stands for, at the level of the part given.
    static std::shared_ptr<BikeSubPartsBox> create(const std::shared_ptr<BikeSubParts>& kind, int count, int updatedAt);

    const std::shared_ptr<BikeSubParts>& getBikeSubParts() const { return parts; }
};

}
