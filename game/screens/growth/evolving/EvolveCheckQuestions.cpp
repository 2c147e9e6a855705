// From the start button to the server: what the player is asked, and what is sent.
#include "game/base/StringResource.h"
#include "game/master/abilities/AbilityMaster.h"
#include "game/master/owned/MaterialUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/master/owned/reasonsToKeep.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/growth/evolving/EvolveCheckSceneBase.h"
#include "game/screens/growth/materialArguments.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/units/AbilityLevelNumSetNode.h"
#include "game/ui/units/UnitSellOrEnhanceConfirmDialog.h"

#include <algorithm>

namespace korvan {

using namespace engine;

void EvolveCheckSceneBase::onStartPressed()
{
    if (isBusy)
        return;
    isBusy = true;
    MenuSound::play(MenuSound::DECIDE01);
    if (const char* obstacle = findObstacle()) {
        const auto dialog = CommonDialog::create(token, tableText(obstacle));
        dialog->setDismissedCallback([this] { isBusy = false; });
        dialog->show();
    } else if (reasonsToKeep(materialUnits) & IS_RARE) {
        showRareDialog();
    } else {
        checkCost();
    }
}

// Any way out but Yes gives the start button back.
void EvolveCheckSceneBase::ask(const Ref<AbsDialog>& dialog, void (EvolveCheckSceneBase::*onAgreed)())
{
    const auto hasAgreed = std::make_shared<bool>(false);
    dialog->setYesCallback(dialog->dismissAfter([=, this] {
        *hasAgreed = true;
        (this->*onAgreed)();
    }));
    dialog->setDismissedCallback([=, this] { isBusy = isBusy && *hasAgreed; });
    dialog->show();
}

void EvolveCheckSceneBase::showRareDialog()
{
    using Dialog = UnitSellOrEnhanceConfirmDialog;
    const auto dialog = Dialog::create(token);
    dialog->setUnits(materialUnits);
    dialog->setMode(evolution.multiEvolveMasterId.empty() ? Dialog::ENHANCE : Dialog::MULTI_EVOLVE, spentSc1);
    ask(dialog, &EvolveCheckSceneBase::checkCost);
}

void EvolveCheckSceneBase::checkCost()
{
    if (isCostOverAfterEvolve())
        showCostOverDialog();
    else
        processCheckUnitAbility();
}

void EvolveCheckSceneBase::showCostOverDialog()
{
    ask(CommonDialog::createYesNo(token, tableText("dialog_evolve_cost_over")),
        &EvolveCheckSceneBase::processCheckUnitAbility);
}

void EvolveCheckSceneBase::processCheckUnitAbility()
{
    const auto lost = findLostAbilities();
    if (lost.empty())
        sendRequest();
    else if (lost.size() == 1)
        showLostUnitAbilityDialog(getLostAbilityText(lost.front()));
    else
        showLostUnitAbilityDialog(tableText("dialog_multi_evolve_lost_abilities"));
}

std::vector<std::string> EvolveCheckSceneBase::findLostAbilities() const
{
    auto lost = beforeUnit->getUnitMaster()->getAbilityMasterIdList();
    const auto kept = afterUnit->getUnitMaster()->getAbilityMasterIdList();
    std::erase_if(lost, [&](const std::string& id) { return std::ranges::count(kept, id) > 0; });
    return lost;
}

std::string EvolveCheckSceneBase::getLostAbilityText(const std::string& abilityId) const
{
    const auto ability = AbilityMaster::get(abilityId);
    const int level = ability ? AbilityLevelNumSetNode::getLevelOf(*beforeUnit, *ability) : 0;
    const auto* description =
        ability ? ability->getAbilityDescriptionMaster()->findLevel(std::max(level, 1)) : nullptr;
    return tableText(level > 0 ? "dialog_multi_evolve_lost_unit_ability" : "dialog_multi_evolve_lost_ability",
        description ? description->getName() : "");
}

void EvolveCheckSceneBase::showLostUnitAbilityDialog(const std::string& message)
{
    ask(CommonDialog::createYesNo(token, message), &EvolveCheckSceneBase::sendRequest);
}

void EvolveCheckSceneBase::sendRequest()
{
    setAndroidBackKeyEnabled(false);
    const bool isStacked = beforeUnit->getID().empty();
    auto request = std::make_shared<GameServerRequest>(isStacked ? "material_evolve_compose" : "evolve_compose");
    if (isStacked)
        request->addParam("target_unit_master_id", beforeUnit->getUnitMasterId());
    else
        request->addParam("target_unit_id", beforeUnit->getID());
    request->addParam("sc1", spentSc1);
    if (!evolution.multiEvolveMasterId.empty())
        request->addParam("multi_evolve_master_id", evolution.multiEvolveMasterId);
    addMaterialArguments(*request, materialUnits);

    LoadingLayer::send(request, whileAlive(this, [this](GameServerRequest&) { playShow(); }),
        whileAlive(this, [this](GameServerRequest& failed) {
            failed.handleErrors(nullptr);
            setAndroidBackKeyEnabled(true);
            isBusy = false;
        }));
}

}
