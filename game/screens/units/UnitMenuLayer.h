#pragma once

#include "game/screens/units/menu/UnitSubMenuLayer.h"

namespace korvan {

// The unit lab: everything that a player can do with units. What isn't open yet tells when it will be. Selling and
// browsing ask for units or artifacts in a second menu beside it.
class UnitMenuLayer : public AbsMenuLayer {
public:
    enum MENU_ITEM { DECK, ENHANCE, EVOLVE, ABILITY, SELL, LIST, MULTI_EVOLVE, RENTAL_UNIT };

    static engine::Ref<UnitMenuLayer> create(const AssetToken& token) { return engine::create<UnitMenuLayer>(token); }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

    // In the scene, for lessons to point at.
    engine::Rect getBoundingBox(MENU_ITEM kind) const;

    int getItemCount() override { return static_cast<int>(kinds.size()); }

    static std::vector<UnitSubMenuItem> getSellSubMenuItems();
    static std::vector<UnitSubMenuItem> getListSubMenuItems();

private:
    struct Row;
    static const Row ROWS[];

    static bool isUnlocked(MENU_ITEM kind);

    void updateSimpleItemNode(int index, MenuItemSimpleNode* item) override;
    void onSelectedSimpleItem(int index, MenuItemSimpleNode* item) override;
    float getStepAside() const override { return 32; }

    void openRentalUnits();
    void openSellMenu();
    void openListMenu();
    void openSubMenu(Resources::Image title, std::vector<UnitSubMenuItem> entries);

    std::vector<MENU_ITEM> kinds; // in the order of display
};

}
