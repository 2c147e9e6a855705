/*
 * Polls the shared BikeState once per update and moves the HP bar, the rolling number and the
 * limit bar towards what it finds. A change of HP goes through updateUnitHpBar, which may refuse;
 * currentHp then keeps its old value, so a later update tries again. The limit is compared
 * separately after that, and its effects are stepped here too.
 */
#include "game/battle/hud/displays/PartyHpDisplay.h"

#include "engine/text/Label.h"
#include "game/base/saturatingInt.h"
#include "game/battle/hud/BikeBattleAnimation.h"
#include "game/battle/hud/effects/pulse.h"
#include "game/battle/hud/effects/vanish.h"
#include "game/battle/rules/BikeState.h"
#include "game/ui/widgets/ProgressBarNode.h"

namespace korvan {

using namespace engine;

PartyHpDisplay::PartyHpDisplay(CentrePanel& panel)
    : panel(panel)
    , nodes(panel.hp)
    , limit(nodes.bar, nodes.limitBar, nodes.limitMarker)
{
    // Both bars are stepped by hand in update. Left scheduled, they would advance a second time
    // per frame.
    nodes.bar->unscheduleUpdate();
    nodes.limitBar->unscheduleUpdate();
    dangerBlink.start(panel.leader.getDanger(), createPulse());
    showHp(0);
}

void PartyHpDisplay::update(float seconds)
{
    const int hp = saturatingInt(BikeState::getInstance()->getHp());
    // requiredUpdateHp forces a refresh even when HP is unchanged or immediate updates are off,
    // and stays set until the bar accepts the move.
    if (((hp != currentHp && immediateUpdateHp) || requiredUpdateHp) && updateUnitHpBar(hp))
        requiredUpdateHp = false;
    // Only now, in step with the number: a ride on a wide display begins with a step of half a second.
    nodes.bar->update(seconds);
    nodes.limitBar->update(seconds);
    if (const std::optional<int> number = roll.step(seconds))
        showHp(*number);
    streaks.step(seconds);
    if (panel.leader.getDanger()->isVisible())
        dangerBlink.step(seconds);
    updateMaxHpLimit(seconds);
}

// False while the bar has to wait for the limit.
bool PartyHpDisplay::updateUnitHpBar(int hp)
{
    const BikeState& state = *BikeState::getInstance();
    if (!limit.moveHpBar(state.calcHpBarValue(hp, nodes.bar->getContentSize().width), state.calcMaxHpLimitBarValue()))
        return false;

    if (!nodes.bar->getForceForegroundProgress()) {
        // A maximum below 1 counts as 1, to avoid dividing by zero. With a maximum of 200 a point
        // is 0.5 percent, so a fall from 200 to 150 streaks from 100 to 75. This has to precede
        // the exchange below, which overwrites the old HP.
        const float percentPerPoint = 100.f / static_cast<float>(std::max(state.getMaxHp(), 1));
        streaks.play(panel.token, *nodes.bar, static_cast<float>(currentHp) * percentPerPoint,
            static_cast<float>(hp) * percentPerPoint);
    }
    roll.start(std::exchange(currentHp, hp), hp);
    updateMiruChan();
    return true;
}

Point PartyHpDisplay::getHpBarEndPosition() const
{
    return getBarEnd(*nodes.bar, nodes.bar->getValue());
}

void PartyHpDisplay::showHp(int hp)
{
    nodes.label->setString(fmt::format("{}/{}", hp, BikeState::getInstance()->getLimitedMaxHp()));
}

void PartyHpDisplay::updateMiruChan()
{
    panel.leader.showStatus(BikeState::getInstance()->isDying());
}

void PartyHpDisplay::updateMaxHpLimit(float seconds)
{
    if (const float percent = BikeState::getInstance()->calcMaxHpLimitBarValue();
        percent != nodes.limitBar->getValue()) {
        if (percent > 0) {
            nodes.limitBar->setValue(percent, BikeBattleAnimation::DAMAGE_EFFECT_GAUGE_INTERVAL_DURATION);
            playMaxHpLimitEffect();
        } else {
            // The effect is placed from the bar's current value, so it has to start before that
            // value is set to 0.
            playMaxHpLimitVanishQav();
            nodes.limitBar->setValue(0);
        }
        showLimitParts(percent > 0 && showsLimitUi);
        // The number's text includes the limited maximum, so it must be redrawn even when HP
        // stands still.
        roll.refresh();
    }
    limitFlash.step(seconds);
    limitVanish.step(seconds);
    limit.follow();
}

void PartyHpDisplay::setVisibleMaxHpLimitUi(bool visible)
{
    const bool isLimited = BikeState::getInstance()->getMaxHpLimiedAmount() > 0;
    showsLimitUi = visible;
    showLimitParts(isLimited && visible);
    // Exactly one of the two texts is visible: maxHpText when a limit exists but its parts are
    // hidden, otherwise the label.
    nodes.maxHpText->setVisible(isLimited && !visible);
    nodes.label->setVisible(!nodes.maxHpText->isVisible());
}

void PartyHpDisplay::showLimitParts(bool visible)
{
    nodes.limitBar->setVisible(visible);
    nodes.limitMarker->setVisible(visible);
    nodes.limitFrame->setVisible(visible);
    nodes.transformableMarker->setVisible(visible && BikeState::getInstance()->getExistsTransformableUnit());
}

void PartyHpDisplay::playMaxHpLimitEffect()
{
    nodes.limitFlash->setOpacity(0);
    nodes.limitFlash->setVisible(true);
    limitFlash.start(nodes.limitFlash, actions::sequence({ createFlare(), actions::hide() }));
}

void PartyHpDisplay::playMaxHpLimitVanishQav()
{
    // Half the current value puts the effect at the middle of the filled part: a bar at 40 gives
    // the point for 20.
    playVanish(
        limitVanish, panel.token, *panel.root, getBarEnd(*nodes.limitBar, nodes.limitBar->getCurrentValue() / 2));
}

}
