/*
 * Helpers for tests of battle actions: begin() starts a fight from a fixed run, with or without
 * its animations, and the others queue an action for a unit or make a buff. Actions are pushed
 * straight into the queue, so a test decides what happens and when.
 */
#include "tests/battle/actions/ActionCases.h"

#include "game/assets/AutoAsset.h"
#include "game/assets/assetPath.h"
#include "game/assets/list/Reader.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/stages/StageCatalogue.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/master/skills/SkillComponentMaster.h"
#include "tests/support/Masters.h"

namespace actionCases {

using namespace korvan;

namespace {

constexpr float LONG_WAIT = 900;

// Without its own the stage can't be built.
AssetToken grantAllButAnimations(const BikeQuest& quest)
{
    AssetNames names;
    StageCatalogue::getRequiredStageAssets(*quest.getQuestMaster(), names, *quest.getAssetFeature());
    addAssets(names, Resources::QAV::FeverBg, Resources::QAV::FeverBoostBg);
    // Asks for everything in the preload list except the animations, so that those are what is
    // missing.
    autoasset::Reader::fromFile("preload/asset_master.bin")->enumerateAllFiles([&](std::string_view name, const auto&) {
        if (!name.ends_with(".qav"))
            names.emplace(name);
    });
    return autoasset::AutoAsset::getInstance()->requestAssets(names, autoasset::Dispatcher::PRIORITY_SCREEN);
}

}

bool Fight::begin(const support::FixedRun& run, bool withAnimations)
{
    const auto record = run.makeRecord(battleToken);
    if (!withAnimations) {
        // Has to come before the two permissions below, which would excuse an animation that was
        // missing by mistake.
        EXPECT_EQ(log.count(".qav"), 0) << "an animation was missing before";
        allowInLog(".qav");
        allowInLog("The animation");
        record->preloadStageMasters();
        // Takes the place of the token that makeRecord was given.
        battleToken = grantAllButAnimations(*record);
    }
    if (!fight(record))
        return false;
    // Keeps the enemy's own turn far off while a test plays its actions.
    enemy()->setWait(LONG_WAIT);
    return true;
}

void Fight::attack(int unitIndex)
{
    unit(unitIndex)->setActionGaugeValue(static_cast<float>(unit(unitIndex)->getUnit()->getUnitMaster()->getAgility()));
    queue().pushNormalAttack(unit(unitIndex));
}

void Fight::useSkill(const std::string& skillId, int unitIndex)
{
    // Starts from the unit's present state, so that only the skill and its wait change. If the
    // patch is refused, the assertion returns before anything is queued.
    const JsonPtr patch = unit(unitIndex)->toStatePatchJson();
    json::set(patch, "currentSkillMasterId", skillId);
    json::set(patch, "skillWait", 0);
    ASSERT_TRUE(unit(unitIndex)->applyStatePatchJson(patch.get()));
    queue().pushSpSkillAction(unit(unitIndex));
}

std::shared_ptr<BikeBuff> Fight::enemySkillBuff(const std::string& fields)
{
    // The fields are pasted into the object as they are, so they must be at least one "key": value
    // pair, without outer braces or a comma at the end.
    support::Masters::put("enemy_skill", R"([{ "id": "99001", "period_type": "forever", )" + fields + "}]");
    return BikeBuff::createBikeBuffByEnemy(EnemySkillMaster::get("99001"), enemy());
}

std::shared_ptr<BikeBuff> Fight::unitBuff(const std::string& componentId)
{
    return BikeBuff::createBikeBuffByUnit(0, SkillComponentMaster::get(componentId), 1, -1, false, true, false);
}

}
