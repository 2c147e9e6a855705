/*
 * Lets the player pick the unit for one slot of a deck and writes the pick into the DeckBox. A
 * press on a unit that can take the slot leads to askFor, and a yes there sets the unit and closes
 * through DeckManager. The first place of the list empties the slot without a question. The lesson
 * goes the same way: startTutorial arranges the list, and pointAtLastUnit opens the dialog through
 * askFor and lets its yes button do the rest.
 */
#include "game/screens/decks/editor/UnitOrganizationUnitSelectionScene.h"

#include "game/master/owned/Unit2.h"
#include "game/master/tutorial/TutorialType.h"
#include "game/screens/decks/DeckManager.h"
#include "game/screens/decks/editor/UnitBoxOrganizationLayer.h"
#include "game/screens/decks/editor/UnitReplaceConfirmDialog.h"
#include "game/screens/story/lessons.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/DeckBox.h"
#include "game/userdata/player/isTeaching.h"

namespace korvan {

using namespace engine;

namespace {
constexpr ScreenFrame FRAME{ .title = Resources::Image::HeaderLabel0020, .layout = selection::LAYOUT };
constexpr int LESSON_PAGE = 3;
}

void UnitOrganizationUnitSelectionScene::getRequiredAssets(AssetNames& files)
{
    UnitSelectionSceneBase::getRequiredAssets(files);
    FRAME.addAssets(files);
}

bool UnitOrganizationUnitSelectionScene::init(const AssetToken& assets, const Params& given)
{
    // The methods below use the deck box without a check, so the screen refuses to open when there
    // is none.
    if (!DeckBox::get() || !ControlableSceneBase::init(assets))
        return false;
    params = given;

    const Place place = build(FRAME, "unit_Deck_Select.101");
    DeckManager::getInstance()->addWayHome(*place.header, params.isInRoom);
    DeckManager::getInstance()->addWayBack(*place.header);
    const auto units = UnitBoxOrganizationLayer::create(token, place.view, params);
    units->setVisibleMultiSkillIconWithExistMultiSkill(params.slot == Deck::LEADER);
    // The callback reads unitBoxLayer when a press comes, so it doesn't matter that the member is
    // set a few lines further down.
    units->setOnUnitPressed([this](const Unit& unit, bool) {
        if (unitBoxLayer->canTakeSlot(unit))
            askFor(unit);
    });
    unitBoxLayer = units;
    showUnits(place, units);
    if (params.slot != Deck::LEADER && findCurrentUnit()) // a deck keeps a leader
        offerToRemove([this] {
            DeckBox::get()->setUnitAt(params.deckIndex, params.slot, "");
            DeckManager::getInstance()->closeWithChange();
        });
    return true;
}

UnitSelectionSceneBase::Unit UnitOrganizationUnitSelectionScene::findCurrentUnit() const
{
    return DeckBox::get()->getDeckByIndex(params.deckIndex).getUnit(params.slot);
}

// Returns the dialog so that the lesson can point at its yes button. The callback holds its own
// copy of the unit, which keeps it alive until the player answers.
Ref<UnitReplaceConfirmDialog> UnitOrganizationUnitSelectionScene::askFor(const Unit& unit)
{
    return ask(findCurrentUnit(), unit, params.slot == Deck::LEADER, true, [this, unit] {
        DeckBox::get()->setUnitAndReplace(params.deckIndex, params.slot, unit->getID());
        DeckManager::getInstance()->closeWithChange();
    });
}

// The lesson: the last unit of the list takes the slot. If it can't, the player has learnt enough.

bool UnitOrganizationUnitSelectionScene::shouldStartTutorial()
{
    const UserData* player = UserData::getInstance();
    return isTeaching(TutorialType::DECK) && player->getTutorialPage() == LESSON_PAGE;
}

void UnitOrganizationUnitSelectionScene::startTutorial()
{
    // The player's own sorting and filter give way to a fixed order, and both labels are set to
    // match it.
    unitBoxLayer->controlBy({}, UnitBoxSortType::ACQUIRE, false);
    updateSortLabel(UnitBoxSortType::ACQUIRE);
    updateFilterLabel(false, false);
    unitBoxLayer->scrollToLastUnit();
    lessons::playStory(*this, 2, [this] { pointAtLastUnit(); });
}

void UnitOrganizationUnitSelectionScene::pointAtLastUnit()
{
    const int last = unitBoxLayer->getItemCount() - 1;
    const Unit unit = unitBoxLayer->findUnitByIndex(last);
    const Node* cell = unitBoxLayer->getCell(last);
    if (!cell || !unitBoxLayer->canTakeSlot(unit))
        return sendTutorialAPI("", [this](auto) { completeLocalTutorial(); }, true);

    lessons::pointAt(*this, cell->getWorldBoundingBox(), [=, this] {
        const auto dialog = askFor(unit);
        // The server's answer may come after the dialog is gone. The callback therefore holds a
        // bare pointer, which doesn't keep the dialog alive, and whileAlive guards its use.
        const auto agree = whileAlive(dialog.get(), [dialog = dialog.get()](const auto&) { dialog->onYesClicked(); });
        lessons::playStory(*this, 3, [=, this] {
            lessons::pointAt(*dialog, dialog->getYesButton()->getWorldBoundingBox(),
                [=, this] { sendTutorialAPI("", agree, true); });
        });
    });
}

}
