/*
 * Sets up the menu row of a side story: create() builds it and hides the schedule label, and the
 * fallback picture comes from one constant.
 */
#pragma once

#include "game/ui/menu/rows/MenuItemQuestImageNode.h"

namespace korvan {

// The row of a side story: a picture without times, keys or locks.
class SideStoryItemNode : public MenuItemQuestImageNode {
public:
    static engine::Ref<SideStoryItemNode> create(const AssetToken& token, const Section& section)
    {
        auto row = engine::create<SideStoryItemNode>(token, section);
        row->setScheduleLabelVisible(false);
        return row;
    }

    // Lists the same path that getDefaultImagePath() returns, so another fallback needs a change
    // to DEFAULT_IMAGE alone.
    static void getRequiredAssets(AssetNames& files)
    {
        MenuItemQuestImageNode::getRequiredAssets(files);
        files.insert(Resources::getPath(DEFAULT_IMAGE));
    }

    std::string getDefaultImagePath() const override { return Resources::getPath(DEFAULT_IMAGE); }

private:
    static constexpr auto DEFAULT_IMAGE = Resources::Image::SectionDefaultTenseikourin;
};

}
