/*
 * Fills a banner layout from the story selection that MainStoryManager holds and turns parts of it
 * into controls. init() places the banner, writes the world's mark, the chapter and the memory
 * count once, and then connects the taps. The side story button opens a menu, while the pictures
 * and texts, which are no buttons, share one touch listener helper. A recommendation can be set or
 * withdrawn later, since its tap handler looks up the id only when it runs.
 */
#include "game/screens/quest/world/WorldBannerNode.h"

#include "engine/scene/View.h"
#include "game/base/StringResource.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/screens/quest/world/KiokuSectionListScene.h"
#include "game/screens/quest/world/SubStoryMenuLayer.h"
#include "game/screens/quest/world/Worlds.h"
#include "game/ui/framedPictures.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag {
    MEMORY_ICON = 1,
    MEMORY_COUNT = 2,
    SIDE_STORIES = 4,
    CHAPTER = 5,
    SIDE_STORIES_CAPTION = 10,
    RECOMMENDED_FRAME = 12,
    RECOMMENDED_PICTURE = 13,
    RECOMMENDED_MARK = 14,
};

constexpr float HEADER_HEIGHT = 80;
// 30 / 25 = 1.2, a factor on top of the scale that the layout gives the label.
constexpr float CHAPTER_SCALE = 30.f / 25; // of the layout's
constexpr float CHAPTER_DEPTH = 40; // below the banner's top

}

void WorldBannerNode::getRequiredAssets(AssetNames& files)
{
    SubStoryMenuLayer::getRequiredAssets(files);
    files.insert(Resources::getPath(Resources::Layout::QuestChapterChoice));
}

bool WorldBannerNode::init(const AssetToken& newToken)
{
    token = newToken;
    root = addLayout(*this, token, Resources::Layout::QuestChapterChoice);
    setAnchorPoint({ 0.5f, 0 });
    // The anchor is at the middle of the bottom edge, so the banner's own height is taken off to
    // keep its top 80 points below the screen's. On a screen 1136 high, a banner of 200 stands at
    // y = 856 and ends at 1056.
    setPosition({ visibleSize().width / 2, visibleSize().height - getContentSize().height - HEADER_HEIGHT });

    Label* chapter = getChapterLabel();
    chapter->setScale(chapter->getScale() * CHAPTER_SCALE);
    chapter->setPositionY(getContentSize().height - CHAPTER_DEPTH);
    showWorld();
    showMemories();
    // Has to run before visibleRecommendSideStory() below, which shows or hides the button by the
    // available list.
    MainStoryManager::getInstance()->updateAvailableSideStorys();
    getSubStoryButton()->addTapHandler([this] { openSideStories(); });
    visibleRecommendSideStory(nullptr);

    // The lambda reads the member at the time of the tap, so a recommendation made after init() is
    // the one that opens.
    takeTaps({ RECOMMENDED_FRAME }, [this] { MainStoryManager::getInstance()->showSideStory(recommendedSectionId); });
    takeTaps({ MEMORY_ICON, MEMORY_COUNT }, KiokuSectionListScene::open);
    return true;
}

// For pictures and texts, while they show.
void WorldBannerNode::takeTaps(const std::vector<int>& tags, const std::function<void()>& onTapped)
{
    // The tags are captured by value, as the listener outlives this call. Visibility is tested in
    // the whole tree, so a part under a hidden parent takes no taps either.
    const auto isOn = [this, tags](const Touch& touch) {
        return std::ranges::any_of(tags, [&](int tag) {
            const Node* part = root->child(tag);
            return part->isVisibleInTree() && part->getWorldBoundingBox().contains(touch.location);
        });
    };
    // The same test runs at both ends of the touch: a finger that slides off the parts before it
    // lifts triggers nothing, but it may start on one of the parts and end on another.
    addListener({ .swallows = true, .onBegan = isOn, .onEnded = [isOn, onTapped](const Touch& touch) {
                     if (isOn(touch))
                         onTapped();
                 } });
}

void WorldBannerNode::showWorld()
{
    const auto* story = MainStoryManager::getInstance();
    for (const World& world : World::all()) {
        // A world without chapters may have no mark: its tag is then the default 0, which must not
        // be looked up in the layout.
        if (world.hasChapters())
            root->child(world.bannerMark)->setVisible(story->getSelectScenarioId() == world.scenarioId);
    }
    const auto chapter = ChapterMaster::get(story->getSelectChapterId());
    getChapterLabel()->setString(chapter ? chapter->getTitle() + ": " + chapter->getDescription() : "");
}

void WorldBannerNode::showMemories()
{
    const auto scenario = ScenarioMaster::get(MainStoryManager::getInstance()->getSelectScenarioId());
    // A selected scenario without a master row hides the memories, just like one that doesn't use
    // them.
    root->setChildrenVisible({ MEMORY_ICON, MEMORY_COUNT }, scenario && scenario->useKioku());
    getKiokuLabel()->setString(tableText("quest_Quest_Chapter6.14", UserData::getInstance()->getKioku()));
}

void WorldBannerNode::visibleRecommendSideStory(const std::shared_ptr<SectionMaster>& section)
{
    const bool hasSideStories = !MainStoryManager::getInstance()->getAvailableSideStorys().empty();
    const bool recommends = hasSideStories && section;
    root->setChildrenVisible({ SIDE_STORIES, SIDE_STORIES_CAPTION }, hasSideStories);
    root->setChildrenVisible({ RECOMMENDED_FRAME, RECOMMENDED_MARK }, recommends);

    // Emptied along with the frame and the mark, so that no earlier id stays behind when nothing
    // is recommended.
    recommendedSectionId = recommends ? section->getID() : "";
    stretchPictureIn(root->child(RECOMMENDED_PICTURE), token, recommends ? section->getImagePath() : "");
}

// One menu at a time.
void WorldBannerNode::openSideStories()
{
    MenuSound::play(MenuSound::DECIDE01);
    const auto menu = SubStoryMenuLayer::create(token);
    // The button rests from before the menu shows until it is dismissed, which keeps a second tap
    // from opening another.
    getSubStoryButton()->setResting(true);
    // The menu may outlast this banner; whileAlive() ties the callback to the banner, whose button
    // it touches.
    menu->setOnDismissedCallback(whileAlive(this, [this] { getSubStoryButton()->setResting(false); }));
    menu->show();
}

Label* WorldBannerNode::getKiokuLabel() const
{
    return root->child<Label>(MEMORY_COUNT);
}

Label* WorldBannerNode::getChapterLabel() const
{
    return root->child<Label>(CHAPTER);
}

Button* WorldBannerNode::getSubStoryButton() const
{
    return root->child<Button>(SIDE_STORIES);
}

}
