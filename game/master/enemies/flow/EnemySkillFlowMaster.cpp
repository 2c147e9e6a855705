/*
 * Turns the packed row of a skill flow into groups and cycles that stay fixed after construction,
 * and gathers what its skills need loaded. The constructor reads the first strike and then the
 * cycles, handing one running number through both. On the way readGroups collects each choice with
 * a known skill into a flat list, and the asset methods walk that list instead of the nested
 * groups. They add to the caller's sets, so paths shared by several skills appear once.
 */
#include "game/master/enemies/flow/EnemySkillFlowMaster.h"

#include "game/Openers.h"
#include "game/master/row/FeatureTable.h"

namespace korvan {

namespace {

// Covers what follows from a skill's type alone. Features that depend on the effect or on the
// interrupt flag are switched on in updateAssetFeature.
constexpr FeatureOf<EnemySkillType> TYPE_FEATURES[] = {
    { EnemySkillType::DEF_PLUS, BikeAssetFeature::ENEMY_DEF_PLUS },
    { EnemySkillType::SHIELD, BikeAssetFeature::ENEMY_SHIELD },
    { EnemySkillType::STAGE_PARTS, BikeAssetFeature::ENEMY_STAGE_PARTS },
    { EnemySkillType::DEATH_TIMER, BikeAssetFeature::DEATH_TIMER },
    { EnemySkillType::POISON, BikeAssetFeature::POISON },
    { EnemySkillType::REGEN, BikeAssetFeature::ENEMY_REGEN },
    { EnemySkillType::COUNTER_ATTACK, BikeAssetFeature::ENEMY_COUNTER_ATTACK },
    { EnemySkillType::CHAIN_LOCK, BikeAssetFeature::CHAIN_LOCK },
    { EnemySkillType::BLIND, BikeAssetFeature::DODGE },
};

// Whoever leaps does it with the files of the far bosses.
bool leaps(SkillEffectType effect)
{
    using enum SkillEffectType;
    return effect == JUMP_ATTACK || effect == CHARGE_AND_JUMP_ATTACK || effect == JUMP_STAGE;
}

// JUMP_STAGE counts here and in leaps, so such a skill needs both the road piece and the far
// bosses' files.
bool insertsRoad(SkillEffectType effect)
{
    using enum SkillEffectType;
    return effect == JUMP_STAGE || effect == STAGE_INSERTION || effect == STAGE_INSERTION_SILENT;
}

}

EnemySkillFlowMaster::EnemySkillFlowMaster(Source source)
    : SharedRow(std::move(source))
{
    // Two first-strike groups get 0 and 1, a cycle with two groups gets 2 and its groups 3 and 4,
    // and the next cycle gets 5. Changing this order would make saved ids point at other groups.
    int nextId = 0;
    firstStrike = readGroups(row.first_strike(), nextId);
    for (auto cycle : row.main()) {
        const int id = nextId++;
        cycles.push_back({ id, cycle.hp_threshold(), readGroups(cycle.groups(), nextId) });
    }
}

std::vector<EnemySkillFlowGroup> EnemySkillFlowMaster::readGroups(
    RowList<rows::EnemySkillFlowGroup> listed, int& nextId)
{
    std::vector<EnemySkillFlowGroup> groups;
    for (auto group : listed) {
        // The number is used up even if the group turns out empty. The reference holds only until
        // the next emplace_back, which may move the groups.
        auto& components = groups.emplace_back(nextId++, group.is_once()).components;
        for (auto choice : group.components()) {
            components.push_back(
                { EnemySkillMaster::get(choice.enemy_skill_id()), choice.weight(), choice.is_interrupt() });
            // An unknown skill stays in its group, where its weight still counts in the draw, but
            // is kept out of the flat list. That is why the methods below use the skill without a
            // null check.
            if (components.back().skill)
                everySkill.push_back(components.back());
        }
    }
    return groups;
}

void EnemySkillFlowMaster::getRequiredAssets(std::set<std::string>& assets) const
{
    for (const auto& [skill, weight, isInterrupt] : everySkill) {
        for (const auto& paths :
            { skill->getQavPathList(), skill->getParticlePathList(), skill->getQavSubjectPathList(),
                skill->getParticleSubjectPathList(), skill->getQavBulletPathList(), skill->getParticleBulletPathList(),
                skill->getQavTargetPathList(), skill->getParticleTargetPathList(), skill->getSoundPathList() })
            assets.insert(paths.begin(), paths.end());
        if (!skill->getEnemyVoicePath().empty())
            assets.insert(skill->getEnemyVoicePath());
    }
}

void EnemySkillFlowMaster::getRequiredMiscAssets(std::set<std::string>& assets) const
{
    for (const auto& [skill, weight, isInterrupt] : everySkill) {
        if (!skill->getNovelId().empty())
            openers::addNovelAssets(assets, skill->getNovelId());
    }
}

void EnemySkillFlowMaster::getExtraStagePartIDs(std::set<std::string>& ids) const
{
    for (const auto& [skill, weight, isInterrupt] : everySkill) {
        // The first sub-value string of such a skill is the id of the road piece, and it must
        // exist before front may be called.
        if (insertsRoad(skill->getEffectType()) && !skill->getSubValueStringList().empty())
            ids.insert(skill->getSubValueStringList().front());
    }
}

void EnemySkillFlowMaster::updateAssetFeature(const std::shared_ptr<BikeAssetFeature>& features) const
{
    for (const auto& [skill, weight, isInterrupt] : everySkill) {
        enableFeatureOf(TYPE_FEATURES, skill->getType(), *features);
        if (skill->getEffectType() == SkillEffectType::FIELD)
            features->enableFeature(BikeAssetFeature::FIELD_SKILL);
        if (leaps(skill->getEffectType()))
            features->enableFeature(BikeAssetFeature::LONG_DISTANCE);
        // The flag belongs to the choice, not to the skill, so the same skill can interrupt in one
        // group and not in another.
        if (isInterrupt)
            features->enableFeature(BikeAssetFeature::INTERRUPT_SKILL);
    }
}

}
