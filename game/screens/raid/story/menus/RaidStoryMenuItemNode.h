#pragma once

#include "game/ui/menu/rows/MenuItemNode.h"

namespace korvan {

// A row of the raids' story menus: a chapter, a section of one, or a story of a section. Its menu fills it with the
// update for its kind.
class RaidStoryMenuItemNode : public MenuItemNode {
public:
    struct Ids {
        std::string chapter;
        std::string section = {};
        std::string story = {};
    };

    static void getRequiredAssets(AssetNames& files);
    // The picture of the raid whose battles open the section.
    static void getRequiredContentAssets(AssetNames& files, const std::string& sectionMasterId);

    static engine::Ref<RaidStoryMenuItemNode> create(const AssetToken& token, const Ids& ids)
    {
        return engine::create<RaidStoryMenuItemNode>(token, ids);
    }
    bool init(const AssetToken& token, const Ids& ids);

    const std::string& getChapterMasterId() const { return ids.chapter; }
    const std::string& getSectionMasterId() const { return ids.section; }
    const std::string& getStoryMasterId() const { return ids.story; }

    void updateChapterContents();
    // A section opens after enough battles, and when nothing new is left in the one above it in the menu ("" for none).
    void updateSectionContents(const std::string& previousSectionId);
    void updateStoryContents(int position);

private:
    void showRequirement(const std::string& eventMasterId, int battles);

    Ids ids;
};

}
