/*
 * Swaps a unit for its other form in the middle of a battle. findOtherForm reads the direction
 * from the action and picks the form; changeForm seats it and then brings the queue, soul gauge,
 * clock, music and partners in line. The action must be one for which findOtherForm gives a form,
 * as changeForm uses the result at once.
 */
#include "game/battle/rules/party/changeForm.h"

#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/battle.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/rules/party/SoulGaugeController.h"
#include "game/battle/rules/party/shortenNewWait.h"
#include "game/master/owned/Unit2.h"
#include "game/master/units/UnitTransformationMaster.h"

namespace korvan {

std::shared_ptr<BikeUnit> findOtherForm(const BikeBattleAction& action)
{
    const auto& unit = action.getSubjectUnit();
    if (!unit || !action.getIsTransformation())
        return unit ? unit->getBeforeTransformationUnit() : nullptr;

    // Both forms carry the same index, so the index finds the partner, and the unit itself is
    // passed over.
    for (const auto& form : battle().getAfterTransformationUnits()) {
        if (form && form != unit && form->getIndex() == unit->getIndex())
            return form;
    }
    return nullptr;
}

void changeForm(const BikeBattleAction& action, const SoulGaugeController& soulGauge)
{
    const auto from = action.getSubjectUnit();
    const auto into = findOtherForm(action);
    const bool begins = action.getIsTransformation();

    battle().replaceUnit(into);
    // The wait starts afresh before it is shortened, so that the recharge buff works on the new
    // wait.
    into->resetSkillWaitCount();
    shortenNewWait(into);
    into->setActionGaugeValue(from->getActionGaugeValue());
    battle().getActionQueue().replaceSubjectUnit(from, into);

    const int period = begins ? from->getUnit()->getUnitTransformationMaster()->getPeriodTime() : 0;
    if (begins) {
        soulGauge.execTransformation();
        battle().setPrefferedBgmType(BikeState::PrefferedBgm::TRANSFORMATION);
    } else {
        soulGauge.returnToBeforeTransformation();
    }
    // An ending writes 0 seconds and index -1.
    battle().setTransformationSecond(period);
    battle().setTransformationRemainSecond(static_cast<float>(period));
    battle().setTransformedUnitIndex(begins ? from->getIndex() : -1);
    battle().setRequireToUpdateBgm(true);
    battle().setRequiresSave(true);
    if (battle().isMultiplayQuest())
        PhotonManager::getInstance()->sendTransformation(from->getIndex(), begins);
}

}
