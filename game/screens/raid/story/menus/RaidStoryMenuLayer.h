#pragma once

#include "game/ui/menu/AbsMenuLayer.h"

namespace korvan {

class BlackCover;

// The stories of one section: those that were read, and the next. The first reading of one is reported to the server,
// which may pay for it.
class RaidStoryMenuLayer : public AbsMenuLayer {
public:
    using PlayedNovelCompletionCallback = std::function<void(const std::string& storyMasterId)>;

    static void getRequiredAssets(AssetNames& files);

    static engine::Ref<RaidStoryMenuLayer> create(
        const AssetToken& token, const std::string& chapterMasterId, const std::string& sectionMasterId)
    {
        return engine::create<RaidStoryMenuLayer>(token, chapterMasterId, sectionMasterId);
    }
    bool init(const AssetToken& token, const std::string& chapterMasterId, const std::string& sectionMasterId);

    // Runs after the first reading of a story, when its rewards have been announced.
    void setPlayedNovelCompletionCallback(PlayedNovelCompletionCallback callback) { onRead = std::move(callback); }

    // Not while a story plays.
    void dismiss() override;

    int getItemCount() override { return static_cast<int>(items.size()); }

private:
    using Lines = std::vector<std::string>;

    void initItems() override;
    void updateItemNode(int index, MenuItemNode* item) override;
    void onSelectedItem(int index, MenuItemNode* item) override;

    void playStory(const std::string& storyId);
    void sendRequest(const std::string& storyId);
    void showErrorMessage(const std::string& storyId);
    void announce(const Lines& rewards, Callback onShown);
    void finish(const std::string& readStoryId);

    std::string chapterId;
    std::string sectionId;
    PlayedNovelCompletionCallback onRead;
    BlackCover* cover = nullptr;
    bool isBusy = false;
};

}
