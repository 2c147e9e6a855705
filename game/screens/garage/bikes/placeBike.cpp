/*
 * Puts a bike's picture, or the thumbnails of its parts, into nodes of a layout. Both functions
 * empty the nodes first, so they can be called again for another bike.
 */
#include "game/screens/garage/placeBike.h"

#include "game/battle/hud/BikeDisplayNode.h"
#include "game/screens/garage/flow/garageFrame.h"
#include "game/ui/UIUtil.h"

namespace korvan {

BikeDisplayNode* placeBike(engine::Node& holder, const AssetToken& token, const std::shared_ptr<BikeSkinMaster>& skin)
{
    holder.removeAllChildren();
    if (!skin)
        return nullptr;
    const engine::Size room = holder.getContentSize();
    auto* bike = holder.add(BikeDisplayNode::create(token, skin));
    bike->setQavVisiblity(true, true, false, true);
    // A holder of 100 by 200 counts as 201 by 200, so a narrow one doesn't squeeze the bike to its
    // own width.
    bike->setScale(UIUtil::getFixScale({ std::max(room.width, room.height + 1), room.height }, bike->getContentSize()));
    bike->setPosition({ room.width / 2, 0 });
    return bike;
}

void placeParts(LayoutLoaderNode& layout, const AssetToken& token, const BikeBox& bike, const std::array<int, 3>& tags)
{
    const std::vector<PartsInfo> parts = listParts(bike);
    for (size_t index = 0; index < tags.size(); ++index) {
        engine::Node* place = layout.child(tags[index]);
        place->removeAllChildren();
        // With two parts and three tags, the third place is left empty.
        if (index < parts.size())
            UIUtil::fixScaleToNode(place, BikePartsThumbnailNode::create(token, parts[index].thumbnail));
    }
}

}
