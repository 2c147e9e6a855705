/*
 * Checks the dialogs that sort and filter the lists of units, artifacts and materials by tapping
 * their buttons, and takes pictures of these and the profile dialog. The unit dialog works on a
 * list it gets by pointer, stores choices in UserSettings and reports through callbacks, whose
 * values the fixture collects in sorted and filtered. Dialogs need time to appear and to close,
 * and the settings may follow a tap later, so the waits between the steps matter.
 */
#include "game/screens/units/book/UnitProfileBoxControlDialog.h"
#include "game/ui/unitbox/dialogs/ArtifactBoxSortDialog.h"
#include "game/ui/unitbox/dialogs/MaterialBoxControlDialog.h"
#include "game/ui/unitbox/dialogs/UnitBoxControlDialog.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/Ears.h"
#include "tests/support/Screen.h"

using namespace engine;
using namespace korvan;
using Filter = UnitBoxFilterType;

namespace {

constexpr float POP_IN = 0.5f;
constexpr int SORT_TAB = 7, FILTER_TAB = 8;
// Fire and highest have two buttons each, a lit one for when the filter is on and a gray one for
// when it is off.
constexpr int FIRE_LIT = 31, FIRE_GRAY = 26, HIGHEST_LIT = 37, HIGHEST_GRAY = 73, CLEAR = 15;

struct UnitList : UnitBoxControlable {
    void showChoice() override { ++changes; }
    int changes = 0;
};

struct ProfileList : UnitProfileBoxControlable {
    void showChoice() override {}
};

struct MaterialList : MaterialBoxControlable {
    void showChoice() override {}
};

struct ListDialogsTest : testing::Test {
    support::Screen screen;
    UnitList list;

    template <class Dialog>
    Ref<Dialog> show(Ref<Dialog> dialog)
    {
        dialog->show();
        screen.wait(POP_IN);
        return dialog;
    }

    Ref<UnitBoxControlDialog> showUnitDialog()
    {
        auto dialog = UnitBoxControlDialog::create(screen.token());
        // The dialog gets a bare pointer, so the list must live as long as the dialog uses it.
        dialog->setScrollView(&list);
        dialog->setSortCallback([this](UnitBoxSortType type) { sorted.push_back(type); });
        dialog->setFilterCallback([this](bool isFiltered) { filtered.push_back(isFiltered); });
        return show(dialog);
    }

    bool tap(int tag) { return screen.tap(screen.find({ tag })); }
    // Counts a button as hidden when the tab around it is, whatever its own flag says.
    bool isShown(int tag) { return screen.find({ tag })->isVisibleInTree(); }

    std::vector<UnitBoxSortType> sorted;
    std::vector<bool> filtered;
};

}

TEST_F(ListDialogsTest, AnOrderIsAppliedAndKeptAndClosesTheDialogButTheSwitchLeavesItOpen)
{
    auto dialog = showUnitDialog();
    auto* orderSwitch = screen.findFront<ControlSwitch>();
    EXPECT_FALSE(orderSwitch->isOn());
    screen.tap(orderSwitch);
    screen.wait(POP_IN);
    EXPECT_TRUE(list.isSortedInReverse());
    EXPECT_TRUE(UserSettings::isDefaultSortInReverse());
    EXPECT_TRUE(dialog->isShown());
    // The switch changes the direction in the list and the settings without the sort callback; the
    // choice of an order calls it and closes the dialog.
    EXPECT_TRUE(sorted.empty());

    ASSERT_TRUE(screen.tapText("Attack"));
    screen.wait(POP_IN);
    EXPECT_EQ(list.getSortType(), UnitBoxSortType::ATTACK);
    EXPECT_TRUE(list.isSortedInReverse());
    EXPECT_EQ(UserSettings::getDefaultSortType(), UnitBoxSortType::ATTACK);
    EXPECT_EQ(sorted, std::vector{ UnitBoxSortType::ATTACK });
    EXPECT_FALSE(dialog->isShown());
}

TEST_F(ListDialogsTest, FiltersAreSwitchedByTapsButNotByAFingerThatScrolls)
{
    list.controlBy({ Filter::RACE_ID9 }, {}, false); // this dialog doesn't offer it, and leaves it alone
    showUnitDialog();
    ASSERT_TRUE(tap(FILTER_TAB));
    screen.step();

    const Point fire = screen.centerOf(*screen.find({ FIRE_GRAY }));
    // The finger comes down 25 away and lifts on the button itself, so only the scrolling keeps it
    // from being a tap.
    screen.drag(fire - Point(0, 25), fire, 0.5f);
    EXPECT_EQ(list.getFilterTypes(), std::vector{ Filter::RACE_ID9 });
    screen.wait(1);

    // New filters go to the end of the list, so fire comes last when it is chosen again. The
    // highest button stands for two rarities, which come and go together.
    const struct {
        int tag;
        std::vector<Filter> chosen;
    } taps[] = {
        { FIRE_GRAY, { Filter::RACE_ID9, Filter::ELEMENT_FIRE } },
        { HIGHEST_GRAY, { Filter::RACE_ID9, Filter::ELEMENT_FIRE, Filter::RARE7, Filter::RARE6 } },
        { FIRE_LIT, { Filter::RACE_ID9, Filter::RARE7, Filter::RARE6 } },
        { FIRE_GRAY, { Filter::RACE_ID9, Filter::RARE7, Filter::RARE6, Filter::ELEMENT_FIRE } },
        { HIGHEST_LIT, { Filter::RACE_ID9, Filter::ELEMENT_FIRE } },
    };
    // Empties the record, so that the tap on the tab isn't heard below.
    support::Ears::hear();
    for (const auto& [tag, chosen] : taps) {
        ASSERT_TRUE(isShown(tag)) << tag;
        ASSERT_TRUE(tap(tag));
        EXPECT_FALSE(isShown(tag)) << tag;
        EXPECT_EQ(list.getFilterTypes(), chosen) << tag;
        EXPECT_EQ(support::Ears::hear(), "decide01") << tag;
        screen.wait(1);
        EXPECT_EQ(UserSettings::getDefaultFilterTypes(), chosen) << tag;
    }
    // Clearing takes even the filter that the dialog doesn't offer, and the callback then gets
    // false.
    ASSERT_TRUE(tap(CLEAR));
    EXPECT_TRUE(list.getFilterTypes().empty());
    EXPECT_TRUE(isShown(FIRE_GRAY));
    EXPECT_EQ(filtered, std::vector({ true, true, true, true, true, false }));
}

TEST_F(ListDialogsTest, ItOpensOnTheTabWhereItWasLeftAndOnTheOrdersWhenThatIsNoTab)
{
    // 0 is the orders, 1 the filters, and 7 is no tab, so it falls back to the orders.
    for (auto [left, opened] : { std::pair{ 1, FILTER_TAB }, { 0, SORT_TAB }, { 7, SORT_TAB } }) {
        UserSettings::setDefaultControlDialogMenuType(UnitBoxControlDialogMenuType(left));
        screen.step();
        auto dialog = showUnitDialog();
        EXPECT_EQ(screen.shows("Show only"), opened == FILTER_TAB) << left;
        EXPECT_EQ(screen.shows("Attack"), opened == SORT_TAB) << left;
        ASSERT_TRUE(tap(opened == SORT_TAB ? FILTER_TAB : SORT_TAB));
        screen.back();
        screen.wait(POP_IN);
        EXPECT_FALSE(dialog->isShown());
        // The other tab was tapped last, so a dialog that opened on the orders leaves 1, the
        // filters.
        EXPECT_EQ(int(UserSettings::getDefaultControlDialogMenuType()), opened == SORT_TAB);
    }
    EXPECT_EQ(int(UserSettings::getDefaultProfileControlDialogMenuType()), 0) << "the profile book has its own";
}

TEST_F(ListDialogsTest, TheArtifactsDialogOnlyReportsWhatWasChosen)
{
    std::string said;
    auto dialog = ArtifactBoxSortDialog::create(screen.token(), true);
    dialog->setSortCallback([&](UnitBoxSortType type) { said += std::to_string(int(type)); });
    dialog->setOrderCallback([&](bool inReverse) { said += inReverse ? "up " : "down "; });
    show(dialog);
    EXPECT_FALSE(screen.shows("Level"));
    for (int turn = 0; turn < 2; ++turn) {
        screen.tap(screen.findFront<ControlSwitch>());
        screen.wait(POP_IN);
    }
    ASSERT_TRUE(screen.tapText("Race"));
    screen.wait(POP_IN);
    // The dialog starts in reverse, so the first turn of the switch says down and the second up;
    // 10 is the number of RACE. The stored order is still ELEMENT, as this dialog doesn't store
    // the choice.
    EXPECT_EQ(said, "down up 10");
    EXPECT_FALSE(dialog->isShown());
    EXPECT_EQ(UserSettings::getDefaultArtifactSortType(), UnitBoxSortType::ELEMENT);
}

TEST_F(ListDialogsTest, MaterialIsFilteredByElementAndKind)
{
    using enum MaterialBoxFilterType;
    MaterialList materials;
    show(MaterialBoxControlDialog::create(screen.token(), &materials));
    for (int grayButton : { 10, 29 })
        ASSERT_TRUE(tap(grayButton));
    EXPECT_EQ(materials.getFilterTypes(), std::vector({ ELEMENT_FIRE, RACE_ID9 }));
    screen.step();
    EXPECT_EQ(UserSettings::getDefaultMaterialFilterTypes(), materials.getFilterTypes());
    // In this dialog 37 clears everything; the same tag is a rarity button in the unit dialog.
    ASSERT_TRUE(screen.tap(screen.find({ 37 })));
    EXPECT_TRUE(materials.getFilterTypes().empty());
}

// No fixture here, because each display needs a screen of its own.
TEST(ListDialogs, PicturesOnBothDisplays)
{
    for (Size display : { support::NORMAL_DISPLAY, support::WIDE_DISPLAY }) {
        support::Screen screen(display);
        auto picture = [&](Ref<AbsDialog> dialog, const char* name) {
            dialog->show();
            screen.wait(POP_IN);
            screen.savePicture(name);
            // The dialog has to be gone before the next one is drawn, or both would be in the
            // picture.
            dialog->dismiss();
            screen.wait(POP_IN);
        };
        UnitList units;
        ProfileList profiles;
        MaterialList materials;
        units.controlBy({ Filter::ELEMENT_FIRE, Filter::RARE7, Filter::RACE_ID3 }, {}, true);
        materials.controlBy({ MaterialBoxFilterType::ELEMENT_WATER, MaterialBoxFilterType::RACE_ID10 });
        for (const char* tab : { "orders", "filters" }) {
            auto unitDialog = UnitBoxControlDialog::create(screen.token());
            unitDialog->setScrollView(&units);
            picture(unitDialog, (std::string("list-unit-") + tab).c_str());
            auto profileDialog = UnitProfileBoxControlDialog::create(screen.token());
            profileDialog->setScrollView(&profiles);
            picture(profileDialog, (std::string("list-profile-") + tab).c_str());
            // A dialog takes its tab from the settings when it opens, so this counts for the
            // second pass, which draws the filters.
            UserSettings::setDefaultControlDialogMenuType(UnitBoxControlDialogMenuType::FILTER);
            UserSettings::setDefaultProfileControlDialogMenuType(UnitBoxControlDialogMenuType::FILTER);
            screen.step();
        }
        picture(MaterialBoxControlDialog::create(screen.token(), &materials), "list-material-filters");
        picture(ArtifactBoxSortDialog::create(screen.token(), false), "list-artifact-orders");
    }
}
