/*
 * Shows a unit's profile as a full page or as its picture alone, and decides what a touch does.
 * init loads the layout, then either setUnit or setUnitFullscreen fills it and adds the touch
 * listener. Tab buttons, abilities, the transformation and the picture act as the finger comes
 * down, while lines, thumbnails and closing wait for its release. isTouching keeps out further
 * fingers until clearTouchParam resets it, which happens on release, on cancel, on entering the
 * stage or when a story has closed.
 */
#include "game/screens/units/book/UnitProfileDetailLayer.h"

#include "engine/input/fingers.h"
#include "engine/scene/Director.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/units/book/UnitProfileDetailScene.h"
#include "game/screens/units/book/UnitProfileStatusLayer.h"
#include "game/screens/units/book/bookTags.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/units/circles.h"

namespace korvan {

using namespace engine;
using namespace bookTags;

namespace {

constexpr char RACE_SEPARATOR[] = "・";
constexpr float CROSS_FADE_SECONDS = 0.2f;

}

void UnitProfileDetailLayer::getRequiredAssets(AssetNames& files)
{
    AbilityRow::getRequiredAssets(files);
    ProfileTabs::getRequiredAssets(files);
    getCircleAssets(files);
    addAssets(files, Resources::Layout::DictionaryUnitProfile);
}

void UnitProfileDetailLayer::getRequiredContentAssets(AssetNames& files, const Unit& unit)
{
    ProfileTabs::getRequiredContentAssets(files, unit);
    AbilityRow::getRequiredContentAssets(files, unit);
    // A unit without a master adds no picture to the list.
    if (const auto& master = unit->getUnitMaster())
        files.insert(master->getImagePath());
}

bool UnitProfileDetailLayer::init(const AssetToken& granted)
{
    token = granted;
    rootNode = loadLayout(token, Resources::Layout::DictionaryUnitProfile);
    rootNode->setPositionX(ScreenResolution::getOffsetXForSuperWideScreen());
    rootNode->hideChildren(UNUSED);
    addChild(rootNode);
    return true;
}

void UnitProfileDetailLayer::setUnit(const Unit& shown, Unit2::GAINED_PROFILE_STATUS status)
{
    // Unit and status are stored first, since the setup steps below work from them.
    unit = shown;
    profileStatus = status;
    setupUnitDescription();
    rootNode->hideChildren({ FULLSCREEN_PICTURE });
    detailPage::showUnitPicture(*rootNode, PICTURE, PICTURE_COVER, token, *unit, isMasked());
    setupTransformation();
    // The tabs call this when a story or dialog has closed, which may be long after the touch, so
    // it is tied to the life of this layer.
    tabs.build(*rootNode, token, unit, profileStatus, whileAlive(this, [this] { clearTouchParam(); }));
    setupAbility();
    setupTouchListener();
}

void UnitProfileDetailLayer::setUnitFullscreen(const Unit& shown, Unit2::GAINED_PROFILE_STATUS status)
{
    unit = shown;
    profileStatus = status;
    // The tabs and abilities are not built on this path, and the flag makes onTouchBeganLayer
    // return before it asks them anything.
    isFullscreen = true;
    setupUnitDescription();
    detailPage::showUnitPicture(*rootNode, FULLSCREEN_PICTURE, PICTURE_COVER, token, *unit, isMasked());
    // Comes after the description and the picture, since those steps work on nodes that are hidden
    // here, such as the number, the races and the picture's cover.
    hideNormalScreen();
    setupTouchListener();
}

void UnitProfileDetailLayer::setupUnitDescription()
{
    detailPage::showUnit(*rootNode, DETAILS, *unit, RACE_SEPARATOR, isMasked());
    detailPage::showVoiceActor(*rootNode, VOICE_ACTOR, *unit);
}

void UnitProfileDetailLayer::setupTransformation()
{
    // Without another form the button and both labels stay hidden. Otherwise a unit that can
    // transform gets the base form's label, and one that cannot gets the transformed form's.
    const bool hasOtherForm = detailPage::getTransformation(*unit) != nullptr;
    detailPage::write(*rootNode, TRANSFORMED_FORM_LABEL, tableText("unit_transformation"));
    detailPage::write(*rootNode, BASE_FORM_LABEL, tableText("unit_normal"));
    rootNode->child(TRANSFORMATION_BUTTON)->setVisible(hasOtherForm);
    rootNode->child(BASE_FORM_LABEL)->setVisible(hasOtherForm && unit->getCanTransform());
    rootNode->child(TRANSFORMED_FORM_LABEL)->setVisible(hasOtherForm && !unit->getCanTransform());
}

void UnitProfileDetailLayer::setupAbility()
{
    if (!isMasked())
        abilities.build(*rootNode, ABILITIES, token, unit);
}

void UnitProfileDetailLayer::changeActiveTabView(ACTIVE_TAB tab)
{
    // A tab without a button is passed over and the current one stays open, since select needs a
    // layer to show.
    if (tabs.has(tab))
        tabs.select(tab);
}

bool UnitProfileDetailLayer::getShowMultiSkill() const
{
    // Works only after setUnit, because the status layer is made while the tabs are built.
    return tabs.getStatus().getShowMultiSkill();
}

void UnitProfileDetailLayer::setShowMultiSkill(bool show)
{
    tabs.getStatus().setShowMultiSkill(show);
}

// The name, the element and the rarity stay.
void UnitProfileDetailLayer::hideNormalScreen()
{
    rootNode->hideChildren({ SCROLL, SCROLL_WINDOW, DETAILS.number, DETAILS.races, VOICE_ACTOR, PICTURE, ABILITY_INFO,
        PICTURE_COVER, 31, TRANSFORMATION_BUTTON, BASE_FORM_LABEL, TRANSFORMED_FORM_LABEL });
    for (const auto& [label, idle, active] : TAB_BUTTONS)
        rootNode->hideChildren({ label, idle, active });
}

// What a finger does

void UnitProfileDetailLayer::setupTouchListener()
{
    addListener({
        .swallows = true,
        .onBegan =
            [this](const Touch& touch) {
                // Visibility is tested first, so that a hidden page does not set the flag.
                // exchange then sets it and tells whether it was set already, which turns a second
                // finger away.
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
    // Opening a line or a thumbnail leaves isTouching set, so the page has to be freed when it
    // comes back on stage.
    clearTouchParam();
}

void UnitProfileDetailLayer::clearTouchParam()
{
    isTouching = closeOnTouchEnd = false;
    // Also works before the tabs are built, since nothing is held then.
    tabs.cancel();
    abilities.hideInfo();
}

bool UnitProfileDetailLayer::isTouched(int tag, Point location) const
{
    return UIUtil::containLocation(rootNode->child(tag), location);
}

bool UnitProfileDetailLayer::touchInsideOfTransformButton(Point location) const
{
    // The button tells whether there is another form, while a separate node marks the area that
    // takes the touch.
    return rootNode->child(TRANSFORMATION_BUTTON)->isVisible() && isTouched(TRANSFORMATION_BUTTON_AREA, location);
}

void UnitProfileDetailLayer::onTouchBeganLayer(Point location)
{
    // Kept for onTouchMovedLayer, which measures a drag from here.
    touchStartLocation = location;
    if (isFullscreen)
        return;
    // The scroll window comes first and keeps its touches, so nothing there can change tabs or
    // close the page.
    if (isTouched(SCROLL_WINDOW, location))
        return tabs.press(location);
    // Tabs are asked before abilities, and whichever takes the touch ends the search.
    if (tabs.selectAt(location) || abilities.select(location))
        return;
    if (touchInsideOfTransformButton(location)) {
        MenuSound::play(MenuSound::DECIDE01);
        callIfSet(switchTransformationCallback);
    } else if (isTouched(abilities.isEmpty() ? PICTURE : PICTURE_TOUCH_AREA, location)) {
        // Without abilities the picture node itself takes the touch, otherwise the separate
        // PICTURE_TOUCH_AREA does.
        openFullscreen();
    } else {
        // A touch in the ability area that misses every ability does nothing, so a near miss does
        // not close the page. Without abilities that area counts as empty space.
        closeOnTouchEnd = abilities.isEmpty() || !isTouched(ABILITY_AREA, location);
    }
}

void UnitProfileDetailLayer::openFullscreen()
{
    MenuSound::play(MenuSound::DECIDE01);
    const auto picture = UnitProfileDetailScene::create(token);
    // Passes on the same status, so that the large picture is masked just as it is here.
    picture->setUnitFullscreen(unit, profileStatus);
    Director::getInstance().pushScene(picture, Transition::crossFade(CROSS_FADE_SECONDS));
}

// A finger may slide from one ability to the next, but off a line or a thumbnail it means to scroll.
void UnitProfileDetailLayer::onTouchMovedLayer(Point location)
{
    // Measured from where the finger came down and not from the last move, so a slow slide adds up
    // to a drag as well.
    if (tabs.isHeld() && location.distanceTo(touchStartLocation) >= SHORTEST_DRAG)
        clearTouchParam();
    abilities.select(location);
}

// What opens something else goes on touching, so that no second tap comes between.
void UnitProfileDetailLayer::onTouchEndedLayer()
{
    // On the full screen any touch closes, as closeOnTouchEnd is never set there.
    if (isFullscreen || closeOnTouchEnd) {
        MenuSound::play(MenuSound::CANCEL);
        Director::getInstance().popScene();
    } else if (!tabs.release()) {
        // Nothing was held, so the page is ready for the next touch at once. This also hides the
        // ability's text, which therefore shows only while the finger is down.
        clearTouchParam();
    }
}

}
