/*
 * Shows the field buff's movie and particles, one pair at a time. New paths are only stored as
 * pending; `update` starts them once the old movie and particles are both gone. It also watches
 * the battle state, and when no field buff is left it sends the pair away: the movie through its
 * "exit" label, the particles by a fade. Waiting, fading and playing all advance in `update`.
 */
#include "game/battle/hud/BikeFieldEffectLayer.h"

#include "engine/actions/Actions.h"
#include "engine/particles/ParticleSystem.h"
#include "game/assets/assetPath.h"
#include "game/base/entryOf.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeFieldBuff.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/master/skills/SkillComponentMaster.h"
#include "game/ui/animation/movies.h"
#include "game/ui/removeAndForget.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

constexpr float PARTICLE_FADE_SECONDS = 0.5f;

struct FieldFiles {
    std::string effect;
    std::string particle;
};

// The skill id belongs to an enemy skill or to a skill component, depending on who made the field.
// An enemy skill has a list for each kind of file; a component keeps both in one list, movie
// first, particles second. An unknown id gives two empty paths.
FieldFiles getFilesOf(const BikeFieldBuff& field)
{
    if (field.isEnemy()) {
        if (const auto skill = EnemySkillMaster::get(field.getSkillId()))
            return { entryOf(skill->getQavTargetPathList(), 0), entryOf(skill->getParticleTargetPathList(), 0) };
    } else if (const auto component = SkillComponentMaster::get(field.getSkillId())) {
        return { entryOf(component->getQavTargetPathList(), 0), entryOf(component->getQavTargetPathList(), 1) };
    }
    return {};
}

}

bool BikeFieldEffectLayer::init(const AssetToken& assets)
{
    token = assets;
    if (const auto& field = BikeState::getInstance()->getFieldBuff()) {
        const FieldFiles files = getFilesOf(*field);
        pendingEffect = files.effect;
        pendingParticle = files.particle;
    }
    setVisible(!UserSettings::isBattleLightweightMode());
    return true;
}

void BikeFieldEffectLayer::update(float seconds)
{
    wait.step(seconds);
    particleFade.step(seconds);
    // The effect's path opens this branch, so a particle path on its own keeps waiting. Taking the
    // paths out empties them, which starts each pair once.
    if (!effect.isPlaying() && !particle && !pendingEffect.empty()) {
        addEffect(std::exchange(pendingEffect, ""));
        addParticle(std::exchange(pendingParticle, ""));
    }

    effect.step(seconds);
    if (particle)
        particle->update(seconds);
    // This repeats on every frame without a buff, so `removeEffect` must bear repeated calls.
    if (!BikeState::getInstance()->getFieldBuff())
        removeEffect();
}

void BikeFieldEffectLayer::setEffect(const std::string& path)
{
    removeEffect();
    pendingEffect = path;
}

void BikeFieldEffectLayer::show()
{
    if (!UserSettings::isBattleLightweightMode())
        setVisible(true);
}

void BikeFieldEffectLayer::hideAfterWait(float seconds)
{
    if (seconds <= 0)
        return hide();
    wait.start(this, actions::after(seconds, [this] { hide(); }));
}

void BikeFieldEffectLayer::addEffect(const std::string& path)
{
    // Lets the new movie play its exit in its turn.
    isExiting = false;
    effect.play(*this, createEffect(token, path), visibleSize().center());
}

void BikeFieldEffectLayer::addParticle(const std::string& path)
{
    const auto emitter = path.empty() ? nullptr : ParticleSystem::create(assetPath(token, path), true);
    if (!emitter)
        return;

    emitter->setPosition(visibleSize().center());
    particle = add(emitter);
}

void BikeFieldEffectLayer::removeEffect()
{
    // `isExiting` lets the exit start only once. A movie that cannot play the label is cleared at
    // once.
    if (effect.isPlaying() && !std::exchange(isExiting, true) && !playLabel(effect.get(), "scene", "exit"))
        effect.clear();

    // Without the check for a running fade, each frame would start the fade afresh and the
    // particles would never go.
    if (particle && !particleFade.isRunning()) {
        const auto remove = [this] { removeAndForget(particle); };
        particleFade.start(
            particle, actions::sequence({ actions::fadeOut(PARTICLE_FADE_SECONDS), actions::call(remove) }));
    }
}

}
