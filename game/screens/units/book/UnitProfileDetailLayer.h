#pragma once

#include "engine/scene/Layer.h"
#include "game/screens/units/book/ProfileTabs.h"
#include "game/ui/units/AbilityRow.h"

namespace korvan {

// The body of a page of the profile book: the unit at the left, and at the right its tabs. One listener decides what a
// finger is meant for, since a tap beside everything closes the page.
class UnitProfileDetailLayer : public engine::Layer {
public:
    using Callback = std::function<void()>;
    using Unit = std::shared_ptr<Unit2>;

    using ACTIVE_TAB = ProfileTabs::ACTIVE_TAB;
    using enum ProfileTabs::ACTIVE_TAB;

    static engine::Ref<UnitProfileDetailLayer> create(const AssetToken& token)
    {
        return engine::create<UnitProfileDetailLayer>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Unit& unit);
    bool init(const AssetToken& granted);

    // One of the two, once.
    void setUnit(const Unit& shown, Unit2::GAINED_PROFILE_STATUS status);
    void setUnitFullscreen(const Unit& shown, Unit2::GAINED_PROFILE_STATUS status);

    ACTIVE_TAB getActiveTab() const { return tabs.getActive(); }
    // Does nothing for a tab that the unit doesn't have.
    void changeActiveTabView(ACTIVE_TAB tab);
    bool hasTab(ACTIVE_TAB tab) const { return tabs.has(tab); }
    bool getShowMultiSkill() const;
    void setShowMultiSkill(bool show);

    void setSwitchTransformationCallback(Callback callback) { switchTransformationCallback = std::move(callback); }
    // Lets go of the finger, so that the page takes the next one.
    void clearTouchParam();
    void onEnter() override;

private:
    void setupUnitDescription();
    void setupTransformation();
    void setupAbility();
    void hideNormalScreen();
    bool isMasked() const { return profileStatus == Unit2::NOT_GAINED; }

    void setupTouchListener();
    void onTouchBeganLayer(engine::Point location);
    void onTouchMovedLayer(engine::Point location);
    void onTouchEndedLayer();
    bool isTouched(int tag, engine::Point location) const;
    bool touchInsideOfTransformButton(engine::Point location) const;
    void openFullscreen();

    AssetToken token;
    engine::Ref<LayoutLoaderNode> rootNode;
    Unit unit;
    Unit2::GAINED_PROFILE_STATUS profileStatus = Unit2::NOT_GAINED;
    AbilityRow abilities;
    ProfileTabs tabs;

    Callback switchTransformationCallback;
    engine::Point touchStartLocation;
    bool isFullscreen = false;
    bool isTouching = false;
    bool closeOnTouchEnd = false;
};

}
