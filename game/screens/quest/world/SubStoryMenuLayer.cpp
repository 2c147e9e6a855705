/*
 * Lists the side stories and opens the quests of one over the list. init() takes the available
 * sections from MainStoryManager, and the rows, the taps and the lookup by id all work on that one
 * list. A tap ends in openSection(), which also serves callers that hold only an id.
 */
#include "game/screens/quest/world/SubStoryMenuLayer.h"

#include "game/base/translated.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/screens/quest/QuestMenuLayer.h"
#include "game/screens/quest/world/SideStoryItemNode.h"

namespace korvan {

namespace {
constexpr char TITLE[] = "支线剧情";
}

void SubStoryMenuLayer::getRequiredAssets(AssetNames& files)
{
    AbsMenuLayer::getRequiredAssets(files);
    QuestMenuLayer::getRequiredAssets(files);
    SideStoryItemNode::getRequiredAssets(files);
    // The pictures of all the chapter's sections are listed, not just those of the available ones.
    if (const auto chapter = ChapterMaster::get(ChapterMaster::SIDE_STORY)) {
        for (const auto& section : chapter->getSections())
            files.insert(section->getImagePath());
    }
}

bool SubStoryMenuLayer::init(const AssetToken& newToken)
{
    if (!AbsMenuLayer::init(newToken))
        return false;
    sideStories = MainStoryManager::getInstance()->getAvailableSideStorys();
    setSubTitle(translated(TITLE));
    setSubTitleVisible(true);
    return true;
}

void SubStoryMenuLayer::initItems()
{
    for (const auto& section : sideStories)
        items.push_back(SideStoryItemNode::create(token, section));
}

void SubStoryMenuLayer::updateImageItemNode(int, MenuItemImageNode* item)
{
    if (auto* row = dynamic_cast<SideStoryItemNode*>(item))
        row->show({});
}

void SubStoryMenuLayer::onSelectedImageItem(int index, MenuItemImageNode*)
{
    // The rows were made in the order of sideStories, so a row's index fits that list too.
    openSection(sideStories[index]->getID());
}

void SubStoryMenuLayer::openSection(const std::string& sectionId, bool isAnimated)
{
    const auto section = std::ranges::find(sideStories, sectionId, &SectionMaster::getID);
    const auto scenario = ScenarioMaster::get(ScenarioMaster::SIDE_STORY);
    const auto chapter = ChapterMaster::get(ChapterMaster::SIDE_STORY);
    // This has to come before the iterator is dereferenced below. An unlisted id or a missing
    // master row opens nothing and leaves the noted id as it was.
    if (section == sideStories.end() || !scenario || !chapter)
        return;

    if (isAnimated)
        playSelectSound();
    // Noted before the quests open and emptied by the callback given to openOver(); StoryScene
    // takes an id that is still set as quests to show again.
    MainStoryManager::getInstance()->setSelectSideStorySectionId(sectionId);
    const auto quests = QuestMenuLayer::create(token, { scenario, chapter, *section });
    openOver(*quests, isAnimated, [] { MainStoryManager::getInstance()->setSelectSideStorySectionId(""); });
}

}
