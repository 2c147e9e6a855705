#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetToken.h"
#include "game/ui/animation/EffectList.h"
#include "game/ui/animation/ManualActionUpdater.h"

namespace korvan {

class BikeActionLayer;
class UnitMaster;

// A unit's first entrance, on either side. The screen darkens and the road sinks; the unit rises out of its circle in a
// white flash, is perhaps introduced until the player taps, and is then handed to its layer.
class StagedEntrance {
public:
    struct Script {
        std::shared_ptr<UnitMaster> unit;
        BikeActionLayer* road = nullptr;
        float wait = 0; // before the screen darkens
        bool isEnemySide = false; // mirrors the picture, and darkens the road instead of the layer
        bool showsIntro = false;
        std::function<void()> onDarken;
        // The picture is still where the entrance has left it on the layer.
        std::function<void(engine::Ref<engine::Sprite> picture)> onFinish;
    };

    static void getRequiredAssets(AssetNames& files);

    StagedEntrance(engine::Node& layer, AssetToken token, Script script);
    ~StagedEntrance();

    void step(float seconds);

private:
    void darken();
    void rise();
    void showUnit();
    void introduce();
    void waitForTap();
    void finish();
    void followCircle(float seconds);
    void followUnit();

    engine::Node& layer;
    AssetToken token;
    Script script;
    ManualActionUpdater actions;
    EffectList animations;
    engine::Ref<engine::QAVNode> followed; // the rise, while circle and picture follow it
    engine::Ref<engine::QAVNode> intro;
    engine::Ref<engine::QAVNode> circle;
    engine::Ref<engine::Sprite> picture;
    engine::Ref<engine::Sprite> flash;
    engine::Ref<engine::Node> shade;
    engine::Ref<engine::Node> backdrop;
};

}
