/*
 * Lets the player leaf through the released worlds and enter the one in view. The frame is built
 * first because the scroll of pages lives inside its panorama node, and a page is another copy of
 * the same layout with just its own world's titles visible. `worlds` runs parallel to the pages,
 * so the scroll's current index picks both the music and the world that a tap on the frame enters.
 * A black cover lies over it all until MainStoryManager is done with its novel.
 */
#include "game/screens/quest/world/MainStoryScene.h"

#include "engine/graphics/nodes/ColorLayer.h"
#include "game/assets/AssetFileUtils.h"
#include "game/flow/SceneManager.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/title/OpeningManager.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/ZOrder.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/scroll/CyclicHorizontalScroll.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { NEXT = 1, PREVIOUS = 2, SELECT = 4, PANORAMA = 14, COVER = ZOrder::DIALOG };
enum Z { FRAME_Z = 2, HEADER_Z = 5 };

constexpr auto LAYOUT = Resources::Layout::LabelSelect;
constexpr char CLOSED_PICTURE[] = "story_select/label_select.textures/label_select_4.closed.png";

constexpr float PAGE_WIDTH = 1386;

// The layout file holds the titles of all the worlds at once. The frame keeps them hidden, and
// createPage() brings back the two of its own world.
void hideTitles(LayoutLoaderNode& layout)
{
    for (const World& world : World::all())
        layout.hideChildren({ world.titleTags[0], world.titleTags[1] });
}

// At least as wide as the display, so that a neighbour never peeps in beside a page.
float getPageWidth()
{
    return std::max(PAGE_WIDTH, visibleSize().width);
}

void shiftBy(Node* node, float x)
{
    node->setPositionX(node->getPositionX() + x);
}

}

void MainStoryScene::getRequiredAssets(AssetNames& files)
{
    HeaderNode::getRequiredAssets(files);
    World::addMusicFiles(files);
    files.insert(Resources::getPath(LAYOUT));
    files.insert(CLOSED_PICTURE);
    for (const World& world : World::all())
        files.insert(Resources::getPath(world.panorama));
}

bool MainStoryScene::init(const AssetToken& newToken)
{
    if (!StoryScene::init(newToken))
        return false;
    buildFrame();
    addHeader(HeaderNode::NONE, HEADER_Z);
    header->setHomeVisibility(false);
    addWorlds();
    addChild(ColorLayer::create({ 0, 0, 0, 255 }), COVER, COVER);
    return true;
}

void MainStoryScene::buildFrame()
{
    frame = add(loadLayout(token, LAYOUT), FRAME_Z);
    hideTitles(*frame);
    for (const int tag : { NEXT, PREVIOUS, SELECT })
        shiftBy(frame->child(tag), ScreenResolution::getOffsetXForSuperWideScreen());
    // Transparent but still there to take the tap; the button that the player sees belongs to the
    // page.
    frame->child(SELECT)->setOpacity(0);
    frame->onTap(SELECT, [this] { select(); });
}

void MainStoryScene::addWorlds()
{
    pages = frame->child(PANORAMA)->add(CyclicHorizontalScroll::create());
    pages->setVisibleSize(visibleSize());
    pages->setAnchorPoint({});
    pages->setArrows(frame->child(PREVIOUS), frame->child(NEXT), [this](bool isNext) {
        if (isNext)
            pages->goNextNode();
        else
            pages->goPrevNode();
    });
    pages->setOnFinishMoveToCallback([this](int) { playMusic(); });

    for (const World& world : World::all()) {
        if (!world.isReleased())
            continue;
        // The size before the push is the index that the world is about to get, which keeps pages
        // and worlds in step where unreleased worlds are skipped.
        pages->addChildWithIndex(createPage(world), static_cast<int>(worlds.size()));
        worlds.push_back(&world);
    }

    const auto* story = MainStoryManager::getInstance();
    // A selected side story outweighs the scenario. If the world sought is not on show, page 0
    // comes first.
    const std::string selected =
        story->getSelectSideStorySectionId().empty() ? story->getSelectScenarioId() : ScenarioMaster::SIDE_STORY;
    const auto first = std::ranges::find(worlds, selected, &World::scenarioId);
    pages->setFirstViewIndex(first == worlds.end() ? 0 : static_cast<int>(first - worlds.begin()));
    // Reads the current index, so it has to follow the choice of the first page.
    playMusic();
}

Ref<LayoutLoaderNode> MainStoryScene::createPage(const World& world) const
{
    auto page = loadLayout(token, LAYOUT);
    Node* panorama = page->child(PANORAMA);
    for (const auto& part : page->getChildren()) {
        // The panorama stays put, while the other parts move right by half of what the page has
        // over WIDE_SCREEN_WIDTH: 50 points for 100 more.
        if (part != panorama)
            shiftBy(part.get(), (getPageWidth() - ScreenResolution::WIDE_SCREEN_WIDTH) / 2);
    }
    page->setContentSize({ getPageWidth(), visibleSize().height });

    hideTitles(*page);
    page->hideChildren({ NEXT, PREVIOUS });
    page->setChildrenVisible({ world.titleTags[0], world.titleTags[1] }, true);
    page->child<Button>(SELECT)->setEnabled(world.isOpen());

    auto picture = AssetFileUtils::getBackgroundSprite(token, Resources::getPath(world.panorama));
    picture->setAnchorPoint({});
    // A display 1500 points wide makes the page 1500 wide and the scale 1500 / 1386, about 1.08.
    // Up to a width of 1386 the scale stays 1.
    picture->setScale(getPageWidth() / PAGE_WIDTH);
    panorama->addChild(picture);
    return page;
}

void MainStoryScene::onFirstEntered()
{
    StoryScene::onFirstEntered();
    // The cover comes off and the music is asked for again only in this callback, which is tied to
    // the scene's life because the scene may be gone by then.
    MainStoryManager::getInstance()->playMainStoryNovel(whileAlive(this, [this] {
        playMusic();
        removeChildByTag(COVER);
    }));
    SceneManager::getInstance()->playOneLineMessage({});
}

void MainStoryScene::goBack()
{
    HomeScene::returnToHome();
}

void MainStoryScene::playMusic() const
{
    if (!worlds.empty())
        worlds[pages->getCurrentNodeIndex()]->playMusic(token);
}

void MainStoryScene::select()
{
    // While the pages move, the index may not yet stand for the world that the player is heading
    // to.
    if (pages->isMoving() || worlds.empty())
        return;
    const World& world = *worlds[pages->getCurrentNodeIndex()];
    // For a closed world just the page's button is disabled. The tap comes from the frame's, so it
    // has to be turned away here.
    if (!world.isOpen())
        return;

    auto* story = MainStoryManager::getInstance();
    MenuSound::play(world.hasChapters() ? MenuSound::WORLD_SELECT : MenuSound::DECIDE01);
    // The opening takes over at this point, and the selected scenario is left as it was.
    if (world.beginsWithOpening())
        return OpeningManager::getInstance()->startOpening();
    story->setSelectScenarioId(world.scenarioId);
    if (world.hasChapters())
        story->showChapterScene(true);
    else
        story->showSideStory();
}

}
