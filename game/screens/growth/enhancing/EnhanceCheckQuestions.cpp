// What the player is asked before an enhancement.
#include "game/app/openScreen.h"
#include "game/base/StringResource.h"
#include "game/master/owned/Unit2.h"
#include "game/master/owned/reasonsToKeep.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/growth/enhancing/EnhanceCheckScene.h"
#include "game/screens/growth/enhancing/prediction.h"
#include "game/screens/story/lessons.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/dialogs/askToAgree.h"
#include "game/ui/units/UnitRareAndAbilityCheckDialog.h"
#include "game/ui/units/UnitSellOrEnhanceConfirmDialog.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/shop/MonthlyTicket.h"

#include <algorithm>

namespace korvan {

using namespace engine;

// Each question leads to the next. With a reason to keep a material the way goes through
// warnOfLoss, showConfirmLimitBreakDialog and showConfirmDialog; without one it goes straight to
// the last.
void EnhanceCheckScene::onEnhancePressed()
{
    // Reads the flag and clears it in one step, so a second tap does nothing until freeing() or a
    // closed explain dialog sets it again.
    if (!std::exchange(materialTouchEnabled, false))
        return;
    MenuSound::play(MenuSound::DECIDE01);
    if (const char* obstacle = findObstacle())
        explain(obstacle);
    else if (reasonsToKeep(EnhanceUnitSelection::getInstance()->getMaterialUnits()) != 0)
        warnOfLoss();
    else
        showConfirmDialog();
}

// The key of the text that says what is wrong; null when nothing is.
const char* EnhanceCheckScene::findObstacle() const
{
    const auto& selection = *EnhanceUnitSelection::getInstance();
    const auto& unit = selection.getBaseUnit();
    // Has to come first, since the checks below use the unit without asking again.
    if (!unit || selection.getMaterialUnits().empty())
        return "dialog_error_zero_unit";
    // The level can't rise any more but the skill level can, so materials that bring no skill
    // experience are turned down. The text depends on whether this unit has limit breaks at all.
    if (unit->isLevelMaxLimitBroken() && !unit->isLevelAndSkillLevelMax() && selection.getObtainSkillExperience() <= 0)
        return unit->getUnitMaster()->getMaxLimitBreak() > 0 ? "dialog_warning_skill_level_limitbreak"
                                                             : "dialog_warning_skill_level";
    if (predictEnhancement(selection.getMaterialUnits()).isInVain())
        return "dialog_warning_enhance_in_vain";
    // Having no ticket is no obstacle. The ticket is looked up by the time the screen was opened
    // but measured against the present: opened at 1000 with a ticket that ends at 1100, an
    // enhancement at 1200 is stopped.
    const auto ticket = getHelpingTicket(openedAt);
    const bool isOver = ticket && ticket->getTicketEndDatetime() < Time::getInstance()->getCurrentTime();
    return isOver ? "dialog_error_monthly_ticket_schedule_over" : nullptr;
}

void EnhanceCheckScene::warnOfLoss()
{
    using Dialog = UnitRareAndAbilityCheckDialog;
    // A copy, which the callback takes along, so the dialog shows the same units its files were
    // asked for.
    const Units materials = EnhanceUnitSelection::getInstance()->getMaterialUnits();
    openScreen({ this, freeing() }, filesOf<Dialog>(materials), [=, this](const AssetToken& granted) {
        const auto dialog = Dialog::create(granted);
        dialog->setUnits(materials);
        dialog->setMode(Dialog::ENHANCE_WARNING);
        ask(*dialog, [this] { showConfirmLimitBreakDialog(); });
    });
}

void EnhanceCheckScene::showConfirmLimitBreakDialog()
{
    using Dialog = UnitRareAndAbilityCheckDialog;
    const auto& selection = *EnhanceUnitSelection::getInstance();
    Units copies = selection.getMaterialUnits();
    // Works on a copy, so the selection keeps all its materials. If two of five can raise the
    // unit's limit, the dialog shows those two; if none can, the question is skipped.
    std::erase_if(copies, [&](const auto& unit) { return !selection.getBaseUnit()->canLimitBreak(unit); });
    if (copies.empty())
        return showConfirmDialog();
    openScreen({ this, freeing() }, filesOf<Dialog>(copies), [=, this](const AssetToken& granted) {
        const auto dialog = Dialog::create(granted);
        dialog->setUnits(copies);
        dialog->setMode(Dialog::LIMIT_BREAK_CONFIRM);
        ask(*dialog, [this] { showConfirmDialog(); });
    });
}

void EnhanceCheckScene::showConfirmDialog()
{
    using Dialog = UnitSellOrEnhanceConfirmDialog;
    const Units materials = EnhanceUnitSelection::getInstance()->getMaterialUnits();
    openScreen({ this, freeing() }, filesOf<Dialog>(materials), [=, this](const AssetToken& granted) {
        const auto dialog = Dialog::create(granted);
        dialog->setUnits(materials);
        dialog->setMode(Dialog::ENHANCE, predictEnhancement(materials).price);
        ask(*dialog, [this] { startEnhance(); });
        // The button's place is measured once the dialog has finished appearing. The callback
        // holds a plain pointer, because a counted reference stored in the dialog itself would
        // keep it alive for good.
        if (isEnhanceLesson())
            dialog->setEndShowCallback([this, dialog = dialog.get()] {
                const Rect yes = dialog->getYesButton()->getWorldBoundingBox();
                lessons::pointAt(*this, yes, [dialog] { dialog->onYesClicked(); });
            });
    });
}

void EnhanceCheckScene::ask(AbsDialog& dialog, Callback onAgreed)
{
    askToAgree(dialog, std::move(onAgreed), freeing());
}

// Makes the enhance button work again. The callback is tied to the life of this scene, since a
// dialog or a download may finish after it is gone.
EnhanceCheckScene::Callback EnhanceCheckScene::freeing()
{
    return whileAlive(this, [this] { materialTouchEnabled = true; });
}

void EnhanceCheckScene::explain(const char* textKey, Callback onClosed)
{
    const auto dialog = CommonDialog::create(token, tableText(textKey));
    dialog->setDismissedCallback(whileAlive(this, [this, onClosed = std::move(onClosed)] {
        // Done before onClosed, which may leave this screen.
        materialTouchEnabled = true;
        if (onClosed)
            onClosed();
    }));
    dialog->show();
}

}
