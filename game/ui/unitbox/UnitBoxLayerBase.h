#pragma once

#include "game/ui/unitbox/OwnedUnitGrid.h"
#include "game/userdata/settings/UnitBoxSortType.h"

#include <set>

namespace korvan {

class UnitNode;

// The grid of thumbnails behind every list of owned units. A tap reports a unit or, where units can be checked, ticks
// it or takes its tick away; the numbers on the ticks follow their order. Veiled units can't be chosen.
class UnitBoxLayerBase : public OwnedUnitGrid {
public:
    using UnitCallback = std::function<void(Unit)>;

    // With the voices of the units.
    static void getRequiredContentAssets(AssetNames& files, const Units& units);

    // The next list opens at its top instead of where the last one was left.
    static void resetPrevScrollPos() { lastScrollPosition = 0; }

    bool init(const AssetToken& assets, FastScrollView* view, Units units);

    // What the screen around it decides

    // For a tap on a unit. It isn't chosen when it has just lost its tick, or when no more can be ticked.
    void setOnUnitPressed(PressCallback callback) { onUnitPressed = std::move(callback); }
    void setOnGrayUnitPressed(UnitCallback callback) { onGrayUnitPressed = std::move(callback); }
    void setOnTransparentUnitPressed(UnitCallback callback) { onTransparentUnitPressed = std::move(callback); }
    void setGrayoutWithParty(bool gray) { grayoutWithParty = gray; }
    void setGrayoutWithLevelMax(bool gray) { grayoutWithLevelMax = gray; }
    void setVisibleMultiSkillIconWithExistMultiSkill(bool show) { showsMultiSkillIcons = show; }
    bool getVisibleMultiSkillIconWithExistMultiSkill() const { return showsMultiSkillIcons; }

    // A node of the screen's own ahead of the units, or none. Its test gets every tap first; true uses the tap up.
    void setExtraFirstNode(engine::Ref<engine::Node> node);
    void setCheckExtraNodePressed(std::function<bool(engine::Point, engine::Node*)> test);

    // Ticks

    int getCheckCount() const { return static_cast<int>(checkedUnitIds.size()); }
    void checkUnit(const Unit& unit);
    void uncheckUnit(const Unit& unit);
    // Also brings the limit back to ten.
    void clearCheck();
    void setCheckedUnits(const Units& units);
    // In the order of their ticks.
    Units getCheckedUnits();

    // Shown or not; null for a unit that isn't listed.
    Unit findUnitByUnitId(const std::string& id) const;

    engine::Ref<engine::Node> getItem(engine::Node* reused, int index) override;
    int getColumnCount() override { return 6; }

protected:
    UnitBoxLayerBase()
        : OwnedUnitGrid(lastScrollPosition)
    {
    }

    // Sets every mark that a thumbnail may carry, since it showed another unit a moment ago.
    virtual void updateEachNodeVisibility(int index, UnitNode* node, const Unit& unit);
    virtual bool shouldShowGrayout(int index, const Unit& unit);
    virtual bool shouldShowTransparent(const Unit&) { return false; }
    virtual void updateNodeLabel(UnitNode* node, const Unit& unit) = 0;

    Units readOwnedUnits() const override;
    void readAgain() override { readDecks(); }
    // Ticks of units that have left the player's box since, or that may no longer be chosen as favourites.
    void dropLostChecks();
    bool isInDeck(const Unit& unit) const;

    bool grayoutWithCannotWakeupAbility = false;
    bool grayoutWithCannotMultiEvolve = false;

private:
    static inline float lastScrollPosition = 0;

    void onTapped(engine::Point location);
    void tapVeiledUnit(const Unit& unit);
    void tapUnit(const Unit& unit);
    bool isChecked(const Unit& unit) const;
    void reportCheckCount() const;
    void readDecks();

    PressCallback onUnitPressed;
    UnitCallback onGrayUnitPressed;
    UnitCallback onTransparentUnitPressed;
    std::function<bool(engine::Point, engine::Node*)> checkExtraNodePressed;
    bool grayoutWithParty = false;
    bool grayoutWithLevelMax = false;
    bool showsMultiSkillIcons = false;
    std::vector<std::string> checkedUnitIds; // in the order of their ticks
    std::set<std::string> unitIdsInDecks;
};

}
