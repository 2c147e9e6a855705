#pragma once

#include "game/screens/quest/QuestSectionMenuBaseLayer.h"

namespace korvan {

// The sections of any chapter as plain rows, under the title of the side stories. The story's own side stories have
// pictures and a menu of their own, SubStoryMenuLayer; nothing opens this one yet.
class SideStorySectionMenuLayer : public QuestSectionMenuBaseLayer {
public:
    static engine::Ref<SideStorySectionMenuLayer> create(const AssetToken& token,
        const std::shared_ptr<ScenarioMaster>& scenario, const std::shared_ptr<ChapterMaster>& chapter)
    {
        return engine::create<SideStorySectionMenuLayer>(token, scenario, chapter);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, const std::shared_ptr<ScenarioMaster>& scenario,
        const std::shared_ptr<ChapterMaster>& chapter);

private:
    void updateSimpleItemNode(int index, MenuItemSimpleNode* row) override;
    void onSelectedSimpleItem(int index, MenuItemSimpleNode* row) override;
};

}
