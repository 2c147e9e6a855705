/*
 * Builds the left side of a choice screen, a unit's picture and abilities, and tells the touches
 * on them apart. Subclasses call `init`, fill the list that `getListView` finds in the layout, and
 * ask `leave` before they open the next screen.
 */
#include "game/screens/growth/common/UnitChoiceScene.h"

#include "engine/input/fingers.h"
#include "game/master/owned/Unit2.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/growth/common/showHint.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/ui/followRefetches.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/ui/units/detailPage.h"

namespace korvan {

using namespace engine;

namespace {

constexpr AbilityRow::Tags ABILITIES{
    .icons = { 16, 17, 18, 19, 20, 21, 22, 23 }, .levels = { 8, 9, 10, 11, 12, 13, 14, 15 }, .info = 1
};
constexpr char HOLD_TIMER[] = "holdUnit";

enum Tag { LIST = 6, PICTURE = 24, PICTURE_COVER = 25 };
constexpr int VIEW = 1; // in the list

}

void UnitChoiceScene::getRequiredAssets(AssetNames& files)
{
    AbilityRow::getRequiredAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
    getHintAssets(files);
}

void UnitChoiceScene::getRequiredContentAssets(AssetNames& files, const Unit& shown)
{
    // The unit and its master must exist; neither is checked here or in `init`.
    files.insert(shown->getUnitMaster()->getImagePath());
    AbilityRow::getRequiredContentAssets(files, shown);
}

bool UnitChoiceScene::init(const AssetToken& granted, const ScreenFrame& frame, Unit shown)
{
    if (!SceneBase::init(granted))
        return false;
    // Set before the picture and the abilities, which are built from it.
    unit = std::move(shown);
    baseNode = frame.build(*this, token).layout;
    detailPage::showBigPicture(*baseNode, PICTURE, PICTURE_COVER, token, unit->getUnitMaster()->getImagePath());
    abilities.build(*baseNode, ABILITIES, token, unit);
    listenForFingers();
    contents = { baseNode };
    // Back to the list, which knows the unit as it is now.
    followRefetches(*this, [] { Director::getInstance().popScene(); });
    return true;
}

// Only tests the lock. The caller has to take it when this returns true, or a second tap would
// pass as well.
bool UnitChoiceScene::leave()
{
    if (lock.isHeld())
        return false;
    MenuSound::play(MenuSound::DECIDE01);
    return true;
}

FastScrollView* UnitChoiceScene::getListView() const
{
    return childOf<FastScrollView>(baseNode->child(LIST), VIEW);
}

void UnitChoiceScene::listenForFingers()
{
    addListener({
        .onBegan = [this](const Touch& touch) { return beginTouch(touch.location); },
        .onMoved =
            [this](const Touch& touch) {
                // A press that began on the picture waits for the unit's page, so sliding on to an
                // ability doesn't select it.
                if (!isUnitPressed)
                    abilities.select(touch.location);
            },
        .onEnded = [this](const Touch&) { endTouch(); },
        .onCancelled = [this](const Touch&) { endTouch(); },
    });
}

bool UnitChoiceScene::beginTouch(Point location)
{
    if (lock.isHeld() || isShowingDialog())
        return false;
    // Abilities are tried first, so one that overlaps the picture wins and no timer starts.
    if (abilities.select(location))
        return true;
    if (!baseNode->child(PICTURE_COVER)->getWorldBoundingBox().contains(location))
        return false;
    isUnitPressed = true;
    // `endTouch` takes this timer back, so the page opens only if the finger stays down for the
    // whole `LONG_PRESS_SECONDS`.
    scheduleOnce(HOLD_TIMER, LONG_PRESS_SECONDS, [this] { UnitStatusScene::showUnitStatus(unit, false, false); });
    return true;
}

// Undoes both kinds of touch without asking which it was, and serves a cancelled touch just the
// same.
void UnitChoiceScene::endTouch()
{
    isUnitPressed = false;
    unschedule(HOLD_TIMER);
    abilities.hideInfo();
}

}
