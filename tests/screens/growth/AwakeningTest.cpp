/*
 * Plays the awakening of abilities against a test server, from the choice of a unit over the
 * question and the show to the result and back. One test takes the whole road and checks what was
 * sent and spent; the others open a scene directly with a unit made for it or taken from the box,
 * and check what it shows and how it answers fingers. The fixture opens the scenes, waits for the
 * ones that follow and saves pictures on the way. Each test runs on both display sizes.
 */
#include "game/base/StringResource.h"
#include "game/master/owned/MaterialStock.h"
#include "game/master/owned/MaterialUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/screens/growth/AbilityUnitSelectScene.h"
#include "game/screens/growth/awakening/AbilityConfirmScene.h"
#include "game/screens/growth/awakening/AbilitySelectScene.h"
#include "game/screens/growth/awakening/AbilityUnitSetLayer.h"
#include "game/screens/growth/awakening/AbilityUnitSetNode.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/userdata/UserData.h"
#include "tests/support/Ears.h"
#include "tests/support/OnlineScreen.h"

using namespace engine;
using namespace korvan;

namespace {

constexpr int PICTURE = 25;
constexpr int SWITCH = 28;

class Awakening : public testing::TestWithParam<Size> {
protected:
    // Polls until the running scene is a Scene, then waits a little longer so that it has come in
    // fully before it is tapped or pictured. A failure carries the type's name, which tells in the
    // log where the road ended.
    template <class Scene>
    testing::AssertionResult reach()
    {
        const bool isThere = screen.waitUntil([] { return runningSceneAs<Scene>() != nullptr; });
        screen.wait(0.6f);
        return isThere ? testing::AssertionSuccess() : testing::AssertionFailure() << typeid(Scene).name();
    }

    void open(const Ref<Scene>& scene, const std::string& picture)
    {
        screen.open(scene);
        screen.wait(0.6f);
        screen.savePicture(picture);
    }

    support::OnlineScreen screen{ GetParam(), "veteran" };
};

}

TEST_P(Awakening, LeadsFromAUnitThroughTheShowBackToItsOtherAbilities)
{
    // Counted before anything is sent, as the awakening has to leave fewer of them.
    const int lanterns = MaterialUnit::get("40")->getCount();
    open(create<AbilityUnitSelectScene>(screen.token()), "awakening-1-units");
    // The units stay centred on a wider display, so x moves by half of the extra width: at 1136 it
    // is 99, at 1336 it would be 199.
    screen.tap({ 99 + (GetParam().width - 1136) / 2, 424 });
    ASSERT_TRUE(reach<AbilitySelectScene>());
    screen.savePicture("awakening-2-abilities");
    const auto* row = static_cast<AbilityUnitSetNode*>(screen.findFront<AbilityUnitSetLayer>()->getCell(0));
    screen.tap(row->getBaseUnitNode());
    ASSERT_TRUE(reach<AbilityConfirmScene>());
    screen.savePicture("awakening-3-question");

    // The place is kept because the second tap, straight after the first, must go to the same spot
    // whatever has opened there. The single arrival checked below shows that the double tap paid
    // once.
    const Point start = screen.centerOf(*screen.findText("Learn it"));
    screen.tap(start);
    screen.tap(start);
    screen.wait(0.6f);
    screen.savePicture("awakening-rare");
    ASSERT_TRUE(screen.answer("The ability wakes with", "Yes"));
    ASSERT_TRUE(screen.waitForText("Skip"));
    screen.wait(5.4f);
    screen.savePicture("awakening-4-show");
    ASSERT_TRUE(reach<UnitStatusScene>());
    EXPECT_TRUE(screen.waitForText("awake!"));
    screen.savePicture("awakening-5-result");
    EXPECT_EQ(screen.server.arrivals("ability_compose").size(), 1u);
    EXPECT_LT(MaterialUnit::get("40")->getCount(), lanterns);

    screen.wait(1);
    screen.tap(visibleSize().center());
    screen.wait(1);
    screen.tap(visibleSize().center());
    ASSERT_TRUE(reach<AbilitySelectScene>());
    // The way back must not pile up scenes: after the whole round there are still two.
    EXPECT_EQ(Director::getInstance().getSceneCount(), 2);
    EXPECT_TRUE(screen.waitUntil([] { return !support::Ears::hear().empty(); })) << "the show has ended the music";
}

// Ember's last ability brings another skill, and Otto's another leader skill.
TEST_P(Awakening, ShowsTheSkillThatAnAbilityBrings)
{
    // Makes up a unit of the given kind instead of taking one from the box, and opens the question
    // for the last of its steps.
    const auto openLastStepOf = [&](const char* kind, const std::string& picture) {
        const auto steps = AbilityStep::findAll(std::make_shared<Unit2>(kind, 40, 1, 0), MaterialStock::ofPlayer());
        open(create<AbilityConfirmScene>(screen.token(), steps.back()), picture);
    };
    openLastStepOf("6", "awakening-skill");
    EXPECT_TRUE(screen.shows("Special Delivery"));
    EXPECT_TRUE(screen.shows("Same-Day Delivery"));
    openLastStepOf("7", "awakening-leader-skill");
    EXPECT_TRUE(screen.shows("With the Current"));
    EXPECT_TRUE(screen.shows("The Whole Post Office"));
}

// Also where a page has them on the picture.
TEST_P(Awakening, AFingerOnAnAbilityLeavesTheUnitsPageClosed)
{
    constexpr int FIRST_ABILITY = 40;
    const auto steps = AbilityStep::findAll(std::make_shared<Unit2>("6", 40, 1, 0), MaterialStock::ofPlayer());
    screen.open(create<AbilityConfirmScene>(screen.token(), steps.front()));
    screen.wait(0.6f);
    Node* ability = screen.find({ FIRST_ABILITY });
    // Moves the ability to a fixed spot on the picture, so that the finger rests on both. A hold
    // on the picture alone opens the unit's page, as the test of the forms shows.
    ability->setPosition({ 156, 402 });
    screen.hold(screen.centerOf(*ability), 0.6f);
    screen.wait(0.6f);
    EXPECT_TRUE(runningSceneAs<AbilityConfirmScene>());
}

// Vesper has two forms, and a finger that leaves the button changes nothing.
TEST_P(Awakening, SwitchesBetweenTheFormsOfAUnit)
{
    // The box needs a name of its own, since an iterator found in a temporary could not be used
    // afterwards.
    const auto box = UserData::getInstance()->getUnitBox();
    open(create<AbilitySelectScene>(screen.token(), *std::ranges::find(box, "21", &Unit2::getUnitMasterId)),
        "awakening-form-1");
    const std::string other = tableText("ability_Ability_Select.26.after");
    const Point button = screen.centerOf(*screen.find({ SWITCH }));
    screen.drag(button, button - Point(0, 200));
    screen.wait(0.3f);
    EXPECT_FALSE(screen.shows(other));
    screen.tap(button);
    screen.wait(0.3f);
    screen.savePicture("awakening-form-2");
    EXPECT_TRUE(screen.shows(other));
    screen.hold(screen.centerOf(*screen.find({ PICTURE })), 0.6f);
    ASSERT_TRUE(reach<UnitStatusScene>());
    EXPECT_TRUE(screen.shows("Vesper, the Evening Star"));
    screen.back();
    ASSERT_TRUE(reach<AbilitySelectScene>());
    // One tap takes the other form's text away, which proves that the second form was still chosen
    // after the visit to the unit's page.
    screen.tap(button);
    screen.wait(0.3f);
    EXPECT_FALSE(screen.shows(other));
}

INSTANTIATE_TEST_SUITE_P(Displays, Awakening, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY));
