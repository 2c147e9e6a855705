#pragma once

#include "game/battle/hud/labels/BikeMultiDamageLabel.h"

#include <map>

namespace korvan {

// The name plates of a battle, kept by player so that quick hits don't each build a layout. A hidden one is free.
class NamePlates {
public:
    NamePlates(const AssetToken& token, engine::Node& parent)
        : token(token)
        , parent(parent)
    {
    }

    // Shown, and a child of the parent.
    BikeMultiDamageLabel* take(int playerIndex, int z)
    {
        auto& plates = platesByPlayer[playerIndex];
        auto free = std::ranges::find_if_not(plates, [](auto& plate) { return plate->isVisible(); });
        if (free == plates.end()) {
            free = plates.insert(free, engine::create<BikeMultiDamageLabel>(token));
            parent.addChild(*free, z);
        }
        (*free)->setVisible(true);
        return *free;
    }

private:
    AssetToken token;
    engine::Node& parent;
    std::map<int, std::vector<engine::Ref<BikeMultiDamageLabel>>> platesByPlayer;
};

}
