/*
 * Starts a real run and lays the HUD and its effect layer over a plain road that stands in for the
 * battle scene. startRun must come first, since showHud draws what the run holds. From then on a
 * callback on the road steps both layers on each frame, and the test changes the run through state
 * or makes buffs for it from saved JSON.
 */
#include "tests/support/HudStage.h"

#include "engine/graphics/nodes/GradientLayer.h"
#include "game/battle/rules/BikeQuest.h"
#include "tests/support/Masters.h"

namespace support {

using namespace engine;
using namespace korvan;

namespace {

// Exactly one of component and skill is real, the other UNKNOWN. A unit's buff has unitIndex 0 and
// counts as a debuff from DEBUFF_POISON upwards; an enemy skill has -1 and is saved as a buff
// whatever its type.
std::shared_ptr<BikeBuff> loadBuff(SkillComponentType component, EnemySkillType skill, float value, float seconds)
{
    const bool isByUnit = skill == EnemySkillType::UNKNOWN;
    const JsonPtr saved = json::parse(fmt::format(R"({{"unitIndex": {}, "afIndex": -1, "playerNr": -1,
        "unitSkillComponentType": {}, "enemySkillType": {}, "value": {:f}, "expireType": 1, "expiration": {:f},
        "buffType": {}, "targetElementList": [0, 1, 2, 3, 4]}})",
        isByUnit ? 0 : -1, static_cast<int>(component), static_cast<int>(skill), value, seconds,
        static_cast<int>(
            isByUnit && component >= SkillComponentType::DEBUFF_POISON ? BuffType::DEBUFF : BuffType::BUFF)));
    return BikeBuff::createFromJson(saved.get());
}

}

void HudStage::startRun(const Run& run)
{
    // The seed is fixed before the run draws anything, so that each run repeats.
    state.fixRandomSeed(1);
    ASSERT_TRUE(state.initializeQuest(run.makeRecord(token()), false));
    // Only when the run has no enemy yet, so as not to move on past the first battle.
    if (!state.getCurrentEnemy())
        state.prepareNextBattle(false);
}

void HudStage::showHud()
{
    Node* road = add(GradientLayer::create({ 96, 150, 226, 255 }, { 240, 176, 160, 255 })).get();
    // Counts the touch and, as the count is then above 0, returns true each time.
    road->addListener({ .onBegan = [this](const Touch&) { return ++touchesOnTheRoad > 0; } });
    hud = add(BikeHudLayer::create(token(), "")).get();
    effects = add(BikeHudEffectLayer::create(token())).get();
    road->scheduleEveryFrame("hud", [this](float seconds) { stepHud(seconds); });
    hud->showEnemyBars();
    wait(0.6f);
}

void HudStage::stepHud(float seconds)
{
    // The HUD goes first, because the effect layer is handed it and should find it as of this
    // frame.
    hud->updateHudLayer(seconds);
    hud->updateRemotePlayerNode(seconds);
    effects->updateHudEffectLayer(hud, seconds);
}

std::shared_ptr<BikeBuff> HudStage::makeBuff(SkillComponentType type, float value, float seconds)
{
    return loadBuff(type, EnemySkillType::UNKNOWN, value, seconds);
}

std::shared_ptr<BikeBuff> HudStage::makeBuff(EnemySkillType type, float value, float seconds)
{
    return loadBuff(SkillComponentType::UNKNOWN, type, value, seconds);
}

// Gives the party and the enemy 14 buffs each, 9 + 1 + 4 and 9 + 5. It needs a current enemy, so
// startRun comes before it.
void HudStage::addManyBuffs()
{
    for (int type : { 3000, 3001, 3002, 3006, 3007, 3010, 3013, 3014, 3015 })
        state.addBuff(makeBuff(SkillComponentType(type)));
    state.addBuff(makeBuff(SkillComponentType::BUFF_DAMAGE_CUT, 0.25f));
    for (int type : { 4003, 4004, 8002, 8004 })
        state.addBuff(makeBuff(EnemySkillType(type), 0.5f));
    for (int type : { 4000, 4001, 4002, 4003, 4004, 4006, 4007, 4008, 4009 })
        state.getCurrentEnemy()->addBuff(makeBuff(SkillComponentType(type)));
    for (int type : { 8013, 8018, 8019, 8021, 8022 })
        state.getCurrentEnemy()->addBuff(makeBuff(EnemySkillType(type)));
}

}
