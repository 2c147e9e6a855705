/*
 * Fills the soul gauge from skills and runs it down while a unit is transformed. Points count only
 * while it is CHARGING; a full gauge becomes READY, TRANSFORMED counts seconds down to FINISHING,
 * and the return to the earlier form starts the charging again. The state, points and seconds live
 * in the battle, and the bar merely shows them, so the rules run the same without one.
 */
#include "game/battle/rules/party/SoulGaugeController.h"

#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/battle.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/rules/party/SoulGaugeBar.h"
#include "game/master/owned/Unit2.h"

#include <algorithm>

namespace korvan {

namespace {

constexpr float LAST_BATTLE_BOOST = 1.5f;
constexpr int FINISH_SOON_SECONDS = 3;

bool showsSeconds()
{
    const SoulGaugeState now = battle().getSoulGaugeState();
    return now == SoulGaugeState::TRANSFORMED || now == SoulGaugeState::FINISHING;
}

void announceMultiSkill()
{
    const BikeUnits& forms = battle().getAfterTransformationUnits();
    // Takes the first form whose multi skill can be used in the running quest; without one,
    // nothing is sent.
    const auto form = std::ranges::find_if(forms, &BikeUnit::canUseTransformationMultiSkill);
    if (battle().getExistsTransformableUnit() && form != forms.end())
        PhotonManager::getInstance()->sendBikeBaloonInfo((*form)->getIndex(), -1, "", true, false, false, true);
}

}

void SoulGaugeController::setSoulGaugeNode(SoulGaugeBar* node)
{
    bar = node;
    showValue(1);
}

void SoulGaugeController::showValue(float duration) const
{
    if (bar)
        bar->setValue(getSoulGaugeValue(), getSoulGaugeMaxValue(), duration);
}

void SoulGaugeController::addCountByPlayerSkill(const std::shared_ptr<const BikeUnit>& unit) const
{
    // Uses the skill's full wait, not what is left of it: skill level 5 with a wait of 12 gives 17
    // points.
    addCount(unit->getUnit()->getSkillLevel() + unit->getCurrentSkillInitialWaitCount(), false, true);
}

void SoulGaugeController::addCountByEnemySkill(int skillWait, bool wasCut) const
{
    // Waits up to 5 give a flat 10 points, which is where doubling takes over: a wait of 8 gives
    // 16, or 48 if the skill was cut.
    const float points = skillWait <= 5 ? 10 : 2.f * skillWait;
    addCount(saturatingInt(wasCut ? points * 3 : points), wasCut, true);
}

void SoulGaugeController::addCount(int amount, bool playEffect, bool boostInLastBattle) const
{
    if (battle().getSoulGaugeState() != SoulGaugeState::CHARGING)
        return;

    // In the last battle 16 points become 24.
    if (boostInLastBattle && battle().isLastBattle())
        amount = saturatingInt(amount * LAST_BATTLE_BOOST);
    // The sum is made in 64 bits and then held between empty and full, so neither a large gain nor
    // a large loss can overflow.
    const auto count = std::clamp<int64_t>(int64_t(battle().getSoulGaugeCount()) + amount, 0, getMaxSoulGaugeCount());
    battle().setSoulGaugeCount(static_cast<int>(count));

    showValue(0);
    if (bar)
        bar->playEffect(playEffect);
    // Leaving CHARGING makes addCount ignore further points, so the gauge becomes ready only once
    // per filling.
    if (count == getMaxSoulGaugeCount())
        becomeReady();
}

void SoulGaugeController::becomeReady() const
{
    changeState(SoulGaugeState::READY);
    if (bar)
        bar->playGaugeMaxEffect();
    announceMultiSkill();
}

void SoulGaugeController::returnToBeforeTransformation() const
{
    // The state must change first, because addCount does nothing outside CHARGING. Taking away the
    // whole maximum then empties the gauge, whatever it held.
    changeState(SoulGaugeState::CHARGING);
    addCount(-getMaxSoulGaugeCount(), false, true);
}

void SoulGaugeController::changeState(SoulGaugeState next) const
{
    battle().setSoulGaugeState(next);
    if (bar)
        bar->setIsDecreasing(next == SoulGaugeState::TRANSFORMED);
}

void SoulGaugeController::update(float seconds) const
{
    if (battle().getSoulGaugeState() != SoulGaugeState::TRANSFORMED)
        return;

    const float left = std::max(battle().getTransformationRemainSecond() - seconds, 0.f);
    // The exact comparison works because max returns exactly 0 once the time is used up.
    if (left == 0) {
        // Leaving TRANSFORMED stops later updates at the first check, so the finishing action is
        // queued only once. An index beyond the party queues nothing.
        changeState(SoulGaugeState::FINISHING);
        if (const size_t index = battle().getTransformedUnitIndex(); index < battle().getUnits().size())
            battle().getActionQueue().pushFinishTransformationAction(battle().getUnits()[index]);
    }
    // Stored before the bar is refreshed, since showValue reads it back from the battle.
    battle().setTransformationRemainSecond(left);
    if (!bar)
        return;

    showValue(0);
    bar->setIsDecreasing(true);
    if (getSoulGaugeValue() <= FINISH_SOON_SECONDS)
        bar->playFinishSoonEffect();
}

int SoulGaugeController::getSoulGaugeValue() const
{
    // The unit of measure changes with the state: seconds while transformed or finishing, points
    // otherwise. The maximum switches by the same test, so the two always fit together.
    return showsSeconds() ? saturatingInt(battle().getTransformationRemainSecond()) : battle().getSoulGaugeCount();
}

int SoulGaugeController::getSoulGaugeMaxValue() const
{
    return showsSeconds() ? battle().getTransformationSecond() : getMaxSoulGaugeCount();
}

int SoulGaugeController::getSoulGaugeValueRatio() const
{
    // A percentage: 50 points of 200 give 25. Multiplying in 64 bits keeps large counts from
    // overflowing.
    if (!showsSeconds())
        return static_cast<int>(int64_t(battle().getSoulGaugeCount()) * 100 / getMaxSoulGaugeCount());

    const int length = battle().getTransformationSecond();
    // A transformation without length counts as 0 percent, which avoids dividing by zero.
    return length == 0 ? 0 : saturatingInt(battle().getTransformationRemainSecond() * 100 / length);
}

}
