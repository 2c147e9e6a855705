#pragma once

#include "game/battle/actions/BattleAnimRenderer.h"

namespace korvan {

class BikeAssetFeature;

// The renderer that plays `args.action`. Null for an action that none can play.
engine::Ref<BattleAnimRenderer> createBattleAnimRenderer(const AssetToken& token, const BattleAnimRendererArgs& args);

// The files that the renderers name themselves. Those that skills name are listed by their rows.
void getRequiredRendererAssets(AssetNames& files, const BikeAssetFeature& features);

}
