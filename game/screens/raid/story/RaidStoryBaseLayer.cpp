/*
 * Runs the tower screen: it draws as many levels as chapters have opened, leads to their menus,
 * and tells the tower's own stories. On entry the cover opens, tellNews plays the level's story
 * and then the chapter's, and settle frees the buttons or starts the lesson. A story read in a
 * menu comes back through onStoryRead, which counts the chapters again and may grow the tower,
 * tell the news or lead out. The steps are chained by callbacks while isBusy is set, so a step
 * that drops its callback leaves the buttons locked.
 */
#include "game/screens/raid/story/RaidStoryBaseLayer.h"

#include "game/assets/assetPath.h"
#include "game/master/raids/story/RaidStoryChapterMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/playEffect.h"
#include "game/screens/raid/RaidIdeaAreaController.h"
#include "game/screens/raid/shared/BlackCover.h"
#include "game/screens/raid/shared/playOnce.h"
#include "game/screens/raid/shared/raidMusic.h"
#include "game/screens/raid/story/RaidStoryButton.h"
#include "game/screens/raid/story/mainChapter.h"
#include "game/screens/raid/story/menus/RaidStoryChapterMenuLayer.h"
#include "game/screens/raid/story/menus/RaidStorySectionMenuLayer.h"
#include "game/ui/UIUtil.h"
#include "game/ui/ZOrder.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/userdata/clock/Schedule.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

enum Tag { BACK = 1, MAIN_SLOT, OTHERS_SLOT };
enum Z { LAYOUT_Z, COVER_Z = 4, STORY_Z };

constexpr TowerPart TOWER[] = {
    { 6, 10, 0, 1 },
    { 5, 9, 2, 2 },
    { 14, 13, 3 },
    { 8, 4, 2, TowerPart::NO_LIMIT, TowerPart::DRIFTS },
    { 12, 11, 2, TowerPart::NO_LIMIT, TowerPart::BOBS },
};

constexpr float FADE_SECONDS = 0.15f;
constexpr float SECONDS_BEFORE_A_STORY = 1;

}

void RaidStoryBaseLayer::getRequiredAssets(AssetNames& files)
{
    addRaidMusic(files, nullptr);
    addAssets(files, Resources::Sound::RaidTrailerWhiteout, Resources::Layout::RaidChapterSelect);
    RaidStoryButton::getRequiredAssets(files);
    RaidStorySectionMenuLayer::getRequiredAssets(files);
}

void RaidStoryBaseLayer::getRequiredContentAssets(AssetNames& files)
{
    for (const auto& chapter : RaidStoryChapterMaster::getAll()) {
        if (Schedule::isCurrentOrFuture({ chapter->getScheduleMasterId() }))
            RaidStorySectionMenuLayer::getRequiredContentAssets(files, chapter->getId());
    }
}

bool RaidStoryBaseLayer::init(const AssetToken& granted)
{
    build(granted, Resources::Layout::RaidChapterSelect, FADE_SECONDS);
    // build makes the layout that the tower draws on, and appearTower needs the tower, so this
    // order has to stay.
    tower.emplace(*layout, TOWER);
    appearTower();
    updateContents();
    return true;
}

void RaidStoryBaseLayer::build(const AssetToken& granted, Resources::Layout file, float seconds)
{
    token = granted;
    openingSeconds = seconds;
    chapters = OpenChapters::find();

    layout = addScreenLayout(*this, token, file, LAYOUT_Z);
    layout->onTap(BACK, [this] {
        if (!isFree())
            return;
        MenuSound::play(MenuSound::CANCEL);
        callIfSet(onLeave);
    });
    cover = add(BlackCover::create(), COVER_Z);
}

bool RaidStoryBaseLayer::isFree() const
{
    return !isBusy && !cover->isUp();
}

void RaidStoryBaseLayer::fadeInBlackLayer(Callback onBlack)
{
    cover->close(std::move(onBlack), FADE_SECONDS);
}

void RaidStoryBaseLayer::onEnter()
{
    Layer::onEnter();
    playRaidMusic(token, nullptr);
    isBusy = true;
    const auto tell = after(openingSeconds, [this] { tellNews([this] { settle(); }); });
    cover->open([=, this] { runAction(tell); }, openingSeconds);
}

// The way into the main chapter is a lesson after the first battle.
void RaidStoryBaseLayer::settle()
{
    // With the lesson due, the layer stays busy until the pointer's callback, which frees it and
    // opens the main chapter's menu itself.
    isBusy = RaidIdeaAreaController::shouldStartTutorialStory();
    if (!isBusy)
        return;
    const auto pointer = TutorialLayer::create(layout->child(MAIN_SLOT)->getWorldBoundingBox());
    pointer->setCallback(whileAlive(this, [this] {
        isBusy = false;
        showSectionMenuLayer(MAIN_CHAPTER);
    }));
    addChild(pointer, ZOrder::LOADING);
}

// The tower and its buttons

void RaidStoryBaseLayer::appearTower()
{
    // Only init sets up the tower, so a class that starts with build alone has to override this.
    tower->show(chapters.count);
}

void RaidStoryBaseLayer::updateContents()
{
    const auto place = [this](int slot, const Ref<RaidStoryButton>& button) {
        UIUtil::fixScaleToNode(layout->child(slot), button);
    };
    // The buttons are first placed while the layer is still busy, so isFree is asked at the tap
    // and not here.
    const auto ifFree = [this](auto show) {
        return [=, this](const std::string& caption) {
            if (isFree())
                show(caption);
        };
    };
    // One button serves all chapters but the main one, so the loop ends at the first of them that
    // is open. The main chapter must come before it in getAll() to get its own button.
    for (const auto& chapter : RaidStoryChapterMaster::getAll()) {
        if (!chapter->isOpen())
            continue;
        if (isMainChapter(chapter->getId())) {
            place(MAIN_SLOT, RaidStoryButton::create(token, MAIN_CHAPTER, ifFree([this](auto&) {
                showSectionMenuLayer(MAIN_CHAPTER);
            })));
        } else {
            place(OTHERS_SLOT, RaidStoryButton::createBaseButton(token, ifFree([this](const std::string& caption) {
                showChapterMenuLayer(caption);
            })));
            return;
        }
    }
}

void RaidStoryBaseLayer::showChapterMenuLayer(const std::string& title)
{
    MenuSound::play(MenuSound::DECIDE01);
    const auto menu = RaidStoryChapterMenuLayer::create(token, title);
    menu->setSelectedItemCallback(whileAlive(this, [this](const std::string& id) { showSectionMenuLayer(id); }));
    menu->show();
    chapterMenu = menu;
}

void RaidStoryBaseLayer::showSectionMenuLayer(const std::string& chapterMasterId)
{
    const auto menu = RaidStorySectionMenuLayer::create(token, chapterMasterId);
    if (!menu)
        return;
    MenuSound::play(MenuSound::DECIDE01);
    menu->setPlayedNovelCompletionCallback(whileAlive(this, [this](const std::string& id) { onStoryRead(id); }));
    menu->show();
    sectionMenu = menu;
}

// The stories of the tower itself, each of which is told once

void RaidStoryBaseLayer::tellNews(Callback then)
{
    playNovel(chapters.levelNovelId, [=, this] {
        updateContents();
        appearArrows(then);
    });
}

void RaidStoryBaseLayer::appearArrows(Callback then)
{
    // The half second adds to SECONDS_BEFORE_A_STORY, so the story starts 1.5 seconds after this
    // call, but 1 second after playChapterNovel.
    playNovel(chapters.chapterNovelId, std::move(then), 0.5f);
}

void RaidStoryBaseLayer::playChapterNovel(Callback then)
{
    playNovel(chapters.chapterNovelId, std::move(then));
}

void RaidStoryBaseLayer::playNovel(const std::string& novelId, Callback then, float pause)
{
    // With no story to tell, or one already read, the chain goes on at once, without cover or
    // wait.
    if (novelId.empty() || CHAPTER_STORIES.isRead(novelId))
        return then();
    const auto onTold = [=, this] {
        playRaidMusic(token, nullptr);
        cover->open(then, FADE_SECONDS);
    };
    // The capture copies novelId, which refers into chapters, so chapters may change during the
    // wait. The cover turns black before the story goes up, and opens again only when it has been
    // told and the raid music is back.
    runAction(after(pause + SECONDS_BEFORE_A_STORY, [=, this] {
        cover->turnBlack();
        playOnce(*this, STORY_Z, novelId, CHAPTER_STORIES, onTold);
    }));
}

// What a story has opened

void RaidStoryBaseLayer::onStoryRead(const std::string& storyMasterId)
{
    // find gets the old count before exchange replaces it. With 2 levels before and 3 now, levels
    // is 2, grows is true, and only the third chapter can set chapterNovelId.
    const int levels = std::exchange(chapters, OpenChapters::find(chapters.count)).count;
    const bool grows = chapters.count > levels;
    const bool revealsRaid = RaidIdeaAreaController::isRevealedBy(storyMasterId);
    if (!grows && !revealsRaid)
        return;

    removeMenus();
    isBusy = true;
    const auto finish = [=, this] {
        isBusy = false;
        if (revealsRaid)
            callIfSet(onLeave);
    };
    // Without growth, only a revealed raid gets this far, so finish leads straight out.
    if (!grows)
        return finish();
    extendTower([=, this] {
        if (revealsRaid)
            playNovel(chapters.levelNovelId, finish); // the next visit tells the rest
        else
            tellNews(finish);
    });
}

void RaidStoryBaseLayer::removeMenus()
{
    if (const auto menu = sectionMenu.lock())
        menu->remove();
    if (const auto menu = chapterMenu.lock())
        menu->removeFromParent();
}

void RaidStoryBaseLayer::extendTower(Callback then)
{
    // At 2 levels the tower still fits the town; the third sends it to the city, provided that
    // onOutgrown is set. In that case `then` isn't called, and the layer stays busy while it gives
    // way.
    const bool isOutgrown = onOutgrown && chapters.count > LEVELS_IN_TOWN;
    const auto white = ColorLayer::create(withAlpha(Color::WHITE, 255));
    white->setOpacity(0);
    addChild(white, ZOrder::LOADING);
    white->runAction(sequence({
        delay(0.5f),
        easeIn(fadeIn(0.5f), 3),
        call([this] { playEffect(token, Resources::Sound::RaidTrailerWhiteout); }),
        after(0.9f,
            [=, this] {
                // The tower changes 0.5 + 0.5 + 0.9 = 1.9 seconds in, while the white hides it;
                // the fade out begins 0.4 seconds later.
                disappearArrows();
                appearTower();
                layout->child(BACK)->setVisible(!isOutgrown);
            }),
        delay(0.4f),
        easeOut(fadeOut(0.5f), 3),
        after(isOutgrown ? 0.5f : 1,
            [=, this] {
                if (isOutgrown)
                    giveWayToCity();
                else
                    then();
            }),
        removeSelf(),
    }));
}

void RaidStoryBaseLayer::giveWayToCity()
{
    // At the end of the step back the cover's scale is 0.82 times 1 / 0.82, which is 1, so the
    // black still fills the screen; unscaled, it would leave the edges bare.
    constexpr float FAR_SCALE = 0.82f;
    cover->setScale(1 / FAR_SCALE); // it steps back with the rest
    const auto stepBack = easeIn(scaleTo(1.5f, FAR_SCALE), 3);
    // The cover waits 1 second and closes in 0.5, so it is black just as the step back of 1.5
    // seconds ends. onOutgrown follows at 2 seconds.
    const auto turnBlack = after(1, [this] { cover->close({}, 0.5f); });
    runAction(sequence({ parallel({ stepBack, turnBlack }), after(0.5f, [this] { callIfSet(onOutgrown); }) }));
}

}
