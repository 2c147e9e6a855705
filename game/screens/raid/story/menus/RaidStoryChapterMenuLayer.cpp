/*
 * Fills the menu with one row for each open side chapter and hands the id of a tapped one to the
 * callback. The rows get only a chapter id, so they must be filled with the chapter update, not
 * with that for sections or stories.
 */
#include "game/screens/raid/story/menus/RaidStoryChapterMenuLayer.h"

#include "game/master/raids/story/RaidStoryChapterMaster.h"
#include "game/screens/raid/story/mainChapter.h"
#include "game/screens/raid/story/menus/RaidStoryMenuItemNode.h"

namespace korvan {

bool RaidStoryChapterMenuLayer::init(const AssetToken& granted, const std::string& title)
{
    if (!AbsMenuLayer::init(granted))
        return false;
    visibleRaidStory(true, title);
    return true;
}

void RaidStoryChapterMenuLayer::initItems()
{
    for (const auto& chapter : RaidStoryChapterMaster::getAll()) {
        // The main chapter is left out here because it has its own button on the tower.
        if (chapter->isOpen() && !isMainChapter(chapter->getId()))
            items.push_back(RaidStoryMenuItemNode::create(token, { chapter->getId() }));
    }
}

void RaidStoryChapterMenuLayer::updateItemNode(int, MenuItemNode* item)
{
    static_cast<RaidStoryMenuItemNode*>(item)->updateChapterContents();
}

void RaidStoryChapterMenuLayer::onSelectedItem(int, MenuItemNode* item)
{
    onSelected(static_cast<RaidStoryMenuItemNode*>(item)->getChapterMasterId());
}

}
