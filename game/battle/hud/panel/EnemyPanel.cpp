/*
 * Shows the current enemy's name, face and HP bars, in an ordinary fight or a duel, and for
 * enemies with several HP phases. Construction keeps the bar and bed of one kind of fight and
 * takes the other's out of the layout. After that, show and hide switch the parts, and
 * getActiveBar tells which bar stands for the HP now. allBars lets the owner stop or step the bars
 * together.
 */
#include "game/battle/hud/panel/EnemyPanel.h"

#include "game/base/saturatingInt.h"
#include "game/battle/hud/BikeFaceNode.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/ui/removeAndForget.h"
#include "game/ui/widgets/ProgressBarNode.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { NAME = 4, BAR = 24, BED = 25, FACE = 27, GHOST_BAR = 100, DUEL_BAR = 101, DUEL_BED = 102, TOTAL = 284 };

struct PhaseTags {
    int markOn, markOff, bar;
};
constexpr PhaseTags PHASES[] = { { 303, 302, 290 }, { 301, 300, 289 }, { 299, 298, 288 }, { 297, 296, 287 },
    { 295, 294, 286 } };
// The first entry of PHASES stands for phase 2 and the last for phase 6. showPhases and
// getActiveBar both count from here.
constexpr int FIRST_PHASE_WITH_A_BAR = 2;

}

EnemyPanel::EnemyPanel(const AssetToken& token, LayoutLoaderNode& root, bool isDuel)
    : token(token)
    , faceHolder(root.child(FACE))
    , nameLabel(root.child<Label>(NAME))
    , totalLabel(root.child<Label>(TOTAL))
    , bed(root.child(isDuel ? DUEL_BED : BED))
    , bar(root.child<ProgressBarNode>(isDuel ? DUEL_BAR : BAR))
    , allBars{ bar }
{
    root.removeChildByTag(isDuel ? BED : DUEL_BED);
    root.removeChildByTag(isDuel ? BAR : DUEL_BAR);
    if (isDuel)
        allBars.push_back(ghostBar = root.child<ProgressBarNode>(GHOST_BAR));
    else
        root.removeChildByTag(GHOST_BAR);

    faceHolder->setCascadeOpacityEnabled(true); // the face fades in with the HUD
    bar->setValue(100);
    for (const PhaseTags& tags : PHASES) {
        phases.push_back({ root.child(tags.markOn), root.child(tags.markOff), root.child<ProgressBarNode>(tags.bar) });
        allBars.push_back(phases.back().bar);
        allBars.back()->setValue(100);
    }
    hide();
}

// The battle state must have a current enemy, as it is used without a check.
void EnemyPanel::show()
{
    // Clears the last enemy's face, marks and phase bars. The phase part below runs only for
    // enemies with phases, so it wouldn't hide leftovers.
    hide();
    const BikeState& state = *BikeState::getInstance();
    const auto enemy = state.getCurrentEnemy();
    setPartsVisible(true);
    showName(*enemy);

    face = faceHolder->add(BikeFaceNode::createWithEnemy(token, enemy));
    face->updateFaceNode(0, true);

    if (state.getIsChangeHpPhaseEnemy()) {
        showPhases(static_cast<int>(state.getQuest()->getHpPhaseEnemies().size()), state.getPhaseNum());
        showPhaseTotal();
        totalLabel->setVisible(true);
    }
}

void EnemyPanel::hide()
{
    setPartsVisible(false);
    showPhases(0, 0);
    totalLabel->setVisible(false);
    removeFace();
}

void EnemyPanel::removeFace()
{
    removeAndForget(face);
}

bool EnemyPanel::isShown() const
{
    return nameLabel->isVisible();
}

void EnemyPanel::setPartsVisible(bool visible)
{
    // There is a ghost bar only in a duel, hence the check for null.
    for (Node* part : std::initializer_list<Node*>{ nameLabel, bed, bar, ghostBar }) {
        if (part)
            part->setVisible(visible);
    }
}

// Phases count down, and the last has the ordinary bar and no mark.
void EnemyPanel::showPhases(int phaseCount, int phaseNum)
{
    int number = FIRST_PHASE_WITH_A_BAR;
    for (const Phase& phase : phases) {
        // With 4 phases and phase 3 at hand, marks 2 and 3 are on, 4 is off, and 5 and 6 show
        // neither. A call with 0 and 0 hides them all.
        phase.markOn->setVisible(number <= phaseCount && number <= phaseNum);
        phase.markOff->setVisible(number <= phaseCount && number > phaseNum);
        phase.bar->setVisible(number <= phaseNum);
        ++number;
    }
}

void EnemyPanel::showName(const BikeEnemy& enemy, std::optional<int> distanceDigit)
{
    // Without a digit the name stands alone. A distance of 12 with the digit 3 adds "/12.3m" to
    // it.
    if (!distanceDigit)
        return nameLabel->setString(enemy.getName());
    nameLabel->setString(fmt::format("{}/{}.{}m", enemy.getName(), saturatingInt(enemy.getDistance()), *distanceDigit));
}

void EnemyPanel::showPhaseTotal()
{
    totalLabel->setString(fmt::format("{}%", BikeState::getInstance()->getEnemyPhaseTotalHpScale()));
}

// Phase 3 gives index 1, the second phase bar, and phase 1 gives -1 and so the ordinary bar. A
// phase above 6 has no bar, so callers must be ready for null.
ProgressBarNode* EnemyPanel::getActiveBar() const
{
    const BikeState& state = *BikeState::getInstance();
    const int index = state.getPhaseNum() - FIRST_PHASE_WITH_A_BAR;
    if (!state.getIsChangeHpPhaseEnemy() || index < 0)
        return bar;
    return index < std::ssize(phases) ? phases[index].bar : nullptr;
}

void EnemyPanel::unschedule()
{
    for (ProgressBarNode* each : allBars)
        each->unscheduleUpdate();
}

// Steps hidden bars as well, so a bar is up to date when it comes into view.
void EnemyPanel::stepBars(float seconds)
{
    for (ProgressBarNode* each : allBars)
        each->update(seconds);
}

}
