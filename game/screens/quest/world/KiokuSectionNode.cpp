/*
 * Builds one entry in the list of memories and decides what a tap on it does. init() picks the
 * button by whether the section is cleared, and showLock() then shows the price and the lock for
 * as long as the player has not opened the section. press() either passes the tap on at once or
 * first runs the unlocking, which repaints the lock and, on success, ends in the same callback.
 */
#include "game/screens/quest/world/KiokuSectionNode.h"

#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/master/story/SectionMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/quest/world/unlockWithKioku.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/UserData.h"
#include "game/userdata/quests/SectionUtil.h"
#include "game/userdata/quests/UnlockSection.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { OPEN = 1, CLEARED, KEEP_OUT, TITLE, MEMORY_BADGE, MEMORY_COUNT, LOCK };

constexpr char LAYOUT[] = "ui/quest/memory_section.textures/memory_section.json.txt";

}

void KiokuSectionNode::getRequiredAssets(AssetNames& files)
{
    files.insert(LAYOUT);
    addAssets(files, Resources::Image::WorldMemory38);
    getUnlockAssets(files);
}

bool KiokuSectionNode::init(const AssetToken& newToken, const Section& newSection, const Callback& callback)
{
    if (!SectionBaseNode::init(newToken, newSection, LAYOUT, TITLE))
        return false;
    onSelected = callback;
    showRequiredKioku(MEMORY_BADGE, MEMORY_COUNT);

    const bool isCleared = SectionUtil::isCleared(section);
    // The choice between the two buttons is made once, here, so just the visible one gets a
    // handler.
    root->child(isCleared ? OPEN : CLEARED)->setVisible(false);
    auto* button = root->child<Button>(isCleared ? CLEARED : OPEN);
    button->setEnabled(!SectionUtil::isLocked(section));
    button->addTapHandler([this] { press(); });
    root->child(KEEP_OUT)->setVisible(SectionUtil::isLocked(section));
    showLock();
    return true;
}

void KiokuSectionNode::showLock()
{
    root->setChildrenVisible({ MEMORY_BADGE, MEMORY_COUNT }, !isOpened());
    // A section can be closed and locked at once: KEEP_OUT then stands for it, and the lock stays
    // hidden while the price still shows.
    root->child(LOCK)->setVisible(!isOpened() && !SectionUtil::isLocked(section));
}

bool KiokuSectionNode::isOpened() const
{
    const auto opened = UserData::getInstance()->getUnlockSection();
    return opened && opened->isUnlockSection(section->getID());
}

void KiokuSectionNode::press()
{
    if (unlocking.isHeld())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    if (isOpened())
        return callIfSet(onSelected);

    // hold() runs as the argument is built, before the unlocking starts, so a second tap already
    // meets the held lock.
    unlockWithKioku({ .token = token,
        .sectionId = section->getID(),
        .host = this,
        .place = root->child(LOCK)->getPosition(),
        .returnsHome = false,
        .onUnlocked = [this] { showLock(); },
        .onEnded =
            [this, free = unlocking.hold()](bool isOpen) {
                // Freed whatever the outcome, so that an unlocking that did not succeed can be
                // tried again.
                free();
                if (isOpen)
                    callIfSet(onSelected);
            } });
}

}
