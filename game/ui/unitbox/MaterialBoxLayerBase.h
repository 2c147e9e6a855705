#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/unitbox/OwnedUnitGrid.h"

#include <map>

namespace korvan {

// The grid of the player's stacks of material, one thumbnail a stack. Where stacks can be chosen from, a tap takes one
// piece and opens a plus and a minus under the thumbnail, with a curtain over the rest, until the finger comes down
// elsewhere. A unit here stands for its whole stack, and is known by its kind.
class MaterialBoxLayerBase : public OwnedUnitGrid {
public:
    using Quantities = std::vector<std::pair<Unit, int>>;
    using Callback = std::function<void()>;

    static void getRequiredAssets(AssetNames& files);

    // The next list opens at its top instead of where the last one was left.
    static void resetPrevScrollPos() { lastScrollPosition = 0; }

    bool init(const AssetToken& assets, FastScrollView* view, Units units);

    // What the screen around it decides

    // For a tap where nothing can be chosen.
    void setOnUnitPressed(PressCallback callback) { onUnitPressed = std::move(callback); }
    // A piece was added or taken away.
    void setOnCountPressed(PressCallback callback) { onCountPressed = std::move(callback); }
    // Around the scrolling that brings the plus and minus into view, which no finger may disturb.
    void setWillAutoScrollCallback(Callback callback) { willAutoScrollCallback = std::move(callback); }
    void setDidAutoScrollCallback(Callback callback) { didAutoScrollCallback = std::move(callback); }

    // What is chosen. All counts are in pieces.

    int getCheckCount() const;
    void checkUnit(const Unit& unit);
    void uncheckUnit(const Unit& unit);
    // Also brings the limit back to ten.
    void clearCheck();
    // A unit that is listed twice counts twice.
    void setCheckedUnits(const Units& units);
    // Ordered by element, race and kind.
    Quantities getCheckedUnits();
    // How many more of the stack could be chosen.
    int calcurateRestCount(const Unit& unit) const;

    // Closes the plus and minus.
    void resetCurrentIndex();
    bool getVisibleCurtain() const { return curtain->isVisible(); }

    // Shown or not; null for a stack that isn't listed.
    Unit findUnitByUnitMasterId(const std::string& id) const;

    engine::Ref<engine::Node> getItem(engine::Node* reused, int index) override;
    int getColumnCount() override { return 6; }

protected:
    MaterialBoxLayerBase()
        : OwnedUnitGrid(lastScrollPosition)
    {
    }

    virtual bool shouldShowGrayout(const Unit&) { return false; }
    // Whether one more piece is the last that is of use: then a tap takes it and opens nothing.
    virtual bool isNextEnhanceOverflow(const Unit&) { return false; }

    Units readOwnedUnits() const override;
    // Of pieces that have been used up since, or that may no longer be chosen as favourites.
    void dropLostChecks();

private:
    static constexpr int NONE = -1;
    static constexpr int CLOSED_UNDER_FINGER = -2; // by the plus or minus: lifting it taps nothing that lies below
    static inline float lastScrollPosition = 0;

    void addCurtain();
    void setVisibleCurtain(bool visible);
    void followWindowWithCurtain();

    void onTapped(engine::Point location);

    void openSelector(int index);
    void showSelector(UnitNode& cell, const Unit& unit);
    void removeSelector();
    void revealSelector(const engine::Rect& selector);
    void enableSelector();
    void closeSelector(int nextIndex);
    bool isOnSelector(engine::Point location) const;
    bool isOnButton(engine::Point location) const;
    void addPiece(const Unit& unit);
    void step(bool up);

    bool isVeiledFavorite(const Unit& unit) const;
    int getAddableCount(const Unit& unit);
    int getQuantity(const Unit& unit) const;
    void reportCheckCount() const;

    PressCallback onUnitPressed;
    PressCallback onCountPressed;
    Callback willAutoScrollCallback;
    Callback didAutoScrollCallback;
    std::map<std::string, int> quantities; // by kind
    int currentIndex = NONE; // whose plus and minus are open
    engine::Ref<UnitNode> openCell; // the thumbnail that has them
    engine::Ref<engine::Sprite> curtain;
};

}
