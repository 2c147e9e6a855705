// What plays when, and what queuing a skill costs.
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/SoulGaugeBar.h"
#include "game/battle/rules/party/SoulGaugeController.h"
#include "game/master/owned/Unit2.h"
#include "tests/battle/rules/ArenaTest.h"
#include "tests/support/Masters.h"

#include <fmt/format.h>

namespace {

using namespace korvan;
using enum BattleActionType;
using testing::ElementsAre;
using testing::IsEmpty;

struct Actions : ArenaTest {
    // Plays until nothing may play, so an empty result means that the queue is empty or held back.
    // Each action has to be marked as done, or the queue would hand out the same one again without
    // end. Nothing is carried out here: no hp changes and no buff is laid, so tests set those
    // themselves.
    std::vector<BattleActionType> playAll()
    {
        std::vector<BattleActionType> played;
        while (const auto action = queue.getNextPlayableAction()) {
            played.push_back(action->getActionType());
            action->applyChainCount();
            action->setActionState(BikeBattleActionState::DONE);
            queue.popDoneActions();
        }
        return played;
    }

    // Pushed in an order unlike the one they play in, so that a queue without priorities would be
    // caught. The eight calls give ten actions, since a skill brings a cut-in and a normal attack
    // brings a summon.
    void queueOneOfEach()
    {
        queue.pushNormalAttack(unit());
        queue.pushEnemyAttack(enemy());
        queue.pushSpSkillAction(unit());
        queue.pushEnemyInterruption(enemy());
        queue.pushEnemyChangeHpPhase(enemy(), enemySkill({ "mode_change_stay", 7 })->getId());
        queue.pushEnemyReceivedLightningDamage(enemy());
        queue.pushEnemyReceivedRegen(enemy());
        queue.pushEnemyCounterAttack(enemy());
    }

    // The leader turns into a water unit for 5 seconds, with a skill of one attack.
    void startWithTransformation()
    {
        // Two enemies, so that there is one battle before the last. The row below needs the unit's
        // master id, which is known after the start, and so the deck is loaded again to take the
        // transformation in.
        start({ .units = { skilled({ { "heal_fix" } }) }, .enemies = { "", "" } });
        support::Masters::put("unit_transformation",
            fmt::format(
                R"([{{ "id": "{}", "after_transformation_unit_master_id": "{}", "transformation_skill_master_id": "{}" }}])",
                unit()->getUnit()->getUnitMasterId(), put("unit", R"("element": "Water", "max_level": 10)"),
                putSkill({ { "attack_fix" } })));
        state.loadDeck(false);
    }

    BikeBattleActionQueue& queue = state.getActionQueue();
};

TEST_F(Actions, ReactionsComeFirstThenInterruptionsSkillsAttacksAndTheEnemy)
{
    start({ .units = { skilled({ { "heal_fix" } }) } });
    // One normal attack made at chain 7 gives the average of 7 checked below.
    state.setChain(7);
    queueOneOfEach();
    // Three entries read ENEMY_ATTACK but differ in rank: the change of hp phase comes first, the
    // interruption stands before the skills, and the plain attack comes last.
    EXPECT_THAT(playAll(),
        ElementsAre(ENEMY_ATTACK, ENEMY_RECEIVED_LIGHTNING_DAMAGE, ENEMY_RECEIVED_REGEN, ENEMY_COUNTER_ATTACK,
            ENEMY_ATTACK, CUT_IN, UNIT_SKILL_ATTACK, MIRU_SUMMON, UNIT_NORMAL_ATTACK, ENEMY_ATTACK));
    EXPECT_EQ(queue.getNormalAttackCount(), 1);
    EXPECT_EQ(queue.getAverageChainOnAttack(), 7);
    EXPECT_THAT(state.getUsedSkillList(), ElementsAre(unit()->getSkill()->getID()));

    queueOneOfEach();
    // While spheres are delayed, eight of the ten actions play and two of the enemy's attacks
    // wait. The slow debuff then holds the same two back with the delay gone, and they play when
    // it is taken off.
    queue.setSphereGettingDelayCount(1);
    EXPECT_EQ(playAll().size(), 8u);
    queue.setSphereGettingDelayCount(0);
    debuff({ "debuff_slow", 0.5 });
    EXPECT_THAT(playAll(), IsEmpty());
    enemy()->removeAllBuff();
    EXPECT_THAT(playAll(), ElementsAre(ENEMY_ATTACK, ENEMY_ATTACK));
}

TEST_F(Actions, NothingPlaysBeforeAFirstStrikeOrForAPartyThatIsOut)
{
    // With a first strike in its flow the enemy must open the battle, so the party's attack is
    // held although it is queued alone. It stays held when the enemy's attack is played below.
    start({ .enemies = { flow(R"("first_strike": [{ "components": [{ $1 }] }])", { { "attack_normal" } }) } });
    queue.pushNormalAttack(unit());
    EXPECT_THAT(playAll(), IsEmpty());
    queue.pushEnemyAttack(enemy());
    EXPECT_THAT(playAll(), ElementsAre(ENEMY_ATTACK));

    enemy()->setHp(0);
    // Pushed twice on purpose, as one death may play just once. While the party's hp is 0 even
    // this waits, and it plays when the hp is back at 1. The attack queued above does not follow,
    // as the enemy is dead.
    queue.pushEnemyPoisonDeadAction();
    queue.pushEnemyPoisonDeadAction();
    state.setHp(0);
    EXPECT_THAT(playAll(), IsEmpty());
    state.setHp(1);
    EXPECT_THAT(playAll(), ElementsAre(ENEMY_POISON_DEAD));
}

TEST_F(Actions, ReactionsTakeTheirAmountsFromTheEnemysBuffs)
{
    start();
    // Far below full, so that the two rates can be told apart. Lightning takes a quarter of the hp
    // left, 8000 * 0.25 = 2000. Regen yields 25000 from the same rate, so it cannot be working
    // from the hp left. The counter is a plain amount.
    enemy()->setHp(8000);
    debuff({ "debuff_lightning", 0.25, RATE });
    enemyBuff({ "regen", 0.25, RATE });
    enemyBuff({ "counter_attack", 300 });
    EXPECT_EQ(BikeBattleAction::createEnemyReceivedLightningDamage(enemy())->getLightningDamage(), 2000);
    EXPECT_EQ(BikeBattleAction::createEnemyReceivedRegen(enemy())->getRegenValue(), 25000);
    EXPECT_EQ(BikeBattleAction::createEnemyCounterAttack(enemy())->getCounterDamageValue(), 300);
}

TEST_F(Actions, ASkillIsUsedUpStepsOnAndWaitsAgain)
{
    // The follow-up skill has to exist first, because the unit's own skill names its id.
    const std::string second = putSkill({ { "attack_fix" } }, R"("usable_count": 2)", 9);
    start({ .units = { skilled({ { "attack_normal" }, { "debuff_poison" }, { "nothing" } },
                R"("usable_count": 2, )" + text("next_skill_master_id", second)) },
        .abilities = { { "skill_wait_down", 3 } } });
    const std::string first = unit()->getSkill()->getID();
    EXPECT_EQ(unit()->getSkillWait(), 1);

    // Queuing is already using: before anything has played, the unit stands at the second skill
    // with its wait of 9 and one use fewer.
    queue.pushSpSkillAction(unit());
    // The voice is that of the poison, although the attack is the skill's first component.
    EXPECT_EQ(queue.getNextPlayableAction()->getVoiceType(), SkillComponentType::DEBUFF_POISON);
    EXPECT_EQ(unit()->getSkillWait(), 9);
    EXPECT_EQ(unit()->getRemainingSkillCount(), 1);
    EXPECT_TRUE(state.existsSameUnitAction(unit()));

    // One round undoes the use. The second has nothing left to undo and must change nothing, so
    // the count stops at 2 and does not reach 3.
    for (int twice = 0; twice < 2; ++twice) {
        unit()->stepDownToPrevSkill();
        unit()->incrementRemainingSkillCount();
    }
    EXPECT_EQ(unit()->getRemainingSkillCount(), 2);

    // A recharge of 20 is more than the next wait of 9, and the wait stops at 1. The ids below
    // name the first skill twice, which shows that stepping down did bring it back.
    buff({ "buff_skill_recharge", 20 });
    queue.pushSpSkillAction(unit());
    EXPECT_EQ(unit()->getSkillWait(), 1);
    EXPECT_THAT(queue.getInvokedSkillMasterIds(), ElementsAre(first, first));
}

TEST_F(Actions, APeersSkillBringsItsAmountsAndNoEffectThatItLacks)
{
    start({ .units = { skilled({ { "attack_fix" }, { "heal_fix" } }) }, .isMultiplay = true });
    // The same unit under player number 2 stands for the peer's.
    const auto remote = std::make_shared<BikeUnit>(unit()->getUnit(), 0, 0);
    remote->setPlayerNr(2);
    // The effect 0 exists, but there is no unit to use it, so nothing is queued.
    queue.pushMultiSkillAction(nullptr, { 0 }, {}, false);
    // The numbers are places in the skill's list of two effects. 7 and -1 are not in it and are
    // dropped, and place 1 brings its amount of 350 along. One action comes of it, without a
    // cut-in, and it does not count as a special skill still to come.
    queue.pushMultiSkillAction(remote, { 7, 1, -1 }, { { 1, 350 } }, false);
    EXPECT_FALSE(queue.hasSpecialSkillActionRemaining());

    // An action that is playing is still the next one, so the amount can be read from it.
    queue.getNextPlayableAction()->setActionState(BikeBattleActionState::PLAYING);
    EXPECT_EQ(queue.getNextPlayableAction()->getFixValue(), 350);
    EXPECT_THAT(playAll(), ElementsAre(UNIT_SKILL_ATTACK));

    queue.pushMultiSkillAction(remote, { 0 }, {}, false);
    playAll();
    EXPECT_THAT(state.getUsedSkillList(), IsEmpty()) << "this player has used none";
}

TEST_F(Actions, ASavedQueueLosesOnlyReactionsAndThoseWithoutASubject)
{
    start({ .units = { skilled({ { "heal_fix" } }) },
        .artifacts = { skilled({ { "attack_fix" } }, R"("usable_count": 1)") } });
    queueOneOfEach();
    // The artifact had one use, and queuing takes it before the skill has played.
    queue.pushSpSkillActionAf(state.getAfs()[0]);
    EXPECT_EQ(state.getAfs()[0]->getRemainingSkillCount(), 0);
    // Saved in the middle of playing: this action must be in the queue again after loading.
    queue.getNextPlayableAction()->setActionState(BikeBattleActionState::PLAYING);

    const JsonPtr saved = json::object();
    queue.saveToJson(saved.get());
    // An entry whose subject is the unit at place 4, in a party of one. Loading has to pass over
    // it and keep the rest.
    json::append(
        json_object_get(saved.get(), "actionQueue"), support::parseJson(R"({ "type": 1, "subjectUnitIndex": 4 })"));
    queue.loadFromJson(saved.get());

    // The value of 7 marks the change of hp phase, so that action kept both its place and its
    // skill.
    EXPECT_EQ(queue.getNextPlayableAction()->getEnemySkill()->getValue(), 7);
    EXPECT_TRUE(state.existsSameAfAction(state.getAfs()[0]));
    EXPECT_EQ(queue.getSkillUseCount(), 2);
    // Set against the full order, lightning and regen are gone, while the counter attack stays.
    // The artifact's cut-in and skill follow those of the unit.
    EXPECT_THAT(playAll(),
        ElementsAre(ENEMY_ATTACK, ENEMY_COUNTER_ATTACK, ENEMY_ATTACK, CUT_IN, UNIT_SKILL_ATTACK, CUT_IN, AF_SKILL,
            MIRU_SUMMON, UNIT_NORMAL_ATTACK, ENEMY_ATTACK));
}

TEST_F(Actions, ASavedTransformationsSkillIsStillTheFormsOwn)
{
    startWithTransformation();
    queue.pushTransformationAction(unit());
    const JsonPtr saved = json::object();
    queue.saveToJson(saved.get());
    queue.loadFromJson(saved.get());

    // A transformation queues a cut-in, the change and the new form's skill. The first two belong
    // to the unit and the third to the form, and loading must not give that one back to the unit.
    for (const auto& subject : { unit(), unit(), state.getAfterTransformationUnits().at(0) }) {
        const auto action = queue.getNextPlayableAction();
        ASSERT_TRUE(action);
        EXPECT_EQ(action->getSubjectUnit(), subject);
        action->setActionState(BikeBattleActionState::DONE);
    }
}

TEST_F(Actions, OnlyAContinuousSkillPlaysOnAfterItsFirstEffectHasKilled)
{
    for (const auto& [second, playsOn] : { std::pair("heal_by_damage", true), { "heal_fix", false } }) {
        start({ .units = { skilled({ { "attack_fix" }, { second } }) } });
        queue.pushSpSkillAction(unit());
        queue.pushNormalAttack(unit());
        // Marks the cut-in and the first effect as done. The second effect and the normal attack
        // with its summon are left.
        for (int played = 0; played < 2; ++played)
            queue.getNextPlayableAction()->setActionState(BikeBattleActionState::DONE);
        queue.popDoneActions();

        // With the enemy dead, heal_by_damage still plays because it goes on from the first
        // effect, while heal_fix is dropped. The normal attack plays in neither case, so the count
        // is 1 or 0.
        enemy()->setHp(0);
        EXPECT_EQ(playAll().size(), playsOn ? 1u : 0u) << second;
    }
}

TEST_F(Actions, ANormalAttackTakesTheBestElementOnceThereIsAnEnemy)
{
    start({ .units = { R"("element": "Water", "sub_elements": [5])" } });
    const auto attack = BikeBattleAction::createUnitNormalAttack(unit(), 0);
    // The unit is Water, but the attack is made with its sub element 5, the one that hits this
    // enemy's weak point.
    EXPECT_EQ(attack->getSkill()->getID(), "5");
    EXPECT_TRUE(attack->isWeakPointForDamageLabel(enemy()));

    // Starting the quest again leaves no enemy standing when the attack is queued. After one has
    // come up, the summon alone is left to play.
    state.initializeQuest(state.getQuest(), false);
    queue.pushNormalAttack(unit());
    state.prepareNextBattle(false);
    EXPECT_THAT(playAll(), ElementsAre(MIRU_SUMMON));
}

TEST_F(Actions, TheSoulGaugeCountsEachSourceAndMoreInTheLastBattle)
{
    startWithTransformation();
    const SoulGaugeController gauge;
    // What each source adds before the last battle and in it. The last battle pays half as much
    // again, cut to a whole number: 4 becomes 6, and 5 becomes 7 and not 7.5. A unit skill gives
    // its own amount of 100 in both.
    const struct {
        std::function<void()> add;
        int early, last;
    } sources[] = {
        { [&] { gauge.addCountByNormalAttack(true); }, 4, 6 },
        { [&] { gauge.addCountByPlayerSkillDamage(false); }, 5, 7 },
        { [&] { gauge.addCountByPlayerSkill(unit()); }, 5, 7 },
        { [&] { gauge.addCountByUnitSkill(100); }, 100, 100 },
        { [&] { gauge.addCountByEnemySkill(3, false); }, 10, 15 },
        { [&] { gauge.addCountByEnemySkill(8, true); }, 48, 72 },
        { [&] { gauge.addCountByFever(); }, 100, 150 },
    };
    for (bool isLast : { false, true }) {
        for (const auto& [add, early, last] : sources) {
            // Emptied before each source, so that the amounts do not add up.
            state.setSoulGaugeCount(0);
            add();
            EXPECT_EQ(gauge.getSoulGaugeValue(), isLast ? last : early);
        }
        // Winning the first of the two battles brings up the last one for the second round.
        state.forceWin();
    }
}

// Setting a value overwrites the text and an effect is added behind it, so "1000/1000 full" also
// tells that the effect came after the value.
struct NotingBar final : SoulGaugeBar {
    void setValue(float value, float max, float) override { shown = fmt::format("{}/{}", value, max); }
    void playEffect(bool) override {}
    void playGaugeMaxEffect() override { shown += " full"; }
    void playFinishSoonEffect() override { shown += " soon"; }
    void setIsDecreasing(bool) override {}

    std::string shown;
};

TEST_F(Actions, AFullGaugeGivesOneTransformationThatEndsOnce)
{
    startWithTransformation();
    NotingBar bar;
    SoulGaugeController gauge;
    gauge.setSoulGaugeNode(&bar);
    // 5000 is held at the maximum of 1000, and taking 5000 off again does not lower a gauge that
    // is full.
    gauge.addCountByUnitSkill(5000);
    gauge.addCountByUnitSkill(-5000);
    EXPECT_EQ(bar.shown, "1000/1000 full");
    EXPECT_TRUE(state.isReadyToTransform());

    const auto before = unit();
    const auto form = state.getAfterTransformationUnits().at(0);
    queue.pushNormalAttack(before);
    // An attack queued by the unit passes to its new form. A skill created for the old unit with
    // the last argument true also gets the form as its subject.
    queue.replaceSubjectUnit(before, form);
    EXPECT_EQ(queue.getNextPlayableAction()->getSubjectUnit(), form);
    EXPECT_EQ(BikeBattleAction::createUnitSkillAttack(before, 0, -1, -1, true)->getSubjectUnit(), form);
    // Pushed after the normal attack, but its three actions play before that attack and its
    // summon.
    queue.pushTransformationAction(before);
    EXPECT_THAT(
        playAll(), ElementsAre(CUT_IN, UNIT_TRANSFORMATION, UNIT_SKILL_ATTACK, MIRU_SUMMON, UNIT_NORMAL_ATTACK));

    gauge.execTransformation();
    EXPECT_EQ(gauge.getSoulGaugeValueRatio(), 0);
    // From here the bar counts the seconds of the transformation. After 2.5 of 5 it shows the rest
    // cut to 2, while the ratio keeps the exact half and gives 50, not 40.
    state.setTransformedUnitIndex(0);
    state.setTransformationSecond(5);
    state.setTransformationRemainSecond(5);
    gauge.update(2.5);
    EXPECT_EQ(bar.shown, "2/5 soon");
    EXPECT_EQ(gauge.getSoulGaugeValueRatio(), 50);
    // The first of these updates runs past the end, and the second comes when it is already over.
    // One action in the queue shows that the end was announced once.
    gauge.update(3);
    gauge.update(3);
    EXPECT_THAT(playAll(), ElementsAre(UNIT_TRANSFORMATION));

    // The bar goes back from seconds to the gauge's count, which starts from nothing.
    gauge.returnToBeforeTransformation();
    EXPECT_EQ(bar.shown, "0/1000");
}

}
