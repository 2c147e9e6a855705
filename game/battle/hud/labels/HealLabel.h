#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"
#include "game/ui/animation/ActionSlot.h"

namespace korvan {

// The green number of a heal, with the name and the face of the other player who gave it. A new one replaces the last.
class HealLabel {
public:
    HealLabel(const AssetToken& token, engine::Node& layer)
        : token(token)
        , layer(layer)
    {
    }

    void play(engine::Point position, int amount, const std::string& userName, int playerNr, int unitIndex);
    void update(float seconds);

private:
    void addGiver(const std::string& userName, int playerNr, int unitIndex);
    void clear();

    AssetToken token;
    engine::Node& layer;
    engine::Ref<engine::Node> group;
    ActionSlot bounce;
};

}
