/*
 * Runs each case of a shared table through the rendering of battle actions in three passes: played
 * out with animations, dropped in the middle of each step, and played out without animations. A
 * case supplies what to queue, what to expect and when to take pictures, while the helpers here
 * drive the fight and check that layers and figures come back to rest. The first and last pass let
 * the scene play its own queue. The middle pass empties the queue and drives a renderer of its own
 * beside the idle scene. One fight object serves all three, so each pass has to call begin before
 * it queues anything.
 */
#include "game/battle/actions/renderers.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeHudEffectLayer.h"
#include "game/battle/hud/BikeUnitEffectLayer.h"
#include "game/battle/hud/BikeUnitLayer.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/party/SoulGaugeController.h"
#include "game/battle/stages/BikeBackgroundLayer.h"
#include "tests/battle/actions/ActionCases.h"

using namespace actionCases;
using namespace korvan;

namespace {

// At a tenth of a second per frame, the 600 frames allowed to a step in playAndDrop come to 60
// seconds.
constexpr float COARSE_FRAME = 0.1f;

// The HP is noted after the case has queued its actions, so HP that a case sets by hand is already
// in the starting figures.
void queueActions(Fight& fight, const Case& row)
{
    row.queue(fight);
    fight.enemyHpBefore = fight.enemy()->getHp();
    fight.hpBefore = fight.state.getHp();
}

void expectCameraAtRest(const BattleLayers& layers)
{
    for (const engine::Node* layer : std::initializer_list<engine::Node*>{
             layers.unit, layers.enemy, layers.unitEffect, layers.hudEffect, layers.background }) {
        EXPECT_EQ(layer->getScale(), 1);
        EXPECT_LT(layer->getPosition().distanceTo(engine::visibleSize().center()), 0.5f);
    }
}

void expectAllAtRest(const Fight& fight)
{
    const BattleLayers& layers = fight.layers();
    const engine::Node& leader = *layers.unit->getLeaderUnitNode();
    EXPECT_TRUE(leader.isVisible() && leader.getOpacity() == 255);
    EXPECT_LT(leader.getPosition().distanceTo(BikeUnitLayer::getUnitBasePosition()), 0.5f);
    EXPECT_FALSE(layers.unit->getUnitNode() || layers.unit->getBlockUnitNode());
    // A dead enemy has no place to return to, so its node is looked at only while it lives.
    if (const engine::Node* enemy = fight.state.enemyIsAlive() ? layers.enemy->getEnemyNode() : nullptr)
        EXPECT_LT(enemy->getPosition().distanceTo(BikeEnemyLayer::getEnemyNodeBasePosition()), 0.5f);
    expectCameraAtRest(layers);
}

void playToTheEnd(Fight& fight, const Case& row, bool withAnimations)
{
    ASSERT_TRUE(fight.begin(row.run, withAnimations));
    queueActions(fight, row);

    size_t pictures = 0;
    int frames = 0;
    // The counter advances only while a picture is still due, because the conditions before it cut
    // the test short. A time of 2 is reached once 120 calls have been counted, and a call saves
    // one picture at most.
    ASSERT_TRUE(fight.playActions([&] {
        if (withAnimations && pictures < row.pictureTimes.size() && frames++ >= row.pictureTimes[pictures] * 60)
            fight.savePicture(fmt::format("action-{}-{}", row.name, ++pictures));
    }));
    row.expect(fight);
    expectAllAtRest(fight);
}

// Plays an action beside the scene, which is idle, up to the second frame of one of its steps. False for no such step.
bool playAndDrop(Fight& fight, const BikeBattleAction::Shared& action, int stepNumber)
{
    const BattleLayers& layers = fight.layers();
    const auto renderer = createBattleAnimRenderer(fight.battleToken,
        { action, layers.background, layers.backgroundEffect, layers.battleAnim, layers.fieldEffect, layers.unit,
            layers.remoteUnit, layers.enemy, layers.blackOut, layers.unitEffect, layers.action, layers.hud,
            layers.hudEffect, layers.colorBlink, layers.specialSkill, &fight.ride(), SoulGaugeController::create() });
    SkillEffectSequence steps(
        action->getActionType(), action->getSkillEffectType(), action->getSubjectEnemy() != nullptr);

    // Steps before the chosen one run until the renderer reports that they are over, and the
    // chosen one gets two updates at most. With stepNumber 2, steps 0 and 1 play out and step 2 is
    // left halfway, when returning lets go of the renderer.
    for (int number = 0; steps.getCurrentState() != BattleAnimState::END_EFFECT; ++number, steps.goNextState()) {
        for (int frame = 0;
            frame < (number == stepNumber ? 2 : 600) && renderer->updateScreen(COARSE_FRAME, steps.getCurrentState());
            ++frame)
            fight.runFrame(COARSE_FRAME);
        if (number == stepNumber)
            return true;
    }
    return false;
}

// The queued actions, which the scene is not to see.
std::vector<BikeBattleAction::Shared> takeQueue(const Fight& fight)
{
    std::vector<BikeBattleAction::Shared> actions;
    while (const auto action = fight.queue().getNextPlayableAction()) {
        actions.push_back(action);
        // The action has to be marked DONE before popDoneActions, or the loop would be handed the
        // same one again.
        action->setActionState(BikeBattleActionState::DONE);
        fight.queue().popDoneActions();
    }
    return actions;
}

void dropAtEachStep(Fight& fight, const Case& row)
{
    ASSERT_TRUE(fight.begin(row.run));
    queueActions(fight, row);
    for (const auto& action : takeQueue(fight)) {
        // Each action starts over for each step number. One with four steps before END_EFFECT is
        // dropped at 0 to 3, and the fifth call plays it through and returns false, which ends the
        // loop.
        for (int number = 0; fight.state.enemyIsAlive() && playAndDrop(fight, action, number); ++number) {
            SCOPED_TRACE(fmt::format("action of type {}, step {}", static_cast<int>(action->getActionType()), number));
            // Playing may have queued more actions, and the scene would start them during the
            // frames below.
            takeQueue(fight);
            expectCameraAtRest(fight.layers());
            // Its effects play out, and then the enemy may attack by himself.
            const auto isOver = [&] { return fight.layers().unitEffect->getChildren().empty(); };
            for (int frame = 0; frame < 12 && !isOver(); ++frame)
                fight.runFrame(0.25f);
            EXPECT_TRUE(isOver());
        }
    }
}

using Renderer = testing::TestWithParam<Case>;

}

TEST_P(Renderer, TakesEffectWithOrWithoutItsAnimationsAndMayBeDropped)
{
    Fight fight;
    playToTheEnd(fight, GetParam(), true);
    dropAtEachStep(fight, GetParam());
    SCOPED_TRACE("without animations");
    playToTheEnd(fight, GetParam(), false);
}

// The case's name becomes part of the test's name, so it must be unique and made of letters,
// digits and underscores.
INSTANTIATE_TEST_SUITE_P(, Renderer, testing::ValuesIn(Cases::all()), [](const auto& row) { return row.param.name; });
