/*
 * Maps a rank to the picture of its leaf.
 */
#include "game/screens/events/rankings/rankLeaf.h"

#include "game/assets/assetPath.h"

#include <algorithm>

namespace korvan {

namespace {

using enum Resources::Image;

constexpr Resources::Image LEAVES[] = { Leaf01, Leaf02, Leaf03, Leaf04 };
constexpr int LAST_RANK_WITH_A_LEAF = 10;

}

std::string getRankLeafPath(int rank)
{
    if (rank < 1 || rank > LAST_RANK_WITH_A_LEAF)
        return "";
    // The first three ranks have a leaf each and the rest share the last: rank 7 becomes min(7, 4)
    // - 1 = 3, which is `Leaf04`.
    return Resources::getPath(LEAVES[std::min<size_t>(rank, std::size(LEAVES)) - 1]);
}

void addRankLeafAssets(AssetNames& files)
{
    addAssets(files, Leaf01, Leaf02, Leaf03, Leaf04);
}

}
