/*
 * Shows the chapters of the selected world page by page and passes the player's choice on to the
 * main story manager. That manager holds the selected world, chapter and section, so the scene
 * reads its starting point there and writes the choice back before the section scene opens. Each
 * turn of a page builds a fresh layer that replaces the last one, with callbacks that lead to its
 * neighbours. Pages count from 1.
 */
#include "game/screens/quest/world/ChapterScene.h"

#include "game/flow/SceneManager.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/screens/quest/world/WorldBannerNode.h"
#include "game/screens/quest/world/Worlds.h"
#include "game/ui/ZOrder.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/quests/SectionUtil.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

enum Z { CHAPTERS_Z = 1, AIR_Z, BANNER_Z, HEADER_Z };
constexpr int PAGE_SIZE = StorySelection::CHAPTERS_PER_PAGE;

}

void ChapterScene::getRequiredAssets(AssetNames& files)
{
    HeaderNode::getRequiredAssets(files);
    ChapterSelectLayer::getRequiredAssets(files);
    WorldBannerNode::getRequiredAssets(files);
    TutorialLayer::getRequiredAssets(files);
    for (const World& each : World::all()) {
        for (const char* picture : { each.chapterBackground, each.laterChapterBackground })
            files.insert(picture ? picture : "");
    }
}

bool ChapterScene::init(const AssetToken& newToken)
{
    auto* story = MainStoryManager::getInstance();
    // A world that is unknown or has no chapters fails here, before the base scene is set up. The
    // chapters and the page count below rely on `world` being set.
    world = World::find(story->getSelectScenarioId());
    if (!world || !world->hasChapters() || !StoryScene::init(newToken))
        return false;
    chapters = ChapterUtil::getChaptersOf(world->scenarioId);

    addHeader(HeaderNode::USER_INFO, HEADER_Z);
    if (MainStoryManager::isClearedQuest(UserData::MAIN_SCENARIO_CHAPTER_4_LAST_QUEST_ID))
        header->setBackStoryVisibility(true);

    auto banner = WorldBannerNode::create(token);
    banner->getChapterLabel()->setString("");
    banner->visibleRecommendSideStory(story->getRecommendSideStorySection());
    addChild(banner, BANNER_Z);

    showChapterLayer(getFirstPage());
    return true;
}

void ChapterScene::goBack()
{
    MainStoryManager::getInstance()->showMainStory(true);
}

int ChapterScene::getPageCount() const
{
    // Rounds up: seven chapters at three to a page give (7 + 2) / 3 = 3 pages. A world without a
    // later background stays at one page, however many chapters it has.
    const int filled = (static_cast<int>(chapters.size()) + PAGE_SIZE - 1) / PAGE_SIZE;
    return world->laterChapterBackground ? std::max(filled, 1) : 1;
}

int ChapterScene::getFirstPage() const
{
    const auto* story = MainStoryManager::getInstance();
    const std::string selected = story->getSelectChapterId();
    // With no chapter selected, the manager's number is taken as the page to open. It is clamped,
    // as it may not fit this world; the page count is at least 1, so the range is valid.
    if (selected.empty())
        return std::clamp(story->getPageCount(), 1, getPageCount());
    // The fifth chapter has index 4 and so lies on page 4 / 3 + 1 = 2. A chapter from another
    // world isn't found, which makes `place` equal to the size and leads to page 1.
    const auto place = std::ranges::find(chapters, selected, &ChapterMaster::getID) - chapters.begin();
    return place < std::ssize(chapters) ? std::min(static_cast<int>(place) / PAGE_SIZE + 1, getPageCount()) : 1;
}

void ChapterScene::showChapterLayer(int page)
{
    // Both ends are held within the list: for five chapters, page 2 takes indices 3 and 4, and an
    // empty list gives an empty page.
    const auto first = std::min<size_t>((page - 1) * PAGE_SIZE, chapters.size());
    const auto end = std::min<size_t>(first + PAGE_SIZE, chapters.size());
    const auto layer = ChapterSelectLayer::create(token, { chapters.begin() + first, chapters.begin() + end },
        page > 1 ? world->laterChapterBackground : world->chapterBackground);

    // The first world keeps its later pages to itself until the third chapter is done.
    const bool maySeeMore = world->scenarioId != std::string_view(ScenarioMaster::VELMORIA_PLEX)
        || MainStoryManager::isClearedQuest(UserData::MAIN_SCENARIO_CHAPTER_3_LAST_QUEST_ID);
    if (page < getPageCount() && maySeeMore)
        layer->setNextButton([=, this] { showChapterLayer(page + 1); });
    if (page > 1)
        layer->setPrevButton([=, this] { showChapterLayer(page - 1); });
    layer->setChapterSelectCallback([](const auto& chapter) { openChapter(chapter->getID()); });

    // The new page is complete before the old one goes. On the first call there is no old one.
    if (const Ref<Node> old = std::exchange(chapterLayer, layer.get()))
        old->removeFromParent();
    addChild(layer, CHAPTERS_Z);
}

void ChapterScene::openChapter(const std::string& id)
{
    auto* story = MainStoryManager::getInstance();
    story->setSelectChapterId(id);
    // A section selected earlier may belong to another chapter, so it is cleared before the
    // section scene opens.
    story->setSelectSectionId("");
    story->showSectionScene();
}

void ChapterScene::onFirstEntered()
{
    StoryScene::onFirstEntered();
    auto* story = MainStoryManager::getInstance();
    // The tutorial takes the whole entry: the novel, the message and the particles below are left
    // out.
    if (story->getIsTutorialSequence())
        return teachToChoose();

    if (story->hasUnreadLesson()) {
        MainStoryManager::playNovel(MainStoryManager::WORLD_MEMORY_NOVEL,
            [] { UserSettings::setReadNewStoryTutorialNovel(MainStoryManager::WORLD_MEMORY_NOVEL); });
    }
    SceneManager::getInstance()->playOneLineMessage({});
    story->setParticleForMe(*this, AIR_Z, AIR_Z);
}

void ChapterScene::teachToChoose()
{
    // No plate shows when the page's chapters are all out of schedule. Then there is nothing to
    // point at, and the lesson is skipped.
    const Node* plate = chapterLayer->getFrontChapterNode();
    if (!plate)
        return;
    auto lesson = TutorialLayer::create(plate->getWorldBoundingBox());
    lesson->setCallback([id = chapters.front()->getID()] { openChapter(id); });
    addChild(lesson, ZOrder::MODAL);
}

}
