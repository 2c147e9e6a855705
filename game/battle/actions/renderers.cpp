/*
 * Finds the renderer that plays a battle action, and names the asset files that the renderers
 * need. The choice runs through tables of keys and maker functions: the action's type comes first,
 * and its maker either builds a renderer directly or decides further, by the skill's effect or by
 * the direction of a transformation. All makers share one signature, which is what lets a table
 * lead to another. A null result means that there is no renderer for the action. The assets are
 * chosen apart from this, by the features of the battle, so a renderer's new file has to be added
 * there as well.
 */
#include "game/battle/actions/renderers.h"

#include "game/assets/BikeAssetFeature.h"
#include "game/assets/assetPath.h"
#include "game/battle/actions/enemy/BattleAnimBigBossJumpAttackRenderer.h"
#include "game/battle/actions/enemy/BattleAnimBigBossJumpStageInsertion.h"
#include "game/battle/actions/enemy/BattleAnimEnemyCounterAttack.h"
#include "game/battle/actions/enemy/BattleAnimEnemyField.h"
#include "game/battle/actions/enemy/BattleAnimEnemyRegen.h"
#include "game/battle/actions/enemy/BattleAnimEnemyRenderer.h"
#include "game/battle/actions/enemy/BattleAnimModeChange.h"
#include "game/battle/actions/enemy/BattleAnimPoisonDead.h"
#include "game/battle/actions/enemy/BattleAnimStageInsertion.h"
#include "game/battle/actions/party/BattleAnimAttack.h"
#include "game/battle/actions/party/BattleAnimBarrage.h"
#include "game/battle/actions/party/BattleAnimGenerateAf.h"
#include "game/battle/actions/party/BattleAnimJumpAttack.h"
#include "game/battle/actions/party/BattleAnimLightning.h"
#include "game/battle/actions/party/BattleAnimSwapLeaderOnly.h"
#include "game/battle/actions/party/BattleAnimTripleAttack.h"
#include "game/battle/actions/party/BattleAnimUnitField.h"
#include "game/battle/actions/party/BattleAnimUnitTransformation.h"
#include "game/battle/hud/BikeRemoteUnitLayer.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/master/skills/SkillComponentMaster.h"

namespace korvan {

namespace {

using Renderer = engine::Ref<BattleAnimRenderer>;
using Make = Renderer (*)(const AssetToken&, const BattleAnimRendererArgs&);
using Action = BattleActionType;
using Effect = SkillEffectType;

// The tables below are initialized directly from braces, which keeps their entries alive as long
// as the tables themselves. Passing one by value copies no entries, but a list built as a
// temporary must not be kept.
template <class Key>
using Choices = std::initializer_list<std::pair<Key, Make>>;

// Gives every renderer class the signature of Make, so that its instantiation can stand in a table
// beside the handwritten makers.
template <class Kind>
Renderer make(const AssetToken& token, const BattleAnimRendererArgs& args)
{
    return engine::make<Kind>(token, args);
}

// Searches from the front, so the first of two entries with the same key would win. A missing key
// gives null, and so may a maker that is found but declines.
template <class Key>
Renderer makeBy(Key key, Choices<Key> choices, const AssetToken& token, const BattleAnimRendererArgs& args)
{
    const auto found = std::ranges::find(choices, key, &std::pair<Key, Make>::first);
    return found == choices.end() ? nullptr : found->second(token, args);
}

// A normal attack is a BattleAnimAttack that spends the unit's gauge, or three of those.
Renderer makeNormalAttack(const AssetToken& token, const BattleAnimRendererArgs& args)
{
    return isTripled(*args.action) ? make<BattleAnimTripleAttack>(token, args)
                                   : make<BattleAnimAttackSequential>(token, args);
}

// For units and AFs alike. An effect that isn't listed gets no renderer, whereas the enemy's table
// is backed by a plain attack.
const Choices<Effect> BY_PARTY_EFFECT = {
    { Effect::ATTACK_SEQUENTIAL, makeNormalAttack },
    { Effect::ATTACK, make<BattleAnimAttack> },
    { Effect::OVERLAY, make<BattleAnimAttack> },
    { Effect::JUMP_ATTACK, make<BattleAnimJumpAttack> },
    { Effect::ATTACK_BARRAGE, make<BattleAnimBarrage> },
    { Effect::FIELD, make<BattleAnimUnitField> },
    { Effect::GENERATE_AF, make<BattleAnimGenerateAf> },
    { Effect::SWAP_LEADER_ONLY, make<BattleAnimSwapLeaderOnly> },
    { Effect::UNIT_ONLY, make<BattleAnimUnitOnly> },
    { Effect::NONE_EFFECT, make<BattleAnimUnitBase> },
};

Renderer makePartyEffect(const AssetToken& token, const BattleAnimRendererArgs& args)
{
    // The effect type comes from the component, so without one there is nothing to look up.
    const auto component = args.action->getSubjectSkillComponentMaster();
    return component ? makeBy(component->getEffectType(), BY_PARTY_EFFECT, token, args) : nullptr;
}

// Kept apart from the party's table because keys recur with other classes: FIELD means
// BattleAnimEnemyField here and BattleAnimUnitField there, and JUMP_ATTACK differs likewise.
const Choices<Effect> BY_ENEMY_EFFECT = {
    { Effect::JUMP_ATTACK, make<BattleAnimBigBossJumpAttackRenderer> },
    { Effect::CHARGE_AND_JUMP_ATTACK, make<BattleAnimBigBossJumpAttackRenderer> },
    { Effect::JUMP_STAGE, make<BattleAnimBigBossJumpStageInsertion> },
    { Effect::STAGE_INSERTION, make<BattleAnimStageInsertion> },
    { Effect::STAGE_INSERTION_SILENT, make<BattleAnimStageInsertionSilent> },
    { Effect::ENEMY_SKILL, make<BattleAnimEnemySkill> },
    { Effect::ENEMY_SKILL_OVERLAY, make<BattleAnimEnemySkill> },
    { Effect::ENEMY_SKILL_ON_UNIT, make<BattleAnimEnemySkill> },
    { Effect::MODE_CHANGE_CUT_IN, make<BattleAnimModeChangeCutIn> },
    { Effect::MODE_CHANGE_STAY, make<BattleAnimModeChangeStay> },
    { Effect::MODE_CHANGE_SWITCH, make<BattleAnimModeChangeSwitch> },
    { Effect::FIELD, make<BattleAnimEnemyField> },
};

// Whatever the table doesn't name is a plain attack.
Renderer makeEnemyEffect(const AssetToken& token, const BattleAnimRendererArgs& args)
{
    // The fallback to a plain attack doesn't cover this case: without a skill or an acting enemy
    // the result is null.
    if (!args.action->getEnemySkill() || !args.action->getSubjectEnemy())
        return nullptr;
    const Renderer named = makeBy(args.action->getSkillEffectType(), BY_ENEMY_EFFECT, token, args);
    return named ? named : make<BattleAnimEnemyRenderer>(token, args);
}

// The class for the return differs only in how the subject is switched. The constructor they share
// reads the same flag from the action, so class and isReturn agree.
Renderer makeTransformation(const AssetToken& token, const BattleAnimRendererArgs& args)
{
    return args.action->getIsTransformation() ? make<BattleAnimUnitTransformation>(token, args)
                                              : make<BattleAnimUnitFinishTransformation>(token, args);
}

// The three attacks of the party go through makePartyEffect and the enemy's through
// makeEnemyEffect, so for those the skill's effect decides. An action type without a row has no
// renderer.
const Choices<Action> BY_ACTION = {
    { Action::MIRU_SUMMON, make<BattleAnimUnitBase> },
    { Action::CUT_IN, make<BattleAnimUnitBase> },
    { Action::MULTI_SKILL_CUT_IN, make<BattleAnimUnitBase> },
    { Action::SKILL_FAILED, make<BattleAnimUnitBase> },
    { Action::UNIT_NORMAL_ATTACK, makePartyEffect },
    { Action::UNIT_SKILL_ATTACK, makePartyEffect },
    { Action::AF_SKILL, makePartyEffect },
    { Action::ENEMY_ATTACK, makeEnemyEffect },
    { Action::ENEMY_COUNTER_ATTACK, make<BattleAnimEnemyCounterAttack> },
    { Action::ENEMY_RECEIVED_REGEN, make<BattleAnimEnemyRegen> },
    { Action::UNIT_TRANSFORMATION, makeTransformation },
    { Action::ENEMY_POISON_DEAD, make<BattleAnimPoisonDead> },
    { Action::ENEMY_RECEIVED_LIGHTNING_DAMAGE, make<BattleAnimLightning> },
};

}

// Callers have to expect null. A UNIT_SKILL_ATTACK whose component has the effect FIELD passes
// through BY_ACTION and BY_PARTY_EFFECT and ends as a BattleAnimUnitField; with an effect that
// isn't listed, or without a component, it ends as null.
Renderer createBattleAnimRenderer(const AssetToken& token, const BattleAnimRendererArgs& args)
{
    return makeBy(args.action->getActionType(), BY_ACTION, token, args);
}

void getRequiredRendererAssets(AssetNames& files, const BikeAssetFeature& features)
{
    using Animation = Resources::QAV;
    using Sound = Resources::Sound;
    // Takes animations and sounds mixed in one call, and adds none of them when the feature is
    // off.
    const auto addFor = [&](BikeAssetFeature::Feature feature, auto... names) {
        if (features.getFeatureAvailable(feature))
            addAssets(files, names...);
    };

    // Added whatever the features are.
    addAssets(files, Animation::EnemyAttackStart, Sound::SkillCritical);
    // Features overlap in their files: with INTERRUPT_SKILL and FIELD_SKILL both on, SkillImpact
    // is handed to addAssets twice.
    addFor(BikeAssetFeature::INTERRUPT_SKILL, Animation::SkillEmit, Sound::SkillImpact);
    addFor(BikeAssetFeature::FIELD_SKILL, Animation::FieldBuffSkillEmit, Sound::SkillImpact);
    addFor(BikeAssetFeature::ENEMY_REGEN, Animation::BuffHoTContinue, Sound::HotHeal);
    // A raid shares the LongDistanceBattle animation with the long-distance feature but brings
    // clouds of its own, so neither of these two calls can replace the other.
    addFor(BikeAssetFeature::RAID, Animation::LongDistanceBattle, Animation::BgCloudIdea,
        Animation::BgCloudHorizontalIdea);
    addFor(BikeAssetFeature::LONG_DISTANCE, Animation::LongDistanceBattle, Animation::BgCloud,
        Animation::BgCloudHorizontal);
    // Ruin needs both features; ENEMY_STAGE_PARTS without LONG_DISTANCE adds nothing here.
    if (features.getFeatureAvailable(BikeAssetFeature::LONG_DISTANCE))
        addFor(BikeAssetFeature::ENEMY_STAGE_PARTS, Animation::Ruin);
    // The renderer lists its own files, which addFor can't express as it takes names; hence the
    // plain check.
    if (features.getFeatureAvailable(BikeAssetFeature::ENEMY_COUNTER_ATTACK))
        BattleAnimEnemyCounterAttack::getRequiredAssets(files);

    addFor(BikeAssetFeature::LIGHTNING, Animation::ElecShockContinue, Sound::SkillElecshockDamage);
    // A raid's boss may carry what any other player has cast on it.
    addFor(BikeAssetFeature::RAID, Animation::ElecShockContinue, Sound::SkillElecshockDamage,
        Animation::BuffHoTContinue, Sound::HotHeal);
    addFor(BikeAssetFeature::JUMP_ATTACK, Animation::BattleMotion, Animation::SkillUnitRise, Animation::SkillCharge,
        Animation::SkillAttackShoot, Sound::SkillCutin);
    // These are the animation and the sound with which BattleAnimUnitField::updateSubject begins.
    addFor(BikeAssetFeature::FIELD_SKILL, Animation::FieldBuffSkillEmit, Sound::SkillImpactAgain);
    addFor(BikeAssetFeature::GENERATE_AF, Animation::SkillMakeArtifactSingle0, Animation::SkillMakeArtifactSingle1,
        Animation::SkillMakeArtifactMulti0, Animation::SkillMakeArtifactMulti1, Animation::SkillMakeArtifactFace,
        Sound::ArdifactCreate, Sound::ArdifactAppear);
    // Covers both directions: the six animations among which getSwapFiles chooses, the sounds of
    // onSwapEvent and the jingle. A file changed in BattleAnimUnitTransformation has to be changed
    // here too.
    addFor(BikeAssetFeature::TRANSFORMATION, Animation::TransformationBasicEffectBehind,
        Animation::TransformationBasicEffectFront, Animation::TransformationBasicMotion,
        Animation::TransformationResetBasicEffectBehind, Animation::TransformationResetBasicEffectFront,
        Animation::TransformationResetBasicMotion, Sound::TranceOn, Sound::TranceOff, Sound::TranceJingle);
    addFor(BikeAssetFeature::MULTIPLAYER, Sound::SkillCutinMulti, Sound::TranceMulticutin);
    if (features.getFeatureAvailable(BikeAssetFeature::MULTIPLAYER))
        BikeRemoteUnitLayer::getRequiredAssets(files);
}

}
