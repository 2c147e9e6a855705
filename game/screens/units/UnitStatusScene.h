#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"

#include <array>

namespace korvan {

class HeaderNode;
class UnitStatusLayer;

// The page about one unit, which every thumbnail opens. A unit that transforms has a page for either form.
//
//     UnitStatusScene::showUnitStatus(unit, true, false);      // fetches the files and comes back by itself
//
//     auto status = UnitStatusScene::create(token, unit, false, false, false);
//     status->setBackButtonVisible(false);                     // a step of a longer show: any tap goes on
//     status->setCallback([this] { showNextUnit(); });
//     Director::getInstance().pushScene(status);
class UnitStatusScene : public SceneBase {
public:
    using Unit = std::shared_ptr<Unit2>;

    enum UnitType { NORMAL, BASE_FORM, TRANSFORMED_FORM };

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Unit& unit);

    // Always true, as a list's press handler wants it.
    static bool showUnitStatus(const Unit& unit, bool showFavoriteButton, bool isOther);
    // The same for a unit of a recorded party, of which nobody knows the experience.
    static bool showRecordedUnit(const Unit& unit, bool isOther);
    // The same for one that the player may never have had, and may not know.
    static bool showAnyUnit(const Unit& unit);

    // Null for a unit whose kind the tables don't know. `isOther`: another player's. `isUnknownView`: without its name,
    // and its picture in black. `fullscreen`: the picture alone.
    static engine::Ref<UnitStatusScene> create(
        const AssetToken& token, const Unit& unit, bool isOther, bool isUnknownView, bool fullscreen);
    bool init(const AssetToken& granted, const Unit& shown, bool isOther, bool isUnknownView, bool fullscreen);

    // These may be called before or after the scene enters, but the message plays when it enters.

    // What a tap beside the picture does; it comes once.
    void setCallback(Callback callback);
    static void popRunningScene();
    // Without it, neither the back key nor the picture does anything, and any tap closes.
    void setBackButtonVisible(bool visible);
    void setupFavoriteButton();
    void setupWakeupMessage(const std::string& message);
    // Leaves out the experience, which other players' units don't tell.
    void hideProgressBar();

    void showLayer(UnitType type);
    void switchTransformationLayer();
    static UnitType getUnitType(const Unit2& unit);
    UnitType getShownType() const { return unitType; }
    UnitStatusLayer* getCurrentLayer() const { return currentLayer; }

private:
    static bool open(const Unit& unit, bool isOther, void (UnitStatusScene::*prepare)(), bool isUnknownView = false);
    engine::Ref<UnitStatusLayer> createLayer(UnitType type);
    Unit getForm(UnitType type) const;

    Unit unit;
    UnitType unitType = NORMAL;
    std::array<UnitStatusLayer*, 3> layers{}; // by UnitType, each made when it is first shown
    UnitStatusLayer* currentLayer = nullptr;
    HeaderNode* headerNode = nullptr;
    std::string wakeupMessage;
    Callback callback;
    bool isOther = false;
    bool isUnknownView = false;
    bool isFullscreen = false;
    bool isBackButtonVisible = true;
    bool showProgressBar = true;
};

}
