#include "game/screens/quest/confirm/DifficultyDialog.h"

#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/layout/LayoutLoader.h"

#include <algorithm>

namespace korvan {

using namespace engine;

namespace {
constexpr char HOLD[] = "hold";
constexpr char QUICK_STEPS[] = "quick steps";
constexpr float HOLD_SECONDS = 0.5f;
}

Ref<Node> DifficultyDialog::loadLevels(Resources::Layout file)
{
    auto loaded = loadLayout(token, file);
    layout = loaded;
    addStepper(MINUS, -1);
    addStepper(PLUS, 1);
    return loaded;
}

void DifficultyDialog::setLevels(std::vector<int> offered, int chosen)
{
    levels = std::move(offered);
    level = chosen;
}

// A button that vanishes under the finger never hears of its end.
void DifficultyDialog::addStepper(Tag tag, int direction)
{
    auto* button = layout->child<Button>(tag);
    const auto stop = [button](Control&, ControlEvent) {
        button->unschedule(HOLD);
        button->unschedule(QUICK_STEPS);
    };
    const auto stepAgain = [=, this](
                               float) { button->isVisible() ? step(direction) : button->unschedule(QUICK_STEPS); };
    button->enableDoubleTapPrevension(false);
    button->addHandler(ControlEvent::TouchDown, [=, this](Control&, ControlEvent) {
        step(direction);
        button->scheduleOnce(HOLD, HOLD_SECONDS, [=] { button->scheduleEveryFrame(QUICK_STEPS, stepAgain); });
    });
    button->addHandler(
        ControlEvent::DragExit | ControlEvent::TouchUpInside | ControlEvent::TouchUpOutside | ControlEvent::TouchCancel,
        stop);
}

void DifficultyDialog::step(int direction)
{
    const auto current = std::ranges::find(levels, level) - levels.begin();
    const auto next = current + direction;
    if (next < 0 || next >= std::ssize(levels))
        return;
    level = levels[next];
    showContent();
    MenuSound::play(MenuSound::DECIDE01);
}

bool DifficultyDialog::showContent()
{
    if (levels.empty() || !showLevel())
        return false;
    layout->child<Label>(DIFFICULTY)->setString(tableText("dialog_modal38.3", level));
    if (hidesUselessButtons) {
        layout->child(MINUS)->setVisible(level != levels.front());
        layout->child(PLUS)->setVisible(level != levels.back());
    }
    return true;
}

void DifficultyDialog::show(int zOrder)
{
    if (showContent())
        AbsDialog::show(zOrder);
}

void DifficultyDialog::onOkClicked()
{
    MenuSound::play(MenuSound::DECIDE01);
    callIfSet(onDifficultySelected, level);
    dismiss();
}

}
