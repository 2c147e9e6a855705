// What a finger does on the pages: arrows, taps on slots, and long presses for the details of what stands there.
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/decks/DeckManager.h"
#include "game/screens/decks/UnitOrganizationDeckNode.h"
#include "game/screens/decks/UnitOrganizationTopScene.h"
#include "game/screens/garage/BikeGarageManager.h"
#include "game/screens/units/ArtifactStatusScene.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/ui/UIUtil.h"
#include "game/ui/fingers.h"
#include "game/ui/scroll/CyclicHorizontalScroll.h"
#include "game/ui/thumbnails/ArtifactNode.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/userdata/bikes/BikeBox.h"
#include "game/userdata/decks/DeckBox.h"

namespace korvan {

using namespace engine;

namespace {
// One name for both calls, so that endTouch cancels the very timer that beginTouch started.
constexpr char HOLD_TIMER[] = "hold";
}

bool UnitOrganizationTopScene::beginTouch(Point location)
{
    const bool isPrevious = UIUtil::containLocation(previousArrow, location);
    if (isPrevious || UIUtil::containLocation(nextArrow, location)) {
        // The sound is tied to the result, so an arrow that turns no page stays silent.
        if (isPrevious ? carousel->goPrevNode() : carousel->goNextNode())
            MenuSound::play(MenuSound::DECIDE01);
        // An arrow leaves press as it is, normally None, so lifting the finger opens nothing.
        return true;
    }
    press = findPress(location);
    if (press.kind != Slot::None)
        scheduleOnce(HOLD_TIMER, LONG_PRESS_SECONDS, [this] { showDetails(); });
    return false;
}

// Taking press out and clearing it at once means that a touch is acted on a single time. If
// showDetails has already cleared it, the release does nothing.
void UnitOrganizationTopScene::endTouch()
{
    unschedule(HOLD_TIMER);
    if (const Press released = std::exchange(press, {}); released.kind != Slot::None)
        openSelection(released);
}

// Artifacts are asked first and win where their area overlaps a unit's. An index below 0 means
// that nothing of the kind was hit; slot 0 is a hit.
UnitOrganizationTopScene::Press UnitOrganizationTopScene::findPress(Point location) const
{
    const UnitOrganizationDeckNode* page = getPage(shownDeckIndex);
    if (const int slot = page->getTouchedArtifactNodeIndex(location); slot >= 0)
        return { Slot::Artifact, slot };
    if (const int slot = page->getTouchedUnitNodeIndex(location); slot >= 0)
        return { Slot::Unit, slot };
    return page->isBikeTouched(location) ? Press{ Slot::Bike } : Press{};
}

// An empty slot has none, and so stays pressed.
void UnitOrganizationTopScene::showDetails()
{
    const UnitOrganizationDeckNode& page = *getPage(shownDeckIndex);
    // Both stay null for a bike as well, so a long press there still counts as a tap on release.
    const auto unit = press.kind == Slot::Unit ? page.getUnitNodes()[press.slot]->getUnit() : nullptr;
    const auto artifact = press.kind == Slot::Artifact ? page.getArtifactNodes()[press.slot]->getArtifact() : nullptr;
    if (!unit && !artifact)
        return;
    // Cleared before the check below: even a hold that comes while the carousel moves must not
    // turn into a tap when the finger lifts.
    press = {};
    if (!isTakingTaps())
        return;
    if (artifact) {
        MenuSound::play(MenuSound::DECIDE01);
        ArtifactStatusScene::show(artifact, true);
    } else {
        UnitStatusScene::showUnitStatus(unit, true, false);
    }
}

// Asked by taps, long presses and the back key. The header's buttons skip it and rely on the
// checks in leave, so they also work while the carousel moves.
bool UnitOrganizationTopScene::isTakingTaps() const
{
    return isReady && !isLeaving && !carousel->isMoving();
}

void UnitOrganizationTopScene::openSelection(Press pressed)
{
    if (!isTakingTaps())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    // Closed until the enter animation's callback from init opens it again; otherwise a second tap
    // during the animation would push a second screen. The lambda has its own copy of pressed,
    // since the member may change by then.
    isReady = false;
    playPushAnimation([=, this] { pushSelection(pressed); });
}

void UnitOrganizationTopScene::pushSelection(Press pressed)
{
    const bool isInRoom = params.createType == Params::CreateType::MultiPlay;
    const UnitOrganizationSelectParams place{ .deckIndex = shownDeckIndex,
        .slot = pressed.slot,
        .deckRuleChecker = params.hasDeckRule() ? params.deckRuleChecker : nullptr,
        .isInRoom = isInRoom };
    DeckManager* manager = DeckManager::getInstance();
    switch (pressed.kind) {
    case Slot::None: return;
    case Slot::Unit: return manager->pushUnitSelectScene(place);
    case Slot::Artifact:
        // Set before anything is chosen, so a mere visit to the artifacts makes leaving send the
        // decks.
        manager->setShouldUpdateDeck(true);
        return manager->pushArtifactSelectScene(place);
    case Slot::Bike: return manager->pushBikeSelectScene(place);
    }
}

// In the garage, whose home button knows nothing of decks. So they are saved first.
void UnitOrganizationTopScene::changeBike()
{
    const auto box = DeckBox::get();
    const auto bike = box ? box->getDeckByIndex(shownDeckIndex).getBikeBox() : nullptr;
    const auto skin = bike ? bike->getBikeSkinMaster() : nullptr;
    // A missing box, bike or skin ends here too, as each null is carried down the chain above.
    if (!skin || !isTakingTaps())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    leave([=, this] {
        // Reached only after the save. isLeaving is still set as well, and onEnter clears it when
        // the player returns.
        isReady = false;
        // The save may have used up the flag for changes. This keeps haveDecksChanged true, so a
        // quest's confirmation is still told on the way back.
        hasBeenToGarage = true;
        playPushAnimation([=, this] {
            BikeGarageManager* garage = BikeGarageManager::getInstance();
            garage->setCurrentBikeBox(bike);
            garage->showBikeSkinSelectScene(skin->getId(), params.createType == Params::CreateType::MultiPlay);
        });
    });
}

}
