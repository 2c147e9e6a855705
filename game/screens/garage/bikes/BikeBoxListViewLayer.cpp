/*
 * Supplies the rows of a list of bikes, and names the files they need in two steps: those that any
 * row uses, and those of the given bikes. getItem() makes or refills a row on request.
 */
#include "game/screens/garage/BikeBoxListViewLayer.h"

#include "game/assets/assetPath.h"
#include "game/battle/hud/BikeDisplayNode.h"
#include "game/screens/garage/bikes/BikeBoxListNode.h"
#include "game/screens/garage/flow/garageFrame.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/userdata/bikes/BikeBox.h"

namespace korvan {

using namespace engine;

void BikeBoxListViewLayer::getRequiredAssets(AssetNames& files)
{
    BikeDisplayNode::getRequiredAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
    BikePartsThumbnailNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::GarageBikeListContents);
}

void BikeBoxListViewLayer::getRequiredContentAssets(AssetNames& files, const std::vector<Bike>& bikes)
{
    for (const Bike& bike : bikes)
        addBikeAssets(files, *bike);
}

Ref<Node> BikeBoxListViewLayer::getItem(Node* reused, int index)
{
    // A reused node must be one that getItem() returned earlier, since the cast isn't checked.
    const auto row = reused ? Ref(static_cast<BikeBoxListNode*>(reused)) : BikeBoxListNode::create(token);
    row->setData(*items[index], items[index]->getId() == selectedId);
    return row;
}

}
