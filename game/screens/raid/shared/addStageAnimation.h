#pragma once

#include "engine/scene/Director.h"
#include "engine/timeline/QAVNode.h"
#include "game/assets/assetPath.h"
#include "game/ui/ScreenResolution.h"

namespace korvan {

// Plays an animation, by its path or as one of Resources, over the whole stage, centred on a wide display. Null when
// its file is missing or damaged.
inline engine::QAVNode* addStageAnimation(engine::Node& screen, const AssetToken& token, const auto& name, int zOrder)
{
    const auto animation = engine::QAVNode::create(assetPath(token, name));
    if (animation) {
        animation->setPosition({ ScreenResolution::getOffsetXForSuperWideScreen(), engine::visibleSize().height });
        screen.addChild(animation, zOrder);
    }
    return animation;
}

// The same for a scenery, which is as high as the stage, whatever size it was drawn in.
inline engine::QAVNode* addScenery(engine::Node& screen, const AssetToken& token, const auto& name, int zOrder)
{
    auto* scenery = addStageAnimation(screen, token, name, zOrder);
    if (scenery)
        scenery->scaleForHeight(engine::visibleSize().height);
    return scenery;
}

}
