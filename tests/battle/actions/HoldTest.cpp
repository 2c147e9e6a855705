// The pause menu and a slow field hold everything that moves, in the middle of any action.
#include "engine/graphics/Image.h"
#include "game/battle/hud/BikePauseMenuLayer.h"
#include "game/battle/rules/buffs/BikeFieldBuff.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "tests/battle/actions/enemyTurn.h"
#include "tests/support/Masters.h"

#include <cstring>

using namespace actionCases;
using namespace korvan;

namespace {

// Long steps keep the tests short. Times given in seconds should be multiples of it, since runFor
// can only run whole frames.
constexpr float COARSE_FRAME = 0.1f;

struct Moment {
    const char* name;
    std::function<void(Fight&)> queue;
    float seconds; // into the action
};

// The two fields come first, so that they lie behind all that follows. There is no barrage: the bursts behind its
// labels play out by themselves.
const Moment MOMENTS[] = {
    { "Overlay", [](Fight& fight) { queueEnemySkill(fight, "27"); }, 2.1f },
    { "CutIn", [](Fight& fight) { fight.useSkill("123", 3); }, 0.9f },
    { "Bullet", [](Fight& fight) { fight.attack(1); }, 0.4f },
    { "Jump", [](Fight& fight) { fight.useSkill("106"); }, 4.4f },
    { "Transformation", [](Fight& fight) { fight.queue().pushTransformationAction(fight.unit(4)); }, 3.5f },
    { "EnemyHit", [](Fight& fight) { queueEnemySkill(fight, "1"); }, 1.3f },
    { "Beam", [](Fight& fight) { queueEnemySkill(fight, "30"); }, 3.5f },
};

void runFor(Fight& fight, float seconds)
{
    // Stopping at half a frame absorbs the rounding of repeated subtraction: 0.7 gives seven
    // frames, where a comparison with 0 could add an eighth for a tiny rest.
    for (; seconds > COARSE_FRAME / 2; seconds -= COARSE_FRAME)
        fight.runFrame(COARSE_FRAME);
}

// The number of frames that it takes.
int finishActions(Fight& fight)
{
    int frames = 0;
    // Between two actions none may be running while the next already waits, so both are asked.
    // After 600 frames, a minute of battle time, it gives up, and holdEachMoment fails on that
    // number.
    for (; frames < 600 && (fight.scene().getCurrentAction() || fight.queue().getNextPlayableAction()); ++frames)
        fight.runFrame(COARSE_FRAME);
    // An enemy's turn leaves it a short wait. The long one keeps it from acting by itself during
    // the next moment.
    fight.enemy()->setWait(900);
    return frames;
}

void expectStill(Fight& fight)
{
    const engine::Image before = fight.capture();
    runFor(fight, 0.7f);
    const engine::Image after = fight.capture();
    // The whole picture is compared in one go from its first row, which relies on the rows lying
    // in memory without gaps. A single differing byte fails the test.
    const size_t bytes = sizeof(engine::Rgba) * before.getWidth() * before.getHeight();
    EXPECT_EQ(std::memcmp(before.getRow(0), after.getRow(0), bytes), 0) << "something moves";
}

// One fight goes through all the moments, so what an earlier one leaves, such as a field, is still
// there in the later ones. `hold` must let the battle go on again before it returns, or
// finishActions runs into its limit.
void holdEachMoment(const std::function<void(Fight&)>& hold)
{
    Fight fight;
    ASSERT_TRUE(fight.begin({ .enemy = Fight::STURDY_ENEMY }));
    for (const Moment& moment : MOMENTS) {
        SCOPED_TRACE(moment.name);
        moment.queue(fight);
        runFor(fight, moment.seconds);
        // If the action were already over, the hold would prove nothing.
        ASSERT_TRUE(fight.scene().getCurrentAction());
        // A failed ASSERT only leaves the function it stands in, so the failure has to be picked
        // up here to end the loop too.
        ASSERT_NO_FATAL_FAILURE(hold(fight));
        ASSERT_LT(finishActions(fight), 600);
    }
}

void slowDownTo(Fight& fight, float rate)
{
    // The row is written before the buff is created from it, and each call replaces the rate of
    // the one before.
    support::Masters::put("enemy_skill",
        fmt::format(R"([{{ "id": "99004", "type": "field_slow", "period_type": "forever", "value": {} }}])", rate));
    fight.state.addFieldBuff(BikeFieldBuff::create(EnemySkillMaster::get("99004")));
}

}

TEST(Hold, NothingMovesBehindThePauseMenu)
{
    holdEachMoment([](Fight& fight) {
        fight.back();
        auto* menu = fight.findFront<BikePauseMenuLayer>();
        ASSERT_TRUE(menu);
        // Hidden, so that only the battle behind the menu is compared; shown again because its
        // button has to be tapped.
        menu->setVisible(false);
        expectStill(fight);
        menu->setVisible(true);
        ASSERT_TRUE(fight.tapText("Ride on"));
        // The battle may take up to 50 frames, or 5 seconds, to go on after the tap.
        for (int frame = 0; frame < 50 && fight.scene().isPaused(); ++frame)
            fight.runFrame(COARSE_FRAME);
        ASSERT_FALSE(fight.scene().isPaused());
    });
}

TEST(Hold, NothingMovesInAFieldThatSlowsAllToAStop)
{
    holdEachMoment([](Fight& fight) {
        slowDownTo(fight, 0);
        fight.step(); // the field's icon appears
        expectStill(fight);
        // Normal speed has to return, since at 0 the action would never finish.
        slowDownTo(fight, 1);
    });
}

TEST(Hold, AFieldOfHalfSpeedMakesAnActionLastTwiceAsLong)
{
    Fight fight;
    ASSERT_TRUE(fight.begin({ .enemy = Fight::STURDY_ENEMY }));
    const auto framesAt = [&](float rate) {
        slowDownTo(fight, rate);
        fight.useSkill("106");
        return finishActions(fight);
    };
    const int usual = framesAt(1);
    // The slack is a fifth of the usual length: 50 frames at full speed allow 90 to 110 at half
    // speed.
    EXPECT_NEAR(framesAt(0.5f), 2 * usual, usual / 5);
}
