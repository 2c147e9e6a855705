#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "engine/scene/Layer.h"
#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetToken.h"
#include "game/master/elements/Element.h"
#include "game/ui/animation/ActionSlot.h"
#include "game/ui/animation/ManualActionUpdater.h"

namespace korvan {

class StagedEntrance;

// What the party's side and the enemy's side share: where a figure stands in its node, its circles and its floating.
class BikeUnitLayerBase : public engine::Layer {
public:
    static constexpr int CIRCLE_Z = 4;
    static constexpr int UNIT_Z = 5;
    static constexpr float BASE_LINE_HEIGHT = 150;
    static constexpr engine::Point SPRITE_POSITION{ 0, 200 };
    static constexpr engine::Size STANDARD_PICTURE_SIZE{ 520, 440 };

    static void getRequiredAssets(AssetNames& files);

    BikeUnitLayerBase();
    virtual bool init(const AssetToken& token);

    // In its node. A big picture is lowered, so that its top lies where a standard one's does.
    static engine::Point getUnitSpritePosition(engine::Size picture, bool isBigPicture);

    // Lets the target bob for ever.
    static void startFloatAction(ActionSlot& slot, Node* target, float halfPeriod);

protected:
    ~BikeUnitLayerBase() override;

    AssetToken token;
    ManualActionUpdater actionUpdater;
    std::unique_ptr<StagedEntrance> entrance;
};

}
