/*
 * Offers the units that may be lent in one slot and stores the choice on the device. A pressed
 * unit goes through ask to lend, and the emptying place calls lend with null. lend notes the
 * change with RentalUnitScene and closes; the sending is left to saveAndThen there, which the home
 * button here uses too.
 */
#include "game/screens/decks/lending/RentalUnitSelectScene.h"

#include "game/master/owned/Unit2.h"
#include "game/master/profiles/UnitVoiceMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/platform/sound/voices/UnitVoiceEngine.h"
#include "game/screens/decks/RentalUnitScene.h"
#include "game/screens/home/HomeScene.h"
#include "game/ui/unitbox/UnitBoxControlLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/RentalUnit.h"

namespace korvan {

using namespace engine;

namespace {

constexpr ScreenFrame FRAME{ .title = Resources::Image::HeaderLabel0240, .layout = selection::LAYOUT };

// Works on a copy of the list, so the player's unit box loses nothing.
UnitBoxLayerBase::Units findUnitsFor(RentalUnitType type)
{
    auto units = UserData::getInstance()->getUnitBox();
    std::erase_if(units, [type](const auto& unit) { return !RentalUnit::canBeLentIn(type, *unit->getUnitMaster()); });
    return units;
}

}

void RentalUnitSelectScene::getRequiredAssets(AssetNames& files)
{
    UnitSelectionSceneBase::getRequiredAssets(files);
    FRAME.addAssets(files);
}

// Of the voices only the line that a chosen unit says.
void RentalUnitSelectScene::getRequiredContentAssets(AssetNames& files)
{
    const auto units = UserData::getInstance()->getUnitBox();
    UnitBoxControlLayer::getRequiredContentAssets(files, units);
    for (const Unit& unit : units) {
        if (const auto voices = unit->getUnitMaster()->getUnitVoiceMaster())
            UnitVoiceEngine::getRequiredContentAssetsByPath(files, voices->getDeckParticipations());
    }
}

bool RentalUnitSelectScene::init(const AssetToken& assets, RentalUnitType slot)
{
    if (!ControlableSceneBase::init(assets))
        return false;
    type = slot;

    const Place place = build(FRAME, "unit_rental_select");
    place.header->setOnHomeButtonClicked([] {
        // A change to another slot may still be unsaved from before, so home saves first.
        RentalUnitScene::saveAndThen([] { HomeScene::returnToHome(); });
        return true;
    });
    const auto units = UnitBoxControlLayer::create(token, place.view, findUnitsFor(type), type);
    // Captures the slot instead of this, so the callback doesn't depend on the scene.
    units->setCalcBaseUnitsCallback([slot] { return findUnitsFor(slot); });
    units->setOnUnitPressed([this](const Unit& unit, bool) {
        const Unit current = findCurrentUnit();
        // Compared by ID, so a press on the unit that is already lent here does nothing.
        if (!current || current->getID() != unit->getID())
            ask(current, unit, false, false, [this, unit] { lend(unit); });
    });
    showUnits(place, units);
    if (findCurrentUnit())
        offerToRemove([this] { lend(nullptr); });
    return true;
}

RentalUnitSelectScene::Unit RentalUnitSelectScene::findCurrentUnit() const
{
    const auto lent = UserData::getInstance()->getRentalUnit();
    return lent ? lent->getRentalUnit(type) : nullptr;
}

void RentalUnitSelectScene::lend(const Unit& unit)
{
    // Changes one slot in a copy of what is stored, which leaves the other slots as they were.
    // With nothing stored it starts from an empty RentalUnit.
    const auto stored = RentalUnit::get();
    RentalUnit lent = stored ? *stored : RentalUnit();
    lent.setRentalUnit(unit, type);
    lent.putOnDevice();
    // Noted before the scene closes, so that back or home on the screen below finds a change to
    // save.
    RentalUnitScene::noteChange();
    Director::getInstance().popScene();
}

}
