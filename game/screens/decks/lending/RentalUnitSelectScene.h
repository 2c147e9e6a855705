#pragma once

#include "game/master/elements/Element.h"
#include "game/screens/decks/editor/UnitSelectionSceneBase.h"

namespace korvan {

// Asks which unit is to be lent in a slot, among those that have its element.
class RentalUnitSelectScene : public UnitSelectionSceneBase {
public:
    static engine::Ref<RentalUnitSelectScene> create(const AssetToken& token, RentalUnitType type)
    {
        return engine::create<RentalUnitSelectScene>(token, type);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& assets, RentalUnitType slot);

private:
    Unit findCurrentUnit() const;
    void lend(const Unit& unit);

    RentalUnitType type = RentalUnitType::FREE;
};

}
