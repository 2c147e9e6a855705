/*
 * Creates short effects and hands them to one list that steps them and passes on their events.
 * Both forms of playSkillEffect end in playQavAndAddEvent, while createEffects has the list keep
 * effects that the caller will move.
 */
#include "game/battle/hud/BikeUnitEffectLayer.h"

#include "game/battle/hud/designArea.h"
#include "game/ui/animation/movies.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {
constexpr int EFFECT_Z = 1;
}

bool BikeUnitEffectLayer::init(const AssetToken& assets)
{
    token = assets;
    coverDesignArea(*this);
    // The layer as a whole is hidden, so the list works the same in both modes. The setting is
    // read once, and a later change doesn't reach this layer.
    setVisible(!UserSettings::isBattleLightweightMode());
    return true;
}

void BikeUnitEffectLayer::playSkillEffect(Point point, const Files& files, float scale)
{
    for (const std::string& file : files)
        playSkillEffect(point, file, {}, scale, true, {});
}

void BikeUnitEffectLayer::playSkillEffect(Point point, const std::string& file, EffectList::Events events, float scale,
    bool isVisible, EffectList::EventHandler onEvent)
{
    playQavAndAddEvent(
        point, createEffect(token, file), std::move(events), scale, EFFECT_Z, isVisible, std::move(onEvent));
}

void BikeUnitEffectLayer::playQavAndAddEvent(Point point, Ref<QAVNode> effect, EffectList::Events events, float scale,
    int z, bool isVisible, EffectList::EventHandler onEvent)
{
    // The effect is touched only if the list took it. It is passed as a copy, not moved, because
    // it is still needed here.
    if (effects.play(*this, effect, point, z, std::move(events), std::move(onEvent))) {
        effect->setScale(scale);
        effect->setVisible(isVisible);
    }
}

BikeUnitEffectLayer::Effects BikeUnitEffectLayer::createEffects(const Files& files, bool flipX)
{
    Effects created;
    for (const std::string& file : files) {
        // Effects that can't be made are skipped, so the result may be shorter than the list of
        // files and an index needn't match between them.
        if (QAVNode* effect = effects.keep(*this, createEffect(token, file), EFFECT_Z)) {
            effect->setScaleX(flipX ? -1 : 1);
            created.emplace_back(effect);
        }
    }
    return created;
}

}
