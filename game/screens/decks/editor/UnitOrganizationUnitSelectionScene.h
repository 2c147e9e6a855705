#pragma once

#include "game/screens/decks/UnitOrganizationParams.h"
#include "game/screens/decks/editor/UnitSelectionSceneBase.h"

namespace korvan {

class UnitBoxOrganizationLayer;

// Asks which of the player's units is to take one slot of a deck. A unit from another slot of that deck trades places.
// It closes with the choice, which the deck editor saves.
class UnitOrganizationUnitSelectionScene : public UnitSelectionSceneBase {
public:
    using Params = UnitOrganizationSelectParams;

    static engine::Ref<UnitOrganizationUnitSelectionScene> create(const AssetToken& token, const Params& params)
    {
        return engine::create<UnitOrganizationUnitSelectionScene>(token, params);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& assets, const Params& given);

    bool shouldStartTutorial() override;
    void startTutorial() override;

private:
    Unit findCurrentUnit() const;
    engine::Ref<UnitReplaceConfirmDialog> askFor(const Unit& unit);
    void pointAtLastUnit();

    Params params;
    UnitBoxOrganizationLayer* unitBoxLayer = nullptr;
};

}
