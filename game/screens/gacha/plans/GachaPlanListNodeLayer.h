#pragma once

#include "game/screens/gacha/loop/GachaEventHandler.h"
#include "game/ui/menu/MenuListLayer.h"

namespace korvan {

// The names of a plan's gachas in a scroll view, with a bar when there are more than it shows.
class GachaPlanListNodeLayer : public MenuListLayer {
public:
    static void getRequiredAssets(AssetNames& files);

    // Puts itself into the holder's view. A tap on a name is an event that carries the gacha's id.
    bool init(
        const AssetToken& token, const GachaEvents& events, const GachaState::Gachas& gachas, engine::Node* holder);
};

}
