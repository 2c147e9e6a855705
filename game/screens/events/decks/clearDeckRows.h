#pragma once

#include "game/screens/events/decks/InvasionInfoSceneParams.h"
#include "game/ui/menu/MenuListLayer.h"

namespace korvan {

// What stands under an invasion's quests: how others have cleared the first one, alone, together and fastest. Each has
// a heading with a button that leads to all of its kind.
MenuListLayer::Nodes createClearDeckRows(const AssetToken& token, const InvasionInfoSceneParams& quest,
    const std::function<void(InvasionInfoType)>& onDetail);
void addClearDeckAssets(AssetNames& files);

}
