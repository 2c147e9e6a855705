/*
 * Opens the status page of units and checks its texts, its buttons and the ways to leave it.
 * StatusScreen adds the steps that the tests share to either kind of screen: open a page, read a
 * label by its tag, close the page. Most tests make their units themselves and need no server;
 * those about the favourite mark take a unit from the player's box, as the server has to know it.
 * The page is one scene whose current layer changes, so tags are looked up in the layer shown at
 * that moment.
 */
#include "engine/input/Input.h"
#include "engine/text/Label.h"
#include "game/master/owned/Unit2.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/screens/units/status/UnitStatusLayer.h"
#include "game/ui/units/AbilityInfoNode.h"
#include "game/ui/units/showMaterial.h"
#include "game/ui/widgets/LineMessageNode.h"
#include "game/ui/widgets/ProgressBarNode.h"
#include "game/userdata/UserData.h"
#include "tests/support/Masters.h"
#include "tests/support/OnlineScreen.h"

namespace {

using namespace korvan;
using namespace korvan::statusTags;
using engine::Director;

// A little right of the centre, where a tap hits no button of the page and so closes it.
engine::Point besideEverything()
{
    return engine::visibleSize().center() + engine::Point{ 20, 0 };
}

// Null while any other scene is running, which is how the tests see that the page has closed.
UnitStatusScene* shownStatus()
{
    return engine::runningSceneAs<UnitStatusScene>();
}

// The display is a parameter so that the same helpers serve a screen without a server and one with
// it.
template <class Display>
class StatusScreen : public Display {
public:
    using Display::Display;

    // As a thumbnail does, so through the files that the page names.
    UnitStatusScene* openUnit(const std::shared_ptr<Unit2>& unit, bool isOther = false)
    {
        // The two flags are opposites of each other here. A test that needs another combination
        // creates the scene itself.
        UnitStatusScene::showUnitStatus(unit, !isOther, isOther);
        this->wait(0.5f);
        return shownStatus();
    }

    std::string textOf(int tag) const
    {
        // A label that is missing or hidden, be it through one of its parents, counts as an empty
        // text. Expecting "" therefore means that nothing is to be read there. The page has to be
        // open, as shownStatus is used unchecked.
        auto* label = this->template find<engine::Label>({ tag }, shownStatus()->getCurrentLayer());
        return label && label->isVisibleInTree() ? label->getString() : "";
    }

    void close()
    {
        this->tap(besideEverything());
        this->wait(0.5f);
    }
};

std::shared_ptr<Unit2> makeUnit(const char* kind, int level, int rank = 0, Unit2::Abilities abilities = {})
{
    return std::make_shared<Unit2>(kind, level, 2, rank, std::move(abilities));
}

class UnitStatusOnDisplay : public testing::TestWithParam<engine::Size> {};

INSTANTIATE_TEST_SUITE_P(Displays, UnitStatusOnDisplay, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY),
    [](const auto& display) { return display.index == 0 ? "Normal" : "Wide"; });

TEST_P(UnitStatusOnDisplay, EachKindOfUnitHasItsPage)
{
    StatusScreen<support::Screen> screen(GetParam());
    // The names go into the pictures and into the messages of failed checks, so they have to
    // differ from one another.
    const std::pair<const char*, std::shared_ptr<Unit2>> units[] = {
        { "plain", makeUnit("1", 12) },
        { "limit-broken", makeUnit("17", 62, 2, { std::make_shared<UnitAbility>("1", 2) }) },
        { "transforming", makeUnit("21", 40) },
        { "material", makeUnit("40", 1) },
        { "teaching-material", makeUnit("41", 1) },
        { "leading-material", makeUnit("43", 1) },
        { "rarest", makeUnit("90", 80) },
    };
    for (const auto& [name, unit] : units) {
        ASSERT_TRUE(screen.openUnit(unit)) << name;
        screen.savePicture(std::string("unit-status-") + name);
        // Asked of the unit itself, so a further kind in the list gets its second picture without
        // a change here. The page is then closed from the transformed form.
        if (unit->getCanTransform()) {
            screen.tap(screen.find({ TRANSFORMATION_BUTTON_AREA }, shownStatus()->getCurrentLayer()));
            screen.wait(0.3f);
            screen.savePicture("unit-status-transformed");
        }
        screen.close();
        ASSERT_FALSE(shownStatus()) << name;
    }
}

TEST(UnitStatus, TellsWhatTheUnitIsAndCanDo)
{
    StatusScreen<support::Screen> screen;
    screen.openUnit(makeUnit("1", 12));
    EXPECT_EQ(screen.textOf(DETAILS.name), "Ember the Courier");
    EXPECT_EQ(screen.textOf(DETAILS.number), "No. 001");
    EXPECT_EQ(screen.textOf(DETAILS.races), "Townsfolk");
    EXPECT_EQ(screen.textOf(DETAILS.element), "Fire");
    EXPECT_EQ(screen.textOf(LEVEL), "Lv 12/30");
    EXPECT_EQ(screen.textOf(SKILL_NAME), "Full Throttle");
    // This unit has no choice between skills, so the label stays empty. Unit "21" in a later test
    // shows "Single skill" here.
    EXPECT_EQ(screen.textOf(SKILL_KIND), "");
    EXPECT_EQ(screen.textOf(LEADER_SKILL_NAME), "Ride Together");
    EXPECT_TRUE(screen.find({ EXPERIENCE }, shownStatus()->getCurrentLayer())->isVisible());
    screen.close();

    // At its highest level, there is nothing left to reach.
    screen.openUnit(makeUnit("1", 30));
    // Level 30 is the last one, as "Lv 12/30" above shows. The gauge is then full and the label
    // for the experience empty, instead of asking for a next level.
    auto* gauge = screen.find<ProgressBarNode>({ EXPERIENCE_GAUGE }, shownStatus()->getCurrentLayer());
    EXPECT_EQ(gauge->getValue(), 100);
    EXPECT_EQ(screen.textOf(EXPERIENCE), "");
}

TEST(UnitStatus, AUnitOfAnUnknownRaceHasItsPage)
{
    StatusScreen<support::Screen> screen;
    // No race has the id "404". The page has to open all the same, with its other texts in place
    // and the one for the races empty.
    support::Masters::put("unit",
        R"([{ "id": "1", "name": "Nobody", "element": "Fire", "rarity": 3, "max_level": 30, "race_master_id": "404" }])");
    ASSERT_TRUE(screen.openUnit(makeUnit("1", 12)));
    EXPECT_EQ(screen.textOf(DETAILS.name), "Nobody");
    EXPECT_EQ(screen.textOf(DETAILS.races), "");
}

TEST(UnitStatus, WhatIsUnknownStaysUnknown)
{
    StatusScreen<support::Screen> screen;
    // Created directly, as openUnit can't pass this combination of flags.
    screen.open(UnitStatusScene::create(screen.token(), makeUnit("6", 5), false, true, false));
    screen.wait(0.3f);
    screen.savePicture("unit-status-unknown");
    EXPECT_EQ(screen.textOf(DETAILS.name), "?????");
    // Black as the colour of the node leaves just the outline of the picture to be seen.
    EXPECT_EQ(screen.find({ PICTURE }, shownStatus()->getCurrentLayer())->getColor(), engine::Color::BLACK);
}

TEST(UnitStatus, AFingerAsksAboutAbilitiesAndThePictureOpensAlone)
{
    StatusScreen<support::Screen> screen;
    auto unit = makeUnit("6", 20, 0, { std::make_shared<UnitAbility>("6", 1) });
    // Kept for the whole test: comparing it with the current layer later tells whether the page
    // has stayed, changed or come back.
    auto* layer = screen.openUnit(unit)->getCurrentLayer();
    // The icons have consecutive tags, so the index is added to the first one.
    auto iconAt = [&](int index) { return screen.centerOf(*screen.find({ FIRST_ABILITY_ICON + index }, layer)); };

    EXPECT_FALSE(layer->getAbilityInfoNode());
    // The finger stays down until the release below. The node with the explanation is made at the
    // first press; letting go hides it but doesn't remove it, so the later check asks for its
    // visibility and not for null.
    screen.press(iconAt(0));
    screen.step(2);
    ASSERT_TRUE(layer->getAbilityInfoNode());
    EXPECT_TRUE(layer->getAbilityInfoNode()->isVisible());
    screen.savePicture("unit-status-ability-asleep");
    // Moves on without lifting the finger, and the explanation changes to that of the next
    // ability.
    screen.moveTo(iconAt(1));
    screen.step(2);
    screen.savePicture("unit-status-ability-awake");
    screen.release();
    EXPECT_FALSE(layer->getAbilityInfoNode()->isVisible());
    // Lifting the finger from an icon must not count as the tap that closes the page.
    EXPECT_EQ(shownStatus()->getCurrentLayer(), layer);

    screen.tap(screen.find({ PICTURE_TOUCH_AREA }, layer));
    screen.wait(0.5f);
    // The picture is another layer of the same scene. A tap on it leads back to the very layer
    // from before, and just the next one closes the page.
    ASSERT_NE(shownStatus()->getCurrentLayer(), layer);
    screen.savePicture("unit-status-picture");
    screen.tap({ 300, 300 });
    screen.wait(0.5f);
    ASSERT_EQ(shownStatus()->getCurrentLayer(), layer);
    screen.close();
    EXPECT_FALSE(shownStatus());
}

TEST(UnitStatus, ADoubleTapClosesItAndTouchesNothingBelow)
{
    StatusScreen<support::Screen> screen;
    int touches = 0;
    // Counts the touches that reach the scene below. The result is false every time, as touches is
    // already at least 1 when it is compared with 0.
    engine::runningScene()->addListener({ .onBegan = [&](const engine::Touch&) { return ++touches == 0; } });
    screen.openUnit(makeUnit("1", 12));
    screen.tap(besideEverything());
    // Comes without a wait, so while the page is still closing. It must not fall through to the
    // scene below, whose count stays at 0.
    screen.tap(besideEverything());
    screen.wait(0.5f);
    ASSERT_FALSE(shownStatus());
    EXPECT_EQ(touches, 0);
    // With the page gone the same tap does arrive, which proves that the listener worked all along
    // and the 0 above means something.
    screen.tap(besideEverything());
    EXPECT_EQ(touches, 1);
}

TEST(UnitStatus, EachFormKeepsTheChoiceBetweenTheSkills)
{
    StatusScreen<support::Screen> screen;
    UnitStatusScene* scene = screen.openUnit(makeUnit("21", 40));
    scene->hideProgressBar();
    // Asks the scene for its layer at every press, as the transformation replaces what is shown.
    auto press = [&](int tag) {
        screen.tap(screen.find({ tag }, scene->getCurrentLayer()));
        screen.wait(0.2f);
    };
    EXPECT_EQ(screen.textOf(SKILL_KIND), "Single skill");
    press(SKILL_BUTTON_AREA);
    EXPECT_EQ(screen.textOf(SKILL_KIND), "Multi skill");
    // The button for the skills was pressed once, in the everyday form. The other form starts with
    // its multi skill nevertheless, and the way back finds the choice unchanged.
    press(TRANSFORMATION_BUTTON_AREA);
    EXPECT_EQ(scene->getShownType(), UnitStatusScene::TRANSFORMED_FORM);
    EXPECT_EQ(screen.textOf(DETAILS.name), "Vesper, the Evening Star");
    EXPECT_EQ(screen.textOf(TRANSFORMED_FORM_LABEL), "Shifted form");
    EXPECT_EQ(screen.textOf(TRANSFORMATION_SKILL_KIND), "Multi shift skill");
    EXPECT_EQ(screen.textOf(EXPERIENCE), "");
    press(TRANSFORMATION_BUTTON_AREA);
    EXPECT_EQ(screen.textOf(BASE_FORM_LABEL), "Everyday form");
    EXPECT_EQ(screen.textOf(SKILL_KIND), "Multi skill");
}

TEST(UnitStatus, AsAStepOfAShowItGoesOnAtAnyTapOnceItsMessageIsRead)
{
    StatusScreen<support::Screen> screen;
    int timesGoneOn = 0;
    // Built by hand, since a show needs the callback and the message set before the page opens.
    auto scene = UnitStatusScene::create(screen.token(), makeUnit("6", 20), false, false, false);
    scene->setBackButtonVisible(false);
    scene->setCallback([&] { ++timesGoneOn; });
    scene->setupWakeupMessage("The ability is awake!");
    screen.open(scene);
    screen.wait(0.3f);
    // After 0.3 seconds this is too early, and the message stays. The same tap after 0.6 more
    // takes it away, but doesn't go on yet.
    screen.tap(besideEverything());
    EXPECT_TRUE(screen.shows("The ability is awake!")) << "nobody can have read it yet";
    screen.wait(0.6f);
    screen.savePicture("unit-status-awakened");
    screen.tap(besideEverything());
    screen.wait(0.3f);
    EXPECT_FALSE(screen.findFront<LineMessageNode>());
    // The back key is no way forward here: the callback is not called.
    screen.back();
    EXPECT_EQ(timesGoneOn, 0);

    // Another place than before, as any will do now. Of two taps in a row one counts, or the show
    // would skip a step.
    screen.tap({ 300, 300 });
    screen.tap({ 300, 300 });
    EXPECT_EQ(timesGoneOn, 1);
}

TEST(UnitStatus, TheHeartIsTheServers)
{
    StatusScreen<support::OnlineScreen> screen(support::NORMAL_DISPLAY);
    auto isShown = [&](int tag) { return screen.find({ tag }, shownStatus()->getCurrentLayer())->isVisible(); };
    auto press = [&](int tag) {
        screen.tap(screen.find({ tag }, shownStatus()->getCurrentLayer()));
        // Lets the request be answered before the hearts are looked at.
        screen.settle();
    };
    const auto unit = UserData::getInstance()->getUnitBox().front();
    screen.openUnit(unit);
    press(MARK_FAVORITE);
    EXPECT_TRUE(isShown(UNMARK_FAVORITE));
    EXPECT_FALSE(isShown(MARK_FAVORITE));
    // Fetched anew by its ID, so that the stored state is checked and not just the picture.
    EXPECT_TRUE(Unit2::get(unit->getID())->getFavorite());

    screen.server.script("favorite", support::fault::error(10100211), 1);
    // A press right after the last one leaves the mark alone, as the next test shows. The pause
    // lets this one get through to the server, whose refusal is what the check is about.
    screen.wait(1.2f);
    press(UNMARK_FAVORITE);
    // The refusal leaves the unit a favourite, so the heart still offers to take the mark off.
    EXPECT_TRUE(isShown(UNMARK_FAVORITE));

    // A material that the player has yet to find, or has used up.
    screen.device.put(
        UserData::TYPE_MATERIAL_UNIT, "39", R"({ "unit_master_id": "39", "quantity": 0, "favorite": false })");
    // Neither is something that the player holds: "6" is not among the units, and of "39" there
    // are none left. Without anything to mark, both hearts are hidden.
    for (const char* kind : { "6", "39" }) {
        screen.openUnit(makeDisplayUnit(kind));
        EXPECT_FALSE(isShown(MARK_FAVORITE) || isShown(UNMARK_FAVORITE)) << kind;
    }
}

TEST(UnitStatus, ADoubleTapLeavesAUnitAFavourite)
{
    StatusScreen<support::OnlineScreen> screen(support::NORMAL_DISPLAY);
    const auto unit = UserData::getInstance()->getUnitBox().front();
    screen.openUnit(unit);
    // Taken in advance, as this heart is hidden once the unit is a favourite and the second tap
    // has to hit the same place.
    const engine::Point button = screen.centerOf(*screen.find({ MARK_FAVORITE }, shownStatus()->getCurrentLayer()));
    screen.tap(button);
    ASSERT_TRUE(screen.waitUntil([&] { return Unit2::get(unit->getID())->getFavorite(); }));
    screen.step(3); // the spinner goes
    // Not by `tap`, which looks first when the answer has taken longer than a double tap.
    for (const auto phase : { engine::Input::TouchPhase::Began, engine::Input::TouchPhase::Ended }) {
        engine::Input::getInstance().postTouch(phase, 0, button);
        screen.step();
    }
    screen.settle();
    EXPECT_TRUE(Unit2::get(unit->getID())->getFavorite());
}

TEST(UnitStatus, LeavesNothingBehind)
{
    StatusScreen<support::Screen> screen;
    // The unit has two forms, so the page is opened with the parts for both. The callback closes
    // what it opens, or the page itself would be what is left.
    screen.expectNothingLeftBehind(5, [&] {
        screen.openUnit(makeUnit("21", 40));
        screen.close();
    });
}

}
