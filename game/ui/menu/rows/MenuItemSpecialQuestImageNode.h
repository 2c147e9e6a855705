/*
 * Swaps in its own default picture for a quest image row, and names that picture among the assets
 * to load, so that both places draw on one constant.
 */
#pragma once

#include "game/ui/menu/rows/MenuItemQuestImageNode.h"

namespace korvan {

// The row of a section of special quests.
class MenuItemSpecialQuestImageNode : public MenuItemQuestImageNode {
public:
    static engine::Ref<MenuItemSpecialQuestImageNode> create(const AssetToken& token, Section section)
    {
        return engine::create<MenuItemSpecialQuestImageNode>(token, std::move(section));
    }

    static void getRequiredAssets(AssetNames& files)
    {
        // Static functions aren't virtual, so the base's assets must be asked for explicitly.
        MenuItemQuestImageNode::getRequiredAssets(files);
        files.insert(Resources::getPath(DEFAULT_IMAGE));
    }

    std::string getDefaultImagePath() const override { return Resources::getPath(DEFAULT_IMAGE); }

private:
    static constexpr auto DEFAULT_IMAGE = Resources::Image::SectionDefaultSpecial;
};

}
