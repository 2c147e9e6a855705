/*
 * Builds the map of the chapter that MainStoryManager holds as selected, and moves the scenery
 * along behind it. The map is a SectionSelectLayer inside the scroll view, whose position update()
 * reads to place the scenery. On the first entry the scene either starts a lesson of two steps or
 * opens the quests of the selected section, if there is one. The selection must stand before the
 * files are gathered, since getRequiredAssets() and init() both look it up.
 */
#include "game/screens/quest/world/SectionScene.h"

#include "game/flow/SceneManager.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/screens/quest/QuestMenuLayer.h"
#include "game/screens/quest/world/MainSectionNode.h"
#include "game/screens/quest/world/SectionSelectLayer.h"
#include "game/screens/quest/world/WorldBannerNode.h"
#include "game/screens/quest/world/loadScenery.h"
#include "game/ui/ZOrder.h"
#include "game/ui/scroll/FastHorizontalScrollView.h"
#include "game/ui/tutorial/TutorialLayer.h"

namespace korvan {

using namespace engine;

namespace {

enum Z { SCENERY_Z = 1, MAP_Z, AIR_Z, BANNER_Z, HEADER_Z };

// What the quest lesson leads to.
constexpr char FIRST_SECTION_ID[] = "101";
constexpr char FIRST_QUEST_ID[] = "10101";

std::shared_ptr<ChapterMaster> getSelectedChapter()
{
    return ChapterMaster::get(MainStoryManager::getInstance()->getSelectChapterId());
}

}

void SectionScene::getRequiredAssets(AssetNames& files)
{
    HeaderNode::getRequiredAssets(files);
    SectionSelectLayer::getRequiredAssets(files);
    WorldBannerNode::getRequiredAssets(files);
    TutorialLayer::getRequiredAssets(files);
    // Without such a chapter just the common files are named, and init() then refuses the scene.
    if (const auto chapter = getSelectedChapter())
        addMapFiles(files, *chapter);
}

void SectionScene::addMapFiles(AssetNames& files, const ChapterMaster& chapter)
{
    files.insert(chapter.getChapterBgPath());
    SectionSelectLayer::getRequiredContentAssets(files, chapter);
}

bool SectionScene::init(const AssetToken& newToken)
{
    const auto chapter = getSelectedChapter();
    auto* story = MainStoryManager::getInstance();
    if (!chapter || !ScenarioMaster::get(story->getSelectScenarioId()) || !StoryScene::init(newToken))
        return false;
    scenery = loadScenery(token, chapter->getChapterBgPath());
    // A picture of no width counts as a missing one.
    if (scenery->getContentSize().width == 0)
        return false;
    scenery->setAnchorPoint({});
    addChild(scenery, SCENERY_Z);

    addHeader(HeaderNode::USER_INFO, HEADER_Z);
    header->setBackChapterVisibility(true);
    auto banner = WorldBannerNode::create(token);
    banner->visibleRecommendSideStory(story->getRecommendSideStorySection());
    addChild(banner, BANNER_Z);

    scrollView = add(FastHorizontalScrollView::create(), MAP_Z);
    scrollView->setAnchorPoint({});
    scrollView->setContentSize(visibleSize());
    scrollView->setLimitViewSize(true);
    scrollView->setEnableFlickAction(false);
    map = scrollView->getScrollLayer()->add(SectionSelectLayer::create(token, scrollView));
    // update() uses the scenery, the scroll view and the map, so it is scheduled once all three
    // are there.
    scheduleUpdate();
    return true;
}

void SectionScene::goBack()
{
    MainStoryManager::getInstance()->showChapterScene(true);
}

void SectionScene::update(float seconds)
{
    StoryScene::update(seconds);
    // The scenery moves through its spare width by the same share that the map has moved of its
    // own width. Scenery 1600 wide on a display of 1136 has 464 to spare; a map 2320 wide that
    // lies at -1000 puts it at -200. Scenery no wider than the display stands still.
    const float spare = std::max(scenery->getContentSize().width - visibleSize().width, 0.f);
    scenery->setPositionX(spare / map->getContentSize().width * scrollView->getScrollLayer()->getPositionX());
}

void SectionScene::onFirstEntered()
{
    StoryScene::onFirstEntered();
    auto* story = MainStoryManager::getInstance();
    // The lesson replaces all that follows, so the selected section is not opened here during it.
    if (story->getIsTutorialSequence())
        return teachToOpenSection();

    if (!story->getSelectSectionId().empty())
        map->openSection(SectionMaster::get(story->getSelectSectionId()), false);
    SceneManager::getInstance()->playOneLineMessage({});
    story->setParticleForMe(*this, AIR_Z, AIR_Z);
}

void SectionScene::teachToOpenSection()
{
    const MainSectionNode* first = map->getTutorialStoryNode();
    if (!first)
        return;
    pointAt(first->getWorldBoundingBox(), [this] {
        // openSection() hands both settings to the list as it builds it, so they are made first.
        // The list then cannot be dismissed, and once it is shown the second step begins.
        map->setOpenSectionCallback([this] { teachToChooseQuest(); });
        map->setEnableQuestMenuDismiss(false);
        map->openSection(SectionMaster::get(FIRST_SECTION_ID), true);
    });
}

void SectionScene::teachToChooseQuest()
{
    // Without a list to point at, the lesson ends here.
    if (const auto list = map->getQuestMenuLayer()) {
        // The inner lambda keeps a bare pointer, so the callback is tied to the list's life.
        pointAt(list->getQuestNodeRect(FIRST_QUEST_ID),
            whileAlive(list.get(), [list = list.get()] { list->tapQuestNode(FIRST_QUEST_ID); }));
    }
}

void SectionScene::pointAt(const Rect& target, std::function<void()> onTapped)
{
    auto lesson = TutorialLayer::create(target);
    lesson->setCallback(std::move(onTapped));
    addChild(lesson, ZOrder::MODAL);
}

}
