#pragma once

#include "game/ui/menu/AbsMenuLayer.h"

namespace korvan {

class SectionMaster;

// The list of the side stories that are open. MainStoryManager notes the one whose quests are on show, so that a battle
// leads back to both lists.
class SubStoryMenuLayer : public AbsMenuLayer {
public:
    static engine::Ref<SubStoryMenuLayer> create(const AssetToken& token)
    {
        return engine::create<SubStoryMenuLayer>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

    int getItemCount() override { return static_cast<int>(sideStories.size()); }

    // Shows the quests of one; of none, when it isn't listed.
    void openSection(const std::string& sectionId, bool isAnimated = true);

private:
    void initItems() override;
    void updateImageItemNode(int index, MenuItemImageNode* item) override;
    void onSelectedImageItem(int index, MenuItemImageNode* item) override;

    std::vector<std::shared_ptr<SectionMaster>> sideStories;
};

}
