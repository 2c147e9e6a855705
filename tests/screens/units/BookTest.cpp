/*
 * Walks through the unit book: the overview of units, the page of a unit with its tabs, its
 * voices, stories and related units, and the way back. BookScreen fills the book with known units
 * and offers helpers that open pages and press their parts. The page is asked for through the
 * running scene, so a null page means that it was closed or is covered by another scene. Some
 * tests open a page without the book, but those that check the way back open the book first.
 * Changed masters are put in place before the page is opened, as it is built from them.
 */
#include "engine/text/Label.h"
#include "game/master/profiles/UnitProfileMaster.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/SoundCore.h"
#include "game/platform/sound/voices/ProfileVoiceEngine.h"
#include "game/screens/home/HomeMusic.h"
#include "game/screens/story/NovelLayer.h"
#include "game/screens/units/UnitProfileTopScene.h"
#include "game/screens/units/book/UnitProfileDetailLayer.h"
#include "game/screens/units/book/UnitProfileDetailScene.h"
#include "game/screens/units/book/UnitProfileProfileLayer.h"
#include "game/screens/units/book/bookTags.h"
#include "game/screens/units/book/createBookUnit.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/Ears.h"
#include "tests/support/Masters.h"
#include "tests/support/Screen.h"

namespace {

using namespace korvan;
using namespace korvan::bookTags;
using Page = UnitProfileDetailLayer;
using support::Masters;

constexpr engine::Point FIRST_CELL{ 110, 410 };
// A touch here hits no part of the page and closes it.
constexpr engine::Point BESIDE_EVERYTHING{ 20, 300 };
// Eight units were gained and two were only met. Unit "5" is left out on purpose by the tests that
// need an unknown one.
constexpr char KNOWN[] = R"([
    { "unit_master_id": "1", "status": "gained" }, { "unit_master_id": "2", "status": "gained" },
    { "unit_master_id": "8", "status": "gained" }, { "unit_master_id": "17", "status": "gained" },
    { "unit_master_id": "21", "status": "gained" }, { "unit_master_id": "23", "status": "gained" },
    { "unit_master_id": "26", "status": "gained" }, { "unit_master_id": "39", "status": "gained" },
    { "unit_master_id": "11", "status": "met" }, { "unit_master_id": "90", "status": "met" }])";

struct BookScreen : support::Screen {
    explicit BookScreen(engine::Size display = support::NORMAL_DISPLAY)
        : Screen(display)
    {
        device.update("unit_book", KNOWN);
        UserSettings::setUnitNovelReleaseStatus("1", UnitNovelReleaseStatusType::ANNOUNCED);
    }

    void openBook()
    {
        UnitProfileTopScene::open();
        wait(0.6f);
    }

    // Returns null unless the detail scene is the running one. Don't keep the result across a
    // change of form, since the scene then has another current layer.
    static Page* page()
    {
        auto* scene = engine::runningSceneAs<UnitProfileDetailScene>();
        return scene ? scene->getCurrentLayer() : nullptr;
    }

    Page* openPage(const char* unitId)
    {
        UnitProfileDetailScene::open(createBookUnit(unitId), UnitProfileDetailScene::OverTheBook);
        wait(0.3f);
        return page();
    }

    // Of the page's own layout: the tabs use the same tags.
    static engine::Node* part(int tag) { return page()->getChildren().front()->getChildByTag(tag); }

    // The short wait lets the page react before the next check. The part must exist on the current
    // page, as its pointer isn't checked.
    void pressPart(int tag)
    {
        tap(part(tag));
        wait(0.1f);
    }
    void openTab(Page::ACTIVE_TAB tab) { pressPart(TAB_BUTTONS[tab].idle); }

    // The cast to a reference throws if the tag belongs to something other than a label.
    static std::string textOf(int tag) { return dynamic_cast<engine::Label&>(*part(tag)).getString(); }
};

// The names come in the fixed order of this list, each with a space after it, so a page with two
// tabs gives "profile status ". It tells which tabs exist, not where they stand.
std::string namesOfTabs(const Page& page)
{
    std::string names;
    for (auto [tab, name] : { std::pair(Page::PROFILE, "profile "), { Page::STATUS, "status " },
             { Page::STORY, "story " }, { Page::VOICE, "voice " } })
        names += page.hasTab(tab) ? name : "";
    return names;
}

class BookOnDisplay : public testing::TestWithParam<engine::Size> {};

// The names become part of the test names, where the first size is Normal and the other is Wide.
INSTANTIATE_TEST_SUITE_P(Displays, BookOnDisplay, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY),
    [](const auto& display) { return display.index == 0 ? "Normal" : "Wide"; });

TEST_P(BookOnDisplay, EachKindOfUnitHasItsPage)
{
    BookScreen screen(GetParam());
    screen.openBook();
    screen.savePicture("book");

    // Indexed by the number of the tab, so the order has to match ACTIVE_TAB.
    constexpr const char* TAB_NAMES[] = { "profile", "status", "story", "voice" };
    // The tabs depend on the unit and not just on whether it is known: "5" is in no list of the
    // player and still has three, while the gained material has one.
    const struct {
        const char* name;
        const char* unitId;
        const char* tabs;
    } units[] = {
        { "plain", "1", "profile status story voice " },
        { "limit-broken", "17", "profile status voice " },
        { "transforming", "21", "profile status story voice " },
        { "branching", "23", "profile status voice " },
        { "without-skill", "26", "profile status " },
        { "material", "39", "profile " },
        { "met", "90", "profile status story voice " },
        { "unknown", "5", "profile status voice " },
    };
    for (const auto& [name, unitId, tabs] : units) {
        Page* page = screen.openPage(unitId);
        ASSERT_TRUE(page) << name;
        EXPECT_EQ(namesOfTabs(*page), tabs) << name;
        for (int tab = 0; tab < Page::TAB_COUNT; ++tab) {
            if (!page->hasTab(Page::ACTIVE_TAB(tab)))
                continue;
            // Changes the tab directly instead of by touch, since only the look of each tab
            // matters here.
            page->changeActiveTabView(Page::ACTIVE_TAB(tab));
            screen.wait(0.2f);
            screen.savePicture(fmt::format("book-{}-{}", name, TAB_NAMES[tab]));
        }
        screen.back();
        screen.wait(0.3f);
        // The page must be closed before the next one is opened, or the pages would pile up over
        // the book.
        ASSERT_FALSE(screen.page()) << name;
    }
}

TEST(ProfileBook, CountsWhatWasOwnedAndOpensThePagesOfAll)
{
    BookScreen screen;
    screen.openBook();
    // The count takes in the units that were only met: 8 gained and 2 met make 10.
    EXPECT_TRUE(screen.shows(fmt::format("10/{}", UnitProfileMaster::getAll(false).size())));
    screen.tap(FIRST_CELL);
    screen.wait(0.4f);
    ASSERT_TRUE(screen.page());

    // The first tap closes the page. The second comes before the wait, while the page may still be
    // closing, and must not reach the book.
    screen.tap(BESIDE_EVERYTHING);
    screen.tap(BESIDE_EVERYTHING);
    screen.wait(0.4f);
    EXPECT_TRUE(engine::runningSceneAs<UnitProfileTopScene>()) << "a second tap closes nothing more";
    screen.tap(FIRST_CELL);
    screen.wait(0.4f);
    EXPECT_TRUE(screen.page());
}

TEST(ProfileBook, TellsNothingOfAnUnknownUnit)
{
    BookScreen screen;
    ASSERT_TRUE(screen.openPage("5"));
    EXPECT_EQ(screen.textOf(DETAILS.name), "?????");
    // The number is shown even for an unknown unit, filled up to three digits, while its name is
    // hidden and its picture is painted black.
    EXPECT_EQ(screen.textOf(DETAILS.number), "No. 005");
    EXPECT_EQ(screen.part(PICTURE)->getColor(), engine::Color::BLACK);
    EXPECT_FALSE(screen.shows("Likes any light"));
    screen.openTab(Page::STATUS);
    EXPECT_TRUE(screen.shows("Up to Lv ???"));
    EXPECT_TRUE(screen.shows("At best: ?? attacks"));
}

// The schedule of a page may close while the book is open.
TEST(ProfileBook, AUnitWhosePageHasGoneKeepsItsStatus)
{
    BookScreen screen;
    // The unit is made while its profile is still the ordinary one, and only then is the profile
    // replaced. This is the order in which a schedule runs out under an open book.
    const auto unit = createBookUnit("1");
    Masters::put("unit_profile", R"([{ "id": "1", "schedule_id": "120001" }])");
    UnitProfileDetailScene::open(unit, UnitProfileDetailScene::OverTheBook);
    screen.wait(0.3f);
    ASSERT_TRUE(screen.page());
    EXPECT_EQ(namesOfTabs(*screen.page()), "status ");
    // With the profile tab gone, the page must open on a tab that it does have.
    EXPECT_EQ(screen.page()->getActiveTab(), Page::STATUS);
}

TEST(ProfileBook, TheTabsThatAreLeftStandSideBySide)
{
    BookScreen screen;
    // In the ordinary masters this material has only a profile. The voice and the story named here
    // add two tabs, and the missing status would leave a gap between them if the places were
    // fixed.
    Masters::put("unit_profile",
        R"([{ "id": "39", "profile": "Still warm.", "profile_voice_id": "1", "unit_novel_master_ids": ["1"] }])");
    ASSERT_TRUE(screen.openPage("39"));
    ASSERT_EQ(namesOfTabs(*screen.page()), "profile story voice ") << "a material has no status";
    screen.savePicture("book-tabs-left");
    // The tabs are pressed by touch, so each button must be where its tab stands. Profile comes
    // last, after other tabs were opened, so that its check needs a real change.
    for (Page::ACTIVE_TAB tab : { Page::STORY, Page::VOICE, Page::PROFILE }) {
        screen.openTab(tab);
        EXPECT_EQ(screen.page()->getActiveTab(), tab);
    }
}

TEST(ProfileBook, EachOccasionSaysItsVoicesInTurnAndTheBookHasItsMusicBack)
{
    BookScreen screen;
    support::Ears ears(screen);
    screen.openBook();
    screen.openPage("1");
    screen.openTab(Page::VOICE);
    // As after a line of the unit on the home, which brings the home's music back at its end.
    bool isMusicBackEarly = false;
    // Stands in for a callback that was left behind. The flag must stay false, so voices played
    // from the book may not run it when they end.
    SoundCore::getInstance()->setRemoveCompletionCallback(SoundCore::PROFILE_VOICE, [&] { isMusicBackEarly = true; });
    std::string heard;
    // "In battle" has two voices, and each occasion keeps its own turn: attack, then ouch after
    // the other line was spoken, then attack again.
    for (const char* line : { "In battle", "In passing", "In battle", "In battle" }) {
        ASSERT_TRUE(screen.tapText(line));
        screen.step(2);
        heard += support::Ears::hear() + "|";
        // Gives the voice time to end before the next line is tapped.
        screen.wait(1.5f);
    }
    EXPECT_EQ(heard, "attack|hello|ouch|attack|");
    EXPECT_FALSE(isMusicBackEarly);
    screen.back();
    screen.wait(0.6f);
    EXPECT_TRUE(engine::runningSceneAs<UnitProfileTopScene>());
}

TEST(ProfileBook, TheHeaderOfAFullScreenPictureBringsTheMusicBack)
{
    BookScreen screen;
    support::Ears ears(screen);
    // The music has to be playing before the voice mutes it, or a volume of 0 would prove nothing.
    HomeMusic::play(screen.token(), true);
    screen.wait(3);
    screen.openPage("1");
    screen.openTab(Page::VOICE);
    ASSERT_TRUE(screen.tapText("In battle"));
    screen.wait(1);
    EXPECT_EQ(BgmEngine::getInstance()->getVolume(), 0);
    // Covers the page with the full-screen picture, so that "Back" is pressed in the header of
    // that picture and not on the page.
    screen.pressPart(PICTURE_TOUCH_AREA);
    screen.wait(0.6f);
    ASSERT_TRUE(screen.tapText("Back"));
    screen.wait(1);
    EXPECT_EQ(BgmEngine::getInstance()->getVolume(), 1);
}

TEST(ProfileBook, ACancelledTouchLeavesThePageAlive)
{
    BookScreen screen;
    screen.openPage("1");
    const auto tabButton = [&](int tab) { return screen.centerOf(*screen.part(TAB_BUTTONS[tab].idle)); };
    // A finished tap here would close the page. After the cancelled one the page is still there
    // and takes the next touch.
    screen.press(BESIDE_EVERYTHING);
    screen.cancelTouch();
    screen.tap(tabButton(Page::STORY));
    EXPECT_EQ(screen.page()->getActiveTab(), Page::STORY);

    screen.press(screen.centerOf(*screen.findText("Never Late")));
    screen.cancelTouch();
    // Leaves time for a story or a dialog to appear, so that the two checks below don't pass too
    // early.
    screen.wait(0.6f);
    EXPECT_FALSE(screen.findFront<NovelLayer>());
    EXPECT_FALSE(engine::runningSceneAs<SceneBase>()->isShowingDialog());
}

TEST(ProfileBook, ALockedStorySaysWhatItNeedsAndAnyShowsItsReward)
{
    BookScreen screen;
    screen.openPage("1");
    screen.openTab(Page::STORY);
    // Waits on both sides of the back key: first until the dialog is open, then until the list
    // below takes touches again.
    const auto closeDialog = [&] {
        screen.wait(0.4f);
        screen.back();
        screen.wait(0.4f);
    };
    screen.tapText("The Long Way Home");
    screen.wait(0.4f);
    EXPECT_TRUE(screen.shows("and have read\n“Never Late”"));
    screen.savePicture("story-condition");
    closeDialog();

    // The long press shows the reward even though the story is locked, where the short tap above
    // showed the condition.
    screen.hold(screen.centerOf(*screen.findText("The Long Way Home")), 0.7f);
    screen.wait(0.4f);
    EXPECT_TRUE(screen.shows("Drops x2,000"));
    closeDialog();

    // A press that turns into a scroll opens nothing.
    const auto line = screen.centerOf(*screen.findText("Never Late"));
    screen.drag(line, line + engine::Point{ 0, 60 });
    screen.wait(0.6f);
    EXPECT_FALSE(screen.findFront<NovelLayer>());
    screen.tapText("Never Late");
    screen.step(2);
    EXPECT_TRUE(screen.findFront<NovelLayer>());
}

TEST(ProfileBook, ARelatedUnitTakesThePageOver)
{
    BookScreen screen;
    screen.openBook();
    screen.openPage("1");
    UnitNode* friendOfHers = nullptr;
    // Searches the whole tree, so the thumbnail is found even while it is scrolled out of view.
    screen.page()->forEachInSubtree([&](engine::Node& node) {
        if (auto* thumbnail = dynamic_cast<UnitNode*>(&node);
            thumbnail && thumbnail->getUnit()->getUnitMasterId() == "2")
            friendOfHers = thumbnail;
    });
    ASSERT_TRUE(friendOfHers);
    // The drag moves the thumbnail's centre to y 300. With the centre at -150 the distance is 450,
    // and the finger goes from 100 up to 550.
    const float distance = 300 - screen.centerOf(*friendOfHers).y;
    screen.drag({ 800, 100 }, { 800, 100 + distance }, 1);
    screen.wait(1);
    screen.savePicture("book-relations");
    screen.tap(friendOfHers);
    screen.wait(0.4f);
    ASSERT_TRUE(screen.page());
    EXPECT_EQ(screen.textOf(DETAILS.name), "Otto of the Canals");
    // One step back leads to the book and not to the first unit, as the related unit replaced its
    // page.
    screen.back();
    screen.wait(0.4f);
    EXPECT_TRUE(engine::runningSceneAs<UnitProfileTopScene>());
}

TEST(ProfileBook, TheOtherFormKeepsTabAndSkill)
{
    BookScreen screen;
    // Kept to compare pages by identity: the same pointer later means that the page was retained
    // and not built again.
    const Page* everyday = screen.openPage("21");
    screen.openTab(Page::STATUS);
    EXPECT_TRUE(screen.shows("Single skill"));
    screen.tapText("Single skill");
    EXPECT_TRUE(screen.shows("Multi skill"));
    screen.pressPart(TRANSFORMATION_BUTTON_AREA);
    EXPECT_NE(screen.page(), everyday);
    EXPECT_EQ(screen.textOf(DETAILS.name), "Vesper, the Evening Star");
    EXPECT_EQ(screen.page()->getActiveTab(), Page::STATUS);
    // The kind of skill was chosen on the other form's page and must be carried over along with
    // the tab.
    EXPECT_TRUE(screen.shows("Multi skill"));
    screen.pressPart(TRANSFORMATION_BUTTON_AREA);
    EXPECT_EQ(screen.page(), everyday);

    screen.pressPart(PICTURE_TOUCH_AREA);
    screen.wait(0.4f);
    screen.savePicture("book-picture");
    EXPECT_NE(screen.page(), everyday);
    screen.tap({ 800, 300 });
    screen.wait(0.4f);
    EXPECT_EQ(screen.page(), everyday);
}

TEST(ProfileBook, LeavesNothingBehind)
{
    BookScreen screen;
    // The book is opened outside the measured steps and stays open, so that only what the page and
    // its other form leave behind counts. Each round ends where it began.
    screen.openBook();
    screen.expectNothingLeftBehind(4, [&] {
        screen.openPage("21");
        screen.pressPart(TRANSFORMATION_BUTTON_AREA);
        screen.back();
        screen.wait(0.4f);
    });
}

}
