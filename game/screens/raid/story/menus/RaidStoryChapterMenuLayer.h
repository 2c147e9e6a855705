/*
 * Declares a menu whose rows each stand for one chapter and whose taps all end in a single
 * callback.
 */
#pragma once

#include "game/ui/menu/AbsMenuLayer.h"

namespace korvan {

// The side chapters of the raids' story that are open. A tap hands on the chapter's id.
class RaidStoryChapterMenuLayer : public AbsMenuLayer {
public:
    using SelectedItemCallback = std::function<void(const std::string& chapterMasterId)>;

    static engine::Ref<RaidStoryChapterMenuLayer> create(const AssetToken& token, const std::string& title)
    {
        return engine::create<RaidStoryChapterMenuLayer>(token, title);
    }
    bool init(const AssetToken& token, const std::string& title);

    // To be set before the player can tap a row, as calling an empty std::function throws.
    void setSelectedItemCallback(SelectedItemCallback callback) { onSelected = std::move(callback); }

    // Follows the rows themselves, so chapters that initItems passes over are not counted.
    int getItemCount() override { return static_cast<int>(items.size()); }

private:
    void initItems() override;
    void updateItemNode(int index, MenuItemNode* item) override;
    void onSelectedItem(int index, MenuItemNode* item) override;

    SelectedItemCallback onSelected;
};

}
