#pragma once

#include "game/ui/header/HeaderNode.h"

namespace engine {
class Scene;
}

// What stands around a page about one unit or artifact: a quiet background, and a header that leads back but not home.
namespace korvan::detailFrame {

constexpr int PAGE_Z = 2; // between the two

void getRequiredAssets(AssetNames& files);
// For a moment the scene takes no touch.
HeaderNode* addTo(engine::Scene& scene, const AssetToken& token);
// Leaves a page that any tap closes. Nor does the scene below take a touch for a moment.
void leave();

}
