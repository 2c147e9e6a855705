#pragma once

#include "game/ui/header/HeaderNode.h"

namespace engine {
class Scene;
}

// What stands around a page about one unit or artifact: a quiet background, and a header that leads back but not home.
namespace korvan::detailFrame {

constexpr int PAGE_Z = 2; // between the two

void getRequiredAssets(AssetNames& files);
HeaderNode* addTo(engine::Scene& scene, const AssetToken& token);

}
