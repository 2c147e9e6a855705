#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/master/owned/Unit2.h"

namespace korvan {

class UnitProfileDetailLayer;

// A page of the profile book, with one layer for each form that the unit can take; or its picture alone, which any tap
// closes.
class UnitProfileDetailScene : public SceneBase {
public:
    using Unit = std::shared_ptr<Unit2>;
    enum Way { OverTheBook, InPlaceOfThisPage };

    // Fetches the page's files and shows it, unless the player has gone elsewhere by then.
    static void open(const Unit& unit, Way way);

    static engine::Ref<UnitProfileDetailScene> create(const AssetToken& token)
    {
        return engine::create<UnitProfileDetailScene>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Unit& unit);
    bool init(const AssetToken& granted);

    // One of the two, once.
    void setUnit(const Unit& shown);
    void setUnitFullscreen(const Unit& shown, Unit2::GAINED_PROFILE_STATUS status);

    // The other form opens with the same tab and the same kind of skill.
    void switchTransformationLayer();
    UnitProfileDetailLayer* getCurrentLayer() const { return currentLayer; }

    void didBecomeActive() override;

private:
    UnitProfileDetailLayer* addLayer();
    UnitProfileDetailLayer* addFilledLayer(const Unit& form);

    Unit unit;
    UnitProfileDetailLayer* currentLayer = nullptr;
    UnitProfileDetailLayer* otherLayer = nullptr; // made at the first switch
};

}
