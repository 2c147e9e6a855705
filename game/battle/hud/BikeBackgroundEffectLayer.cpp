/*
 * Keeps effects as children tagged with their type, and hides itself when the last one has ended.
 */
#include "game/battle/hud/BikeBackgroundEffectLayer.h"

#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

void BikeBackgroundEffectLayer::addEffect(Ref<QAVNode> effect, EffectType type)
{
    if (!effect)
        return;

    effect->setTag(static_cast<int>(type));
    effects.play(*this, effect, effect->getPosition(), effect->getLocalZOrder(), { "end" }, [this](const std::string&) {
        if (getChildren().empty())
            setVisible(false);
    });
    // In lightweight mode the effects still run, but unseen.
    setVisible(!UserSettings::isBattleLightweightMode());
}

void BikeBackgroundEffectLayer::enumerateEffects(EffectType type, const std::function<void(QAVNode*)>& visit)
{
    // Goes through a copy of the list, so that `visit` may remove the effect it is given.
    for (const Ref<Node>& child : std::vector(getChildren())) {
        if (child->getTag() == static_cast<int>(type))
            visit(static_cast<QAVNode*>(child.get()));
    }
}

}
