/*
 * Runs the battle HUD and its effect layer on a stage with a battle state behind them. A test
 * changes the state or calls the HUD, lets time pass with step or wait, and then reads texts, bars
 * and animation labels. Parts are found by their tags and animations by the movies in them. open()
 * does for most tests; those that must prepare the state before the HUD exists call startRun and
 * showHud themselves. HudPictures saves whole views on two display sizes.
 */
#include "tests/support/HudStage.h"

#include "game/assets/BikeAssetFeature.h"
#include "game/assets/assetPath.h"
#include "game/base/NumberUtil.h"
#include "game/battle/hud/BikeHudEffectDamageLabel.h"
#include "game/battle/hud/BikeTutorialLayer.h"
#include "game/battle/hud/SoulGaugeNode.h"
#include "game/battle/hud/buffs/BikeBuffNode.h"
#include "game/battle/hud/faces/SkillMarks.h"
#include "game/battle/hud/faces/skillStates.h"
#include "game/battle/rules/BikeScore.h"
#include "game/battle/rules/buffs/BikeFieldBuff.h"
#include "game/battle/rules/buffs/BikeSkillLockBuff.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/master/skills/SkillMaster.h"
#include "game/master/tutorial/TutorialEventMaster.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/Ears.h"
#include "tests/support/Masters.h"

#include <sanitizer/allocator_interface.h>

using namespace engine;
using namespace korvan;
using support::HudStage;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

enum Tag { CHAIN = 1, ENEMY_NAME = 4, SCORE = 9, HP_TEXT = 19, HP_BAR = 22, ENEMY_BAR = 24, LIMIT_BAR = 265 };
using Component = SkillComponentType;

// Walks the whole subtree and keeps the animations that contain the movie, in the order of the
// walk. Nodes of another type and animations without that movie are passed over.
std::vector<QAVNode*> findAnimations(Node& top, std::string_view movie)
{
    std::vector<QAVNode*> found;
    top.forEachInSubtree([&](Node& node) {
        if (auto* animation = dynamic_cast<QAVNode*>(&node); animation && animation->findMovie(movie))
            found.push_back(animation);
    });
    return found;
}

// Reads the first match only. When there is none it answers "(none)", so a test can also expect
// that an animation isn't there.
std::string labelOf(Node& top, std::string_view movie)
{
    const auto found = findAnimations(top, movie);
    return found.empty() ? "(none)" : std::string(found.front()->findMovie(movie)->GetLabel());
}

class Hud : public testing::Test, public HudStage {
protected:
    // Looks the child up anew on each call, since the buff in a slot changes. The slot must
    // already have a child, and a child of another type throws std::bad_cast.
    BikeBuffNode& icon(int slotTag)
    {
        return dynamic_cast<BikeBuffNode&>(*childOfPanel(slotTag)->getChildren().front());
    }

    // Some tags belong to the HUD itself and others to the panel 216, so both are tried in that
    // order.
    Node* childOfPanel(int tag) { return part(tag) ? part(tag) : part(216)->getChildByTag(tag); }

    // Damage labels are siblings of the chain's number, so its parent's children are the ones to
    // count.
    int countLabels()
    {
        return static_cast<int>(std::ranges::count_if(part(CHAIN)->getParent()->getChildren(),
            [](auto& child) { return dynamic_cast<BikeHudEffectDamageLabel*>(child.get()) != nullptr; }));
    }
};

// Global because the allocator's hook can't capture anything, and per thread so that work on other
// threads doesn't count. Without the address sanitizer the only test that uses it isn't built.
[[maybe_unused]] thread_local int allocations = 0;

}

TEST_F(Hud, RollsTheHpDownWithStreaksAndWarnsBelowHalf)
{
    open({});
    const int max = state.getMaxHp();
    EXPECT_EQ(textOf(HP_TEXT), fmt::format("{0}/{0}", max));
    EXPECT_FALSE(hud->isShowingDanger());

    // From here on the shown HP stays put until setRequiredUpdateHp lets it go, however far the
    // state has moved on.
    hud->setImmediateUpdateHp(false);
    state.setHp(static_cast<float>(max / 4));
    step();
    EXPECT_EQ(hud->getCurrentHp(), max) << "It waits for the renderer";

    hud->setRequiredUpdateHp(true);
    wait(0.25f);
    EXPECT_EQ(findAnimations(*hud, "shards").size(), 5u);
    // Half way through the roll the text stands midway between the full HP and a quarter: (1 +
    // 1/4) / 2 = 5/8. With a maximum of 4000 that is about 2500, give or take 200.
    EXPECT_NEAR(std::stoi(textOf(HP_TEXT)), max * 5 / 8, max / 20);
    wait(0.5f);
    EXPECT_EQ(textOf(HP_TEXT), fmt::format("{}/{}", max / 4, max));
    EXPECT_NEAR(part<ProgressBarNode>(HP_BAR)->getCurrentValue(), 25, 0.1);
    EXPECT_TRUE(hud->isShowingDanger());
    EXPECT_TRUE(findAnimations(*hud, "shards").empty());

    state.setHp(static_cast<float>(max));
    hud->setRequiredUpdateHp(true);
    stepHud(0.6f); // as long as the first step of a ride on a wide display
    // A single step longer than the whole roll must land on the maximum and not beyond it.
    EXPECT_EQ(textOf(HP_TEXT), fmt::format("{0}/{0}", max));
    EXPECT_EQ(part<ProgressBarNode>(HP_BAR)->getCurrentValue(), 100);
}

TEST_F(Hud, ALimitOfTheMaximumPushesTheHpBarBack)
{
    open({});
    const auto curse = BikeBuff::createBikeBuffByEnemy(EnemySkillMaster::get("25"), state.getCurrentEnemy());
    state.addBuff(curse);
    // Adding the buff is not enough; the lowered maximum is worked out in this separate call.
    state.updateLimitedMaxHp(curse);
    ASSERT_LT(state.getLimitedMaxHp(), state.getMaxHp());
    wait(1.2f);
    // The HP was full, so it is cut to the new limit and both numbers are the same.
    EXPECT_EQ(textOf(HP_TEXT), fmt::format("{0}/{0}", state.getLimitedMaxHp()));
    // The two bars share one track: a limit of 60% would give 60 for the HP and 40 for the part
    // pushed back.
    EXPECT_NEAR(
        part<ProgressBarNode>(HP_BAR)->getCurrentValue() + part<ProgressBarNode>(LIMIT_BAR)->getCurrentValue(), 100, 1);
    EXPECT_FALSE(part<ProgressBarNode>(HP_BAR)->getForceForegroundProgress());
    EXPECT_FALSE(icon(34).getLook());
}

TEST_F(Hud, ATapOnAFaceQueuesItsSkillOnceAndNeverReachesTheRoad)
{
    open({});
    const auto unit = state.getUnits()[0];
    const Point face = hud->getFaceNodeCenterPosition(0);
    int taught = 0;
    hud->setSkillTutorialMode([&] { ++taught; });
    tap(face);
    EXPECT_FALSE(state.existsSameUnitAction(unit)) << "It is still charging";

    // The face turns ready only with the step that follows, not with the change of the wait
    // itself.
    unit->setSkillWait(0);
    step();
    EXPECT_EQ(unit->getSkillState(), SkillState::READY);
    tap(face);
    EXPECT_TRUE(state.existsSameUnitAction(unit));
    EXPECT_NE(unit->getSkillState(), SkillState::READY);
    tap(face);
    // Neither the early tap nor the repeated one may count; only the tap that queued the skill
    // does.
    EXPECT_EQ(taught, 1);
    EXPECT_EQ(touchesOnTheRoad, 0);

    // In this mode the faces of the units let a tap through to the road, while those of the
    // artifacts still take it. The count therefore rises to 1 and stays there.
    hud->setTutorialMode();
    tap(face);
    EXPECT_EQ(touchesOnTheRoad, 1);
    tap(hud->getAfNodes()[0]);
    EXPECT_TRUE(state.existsSameAfAction(state.getAfs()[0]));
    EXPECT_EQ(touchesOnTheRoad, 1);
}

TEST_F(Hud, AProhibitedSkillIsLockedOnItsFace)
{
    open({});
    const auto unit = state.getUnits()[0];
    unit->setSkillWait(0);
    step();
    EXPECT_EQ(unit->getSkillState(), SkillState::READY);

    // The doubled braces are fmt's way of writing single ones in the JSON.
    support::Masters::put("skill_prohibition",
        fmt::format(R"([{{ "id": "storm", "prohibited_skills": ["{}"] }}])", unit->getSkill()->getID()));
    state.addProhibitedSkillByType("storm");
    step();
    // The wait is already 0, so the lock alone keeps the tap below from queuing the skill.
    EXPECT_EQ(findSkillLockCount(*unit), SkillLockMarks::ENDLESS);
    savePicture("hud-prohibited-skill");
    tap(hud->getFaceNodeCenterPosition(0));
    EXPECT_FALSE(state.existsSameUnitAction(unit));
}

TEST_F(Hud, AFullGaugeTurnsATapIntoATransformation)
{
    open({});
    int queued = 0;
    hud->setPushTransformationQueueCallback([&] { ++queued; });
    // 999.9 is cut down and not rounded, or the gauge would read full too early.
    hud->getSoulGaugeNode()->setValue(999.9f, 1000, 0);
    EXPECT_TRUE(shows("999/1000"));
    // The number doesn't make the face ready by itself; the gauge's state does.
    state.setSoulGaugeState(SoulGaugeState::READY);
    step();
    ASSERT_EQ(state.getUnits()[4]->getSkillState(), SkillState::TRANSFORMATION_READY);
    tap(hud->getFaceNodes()[4]);
    EXPECT_TRUE(state.existsSameUnitTransformationAction(state.getUnits()[4]));
    EXPECT_EQ(queued, 1);
}

TEST_F(Hud, TheMenuButtonPausesUntilItHasFadedOut)
{
    open({});
    int pauses = 0;
    hud->setPauseMenuCallback([&] { ++pauses; });
    tap({ 1098, 600 });
    EXPECT_EQ(touchesOnTheRoad, 0);
    hud->fadeOutMenuButton();
    wait(1.1f);
    // The same point as before: the button took the first tap, and the road gets this one because
    // the button is gone.
    tap({ 1098, 600 });
    EXPECT_EQ(pauses, 1);
    EXPECT_EQ(touchesOnTheRoad, 1);
}

TEST_F(Hud, IconsCloseUpAroundBuffsThatHaveNoneAndBlinkBeforeTheEnd)
{
    open({});
    // Kept in a variable because the test ages and removes this very buff later.
    const auto attack = makeBuff(Component::BUFF_ATTACK, 1.5f, 12);
    state.addBuff(makeBuff(EnemySkillType::CHAIN_LOCK));
    state.addBuff(makeBuff(Component::BUFF_SKILL_RECHARGE));
    state.addBuff(attack);
    state.addBuff(makeBuff(Component::BUFF_DAMAGE_CUT, 0.8f));
    wait(0.5f);
    // Slots fill from 34 downwards. The lock and the recharge take none, so the attack and the
    // damage cut stand side by side in 34 and 33, and 32 stays empty.
    EXPECT_EQ(icon(34).getLook()->getRatioText(), "*1.5");
    // A cut is shown as what it takes away: a factor of 0.8 reads 20%.
    EXPECT_EQ(icon(33).getLook()->getRatioText(), "20%");
    EXPECT_FALSE(icon(32).getLook());
    EXPECT_TRUE(part(12)->isVisible()) << "The chain's lock";
    const Node& content = *icon(34).getChildren().front();
    EXPECT_EQ(content.getOpacity(), 255);

    // Brings the buff near enough to its end for the icon to blink; the wait is timed to catch it
    // almost dark.
    attack->update(3);
    wait(0.5f);
    EXPECT_LT(content.getOpacity(), 20);

    // 3 and 10 seconds are more than the 12 it was given, so it counts as expired.
    attack->update(10);
    state.removeBuffIfExpired(attack);
    step();
    // The first slot still plays its removal but already has the look of the damage cut, which has
    // moved up and left 33 empty.
    EXPECT_TRUE(icon(34).isRemoveing());
    EXPECT_EQ(icon(34).getLook()->getRatioText(), "20%");
    EXPECT_FALSE(icon(33).getLook());
}

TEST_F(Hud, TheEnemysBarsGoThreeSecondsAfterItsDeath)
{
    open({});
    EXPECT_EQ(textOf(ENEMY_NAME), state.getCurrentEnemy()->getName());
    state.getCurrentEnemy()->setHp(0);
    // 2.9 seconds are just short of the three and the next 0.2 just past them, so the test pins
    // the delay from both sides.
    wait(2.9f);
    EXPECT_EQ(part<ProgressBarNode>(ENEMY_BAR)->getCurrentValue(), 0);
    EXPECT_TRUE(hud->isShowingEnemyBars());
    wait(0.2f);
    EXPECT_FALSE(hud->isShowingEnemyBars());
    // Asking for the bars must not bring them back for a dead enemy.
    hud->showEnemyBars();
    EXPECT_FALSE(hud->isShowingEnemyBars());
}

TEST_F(Hud, DamageShortensTheBarOfThePhaseAndLeavesThoseUnderIt)
{
    open({ .enemy = "11", .hasHpPhases = true });
    ASSERT_EQ(state.getPhaseNum(), 2);
    EXPECT_TRUE(part(303)->isVisible());
    EXPECT_FALSE(part(301)->isVisible() || part(289)->isVisible()) << "There is no third phase";
    // Half of the current phase's HP: its own bar drops to 50, and the one for the phase below it
    // stays full.
    state.getCurrentEnemy()->setHp(state.getCurrentEnemy()->getMaxHp() / 2);
    wait(0.6f);
    EXPECT_NEAR(part<ProgressBarNode>(290)->getCurrentValue(), 50, 1);
    EXPECT_EQ(part<ProgressBarNode>(ENEMY_BAR)->getCurrentValue(), 100);
    EXPECT_EQ(textOf(284), fmt::format("{}%", state.getEnemyPhaseTotalHpScale()));
}

TEST_F(Hud, ADuelsGhostBarFollowsTheOpponentsLapAndSurvivesAnEmptyOne)
{
    constexpr int GHOST_BAR = 100;
    startRun({});
    // A reference to the state's own list, so the later assignments reach the HUD without a
    // setter.
    auto& laps = const_cast<std::vector<int>&>(state.getDeathPartyLapTimes()); // as a duel would have loaded them
    // Needed before the HUD is built, because the lap makes it put up the ghost's bar in place of
    // the enemy's.
    laps = { 40 };
    showHud();
    EXPECT_FALSE(part(ENEMY_BAR));
    state.setRecordingTime(true);
    state.setTotalPlayTime(10);
    hud->showEnemyBars();
    // The opponent took 40 seconds. After 10 of them (40 - 10) / 40 = 75% is left, and after 20 it
    // is 50%.
    EXPECT_NEAR(part<ProgressBarNode>(GHOST_BAR)->getCurrentValue(), 75, 0.1) << "it doesn't fill up before one's eyes";
    state.setTotalPlayTime(20);
    step();
    EXPECT_NEAR(hud->getCurrentGhostEnemyHpScale(), 50, 0.1);
    // A lap of 0 gives nothing to divide by, so the last value has to stay.
    laps = { 0 };
    step();
    EXPECT_NEAR(hud->getCurrentGhostEnemyHpScale(), 50, 0.1);
}

TEST_F(Hud, AFarEnemyShowsItsDistance)
{
    open({ .enemy = "10" });
    const auto enemy = state.getCurrentEnemy();
    enemy->setDistance(12.7f);
    const auto expectDistance = [&] {
        // The digit behind the point is asked of the HUD and not taken to be the 7 of 12.7; only
        // the whole metres are fixed.
        EXPECT_EQ(textOf(ENEMY_NAME), fmt::format("{}/12.{}m", enemy->getName(), hud->getEnemyDistanceDigit()));
    };
    step();
    expectDistance();
    hud->showEnemyBars();
    expectDistance(); // at once, or its name would jump aside
    enemy->setDistance(0);
    step();
    EXPECT_EQ(textOf(ENEMY_NAME), enemy->getName());
}

TEST_F(Hud, AShorterComboKeepsNoOldDigit)
{
    open({});
    const auto digits = [this](int count) {
        hud->playCombo(count);
        std::string text;
        // Reads from the hundreds down to the ones and leaves out places that aren't shown. The
        // digit is the last character of a label such as `num_7`.
        for (int place : { 3, 2, 1 }) {
            if (labelOf(*hud, fmt::format("comboNumber_{}", place)) == "show")
                text += labelOf(*hud, fmt::format("comboCount_{}", place)).back();
        }
        return text;
    };
    // The order matters: 1 after 101 proves that the tens and hundreds are hidden again. 1200
    // doesn't fit in three places and stops at 999.
    for (auto [count, text] : { std::pair(9, "9"), { 10, "10" }, { 101, "101" }, { 1, "1" }, { 1200, "999" } })
        EXPECT_EQ(digits(count), text);
}

TEST_F(Hud, TheChainCheersWithItsBonusAndBlinksAfterAFall)
{
    open({});
    state.setChain(62);
    step();
    EXPECT_EQ(textOf(CHAIN), "62");
    EXPECT_EQ(labelOf(*effects, "countAtk"), "digit3");
    // The tens come first, so the two labels read as a bonus of 24.
    EXPECT_EQ(labelOf(*effects, "atkCount_2") + labelOf(*effects, "atkCount_1"), "num_2num_4");

    state.setChain(50);
    step(2);
    // Two steps after the fall the number is in the dark half of its blink, and half a second
    // later it is back for good.
    EXPECT_FALSE(part(CHAIN)->isVisible());
    wait(0.5f);
    EXPECT_TRUE(part(CHAIN)->isVisible());
}

TEST_F(Hud, TheCameraTakesAHealAlongButNotTheChainsCheer)
{
    open({});
    state.setChain(3);
    effects->playRecoverLabel({ 800, 300 }, 640);
    step();
    const Node& cheer = *findAnimations(*effects, "countAtk").front();
    const Point cheered = centerOf(cheer);
    const Point healed = centerOf(*findText("640"));

    effects->setScale(2);
    // Stands in for the camera, which zooms and moves the whole effect layer. The cheer must make
    // up for that and stay in place, while the healing label goes along with the world.
    effects->setPosition(effects->getPosition() - Point(400, 100));
    step();
    EXPECT_LT(centerOf(cheer).distanceTo(cheered), 0.1f);
    EXPECT_GT(centerOf(*findText("640")).distanceTo(healed), 10);
}

TEST_F(Hud, GainsWaitTheirTurnAndThenCountTheScoreUp)
{
    open({ .isRanking = true });
    ASSERT_TRUE(state.getBikeScore());
    const std::string before = textOf(SCORE);
    for (int gain = 0; gain < 3; ++gain)
        state.dealsDamageToEnemy(20, false, 0);
    // The state has the new score at once; only the text lags behind it.
    const std::string after = NumberUtil::getNumberStringWithCommas(state.getBikeScore()->getRawScore());
    ASSERT_NE(before, after);
    // While the gains are still on show as "+" the old score must stand. It counts up after they
    // have had their turn.
    wait(0.9f);
    EXPECT_EQ(textOf(SCORE), before);
    EXPECT_TRUE(shows("+"));
    savePicture("hud-score");
    wait(6);
    EXPECT_EQ(textOf(SCORE), after);
    EXPECT_FALSE(shows("+"));
}

TEST_F(Hud, EveryKindOfLabelGoesByItselfAndLeavesNothing)
{
    open({});
    const DamageLabelArgs hits[] = {
        { .damage = 0 },
        { .damage = 1234, .type = DamageLabelArgs::DamageType::WEAK_POINT, .isCritical = true, .isSkill = true },
        { .damage = 77, .leadTime = 2, .rate = 50, .isShield = true },
        { .damage = 99999, .isCritical = true, .isInstant = true },
        { .damage = 500, .isBarrageTotal = true },
        { .isMiss = true, .isBarrageTotal = true },
        { .isBlock = true },
        { .isDodge = true },
    };
    // Taken before the first label, so the count at the end also catches children that a label
    // left behind.
    const int nodes = Node::getLiveCount();
    for (const DamageLabelArgs& each : hits)
        hit(each);
    wait(0.15f);
    // All eight exist at this point, even the one with a lead time. None has gone yet.
    EXPECT_EQ(countLabels(), std::ssize(hits));
    EXPECT_TRUE(shows("D-50%"));
    wait(2.5f);
    EXPECT_EQ(Node::getLiveCount(), nodes);
}

TEST_F(Hud, DigitsStandCentredAndMayWaitToBeHidden)
{
    open({});
    hit({ .damage = 907, .type = DamageLabelArgs::DamageType::WEAK_POINT, .autoFade = false });
    wait(3);
    std::vector<std::string> digits;
    for (QAVNode* digit : findAnimations(*hud, "Digit"))
        digits.push_back(fmt::format("{} {}", digit->findMovie("NumColored")->GetLabel(), digit->getPositionX()));
    // 907 and the closing mark make four glyphs, 40 apart. Centred on 0 the first stands at -(4 -
    // 1) * 40 / 2 = -60.
    EXPECT_THAT(digits, ElementsAre("num_9 -60", "num_0 -20", "num_7 20", "num_ex 60"));
    // With autoFade off the label has outlasted the 3 seconds and goes only on this call.
    effects->hideDamageLabel();
    wait(0.4f);
    EXPECT_EQ(countLabels(), 0);
}

TEST_F(Hud, WhoeverWaitsForAMissingAnimationHearsOfItsEnd)
{
    allowInLog("NOT FOUND");
    open({});
    std::vector<std::string> heard;
    // The file doesn't exist, but whoever waits for "fire" and "end" must still get both, or the
    // battle would hang on them.
    effects->playOverlayEffect(
        {}, "no/such.qav", false, { "fire", "end" }, [&](auto event) { heard.push_back(event); });
    // Asked for second and yet heard first: the missing overlay reports its events later, not from
    // within the call.
    hud->playFailedSkillEffectAf(2, [&] { heard.push_back("no face"); });
    step();
    hud->playFailedSkillEffect(0, [&] { heard.push_back("canceled"); });
    wait(1);
    EXPECT_THAT(heard, ElementsAre("no face", "fire", "end", "canceled"));
}

TEST_F(Hud, CoinsComeASecondAfterTheBurstAndTheSoulAfterThem)
{
    open({});
    state.setSc1(400);
    effects->playEnemyDeadEffect({ 880, 200 }, 5, true, 35);
    wait(0.25f);
    savePicture("hud-defeat");
    wait(1.5f);
    // Not quite two seconds after the defeat the coins must still be waiting for the burst.
    EXPECT_FALSE(effects->isPlayingGetQav());
    wait(0.5f);
    // The count begins at the 400 already owned and then takes in the 35 of this enemy, which
    // makes 435.
    EXPECT_TRUE(shows("400"));
    wait(0.5f);
    EXPECT_TRUE(shows("435"));
    // The soul must not start as long as the coins are being counted.
    EXPECT_EQ(labelOf(*effects, "soul"), "(none)");
    effects->playGotTreasureBox({ 500, 300 });
    wait(1.35f);
    EXPECT_EQ(labelOf(*effects, "soul"), "rare4");
    savePicture("hud-pick-ups");
    wait(3);
    EXPECT_FALSE(effects->isPlayingGetQav());
}

TEST_F(Hud, TheLastSecondsRingAndWhitenAtAnyFrameRate)
{
    support::Ears ears(*this);
    startRun({ .timeLimit = 90 });
    // 85 of 90 seconds are used up before the HUD is built, so its first text already reads five
    // seconds.
    state.setTotalPlayLimitTime(85);
    showHud();
    EXPECT_EQ(textOf(15), "00:05.");
    effects->playCountDown();
    EXPECT_EQ(labelOf(*effects, "second1"), "num_5") << "before its first step";
    wait(2.5f);
    EXPECT_THAT(ears.hear(), HasSubstr("tinnitus"));
    // The wait moves the animations on but not the battle's clock, so the digit stays.
    EXPECT_EQ(labelOf(*effects, "second1"), "num_5");
    savePicture("hud-count-down");

    // The tint has no tag and is recognised by its doubled scale.
    Node* tint = findFront([](Node& node) { return node.getScale() == 2; }, effects);
    EXPECT_EQ(tint->getOpacity(), 38);
    state.setTotalPlayLimitTime(90);
    // 240 frames of 1/240 make one second, in which the opacity grows by 100, from 38 to 138. Each
    // frame adds only about 0.4, which would be lost if it were rounded to a whole number every
    // time.
    for (int frame = 0; frame < 240; ++frame)
        effects->updateCountDown(1.f / 240);
    EXPECT_NEAR(tint->getOpacity(), 138, 1);
    effects->playTurnOffMonitorEffect();
    EXPECT_EQ(tint->getColor(), Color::BLACK);
}

TEST_F(Hud, LightweightModeMakesNoDecoration)
{
    // Set before the HUD is built.
    UserSettings::setIsBattleLightweightMode(true);
    open({});
    const int nodes = Node::getLiveCount();
    // 0.6 stays above the half at which the warning begins, so only the streaks could add nodes
    // here.
    state.setHp(state.getHp() * 0.6f);
    effects->playGotEnergy(hud, { 500, 300 }, Element::FIRE);
    hud->moveUpFace(0);
    wait(0.35f);
    EXPECT_EQ(Node::getLiveCount(), nodes);
}

#if __has_feature(address_sanitizer) // which does the counting
TEST_F(Hud, AllocatesNothingAtRest)
{
    open({ .timeLimit = 30 });
    addManyBuffs();
    state.getUnits()[0]->setSkillWait(0);
    // Gives the opening animations and the new icons time to settle, as they may allocate.
    wait(1);
    __sanitizer_install_malloc_and_free_hooks([](const volatile void*, size_t) { ++allocations; }, [](auto*) {});
    for (int frame = 0; frame < 60; ++frame)
        stepHud(1.f / 60);
    EXPECT_EQ(allocations, 0);
}
#endif

TEST_F(Hud, AllTheFilesThatItNamesExist)
{
    BikeAssetFeature features;
    // Counts up to GENERATE_AF, so a feature placed after it in the enumeration would not be
    // covered.
    for (int feature = 0; feature <= BikeAssetFeature::GENERATE_AF; ++feature)
        features.enableFeature(BikeAssetFeature::Feature(feature));
    AssetNames names;
    BikeHudLayer::getRequiredAssets(names);
    BikeHudLayer::getRequiredContentAssets(names, features);
    BikeHudEffectLayer::getRequiredAssets(names);
    BikeHudEffectLayer::getRequiredContentAssets(names, features);
    BikeTutorialLayer::getRequiredAssets(names);
    // assetPath answers with an empty string for a file that it can't find.
    for (const std::string& name : names)
        EXPECT_NE(assetPath(token(), name), "") << name;
}

class HudPictures : public testing::TestWithParam<Size>, public HudStage {
protected:
    HudPictures()
        : HudStage(GetParam())
    {
    }
};

INSTANTIATE_TEST_SUITE_P(Displays, HudPictures, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY));

TEST_P(HudPictures, SoloAndWithEverythingAtOnce)
{
    open({ .artifacts = { "1", "3" }, .timeLimit = 200, .isRanking = true });
    state.setChain(12);
    state.getUnits()[1]->setSkillWait(0);
    state.getCurrentEnemy()->setHp(state.getCurrentEnemy()->getMaxHp() * 2 / 3);
    hud->getSoulGaugeNode()->setValue(620, 1000, 0);
    // Gives each face a different gauge, from 10 for the first unit in steps of 15.
    for (const auto& unit : state.getUnits())
        unit->setActionGaugeValue(static_cast<float>(15 * unit->getIndex() + 10));
    hud->playCombo(27);
    hud->moveUpFace(0);
    hit({ .position = { 860, 330 },
        .damage = 12840,
        .type = DamageLabelArgs::DamageType::WEAK_POINT,
        .isCritical = true });
    hit({ .position = { 240, 300 }, .damage = 315 });
    effects->playGotEnergy(hud, { 500, 300 }, Element::RAINBOW);
    wait(0.5f);
    savePicture("hud-solo");

    // Lets the labels of the first picture go before the crowded one is set up.
    wait(2);
    addManyBuffs();
    state.setChain(100);
    state.setHp(state.getHp() / 3);
    state.setSoulGaugeState(SoulGaugeState::READY);
    const auto enemy = state.getCurrentEnemy();
    state.addBuff(BikeSkillLockBuff::createBikeBuffByEnemy(EnemySkillMaster::get("23"), enemy));
    state.addFieldBuff(BikeFieldBuff::create(EnemySkillMaster::get("27")));
    hud->playBarrageCount(18);
    hit({ .position = { 850, 300 }, .damage = 48210, .rate = 60, .isSkill = true });
    hit({ .position = { 240, 330 }, .isBlock = true });
    hit({ .position = { 560, 380 }, .isMiss = true });
    hit({ .position = { 560, 300 }, .isDodge = true });
    effects->playRecoverLabel({ 560, 220 }, 640);
    wait(0.5f);
    savePicture("hud-buffs");
}

TEST_P(HudPictures, ATutorialPointsAtAFace)
{
    open({});
    // The event must be in the masters before the layer looks it up by its id.
    support::Masters::put("tutorial_event", R"([{"id": "77", "trigger": "skill", "message": "Tap the face!"}])");
    const auto layer =
        add(BikeTutorialLayer::create(token(), TutorialEventMaster::get("77"), hud->getFaceNodeCenterPosition(1)));
    wait(0.3f);
    // The message stays in the middle of the screen, wherever the pointer goes. The layer's first
    // child is the pointer, and it must sit exactly on the second face.
    EXPECT_EQ(centerOf(*findText("Tap the face!")), visibleSize().center());
    EXPECT_EQ(centerOf(*layer->getChildren().front()), centerOf(*hud->getFaceNodes()[1]));
    savePicture("hud-tutorial");
}
