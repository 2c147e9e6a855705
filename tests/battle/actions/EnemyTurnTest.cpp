// What the table of cases can't show: stories, the party's end, the sums of a heal, and the wide display.
#include "tests/battle/actions/enemyTurn.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeUnitEffectLayer.h"
#include "game/battle/ride/TutorialManager.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/hits/enemySkillRules.h"
#include "game/battle/stages/BikeBackgroundLayer.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/Masters.h"

using namespace actionCases;
using namespace korvan;

namespace {

// Counted in calls of the callback that playActions gets, starting anew with each skill.
constexpr int BEAM_CHARGING_FRAME = 180;
constexpr float NEAR = 20; // for an enemy that keeps its distance

engine::Point onScreen(const engine::Node& node)
{
    // A position is relative to the node's parent, so nodes of different layers can be compared
    // only after this conversion. The node must have a parent.
    return node.getParent()->convertToWorldSpace(node.getPosition());
}

}

TEST(EnemyTurn, AStoryComesBeforeOrAfterTheZoomAndAlwaysBeforeTheEffect)
{
    struct Row {
        const char* effect;
        const char* timing;
        bool isCameraAway;
    };
    // The camera is away only for stories after the zoom, and even then not for the silent
    // insertion, which has its row to hold that exception.
    const Row ROWS[] = {
        { "bullet_and_target", "before_zoom", false },
        { "bullet_and_target", "after_zoom", true },
        { "enemy_skill", "after_zoom", true },
        { "stage_insertion", "before_zoom", false },
        { "stage_insertion_silent", "after_zoom", false },
        { "jump_attack", "before_zoom", false },
        { "jump_attack", "after_zoom", true },
    };

    Fight fight;
    UserSettings::setStoryReplay(true);
    ASSERT_TRUE(fight.begin({ .enemy = Fight::STURDY_ENEMY }));
    for (const Row& row : ROWS) {
        SCOPED_TRACE(fmt::format("{} {}", row.effect, row.timing));
        // The same id is written again for each row, and before the skill is queued, so that the
        // new effect and timing are the ones in use. Doubled braces are how fmt writes a single
        // one.
        support::Masters::put("enemy_skill",
            fmt::format(R"([{{ "id": "99002", "type": "attack_fix", "value": 1, "effect_type": "{}",
                "novel_id": "801", "novel_timing_type": "{}" }}])",
                row.effect, row.timing));
        fight.enemy()->setWait(900);
        // The row before has raised the gauge, as its last check demands. Without this reset the
        // check for 0 during the story would fail from the second row on.
        fight.state.setSoulGaugeCount(0);
        queueEnemySkill(fight, "99002");

        ASSERT_TRUE(fight.rider.rideUntil([&] { return fight.scene().getNovelLayer() != nullptr; }, 10));
        // The enemy layer rests at the centre of the screen, and a shift of more than 1 counts as
        // the camera being away: 0.5 gives false, 40 gives true.
        EXPECT_EQ(fight.layers().enemy->getPosition().distanceTo(engine::visibleSize().center()) > 1, row.isCameraAway);
        // The gauge serves as the sign of the effect: still 0 while the story is open, above 0
        // once the action has played out.
        EXPECT_EQ(fight.state.getSoulGaugeCount(), 0);
        ASSERT_TRUE(fight.playActions());
        EXPECT_GT(fight.state.getSoulGaugeCount(), 0);
    }
}

TEST(EnemyTurn, ADeadlyHitEndsThePartyAndLeavesTheQueue)
{
    Fight fight;
    ASSERT_TRUE(fight.begin({ .enemy = Fight::STURDY_ENEMY }));
    fight.state.setHp(2);
    queueEnemySkill(fight, "1");
    // Fetched before the ride, because the queue no longer offers the action once it is done and
    // its state is checked afterwards.
    const auto attack = fight.queue().getNextPlayableAction();

    // The ride stops at the first loss of HP, so the checks below see the state right at the
    // deadly hit: HP at exactly 0 and the action already out of the queue.
    ASSERT_TRUE(fight.rider.rideUntil([&] { return fight.state.getHp() < 2; }, 10));
    EXPECT_EQ(fight.state.getHp(), 0);
    EXPECT_EQ(attack->getActionState(), BikeBattleActionState::DONE);
    EXPECT_FALSE(fight.queue().getNextPlayableAction());
}

TEST(EnemyTurn, AHealIsLessenedByDebuffsAndSharedInARoom)
{
    struct Row {
        bool isWeakened;
        bool isMultiplay;
        int healed;
    };
    // The debuff's 0.75 turns 1000 into 750, and in a room a third of that remains, 250.
    const Row ROWS[] = { { false, false, 1000 }, { true, false, 750 }, { true, true, 250 } };

    Fight fight;
    support::Masters::put("enemy_skill", R"([{ "id": "99002", "type": "heal_fix", "value": 1000 }])");
    support::Masters::put(
        "skill_power_growth", R"([{ "id": "99002", "level_table": { "1": { "value": 0.75, "period": 9 } } }])");
    support::Masters::put("skill_component",
        R"([{ "id": "99002", "type": "debuff_decline", "period_type": "second",
            "skill_power_growth_master_id": "99002" }])");
    for (const Row& row : ROWS) {
        const support::FixedRun run{ .enemy = Fight::STURDY_ENEMY, .isMultiplay = row.isMultiplay };
        // Whether it is a room belongs to the record of the run, so the quest is set up anew for
        // each row. No scene is needed, as the rule is called directly below.
        ASSERT_TRUE(fight.state.initializeQuest(run.makeRecord(fight.token()), false));
        ASSERT_TRUE(fight.state.prepareNextBattle(false));
        if (row.isWeakened)
            fight.enemy()->addBuff(fight.unitBuff("99002"));
        // Far enough below the maximum for the full 1000 to fit, so that no limit hides a wrong
        // sum.
        fight.enemy()->setHp(50000);

        const auto heal = BikeBattleAction::createEnemyChangeHpPhase(fight.enemy(), "99002");
        // The amount returned and the HP really added are checked separately, as either could be
        // wrong alone.
        EXPECT_EQ(enemySkillRules::healBySkill(*heal), row.healed);
        EXPECT_EQ(fight.enemy()->getHp(), 50000 + row.healed);
    }
}

// A resumed run goes through the loading scene, and so has only the files that have been listed for it.
TEST(EnemyTurn, ABossHasItsFilesAndStaysWithItsBeamOnTheWideDisplay)
{
    Fight fight(support::WIDE_DISPLAY);
    ASSERT_TRUE(fight.begin({ .enemy = "7002" }));
    ASSERT_TRUE(fight.state.saveAndWait());
    ASSERT_TRUE(fight.resume() && fight.rideTo(BikeSceneState::Idle));
    TutorialManager::getInstance()->setEnableFlatMode(true);

    for (const char* skillId : { "1", "7004", "7002" }) {
        // All three skills are used in one fight, so the wait and the distance are set again
        // before each.
        fight.enemy()->setWait(900);
        fight.enemy()->setDistance(NEAR);
        queueEnemySkill(fight, skillId);
        int frame = 0;
        ASSERT_TRUE(fight.playActions([&] {
            // Checked on each frame, since the scenery may leave a gap at the left edge for a
            // moment only.
            EXPECT_LT(fight.layers().background->getBoundingBox().minX(), 1) << "bare beside the scenery";
            if (++frame == BEAM_CHARGING_FRAME) {
                const engine::Node& boss = *fight.layers().enemy->getEnemySprite();
                // The beam is taken to be the last child of its layer. Anything added there after
                // it would be measured in its place.
                const engine::Node& beam = *fight.layers().unitEffect->getChildren().back();
                EXPECT_LT(onScreen(boss).distanceTo(onScreen(beam)), 30) << skillId;
            }
            // Pictures are taken at frames 210, 280, 350 and so on until the action ends.
            if (frame > BEAM_CHARGING_FRAME && frame % 70 == 0)
                fight.savePicture(fmt::format("action-Boss{}-{}", skillId, frame));
        }));
    }
}
