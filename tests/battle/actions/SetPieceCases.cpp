// Barrages, jump attacks, fields, made artifacts and the changes of form.
#include "game/battle/actions/renderers.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeFaceNode.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeUnitEffectLayer.h"
#include "game/battle/hud/BikeUnitLayer.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/buffs/BikeFieldBuff.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/state/SentReports.h"
#include "game/master/owned/Unit2.h"
#include "game/platform/sound/BgmEngine.h"
#include "tests/battle/actions/ActionCases.h"
#include "tests/support/Masters.h"

using namespace actionCases;
using namespace korvan;

namespace {

// Members of a JSON row without its braces, in the form that enemySkillBuff takes.
// expectShieldTookAll repeats the 999999, so the two have to change together.
constexpr char SHIELD[] = R"("type": "shield", "buff_type": "buff", "value": 999999, "sub_value_list": [999999])";
// JumpAttackThatMisses counts on no hit landing at all with this value.
constexpr char BLINDNESS[] = R"("type": "blind", "buff_type": "debuff", "value": 100)";
// Serves as a mark: changeMode puts it on the old enemy, and expectEnemy looks for it on the one
// that follows.
constexpr char STRENGTH[] = R"("type": "attack_up", "buff_type": "buff", "value": 2)";

// The artifact list defaults to a single one, which ArtifactMadeTwice relies on when it counts two
// at the end.
support::FixedRun withParty(std::vector<std::string> units, std::vector<std::string> artifacts = { "1" })
{
    return { .units = std::move(units), .artifacts = std::move(artifacts), .enemy = Fight::STURDY_ENEMY };
}

// A skill of one effect, whose row has these members.
void useEffect(Fight& fight, const std::string& fields, int unitIndex = 0)
{
    // The members are pasted in after a comma, so they must not be empty or end with a comma of
    // their own. Both rows have to be in place before useSkill asks for the id.
    support::Masters::put("skill_component", R"([{ "id": "99003", "period_type": "one_shot", )" + fields + "}]");
    support::Masters::put("skill",
        R"([{ "id": "99003", "skill_component_master_id_list": ["99003"], "skill_wait_growth_master_id": "2" }])");
    fight.useSkill("99003", unitIndex);
}

// Looks for what an animation may leave behind on either figure: a hidden or faded sprite, a
// leader still squashed in height, or floating that was switched off and not on again.
void expectFiguresAsBefore(Fight& fight)
{
    const engine::Sprite& leader = *fight.layers().unit->getLeaderUnitSprite();
    EXPECT_TRUE(leader.isVisible() && leader.getOpacity() == 255 && leader.getScaleY() == 1);
    EXPECT_TRUE(fight.layers().enemy->getEnemySprite()->isVisible());
    EXPECT_TRUE(fight.layers().unit->getEnableFloatAction() && fight.layers().enemy->isFloatEnabled());
}

// A predicate for findFront. The counter is known by its movie "barrageLabel", and nodes that are
// no QAVNode drop out because the cast gives null.
bool isShownHitCounter(engine::Node& node)
{
    auto* animation = dynamic_cast<engine::QAVNode*>(&node);
    return animation && animation->isVisible() && animation->findMovie("barrageLabel");
}

// The best hit can equal the total only if a single hit landed. Two hits of 250 would give a best
// of 250 against a total of 500 and fail.
void expectOneJumpHit(Fight& fight)
{
    EXPECT_GT(fight.damageDealt(), 0);
    EXPECT_EQ(fight.damageDealt(), fight.state.getMaxDamage());
    EXPECT_EQ(fight.damageDealt(), fight.state.getTotalDamage());
    expectFiguresAsBefore(fight);
}

// The total counts damage that the shield absorbed, although the enemy's HP stays as it was. After
// a total of 1200 the shield must stand at 998799. The shield is read as the enemy's first buff,
// so nothing may be put on the enemy before it.
void expectShieldTookAll(Fight& fight)
{
    EXPECT_EQ(fight.damageDealt(), 0);
    EXPECT_GT(fight.state.getTotalDamage(), 0);
    EXPECT_EQ(fight.enemy()->getBuffs().at(0)->getShieldValue(), 999999 - fight.state.getTotalDamage());
}

void expectForm(Fight& fight, int index, const std::string& unitId)
{
    const auto unit = fight.unit(index);
    EXPECT_EQ(unit->getUnit()->getUnitMaster()->getID(), unitId);
    // The face in the HUD must hold the very object that the party now has. A change of form that
    // replaced the unit in the state alone would fail here.
    EXPECT_EQ(fight.layers().hud->getFaceNodes().at(index)->getUnit(), unit);
    expectFiguresAsBefore(fight);
}

// Queues a change of enemy as a skill would cause it, not as the end of a phase. The forms to
// change into are made ready first, with the same wait as the present enemy. The queue has to be
// empty beforehand, since the last line takes whatever action comes next.
void changeMode(Fight& fight, const std::string& skillId)
{
    for (const auto& [id, form] : fight.state.getQuest()->getModeChangeEnemies()) {
        form->updateEnemySkill(0, 0, false); // past its first strike
        form->setWait(fight.enemy()->getWait());
    }
    fight.enemy()->addBuff(fight.enemySkillBuff(STRENGTH));
    fight.queue().pushEnemyChangeHpPhase(fight.enemy(), skillId);
    // pushEnemyChangeHpPhase is used for its action only, and the mark of a phase change is taken
    // off while the action still waits in the queue. ABossEntersItsNextPhaseWithFullHp leaves the
    // mark on.
    fight.queue().getNextPlayableAction()->setIsChangeHpPhase(false);
}

void expectEnemy(Fight& fight, const std::string& id, int hp)
{
    EXPECT_EQ(fight.enemy()->getEnemyMasterId(), id);
    EXPECT_EQ(fight.enemy()->getHp(), hp);
    EXPECT_TRUE(fight.enemy()->haveBuff(EnemySkillType::ATTACK_UP));
    // Where an enemy changes into itself, its id and HP are the same before and after, so the
    // count is what shows that a change took place.
    EXPECT_EQ(fight.state.getModeChangeCount(), 1);
    expectFiguresAsBefore(fight);
}

// An expect function has to hold with and without animations, since playToTheEnd calls it in both
// passes. The pass that drops the actions uses only the queue function, on a fight begun anew, so
// that function must not count on anything left by an earlier pass.
const Cases CASES{
    { .name = "Barrage",
        .queue = [](Fight& fight) { fight.useSkill("7501"); },
        .expect =
            [](Fight& fight) {
                EXPECT_GT(fight.damageDealt(), 0);
                EXPECT_EQ(fight.damageDealt(), fight.state.getTotalDamage());
                // The damage has to divide evenly by 12, so 1200 would pass and 1201 would not.
                EXPECT_EQ(fight.damageDealt() % 12, 0);
                // A barrage adds to the total but leaves the best single hit at 0, whereas
                // expectOneJumpHit wants the two equal.
                EXPECT_EQ(fight.state.getMaxDamage(), 0);
                EXPECT_FALSE(fight.findFront(isShownHitCounter));
                expectFiguresAsBefore(fight);
            },
        .pictureTimes = { 1.9f, 2.3f, 3.1f, 4.4f } },
    { .name = "BarrageWithoutACount",
        .queue =
            [](Fight& fight) {
                // The row names its type, effect and power growth and nothing more, and damage
                // must come out all the same.
                useEffect(fight,
                    R"("type": "attack_normal", "effect_type": "attack_barrage", "skill_power_growth_master_id": "101")",
                    1);
            },
        .expect = [](Fight& fight) { EXPECT_GT(fight.damageDealt(), 0); } },
    { .name = "BarrageOnAShield",
        .queue =
            [](Fight& fight) {
                // The shield has to be up before the skill is queued, and as the first buff,
                // because expectShieldTookAll reads it at index 0.
                fight.enemy()->addBuff(fight.enemySkillBuff(SHIELD));
                fight.useSkill("109", 1);
            },
        .expect = expectShieldTookAll },
    { .name = "JumpAttack",
        .queue = [](Fight& fight) { fight.useSkill("106"); },
        .expect = expectOneJumpHit,
        .pictureTimes = { 2.3f, 2.9f, 3.35f, 3.65f, 4.1f, 4.4f, 4.9f, 5.9f } },
    { .name = "JumpAttackOnAFarEnemy",
        .queue = [](Fight& fight) { fight.useSkill("106", 1); },
        .expect = expectOneJumpHit,
        .run = { .enemy = "10" },
        .pictureTimes = { 3, 4.4f, 5 } },
    { .name = "JumpAttackThatMisses",
        .queue =
            [](Fight& fight) {
                // The blindness goes to the party's state and not to the enemy, since it is the
                // attacker who has to miss.
                fight.state.addBuff(fight.enemySkillBuff(BLINDNESS));
                fight.useSkill("106", 2);
            },
        .expect = [](Fight& fight) { EXPECT_EQ(fight.damageDealt() + fight.state.getTotalDamage(), 0); } },
    { .name = "JumpOfNoAttack",
        .queue =
            [](Fight& fight) {
                // Joins the jump's effect with a type that only strengthens. No damage is
                // expected, just that both figures are back as they were.
                useEffect(fight,
                    R"("type": "buff_attack", "effect_type": "jump_attack", "skill_power_growth_master_id": "104")", 1);
            },
        .expect = expectFiguresAsBefore },
    { .name = "UnitField",
        .queue = [](Fight& fight) { fight.useSkill("123", 3); },
        .expect =
            [](Fight& fight) {
                // Ends the function when there is no field, as the next lines would go through a
                // null pointer.
                ASSERT_TRUE(fight.state.getFieldBuff());
                // The field remembers who laid it, here the unit at index 3 that used the skill.
                EXPECT_EQ(fight.state.getFieldBuff()->getUnitIndex(), 3);
                EXPECT_EQ(fight.state.getFieldBuff()->getTargetElement(), Element::LIGHT);
            },
        .pictureTimes = { 2, 2.8f, 3.2f } },
    { .name = "ArtifactMadeTwice",
        .queue =
            [](Fight& fight) {
                // Two different units use the same skill, so that the traces of the second use can
                // be told from those of the first.
                fight.useSkill("125");
                fight.useSkill("125", 1);
            },
        .expect =
            [](Fight& fight) {
                // The party starts with one artifact and makes one twice, yet ends with two and
                // not three: the second made one takes the place of the first.
                ASSERT_EQ(fight.state.getAfs().size(), 2u);
                const BikeFaceNode& face = *fight.layers().hud->getAfNodes().at(1);
                EXPECT_TRUE(
                    face.isVisible() && face.getAf() == fight.state.getAfs()[1] && face.getAf()->getIsGenerateAf());
                // Only the later buff is left, and it carries index 1 for the second user.
                ASSERT_EQ(fight.state.getBuffs().size(), 1u);
                EXPECT_EQ(fight.state.getBuffs()[0]->getUseGenerateAfUnitIndex(), 1);
            },
        .run = withParty({ "2077", "2078", "1", "2", "3" }),
        .pictureTimes = { 2.5f, 3.1f, 3.75f, 4 } },
    { .name = "ArtifactWithoutAFace",
        .queue = [](Fight& fight) { fight.useSkill("125"); },
        .expect = [](Fight& fight) { EXPECT_TRUE(fight.state.getAfs().size() == 4 && fight.state.isGeneratingAf()); },
        .run = withParty({ "2077" }, { "1", "2", "3" }) },
    { .name = "Transformation",
        .queue =
            [](Fight& fight) {
                // A gauge value set on the old form, which must be found again on the new one.
                fight.unit()->setActionGaugeValue(7);
                fight.queue().pushTransformationAction(fight.unit());
            },
        .expect =
            [](Fight& fight) {
                expectForm(fight, 0, "22");
                EXPECT_EQ(fight.unit()->getActionGaugeValue(), 7);
                EXPECT_EQ(fight.state.getSoulGaugeState(), SoulGaugeState::TRANSFORMED);
                EXPECT_EQ(fight.state.getTransformationSecond(), 30);
                EXPECT_EQ(fight.state.getTransformedUnitIndex(), 0);
                EXPECT_TRUE(fight.state.getInvincible()); // by its skill
            },
        .run = withParty({ "21", "1" }),
        .pictureTimes = { 2.6f, 3.1f, 3.5f, 3.8f, 4.2f, 4.6f } },
    { .name = "TransformationEnds",
        .queue =
            [](Fight& fight) {
                // The transformed unit is put straight into the party, so the case starts from the
                // form that is to end without playing the transformation first.
                fight.state.replaceUnit(fight.state.getAfterTransformationUnits().at(0));
                fight.queue().pushFinishTransformationAction(fight.unit(4));
            },
        .expect =
            [](Fight& fight) {
                expectForm(fight, 4, "21");
                // An index of -1 means that nobody is transformed.
                EXPECT_EQ(fight.state.getTransformedUnitIndex(), -1);
            },
        .pictureTimes = { 0.6f, 0.95f, 1.3f } },
    { .name = "ModeChangeStay",
        .queue =
            [](Fight& fight) {
                // With 6999 the HP that is carried over does not come out whole. The expected 9999
                // tells rounding up from cutting off, which would give 9998.
                fight.enemy()->setHp(6999);
                changeMode(fight, "7501");
            },
        .expect = [](Fight& fight) { expectEnemy(fight, "9", 9999); }, // 9998.6, rounded up
        .run = { .enemy = "7501" },
        .pictureTimes = { 1.6f, 2.1f, 2.6f, 3.2f } },
    { .name = "ModeChangeSwitch",
        .queue = [](Fight& fight) { changeMode(fight, "28"); },
        .expect = [](Fight& fight) { expectEnemy(fight, "28", fight.enemy()->getMaxHp()); },
        .run = { .enemy = "27" },
        .pictureTimes = { 1.7f, 2.35f, 2.8f, 3.3f } },
    { .name = "ModeChangeIntoItself",
        .queue =
            [](Fight& fight) {
                // The enemy keeps its own master here, so its HP has to pass through the change
                // untouched.
                fight.enemy()->setHp(50000);
                changeMode(fight, "9");
            },
        .expect = [](Fight& fight) { expectEnemy(fight, Fight::STURDY_ENEMY, 50000); },
        .pictureTimes = { 1.3f, 2.2f, 2.9f, 3.4f } },
};

}

// The mark of a phase change stays on the action here, unlike in changeMode. The enemy that
// follows therefore starts at its full HP instead of taking over the 0 of the one before, and the
// phase number goes up to 1.
TEST(SetPiece, ABossEntersItsNextPhaseWithFullHp)
{
    Fight fight;
    ASSERT_TRUE(fight.begin({ .enemy = "11", .hasHpPhases = true }));
    fight.enemy()->setHp(0);
    fight.queue().pushEnemyChangeHpPhase(fight.enemy(), "9");
    ASSERT_TRUE(fight.rider.rideUntil([&] { return fight.state.getModeChangeCount() == 1; }, 30));
    EXPECT_EQ(fight.state.getPhaseNum(), 1);
    EXPECT_EQ(fight.enemy()->getEnemyMasterId(), "12");
    EXPECT_EQ(fight.enemy()->getHp(), fight.enemy()->getMaxHp());
}

// A barrage lands many hits but must be reported as one. The queue of requests holds a single
// entry, whose damage is the whole total.
TEST(SetPiece, TheRoomHearsOfABarrageOnceWithItsTotal)
{
    Fight fight;
    ASSERT_TRUE(fight.begin({ .enemy = Fight::STURDY_ENEMY, .isRaid = true }));
    fight.useSkill("109", 1);
    ASSERT_TRUE(fight.playActions());
    ASSERT_EQ(fight.state.getSentDamageRequestQueue().size(), 1u);
    EXPECT_EQ(fight.state.getSentDamageRequestQueue().front()->damage, fight.state.getTotalDamage());
}

TEST(SetPiece, ATransformationThatIsCutShortGivesTheMusicAndTheLeaderBack)
{
    Fight fight;
    ASSERT_TRUE(fight.begin(withParty({ "21", "1" })));
    const BattleLayers& layers = fight.layers();
    // The volume is compared with a margin of 0.01, since it is a float that moves gradually.
    const auto isMusicAt = [&](float volume) {
        return std::abs(BgmEngine::getInstance()->getVolume() - volume) < 0.01f;
    };
    // The music has to be at full volume first. Otherwise a volume of 0.2 might be met on its way
    // up, and not because the transformation lowered it.
    ASSERT_TRUE(fight.rider.rideUntil([&] { return isMusicAt(1); }, 10));

    auto renderer = createBattleAnimRenderer(fight.battleToken,
        { .action = BikeBattleAction::createUnitTransformation(fight.unit()),
            .unitLayer = layers.unit,
            .unitEffectLayer = layers.unitEffect,
            .actionLayer = layers.action,
            .hudLayer = layers.hud });
    // The condition itself drives the renderer, by a sixtieth of a second per call. If the step
    // ends before the music has sunk to 0.2, the condition stays false and the test fails when the
    // 10 seconds are over.
    ASSERT_TRUE(fight.rider.rideUntil(
        [&] { return renderer->updateScreen(1 / 60.f, BattleAnimState::SUBJECT) && isMusicAt(0.2f); }, 10));
    // Letting go of the renderer here is the cut. From now on only the ride goes on, and within a
    // second the volume must be back, with the effects gone and the unit still in its first form.
    renderer = nullptr;

    EXPECT_TRUE(fight.rider.rideUntil([&] { return isMusicAt(1); }, 1));
    EXPECT_TRUE(layers.unitEffect->getChildren().empty());
    expectForm(fight, 0, "21");
}
