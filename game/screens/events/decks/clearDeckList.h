#pragma once

#include "game/screens/events/decks/InvasionInfoSceneParams.h"
#include "game/ui/menu/MenuListLayer.h"

namespace korvan {

// One list of the decks that have cleared a quest, with who rode them and how fast.
MenuListLayer::Nodes createClearDeckList(
    const AssetToken& token, const InvasionInfoSceneParams& quest, InvasionInfoType type);
void addClearDeckListAssets(AssetNames& files, const InvasionInfoSceneParams& quest);

}
