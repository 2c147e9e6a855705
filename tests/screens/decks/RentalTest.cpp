/*
 * Drives the screen that lends units by element slot. A choice changes the player's record on the
 * device at once, while the request to the server waits until the player leaves the screen or the
 * application. The tests therefore read the record through lent() and count the arrived requests
 * apart from it.
 */
#include "game/screens/decks/RentalUnitScene.h"
#include "game/screens/decks/lending/RentalUnitSelectScene.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/userdata/decks/RentalUnit.h"
#include "tests/screens/decks/DeckEditorScreen.h"

using namespace engine;
using namespace korvan;

namespace {

struct Lending : testing::Test, DeckEditorScreen {
    enum Slot { FIRE = 2, WATER, FREE = 7 };
    enum SlotTag { LEVEL = 6, THUMBNAIL = 17 };

    Lending() { Stage::open(RentalUnitScene::create(token())); }

    // An empty slot gives an empty id, which is how a test recognises a loan that was taken back.
    static std::string lent(RentalUnitType type)
    {
        const auto unit = UserData::getInstance()->getRentalUnit()->getRentalUnit(type);
        return unit ? unit->getID() : "";
    }

    int countLoans() const { return static_cast<int>(server.arrivals("rental_unit").size()); }
};

}

TEST_F(Lending, OffersTheUnitsOfASlotsElementAndSendsTheChoiceOnLeaving)
{
    wait(0.5f);
    savePicture("rental");
    tap(find({ WATER }));
    ASSERT_TRUE(reach<RentalUnitSelectScene>());
    savePicture("rental-selection");
    const auto* list = findFront<UnitBoxControlLayer>();
    ASSERT_GT(list->getItemCount(), 1);
    std::string chosen;
    // The loop runs to the end, so the last unit that is not lent already is chosen; a unit of
    // another element passes if it has sub-elements.
    for (const auto& unit : list->getItems()) {
        EXPECT_TRUE(
            unit->getUnitMaster()->getElement() == Element::WATER || !unit->getUnitMaster()->getSubElements().empty());
        if (unit->getID() != lent(RentalUnitType::WATER))
            chosen = unit->getID();
    }
    choose(chosen);
    ASSERT_TRUE(reach<RentalUnitScene>());
    EXPECT_EQ(lent(RentalUnitType::WATER), chosen);
    EXPECT_EQ(countLoans(), 0);

    tapHome();
    settle();
    EXPECT_EQ(countLoans(), 1);
    EXPECT_EQ(lent(RentalUnitType::WATER), chosen);
}

TEST_F(Lending, SaysSoWhenThePlayerHasNobodyForASlot)
{
    for (const auto& unit : UserData::getInstance()->getUnitBox()) {
        if (RentalUnit::canBeLentIn(RentalUnitType::WATER, *unit->getUnitMaster()))
            UserData::getInstance()->deleteByIdentifier(UserData::TYPE_UNIT, unit->getID());
    }
    tap(find({ WATER }));
    ASSERT_TRUE(reach<RentalUnitSelectScene>());
    savePicture("rental-nobody");
    EXPECT_TRUE(shows("None of your units fits here"));
}

TEST_F(Lending, IsSavedOnceWhenThePlayerLeavesTheApplication)
{
    // The slot is emptied in a copy that is then put on the device; noteChange() tells the scene
    // that there is something to send.
    RentalUnit changed = *RentalUnit::get();
    changed.setRentalUnit(nullptr, RentalUnitType::WATER);
    changed.putOnDevice();
    RentalUnitScene::noteChange();
    // The first trip sends the change and the second finds nothing new, so the count is 1 after
    // both; going home afterwards adds none either.
    for (int trips = 0; trips < 2; ++trips) {
        leaveApplication();
        settle();
        EXPECT_EQ(countLoans(), 1);
    }
    tapHome();
    settle();
    EXPECT_EQ(countLoans(), 1);
    EXPECT_EQ(lent(RentalUnitType::WATER), "");
}

TEST_F(Lending, ALongPressShowsTheUnitAndOpensNothingElse)
{
    wait(0.5f);
    Node* card = find({ FREE });
    hold(centerOf(*find({ THUMBNAIL }, card)), 0.7f);
    ASSERT_TRUE(reach<UnitStatusScene>());
    back();
    ASSERT_TRUE(reach<RentalUnitScene>());

    hold(centerOf(*find({ LEVEL }, card)), 0.7f);
    EXPECT_TRUE(reach<RentalUnitSelectScene>()) << "the rest of the card only leads to the selection";
}
