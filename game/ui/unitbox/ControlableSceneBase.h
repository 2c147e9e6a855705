#pragma once

#include "engine/controls/Control.h"
#include "engine/text/Label.h"
#include "game/app/SceneBase.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/userdata/settings/UnitBoxSortType.h"

#include <map>

namespace korvan {

class MaterialBoxControlable;
class UnitBoxControlable;

// The base of the screens with a tab of units and a tab of materials, each with its list, its button for sorting and
// filtering, and a badge that counts what is selected. The subclass fills the two sides from its layout, and then
// switches to the first tab.
class ControlableSceneBase : public SceneBase {
public:
    enum class Tab { None, Units, Materials };
    using CountCallback = std::function<void(int count)>;

    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& assets);

    void onSwitchTab(Tab tab, bool playSound);
    void onControlPressed();
    void onMaterialControlPressed();

    void updateSortLabel(UnitBoxSortType type);
    void updateFilterLabel(bool filtered, bool isMaterial);
    void updateBadgeVisible();

    const CountCallback& getSelectedUnitCountCallback() const { return unitSide.selectedCountCallback; }
    const CountCallback& getSelectedMaterialCountCallback() const { return materialSide.selectedCountCallback; }
    engine::Node* getActiveUnitTabSprite() const { return unitSide.activeTab.sprite; }
    engine::Node* getActiveMaterialTabSprite() const { return materialSide.activeTab.sprite; }
    engine::Node* getNegativeUnitTabSprite() const { return unitSide.negativeTab.sprite; }
    engine::Node* getNegativeMaterialTabSprite() const { return materialSide.negativeTab.sprite; }

protected:
    struct TabLook {
        engine::Node* sprite = nullptr;
        std::map<int, engine::Node*> badges; // by the number that they show, 1 to 10
    };

    // The nodes of one tab, all of them somewhere in this scene. What a screen doesn't have stays null.
    struct Side {
        TabLook activeTab;
        TabLook negativeTab; // while the other tab is selected
        engine::Control* controlButton = nullptr;
        engine::Label* filterLabel = nullptr;
        FastScrollView* scrollView = nullptr;
        VerticalScrollBar* scrollBar = nullptr;
        std::vector<engine::Node*> sideNodes; // anything else that is shown only on this tab
        CountCallback selectedCountCallback;
        int selectedCount = 0;

        void show(bool isSelected);
        void showBadge();
        bool isTabAt(engine::Point location) const;
    };

    // Where a layout has the nodes of one tab.
    struct SideTags {
        int list; // a scroll view and its bar
        int controlButton;
        int filterLabel;
        int activeTab;
        int negativeTab;
        std::vector<int> others;
        // Of the number 1; the higher numbers count down from there.
        int activeBadge = engine::Node::NO_TAG;
        int negativeBadge = engine::Node::NO_TAG;
    };

    void setUpUnitSide(LayoutLoaderNode& layout, const SideTags& tags, int sortLabel);
    void setUpMaterialSide(LayoutLoaderNode& layout, const SideTags& tags);

    Side unitSide;
    Side materialSide;
    engine::Label* unitSortLabel = nullptr;
    UnitBoxControlable* unitBoxControlable = nullptr;
    MaterialBoxControlable* materialBoxControlable = nullptr;
    std::function<void(Tab)> tabSwitchedCallback;
    Tab currentTab = Tab::None;

private:
    void setUp(Side& side, LayoutLoaderNode& layout, const SideTags& tags);
    bool touchTab(engine::Point location);
};

}
