// The calls that the HUD only hands on to one of its displays.
#include "game/battle/hud/BikeHudLayer.h"

#include "game/battle/hud/displays/HudDisplays.h"
#include "game/battle/rules/BikeState.h"

namespace korvan {

using namespace engine;

// The menu button

void BikeHudLayer::setPauseMenuCallback(Callback callback)
{
    // The callback is moved into the display and replaces the one set before.
    displays->menu.pauseMenuCallback = std::move(callback);
}

void BikeHudLayer::hideMenuButton()
{
    displays->menu.setAvailable(false);
}

void BikeHudLayer::fadeOutMenuButton()
{
    displays->menu.fadeOut();
}

// The party's panel

int BikeHudLayer::getCurrentHp() const
{
    return displays->hp.getCurrentHp();
}

void BikeHudLayer::setImmediateUpdateHp(bool immediate)
{
    displays->hp.immediateUpdateHp = immediate;
}

void BikeHudLayer::setRequiredUpdateHp(bool required)
{
    displays->hp.requiredUpdateHp = required;
}

Point BikeHudLayer::getHpBarEndPosition() const
{
    return displays->hp.getHpBarEndPosition();
}

void BikeHudLayer::updateMiruChan()
{
    displays->hp.updateMiruChan();
}

bool BikeHudLayer::isShowingDanger() const
{
    return displays->panel.leader.getDanger()->isVisible();
}

void BikeHudLayer::updateTopLeaderFace()
{
    displays->panel.leader.updateTopLeaderFace();
}

void BikeHudLayer::updateTimeLimit(float seconds)
{
    displays->timeLimit.updateTimeLimit(seconds);
}

SoulGaugeNode* BikeHudLayer::getSoulGaugeNode() const
{
    return displays->panel.soulGauge;
}

Point BikeHudLayer::getMultiplayChainPoint() const
{
    return displays->panel.chain.getChainPoint();
}

// The enemy's panel

void BikeHudLayer::showEnemyBars()
{
    // With no living enemy this only takes the face away. Otherwise the ghost bar jumps to its
    // value without a glide and the distance is drawn anew.
    displays->enemy.showEnemyBars();
}

// Takes the bars down at once and resets the debuff icons without a puff.
void BikeHudLayer::dismissEnemyBars()
{
    displays->enemy.dismissEnemyBars();
}

bool BikeHudLayer::isShowingEnemyBars() const
{
    return displays->panel.enemy.isShown();
}

void BikeHudLayer::setDismissEnemyBarsAction()
{
    // Waits 3 seconds, then dismisses the bars only if no enemy is alive by that time.
    displays->enemy.setDismissEnemyBarsAction();
}

// While this is set, an enemy's death doesn't schedule the dismissal. Clearing it doesn't catch up
// on a death already drawn, so whoever held the bars back has to call setDismissEnemyBarsAction.
void BikeHudLayer::setIsWaitDismissEnemyBars(bool waits)
{
    displays->enemy.isWaitDismissEnemyBars = waits;
}

// While this is off, the bar and getCurrentEnemyHp stay at the old HP. The whole difference is
// drawn in one go at the first update after it is on again.
void BikeHudLayer::setImmediateUpdateEnemyHp(bool immediate)
{
    displays->enemy.immediateUpdateEnemyHp = immediate;
}

// The HP last drawn, which may lag behind the enemy's own.
int BikeHudLayer::getCurrentEnemyHp() const
{
    return displays->enemy.getCurrentEnemyHp();
}

// A percentage up to 100, not a scale up to 1. It keeps its last value while there is no new one
// to tell.
float BikeHudLayer::getCurrentGhostEnemyHpScale() const
{
    return displays->enemy.getCurrentGhostEnemyHpScale();
}

// The made-up tenth beside the metres, so it says nothing about the real distance.
int BikeHudLayer::getEnemyDistanceDigit() const
{
    return displays->enemy.getDistanceDigit();
}

Point BikeHudLayer::getEnemyFaceNodeCenterPosition() const
{
    return displays->panel.enemy.getFaceCenter();
}

// The skill buttons

const std::vector<BikeFaceNode*>& BikeHudLayer::getFaceNodes() const
{
    return displays->faces.getFaceNodes();
}

const std::vector<BikeFaceNode*>& BikeHudLayer::getAfNodes() const
{
    return displays->faces.getAfNodes();
}

void BikeHudLayer::setAfVisible(bool visible)
{
    displays->faces.setAfVisible(visible);
}

void BikeHudLayer::setSkillButtonEnabled(bool enabled)
{
    displays->faces.skillButtonEnabled = enabled;
}

void BikeHudLayer::setPushTransformationQueueCallback(Callback callback)
{
    displays->faces.pushTransformationQueueCallback = std::move(callback);
}

// Signboards and counters

void BikeHudLayer::playEnemySkillKanban(const SharedEnemySkill& skill, Element element)
{
    displays->announcer.playEnemySkillKanban(skill, element);
}

void BikeHudLayer::cleanupSkillKanban()
{
    displays->announcer.cleanupSkillKanban();
}

void BikeHudLayer::createMultiSkillCutinQav(
    const std::shared_ptr<BikeUnit>& unit, Callback onDone, bool isTransformation, const std::string& skillName)
{
    displays->announcer.createMultiSkillCutinQav(unit, std::move(onDone), isTransformation, skillName);
}

// Takes the combo from the run's state at the time of the call.
void BikeHudLayer::playCombo()
{
    playCombo(BikeState::getInstance()->getCombo());
}

// A count below 1 changes nothing, so a counter on show stays until hideCombo is called.
void BikeHudLayer::playCombo(int count)
{
    displays->combo.play(count);
}

void BikeHudLayer::hideCombo()
{
    displays->combo.hide();
}

// Like the combo, it ignores counts below 1 and shows at most 999.
void BikeHudLayer::playBarrageCount(int count)
{
    displays->barrage.play(count);
}

void BikeHudLayer::hideBarrageCount()
{
    displays->barrage.hide();
}

}
