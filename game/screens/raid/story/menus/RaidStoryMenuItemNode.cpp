/*
 * Fills one row layout in three ways, for a chapter, a section or a story, using the ids given at
 * the start. The optional parts begin hidden, and the update for the row's kind shows those that
 * apply. Each update looks its master up again and locks the row if there is none. A section's
 * state also depends on the battles fought and on the section above it, so its row has to be
 * updated again once either changes.
 */
#include "game/screens/raid/story/menus/RaidStoryMenuItemNode.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/raids/RaidEventMaster.h"
#include "game/master/raids/story/RaidStoryChapterMaster.h"
#include "game/master/raids/story/RaidStoryMaster.h"
#include "game/master/raids/story/RaidStorySectionMaster.h"
#include "game/screens/raid/story/mainChapter.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/menu/rows/growUnderFinger.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/raids/RaidBattleCount.h"
#include "game/userdata/raids/RaidStoryBook.h"

namespace korvan {

using namespace engine;

namespace {

// These have to match the tags in the row's layout, since its children are found by them.
enum Tag { NEWS = 1, OPEN_MARK, REQUIREMENT, EVENT_ICON, REQUIRED_BATTLES, TITLE = 9, BASE = 11 };

constexpr float PRESSED_HEIGHT = 1.2f;

// A raid without a record counts as 0 battles, so a section that requires 0 is not held back by a
// missing record.
int countBattles(const std::string& eventMasterId)
{
    const auto battles = RaidBattleCount::get(eventMasterId);
    return battles ? battles->getCount() : 0;
}

}

void RaidStoryMenuItemNode::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::ListContentsRaidStory);
    MenuItemNode::getRequiredAssets(files);
}

void RaidStoryMenuItemNode::getRequiredContentAssets(AssetNames& files, const std::string& sectionMasterId)
{
    const auto section = RaidStorySectionMaster::get(sectionMasterId);
    const auto event = RaidEventMaster::get(section ? section->getRequiredRaidEventMasterId() : "");
    // A section that is unknown, or whose raid has no picture, adds no file.
    if (event && !event->getIconImagePath().empty())
        files.insert(event->getIconImagePath());
}

bool RaidStoryMenuItemNode::init(const AssetToken& granted, const Ids& shown)
{
    if (!MenuItemNode::init(granted))
        return false;
    ids = shown;
    itemFrame = addLayout(*this, token, Resources::Layout::ListContentsRaidStory);
    itemFrame->setCascadeOpacityEnabled(true);
    itemFrame->setAnchorPoint(ANCHOR_CENTER);
    itemFrame->setPosition(getContentSize().center());
    // The updates for chapters and stories never touch the three parts of the requirement, so
    // these have to be hidden from the start.
    itemFrame->hideChildren({ NEWS, OPEN_MARK, REQUIREMENT, EVENT_ICON, REQUIRED_BATTLES });

    auto* base = itemFrame->child<Button>(BASE);
    // The row grows through the handler below, and the button's own zoom would be added to that.
    base->setZoomOnTouchDown(false);
    base->addHandler(PRESS_EVENTS, [this](Control& sender, ControlEvent event) {
        // Asked at each press, not once here, because a later update can lock or unlock the row.
        if (!isLocked())
            growUnderFinger(sender, event, PRESSED_HEIGHT);
    });
    return true;
}

void RaidStoryMenuItemNode::updateChapterContents()
{
    const auto chapter = RaidStoryChapterMaster::get(ids.chapter);
    if (!chapter)
        return lock();
    itemFrame->child(OPEN_MARK)->setVisible(true);
    itemFrame->child(NEWS)->setVisible(chapter->hasNewSectionStory());
    itemFrame->write(TITLE, chapter->getTitle());
}

void RaidStoryMenuItemNode::updateSectionContents(const std::string& previousSectionId)
{
    const auto section = RaidStorySectionMaster::get(ids.section);
    if (!section)
        return lock();
    const std::string eventId = section->getRequiredRaidEventMasterId();
    const int battles = section->getRequiredRaidBattleCount();
    // Reaching the number is enough: with 5 required, 4 battles are short and 5 are not.
    const bool isShort = countBattles(eventId) < battles;
    const auto previous = RaidStorySectionMaster::get(previousSectionId);
    // Only an existing section with a new story holds this one back, so the first in the menu
    // depends on battles alone. With 5 of 5 battles fought, a later one still stays shut while the
    // section above has something new.
    const bool isOpen = !isShort && !(previous && previous->hasNewStory());

    if (isOpen)
        unlock();
    else
        lock();
    itemFrame->child<Button>(BASE)->setEnabled(isOpen);
    itemFrame->child(OPEN_MARK)->setVisible(isOpen);
    // A shut section shows no news, even if it has some, as the player cannot get to it yet.
    itemFrame->child(NEWS)->setVisible(isOpen && section->hasNewStory());
    if (isShort)
        showRequirement(eventId, battles);

    // Too few battles keep the title back, though in the main chapter the section's number is
    // still written. A section that only waits for the one above already shows its title.
    const std::string title = isShort ? "" : section->getTitle();
    itemFrame->write(TITLE,
        isMainChapter(ids.chapter) ? tableText("raid_story_list_contents_section_title", section->getSection(), title)
                                   : title);
}

void RaidStoryMenuItemNode::showRequirement(const std::string& eventMasterId, int battles)
{
    itemFrame->setChildrenVisible({ REQUIREMENT, EVENT_ICON, REQUIRED_BATTLES }, true);
    itemFrame->write(REQUIRED_BATTLES, tableText("raid_story_list_contents_count", battles));
    const auto event = RaidEventMaster::get(eventMasterId);
    // Without a sprite the icon's node is left as the layout made it.
    if (const auto icon = Sprite::create(resolve(event ? event->getIconImagePath() : "")))
        UIUtil::fixScaleToNode(itemFrame->child(EVENT_ICON), icon);
}

void RaidStoryMenuItemNode::updateStoryContents(int position)
{
    const auto story = RaidStoryMaster::get(ids.story);
    if (!story)
        return lock();
    itemFrame->child(OPEN_MARK)->setVisible(true);
    // A story is new as long as the player's book has no entry for it.
    itemFrame->child(NEWS)->setVisible(!RaidStoryBook::get(ids.story));
    // Positions count from 0, so the first story is written as number 1. Side chapters show the
    // bare title.
    itemFrame->write(TITLE,
        isMainChapter(ids.chapter) ? tableText("raid_story_list_contents_story_title", position + 1, story->getTitle())
                                   : story->getTitle());
}

}
