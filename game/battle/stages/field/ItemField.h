#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"
#include "game/battle/stages/field/FieldGeometry.h"
#include "game/battle/stages/field/NodePool.h"

#include <map>

namespace korvan {

class BikeAssetFeature;
class BikeBehavior;
struct BikeReadMapData;

// A pick-up on the road. A treasure box is of the type RANDOM.
struct BikeItemSprite : engine::Sprite {
    ItemMaster::BikeMapItemType itemType{};
    int treasureBoxIndex = -1; // among the quest's
};

// The items and treasure boxes on the road. A cell whose picture is missing stays empty.
class ItemField {
public:
    using Type = ItemMaster::BikeMapItemType;

    static void getRequiredContentAssets(AssetNames& names, const BikeAssetFeature& features);

    ItemField(const AssetToken& token, engine::Node& parts);

    void lay(const BikeReadMapData& block, float x, bool withTreasureBoxes);
    void slide(const field::Slide& slide);
    // The first that the bike touches, which is then gone; EMPTY for none.
    Type take(engine::Point bikePoint, const BikeBehavior& behavior);
    void clear() { spareItems.putBackAll(*layer); }

    const std::vector<engine::Ref<engine::Node>>& getItems() const { return layer->getChildren(); }

private:
    void addTreasureBox(engine::Point place);
    void add(Type type, Resources::Image picture, engine::Point place, int treasureBoxIndex = -1);

    AssetToken token;
    engine::Ref<engine::Node> layer = engine::Node::create();
    std::map<Resources::Image, engine::Ref<engine::Texture>> textures; // each from its first use on
    NodePool<BikeItemSprite> spareItems;
};

}
