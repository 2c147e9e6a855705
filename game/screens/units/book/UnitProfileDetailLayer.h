#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"
#include "game/master/owned/Unit2.h"
#include "game/ui/units/AbilityRow.h"

#include <array>

namespace korvan {

class FastScrollView;
class UnitNode;
class UnitProfileNovelLayer;
class UnitProfileProfileLayer;
class UnitProfileRowsLayer;
class UnitProfileStatusLayer;
class UnitProfileVoiceLayer;

// The body of a page of the profile book: the unit at the left, and at the right up to four tabs in one scroll view.
// One listener decides what a finger is meant for, since a tap beside everything closes the page.
class UnitProfileDetailLayer : public engine::Layer {
public:
    using Callback = std::function<void()>;
    using Unit = std::shared_ptr<Unit2>;

    enum ACTIVE_TAB { PROFILE, STATUS, STORY, VOICE, TAB_COUNT };

    static engine::Ref<UnitProfileDetailLayer> create(const AssetToken& token)
    {
        return engine::create<UnitProfileDetailLayer>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Unit& unit);
    bool init(const AssetToken& granted);

    // UnitProfileDetailLayer.cpp: what it shows

    // One of the two, once. Without a page in the book, the unit has the status tab alone.
    void setUnit(const Unit& shown, Unit2::GAINED_PROFILE_STATUS status);
    void setUnitFullscreen(const Unit& shown, Unit2::GAINED_PROFILE_STATUS status);

    ACTIVE_TAB getActiveTab() const { return activeTab; }
    // Does nothing for a tab that the unit doesn't have.
    void changeActiveTabView(ACTIVE_TAB tab);
    bool hasTab(ACTIVE_TAB tab) const { return hasTabs[tab]; }
    bool getShowMultiSkill() const;
    void setShowMultiSkill(bool show);

    // UnitProfileDetailLayerTouches.cpp: what can be done with it

    void setSwitchTransformationCallback(Callback callback) { switchTransformationCallback = std::move(callback); }
    // Lets go of the finger, so that the page takes the next one.
    void clearTouchParam();
    void onEnter() override;

private:
    void setupUnitDescription();
    void setupTransformation();
    void setupAbility();
    void setupScrollView();
    void hideNormalScreen();
    void selectTab(ACTIVE_TAB tab);
    void adjustTabView();
    bool isMasked() const { return profileStatus == Unit2::NOT_GAINED; }

    void setupTouchListener();
    void onTouchBeganLayer(engine::Point location);
    void onTouchMovedLayer(engine::Point location);
    void onTouchEndedLayer();
    void pressInTab(engine::Point location);
    bool selectTabAt(engine::Point location);
    bool isTouched(int tag, engine::Point location) const;
    bool touchInsideOfTransformButton(engine::Point location) const;
    void openFullscreen();

    AssetToken token;
    engine::Ref<LayoutLoaderNode> rootNode;
    Unit unit;
    Unit2::GAINED_PROFILE_STATUS profileStatus = Unit2::NOT_GAINED;
    AbilityRow abilities;
    FastScrollView* scrollView = nullptr;
    UnitProfileProfileLayer* profileLayer = nullptr;
    UnitProfileStatusLayer* statusLayer = nullptr;
    std::array<engine::Layer*, TAB_COUNT> tabs{}; // null where the unit has nothing to show
    std::array<bool, TAB_COUNT> hasTabs{}; // the tab has a button
    ACTIVE_TAB activeTab = STATUS;

    Callback switchTransformationCallback;
    engine::Point touchStartLocation;
    UnitNode* touchedUnitNode = nullptr;
    UnitProfileRowsLayer* touchedRows = nullptr;
    bool isFullscreen = false;
    bool isTouching = false;
    bool closeOnTouchEnd = false;
};

}
