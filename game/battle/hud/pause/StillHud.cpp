/*
 * Builds a second centre panel inside the pause menu and fills it from the values handed to show
 * and from the battle state. The unit and AF faces hang on the menu itself, apart from the panel's
 * root, so they outlast keepOnlyFaces and can be found by a touch. In a raid, followRaid keeps the
 * counters and the boss's HP going after show has set them up; the party's HP stays as show left
 * it.
 */
#include "game/battle/hud/pause/StillHud.h"

#include "engine/actions/Actions.h"
#include "game/battle/hud/BikeBattleAnimation.h"
#include "game/battle/hud/BikeFaceNode.h"
#include "game/battle/hud/SoulGaugeNode.h"
#include "game/battle/hud/displays/TimeLimitDisplay.h"
#include "game/battle/hud/panel/hpBars.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/master/enemies/EnemyMaster.h"
#include "game/ui/widgets/Button.h"

namespace korvan {

using namespace engine;

namespace {

constexpr int PANEL_Z = 2;
constexpr int FACE_Z = 4;

// One group of nodes fades in while the other fades out.
void takeTurns(Node* node, bool startsShown)
{
    using namespace actions;
    node->setVisible(true);
    node->setOpacity(startsShown ? 255 : 0);
    // One round takes 0.5 + 1 + 0.5 + 1 = 3 seconds. Both groups use the same times with opposite
    // opacities, so they stay in step as long as they start together.
    node->runAction(forever(
        sequence({ fadeTo(0.5f, startsShown ? 0 : 255), delay(1), fadeTo(0.5f, startsShown ? 255 : 0), delay(1) })));
}

}

StillHud::StillHud(const AssetToken& token, const std::string& riderKey, Node& menu)
    : panel(token, riderKey, !BikeState::getInstance()->getDeathPartyLapTimes().empty())
    , faces(panel.addUnitFaces())
{
    menu.addChild(panel.root, PANEL_Z);
    std::ranges::copy(panel.addAfFaces(), std::back_inserter(faces));
    for (const auto& [face, area] : faces) {
        // The faces were placed relative to the panel's root; as children of the menu they need
        // its offset added. Their areas stay relative to the root.
        face->setPosition(face->getPosition() + panel.root->getPosition());
        menu.addChild(face, FACE_Z);
        if (Button* button = face->getButton())
            button->setZoomOnTouchDown(false);
    }
    TimeLimitDisplay(panel).updateTimeLimit(0);
    // The counters exist only in a raid quest, and followRaid uses them unchecked, so it may be
    // called only in one.
    if (BikeState::getInstance()->isRaidQuest())
        raid.emplace(*panel.root);
}

void StillHud::show(const BikePauseMenuLayer::HudValues& values)
{
    panel.leader.showStatus(values.isShowingDanger);
    panel.soulGauge->setValue(static_cast<float>(values.soulGaugeValue), static_cast<float>(values.soulGaugeMax), 0);
    showHp(values.hp);
    // The enemy's part may be wanted when there is no enemy, and showEnemy needs one.
    if (values.isShowingEnemyBars && BikeState::getInstance()->getCurrentEnemy())
        showEnemy(values);
}

void StillHud::showHp(int hp)
{
    const BikeState& state = *BikeState::getInstance();
    const CentrePanel::Hp& nodes = panel.hp;
    nodes.label->setString(fmt::format("{}/{}", hp, state.getLimitedMaxHp()));
    nodes.bar->setValue(state.calcHpBarValue(hp, nodes.bar->getContentSize().width));
    nodes.limitBar->setValue(state.calcMaxHpLimitBarValue());
    // Without a limit of at least 1, the plain label and bars are all there is to show.
    if (state.getMaxHpLimiedAmount() < 1)
        return;

    // The limited maximum and the true one are shown in turns.
    nodes.limitMarker->setPositionX(getBarEnd(*nodes.limitBar, nodes.limitBar->getValue()).x);
    nodes.maxHpText->setString(fmt::format("{}/{}", hp, state.getMaxHp()));
    takeTurns(nodes.maxHpText, false);
    for (Node* node : std::initializer_list<Node*>{
             nodes.label, nodes.limitBar, nodes.limitFrame, nodes.limitMarker, nodes.limitFlash })
        takeTurns(node, true);
    if (state.getExistsTransformableUnit())
        takeTurns(nodes.transformableMarker, true);
}

void StillHud::showEnemy(const BikePauseMenuLayer::HudValues& values)
{
    const auto enemy = BikeState::getInstance()->getCurrentEnemy();
    panel.enemy.show();
    // Only an enemy that fights from afar and isn't at distance 0 has its distance added to the
    // name, with the digit the HUD showed at the pause.
    if (enemy->getSrcEnemy()->getIsLongDistance() && enemy->getDistance() != 0)
        panel.enemy.showName(*enemy, values.enemyDistanceDigit);
    if (ProgressBarNode* ghost = panel.enemy.getGhostBar())
        ghost->setValue(values.ghostEnemyHpScale);
    // With 0 seconds the bar stands at its value at once, while followRaid lets it glide.
    showEnemyHp(0);
}

void StillHud::showEnemyHp(float seconds)
{
    const BikeState& state = *BikeState::getInstance();
    if (state.getIsChangeHpPhaseEnemy())
        panel.enemy.showPhaseTotal();
    ProgressBarNode* bar = panel.enemy.getActiveBar();
    if (!bar)
        return;
    // followRaid comes here again and again, so the bar is set only for a new value; otherwise
    // each call would start the glide over.
    if (const float percent = state.calcEnemyHpBarValue(bar->getContentSize().width); percent != bar->getValue())
        bar->setValue(percent, seconds);
}

void StillHud::followRaid()
{
    raid->update();
    // show may have left the enemy's panel hidden, and the boss may be gone by now.
    if (panel.enemy.isShown() && BikeState::getInstance()->getCurrentEnemy())
        showEnemyHp(BikeBattleAnimation::DAMAGE_EFFECT_GAUGE_INTERVAL_DURATION);
}

const BikeFaceNode* StillHud::findFace(Point point) const
{
    for (const auto& [face, area] : faces) {
        // The areas are still relative to the root, so the point is moved there instead. If areas
        // overlap, the earlier face wins, and units come before AFs.
        if (face->isVisible() && area.contains(point - panel.root->getPosition()))
            return face;
    }
    return nullptr;
}

}
