#include "game/battle/actions/renderers.h"

#include "game/assets/BikeAssetFeature.h"
#include "game/assets/assetPath.h"
#include "game/battle/actions/enemy/BattleAnimPoisonDead.h"
#include "game/battle/actions/party/BattleAnimLightning.h"
#include "game/battle/actions/party/BattleAnimSwapLeaderOnly.h"
#include "game/battle/actions/party/BattleAnimTripleAttack.h"
#include "game/battle/hud/BikeRemoteUnitLayer.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/master/skills/SkillComponentMaster.h"

namespace korvan {

namespace {

using Renderer = engine::Ref<BattleAnimRenderer>;
using Make = Renderer (*)(const AssetToken&, const BattleAnimRendererArgs&);
using Action = BattleActionType;
using Effect = SkillEffectType;

template <class Key>
using Choices = std::initializer_list<std::pair<Key, Make>>;

template <class Kind>
Renderer make(const AssetToken& token, const BattleAnimRendererArgs& args)
{
    return engine::make<Kind>(token, args);
}

template <class Key>
Renderer makeBy(Key key, Choices<Key> choices, const AssetToken& token, const BattleAnimRendererArgs& args)
{
    const auto found = std::ranges::find(choices, key, &std::pair<Key, Make>::first);
    return found == choices.end() ? nullptr : found->second(token, args);
}

Renderer makeNormalAttack(const AssetToken& token, const BattleAnimRendererArgs& args)
{
    const auto triple = BikeState::getInstance()->getBuff(SkillComponentType::BUFF_TRIPLEATTACK);
    const bool isTripled = triple && args.action->getActionType() == Action::UNIT_NORMAL_ATTACK
        && BikeState::enableBuff(args.action->getSubjectUnit(), triple);
    return isTripled ? make<BattleAnimTripleAttack>(token, args) : make<BattleAnimAttackSequential>(token, args);
}

const Choices<Effect> BY_PARTY_EFFECT = {
    { Effect::ATTACK_SEQUENTIAL, makeNormalAttack },
    { Effect::ATTACK, make<BattleAnimAttack> },
    { Effect::OVERLAY, make<BattleAnimAttack> },
    { Effect::SWAP_LEADER_ONLY, make<BattleAnimSwapLeaderOnly> },
    { Effect::UNIT_ONLY, make<BattleAnimUnitOnly> },
    { Effect::NONE_EFFECT, make<BattleAnimUnitBase> },
};

Renderer makePartyEffect(const AssetToken& token, const BattleAnimRendererArgs& args)
{
    const auto component = args.action->getSubjectSkillComponentMaster();
    return component ? makeBy(component->getEffectType(), BY_PARTY_EFFECT, token, args) : nullptr;
}

const Choices<Action> BY_ACTION = {
    { Action::MIRU_SUMMON, make<BattleAnimUnitBase> },
    { Action::CUT_IN, make<BattleAnimUnitBase> },
    { Action::MULTI_SKILL_CUT_IN, make<BattleAnimUnitBase> },
    { Action::SKILL_FAILED, make<BattleAnimUnitBase> },
    { Action::UNIT_NORMAL_ATTACK, makePartyEffect },
    { Action::UNIT_SKILL_ATTACK, makePartyEffect },
    { Action::AF_SKILL, makePartyEffect },
    { Action::ENEMY_POISON_DEAD, make<BattleAnimPoisonDead> },
    { Action::ENEMY_RECEIVED_LIGHTNING_DAMAGE, make<BattleAnimLightning> },
};

}

Renderer createBattleAnimRenderer(const AssetToken& token, const BattleAnimRendererArgs& args)
{
    return makeBy(args.action->getActionType(), BY_ACTION, token, args);
}

void getRequiredRendererAssets(AssetNames& files, const BikeAssetFeature& features)
{
    using Animation = Resources::QAV;
    using Sound = Resources::Sound;
    const auto addFor = [&](BikeAssetFeature::Feature feature, auto... names) {
        if (features.getFeatureAvailable(feature))
            addAssets(files, names...);
    };

    addFor(BikeAssetFeature::LIGHTNING, Animation::ElecShockContinue, Sound::SkillElecshockDamage);
    addFor(BikeAssetFeature::MULTIPLAYER, Sound::SkillCutinMulti, Sound::TranceMulticutin);
    if (features.getFeatureAvailable(BikeAssetFeature::MULTIPLAYER))
        BikeRemoteUnitLayer::getRequiredAssets(files);
}

}
