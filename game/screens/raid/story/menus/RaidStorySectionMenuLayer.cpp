/*
 * Lists the sections of a chapter that their schedules allow, beside a panel about the raid of its
 * first section. A tap opens the section's stories over this menu. When one of them has been read
 * for the first time, the rows here are refreshed, because that can open the next section, and the
 * story's id is passed on. If the lesson is due, it starts during setup and keeps the menu from
 * being dismissed until its novel ends.
 */
#include "game/screens/raid/story/menus/RaidStorySectionMenuLayer.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/master/raids/RaidEventMaster.h"
#include "game/master/raids/story/RaidStoryChapterMaster.h"
#include "game/master/raids/story/RaidStorySectionMaster.h"
#include "game/master/row/Relations.h"
#include "game/screens/raid/RaidIdeaAreaController.h"
#include "game/screens/raid/story/menus/RaidStoryMenuItemNode.h"
#include "game/screens/raid/story/menus/RaidStoryMenuLayer.h"
#include "game/screens/story/NovelLayer.h"
#include "game/screens/story/playStory.h"
#include "game/ui/UIUtil.h"
#include "game/ui/ZOrder.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/raids/RaidBattleCount.h"
#include "game/userdata/raids/RaidDataObject.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

enum PanelTag { EVENT_NAME = 1, EVENT_ICON = 3, BATTLE_COUNT = 6 };

std::vector<std::shared_ptr<RaidStorySectionMaster>> listSections(const std::string& chapterMasterId)
{
    // An unknown chapter gives an empty list, so the callers can loop over it without a check.
    const auto chapter = RaidStoryChapterMaster::get(chapterMasterId);
    return getExisting<RaidStorySectionMaster>(
        chapter ? chapter->getSectionMasterIdList() : std::vector<std::string>());
}

}

void RaidStorySectionMenuLayer::getRequiredAssets(AssetNames& files)
{
    AbsMenuLayer::getRequiredAssets(files);
    RaidStoryMenuItemNode::getRequiredAssets(files);
    RaidStoryMenuLayer::getRequiredAssets(files);
    addAssets(files, Resources::Layout::RaidStoryTarotName);
}

void RaidStorySectionMenuLayer::getRequiredContentAssets(AssetNames& files, const std::string& chapterMasterId)
{
    // Covers all the chapter's sections, including those whose schedule keeps them out of the
    // menu.
    for (const auto& section : listSections(chapterMasterId))
        RaidStoryMenuItemNode::getRequiredContentAssets(files, section->getId());
    // Asked for whether or not the lesson is due, since that is decided only in init.
    NovelLayer::getRequiredContentAssets(files, RaidDataObject::TutorialNovelIdStorySection);
}

bool RaidStorySectionMenuLayer::init(const AssetToken& granted, const std::string& chapterMasterId)
{
    if (!AbsMenuLayer::init(granted))
        return false;
    chapterId = chapterMasterId;
    const auto chapter = RaidStoryChapterMaster::get(chapterId);
    if (!chapter)
        return false;
    visibleRaidStory(true, chapter->getTitle());
    initLeftMenu();
    if (RaidIdeaAreaController::shouldStartTutorialStory())
        startTutorial();
    return true;
}

void RaidStorySectionMenuLayer::initLeftMenu()
{
    const auto sections = listSections(chapterId);
    // The first section stands for the whole chapter, even if its schedule keeps it out of the
    // list. Should later sections require another raid, the panel would still show this one.
    const auto event = RaidEventMaster::get(sections.empty() ? "" : sections.front()->getRequiredRaidEventMasterId());
    // Without a raid there is nothing to show, and the menu goes without its left panel.
    if (!event)
        return;
    const auto panel = loadLayout(token, Resources::Layout::RaidStoryTarotName);
    panel->write(EVENT_NAME, event->getEventName());
    if (const auto icon = Sprite::create(assetPath(token, event->getIconImagePath())))
        UIUtil::fixScaleToNode(panel->child(EVENT_ICON), icon);
    const auto battles = RaidBattleCount::get(event->getID());
    // No record of the raid is shown as 0 battles.
    panel->write(BATTLE_COUNT, std::to_string(battles ? battles->getCount() : 0));
    addChild(panel);
    setLeftMenuNode(panel);
}

// It counts as given from its start, as every story does.
void RaidStorySectionMenuLayer::startTutorial()
{
    UserSettings::setFinishedRaidTutorialPage(RaidTutorialPage::STORY_TOWER, true);
    // Set before the novel starts. Set afterwards, it could undo an end that came at once and
    // block dismiss for good.
    isTeaching = true;
    const auto onFinished = [this] { isTeaching = false; };
    playStory(*this, ZOrder::LOADING, RaidDataObject::TutorialNovelIdStorySection, { .onFinished = onFinished }, true);
}

void RaidStorySectionMenuLayer::dismiss()
{
    if (!isTeaching)
        AbsMenuLayer::dismiss();
}

void RaidStorySectionMenuLayer::initItems()
{
    for (const auto& section : listSections(chapterId)) {
        // A section left out here has no row, so it cannot hold back the one after it.
        if (Schedule::canPlay(section->getScheduleMasterId()))
            items.push_back(RaidStoryMenuItemNode::create(token, { chapterId, section->getId() }));
    }
}

void RaidStorySectionMenuLayer::updateItemNode(int index, MenuItemNode* item)
{
    // The one above is taken from the rows, not from the chapter. With sections A, B and C and no
    // row for B, C waits for A. The first row asks for index -1 and passes on "" when no row comes
    // back.
    const auto* previous = static_cast<RaidStoryMenuItemNode*>(getItemByIndex(index - 1));
    static_cast<RaidStoryMenuItemNode*>(item)->updateSectionContents(previous ? previous->getSectionMasterId() : "");
}

void RaidStorySectionMenuLayer::onSelectedItem(int, MenuItemNode* item)
{
    const auto stories =
        RaidStoryMenuLayer::create(token, chapterId, static_cast<RaidStoryMenuItemNode*>(item)->getSectionMasterId());
    // The story menu fails to set up if its section is unknown. The tap then has no effect and
    // makes no sound.
    if (!stories)
        return;
    playSelectSound();
    // The story menu keeps this callback, which must do nothing once this menu has gone.
    stories->setPlayedNovelCompletionCallback(whileAlive(this, [this](const std::string& storyMasterId) {
        refreshItemNode();
        callIfSet(onRead, storyMasterId);
    }));
    // Held weakly, because the story menu can be closed on its own and must not be kept alive from
    // here.
    storyMenu = stories;
    openOver(*stories);
}

void RaidStorySectionMenuLayer::remove()
{
    // Gives nothing if no story menu was opened or it has already gone.
    if (const auto stories = storyMenu.lock())
        stories->removeFromParent();
    // Comes last, since it may release this object, and storyMenu must not be read after that.
    removeFromParent();
}

}
