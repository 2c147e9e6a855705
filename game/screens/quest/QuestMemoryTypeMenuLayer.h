#pragma once

#include "game/ui/menu/AbsMenuLayer.h"

namespace korvan {

class SectionBannerMenuLayer;

// The kinds of past events, each with a menu of its own.
class QuestMemoryTypeMenuLayer : public AbsMenuLayer {
public:
    static engine::Ref<QuestMemoryTypeMenuLayer> create(const AssetToken& token)
    {
        return engine::create<QuestMemoryTypeMenuLayer>(token);
    }
    // With those of the menus that it opens.
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

    int getItemCount() override { return static_cast<int>(typeNames.size()); }

    engine::Ref<SectionBannerMenuLayer> openMemories(int typeIndex, bool isAnimated = true);

private:
    void updateSimpleItemNode(int index, MenuItemSimpleNode* row) override { row->setMessage(typeNames[index]); }
    void onSelectedSimpleItem(int index, MenuItemSimpleNode* row) override;

    std::vector<std::string> typeNames;
};

}
