/*
 * Opens the dialogs that go with spending units, and the limit break gauge, and checks what they
 * show. A dialog is created with the token of the test's own screen, given its units and, where it
 * has one, a mode, and then shown. The tests look for texts on the screen and count thumbnails.
 * The gauge is read through the tags of its visible parts instead.
 */
#include "engine/text/Label.h"
#include "game/base/StringResource.h"
#include "game/master/owned/Unit2.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/units/EvolveHintDialog.h"
#include "game/ui/units/ExceedLimitGaugeNode.h"
#include "game/ui/units/UnitRareAndAbilityCheckDialog.h"
#include "game/ui/units/UnitSellOrEnhanceConfirmDialog.h"
#include "tests/support/Screen.h"

namespace {

using namespace korvan;
using Warning = UnitRareAndAbilityCheckDialog;
using Question = UnitSellOrEnhanceConfirmDialog;

// The unit has level 10, which the question shows as "Lv 10". A rank above 0 makes it
// limit-broken.
std::shared_ptr<Unit2> makeUnit(const char* kind, int rank = 0, Unit2::Abilities abilities = {})
{
    return std::make_shared<Unit2>(kind, 10, 1, rank, std::move(abilities));
}

// Walks the whole subtree, so thumbnails are found however deep the dialog nests them.
int countThumbnails(AbsDialog& dialog)
{
    int count = 0;
    dialog.forEachInSubtree([&](engine::Node& node) { count += dynamic_cast<UnitNode*>(&node) ? 1 : 0; });
    return count;
}

TEST(SpendingUnits, TheWarningNamesWhatThePlayerMightRegret)
{
    support::Screen screen;
    const auto common = makeUnit("26");
    const auto rare = makeUnit("1");
    const auto broken = makeUnit("16", 1);
    const auto awakened = makeUnit("6", 0, { std::make_shared<UnitAbility>("2", 1) });
    // The key follows from what is worth a warning among the units, and the thumbnails leave the
    // others out. For broken, common and awakened together two are shown, and the text is the one
    // that covers awakened abilities as well as limit breaks. With just a common unit the plain
    // message comes without a thumbnail.
    const struct {
        Warning::Units units;
        Warning::Mode mode;
        const char* key;
        int shown;
    } cases[] = {
        { { common }, Warning::SELL_WARNING, "unit_sell_unit_message", 0 },
        { { common, rare }, Warning::SELL_WARNING, "dialog_common_modal03.3", 1 },
        { { rare, broken }, Warning::ENHANCE_WARNING, "dialog_warning_rare_or_limitbroken_enhance", 2 },
        { { awakened, common }, Warning::ENHANCE_WARNING, "dialog_warning_wakeup_ability_or_rare_enhance", 1 },
        { { broken }, Warning::LIMIT_BREAK_CONFIRM, "dialog_warning_limitbreak_confirm", 1 },
        { { broken, common, awakened }, Warning::SELL_WARNING,
            "dialog_warning_wakeup_ability_or_rare_or_limitbroken_sell", 2 },
    };
    for (const auto& [units, mode, key, shown] : cases) {
        auto dialog = Warning::create(screen.token());
        dialog->setUnits(units);
        dialog->setMode(mode);
        dialog->show();
        screen.wait(0.3f);
        EXPECT_TRUE(screen.shows(tableText(key, shown))) << key;
        EXPECT_EQ(countThumbnails(*dialog), shown) << key;
        screen.savePicture("spending-warning");
        // Closed before the next case, or its text could still be found on the screen then.
        dialog->dismiss();
        screen.wait(0.3f);
    }
}

TEST(SpendingUnits, TheQuestionTellsTheAmountsAndYesCountsOnce)
{
    support::Screen screen;
    auto dialog = Question::create(screen.token());
    // Twelve units, more than the ten thumbnails that the dialog is expected to hold.
    Question::Units units(12, makeUnit("1"));
    units[3] = makeUnit("26");
    units[4] = makeUnit("6", 0, { std::make_shared<UnitAbility>("2", 1) });
    units[5] = makeUnit("34");
    dialog->setUnits(units);
    // The first amount is too large for its place and shows as 99,999,999; the second shows in
    // full.
    dialog->setMode(Question::SELL_RING, 123'456'789, 12'345);
    int sales = 0;
    // The sale goes through dismissAfter(), which ties it to the closing of the dialog, so that a
    // second tap does not sell again.
    dialog->setYesCallback(dialog->dismissAfter([&] { ++sales; }));
    dialog->show();
    screen.wait(0.3f);
    screen.savePicture("spending-question");
    EXPECT_TRUE(screen.shows("99,999,999"));
    EXPECT_TRUE(screen.shows("12,345"));
    EXPECT_EQ(countThumbnails(*dialog), 10);
    EXPECT_TRUE(screen.shows("Lv 10")) << "which tells equal units apart";

    screen.tapText("Yes");
    // Follows without a wait, while the dialog has had no time to close.
    screen.tapText("Yes");
    screen.wait(0.3f);
    EXPECT_EQ(sales, 1);
}

TEST(SpendingUnits, ASingleUnitIsSpokenOfAsOne)
{
    support::Screen screen;
    auto dialog = Question::create(screen.token());
    dialog->setUnits({ makeUnit("1") });
    dialog->setMode(Question::ENHANCE, 100);
    dialog->show();
    EXPECT_TRUE(screen.shows("This material will be used up. Go on?"));
}

TEST(SpendingUnits, AHintShowsTheMissingUnit)
{
    support::Screen screen;
    auto dialog = EvolveHintDialog::create(screen.token());
    dialog->setUnit(makeUnit("39"));
    dialog->show();
    screen.wait(0.3f);
    screen.savePicture("spending-hint");
    EXPECT_TRUE(screen.shows("Nobody grows on an empty stomach."));
}

TEST(SpendingUnits, AHintOpensForAUnitThatTheTablesLackToo)
{
    support::Screen screen;
    auto dialog = EvolveHintDialog::create(screen.token());
    // Without a row for its kind the unit has no data to show, but the player must still be able
    // to close the dialog.
    dialog->setUnit(makeUnit("gone"));
    dialog->show();
    screen.wait(0.3f);
    EXPECT_TRUE(screen.tapText("OK"));
    screen.wait(0.3f);
    EXPECT_FALSE(dialog->isShown());
}

TEST(LimitBreakGauge, HasACapsuleForEachRank)
{
    support::Screen screen;
    const auto gauge = screen.add(ExceedLimitGaugeNode::create(screen.token(), nullptr));
    gauge->setPosition({ 400, 300 });
    // Collects the tags of the parts that show, sorted so that the order of the children does not
    // matter.
    auto visible = [&] {
        std::vector<int> tags;
        for (const auto& part : gauge->getChildren().front()->getChildren()) {
            if (part->isVisible())
                tags.push_back(part->getTag());
        }
        std::ranges::sort(tags);
        return tags;
    };
    gauge->setValue(false, 2);
    EXPECT_EQ(visible(), (std::vector{ 7, 8, 11, 12, 20 }));
    gauge->setValue(true, 1);
    gauge->setMaterialValue(2);
    EXPECT_EQ(visible(), (std::vector{ 4, 15, 16, 20 }));
    screen.savePicture("limit-break-gauge");
    // Values are held between 0 and 4: 9 becomes 4, and -3 leaves part 20, which also shows in the
    // states before. The parts from setMaterialValue() are gone by then too.
    gauge->setValue(true, 9);
    EXPECT_EQ(gauge->getValue(), 4);
    gauge->setValue(true, -3);
    EXPECT_EQ(visible(), (std::vector{ 20 }));

    int flashes = 0;
    gauge->setShowIndicatorCallback([&] { ++flashes; });
    // 5 lies past the 4 that the gauge can hold. Of the two calls one adds a flash, seen as the
    // second child, which calls back once and is removed within the second.
    gauge->playLimitBreakIndicatorFlash(5);
    gauge->playLimitBreakIndicatorFlash(1);
    EXPECT_EQ(gauge->getChildren().size(), 2u);
    screen.wait(1);
    EXPECT_EQ(flashes, 1);
    EXPECT_EQ(gauge->getChildren().size(), 1u);
}

}
