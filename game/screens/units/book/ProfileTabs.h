#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"
#include "game/master/owned/Unit2.h"

#include <array>
#include <functional>

namespace korvan {

class FastScrollView;
class LayoutLoaderNode;
class UnitNode;
class UnitProfileProfileLayer;
class UnitProfileRowsLayer;
class UnitProfileStatusLayer;

// The right side of a page of the profile book: up to four tabs in one scroll view, with a row of buttons above them.
class ProfileTabs {
public:
    using Unit = std::shared_ptr<Unit2>;

    enum ACTIVE_TAB { PROFILE, STATUS, STORY, VOICE, TAB_COUNT };

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Unit& unit);

    // Without a page in the book, the unit has the status tab alone. A line calls `letGo` once its story or dialog has
    // closed.
    void build(LayoutLoaderNode& layout, const AssetToken& token, const Unit& unit, Unit2::GAINED_PROFILE_STATUS status,
        const std::function<void()>& letGo);

    bool has(ACTIVE_TAB tab) const { return hasButtons[tab]; }
    ACTIVE_TAB getActive() const { return activeTab; }
    UnitProfileStatusLayer& getStatus() const { return *statusLayer; }
    void select(ACTIVE_TAB tab);
    // False where no button is.
    bool selectAt(engine::Point location);

    // A finger comes down in the scroll view, and may hold a thumbnail or a line there.
    void press(engine::Point location);
    bool isHeld() const { return heldThumbnail || heldRows; }
    void cancel();
    // Opens what was held. False for nothing.
    bool release();

private:
    void placeButtons();

    LayoutLoaderNode* root = nullptr;
    FastScrollView* scrollView = nullptr;
    UnitProfileProfileLayer* profileLayer = nullptr;
    UnitProfileStatusLayer* statusLayer = nullptr;
    std::array<engine::Layer*, TAB_COUNT> tabs{}; // null where the unit has nothing to show
    std::array<bool, TAB_COUNT> hasButtons{};
    ACTIVE_TAB activeTab = STATUS;
    UnitNode* heldThumbnail = nullptr;
    UnitProfileRowsLayer* heldRows = nullptr;
};

}
