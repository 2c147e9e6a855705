/*
 * Lays out one page of a chapter's sections over its map and reports touches on sections and
 * arrows through callbacks. Pages count from 0. The map gives the layer its size, and the layout,
 * the animation and the resting place are all reckoned from that. Whether an arrow is visible is
 * the only record of whether there is a page on that side: touches and hasPage() both read it.
 * During a slide the titles move against the page, so that they seem to stand still.
 */
#include "game/screens/quest/world/KiokuSectionListLayer.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/Sprite.h"
#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/master/story/ChapterMaster.h"
#include "game/screens/quest/world/KiokuSectionNode.h"
#include "game/ui/UIUtil.h"
#include "game/ui/framedPictures.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/UserData.h"
#include "game/userdata/quests/SectionUtil.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

// The tags of the slots run downwards from LAST_SLOT: the six sections of a page take 9 to 4.
enum Tag {
    CHAPTER = 1,
    HEADING = 3,
    LAST_SLOT = 9,
    LINE_OF_FIRST_PAGE = 10,
    NEXT = 11,
    PREVIOUS = 12,
    ICON = 13,
    COUNT = 14,
    LINE_OF_LATER_PAGES = 17
};
enum Z { MAP_Z = 1, LAYOUT_Z = 3 };

constexpr auto TITLES = { CHAPTER, HEADING, ICON, COUNT };
constexpr auto ARROWS = { PREVIOUS, NEXT };
// KiokuSectionGestureLayer removes a leaving page after a time of its own, also 0.3 seconds. If
// this one were longer, the page would vanish before it had finished sliding.
constexpr float SLIDE_SECONDS = 0.3f;

constexpr const char* BACKGROUNDS[] = { "common/bg/QuestMap_09.jpg.plist", "common/bg/QuestMap_10.jpg.plist" };
constexpr Resources::QAV MAP_ANIMATIONS[] = { Resources::QAV::AnotherWorldQuestMap,
    Resources::QAV::AnotherWorldQuestMap2 };

}

void KiokuSectionListLayer::getRequiredAssets(AssetNames& files)
{
    KiokuSectionNode::getRequiredAssets(files);
    files.insert(std::begin(BACKGROUNDS), std::end(BACKGROUNDS));
    addAssets(files, Resources::Layout::QuestChapter6, Resources::Image::WorldMemory112, MAP_ANIMATIONS[0],
        MAP_ANIMATIONS[1]);
}

int KiokuSectionListLayer::countPages(const ChapterMaster& chapter)
{
    // Rounds up: 13 sections give (13 + 5) / 6 = 3 pages. A chapter without sections still has one
    // page, which is empty.
    return std::max((static_cast<int>(chapter.getSections().size()) + SLOTS - 1) / SLOTS, 1);
}

bool KiokuSectionListLayer::init(const AssetToken& newToken, const ChapterMaster& chapter, int page)
{
    token = newToken;
    setCascadeOpacityEnabled(true);
    // Comes first, since it sets the content size by which the layout is centred.
    addBackground(page);

    layout = add(loadLayout(token, Resources::Layout::QuestChapter6), LAYOUT_Z);
    layout->setCascadeOpacityEnabled(true);
    layout->setAnchorPoint(ANCHOR_CENTER);
    layout->setPosition(getContentSize().center());

    layout->write(CHAPTER, chapter.getName());
    layout->write(COUNT, tableText("quest_Quest_Chapter6.14", UserData::getInstance()->getKioku()));
    fitPictureIn(layout->child(ICON), token, Resources::getPath(Resources::Image::WorldMemory112));
    layout->child(LINE_OF_LATER_PAGES)->setVisible(page > 0);
    layout->child(LINE_OF_FIRST_PAGE)->setVisible(page == 0);
    layout->child(PREVIOUS)->setVisible(page > 0);
    // With three pages, page 1 still has a next one (2 < 3), but page 2 has none.
    layout->child(NEXT)->setVisible(page + 1 < countPages(chapter));
    for (int arrow : ARROWS)
        UIUtil::runSwingRepeatedly(layout->child(arrow), arrow == NEXT);
    // A touch on an arrow is claimed and goes no further; any other is declined, so that the
    // sections can have it.
    addListener({ .swallows = true, .onBegan = [this](const Touch& touch) { return touchArrow(touch.location); } });
    addSections(token, chapter, page);
    return true;
}

// The pages after the second look like it.
void KiokuSectionListLayer::addBackground(int page)
{
    // Page 0 has the first look; page 1 and those after it have the second.
    const int look = std::min(page, 1);
    background = add(AssetFileUtils::getBackgroundSprite(token, BACKGROUNDS[look]), MAP_Z);
    setContentSize(background->getContentSize());
    background->setPosition(getContentSize().center());
    if (auto life = QAVNode::create(assetPath(token, MAP_ANIMATIONS[look]))) {
        // The point of the map that lies at the screen's top left corner while the page rests. For
        // a map of 1200 by 800 on a screen of 1000 by 600 it is (100, 700).
        life->setPosition({ (getContentSize().width - visibleSize().width) / 2,
            (getContentSize().height + visibleSize().height) / 2 });
        background->addChild(life);
    }
}

// One that is out of schedule leaves its place empty. An earlier one lies above a later.
void KiokuSectionListLayer::addSections(const AssetToken& nodeToken, const ChapterMaster& chapter, int page)
{
    const auto& all = chapter.getSections();
    // Slot 2 of page 1 holds the section at index 8 and sits in the child with tag 7. The last
    // page ends where the sections do.
    for (int slot = 0; slot < SLOTS && page * SLOTS + slot < std::ssize(all); ++slot) {
        const Section& section = all[page * SLOTS + slot];
        if (!SectionUtil::checkSectionCanPlaySchedule(section))
            continue;
        Node* place = layout->child(LAST_SLOT - slot);
        place->setLocalZOrder(LAST_SLOT - slot);
        // The callback is looked up at the time of the choice, so it may be set after the page has
        // been created.
        place->addChild(
            KiokuSectionNode::create(nodeToken, section, [this, section] { callIfSet(onSectionSelected, section); }));
    }
}

// The page turns as soon as an arrow is touched.
bool KiokuSectionListLayer::touchArrow(Point location) const
{
    for (int arrow : ARROWS) {
        const Node* shown = layout->child(arrow);
        // A hidden arrow still has its box, so visibility has to be checked as well.
        if (!shown->isVisible() || !shown->getWorldBoundingBox().contains(location))
            continue;
        callIfSet(onSelectedArrow, arrow == PREVIOUS);
        return true;
    }
    return false;
}

bool KiokuSectionListLayer::hasPage(bool previous) const
{
    return layout->child(previous ? PREVIOUS : NEXT)->isVisible();
}

void KiokuSectionListLayer::stopSwing()
{
    for (int arrow : ARROWS)
        UIUtil::stopSwingRepeatedly(layout->child(arrow));
}

Point KiokuSectionListLayer::getRestingPlace() const
{
    // Negative where the map is larger than the screen: 1200 by 800 on 1000 by 600 gives (-100,
    // -100).
    return visibleSize().center() - getContentSize().center();
}

void KiokuSectionListLayer::slide(Point distance, bool isLeaving)
{
    runAction(moveBy(SLIDE_SECONDS, distance));
    for (int tag : TITLES) {
        Node* title = layout->child(tag);
        // An arriving page starts `distance` short of its rest. The title is put ahead by as much,
        // so it already shows in its final place, and the opposite move then brings it back to its
        // own position in the layout.
        if (!isLeaving)
            title->setPosition(title->getPosition() + distance);
        title->runAction(moveBy(SLIDE_SECONDS, -distance));
    }
    if (!isLeaving)
        return;
    // Only the arrows of a leaving page are held still; those of an arriving page ride in with it.
    for (int arrow : ARROWS)
        layout->child(arrow)->runAction(moveBy(SLIDE_SECONDS, -distance));
}

}
