#pragma once

#include "game/ui/animation/movies.h"

namespace korvan {

// The cut-in of a skill that several players join, started. The HUD shows it; the two unit layers each play a hidden
// copy and follow its movies "myUnit" and "otherUnit". Null when the file is missing.
inline engine::Ref<engine::QAVNode> createMultiCutIn(const AssetToken& token, bool isTransformation)
{
    auto cutIn =
        createEffect(token, isTransformation ? Resources::QAV::TransformationMulti : Resources::QAV::MultiSkill);
    playLabel(cutIn, "scene", "start");
    return cutIn;
}

}
