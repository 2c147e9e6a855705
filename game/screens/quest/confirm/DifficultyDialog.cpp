/*
 * Steps through a list of levels and redraws the dialog after each step. A subclass loads its
 * layout through loadLevels and hands over the list with setLevels before show, which opens the
 * dialog only if the first level can be drawn.
 */
#include "game/screens/quest/confirm/DifficultyDialog.h"

#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/stepWhileHeld.h"

#include <algorithm>

namespace korvan {

using namespace engine;

Ref<Node> DifficultyDialog::loadLevels(Resources::Layout file)
{
    auto loaded = loadLayout(token, file);
    // A plain pointer into the node returned here, which the caller has to keep.
    layout = loaded;
    stepWhileHeld(*layout->child<Button>(MINUS), [this] { step(-1); });
    stepWhileHeld(*layout->child<Button>(PLUS), [this] { step(1); });
    return loaded;
}

void DifficultyDialog::setLevels(std::vector<int> offered, int chosen)
{
    levels = std::move(offered);
    level = chosen;
}

void DifficultyDialog::step(int direction)
{
    // In the list 1, 3, 5 with level 3, plus moves from position 1 to 2 and gives 5; another plus
    // stops at the end without a sound.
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
    // The empty list is caught here, before front() and back() are read below.
    if (levels.empty() || !showLevel())
        return false;
    layout->write(DIFFICULTY, tableText("dialog_modal38.3", level));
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
    // The level is handed on before the dialog is dismissed.
    callIfSet(onDifficultySelected, level);
    dismiss();
}

}
