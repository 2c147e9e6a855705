#pragma once

#include "engine/scene/Layer.h"
#include "engine/text/Label.h"
#include "game/assets/AssetToken.h"

namespace korvan {

// The other players' names, HP and chains as plain text. The battle doesn't show it: it has their panels.
// Whoever joins later gets no row.
class BikeMultiplayLayer : public engine::Layer {
public:
    static void getRequiredAssets(AssetNames& names);
    static engine::Ref<BikeMultiplayLayer> create(const AssetToken& token)
    {
        return engine::create<BikeMultiplayLayer>(token);
    }
    bool init(const AssetToken& token);

    void updateLayer(float seconds);

private:
    struct Row {
        int playerNr;
        engine::Label* hp;
        engine::Label* chain;
    };

    engine::Label* addLine(const engine::Ref<engine::Label>& label, float y);

    std::vector<Row> rows;
};

}
