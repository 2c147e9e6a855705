// The sample's quests that show every kind of action. Each is resumed through the loading scene, so it has only the
// files that were listed for it, and one that is missing fails the test by its line in the log.
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/ride/TutorialManager.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/battle/actions/ActionCases.h"

#include <set>

using namespace actionCases;
using namespace korvan;

namespace {

using Action = BattleActionType;
using Effect = SkillEffectType;

constexpr float COARSE_FRAME = 0.05f;
// At 0.05 seconds each, 8000 frames make 400 seconds of battle. A quest that has not ended by then
// fails with the state in which it hangs.
constexpr int MOST_FRAMES = 8000;

// Serves both as the list of what a quest is to show and as the record of what was played. The
// sets make it harmless that an action is noted again on each frame it lasts, and expectAll
// ignores kinds that were played without being asked for.
struct Kinds {
    std::set<Action> actions;
    std::set<Effect> ofParty;
    std::set<Effect> ofEnemy;
    std::set<std::string> stories;
};

// Plays without waiting: each unit uses its own skill once, and each enemy goes through its own until they repeat,
// first unhurt and then weakened. Then it dies.
class Showcase : public Fight {
public:
    // A failed ASSERT leaves this method only, so the test still compares what has been played up
    // to then.
    void play(const std::string& questId)
    {
        UserSettings::setStoryReplay(true);
        ASSERT_TRUE(fight(questId));
        ASSERT_TRUE(state.saveAndWait());
        ASSERT_TRUE(resume() && rideTo(BikeSceneState::Idle));
        TutorialManager::getInstance()->setEnableFlatMode(true);

        for (int frame = 0; !ride().getEndingMode(); ++frame) {
            ASSERT_LT(frame, MOST_FRAMES) << BikeScene::getStateTag(scene().getSceneState());
            // Refilled on each frame, so that the party outlives whatever the enemies do.
            state.setHp(static_cast<float>(state.getMaxHp()));
            if (const auto& action = scene().getCurrentAction())
                note(*action);
            else if (isIdle())
                moveOn();
            if (scene().getNovelLayer())
                rider.rideFrame();
            else
                runFrame(COARSE_FRAME);
        }
    }

    Kinds played;

private:
    // An action that is queued but has not begun also counts as busy. Without that check moveOn
    // would add its next step on top of it.
    bool isIdle() const
    {
        return scene().getSceneState() == BikeSceneState::Idle && state.enemyIsAlive()
            && !queue().getNextPlayableAction();
    }

    void note(const BikeBattleAction& action)
    {
        played.actions.insert(action.getActionType());
        // Only ENEMY_ATTACK goes to the enemy's side, as just those actions are asked for their
        // enemy skill. Even an enemy's death by poison is therefore recorded under ofParty.
        if (action.getActionType() != Action::ENEMY_ATTACK) {
            played.ofParty.insert(action.getSkillEffectType());
            if (action.getActionType() == Action::UNIT_SKILL_ATTACK)
                enemy()->setHp(enemy()->getMaxHp()); // its own turn is still to come
            return;
        }
        played.ofEnemy.insert(action.getSkillEffectType());
        enemySkills.insert(action.getEnemySkill()->getId());
        // The story counts only once its layer is really open. As the action is noted on each
        // frame, a layer that opens later is still caught.
        if (scene().getNovelLayer())
            played.stories.insert(action.getEnemySkill()->getNovelId());
    }

    // Takes the first step that still has something to do, one per idle moment, so the order of
    // the branches is the order of the show. An enemy with skills A and B plays both, and when A
    // comes round again it is weakened. It then plays on until a known skill returns, and dies.
    void moveOn()
    {
        const bool mayCounter = enemy()->haveBuff(EnemySkillType::COUNTER_ATTACK);
        if (nextUnit < std::ssize(state.getUnits())) {
            useOwnSkill(unit(nextUnit++));
        } else if (state.getTransformationRemainSecond() > COARSE_FRAME) {
            // Leaves a single frame of the transformation, so that it runs out by itself. The
            // condition keeps this from being set again.
            state.setTransformationRemainSecond(COARSE_FRAME);
        } else if (mayCounter && !played.actions.contains(Action::ENEMY_COUNTER_ATTACK)) {
            // Only a blow can bring out the counter, and one that has been seen is enough.
            attack();
        } else if (enemy()->getCurrentSkill() && !enemySkills.contains(enemy()->getCurrentSkill()->getId())) {
            enemy()->setWait(0);
        } else if (enemy()->getHp() > enemy()->getMaxHp() / 2) {
            // With a maximum of 1000 the HP drops to 100. That is below the half tested above, so
            // the next repeat leads to the last branch. Forgetting the current skill lets the
            // weakened enemy start its round again.
            enemy()->setHp(enemy()->getMaxHp() / 10);
            enemySkills.erase(enemy()->getCurrentSkill()->getId());
        } else {
            enemy()->setHp(0);
            queue().pushEnemyPoisonDeadAction();
        }
    }

    void useOwnSkill(const std::shared_ptr<BikeUnit>& unit)
    {
        // The wait is cleared so that the skill is ready at once. A transformation is queued
        // behind it, so the unit acts in its first form before it changes.
        unit->setSkillWait(0);
        queue().pushSpSkillAction(unit);
        if (unit->getUnit()->getUnitTransformationMaster())
            queue().pushTransformationAction(unit);
    }

    // Neither this index nor the set below starts over with a new enemy. Each unit shows its skill
    // once per quest, and a skill known from an earlier enemy is not waited for again.
    int nextUnit = 0;
    std::set<std::string> enemySkills;
};

struct Row {
    std::string questId;
    Kinds shows;

    // Found by GoogleTest, which then prints the quest's id in its messages instead of the raw
    // bytes of the row.
    friend void PrintTo(const Row& row, std::ostream* out) { *out << row.questId; }
};

const Row ROWS[] = {
    { "7601",
        { { Action::CUT_IN, Action::ENEMY_COUNTER_ATTACK },
            { Effect::ATTACK_SEQUENTIAL, Effect::ATTACK, Effect::OVERLAY, Effect::SWAP_LEADER_ONLY, Effect::UNIT_ONLY },
            { Effect::BULLET_AND_TARGET_CRITICAL, Effect::ENEMY_SKILL, Effect::ENEMY_SKILL_OVERLAY, Effect::FIELD },
            { "outing_warning", "801" } } },
    { "7602",
        { { Action::ENEMY_RECEIVED_LIGHTNING_DAMAGE, Action::ENEMY_RECEIVED_REGEN, Action::ENEMY_POISON_DEAD },
            { Effect::NONE_EFFECT }, { Effect::ENEMY_SKILL_ON_UNIT, Effect::STAGE_INSERTION } } },
    { "7001", { .ofEnemy = { Effect::STAGE_INSERTION_SILENT, Effect::JUMP_STAGE, Effect::CHARGE_AND_JUMP_ATTACK } } },
    { "75001",
        { { Action::UNIT_TRANSFORMATION },
            { Effect::JUMP_ATTACK, Effect::ATTACK_BARRAGE, Effect::FIELD, Effect::GENERATE_AF },
            { Effect::MODE_CHANGE_STAY, Effect::MODE_CHANGE_SWITCH, Effect::MODE_CHANGE_CUT_IN } } },
};

template <class Kind>
void expectAll(const std::set<Kind>& wanted, const std::set<Kind>& played, const char* what)
{
    for (const Kind& kind : wanted)
        EXPECT_TRUE(played.contains(kind)) << what << ' ' << testing::PrintToString(kind);
}

using ShowcaseQuest = testing::TestWithParam<Row>;

}

TEST_P(ShowcaseQuest, ReachesItsKindsOfActionWithTheFilesThatItLists)
{
    Showcase showcase;
    showcase.play(GetParam().questId);
    const Kinds& wanted = GetParam().shows;
    expectAll(wanted.actions, showcase.played.actions, "action");
    expectAll(wanted.ofParty, showcase.played.ofParty, "the party's effect");
    expectAll(wanted.ofEnemy, showcase.played.ofEnemy, "the enemy's effect");
    expectAll(wanted.stories, showcase.played.stories, "story");
}

INSTANTIATE_TEST_SUITE_P(, ShowcaseQuest, testing::ValuesIn(ROWS), [](const auto& row) { return row.param.questId; });
