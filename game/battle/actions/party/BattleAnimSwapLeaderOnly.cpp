/*
 * Brings the leader back, plays the skill's effect on it and has the base's execEffect carry the
 * skill out. The category decides when: an item is executed on the first update of SWITCH_LEADER,
 * the others in SUBJECT, once their sound and effect have started.
 */
#include "game/battle/actions/party/BattleAnimSwapLeaderOnly.h"

#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeRemotePlayerNode.h"
#include "game/battle/hud/BikeUnitEffectLayer.h"
#include "game/battle/hud/BikeUnitLayer.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/hits/skillRules.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/skills/SkillComponentMaster.h"
#include "game/userdata/UserData.h"

namespace korvan {

using enum BattleAnimState;

namespace {
constexpr float PANEL_EFFECT_SCALE = 0.2f;
}

bool BattleAnimSwapLeaderOnly::updateSwitchLeader(float seconds)
{
    // Has to be asked before the base's method, whose begin() moves the phase on.
    if (step(SWITCH_LEADER).phase == Step::NOT_STARTED && isItem())
        execEffect();
    return BattleAnimUnitBase::updateSwitchLeader(seconds);
}

bool BattleAnimSwapLeaderOnly::updateSubject(float seconds)
{
    Step& subject = step(SUBJECT);
    if (subject.begin()) {
        // A refused demerit is marked done without being shown or executed.
        if (skillRules::isRefusedDemerit(*action)) {
            markActionDone();
            return false;
        }
        // With no effect to show, the step ends at once, except for RISK, whose damage label and
        // blink need the time.
        takesTime =
            !getComponent()->getQavSubjectPathList().empty() || getComponent()->getCategory() == SkillCategory::RISK;
        playSubjectEffect();
        if (!isItem())
            execEffect();
    }
    return takesTime && (subject.elapsed += seconds) <= TARGET_EFFECT_DURATION;
}

bool BattleAnimSwapLeaderOnly::isItem() const
{
    return getComponent()->getCategory() == SkillCategory::ITEM;
}

void BattleAnimSwapLeaderOnly::playSubjectEffect()
{
    const auto component = getComponent();
    playFirstActionSound(component->getSoundSubjectPathList());
    unitEffectLayer->playSkillEffect(unitLayer->getUnitPosition(), component->getQavSubjectPathList(), 1);

    const auto& unit = action->getSubjectUnit();
    // The other players' panels join in only if the unit can use its multi skill and there is an
    // effect to play.
    if (component->getQavSubjectPathList().empty() || !unit || !unit->canUseMultiSkill(action->getIsTransformation()))
        return;
    for (BikeRemotePlayerNode* panel : hudLayer->getRemotePlayerNodes()) {
        panel->playMultiSkillEffect(component->getQavSubjectPathList(), PANEL_EFFECT_SCALE);
        if (BikeState::getInstance()->getQuest()->getQuestId() == UserData::MULTIPLAY_TUTORIAL_QUEST_ID)
            panel->setIsExecTutorialBuff(true);
    }
}

}
