/*
 * Lays out a chapter's playable sections along a road, and turns taps and flicks into a quest
 * list, an unlocking or a change of chapter. init() places everything once by a MapPlan and
 * scrolls to where the player has got to. After that a tap goes through onSectionTapped(), which
 * drops it while something else is under way, whereas SectionScene calls openSection() directly.
 * The arrows and the second flick past an end both finish in leave(), which acts only while
 * MainStoryManager is ready.
 */
#include "game/screens/quest/world/SectionSelectLayer.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/screens/quest/QuestMenuLayer.h"
#include "game/screens/quest/world/MainSectionNode.h"
#include "game/screens/quest/world/MapPlan.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/UIUtil.h"
#include "game/ui/scroll/FastHorizontalScrollView.h"
#include "game/userdata/quests/QuestBook.h"
#include "game/userdata/quests/SectionUtil.h"

namespace korvan {

using namespace engine;

namespace {

constexpr auto PREVIOUS_PICTURE = "common/image/common_flick01_left.png";
constexpr auto NEXT_PICTURE = "common/image/common_flick01_right.png";
constexpr auto ROAD_PICTURE = "ui/home/world/map_road.png"; // its pieces join
// The width equals MapPlan::ARROW_WIDTH, the room that the plan leaves for an arrow, so the two
// change together.
constexpr Size ARROW_SIZE{ 85, 109 };
constexpr float ARROW_BELOW_MIDDLE = 73;
constexpr float SECTION_BELOW_ARROW = 140;
constexpr float ROAD_BELOW_ARROW = 62;
constexpr int SECTION_Z = 1;
constexpr int ARROW_Z = 10;

constexpr float TAP_REST_SECONDS = 1;
constexpr float SCROLL_REST_SECONDS = 0.6f;

// The sections and the road are placed from this height too: on a display 640 high the arrows
// stand at 247, the sections at 107 and the road at 185.
float getArrowHeight()
{
    return visibleSize().height / 2 - ARROW_BELOW_MIDDLE;
}

// The sections that the player has come to, from the first one on.
int countReached(const ChapterMaster& chapter)
{
    const auto& all = chapter.getSections();
    // Counting stops at the first locked section, even if a later one is open. With none locked,
    // the result is the full number.
    return static_cast<int>(std::ranges::find_if(all, SectionUtil::isLocked) - all.begin());
}

}

void SectionSelectLayer::getRequiredAssets(AssetNames& files)
{
    MainSectionNode::getRequiredAssets(files);
    QuestMenuLayer::getRequiredAssets(files);
    files.insert({ PREVIOUS_PICTURE, NEXT_PICTURE, ROAD_PICTURE });
}

void SectionSelectLayer::getRequiredContentAssets(AssetNames& files, const ChapterMaster& chapter)
{
    for (const auto& section : chapter.getSections())
        MainSectionNode::getRequiredContentAssets(files, *section);
}

bool SectionSelectLayer::init(const AssetToken& newToken, FastHorizontalScrollView* view)
{
    token = newToken;
    scrollView = view;
    const auto chapter = ChapterMaster::get(MainStoryManager::getInstance()->getSelectChapterId());
    if (!chapter)
        return false;
    layOut(*chapter);

    const auto getDistance = [](const Touch& touch) { return touch.location.x - touch.startLocation.x; };
    // `isFlicking` stays set once the finger has gone far enough, even if it comes back, so
    // letting go over a section is then no tap. flick() goes by the final distance alone.
    addListener({ .onBegan =
                      [this](const Touch&) {
                          isFlicking = false;
                          return isReady();
                      },
        .onMoved = [=, this](const Touch& touch) { isFlicking |= std::abs(getDistance(touch)) >= FLICK_DISTANCE; },
        .onEnded = [=, this](const Touch& touch) { flick(getDistance(touch)); } });
    return true;
}

void SectionSelectLayer::layOut(const ChapterMaster& chapter)
{
    const auto chapters = ChapterUtil::getChaptersOf(MainStoryManager::getInstance()->getSelectScenarioId());
    const auto present = std::ranges::find(chapters, chapter.getID(), &ChapterMaster::getID);
    // A chapter that is missing from its scenario's list leaves `present` at the end, and neither
    // arrow appears.
    const bool hasPrevious = present != chapters.begin() && present != chapters.end();
    // The distance is tested first, because present[1] exists only if another chapter follows.
    const bool hasNext = std::ranges::distance(present, chapters.end()) > 1 && !ChapterUtil::isLocked(present[1]);

    std::vector<Section> playable;
    std::ranges::copy_if(chapter.getSections(), std::back_inserter(playable), SectionUtil::checkSectionCanPlay);
    const float side =
        ScreenResolution::getOffsetXForSuperWideScreen() - ScreenResolution::getSuperWideScreenMarginLeft();
    const MapPlan plan = MapPlan::make(
        side, static_cast<int>(playable.size()), hasPrevious, hasNext, chapter.getChapterBgScrollNodeMin());

    setContentSize({ plan.width, visibleSize().height });
    // `side` is kept free at both ends: the plan starts after it, and the scroll range adds it
    // once more behind the plan.
    scrollView->setScrollSize({ plan.width + side, visibleSize().height });
    addRoad(plan.width + side);
    for (size_t index = 0; index < playable.size(); ++index)
        addSection(playable[index], plan.sections[index]);
    if (hasPrevious)
        addArrow(previous, PREVIOUS_PICTURE, side + ARROW_SIZE.width * 0.75f, false);
    // Measured from the end of the map, which can lie well beyond the last section when the plan
    // was widened to its minimum.
    if (hasNext)
        addArrow(next, NEXT_PICTURE, plan.width - ARROW_SIZE.width * 0.75f, true);

    // With 3 sections reached, 4 * 280 = 1120 points are to show. If the window is 1000 wide and
    // the map is long enough, it starts 120 to the left.
    const float left = plan.getScrollTo(countReached(chapter), visibleSize().width - side);
    scrollView->scrollToPoint({ -left, 0 }, false);
    // The map rests where it opened for 0.6 seconds before the player can scroll it.
    scrollView->setEnableScroll(false);
    scheduleOnce("allowScrolling", SCROLL_REST_SECONDS, [this] { scrollView->setEnableScroll(true); });
}

// From beyond one end of the map to beyond the other.
void SectionSelectLayer::addRoad(float end)
{
    for (float x = 0; x < std::max(end, visibleSize().width);) {
        const auto piece = AssetFileUtils::getSprite(token, ROAD_PICTURE);
        // Without a width x would never grow, and the loop would not end.
        if (piece->getContentSize().width == 0)
            return;
        piece->setAnchorPoint({});
        piece->setPosition({ x, getArrowHeight() - ROAD_BELOW_ARROW });
        addChild(piece);
        x += piece->getContentSize().width;
    }
}

void SectionSelectLayer::addSection(const Section& section, float x)
{
    const auto node = MainSectionNode::create(token, section);
    node->setPosition({ x, getArrowHeight() - SECTION_BELOW_ARROW });
    node->setOnButtonSelected([this, node = node.get()] { onSectionTapped(*node); });
    // These are bare pointers, and the nodes live as children of this layer, so a node that is
    // removed has to leave the list too.
    sections.push_back(node.get());
    addChild(node, SECTION_Z);
}

void SectionSelectLayer::addArrow(Exit& exit, const char* picture, float x, bool pointsRight)
{
    exit.arrow = add(Button::create(NineSliceSprite::create(assetPath(token, picture))), ARROW_Z);
    exit.arrow->setPreferredSize(ARROW_SIZE);
    exit.arrow->setPosition({ x, getArrowHeight() });
    // leave() tells the two exits apart by address, so the handler has to keep a reference to the
    // member itself; a copy would pass for `previous`.
    exit.arrow->addTapHandler([this, &exit] { leave(exit); });
    UIUtil::runSwingRepeatedly(exit.arrow, pointsRight);
}

void SectionSelectLayer::openSection(const Section& section, bool isAnimated)
{
    const auto node = std::ranges::find(sections, section->getID(), &MainSectionNode::getSectionId);
    // A section that has no node on the map is not barred here, and checkSectionCanPlay() still
    // decides about it.
    const bool isBarred = node != sections.end() && ((*node)->isLocked() || (*node)->isLockedByKioku());
    const auto* story = MainStoryManager::getInstance();
    const QuestPlace place{ ScenarioMaster::get(story->getSelectScenarioId()),
        ChapterMaster::get(story->getSelectChapterId()), section };
    const bool isInTables = place.scenario && place.chapter; // they may have changed since the map was laid out
    if (isBarred || !isInTables || !SectionUtil::checkSectionCanPlay(section))
        return;

    const auto list = QuestMenuLayer::create(token, place);
    // The settings go in before either way of showing the list, so the callback is in place when
    // the showing ends.
    list->setDissmissEnabled(questMenuCloses);
    list->setOnDidFinishedShowCallback(onSectionOpened);
    questMenuLayer = list;
    if (isAnimated)
        list->show();
    else
        list->showWithoutAnimation(false);
}

void SectionSelectLayer::onSectionTapped(MainSectionNode& node)
{
    // The tap may be the end of a drag, or come while an earlier one is still being answered.
    if (scrollView->getTouchMove() || isFlicking || isOpening || unlocking.isHeld() || !isReady())
        return;
    // Asked before the memories, so that a section in the state LOCKED_NEEDS_KIOKU sounds locked
    // and does not ask for them.
    if (node.isLocked())
        return MenuSound::play(MenuSound::LOCKED);

    MenuSound::play(MenuSound::DECIDE01);
    // The lock is held until the unlocking reports its end, however long that takes, whereas the
    // opening of a list blocks taps for a fixed second.
    if (node.isLockedByKioku())
        return node.unlockKiokuSection(unlocking.hold());
    isOpening = true;
    scheduleOnce("allowOpening", TAP_REST_SECONDS, [this] { isOpening = false; });
    openSection(node.getSection(), true);
}

// The first flick past an end arms it, and the second one leaves. Any other disarms both.
void SectionSelectLayer::flick(float distance)
{
    // A finger that moves left draws in what lies to the right, so a negative distance leads to
    // the next chapter.
    const bool isForward = distance < 0;
    Exit& exit = isForward ? next : previous;
    Exit& other = isForward ? previous : next;
    other.isArmed = false;
    if (std::abs(distance) < FLICK_DISTANCE) {
        exit.isArmed = false;
        return;
    }
    const bool isAtEnd = isForward ? scrollView->isLeft() : scrollView->isRight();
    if (!exit.arrow || !isAtEnd)
        return;
    // exchange() gives back the old flag: the first flick finds false and arms the exit, the
    // second finds true, disarms it and leaves.
    if (std::exchange(exit.isArmed, !exit.isArmed))
        leave(exit);
}

// The map is deaf until another one has taken its place.
bool SectionSelectLayer::isReady()
{
    return MainStoryManager::getInstance()->getState() == MainStoryManager::State::READY;
}

void SectionSelectLayer::leave(const Exit& exit)
{
    // A tap on an arrow does not pass through the touch listener's test in init(), so readiness is
    // asked for here as well.
    if (!isReady())
        return;
    auto* story = MainStoryManager::getInstance();
    if (&exit == &next)
        story->nextChapter();
    else
        story->prevChapter();
}

}
