/*
 * Sets up an enemy's battle figures and collects the assets it needs. The constructor fills the
 * solo and multi figures from the row. The collecting methods pass the caller's set or features on
 * to each skill flow, and getRequiredAssets adds sounds and unit pictures.
 */
#include "game/master/enemies/EnemyMaster.h"

#include "game/master/music/MusicMaster.h"
#include "game/userdata/opening/OpeningRun.h"

namespace korvan {

EnemyMaster::EnemyMaster(Source source)
    : PackedRow(std::move(source))
{
    solo = { row.max_hp(), row.attack(), row.defense() };
    multi = { row.multi_max_hp(), row.multi_attack(), row.multi_defense() };
    // Checked once, at construction, after the row's values are in place. Defense and the multi
    // figures keep those values.
    if (const OpeningRun* opening = OpeningRun::getInstance(); opening->getIsOpeningPlaying()) {
        solo.maxHp = opening->getEnemyHp();
        solo.attack = opening->getEnemyAtk();
    }
}

void EnemyMaster::getRequiredAssets(std::set<std::string>& assets) const
{
    for (const auto& flow : getFlows())
        flow->getRequiredAssets(assets);
    for (const auto& music : getEach<MusicMaster>({ row.bgm_master_id(), row.close_bgm_master_id() }))
        music->getRequiredAssets(assets);
    for (const auto& path : { row.bgm_path(), row.close_bgm_path() }) {
        if (!path.empty())
            assets.insert(path);
    }

    const auto unit = getUnitMaster();
    // Pictures come last because a missing unit ends the method; the flows' assets are already in
    // the set.
    if (!unit)
        return;
    assets.insert({ unit->getFrameImagePath(), unit->getImagePath() });
    if (getIsLongDistance())
        assets.insert(unit->getFlyingImagePath());
}

void EnemyMaster::getRequiredMiscAssets(std::set<std::string>& assets) const
{
    for (const auto& flow : getFlows())
        flow->getRequiredMiscAssets(assets);
}

void EnemyMaster::updateAssetFeature(const std::shared_ptr<BikeAssetFeature>& features) const
{
    for (const auto& flow : getFlows())
        flow->updateAssetFeature(features);
}

std::vector<std::shared_ptr<EnemySkillFlowMaster>> EnemyMaster::getFlows() const
{
    // Callers use each flow without a null test, so this list must not contain nulls.
    return getExisting<EnemySkillFlowMaster>(
        { row.enemy_skill_flow_master_id(), row.close_enemy_skill_flow_master_id() });
}

}
