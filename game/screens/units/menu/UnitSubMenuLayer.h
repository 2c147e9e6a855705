/*
 * Describes a menu whose rows are plain data, a title and an action each, so that one class serves
 * several short menus.
 */
#pragma once

#include "game/ui/menu/AbsMenuLayer.h"

namespace korvan {

struct UnitSubMenuItem {
    std::string title;
    // Called without a test, so it has to be set: calling an empty std::function throws.
    std::function<void()> action;
};

// A short menu of the unit lab.
class UnitSubMenuLayer : public AbsMenuLayer {
public:
    static engine::Ref<UnitSubMenuLayer> create(const AssetToken& token, Resources::Image title)
    {
        return engine::create<UnitSubMenuLayer>(token, title);
    }
    bool init(const AssetToken& token, Resources::Image title);

    // Replaces all entries. Until it is called the menu has no rows.
    void setMenuItems(std::vector<UnitSubMenuItem> entries) { menuItems = std::move(entries); }

    int getItemCount() override { return static_cast<int>(menuItems.size()); }

private:
    void updateSimpleItemNode(int index, MenuItemSimpleNode* item) override;
    void onSelectedSimpleItem(int index, MenuItemSimpleNode* item) override;

    std::vector<UnitSubMenuItem> menuItems;
};

}
