#pragma once

#include "game/ui/menu/AbsMenuLayer.h"

namespace korvan {

// The sections of one chapter of the raids' story. On its left stands the raid whose battles open them. The first visit
// after the player's first battle is a lesson.
class RaidStorySectionMenuLayer : public AbsMenuLayer {
public:
    using PlayedNovelCompletionCallback = std::function<void(const std::string& storyMasterId)>;

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const std::string& chapterMasterId);

    static engine::Ref<RaidStorySectionMenuLayer> create(const AssetToken& token, const std::string& chapterMasterId)
    {
        return engine::create<RaidStorySectionMenuLayer>(token, chapterMasterId);
    }
    bool init(const AssetToken& token, const std::string& chapterMasterId);

    // Runs after the first reading of a story.
    void setPlayedNovelCompletionCallback(PlayedNovelCompletionCallback callback) { onRead = std::move(callback); }

    // Not during the lesson.
    void dismiss() override;
    // At once, with the list of stories that may lie over it.
    void remove();

    int getItemCount() override { return static_cast<int>(items.size()); }

private:
    void initLeftMenu();
    void startTutorial();
    void initItems() override;
    void updateItemNode(int index, MenuItemNode* item) override;
    void onSelectedItem(int index, MenuItemNode* item) override;

    std::string chapterId;
    PlayedNovelCompletionCallback onRead;
    engine::WeakRef<AbsMenuLayer> storyMenu;
    bool isTeaching = false;
};

}
