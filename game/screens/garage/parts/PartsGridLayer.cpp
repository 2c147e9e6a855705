/*
 * Fills the cells of the grid, using a cell that the list hands back or making a new one. Picture,
 * count, mark and visible numbers are set at each fill, so nothing of a cell's former part
 * remains.
 */
#include "game/screens/garage/parts/PartsGridLayer.h"

namespace korvan {

using namespace engine;

namespace {
constexpr float LEFT_GAP = 16;
}

Ref<PartsGridLayer> PartsGridLayer::create(const AssetToken& token)
{
    auto grid = engine::create<PartsGridLayer>(token);
    grid->setOffsetX(LEFT_GAP);
    return grid;
}

void PartsGridLayer::getRequiredContentAssets(AssetNames& files, const garageLists::Stock& stock)
{
    for (const Entry& entry : stock)
        BikePartsThumbnailNode::getRequiredContentAssets(files, entry.parts.thumbnail);
}

Ref<Node> PartsGridLayer::getItem(Node* reused, int index)
{
    const Entry& entry = items[index];
    // asCopies() changes a copy, so the entry in the list keeps its own picture data.
    const auto shown = entry.parts.asCopies(entry.count).thumbnail;
    const auto picture =
        reused ? Ref(static_cast<BikePartsThumbnailNode*>(reused)) : BikePartsThumbnailNode::create(token, shown);
    picture->setData(shown);
    picture->setCount(entry.count);
    picture->setChoosing(entry.isFitted);
    picture->setCountVisiblity(shows == Shows::Count);
    picture->setLevelVisiblity(shows == Shows::Level);
    return picture;
}

}
