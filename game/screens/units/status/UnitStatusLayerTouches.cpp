// What can be done with the page.
#include "engine/scene/Director.h"
#include "game/base/callIfSet.h"
#include "game/master/owned/MaterialUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/screens/units/status/UnitStatusLayer.h"
#include "game/ui/UIUtil.h"
#include "game/ui/units/FavoriteHeart.h"

namespace korvan {

using namespace engine;
using namespace statusTags;

namespace {

// Given in seconds, and used just for the passage from the page to its picture.
constexpr float CROSS_FADE_SECONDS = 0.2f;

// One that only stands for its kind, such as a material that the player has yet to find, has nothing to lock.
bool isHeld(const Unit2& unit)
{
    // Materials are counted by the stack of their master id, so a missing stack or a count of 0
    // means not held. Other units are held once they have an id of their own.
    if (!unit.isMaterialUnit())
        return !unit.getID().empty();
    const auto stack = MaterialUnit::get(unit.getUnitMasterId());
    return stack && stack->getCount() > 0;
}

}

void UnitStatusLayer::onEnter()
{
    Layer::onEnter();
    // A page that has closed keeps `isTouching` set, so entering it again must clear the flag, or
    // `onTouchBeganLayer` would turn down new touches.
    isTouching = false;
    // Once, even if the page is left for the picture and entered again.
    if (!wakeupMessage.empty())
        news.play(token, *this, { std::exchange(wakeupMessage, "") }, nullptr);
}

void UnitStatusLayer::setupFavoriteButton()
{
    if (!isHeld(*unit))
        return;
    // The closure holds its own share of the unit, so the unit lasts as long as the heart may ask.
    // A material is named by its master id in a field, any other unit by its own id as the key of
    // the object.
    auto makeWish = [shown = unit](bool isFavorite) -> FavoriteHeart::Wish {
        if (shown->isMaterialUnit())
            return { "target_material",
                json::object({ { "unit_master_id", shown->getUnitMasterId() }, { "favorite", isFavorite } }) };
        return { "target_units", json::object({ { shown->getID(), isFavorite } }) };
    };
    heart = FavoriteHeart::addTo(*rootNode, { MARK_FAVORITE, UNMARK_FAVORITE }, token, unit->getFavorite(), makeWish);
    // The heart rests while a touch on the page is under way, and also after the page has closed,
    // since the flag then stays set.
    heart->mayAct = [this] { return !isTouching; };
}

void UnitStatusLayer::setupTouchListener()
{
    addListener({
        .swallows = true,
        .onBegan = [this](const Touch& touch) { return isVisible() && onTouchBeganLayer(touch.location); },
        .onMoved = [this](const Touch& touch) { onTouchMovedLayer(touch.location); },
        .onEnded = [this](const Touch& touch) { onTouchEndedLayer(touch.location); },
        .onCancelled = [this](const Touch&) { isTouching = closeOnTouchEnd = false; },
    });
}

bool UnitStatusLayer::isTouched(int tag, Point location) const
{
    const Node* node = rootNode->getChildByTag(tag);
    return node && UIUtil::containLocation(node, location);
}

bool UnitStatusLayer::touchInsideSkillButton(Point location) const
{
    // The touch area stays in place when both buttons are hidden, so it counts only while one of
    // them shows.
    return (rootNode->child(SINGLE_SKILL_BUTTON)->isVisible() || rootNode->child(MULTI_SKILL_BUTTON)->isVisible())
        && isTouched(SKILL_BUTTON_AREA, location);
}

bool UnitStatusLayer::isTouchOnSwitch(Point location) const
{
    return (heart && heart->containLocation(location)) || touchInsideSkillButton(location);
}

// The order of the checks matters. A message takes the tap first, then the switches, and only then
// does the page itself begin a touch that may close it.
bool UnitStatusLayer::onTouchBeganLayer(Point location)
{
    if (isShowingMessage()) {
        news.tap();
        return true;
    }
    abilities.hideInfo();
    if (touchInsideSkillButton(location)) {
        switchSkillSection();
        return true;
    }
    // The touch is claimed but `isTouching` stays false, so the heart may still act and lifting
    // the finger does not close the page.
    if (isTouchOnSwitch(location))
        return true;
    // Turns down a second finger, and touches on the page while the favorite mark is being sent.
    if (isTouching || (heart && heart->isSending()))
        return false;

    isTouching = true;
    // Without a back button, or in fullscreen, `onTouchEndedLayer` closes the page wherever the
    // touch began. An ability under the finger only shows its info, and `closeOnTouchEnd` stays
    // false.
    if (!isBackButtonVisible || isFullscreen || abilities.select(location))
        return true;
    // With abilities, a touch in the gap between two icons still lies in `ABILITY_AREA`, so it
    // does not close the page. Without them, whatever lies off the picture closes it.
    const bool hasAbilities = !abilities.isEmpty();
    if (isTouched(hasAbilities ? PICTURE_TOUCH_AREA : PICTURE, location))
        openFullscreen();
    else
        closeOnTouchEnd = !hasAbilities || !isTouched(ABILITY_AREA, location);
    return true;
}

// A finger may slide from one ability to the next.
void UnitStatusLayer::onTouchMovedLayer(Point location)
{
    if (isVisible() && isBackButtonVisible && !isShowingMessage())
        abilities.select(location);
}

void UnitStatusLayer::onTouchEndedLayer(Point location)
{
    if (!isVisible() || !isTouching)
        return;
    const bool closes = closeOnTouchEnd || !isBackButtonVisible || isFullscreen;
    // Lifting the finger over the heart or the skill button calls off the closing, even if the
    // touch began elsewhere.
    if (!closes || isTouchOnSwitch(location)) {
        isTouching = closeOnTouchEnd = false;
        abilities.hideInfo();
        return;
    }
    closeOnTouchEnd = false;
    MenuSound::play(MenuSound::CANCEL);
    callIfSet(endCallback); // and it goes on touching, so that no second tap closes what lies below
}

void UnitStatusLayer::openFullscreen()
{
    MenuSound::play(MenuSound::DECIDE01);
    const auto picture = UnitStatusScene::create(token, unit, isOther, isUnknownView, true);
    picture->setCallback(UnitStatusScene::popRunningScene);
    Director::getInstance().pushScene(picture, Transition::crossFade(CROSS_FADE_SECONDS));
}

}
