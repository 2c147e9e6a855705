#pragma once

#include "game/ui/scroll/ScrollMemory.h"
#include "game/ui/unitbox/UnitThumbnailGrid.h"

namespace korvan {

// What the grids of single units and of stacks of material share. Units can be chosen from them, a long press opens
// a unit's details, and the next grid of the kind opens where the player has left this one. Whatever a grid shows of
// the player's rows, it reads them at each entry and whenever they have been fetched anew.
class OwnedUnitGrid : public UnitThumbnailGrid {
public:
    using PressCallback = std::function<void(Unit, bool isChosen)>;

    static constexpr int DEFAULT_MAX_CHECKABLE = 10;

    static void getRequiredAssets(AssetNames& files);

    void onEnter() override;
    void onExit() override;

    // What the screen around it decides

    // True keeps the unit's details from opening.
    void setOnUnitLongPressed(std::function<bool(Unit)> callback) { onUnitLongPressed = std::move(callback); }
    // Where the units come from when the list reloads; else from what the player owns.
    void setCalcBaseUnitsCallback(std::function<Units()> callback) { calcBaseUnitsCallback = std::move(callback); }
    bool getShouldUpdateOnEnter() const { return shouldUpdateOnEnter; }
    void setShouldUpdateOnEnter(bool reload) { shouldUpdateOnEnter = reload; }
    // For a grid that has been read anew while it was open. Units that were chosen may have gone.
    void setOnRenewed(std::function<void()> callback) { onRenewed = std::move(callback); }
    bool getTouchEnabledForWhile() const { return touchEnabledForWhile; }
    void setTouchEnabledForWhile(bool enable) { touchEnabledForWhile = enable; }
    void setGrayoutWithFavorite(bool gray) { grayoutWithFavorite = gray; }

    bool getCheckable() const { return checkable; }
    void setCheckable(bool enable) { checkable = enable; }
    int getMaxCheckable() const { return maxCheckable; }
    void setMaxCheckable(int count) { maxCheckable = count; }

protected:
    // `lastScrollPosition` is what the grids of one kind share.
    explicit OwnedUnitGrid(float& lastScrollPosition)
        : scrollMemory(lastScrollPosition)
    {
    }

    // Fills the grid and lays it into the view, at its top. What follows the last row has `bottomOffset` for itself.
    void build(const AssetToken& assets, FastScrollView* view, Units units, float bottomOffset);

    // What the list shows when it reloads.
    Units calcBaseUnits() const { return calcBaseUnitsCallback ? calcBaseUnitsCallback() : readOwnedUnits(); }
    virtual Units readOwnedUnits() const = 0;
    // Brings the grid in line with the player's rows.
    virtual void readAgain() = 0;
    bool showDetails(int index);

    bool checkable = false;
    bool grayoutWithFavorite = false;
    int maxCheckable = DEFAULT_MAX_CHECKABLE;

private:
    void renew();

    std::function<bool(Unit)> onUnitLongPressed;
    std::function<void()> onRenewed;
    std::function<Units()> calcBaseUnitsCallback;
    bool shouldUpdateOnEnter = false;
    bool touchEnabledForWhile = true;
    ScrollMemory scrollMemory;
};

}
