/*
 * Shows dialogs on a bare screen, without a whole game, and plays taps and the back key against
 * them. The tests check which callbacks run and in what order, who receives a press when dialogs
 * lie on top of each other, and how dimming passes between them. Opening and closing take time, so
 * the tests wait between a press and its result, except where the moment in between is what they
 * look at.
 */
#include "game/app/SceneBase.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/dialogs/ImageDialog.h"
#include "game/ui/layers/ModalLayer.h"
#include "tests/support/Ears.h"
#include "tests/support/Screen.h"

using namespace engine;
using namespace korvan;

namespace {

// Covers the opening or the closing of a dialog, in seconds. Half of it falls in the middle of the
// movement.
constexpr float POP = 0.25f;
constexpr const char* MESSAGE = "Your box is nearly full. Sell [c=orange]12 units[/c] to make room for the next ride?";

// Returns once the dialog is fully open. The Ref keeps it alive after it has closed, so a test can
// still ask for its parent.
Ref<CommonDialog> showDialog(support::Screen& screen, DialogType type)
{
    auto dialog = CommonDialog::createWithTitle(nullptr, "A full box", MESSAGE);
    dialog->setupButtons(type);
    dialog->show();
    screen.wait(POP);
    return dialog;
}

struct DialogOnDisplay : testing::TestWithParam<Size> {};

}

INSTANTIATE_TEST_SUITE_P(Displays, DialogOnDisplay, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY),
    [](auto& display) { return display.index == 0 ? "Normal" : "Wide"; });

TEST_P(DialogOnDisplay, EachTypeShowsItsButtonsAndEachButtonCallsOnlyItsCallback)
{
    using enum AbsDialog::Choice;
    struct Case {
        DialogType type;
        // Only the buttons with a label, from which the tap finds them. The cancel button is left
        // out and counted separately.
        std::vector<std::pair<const char*, AbsDialog::Choice>> buttons;
    };
    const Case cases[] = {
        { DIALOG_TYPE_CLOSE_ONLY, {} },
        { DIALOG_TYPE_OK, { { "OK", Ok } } },
        { DIALOG_TYPE_YES_NO, { { "Yes", Yes }, { "No", No } } },
        { DIALOG_TYPE_OK_2, { { "OK", Ok } } },
        { DIALOG_TYPE_YES_NO_2, { { "Yes", Yes }, { "No", No } } },
        { DIALOG_TYPE_DOUBLE_ORANGE, { { "Confirm", DoubleOrangeLeft }, { "Later", DoubleOrangeRight } } },
        { DIALOG_TYPE_THREE_BUTTONS, { { "Enlarge", Three1 }, { "Enhance", Three2 }, { "Sell", Three3 } } },
        { DIALOG_TYPE_LONG_GRAY, { { "Close", Ok } } },
    };
    support::Screen screen(GetParam());
    for (auto& [type, buttons] : cases) {
        auto dialog = showDialog(screen, type);
        screen.savePicture(fmt::format("dialog-type-{}", int(type)));
        auto isVisibleButton = [](const Ref<Node>& node) {
            return dynamic_cast<Button*>(node.get()) && node->isVisible();
        };
        // The one more is the cancel button: a dialog that can only be closed shows 0 + 1, and one
        // with three buttons 3 + 1.
        EXPECT_EQ(std::ranges::count_if(dialog->getOkButton()->getParent()->getChildren(), isVisibleButton),
            std::ssize(buttons) + 1);

        for (auto [text, choice] : buttons) {
            int calls = 0;
            dialog->setCallback(choice, [&] { ++calls; });
            screen.tapText(text);
            screen.wait(POP);
            EXPECT_EQ(calls, 1) << text;
            // A button with a callback of its own doesn't close the dialog, so the next button of
            // the row can be pressed in the same window.
            EXPECT_TRUE(dialog->isShown());
        }
        // Closing takes the dialog out of the tree, which clears the screen for the next type.
        screen.tap(dialog->getCancelButton());
        screen.wait(POP);
        EXPECT_EQ(dialog->getParent(), nullptr);
    }
}

TEST(Dialog, ClosesInOrderOnceAndIgnoresPressesMeanwhile)
{
    support::Screen screen;
    std::string story;
    auto dialog = CommonDialog::createYesNo(nullptr, MESSAGE);
    dialog->setStartShowCallback([&] { story += "start "; });
    dialog->setEndShowCallback([&] { story += "shown "; });
    dialog->setYesCallback([&] { story += "yes "; });
    // Dismisses again from within the closing. This must neither call the callback anew nor close
    // twice, so the story holds a single "will".
    dialog->setWillDismissCallback([&] { story += "will ", dialog->dismiss(); });
    // At this point the scene no longer counts the dialog as shown, though it is still in the
    // tree. A callback may therefore rely on both.
    dialog->setDismissedCallback([&] {
        EXPECT_FALSE(SceneBase::getRunning()->isShowingDialog());
        EXPECT_NE(dialog->getParent(), nullptr);
        story += "gone";
    });
    dialog->show();
    screen.wait(POP);

    screen.tapText("No");
    // "No" has begun the closing, and these two come while it is under way. A "yes" in the story
    // would mean that the button still worked, and an ended director that the back key went
    // through to the scene.
    screen.tapText("Yes");
    screen.back();
    screen.wait(POP);
    EXPECT_EQ(story, "start shown will gone");
    EXPECT_FALSE(Director::getInstance().hasEnded());
}

TEST(Dialog, KeepsTouchesAndAnUncancelableOneTheBackKeyFromWhatLiesBelow)
{
    support::Screen screen;
    // Fails the test as soon as any touch gets past the dialogs to the scene.
    runningScene()->addListener({ .onBegan = [](const Touch&) { return ADD_FAILURE(), false; } });
    auto below = showDialog(screen, DIALOG_TYPE_OK);
    auto above = showDialog(screen, DIALOG_TYPE_OK);
    // The upper dialog ignores the back key but still keeps it from the lower one, and its OK
    // button no longer closes it. Both must therefore be open after all three presses.
    above->setCancelable(false);
    above->setOkButtonKeepOut(true);

    screen.tap({ 10, 10 });
    screen.tapText("OK");
    screen.back();
    screen.wait(POP);
    screen.savePicture("dialog-keep-out");
    EXPECT_TRUE(above->isShown() && below->isShown());

    // With the upper one gone, the same key closes the lower, which shows that it was only
    // shielded before.
    above->removeFromParent();
    screen.back();
    screen.wait(POP);
    EXPECT_FALSE(below->isShown());
}

TEST(Dialog, WithoutADimmingOfItsOwnDimsTheOneBelowUntilItCloses)
{
    support::Screen screen;
    auto below = showDialog(screen, DIALOG_TYPE_OK);
    // The lower dialog is dimmed when its own background lies in front of the window that holds
    // its buttons.
    auto isDimmed = [&below] {
        return below->getBgLayer()->getLocalZOrder() > below->getOkButton()->getParent()->getLocalZOrder();
    };
    // A ride that is shared goes on behind its questions, which hide their dimming.
    for (const bool isHidden : { false, true }) {
        below->getBgLayer()->setVisible(!isHidden);
        auto above = CommonDialog::create(nullptr, MESSAGE);
        above->setBackgroundOpacity(0);
        above->show();
        EXPECT_TRUE(isDimmed());
        above->dismiss();
        // The order is restored by dismiss() itself, before any frame has passed.
        EXPECT_FALSE(isDimmed());
        screen.wait(POP / 2);
        // Halfway through the closing, the upper dialog's background has taken over the dimming
        // and is fading, although its opacity was set to 0. When the lower background is hidden
        // there is nothing to fade, and it stays at 0.
        EXPECT_EQ(above->getBgLayer()->getOpacity() > 0, !isHidden) << "The window brightens little by little";
        screen.wait(POP);
        // The lower background must end at its full strength, whether or not it is visible.
        EXPECT_EQ(below->getBgLayer()->getOpacity(), ModalLayer::DIMMED);
    }
}

TEST(Dialog, CanCloseWhenItsAnswerHasLedToAnotherScene)
{
    support::Screen screen;
    auto dialog = showDialog(screen, DIALOG_TYPE_OK);
    // The callback takes the dialog out of the tree in the middle of dismiss(), which has to cope
    // with having no parent. The Ref above keeps the object itself alive.
    dialog->setWillDismissCallback([&] { dialog->removeFromParent(); });
    dialog->dismiss();
    EXPECT_EQ(dialog->getParent(), nullptr);
}

TEST(Dialog, AnImportantOneConfirmsMoreStronglyUnlessItIsAMessage)
{
    support::Screen screen;
    const std::pair<Ref<AbsDialog>, const char*> cases[] = { { ImageDialog::create(nullptr), "decide02" },
        { CommonDialog::create(nullptr), "decide01" } };
    for (auto& [dialog, sound] : cases) {
        dialog->setIsImportant(true);
        // Called directly, as the dialog is never shown: only the sound matters here.
        dialog->onOkClicked();
        screen.step(2);
        EXPECT_EQ(support::Ears::hear(), sound);
        // Lets the first sound end, so that it isn't heard along with the next one.
        screen.wait(2);
    }
}

TEST(Dialog, LongMessagesAndPicturesFitOnAWideDisplay)
{
    support::Screen screen(support::WIDE_DISPLAY);
    std::string paragraph = std::string(MESSAGE) + "\n";
    auto message = CommonDialog::createYesNo(nullptr, paragraph + paragraph + paragraph + paragraph + MESSAGE);
    message->show();
    screen.wait(POP);
    screen.savePicture("dialog-long");
    // The y axis points upwards, so the lower edge of the text must lie above the upper edge of
    // the button.
    EXPECT_GT(screen.findText("nearly full")->getWorldBoundingBox().minY(),
        message->getYesButton()->getWorldBoundingBox().maxY());
    message->removeFromParent();

    auto image = ImageDialog::create(nullptr);
    image->setParts("Exchanged", "The ring has become a spark of light. It waits in your box.",
        "common/image/korvan_spinner01a.png");
    image->setupButtons(DIALOG_TYPE_OK);
    image->show();
    screen.wait(POP);
    screen.savePicture("dialog-image");
    // A single button belongs in the middle of the display, however wide it is.
    EXPECT_EQ(screen.centerOf(*image->getOkButton()).x, support::WIDE_DISPLAY.width / 2);
}

TEST(Dialog, LeavesNothingBehind)
{
    support::Screen screen;
    screen.expectNothingLeftBehind(1000, [&] {
        // No Ref is kept here, so the dialog has to be freed once the screen lets go of it.
        CommonDialog::create(nullptr, "Hello")->show();
        screen.back();
        // One long frame takes the closing to its end, which keeps the many rounds short.
        screen.runFrame(POP);
    });
}
