/*
 * Chains the questions before an enhancement, each opened by the agreement to the one before. The
 * chain is built from its end: confirmAll asks about the price, confirmLimitBreak asks about
 * copies and then calls confirmAll, and the first warning is given confirmLimitBreak as its next
 * step. The materials come from EnhanceUnitSelection, and one Asker serves all the dialogs.
 */
#include "game/screens/growth/enhancing/askToEnhance.h"

#include "game/app/SceneBase.h"
#include "game/app/openScreen.h"
#include "game/master/owned/Unit2.h"
#include "game/master/owned/reasonsToKeep.h"
#include "game/screens/growth/enhancing/prediction.h"
#include "game/screens/story/lessons.h"
#include "game/ui/dialogs/askToAgree.h"
#include "game/ui/units/UnitRareAndAbilityCheckDialog.h"
#include "game/ui/units/UnitSellOrEnhanceConfirmDialog.h"

namespace korvan {

using namespace engine;

namespace {

using Warning = UnitRareAndAbilityCheckDialog;
using Units = EnhanceUnitSelection::Units;
using Callback = std::function<void()>;

void warn(Warning::Mode mode, const Units& units, const Asker& asker, const Callback& onAgreed)
{
    // The capture copies units, asker and callback, though they came as references: the dialog may
    // be made after this call has returned.
    openScreen(asker, filesOf<Warning>(units), [=](const AssetToken& token) {
        const auto dialog = Warning::create(token);
        dialog->setUnits(units);
        dialog->setMode(mode);
        askToAgree(*dialog, onAgreed, asker.free);
    });
}

Units findCopies()
{
    const auto& selection = *EnhanceUnitSelection::getInstance();
    // A copy of the list, because the erasing below must not touch the selection. What stays are
    // the materials that can break the base unit's limit, so a base unit must be set.
    Units copies = selection.getMaterialUnits();
    std::erase_if(copies, [&](const auto& unit) { return !selection.getBaseUnit()->canLimitBreak(unit); });
    return copies;
}

void confirm(int price, const Asker& asker, const Callback& onAgreed)
{
    using Dialog = UnitSellOrEnhanceConfirmDialog;
    const Units materials = EnhanceUnitSelection::getInstance()->getMaterialUnits();
    openScreen(asker, filesOf<Dialog>(materials), [=](const AssetToken& token) {
        const auto dialog = Dialog::create(token);
        dialog->setUnits(materials);
        dialog->setMode(Dialog::ENHANCE, price);
        askToAgree(*dialog, onAgreed, asker.free);
        // In a lesson the guide points at Yes only after the dialog has finished showing, when the
        // button's place on the screen can be measured.
        if (isEnhanceLesson())
            dialog->setEndShowCallback([dialog = dialog.get()] {
                const Rect yes = dialog->getYesButton()->getWorldBoundingBox();
                lessons::pointAt(*dialog, yes, [dialog] { dialog->onYesClicked(); });
            });
    });
}

}

void askToEnhance(SceneBase& scene, int price, std::function<void()> onAgreed, std::function<void()> onRefused)
{
    const Asker asker(&scene, std::move(onRefused));
    const Callback confirmAll = [=] { confirm(price, asker, onAgreed); };
    const Callback confirmLimitBreak = [=] {
        // Looked up when the first warning has been agreed to, not when the chain is built.
        const Units copies = findCopies();
        if (copies.empty())
            confirmAll();
        else
            warn(Warning::LIMIT_BREAK_CONFIRM, copies, asker, confirmAll);
    };

    const Units& materials = EnhanceUnitSelection::getInstance()->getMaterialUnits();
    // A single reason to keep any material starts with the warning; with none the price is asked
    // at once.
    if (reasonsToKeep(materials) != 0)
        warn(Warning::ENHANCE_WARNING, materials, asker, confirmLimitBreak);
    else
        confirmAll();
}

}
