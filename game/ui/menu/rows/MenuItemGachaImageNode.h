#pragma once

#include "game/ui/menu/rows/MenuItemImageNode.h"

namespace korvan {

class Gacha2;

// The picture row of a gacha, marked as new until the player has seen it.
class MenuItemGachaImageNode : public MenuItemImageNode {
public:
    static engine::Ref<MenuItemGachaImageNode> create(const AssetToken& token)
    {
        return engine::create<MenuItemGachaImageNode>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

    void show(const std::shared_ptr<Gacha2>& gacha);
    void setGachaLimitString(const std::shared_ptr<Gacha2>& gacha);

    std::string getDefaultImagePath() const override;
};

}
