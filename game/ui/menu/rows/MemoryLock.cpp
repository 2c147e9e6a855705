/*
 * Writes into a row's frame how many memories a section asks for, and decides whether the player
 * still has too few. update prepares the icon and the count, then shows or hides all three parts
 * by that decision and returns it.
 */
#include "game/ui/menu/rows/MemoryLock.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/Resources.h"
#include "game/base/StringResource.h"
#include "game/master/story/SectionMaster.h"
#include "game/ui/UIUtil.h"
#include "game/ui/ZOrder.h"
#include "game/userdata/UserData.h"

namespace korvan {

namespace {
constexpr auto ICON = Resources::Image::WorldMemory112;
constexpr int ICON_TAG = 19;
}

void MemoryLock::getRequiredAssets(AssetNames& files)
{
    files.insert(Resources::getPath(ICON));
}

bool MemoryLock::update(LayoutLoaderNode& frame, const AssetToken& token, const SectionMaster* section) const
{
    // Later updates of the same frame find the icon by its tag and don't add a second.
    if (engine::Node* holder = frame.child(iconHolderTag); !holder->getChildByTag(ICON_TAG))
        UIUtil::fixScaleToNode(
            holder, AssetFileUtils::getSprite(token, Resources::getPath(ICON)), ZOrder::TOP, ICON_TAG);
    if (section)
        frame.write(countTag, tableText("loginbonus_label", section->getRequiredKioku()));

    // Having just enough unlocks: of 30 required, 29 is locked and 30 is open.
    bool isLocked = section && UserData::getInstance()->getKioku() < section->getRequiredKioku();
    setVisible(frame, isLocked);
    return isLocked;
}

void MemoryLock::setVisible(LayoutLoaderNode& frame, bool visible) const
{
    frame.setChildrenVisible({ baseTag, iconHolderTag, countTag }, visible);
}

}
