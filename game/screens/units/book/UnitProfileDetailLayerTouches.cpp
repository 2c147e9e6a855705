// What can be done with the page.
#include "engine/input/fingers.h"
#include "engine/scene/Director.h"
#include "game/base/callIfSet.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/units/book/UnitProfileDetailLayer.h"
#include "game/screens/units/book/UnitProfileDetailScene.h"
#include "game/screens/units/book/UnitProfileProfileLayer.h"
#include "game/screens/units/book/UnitProfileRowsLayer.h"
#include "game/screens/units/book/bookTags.h"
#include "game/ui/UIUtil.h"
#include "game/ui/thumbnails/UnitNode.h"

namespace korvan {

using namespace engine;
using namespace bookTags;

namespace {
constexpr float CROSS_FADE_SECONDS = 0.2f;
}

void UnitProfileDetailLayer::setupTouchListener()
{
    // One finger at a time: the exchange marks the page as held and turns a second finger away
    // until clearTouchParam has run. Visibility is tested first, so that a hidden form neither
    // takes the finger nor marks itself as held.
    addListener({
        .swallows = true,
        .onBegan =
            [this](const Touch& touch) {
                if (!isVisible() || std::exchange(isTouching, true))
                    return false;
                onTouchBeganLayer(touch.location);
                return true;
            },
        .onMoved = [this](const Touch& touch) { onTouchMovedLayer(touch.location); },
        .onEnded = [this](const Touch&) { onTouchEndedLayer(); },
        .onCancelled = [this](const Touch&) { clearTouchParam(); },
    });
}

void UnitProfileDetailLayer::onEnter()
{
    Layer::onEnter();
    // A page that was left while held, as when its picture opened above it, may come back with
    // isTouching still set and would then refuse the next finger.
    clearTouchParam();
}

void UnitProfileDetailLayer::clearTouchParam()
{
    isTouching = closeOnTouchEnd = false;
    touchedUnitNode = nullptr;
    // Emptied before the call, so that a cancel that led back here would find nothing left to
    // cancel.
    if (auto* rows = std::exchange(touchedRows, nullptr))
        rows->onTouchCancelledItemNode();
    abilities.hideInfo();
}

bool UnitProfileDetailLayer::isTouched(int tag, Point location) const
{
    return UIUtil::containLocation(rootNode->child(tag), location);
}

bool UnitProfileDetailLayer::touchInsideOfTransformButton(Point location) const
{
    return rootNode->child(TRANSFORMATION_BUTTON)->isVisible() && isTouched(TRANSFORMATION_BUTTON_AREA, location);
}

// Decides by place, and the first match wins: scroll window, tabs, abilities, transformation,
// picture, and what is left over closes the page. In fullscreen the press does nothing, as the
// release closes it. Tabs, the switch of form and the picture act on the press; thumbnails, rows
// and closing wait for the release.
void UnitProfileDetailLayer::onTouchBeganLayer(Point location)
{
    touchStartLocation = location;
    if (isFullscreen)
        return;
    if (isTouched(SCROLL_WINDOW, location))
        return pressInTab(location);
    if (selectTabAt(location) || abilities.select(location))
        return;
    if (touchInsideOfTransformButton(location)) {
        MenuSound::play(MenuSound::DECIDE01);
        callIfSet(switchTransformationCallback);
    } else if (isTouched(abilities.isEmpty() ? PICTURE : PICTURE_TOUCH_AREA, location)) {
        openFullscreen();
    } else {
        // With abilities shown, a near miss between them doesn't close the page; without them that
        // area closes it like the rest.
        closeOnTouchEnd = abilities.isEmpty() || !isTouched(ABILITY_AREA, location);
    }
}

void UnitProfileDetailLayer::pressInTab(Point location)
{
    if (activeTab == PROFILE) {
        // The loop runs on after a match, so of two thumbnails that overlap the later one is
        // taken.
        for (UnitNode* thumbnail : profileLayer->getUnitNodeList()) {
            if (UIUtil::containLocation(thumbnail, location))
                touchedUnitNode = thumbnail;
        }
    } else if (auto* rows = dynamic_cast<UnitProfileRowsLayer*>(tabs[activeTab]);
        rows && rows->onTouchBeganItemNode(location)) {
        // A tab of another type gives null in the cast, and rows that refuse the press aren't
        // kept, so the release then only clears.
        touchedRows = rows;
    }
}

bool UnitProfileDetailLayer::selectTabAt(Point location)
{
    for (int tab = 0; tab < TAB_COUNT; ++tab) {
        if (!hasTabs[tab] || !isTouched(TAB_BUTTONS[tab].idle, location))
            continue;
        if (tab != activeTab) {
            MenuSound::play(MenuSound::DECIDE01);
            selectTab(ACTIVE_TAB(tab));
        }
        // A tap on the open tab counts as used too; otherwise it would go on to the later checks
        // of onTouchBeganLayer and could close the page.
        return true;
    }
    return false;
}

void UnitProfileDetailLayer::openFullscreen()
{
    MenuSound::play(MenuSound::DECIDE01);
    const auto picture = UnitProfileDetailScene::create(token);
    picture->setUnitFullscreen(unit, profileStatus);
    Director::getInstance().pushScene(picture, Transition::crossFade(CROSS_FADE_SECONDS));
}

// A finger may slide from one ability to the next, but off a line or a thumbnail it means to scroll.
void UnitProfileDetailLayer::onTouchMovedLayer(Point location)
{
    // Past SHORTEST_DRAG the press is dropped for good, so the release opens nothing even if the
    // finger comes back. A finger that is to close the page holds neither of the two, so moving it
    // doesn't call off the closing.
    if ((touchedUnitNode || touchedRows) && location.distanceTo(touchStartLocation) >= SHORTEST_DRAG)
        clearTouchParam();
    abilities.select(location);
}

// What opens something else goes on touching, so that no second tap comes between.
void UnitProfileDetailLayer::onTouchEndedLayer()
{
    if (isFullscreen || closeOnTouchEnd) {
        MenuSound::play(MenuSound::CANCEL);
        Director::getInstance().popScene();
    } else if (const UnitNode* thumbnail = std::exchange(touchedUnitNode, nullptr)) {
        MenuSound::play(MenuSound::DECIDE01);
        UnitProfileDetailScene::open(thumbnail->getUnit(), UnitProfileDetailScene::InPlaceOfThisPage);
    } else if (auto* rows = std::exchange(touchedRows, nullptr)) {
        // touchedRows is already empty here, so a later clearTouchParam doesn't cancel an item
        // whose tap has gone through.
        rows->onTouchEndItemNode(); // it lets go once its story or dialog has closed
    } else {
        clearTouchParam();
    }
}

}
