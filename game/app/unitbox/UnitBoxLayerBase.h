#pragma once

#include "game/app/unitbox/ScrollMemory.h"
#include "game/app/unitbox/UnitBoxSortType.h"
#include "game/assets/AssetToken.h"
#include "game/ui/grid/GridViewLayer.h"

#include <memory>
#include <set>

namespace korvan {

class Unit2;
class UnitNode;

// The grid of thumbnails behind every list of owned units. A tap reports a unit or, where units can be checked, ticks
// it; the numbers on the ticks follow their order. A long press opens the unit's details. Veiled units can't be chosen.
class UnitBoxLayerBase : public GridViewLayer<std::shared_ptr<Unit2>> {
public:
    using Unit = std::shared_ptr<Unit2>;
    using Units = std::vector<Unit>;
    // False after a tick was taken away, or refused because the limit is reached.
    using PressCallback = std::function<void(Unit, bool isChosen)>;
    using UnitCallback = std::function<void(Unit)>;

    static constexpr int DEFAULT_MAX_CHECKABLE = 10;

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Units& units);

    // The next list opens at its top instead of where the last one was left.
    static void resetPrevScrollPos() { lastScrollPosition = 0; }

    bool init(const AssetToken& assets, FastScrollView* view, Units units);
    void onEnter() override;
    void onExit() override;

    // What the screen around it decides

    void setOnUnitPressed(PressCallback callback) { onUnitPressed = std::move(callback); }
    void setOnGrayUnitPressed(UnitCallback callback) { onGrayUnitPressed = std::move(callback); }
    void setOnTransparentUnitPressed(UnitCallback callback) { onTransparentUnitPressed = std::move(callback); }
    // True keeps the unit's details from opening.
    void setOnUnitLongPressed(std::function<bool(Unit)> callback) { onUnitLongPressed = std::move(callback); }
    // Where the units come from when the list reloads; else from the player's box.
    void setCalcBaseUnitsCallback(std::function<Units()> callback) { calcBaseUnitsCallback = std::move(callback); }
    bool getShouldUpdateOnEnter() const { return shouldUpdateOnEnter; }
    void setShouldUpdateOnEnter(bool reload) { shouldUpdateOnEnter = reload; }
    bool getTouchEnabledForWhile() const { return touchEnabledForWhile; }
    void setTouchEnabledForWhile(bool enable) { touchEnabledForWhile = enable; }

    void setGrayoutWithParty(bool gray) { grayoutWithParty = gray; }
    void setGrayoutWithFavorite(bool gray) { grayoutWithFavorite = gray; }
    void setGrayoutWithLevelMax(bool gray) { grayoutWithLevelMax = gray; }
    void setVisibleMultiSkillIconWithExistMultiSkill(bool show) { showsMultiSkillIcons = show; }
    bool getVisibleMultiSkillIconWithExistMultiSkill() const { return showsMultiSkillIcons; }

    // A node of the screen's own ahead of the units, or none. Its test gets every tap first; true uses the tap up.
    void setExtraFirstNode(engine::Ref<engine::Node> node);
    void setCheckExtraNodePressed(std::function<bool(engine::Point, engine::Node*)> test);

    // Ticks: UnitBoxChecks.cpp

    bool getCheckable() const { return checkable; }
    void setCheckable(bool enable) { checkable = enable; }
    int getMaxCheckable() const { return maxCheckable; }
    void setMaxCheckable(int count) { maxCheckable = count; }
    int getCheckCount() const { return static_cast<int>(checkedUnitIds.size()); }
    void checkUnit(const Unit& unit);
    void uncheckUnit(const Unit& unit);
    // Also brings the limit back to ten.
    void clearCheck();
    void setCheckedUnits(const Units& units);
    // In the order of their ticks.
    Units getCheckedUnits();

    // Null for a unit that isn't listed.
    Unit findUnitByIndex(int index) const;
    virtual Unit findUnitByUnitId(const std::string& id) const;

    engine::Ref<engine::Node> getItem(engine::Node* reused, int index) override;
    float getItemWidth() override { return 125; }
    float getItemHeight() override { return 125; }
    int getColumnCount() override { return 6; }

protected:
    // Sets every mark that a thumbnail may carry, since it showed another unit a moment ago.
    virtual void updateEachNodeVisibility(int index, UnitNode* node, const Unit& unit);
    virtual bool shouldShowGrayout(int index, const Unit& unit);
    virtual bool shouldShowTransparent(const Unit&) { return false; }
    virtual void updateNodeLabel(UnitNode* node, const Unit& unit) = 0;

    // What the list shows when it reloads.
    Units calcBaseUnits() const;
    // Ticks of units that have left the player's box since.
    void dropLostChecks();
    bool isInDeck(const Unit& unit) const;

    AssetToken token;
    bool grayoutWithCannotWakeupAbility = false;
    bool grayoutWithCannotMultiEvolve = false;

private:
    static inline float lastScrollPosition = 0;

    void onTapped(engine::Point location);
    void tapVeiledUnit(const Unit& unit);
    void tapUnit(const Unit& unit);
    bool showDetails(int index);
    bool isChecked(const Unit& unit) const;
    void reportCheckCount() const;
    void readDecks();

    PressCallback onUnitPressed;
    UnitCallback onGrayUnitPressed;
    UnitCallback onTransparentUnitPressed;
    std::function<bool(Unit)> onUnitLongPressed;
    std::function<bool(engine::Point, engine::Node*)> checkExtraNodePressed;
    std::function<Units()> calcBaseUnitsCallback;
    bool checkable = false;
    bool shouldUpdateOnEnter = false;
    bool touchEnabledForWhile = true;
    bool grayoutWithParty = false;
    bool grayoutWithFavorite = false;
    bool grayoutWithLevelMax = false;
    bool showsMultiSkillIcons = false;
    int maxCheckable = DEFAULT_MAX_CHECKABLE;
    std::vector<std::string> checkedUnitIds; // in the order of their ticks
    std::set<std::string> unitIdsInDecks;
    ScrollMemory scrollMemory{ lastScrollPosition };
};

}
