#pragma once

#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"

namespace korvan {

// Plays a big text in the middle of a holder, in place of the last one there. `onStop` follows its event "stop", or at
// once when the animation can't be played; then it returns null.
engine::QAVNode* playTypography(
    const AssetToken& token, engine::Node* holder, Resources::QAV name, std::function<void()> onStop = {});

// What company has paid. A sum that the animation doesn't know shows nothing.
void playTip(const AssetToken& token, engine::Node* holder, int sc2);

}
