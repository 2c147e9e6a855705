/*
 * Plays the evolving screens against a test server, at two display sizes, by tapping nodes and
 * reading the texts that appear. A test either starts at a list and taps its way on, or puts a
 * unit straight into the selection singleton and opens the check scene; the START node then leads
 * through the questions to the request, the show and the result. Success is judged by the
 * evolve_compose requests that reached the server and by the unit's master id afterwards. The
 * selections and UserData are shared singletons, so a test that skips the list clears the
 * selection before it sets a unit.
 */
#include "engine/text/Label.h"
#include "game/base/StringResource.h"
#include "game/master/owned/MaterialUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/master/units/UnitMultiEvolveMaster.h"
#include "game/screens/growth/EvolveComposeScene.h"
#include "game/screens/growth/MultiEvolveTopScene.h"
#include "game/screens/growth/evolving/EvolveCheckScene.h"
#include "game/screens/growth/evolving/EvolveUnitSelection.h"
#include "game/screens/growth/evolving/EvolveUnitSetLayer.h"
#include "game/screens/growth/evolving/EvolveUnitSetNode.h"
#include "game/screens/growth/evolving/MultiEvolveCheckScene.h"
#include "game/screens/growth/evolving/MultiEvolveSelectScene.h"
#include "game/screens/growth/evolving/MultiEvolveUnitSelection.h"
#include "game/screens/growth/evolving/MultiEvolveUnitSetLayer.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/screens/units/status/UnitStatusLayer.h"
#include "game/screens/units/status/statusTags.h"
#include "game/ui/dialogs/AbsDialog.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/ui/units/EvolveHintDialog.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/RentalUnit.h"
#include "game/userdata/settings/UserSettings.h"
#include "server/game/goods/Units.h"
#include "tests/support/GameCalls.h"
#include "tests/support/Masters.h"
#include "tests/support/OnlineScreen.h"

using namespace engine;
using namespace korvan;

namespace {

// Tag by which the tests find the node that starts the evolving, in the check scene for one form
// as well as in the one for several. It is a bare number here, so it has to follow the scenes when
// their tags change.
constexpr int START = 9;

// The veteran has an Ember who has grown up, and lanterns to spare; and a Pip who has, too.
class Evolving : public testing::TestWithParam<Size> {
protected:
    Evolving()
    {
        // Set before a test opens its first scene. A list opened without the frame that follows
        // could still be sorted by the former setting.
        UserSettings::setDefaultSortType(UnitBoxSortType::LEVEL);
        screen.step(); // the settings take it over after the frame
    }

    // Replaces the walk through the menus: the scene is created with the session's token and shown
    // directly. The 0.6 seconds let it come to rest before a test taps or takes a picture.
    template <class Scene>
    void open()
    {
        screen.open(create<Scene>(screen.token()));
        screen.wait(0.6f);
    }

    // Waits for a scene that the game itself is expected to open. The pause afterwards also runs
    // on failure, but the result is taken before it, so a scene that comes late doesn't count.
    // Returning an AssertionResult makes ASSERT_TRUE print the type that was awaited.
    template <class Scene>
    testing::AssertionResult reach()
    {
        const bool isThere = screen.waitUntil([] { return runningSceneAs<Scene>() != nullptr; });
        screen.wait(0.6f);
        return isThere ? testing::AssertionSuccess() : testing::AssertionFailure() << typeid(Scene).name();
    }

    // A film strip of the show, up to its end.
    void watch(const std::string& name)
    {
        // Leaves eight pictures, from name-1 to name-8, and uses up eight seconds of the show on
        // the way. A longer show needs more rounds, or its end is missing from the strip.
        for (int second = 1; second <= 8; ++second) {
            screen.wait(1);
            screen.savePicture(name + "-" + std::to_string(second));
        }
    }

    // The one that has grown the most.
    static std::shared_ptr<Unit2> findUnit(const std::string& kind)
    {
        // Stays null when the box has none of that kind, and callers dereference the result
        // unchecked. Of two with the same level the earlier one in the box is kept, since only a
        // higher level replaces it.
        std::shared_ptr<Unit2> found;
        for (const auto& unit : UserData::getInstance()->getUnitBox()) {
            if (unit->getUnitMasterId() == kind && (!found || unit->getLevel() > found->getLevel()))
                found = unit;
        }
        return found;
    }

    // Built before the constructor's body, so the player is already there when the settings are
    // touched. GoogleTest sets the parameter before it constructs the fixture, which is why
    // GetParam() may be used here.
    support::OnlineScreen screen{ GetParam(), "veteran" };
};

}

// The whole way with real taps, from the list to the list, including an impatient double tap and a
// press of back during the show.
TEST_P(Evolving, LeadsFromTheListThroughTheShowToTheNewUnitAndBack)
{
    // The id is kept because the kind changes: afterwards the same unit has the master id "6", and
    // a search for "1" would miss it or find another Ember.
    const std::string id = findUnit("1")->getID();
    const int lanterns = MaterialUnit::get("34")->getCount();
    open<EvolveComposeScene>();
    screen.savePicture("evolving-1-list");
    auto* list = screen.findFront<EvolveUnitSetLayer>();
    // The position among the items serves as the number of the cell. Were the unit not in the
    // list, this would be the count of items, one past the last row.
    const auto ember = std::ranges::find(list->getItems(), id, &Unit2::getID) - list->getItems().begin();
    const auto* row = static_cast<EvolveUnitSetNode*>(list->getCell(static_cast<int>(ember)));
    screen.tap(row->getBaseUnitNode());
    ASSERT_TRUE(reach<EvolveCheckScene>());
    screen.savePicture("evolving-2-question");

    // The point is worked out once, before the first tap, because the second tap has to land on
    // the same place even if the node has gone by then. The two taps must lead to one request,
    // which is counted below.
    const Point start = screen.centerOf(*screen.find({ START }));
    screen.tap(start);
    screen.tap(start);
    ASSERT_TRUE(screen.waitForText("Skip"));
    // Back must not break off the show: the result scene is still expected after the strip.
    screen.back();
    watch("evolving-show");
    ASSERT_TRUE(reach<UnitStatusScene>());
    screen.savePicture("evolving-3-result");
    EXPECT_EQ(screen.server.arrivals("evolve_compose").size(), 1u);
    EXPECT_EQ(Unit2::get(id)->getUnitMasterId(), "6");
    // The recipe takes two lanterns from the stack, so a stack of 10 would now hold 8.
    EXPECT_EQ(MaterialUnit::get("34")->getCount(), lanterns - 2);

    screen.tap(visibleSize().center());
    ASSERT_TRUE(reach<EvolveComposeScene>());
    // Neither the check scene nor the status scene may stay on the stack beneath the list; one
    // left behind would make this 2.
    EXPECT_EQ(Director::getInstance().getSceneCount(), 1);
}

// The device's tables ask for a rare bun; the server's still ask for lanterns, and it refuses.
TEST_P(Evolving, AsksBeforeRareMaterialsAreSpentAndGoesOnAfterARefusal)
{
    // Replaces the device's recipe alone, so that the device lets the request pass and the server
    // turns it down. It also makes Otto, kind "7", the next form, which brings the question about
    // the lost ability.
    support::Masters::put("unit_evolve", R"([{ "id": "1", "before_unit_master_id": "1", "after_unit_master_id": "7",
        "material_unit_master_id_list": ["39"], "sc1": 2000 }])");
    UserData::getInstance()->setSC(2000); // exactly the price
    auto& selection = *EvolveUnitSelection::getInstance();
    selection.clear();
    selection.setEvolveUnit({ findUnit("1"), false });
    open<EvolveCheckScene>();
    // Looks the node up again for each tap, as this test returns to it after a cancelled question
    // and after an error.
    const auto start = [&] { screen.tap(screen.find({ START })); };

    start();
    ASSERT_TRUE(screen.waitForText("Yes"));
    screen.wait(0.5f);
    screen.savePicture("evolving-rare");
    // Back counts as a no to the first question. The start must then work again from the
    // beginning, which the next tap shows.
    screen.back();
    screen.wait(1.2f);
    start();
    ASSERT_TRUE(screen.answer("will be used up", "Yes"));
    ASSERT_TRUE(screen.waitForText("learn this any more")) << "Ember has one ability, still asleep, which Otto doesn't";
    screen.wait(0.5f);
    screen.savePicture("evolving-lost");
    // Agreeing to the rare material isn't enough to send anything; the request goes out after the
    // yes to the second question, and the count goes from 0 to 1.
    EXPECT_EQ(screen.server.arrivals("evolve_compose").size(), 0u);
    ASSERT_TRUE(screen.tapText("Yes"));
    ASSERT_TRUE(screen.answer("api_material_not_match_error"));
    screen.settle();
    EXPECT_EQ(screen.server.arrivals("evolve_compose").size(), 1u);
    // After the refusal Ember is still of kind "1" and at level 30, so nothing was changed in
    // advance on the device. The last tap shows that the screen can still be used and asks again.
    EXPECT_EQ(findUnit("1")->getLevel(), 30);
    screen.wait(1.2f);
    start();
    EXPECT_TRUE(screen.waitForText("Yes"));
}

// Cinder rides in a deck that costs all that the player may spend.
TEST_P(Evolving, AsksBeforeADeckBecomesTooCostly)
{
    // Taken before the evolving, for the check at the end that this very unit has become kind
    // "16".
    const std::string id = findUnit("11")->getID();
    auto& selection = *EvolveUnitSelection::getInstance();
    selection.clear();
    selection.setEvolveUnit({ findUnit("11"), true });
    open<EvolveCheckScene>();
    EXPECT_TRUE(screen.shows(tableText("evolve_cost_over")));
    screen.savePicture("evolving-costly");
    // The first round declines the cost and must end where it began: the second one has to answer
    // the question about the material again before it reaches the cost. Only the yes of the second
    // round starts the show.
    for (const char* answer : { "No", "Yes" }) {
        screen.tap(screen.find({ START }));
        ASSERT_TRUE(screen.answer("will be used up", "Yes"));
        screen.savePicture("evolving-costly-question");
        ASSERT_TRUE(screen.answer("dialog_evolve_cost_over", answer));
        screen.wait(1);
    }
    EXPECT_TRUE(screen.waitForText("Skip"));
    // Checked while the show still offers to be skipped, so the unit has to be changed before the
    // show is over, not at its end.
    EXPECT_EQ(Unit2::get(id)->getUnitMasterId(), "16");
}

// Ember's next form has another skill.
TEST_P(Evolving, AsksBeforeTheLevelOfASkillIsLost)
{
    const auto ember = findUnit("1");
    // The same object goes into the selection below, so the question has to name level 8. With a
    // skill at its first level there would be nothing to lose.
    ember->setSkillLevel(8);
    auto& selection = *EvolveUnitSelection::getInstance();
    selection.clear();
    selection.setEvolveUnit({ ember, false });
    open<EvolveCheckScene>();
    screen.savePicture("evolving-skill");
    screen.tap(screen.find({ START }));
    ASSERT_TRUE(screen.waitForText(tableText("dialog_evolve_lost_skill_level", 8)));
    screen.wait(0.5f);
    screen.savePicture("evolving-skill-question");
    // While the question is open nothing may have been sent, or a no would come too late.
    EXPECT_EQ(screen.server.arrivals("evolve_compose").size(), 0u);
    ASSERT_TRUE(screen.tapText("Yes"));
    EXPECT_TRUE(screen.waitForText("Skip"));
}

// Pip may become one of two, and gives up some of what he could learn, and his place among the forest units.
TEST_P(Evolving, OneOfSeveralFormsIsChosen)
{
    const std::string id = findUnit("23")->getID();
    const auto lent = RentalUnit::get();
    // Gives the question about lending its cause. It has to be on the device before the check
    // scene looks for it.
    lent->setRentalUnit(findUnit("23"), RentalUnitType::FOREST);
    lent->putOnDevice();
    open<MultiEvolveTopScene>();
    screen.savePicture("multi-evolving-1-units");
    // A fixed point in a layout that stays centred: at a width of 1136 it is x 99, at 1336 it
    // would be 199, because half of the extra width lies to the left.
    screen.tap({ 99 + (GetParam().width - 1136) / 2, 424 });
    ASSERT_TRUE(reach<MultiEvolveSelectScene>());
    screen.savePicture("multi-evolving-2-forms");
    // Cells count from 0, so this is the second form, the one with the master id "25" expected at
    // the end.
    const auto* form = static_cast<EvolutionRowNode*>(screen.findFront<MultiEvolveUnitSetLayer>()->getCell(1));
    screen.tap(form->getBaseUnitNode());
    ASSERT_TRUE(reach<MultiEvolveCheckScene>());
    screen.savePicture("multi-evolving-3-question");
    screen.tap(screen.find({ START }));
    // Two questions come one after the other, first the abilities and then the lending, and each
    // needs its own yes before the show begins.
    ASSERT_TRUE(screen.waitForText(tableText("dialog_multi_evolve_lost_abilities")));
    screen.wait(0.5f);
    screen.savePicture("multi-evolving-lost");
    ASSERT_TRUE(screen.tapText("Yes"));
    ASSERT_TRUE(screen.waitForText(tableText("dialog_evolve_lending_ends")));
    screen.wait(0.5f);
    screen.savePicture("multi-evolving-lent");
    ASSERT_TRUE(screen.tapText("Yes"));
    ASSERT_TRUE(screen.waitForText("Skip"));
    // Here the show is cut short; the way through its full length is covered by the first test.
    ASSERT_TRUE(screen.tapText("Skip"));
    ASSERT_TRUE(reach<UnitStatusScene>());
    screen.savePicture("multi-evolving-4-result");
    screen.tap(visibleSize().center());
    ASSERT_TRUE(reach<MultiEvolveTopScene>());
    EXPECT_EQ(Director::getInstance().getSceneCount(), 1);
    EXPECT_EQ(Unit2::get(id)->getUnitMasterId(), "25");
}

TEST_P(Evolving, AsksBeforeAnAbilityOfTheTransformedFormIsLost)
{
    // Gives Ember a transformed form, kind "2", so that an ability learned there can be at stake
    // too.
    support::Masters::put("unit_transformation", R"([{ "id": "1", "after_transformation_unit_master_id": "2" }])");
    const std::string id = findUnit("1")->getID();
    // The ability is written into the server's player, and the user_data call brings it to the
    // device. The unit is looked up again after that call, so the selection gets it as the server
    // now describes it.
    screen.server.editPlayer([&](server::Player& edited) {
        server::findUnit(edited, id).set("j", support::parseJson(R"([{ "k": "1", "l": 1 }])"));
    });
    support::call("user_data");
    auto& selection = *EvolveUnitSelection::getInstance();
    selection.clear();
    selection.setEvolveUnit({ findUnit("1"), false });
    open<EvolveCheckScene>();
    screen.tap(screen.find({ START }));
    EXPECT_TRUE(screen.waitForText("forget what it has learned"));
}

TEST_P(Evolving, TheListBeginsWithARowAlsoWhenAUnitHasLeftItMeanwhile)
{
    open<EvolveComposeScene>();
    // An empty scene covers the list while the unit is deleted, so the list learns of the loss
    // only when it comes back to the front. The two frames let the change of scenes happen first.
    Director::getInstance().pushScene(SceneBase::create());
    screen.step(2);
    UserData::getInstance()->deleteByIdentifier(UserData::TYPE_UNIT, findUnit("1")->getID());
    Director::getInstance().popScene();
    ASSERT_TRUE(reach<EvolveComposeScene>());
    const auto* list = screen.findFront<EvolveUnitSetLayer>();
    // The upper edge of the first row has to lie within 20 points of the upper edge of the view. A
    // gap left by the missing row would push it further down.
    const float top = list->getCell(0)->getWorldBoundingBox().maxY();
    EXPECT_NEAR(top, list->getScroll()->getViewRect().maxY(), 20);
}

// The list scrolls along with it.
TEST_P(Evolving, AFingerThatSlipsOffAMaterialStillMeansIt)
{
    open<EvolveComposeScene>();
    const Node* row = screen.findFront<EvolveUnitSetLayer>()->getCell(0)->getChildren().front();
    const Node* material = row->getChildByTag(EvolutionRowNode::Tags().firstMaterial);
    // One point inside the lower left corner. With the corner at (100, 200) the finger goes down
    // at (101, 201) and is lifted at (89, 189), 11 points outside in both directions, and the hint
    // must open all the same.
    const Point corner = material->getWorldBoundingBox().origin + Point(1, 1);
    screen.press(corner);
    screen.moveTo(corner - Point(12, 12));
    screen.release();
    EXPECT_TRUE(screen.waitUntil([&] { return screen.findFront<EvolveHintDialog>(); }));
}

TEST_P(Evolving, AnEmptyListSaysWhetherItsFilterHidesEverybodyOrNobodyCanEvolve)
{
    open<EvolveComposeScene>();
    // Two filters together that match nobody in this box. The list is empty in both halves of the
    // test, but the reason it gives has to differ.
    screen.findFront<EvolveUnitSetLayer>()->filterBy({ UnitBoxFilterType::RARE7, UnitBoxFilterType::FAVORITE });
    EXPECT_TRUE(screen.shows("The filter hides all"));
    screen.savePicture("evolve-filtered");

    // Units are deleted by their own id, material stacks by their master id, because a stack is
    // kept by kind.
    auto* player = UserData::getInstance();
    for (const auto& unit : player->getUnitBox())
        player->deleteByIdentifier(UserData::TYPE_UNIT, unit->getID());
    for (const auto& stack : player->getMaterialBox(false))
        player->deleteByIdentifier(UserData::TYPE_MATERIAL_UNIT, stack->getUnitMasterId());
    open<EvolveComposeScene>();
    EXPECT_TRUE(screen.shows("Nobody here can evolve"));
}

TEST_P(Evolving, WhatIsLockedOnTheWayIsNoMaterial)
{
    open<MultiEvolveTopScene>();
    // Works everything out anew on each call, unit and recipe included, so the two answers differ
    // only by what happened to the materials in between.
    const auto canEvolve = [] {
        return MultiEvolveUnitSelection::getInstance()->canEvolve(findUnit("23"), *UnitMultiEvolveMaster::get("24"));
    };
    ASSERT_TRUE(canEvolve());
    UnitStatusScene::showUnitStatus(MaterialUnit::get("34")->getUnit(), true, false);
    ASSERT_TRUE(reach<UnitStatusScene>());
    // The search is limited to the current layer of the status scene, so that a node with the same
    // tag elsewhere isn't hit.
    screen.tap(screen.find({ statusTags::MARK_FAVORITE }, runningSceneAs<UnitStatusScene>()->getCurrentLayer()));
    screen.settle();
    ASSERT_TRUE(MaterialUnit::get("34")->getFavorite());
    screen.back();
    // The selection is asked again only once the top scene is back, so the lock set on the status
    // screen must have reached it by then.
    ASSERT_TRUE(reach<MultiEvolveTopScene>());
    EXPECT_FALSE(canEvolve());
}

// Each test above runs twice, once on either display, and takes its size from GetParam().
INSTANTIATE_TEST_SUITE_P(Displays, Evolving, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY));
