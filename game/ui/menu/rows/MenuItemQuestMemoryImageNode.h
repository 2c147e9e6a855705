#pragma once

#include "game/ui/menu/rows/MenuItemSpecialQuestImageNode.h"

namespace korvan {

// The row of a past event's section, which is played again from memory: a picture without times, keys or locks.
class MenuItemQuestMemoryImageNode : public MenuItemSpecialQuestImageNode {
public:
    static engine::Ref<MenuItemQuestMemoryImageNode> create(const AssetToken& token, Section section)
    {
        return engine::create<MenuItemQuestMemoryImageNode>(token, std::move(section));
    }

    void show()
    {
        if (!beginFilling())
            return;
        displayQuestOpenSectionItem(QUEST_OPEN_STATUS_CLOSED);
        showKiokuLockSprites(false);
        setScheduleString("");
    }
};

}
